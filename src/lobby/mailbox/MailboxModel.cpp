/*
 * Gathers several lists into one view, asking each registered source for its items anew whenever
 * mailboxItems() is called. Only the count is stored: recount() renews it after a source is added,
 * removed or reports a change. Sources are told apart by the address of their list.
 */
#include "src/lobby/mailbox/MailboxModel.h"

#include "src/shared/logging/CustomLogger.h"

#include <algorithm>

namespace bingo {

namespace {
const platform::Logger logger(logCategory(typeid(MailboxModel), __FILE__));
}

std::vector<MailboxModel::Item> MailboxModel::mailboxItems() const {
    std::vector<Item> all;
    for (const Source& source : sources_) std::ranges::copy(source.items(), std::back_inserter(all));
    // The stable sort leaves items that compare equal in the order of registration.
    if (sortingFunction) std::ranges::stable_sort(all, sortingFunction);
    return all;
}

bool MailboxModel::hasFriendMessages() const {
    return std::ranges::any_of(mailboxItems(), [](const Item& item) {
        return std::holds_alternative<std::shared_ptr<PostalMessageItemVO>>(item);
    });
}

void MailboxModel::add(Source source) {
    // The caller has already subscribed to the list, so a duplicate must end its new tie; the
    // first registration stays in force.
    if (std::ranges::count(sources_, source.list, &Source::list)) {
        source.watching->end();
        return logger.error("MailboxModel.registerItemList : list already registered.");
    }
    keep(source.watching);
    sources_.push_back(std::move(source));
    recount();
}

void MailboxModel::remove(const void* list) {
    const auto found = std::ranges::find(sources_, list, &Source::list);
    if (found == sources_.end())
        return logger.error("MailboxModel.unregisterItemList : list was not registered.");
    found->watching->end();
    sources_.erase(found);
    recount();
}

void MailboxModel::unregisterAllList() {
    for (const Source& source : std::exchange(sources_, {})) source.watching->end();
    recount();
}

void MailboxModel::recount() { numMailboxItems = static_cast<int>(mailboxItems().size()); }

} // namespace bingo

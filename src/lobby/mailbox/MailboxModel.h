#pragma once

#include "platform/core/Bean.h"

#include <variant>

namespace bingo {

struct BingoMessageVO;
struct ChartBoostVO;
struct PostalMessageItemVO;

/// All that lies in the mailbox, seen as one: the lists of friends' gifts, of cross-promotion and of the
/// game's own mails. The lists stay their models'.
class MailboxModel final : public platform::Bean {
public:
    using Item = std::variant<std::shared_ptr<PostalMessageItemVO>, std::shared_ptr<ChartBoostVO>,
                              std::shared_ptr<BingoMessageVO>>;

    platform::Observable<int> numMailboxItems;
    /// Whether one item comes before another; without it they stand as the lists have them.
    std::function<bool(const Item&, const Item&)> sortingFunction;

    std::vector<Item> mailboxItems() const;
    bool hasFriendMessages() const;

    template <class T> void registerItemList(platform::ObservableList<std::shared_ptr<T>>& list) {
        add({&list, [&list] { return std::vector<Item>(list.begin(), list.end()); },
             list.changed.add([this](const auto&) { recount(); })});
    }
    template <class T> void unregisterItemList(const platform::ObservableList<T>& list) { remove(&list); }
    void unregisterAllList();
    void preDestroy() override { unregisterAllList(); }

private:
    struct Source {
        const void* list;
        std::function<std::vector<Item>()> items;
        std::shared_ptr<platform::Tie> watching;
    };
    void add(Source source);
    void remove(const void* list);
    void recount();

    std::vector<Source> sources_;
};

} // namespace bingo

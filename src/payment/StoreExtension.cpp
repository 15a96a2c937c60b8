/*
 * Turns calls to the device's service into results, and the service's notices into typed ones for
 * listeners. A caller sets up its listener with once before it sends a request; the answer then
 * comes through onNotice and tell to the shared dispatcher. A request that can't be made takes the
 * same way, as a failure notice.
 */
#include "src/payment/StoreExtension.h"

#include <stdexcept>

namespace bingo::tolvane_internal {

// Needs at least one type, as the first and the last are read unchecked.
void EventHandler::once(platform::Owner& owner, platform::Dispatcher& from,
                        std::vector<StoreNoticeType> types, double limit,
                        std::function<void(const StoreNotice&)> handler) {
    const auto wait = platform::make<platform::Flow>(from);
    owner.keep(wait);
    wait->waitFor(types.front(), handler);
    for (std::size_t i = 1; i < types.size(); ++i) wait->orElse(types[i], handler);
    // Silence counts as the last type: with ITEMS, NO_ITEMS and a limit of 20, the handler hears
    // NO_ITEMS when the time is up. The lambda copies types and handler, since it runs after this
    // method has returned.
    if (limit != NO_LIMIT)
        wait->orElseAfter(limit, [=] { handler(StoreNotice(types.back(), "The store doesn't answer")); });
    wait->start();
}

StoreExtension::StoreExtension(std::shared_ptr<platform::DeviceService> service, std::string logCategory,
                               std::vector<StoreNoticeType> types)
    : logger(std::move(logCategory)), context(std::move(service)), types_(std::move(types)) {
    if (context) on(context->events, platform::DeviceNotice::TYPE, &StoreExtension::onNotice);
}

// Arguments and results hold nonces and receipts: the log only counts them.
std::optional<Json> StoreExtension::call(const std::string& function, const Json::List& arguments) try {
    logger.debug("Calling {0} with {1} arguments", function,
                 arguments.empty() ? "no" : std::to_string(arguments.size()));
    if (!context) throw std::runtime_error("The extension isn't there");
    const Json result = context->call(function, arguments);
    logger.debug("Call {0} returned {1}", function, result.exists() ? "a result" : "nothing");
    return result;
} catch (const std::exception& error) {
    logger.error("Unknown error: {0}", error.what());
    return {};
}

void StoreExtension::request(const std::string& function, const Json::List& arguments,
                             const StoreNoticeType& failure) {
    // A function that returns nothing still counts as called: the optional then holds a missing
    // Json. Only an exception leaves it empty.
    if (!call(function, arguments)) tell(failure);
}

void StoreExtension::onNotice(const platform::DeviceNotice& notice) {
    for (const StoreNoticeType& type : types_)
        if (type.text() == notice.code) return tell(type, Json::parse(notice.text));
    logger.debug("Un-managed event type={0} level={1}", notice.code, notice.text);
}

} // namespace bingo::tolvane_internal

#include "src/app/common/sales/Purchase.h"

#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

void purchase(platform::Flow& flow, const SaleItemPtr& item, std::function<void(bool)> then) {
    // The wait has no end of its own: each of the four answers is one, if it is about this item.
    flow.dispatch(TransactionEvent::REQUEST_TRANSACTION, item).waitFor(EventType<Event>("Purchase.PENDING"));
    const auto isOurs = [item](const DataEvent<SaleItemPtr>& answer) {
        return answer.data && answer.data->label == item->label;
    };
    for (const auto& answer : {TransactionEvent::SUCCESS, TransactionEvent::FAILED, TransactionEvent::CANCELED,
                               TransactionEvent::UNAVAILABLE})
        flow.orElse(answer, isOurs, [then, isBought = answer == TransactionEvent::SUCCESS] {
            if (then) then(isBought);
        });
    flow.start();
}

} // namespace bingo

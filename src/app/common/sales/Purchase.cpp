/*
 * Sends the request for a transaction and turns whichever of its answers comes first into one call
 * of the buyer's function.
 */
#include "src/app/common/sales/Purchase.h"

#include "src/app/busy/BehindBusyIcon.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

void purchase(platform::Flow& flow, const SaleItemPtr& item, std::function<void(bool)> then) {
    // Each of the four answers ends the wait, if it is about this item.
    flow.dispatch(TransactionEvent::REQUEST_TRANSACTION, item).waitFor(EITHER);
    // The answer may carry another object for the same item, so equal labels count too. An answer
    // without an item matches only if none was asked for.
    const auto isOurs = [item](const DataEvent<SaleItemPtr>& answer) {
        return answer.data == item || (answer.data && item && answer.data->label == item->label);
    };
    for (const auto& answer : {TransactionEvent::SUCCESS, TransactionEvent::FAILED,
                               TransactionEvent::CANCELED, TransactionEvent::UNAVAILABLE})
        flow.orElse(answer, isOurs, [then, isBought = answer == TransactionEvent::SUCCESS] {
            if (then) then(isBought);
        });
    // Started last, when all the answers have their handlers.
    flow.start();
}

} // namespace bingo

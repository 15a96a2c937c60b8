/*
 * Stands between the client's events and the library's internal ones. Start-up is a chain in which
 * each answer sends the next request: config, sales, the store's set-up, then the earlier
 * purchases. A buy is a lock that buy takes and the first final outcome releases through endBuy.
 * Logging out doesn't release the lock; it only changes what the client is told at the end.
 */
#include "src/payment/TolvaneController.h"

#include "platform/core/Log.h"

#include <utility>

namespace bingo::tolvane_internal {

namespace {

const platform::Logger logger("varno.payment.TolvaneController");

// Outcomes that close a buy without a credit, each with what the client hears.
// NONCE_CREATION_COMPLETE and GOOD_PURCHASE_COMPLETE have no row, because the purchase goes on
// after them.
constexpr struct {
    TolvaneInternalEvent::Notice outcome;
    EventType<Event> result;
} WITHOUT_SUCCESS[] = {
    {TolvaneInternalEvent::GOOD_PURCHASE_CANCELLED, TolvaneEvent::BUY_CANCEL},
    {TolvaneInternalEvent::GOOD_PURCHASE_FAILED, TolvaneEvent::BUY_FAIL},
    {TolvaneInternalEvent::GOOD_PURCHASE_FAILED_NO_RECEIPT, TolvaneEvent::BUY_FAIL_NO_RECEIPT},
    {TolvaneInternalEvent::GOOD_PURCHASE_INITIATED, TolvaneEvent::BUY_INITIATED},
    {TolvaneInternalEvent::NONCE_CREATION_FAILED, TolvaneEvent::BUY_FAIL},
    {TolvaneInternalEvent::PURCHASE_VALIDATION_PENDING, TolvaneEvent::BUY_PENDING},
    {TolvaneInternalEvent::PURCHASE_VALIDATION_FAILED, TolvaneEvent::BUY_UNCREDITED},
};

} // namespace

void TolvaneController::postConstruct() {
    on(TolvaneEvent::INIT, &TolvaneController::init);
    on(TolvaneInternalEvent::LOAD_APPLICATION_SALES_COMPLETE, &TolvaneController::onSalesLoaded);
    // No list was loaded, so the failure carries null; a failed store set-up passes on the list it
    // was given.
    on(TolvaneInternalEvent::LOAD_APPLICATION_SALES_FAIL, [this] { onNotStarted(nullptr); });
    on(TolvaneInternalEvent::INIT_PLATFORM_SDK_COMPLETE, &TolvaneController::onStarted);
    on(TolvaneInternalEvent::INIT_PLATFORM_SDK_FAIL,
       [this](const DataEvent<SaleListPtr>& loaded) { onNotStarted(loaded.data); });

    on(TolvaneEvent::BUY, &TolvaneController::buy);
    on(TolvaneEvent::LOG_OUT, [this] { hasBuyerLeft_ = true; });
    // The handler may keep a reference to the row, as the table has static storage.
    for (const auto& row : WITHOUT_SUCCESS) on(row.outcome, [this, &row] { endBuy(Event(row.result)); });
    on(TolvaneInternalEvent::PURCHASE_VALIDATION_COMPLETE, [this](const DataEvent<std::string>& validated) {
        endBuy(DataEvent<std::string>(TolvaneEvent::BUY_SUCCESS, validated.data));
    });
}

void TolvaneController::init(const DataEvent<TolvaneConfigPtr>& request) {
    // The config goes out first, so that it is known before the sales are asked for.
    dispatch(TolvaneInternalEvent::UPDATE_CONFIG, request.data);
    dispatch(TolvaneInternalEvent::LOAD_APPLICATION_SALES);
}

void TolvaneController::onSalesLoaded(const DataEvent<SaleListPtr>& loaded) {
    dispatch(TolvaneEvent::LOAD_APPLICATION_SALES_COMPLETE, loaded.data);
    dispatch(TolvaneInternalEvent::INIT_PLATFORM_SDK);
}

void TolvaneController::onStarted(const DataEvent<SaleListPtr>& priced) {
    logger.debug("[TOLVANE] Tolvane initialization complete");
    dispatch(TolvaneEvent::INIT_COMPLETE, priced.data);
    dispatch(TolvaneInternalEvent::CONSUME_PREVIOUS_PURCHASES);
}

void TolvaneController::onNotStarted(const SaleListPtr& sales) {
    logger.error("[TOLVANE] Tolvane initialization failed");
    dispatch(TolvaneEvent::INIT_FAIL, sales);
}

void TolvaneController::buy(const DataEvent<SaleItemPtr>& request) {
    // A refused buy gets a warning in the log and no result event; the open one goes on untouched.
    if (std::exchange(isBuying_, true)) return logger.warn("[TOLVANE] Another purchase is under way");
    // A log-out before this buy concerned an earlier one and must not cancel this one.
    hasBuyerLeft_ = false;
    dispatch(TolvaneInternalEvent::BUY_ITEM, request.data);
}

void TolvaneController::endBuy(const Event& result) {
    // Outcomes that come with no buy open are dropped, which keeps it to one result. The lock is
    // released before the dispatch, so a listener can start the next buy from its handler.
    if (!std::exchange(isBuying_, false)) return;
    // If the player logs out while the servers validate, PURCHASE_VALIDATION_COMPLETE arrives here
    // as BUY_SUCCESS and leaves as BUY_CANCEL, without the transaction's name.
    if (hasBuyerLeft_) return dispatch(TolvaneEvent::BUY_CANCEL); // it is nothing to the next player
    dispatch(result);
}

} // namespace bingo::tolvane_internal

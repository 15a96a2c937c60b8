/*
 * Stands between the screens and the store library. The start-up half starts the library,
 * announces the outcome and retries after growing pauses until it works. The purchase half takes
 * one item at a time into currentSaleItem_, sends it to the library, and lets each result end in
 * finish(), which clears the item and answers the screen. A result that arrives with no item set
 * is dropped, so a purchase gets one answer however many results come in.
 */
#include "src/app/common/controllers/TransactionsController.h"

#include "src/payment/Tolvane.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

namespace {

/// The label of the store's sale when nothing special is on.
constexpr std::string_view EVERYDAY_SALE = "default_packs";

const Alert PURCHASE_ERROR{
    "Purchase Error", "An error has occurred. You have not been charged for the purchase. Please try again."};
// Amazon doesn't tell the two apart.
const Alert CANCELLED_OR_ERROR{"Purchase Cancelled",
                               "You've either cancelled your purchase or an error has occurred. "
                               "You have not been charged. Please try again."};
const Alert NOT_CREDITED_YET{
    "Purchase Pending",
    "You have been charged, but our servers haven't confirmed the purchase yet. It will be "
    "credited as soon as they do. There is no need to buy it again."};
// The only alert here with an id: the ALERT_CLOSED handler recognises it by that and opens the
// support page.
const Alert NO_RECEIPT{
    "Purchase Error",
    "An error has occurred in finalizing your transaction receipt. Please contact customer support.",
    {"Support"},
    "noReceiptError"};

// Results that need a log line and an alert of their own. The {0} in a line is filled with the
// item's name by fail().
const struct {
    EventType<Event> result;
    std::string_view line;
    const Alert& alert;
} FAILURES_AFTER_PAYMENT[] = {
    {TolvaneEvent::BUY_PENDING, "The transaction of {0} is paid, and not credited yet", NOT_CREDITED_YET},
    {TolvaneEvent::BUY_UNCREDITED, "The transaction of {0} is paid, and won't be credited", NO_RECEIPT},
    {TolvaneEvent::BUY_FAIL_NO_RECEIPT,
     "MobileTransactionsController.onBuyFailNoReceipt() : transaction of {0} is incomplete due to a "
     "missing receipt (iOS only)",
     NO_RECEIPT},
};

} // namespace

void MobileTransactionsController::postConstruct() {
    using Self = MobileTransactionsController;
    on(TransactionEvent::INITIALIZE, &Self::initialize);
    on(TolvaneEvent::INIT_COMPLETE, &Self::onInitComplete);
    on(TolvaneEvent::INIT_FAIL, &Self::onInitFail);

    on(TransactionEvent::REQUEST_TRANSACTION, &Self::onRequestTransaction);
    on(TolvaneEvent::BUY_SUCCESS, &Self::onBuyComplete);
    on(TolvaneEvent::BUY_FAIL, [this] {
        fail("MobileTransactionsController.onBuyFail() : transaction of {0} is incomplete",
             appConfigModel->storeId == StoreEnum::AMAZON ? CANCELLED_OR_ERROR : PURCHASE_ERROR);
    });
    for (const auto& row : FAILURES_AFTER_PAYMENT)
        on(row.result, [this, &row] { fail(row.line, row.alert); });
    on(TolvaneEvent::BUY_CANCEL, &Self::onBuyCancel);
    on(TolvaneEvent::BUY_INITIATED, &Self::onBuyCancel); // nothing is bought yet, and nothing went wrong
    on(TolvaneEvent::RECOVERED, &Self::askForBalances);
    // Heard late, so that the icon is opened again after the other listeners have dealt with the
    // closing.
    on(AppEvent::CLOSE_BUSY_ICON, &Self::keepBusy, Hears::LATE);
    // The order matters: the pending retry is stopped first, then a running purchase is answered
    // as cancelled, and only then is the library told that the player is gone.
    on(AppEvent::LOG_IN_OUT, [this] {
        forgetFailure();
        onBuyCancel();
        dispatch(TolvaneEvent::LOG_OUT);
    });
    on(AppNativeDialogEvent::ALERT_CLOSED, [this](const DataEvent<AlertAnswer>& closed) {
        if (closed.data.id == NO_RECEIPT.id) device->openLink(appConfigModel->supportURL);
    });
}

// A requested start begins with a clean slate. The retry timer calls startStore() directly
// instead, because going through here would reset the growing pause each time.
void MobileTransactionsController::initialize() {
    forgetFailure();
    startStore();
}

void MobileTransactionsController::forgetFailure() {
    // An empty nextStart_ also means that no start has failed yet, which onInitFail() relies on.
    if (const auto next = std::exchange(nextStart_, nullptr)) next->end();
    pause_.reset();
}

// The user id is read anew on each try, retries included.
void MobileTransactionsController::startStore() {
    dispatch(TolvaneEvent::INIT, std::make_shared<TolvaneConfig>(TolvaneConfig{
                                     .userId = mainUserModel->userID(),
                                     .appId = appConfigModel->FBappId,
                                     .qentApi = &*qentApi,
                                     .gameApi = &*bingoApi,
                                     .scopes = {SaleScope::all.begin(), SaleScope::all.end()}}));
}

void MobileTransactionsController::onInitComplete(const DataEvent<SaleListPtr>& priced) {
    logger().debug("Tolvane initialized successfully");
    forgetFailure();
    appConfigModel->inAppBillingStatus = InAppBillingStatus::AVAILABLE;
    saleModel->setSaleList(priced.data);
    if (const SalePtr store = saleModel->getSaleByScope(SaleScope::STORE))
        settingsModel->specialSaleEnabled =
            store->label != EVERYDAY_SALE || saleModel->getSaleByScope(SaleScope::STORE_DISCOUNT);
    else
        logger().error("Store Scope must be set in CMS");
    // Listeners can get this twice: once when the first start fails, and again when a retry works
    // and the list has its prices.
    dispatch(TransactionEvent::INITIALIZATION_COMPLETE);
}

void MobileTransactionsController::onInitFail(const DataEvent<SaleListPtr>& loaded) {
    logger().debug("Tolvane initialized failed");
    // Has to be read before the next line sets the timer. On the first failure nextStart_ is null,
    // so the outcome is announced; on the second it still holds the timer that has just fired, so
    // only another try is planned.
    const bool isFirst = !nextStart_;
    nextStart_ = after(pause_.next(), &MobileTransactionsController::startStore);
    if (!isFirst) return; // still nothing can be bought
    appConfigModel->inAppBillingStatus = InAppBillingStatus::UNAVAILABLE;
    // The model gets an empty list rather than a null one when nothing could be loaded.
    saleModel->setSaleList(loaded.data ? loaded.data : std::make_shared<SaleList>());
    dispatch(TransactionEvent::INITIALIZATION_COMPLETE);
}

void MobileTransactionsController::onRequestTransaction(const DataEvent<SaleItemPtr>& request) {
    SaleItemPtr item = request.data;
    if (item && !item->isAvailable())
        item = saleModel->latest(item); // the asking screen may be older than the store's catalogue
    // Tested before the item itself, so a player hears that the whole store is down and not that
    // this one item is missing. The item may still be null here, and then the UNAVAILABLE answer
    // carries null.
    if (appConfigModel->inAppBillingStatus == InAppBillingStatus::UNAVAILABLE)
        return refuse(item, "In-App purchases are not available right now. You have not been charged for the "
                            "purchase. Please try again later.");
    if (!item || !item->isAvailable())
        return refuse(item, "This purchase is not available right now. You have not been charged for this "
                            "purchase. Please try again later.");
    if (currentSaleItem_) { // Who asks twice for the same gets the one answer that is coming.
        // Another item is turned down without an alert, as the first purchase is still under way.
        if (currentSaleItem_->label != item->label) dispatch(TransactionEvent::UNAVAILABLE, item);
        return;
    }
    // Set before the events below go out, because keepBusy() and the result handlers do nothing
    // without it, and a result may come while BUY is still being dispatched.
    currentSaleItem_ = item;
    logger().debug("MobileTransactionsController startBuySequence");
    // Left over from the purchase before, these would let this one succeed too early.
    appWaitForFocus_ = appHasFocusBack_ = false;
    watch(application->active, &MobileTransactionsController::onActive);
    dispatch(AppEvent::OPEN_BUSY_ICON);
    dispatch(TolvaneEvent::BUY, item);
}

void MobileTransactionsController::refuse(const SaleItemPtr& item, const std::string& message) {
    dispatch(AppNativeDialogEvent::DISPLAY_ALERT, Alert{"Purchases Temporarily Unavailable", message});
    dispatch(TransactionEvent::UNAVAILABLE, item);
}

/// Somebody else may close the icon while the purchase is under way.
void MobileTransactionsController::keepBusy() {
    if (currentSaleItem_) dispatch(AppEvent::OPEN_BUSY_ICON);
}

void MobileTransactionsController::onBuyComplete() {
    if (appConfigModel->platform == PlatformEnum::IOS) {
        logger().debug(
            "MobileTransactionsController.onBuyComplete() : store id is apple, waiting for focus on the app");
        // Success on iOS needs both the result and the focus, in either order. If the result comes
        // first, this flag lets onActive() finish the purchase; if the focus came back first,
        // appHasFocusBack_ is already set and it finishes here.
        appWaitForFocus_ = true;
        if (!appHasFocusBack_) return;
    }
    succeed();
}

void MobileTransactionsController::onActive(bool isActive) {
    if (!isActive) return;
    logger().debug("MobileTransactionsController app has focus");
    appHasFocusBack_ = true;
    if (appWaitForFocus_) succeed();
}

void MobileTransactionsController::succeed() {
    // The new balances are requested before the screen hears of the success.
    finish(TransactionEvent::SUCCESS, [this] { askForBalances(); });
}

void MobileTransactionsController::askForBalances() {
    // Nothing is requested while there is no userVO. This also runs for recovered purchases, when
    // no item is being bought.
    for (const auto& kind :
         {UserGetDataEvent::SUMMARY, UserGetDataEvent::INVENTORY, UserGetDataEvent::POWERUPS})
        if (mainUserModel->userVO) dispatch(kind, mainUserModel->userVO);
}

void MobileTransactionsController::fail(std::string_view line, const Alert& alert) {
    // Without a purchase there is no name to log and nobody to alert, so a stray failure stays
    // silent.
    if (!currentSaleItem_) return;
    logger().debug(line, currentSaleItem_->name);
    // Capturing by reference works because finish() calls this before it returns and doesn't keep
    // it.
    finish(TransactionEvent::FAILED, [&] {
        askForBalances(); // it may have failed after the servers credited it
        dispatch(AppNativeDialogEvent::DISPLAY_ALERT, alert);
    });
}

// Ends the purchase without an alert or new balances, and does nothing if none is running.
void MobileTransactionsController::onBuyCancel() { finish(TransactionEvent::CANCELED); }

void MobileTransactionsController::finish(const Answer& answer, const std::function<void()>& first) {
    // The item is taken out first. Otherwise keepBusy() would reopen the icon that is closed
    // below, and a screen that buys again from within the answer would find the old purchase still
    // in the way.
    const SaleItemPtr item = std::exchange(currentSaleItem_, nullptr);
    if (!item) return;
    unwatch(application->active, &MobileTransactionsController::onActive);
    dispatch(AppEvent::CLOSE_BUSY_ICON);
    if (first) first();
    dispatch(answer, item);
}

} // namespace bingo

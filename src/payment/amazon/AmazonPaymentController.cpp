/*
 * Prices the catalogue from Amazon's store and runs a purchase as a chain of events. At start-up,
 * initSDK asks for the data of all labels and onItemData writes it into the shared sale items. A
 * buy then passes from createUserNonce to requestPurchase, awaitPurchase and validate, with an
 * AmazonTransaction that carries the item and its nonce. Tokens of validated receipts go into
 * settled, which lets awaitPurchase tell a repeated receipt from a new one.
 */
#include "src/payment/amazon/AmazonPaymentController.h"

#include "src/payment/Currency.h"

namespace bingo::tolvane_internal {

using Steps = PurchaseStepEvent<AmazonTransaction>;

// The weak pointer lets callers share one store while somebody holds it, without keeping it alive
// itself. Once the last holder is gone, the next call opens the service again. Null means that the
// device has no such service.
std::shared_ptr<AmazonStore> AmazonPurchaseProvider::get(const platform::Device& device) {
    static std::weak_ptr<AmazonStore> made;
    auto store = made.lock();
    if (!store)
        if (const auto service = device.open(AmazonStore::ID))
            made = store = platform::make<AmazonStore>(service);
    return store;
}

AmazonPaymentController::AmazonPaymentController()
    : BasePaymentController(TolvaneStore::AMAZON, "varno.payment.amazon.AmazonPaymentController") {}

void AmazonPaymentController::postConstruct() {
    BasePaymentController::postConstruct();
    on(Steps::CREATE_USER_NONCE, &AmazonPaymentController::createUserNonce);
    on(Steps::REQUEST_PURCHASE, &AmazonPaymentController::requestPurchase);
    on(store->notices, AmazonStore::LOG,
       [this](const StoreNotice& log) { logger.debug("{0}", log.data["line"].text()); });
}

void AmazonPaymentController::initSDK() {
    const auto labels = saleList->getLabelSet();
    // The store must be asked for at least one SKU, so an empty catalogue counts as set up at
    // once.
    if (labels.empty()) return endSetUp(true);
    // Listening starts before the request, because a call that can't be made tells NO_ITEMS at
    // once.
    EventHandler::once(*startUp, store->notices, {AmazonStore::ITEMS, AmazonStore::NO_ITEMS},
                       EventHandler::STORE_LIMIT, [this](const StoreNotice& answer) { onItemData(answer); });
    store->loadItemData(labels);
}

void AmazonPaymentController::onItemData(const StoreNotice& answer) {
    if (answer.is(AmazonStore::NO_ITEMS)) {
        logger.error("[TOLVANE] Amazon SDK initialization error: {0}", answer.data.print());
        return endSetUp(false);
    }
    for (const Json& record : answer.data["items"].items())
        for (const SaleItemPtr& item : saleList->getAllItemsByLabel(record["sku"].text()))
            markAvailable(*item, Currency::formatAmazonPrice(record["price"].text()), record["title"].text(),
                          record["description"].text());

    const Json &unavailable = answer.data["unavailable"], &revoked = answer.data["revoked"];
    if (unavailable.items().size() + revoked.items().size() > 0)
        logger.warn("[TOLVANE] There are some unavailable SKUs: {0}", unavailable.print());
    // Runs after the pricing, so a SKU that is also among the priced items ends as unavailable. An
    // item that the answer doesn't mention keeps the availability it had, which is UNKNOWN by
    // default.
    for (const Json* skus : {&unavailable, &revoked})
        for (const Json& sku : skus->items())
            for (const SaleItemPtr& item : saleList->getAllItemsByLabel(sku.text()))
                item->availability = SaleItem::UNAVAILABLE;
    // Unavailable SKUs don't fail the set-up; the other items can still be sold.
    endSetUp(true);
}

void AmazonPaymentController::buy(const SaleItemPtr& item) {
    dispatch(Steps::CREATE_USER_NONCE, AmazonTransaction{item});
}

void AmazonPaymentController::createUserNonce(const Step& step) {
    createNonce([this, item = step.data.item](const std::string& nonce, bool isOld) {
        // An old nonce is only logged; the purchase goes on with it.
        if (isOld) logger.warn("[TOLVANE] There already exists a nonce for this user ({0})", config->userId);
        tell(nonce.empty() ? TolvaneInternalEvent::NONCE_CREATION_FAILED
                           : TolvaneInternalEvent::NONCE_CREATION_COMPLETE);
        // Sent even without a nonce: the failure has been told by then, and requestPurchase stops
        // at the empty text before the store is asked.
        dispatch(Steps::REQUEST_PURCHASE, AmazonTransaction{item, nonce});
    });
}

void AmazonPaymentController::requestPurchase(const Step& step) {
    if (step.data.nonce.empty())
        return logger.error("[TOLVANE] Transaction without a nonce cannot be initiated");
    // Must come before the purchase, as a request that can't be made tells FAILED at once and
    // nobody would hear it.
    awaitPurchase(step.data);
    store->purchase(step.data.item->label);
}

// Listens for one answer to the open purchase. ALREADY_ENTITLED, INVALID_SKU and FAILED all end as
// GOOD_PURCHASE_FAILED, and differ only in the log.
void AmazonPaymentController::awaitPurchase(const AmazonTransaction& transaction) {
    const auto onAnswer = [this, transaction](const StoreNotice& answer) {
        if (answer.is(AmazonStore::PURCHASED)) {
            const Json& receipt = answer.data["receipts"][0];
            const bool isOld = settled.contains(receipt["purchaseToken"].text());
            // A receipt whose token is already settled belongs to an earlier purchase. The
            // listener is used up by then, so a new one is set for the same transaction, and the
            // buy stays open.
            return isOld ? awaitPurchase(transaction) : validate(transaction, receipt);
        }
        if (answer.is(AmazonStore::INVALID_SKU))
            logger.error("[TOLVANE] Invalid sku: {0}", answer.data["sku"].text());
        else
            logger.info("[TOLVANE] Purchase failed or cancelled: error={0}, isSandboxMode={1}", answer.type(),
                        answer.data["sandbox"].flag());
        tell(TolvaneInternalEvent::GOOD_PURCHASE_FAILED);
    };
    // No limit, since the player may leave the store's sheet open for as long as they like.
    EventHandler::once(*this, store->notices,
                       {AmazonStore::PURCHASED, AmazonStore::ALREADY_ENTITLED, AmazonStore::INVALID_SKU,
                        AmazonStore::FAILED},
                       EventHandler::NO_LIMIT, onAnswer);
}

// Paid is told first, then the servers are asked to credit it. The order joins the store's user
// and the nonce with three members of the receipt, and the sale's label goes along.
void AmazonPaymentController::validate(const AmazonTransaction& paid, const Json& receipt) {
    tell(TolvaneInternalEvent::GOOD_PURCHASE_COMPLETE);
    AmazonOrder order{store->currentUser(), paid.nonce};
    for (const char* name : {"purchaseToken", "sku", "itemType"}) order.receipt.member(name) = receipt[name];
    delegate->validateAmazonReceipt(config->userId, order, paid.item->parentSaleLabel)
        ->await(*this, [this, nonce = paid.nonce,
                        token = receipt["purchaseToken"].text()](const HttpAnswer& answer) {
            if (!isAccepted(answer)) {
                logger.error("[TOLVANE] Could not validate transaction: {0}: {1}", answer.status,
                             answer.body);
                // There is no second try here: the controller turns this into BUY_UNCREDITED and
                // closes the buy.
                return tell(TolvaneInternalEvent::PURCHASE_VALIDATION_FAILED, nonce);
            }
            logger.debug("[TOLVANE] Transaction validated");
            // Marked only after the servers accept it, so a refused receipt doesn't count as old
            // if the store sends it again.
            settled.insert(token);
            // The nonce serves as the transaction's name, and reaches the client with BUY_SUCCESS.
            tell(TolvaneInternalEvent::PURCHASE_VALIDATION_COMPLETE, nonce);
        });
}

} // namespace bingo::tolvane_internal

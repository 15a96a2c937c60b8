#include "src/payment/apple/IosPaymentController.h"

#include "src/net/Refusal.h"
#include "src/payment/Currency.h"

#include <algorithm>

namespace bingo::tolvane_internal {

namespace {

/// Identifiers hold more than the label. One that ends in it is surer: "cash20" is also in "cash200".
const Json* productOf(const std::string& label, const Json::List& products) {
    const Json* holding = nullptr;
    for (const Json& product : products) {
        const std::string id = product["id"].text();
        if (id.ends_with(label)) return &product;
        if (!holding && id.find(label) != id.npos) holding = &product;
    }
    return holding;
}

} // namespace

IosPaymentController::IosPaymentController()
    : BasePaymentController(TolvaneStore::IOS, "varno.payment.apple.IosPaymentController") {}

void IosPaymentController::postConstruct() {
    BasePaymentController::postConstruct();
    on(store->notices, AppleStore::FINISHED, [this](const StoreNotice& finished) {
        logger.debug("[TOLVANE] Transaction(s) finished: {0}", finished.data.print());
    });
}

void IosPaymentController::initSDK() {
    EventHandler::once(*startUp, store->notices, {AppleStore::DETAILS, AppleStore::NO_DETAILS},
                       EventHandler::STORE_LIMIT, [this](const StoreNotice& answer) { onDetails(answer); });
    store->requestDetails(saleList->getLabelSet());
}

void IosPaymentController::onDetails(const StoreNotice& answer) {
    const Json& invalid = answer.data["invalid"];
    if (answer.is(AppleStore::NO_DETAILS)) {
        logger.error("[TOLVANE] Could not retrieve product details: {0} / {1}", invalid.print(),
                     answer.data["error"].text());
        return endSetUp(false);
    }
    const Json::List& products = answer.data["products"].items();
    logger.debug("[TOLVANE] Retrieve {0} product(s)", products.size());
    for (const SaleItemPtr& item : items()) {
        const Json* found = productOf(item->label, products);
        if (!found) {
            markUnavailable(*item);
            continue;
        }
        const Json& product = *found;
        const auto price = [&] {
            return Currency::formatStoreKitPrice(product["price"].number(), product["locale"].text());
        };
        markAvailable(*item, tryToFormat(price), product["title"].text(), product["description"].text());
    }
    if (!invalid.items().empty())
        logger.warn("[TOLVANE] There are invalid product identifiers: {0}", invalid.print());
    endSetUp(true);
}

void IosPaymentController::consumePreviousPurchases() {
    logger.debug("[TOLVANE] Restoring previous purchases");
    processPending();
}

void IosPaymentController::buy(const SaleItemPtr& item) {
    awaitPurchase(item);
    store->purchase(item->label);
}

void IosPaymentController::awaitPurchase(const SaleItemPtr& item) {
    const auto onAnswer = [this, item](const StoreNotice& answer) {
        if (answer.is(AppleStore::PURCHASED) && settled.contains(answer.data["id"].text()))
            return awaitPurchase(item);
        if (answer.is(AppleStore::CANCELLED)) {
            logger.debug("[TOLVANE] Transaction cancelled: {0}", item->label);
            tell(TolvaneInternalEvent::GOOD_PURCHASE_CANCELLED);
        } else if (answer.is(AppleStore::FAILED) || !answer.data["id"].exists()) {
            tell(TolvaneInternalEvent::GOOD_PURCHASE_FAILED);
            logger.error("[TOLVANE] Transaction error: {0}", answer.data["error"].text());
        } else {
            logger.debug("[TOLVANE] Transaction complete");
            tell(TolvaneInternalEvent::GOOD_PURCHASE_COMPLETE);
            processPending(answer.data, item->parentSaleLabel);
        }
    };
    EventHandler::once(*this, store->notices,
                       {AppleStore::PURCHASED, AppleStore::CANCELLED, AppleStore::FAILED},
                       EventHandler::NO_LIMIT, onAnswer);
}

void IosPaymentController::processPending(const Json& bought, const std::string& saleLabel) {
    Json::List pending = store->pendingTransactions();
    const auto isBought = [&](const Json& transaction) {
        return bought.exists() && transaction["id"] == bought["id"];
    };
    if (bought.exists() && std::ranges::none_of(pending, isBought)) pending.push_back(bought);
    if (pending.empty()) return logger.debug("[TOLVANE] No pending transactions");
    logger.info("[TOLVANE] There are {0} pending transactions", pending.size());
    for (const Json& transaction : pending)
        process(transaction, isBought(transaction), isBought(transaction) ? saleLabel : "");
}

void IosPaymentController::process(const Json& transaction, bool isBought, const std::string& saleLabel) {
    const std::string id = transaction["id"].text(), receipt = transaction["receipt"].text();
    const auto end = [=, this](const TolvaneInternalEvent::Notice& outcome) {
        if (isBought) tell(outcome, id);
    };
    if (receipt.empty() || transaction["error"].flag()) {
        end(receipt.empty() ? TolvaneInternalEvent::GOOD_PURCHASE_FAILED_NO_RECEIPT
                            : TolvaneInternalEvent::GOOD_PURCHASE_FAILED);
        logger.warn("[TOLVANE] Error when processing product {0}. There is an error or no receipt. "
                    "Transaction won't be sent to back-end",
                    transaction["productId"].text());
        store->finish(id);
        return;
    }
    delegate->validateAppleReceipt(config->userId, receipt, saleLabel)
        ->await(*this, [=, this](const HttpAnswer& answer) {
            if (!isAccepted(answer)) {
                logger.error("[TOLVANE] Failed purchase validation ({0}): {1}", answer.status, answer.body);
                if (isRefusal(answer.status)) return end(TolvaneInternalEvent::PURCHASE_VALIDATION_FAILED);
                lookAgain();
                return end(TolvaneInternalEvent::PURCHASE_VALIDATION_PENDING);
            }
            logger.info("[TOLVANE] Successful purchase validation");
            end(TolvaneInternalEvent::PURCHASE_VALIDATION_COMPLETE);
            if (!isBought) dispatch(TolvaneEvent::RECOVERED);
            if (store->finish(id)) settled.insert(id);
        });
}

} // namespace bingo::tolvane_internal

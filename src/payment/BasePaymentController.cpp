/*
 * Leads payments from configuration to sale list to purchase as events ask for it, and leaves the
 * store's own steps to subclasses. UPDATE_CONFIG has to come first, because it sets the
 * configuration, the sale list, the start-up owner and the delegate's resources, which the other
 * steps use. Waits that belong to the start-up owner are given up when a new configuration or a
 * log-out replaces it.
 */
#include "src/payment/BasePaymentController.h"

#include <stdexcept>

namespace bingo::tolvane_internal {

void BasePaymentController::postConstruct() {
    on(TolvaneInternalEvent::UPDATE_CONFIG, &BasePaymentController::updateConfig);
    on(TolvaneInternalEvent::LOAD_APPLICATION_SALES, &BasePaymentController::loadSales);
    on(TolvaneInternalEvent::INIT_PLATFORM_SDK, &BasePaymentController::initSDK);
    on(TolvaneInternalEvent::CONSUME_PREVIOUS_PURCHASES, &BasePaymentController::consumePreviousPurchases);
    on(TolvaneInternalEvent::BUY_ITEM, [this](const DataEvent<SaleItemPtr>& request) { buy(request.data); });
    on(TolvaneEvent::LOG_OUT, &BasePaymentController::onLogOut);
}

void BasePaymentController::updateConfig(const DataEvent<TolvaneConfigPtr>& given) {
    config = given.data;
    // A new list and not a cleared one, so whoever still holds the last start-up's list sees no
    // change in it.
    saleList = std::make_shared<SaleList>();
    startUp = platform::make<Owner>();
    delegate->buildResources(config->gameApi, config->qentApi);
}

void BasePaymentController::loadSales() {
    delegate->loadSales(config->appId, storeLabel, config->scopes)
        ->then(
            startUp.get(),
            [this](const Json& reply) {
                // The list is filled before the event that hands it on. A reply that is no JSON
                // goes to the failure handler instead.
                saleList->init(reply);
                dispatch(TolvaneInternalEvent::LOAD_APPLICATION_SALES_COMPLETE, saleList);
            },
            [this](const HttpAnswer& fault) {
                logger.error("[TOLVANE] Could not load virtual goods, {0} : {1}", codeOf(fault), fault.body);
                dispatch(TolvaneInternalEvent::LOAD_APPLICATION_SALES_FAIL);
            });
}

void BasePaymentController::endSetUp(bool isReady) {
    dispatch(isReady ? TolvaneInternalEvent::INIT_PLATFORM_SDK_COMPLETE
                     : TolvaneInternalEvent::INIT_PLATFORM_SDK_FAIL,
             saleList);
}

// The items are shared with the sales, so marking one of these marks it in the sale list.
std::vector<SaleItemPtr> BasePaymentController::items() const {
    std::vector<SaleItemPtr> all;
    for (const SalePtr& sale : saleList->sales) all.insert(all.end(), sale->items.begin(), sale->items.end());
    return all;
}

void BasePaymentController::markAvailable(SaleItem& item, std::string price, std::string name,
                                          std::string description) const {
    logger.debug("[TOLVANE] Found product {0} with price {1}:", item.label, price);
    item.platformPrice = std::move(price);
    item.platformName = std::move(name);
    item.platformDescription = std::move(description);
    item.availability = SaleItem::AVAILABLE;
}

void BasePaymentController::markUnavailable(SaleItem& item) const {
    logger.warn("[TOLVANE] Did not find product {0}", item.label);
    item.availability = SaleItem::UNAVAILABLE;
}

// Only std::invalid_argument, as Currency throws it for an unknown locale, becomes an empty price;
// other exceptions pass through.
std::string BasePaymentController::tryToFormat(const std::function<std::string()>& price) const try {
    return price();
} catch (const std::invalid_argument& error) {
    logger.error("[TOLVANE] Error when formatting price: {0}", error.what());
    return "";
}

void BasePaymentController::createNonce(std::function<void(const std::string&, bool)> then) {
    const auto call = delegate->createNonce(config->userId, config->appId);
    nonceCall_ = call;
    // Waits on this controller and not on startUp, because onLogOut() ends the call with a fault,
    // and the buyer has to hear of that as an empty nonce.
    call->await(*this, [this, then](const HttpAnswer& answer) {
        const std::string nonce = Json::parse(answer.body)["nonce"].text();
        const bool isConflict = answer.status == HTTPStatusCode::CONFLICT;
        // A 409 that brings a nonce is a success with isConflict set, while a 200 without one is a
        // failure.
        if (!nonce.empty() && (isAccepted(answer) || isConflict)) return then(nonce, isConflict);
        if (isConflict)
            logger.error("[TOLVANE] Received conflict on nonce creation but no nonce was returned: {0}",
                         answer.body);
        else
            logger.error("[TOLVANE] Could not create nonce {0}:{1}", codeOf(answer), answer.body);
        then("", false);
    });
}

void BasePaymentController::onLogOut() {
    // A fresh owner rather than none, since lookAgain() uses it without a check.
    startUp = platform::make<Owner>();
    if (const auto call = nonceCall_.lock()) call->notifyFault(0, "The player has left");
}

void BasePaymentController::lookAgain() {
    // One look at a time: asked for at 0 and again at 20 seconds, it comes once, at 60.
    if (!nextLook_ || !nextLook_->running())
        nextLook_ = startUp->after(60, [this] { consumePreviousPurchases(); });
}

std::string BasePaymentController::codeOf(const HttpAnswer& fault) {
    return fault.error.empty() ? std::to_string(fault.status) : fault.error;
}

} // namespace bingo::tolvane_internal

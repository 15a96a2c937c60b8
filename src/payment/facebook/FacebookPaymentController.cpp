#include "src/payment/facebook/FacebookPaymentController.h"

#include "src/payment/Currency.h"

#include <stdexcept>

namespace bingo::tolvane_internal {

FacebookPaymentController::FacebookPaymentController()
    : BasePaymentController(TolvaneStore::FACEBOOK, "varno.payment.facebook.FacebookPaymentController") {}

void FacebookPaymentController::initSDK() {
    ask(
        [this] {
            bridge->init();
            return bridge->api("/me", {"currency", "locale"});
        },
        [this](const Json& player) { onPlayer(player); });
}

void FacebookPaymentController::onPlayer(const Json& player) {
    for (const SaleItemPtr& item : items()) {
        const auto price = [&] {
            return Currency::formatFacebookPrice(item->price, player["locale"].text(), player["currency"]);
        };
        markAvailable(*item, tryToFormat(price), item->name, item->description);
    }
    if (!config->appNamespace.empty()) return endSetUp(true);
    ask([this] { return bridge->api("/" + config->appId, {"namespace"}); },
        [this](const Json& application) {
            config->appNamespace = application["namespace"].text();
            logger.debug("[TOLVANE] Automatically fetched app namespace: {0}", config->appNamespace);
            endSetUp(true);
        });
}

void FacebookPaymentController::ask(const std::function<std::shared_ptr<Call>()>& request,
                                    std::function<void(const Json&)> then) try {
    const auto token = request();
    token->then(startUp.get(), then, [this](const HttpAnswer& fault) {
        logger.error("[TOLVANE] Error when requesting FB api: code={0} message={1}", fault.status,
                     fault.error);
        endSetUp(false);
    });
    startUp->after(HttpRequest().limit, [token] { token->notifyFault(0, "The page doesn't answer"); });
} catch (const std::exception& error) {
    logger.error("[TOLVANE] Error when calling FacebookJSBridge.api(): {0}", error.what());
    endSetUp(false);
}

void FacebookPaymentController::buy(const SaleItemPtr& item) {
    bridge->openPaymentUI(item->url)->then(this, &FacebookPaymentController::onPayment,
                                           &FacebookPaymentController::onNotPaid);
}

void FacebookPaymentController::onNotPaid(const HttpAnswer& fault) {
    if (fault.status == ERROR_USER_CANCELED) {
        logger.debug("[TOLVANE] User cancelled transaction");
        return tell(TolvaneInternalEvent::GOOD_PURCHASE_CANCELLED);
    }
    logger.error("[TOLVANE] Facebook purchase failed code={0} message={1}", fault.status, fault.error);
    tell(TolvaneInternalEvent::GOOD_PURCHASE_FAILED);
}

void FacebookPaymentController::onPayment(const Json& payment) {
    const std::string id = payment["payment_id"].text(), status = payment["status"].text();
    logger.debug("[TOLVANE] Payment completed");
    tell(TolvaneInternalEvent::GOOD_PURCHASE_COMPLETE, id);
    if (id.empty() || status.empty()) {
        logger.error("[TOLVANE] Invalid FB payment object");
        tell(TolvaneInternalEvent::GOOD_PURCHASE_FAILED);
    } else if (status == STATUS_COMPLETED) {
        validate(payment, id);
    } else if (status == STATUS_INITIATED) {
        logger.debug("[TOLVANE] FB payment initiated");
        tell(TolvaneInternalEvent::GOOD_PURCHASE_INITIATED, id);
    } else {
        logger.error("[TOLVANE] Unknown FB payment status: {0}", status);
        tell(TolvaneInternalEvent::GOOD_PURCHASE_FAILED);
    }
}

void FacebookPaymentController::validate(const Json& payment, const std::string& id) try {
    delegate->validateFacebookReceipt(config->appNamespace, payment)
        ->await(*this, [this, id](const HttpAnswer& answer) {
            if (isAccepted(answer)) return tell(TolvaneInternalEvent::PURCHASE_VALIDATION_COMPLETE, id);
            logger.error("[TOLVANE] Error when validating FB payment: code={0} message={1}", answer.status,
                         answer.error);
            tell(TolvaneInternalEvent::PURCHASE_VALIDATION_FAILED, id);
        });
} catch (const std::invalid_argument& error) {
    logger.error("[TOLVANE] Error when validating FB payment: {0}", error.what());
    tell(TolvaneInternalEvent::PURCHASE_VALIDATION_FAILED, id);
}

} // namespace bingo::tolvane_internal

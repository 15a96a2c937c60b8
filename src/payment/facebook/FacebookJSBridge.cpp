#include "src/payment/facebook/FacebookJSBridge.h"

#include "platform/core/Log.h"

namespace bingo::tolvane_internal {

namespace {

using platform::Json;

const platform::Logger logger("varno.payment.facebook.FacebookJSBridge");

constexpr const char* SCRIPT = R"js((function () {
    if (window.TolvaneJS) return;
    function answerTo(elementId, callback) {
        return function (answer) { document.getElementById(elementId)[callback](callback, answer); };
    }
    window.TolvaneJS = {
        api: function (path, elementId, callback) { FB.api(path, answerTo(elementId, callback)); },
        openPaymentUI: function (parameters, elementId, callback) { FB.ui(parameters, answerTo(elementId, callback)); }
    };
})();)js";

} // namespace

FacebookJSBridge::FacebookJSBridge(std::shared_ptr<platform::DeviceService> page) : page_(std::move(page)) {
    on(page_->events, platform::DeviceNotice::TYPE, &FacebookJSBridge::onCallback);
}

void FacebookJSBridge::init() {
    page_->call("passOnErrors");
    page_->call("evaluate", {SCRIPT});
}

std::shared_ptr<Call> FacebookJSBridge::api(std::string path, const std::vector<std::string>& fields) {
    for (const std::string& field : fields) path += (&field == &fields.front() ? "?fields=" : ",") + field;
    return ask("TolvaneJS.api", path, "apiCallback");
}

std::shared_ptr<Call> FacebookJSBridge::openPaymentUI(const std::string& productURL) try {
    const Json::Object dialog{{"method", "pay"}, {"action", "purchaseitem"}, {"product", productURL}};
    return ask("TolvaneJS.openPaymentUI", dialog, "paymentCompleted");
} catch (const std::exception& error) {
    logger.error("JavaScript exception when opening payment UI, {0}", error.what());
    const auto token = std::make_shared<Call>();
    token->notifyFault(HTTPStatusCode::BAD_REQUEST, error.what());
    return token;
}

std::shared_ptr<Call> FacebookJSBridge::ask(const std::string& function, const Json& what,
                                            std::string callback) {
    callback += std::to_string(static_cast<std::int64_t>(1000 * platform::Loop::current().now()));
    page_->call("addCallback", {callback});
    page_->call("call", {function, what, page_->call("elementId"), callback});
    return waiting_[callback] = std::make_shared<Call>();
}

void FacebookJSBridge::onCallback(const platform::DeviceNotice& notice) {
    const auto waiting = waiting_.extract(notice.code);
    if (!waiting) return;
    const Json answer = Json::parse(notice.text);
    if (answer.exists() && !answer["error_code"].flag())
        waiting.mapped()->notifyResult(notice.text);
    else
        waiting.mapped()->notifyFault(answer["error_code"].integer(), answer["error_message"].text(),
                                      notice.text);
}

} // namespace bingo::tolvane_internal

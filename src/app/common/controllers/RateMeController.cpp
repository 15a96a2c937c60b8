/*
 * Asks for a store rating through a device service. The init event opens and sets up that service,
 * the show event raises the prompt, and the notices it sends back decide whether it may be raised
 * again. Every way out ends in close(), which dispatches RATE_ME_SHOWN, so whoever asked can go on
 * even when no prompt appeared.
 */
#include "src/app/common/controllers/RateMeController.h"

#include "src/boilerplate/ExtensionProxy.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

namespace {
constexpr const char *TITLE = "Do you love us as much as we love you?",
                     *MESSAGE = "Rate us in the app store to let us know!", *RATE = "Yes, I love this game!",
                     *LATER = "Later, I’m busy daubing", *NEVER = "No, I don’t rate things";
}

void RateMeController::postConstruct() {
    on(RateMeEvent::INIT, &RateMeController::setUp);
    on(RateMeEvent::SHOW_RATE_ME_PROMPT, &RateMeController::show);
}

void RateMeController::setUp() {
    if (!service_) service_ = device->open(SERVICE);
    // isEnabled_ is still false here, and that is what keeps show() from using the null service_.
    if (!service_) return logger().warn("The rating prompt is not supported on this platform");
    logger().debug("RateMe version {0}", service_->attempt("version").value_or(Json()).text());
    // The config can hold the text "null", which has to reach the service as a real JSON null and
    // not as an id.
    const Json storeId = config->storeAppId == "null" ? Json(nullptr) : Json(config->storeAppId);
    service_->attempt(
        "create", {storeId, TITLE, MESSAGE, RATE, LATER, NEVER, 0, 0, 0, 0}); // fails if it exists already
    watch(application->active, &RateMeController::onActive);
    service_->attempt("setAutoPrompt", {false});
    on(service_->events, platform::DeviceNotice::TYPE, &RateMeController::onNotice);
    // No answer counts as not rated yet, so the prompt stays enabled.
    isEnabled_ = !service_->attempt("didRateCurrentVersion").value_or(Json()).flag();
    logger().info("RateMe initialized and enabled={0}", isEnabled_);
}

void RateMeController::show(const DataEvent<int>& level) {
    if (!isEnabled_) return void(after(0.2, &RateMeController::close));
    isShowing_ = true;
    // At level 3 the refusal is offered only on iOS; elsewhere its label goes out empty.
    const bool offersNever = level.data != 3 || ExtensionProxy::isIOS(*device);
    // A prompt that could not be raised will send no notice, so the request is answered here.
    if (!service_->attempt("showPrompt", {TITLE, MESSAGE, RATE, LATER, offersNever ? NEVER : ""})) close();
}

void RateMeController::onNotice(const platform::DeviceNotice& notice) {
    const bool isFinal = notice.code == "RATE_SELECTED" || notice.code == "NEVER_SELECTED";
    // Rating and refusing end the prompts for this run, while LATER_SELECTED only closes this one.
    if (isFinal) isEnabled_ = false;
    if (isFinal || notice.code == "LATER_SELECTED" || notice.code == "NETWORK_UNAVAILABLE") close();
}

void RateMeController::onActive(bool isActive) {
    if (!isActive && isShowing_) close();
}

void RateMeController::close() {
    isShowing_ = false;
    dispatch(RateMeEvent::RATE_ME_SHOWN);
}

} // namespace bingo

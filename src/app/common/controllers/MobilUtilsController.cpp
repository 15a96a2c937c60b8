/*
 * Opens the fan page through a native extension, which is set up only in Android builds.
 */
#include "src/app/common/controllers/MobilUtilsController.h"

#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

bool MobileUtils::isSupported(const platform::Device& device) { return ExtensionProxy::isMobile(device); }

bool MobileUtils::openFBpage(const std::string& pageId) const {
    // An empty id is handed over as null.
    const Json page = pageId.empty() ? Json(nullptr) : Json(pageId);
    return proxy_->context->attempt("openFBpage", {page}).value_or(Json()).flag();
}

void MobilUtilsController::postConstruct() {
    // Subscribed before the platform check, so that other devices at least log the request.
    on(MobileUtilsEvent::OPEN_FB_FAN_PAGE, &MobilUtilsController::openFanPage);
    if (Build::PLATFORM != PlatformEnum::ANDROID || !MobileUtils::isSupported(*device)) return;
    try {
        // The constructor throws where the extension is missing; utils_ then stays empty, which
        // openFanPage() checks.
        utils_.emplace(*device);
    } catch (const std::runtime_error& missing) {
        logger().warn("Going on without {0}: {1}", MobileUtils::ID, missing.what());
    }
}

void MobilUtilsController::openFanPage() {
    if (!utils_) return logger().info("This device can't open the fan page");
    utils_->openFBpage(config->fanPageId);
}

} // namespace bingo

/*
 * Two steps of the start-up, each reporting its end with an event of its own. The first puts the
 * skeleton on the stage and from then on turns the application's active state into pause and
 * resume events. The second measures that stage and works out the centred canvas. INIT_RENDERER
 * has to be handled before DETECT_SCREEN_CONFIG, or detect() throws.
 */
#include "src/app/common/controllers/RendererController.h"

#include "src/shared/event/app/AppEvents.h"

#include <stdexcept>

namespace bingo {

void RendererController::postConstruct() {
    on(MobileStartupEvent::INIT_RENDERER, &RendererController::init);
    // A 3D view takes the frames by itself, through the stage.
    on(RendererEvent::UNACTIVE_3D_RENDERING, [this] { application->stage.handFrameTo({}); });
}

void RendererController::init() {
    skeleton->createSkeleton(application->stage);
    watch(application->active, &RendererController::onActive);
    // An application that is already inactive at this point gets its pause before the start-up
    // goes on.
    if (!application->active) onActive(false);
    dispatch(MobileStartupEvent::INIT_RENDERER_COMPLETE);
}

void RendererController::onActive(bool isActive) {
    logger().debug(isActive ? "rendering resumed" : "rendering stopped");
    dispatch(isActive ? RendererEvent::RESUME_RENDERING : RendererEvent::PAUSE_RENDERING);
}

void ScreenSettingsController::postConstruct() {
    on(MobileStartupEvent::DETECT_SCREEN_CONFIG, &ScreenSettingsController::detect);
}

void ScreenSettingsController::detect() {
    if (!skeleton->startupContainer->stage())
        throw std::logic_error("the screen can't be measured before the renderer is there");
    const double width = application->stage.width(), height = application->stage.height();
    screen->screenDPI = application->dpi;
    screen->screenWidth = width;
    screen->screenHeight = height;

    const double ratio = screen->isPhone() ? PHONE_BASE_RATIO : TABLET_BASE_RATIO;
    // The largest rectangle of the design's ratio that fits: the side that is too long is cut and
    // the rest split evenly. A tablet stage of 1920 x 1200 gives min(1920, 1600) by min(1200,
    // 1440), so 1600 x 1200 with 160 free on the left and right.
    const double canvasWidth = std::min(width, height * ratio),
                 canvasHeight = std::min(height, width / ratio);
    screen->canvasRect = {(width - canvasWidth) / 2, (height - canvasHeight) / 2, canvasWidth, canvasHeight};
    screen->screenResolutionType = "highRes";
    dispatch(MobileStartupEvent::DETECT_SCREEN_CONFIG_COMPLETE);
}

} // namespace bingo

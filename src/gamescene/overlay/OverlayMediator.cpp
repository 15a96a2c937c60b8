/*
 * Fades one black quad, as large as the screen, in and out over the end-of-game container.
 */
#include "src/gamescene/overlay/OverlayMediator.h"

#include "src/gamescene/events/GameSceneEvents.h"

namespace bingo {

void OverlayMediator::postConstruct() {
    overlayView_ = make<platform::Quad>(screenModel->screenWidth, screenModel->screenHeight, 0x000000);
    overlayView_->setName("OverlayView");
    overlayView_->setAlpha(0);
    on(OverlayPluginEvent::SHOW_OVERLAY, &OverlayMediator::show);
    on(OverlayPluginEvent::HIDE_OVERLAY, &OverlayMediator::hide);
}

void OverlayMediator::show() {
    skeleton->endGameContainer->add(overlayView_);
    // Both fades share a timeline that is killed first, so showing the veil during its fade-out
    // also drops the removal queued by hide().
    fade_.kill().to(overlayView_, 0.5, {.alpha = 0.7}, platform::cubicOut).play();
}

void OverlayMediator::hide() {
    fade_.kill().to(overlayView_, 0.3, {.alpha = 0}, platform::cubicOut);
    fade_.then([this] { overlayView_->removeFromParent(); }).play();
}

} // namespace bingo

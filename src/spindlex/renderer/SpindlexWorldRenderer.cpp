/*
 * Shows one model through three cameras and builds the boards on the model's parts. The side view
 * fills the stage; when the wheel asks for the zoom, two half-width views and a bar between them
 * take its place. While rendering is on, the stage hands over its frames, and the views are drawn
 * before the stage itself.
 */
#include "src/spindlex/renderer/SpindlexWorldRenderer.h"

#include "platform/display/Image.h"
#include "platform/display/Stage.h"
#include "src/spindlex/assets/SpindlexAssets.h"
#include "src/spindlex/events/SpindlexEvents.h"

namespace bingo {

using namespace platform;

SpindlexWorldRenderer::SpindlexWorldRenderer(Container& displayRoot, const SpindlexAssets& assets,
                                             const SpindlexRewards& rewardsList,
                                             const std::vector<CollectionItemPtr>& collectionItemsList)
    : stage_(*displayRoot.stage()) {
    // At a width of 1001 the left half is 501 and the right one gets the remaining 500, so
    // rounding leaves no gap and no overlap.
    const double width = stage_.width(), height = stage_.height(), half = std::round(width / 2);
    const Rect areas[] = {{0, 0, width, height}, {0, 0, half, height}, {half, 0, width - half, height}};
    for (std::size_t i = 0; i < views_.size(); ++i)
        views_[i] = displayRoot.add<View>(assets.model, *assets.cameras[i], areas[i], 1, 2500);
    splitBar_ = displayRoot.add<Quad>(10, height, 0);
    splitBar_->setName("splitBar");
    splitBar_->setX(half - 5);

    collections = make<Collections>(*assets.collections, assets, collectionItemsList);
    wheel = make<Spindlex>(*assets.wheel, assets, *views_[0]);
    scoreScreen = make<ScoreScreen>(*assets.screen, assets);
    rewards = make<Rewards>(*assets.rewards, assets, rewardsList);
    lights_ = make<LightsAnimation>(*assets.lightsAnimation);
    on(wheel->events, SpindlexViewEvent::CHANGE_CAMERA_TO_ZOOM, [this] { updateCamera(FACE); });
    updateCamera(SIDE);
}

void SpindlexWorldRenderer::updateCamera(Camera camera) {
    // Both comparisons must agree: the first view shows for SIDE, the other two for FACE.
    for (const auto& view : views_) view->setVisible((view == views_[0]) == (camera == SIDE));
    splitBar_->setVisible(camera == FACE);
}

void SpindlexWorldRenderer::startRendering() {
    // The function holds its own copies of the view pointers, so they live until stopRendering()
    // replaces it. The stage is drawn last and so lies over the 3D picture.
    stage_.handFrameTo([views = views_](Renderer& renderer, const auto& drawStage) {
        for (const auto& view : views) view->render(renderer);
        drawStage();
    });
}

void SpindlexWorldRenderer::stopRendering() { stage_.handFrameTo({}); }

} // namespace bingo

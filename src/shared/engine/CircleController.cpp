/*
 * Mirrors the server's drawn balls in the model. A join replaces the whole list, each later ball
 * goes in front of it, and a clean empties it, so the latest ball stays first. Showing and hiding
 * only switch the counter's visibility and leave the balls alone.
 */
#include "src/shared/engine/CircleController.h"

#include "src/shared/event/app/RoundEvents.h"

namespace bingo {

void CircleController::postConstruct() {
    on(JoinRoomConfirmEvent::TYPE, &CircleController::onJoin);
    on(BallEvent::TYPE, &CircleController::onBall);
    on(ShowCirclePanelEvent::TYPE, &CircleController::onShow);
    on(HideCirclePanelEvent::TYPE, &CircleController::onHide);
    on(CleanCircleEvent::TYPE, &CircleController::onClean);
}

void CircleController::onJoin(const JoinRoomConfirmEvent& join) {
    std::vector<CircleVO> balls;
    std::ostringstream text;
    const auto& drawn = join->roundInfo.elementsPicked;
    // Walked from the back, since the model wants the latest ball first: 5, 20, 61 becomes 61, 20,
    // 5.
    for (auto ball = drawn.rbegin(); ball != drawn.rend(); ++ball) {
        balls.push_back({static_cast<unsigned>(ball->element)});
        // The ball is already in the list, so a size of 1 means the first one, which gets no
        // comma.
        text << (balls.size() > 1 ? "," : "") << balls.back();
    }
    model->initCircle(std::move(balls));
    logger().info("Received balls {0} on enter in room", text.str());
}

void CircleController::onBall(const BallEvent& ball) {
    const CircleVO circle{static_cast<unsigned>(ball->element)};
    model->addCircle(circle);
    logger().info("A circle popped {0}-{1}", circle.letter(), circle.number);
}

void CircleController::onShow() {
    model->ballCounterVisible = true;
    logger().info("Circles container shown");
}

void CircleController::onHide() {
    model->ballCounterVisible = false;
    logger().info("Circles container hidden");
}

void CircleController::onClean() {
    model->reset();
    logger().info("Circles cleaning");
}

} // namespace bingo

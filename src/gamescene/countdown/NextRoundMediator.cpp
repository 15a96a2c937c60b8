#include "src/gamescene/countdown/NextRoundMediator.h"

namespace bingo {

void NextRoundMediator::follow() {
    stopFollowing();
    following_.watch(roomInfoModel->roomState, [this] { tellCount(); });
    following_.watch(roomInfoModel->nbBingoleft, [this] { tellCount(); });
    following_.watch(countdownModel->seconds, [this] { tellCount(); });
    // When a round starts, the last second stays until the first ball.
    following_.watch(circleModel->circles, [this] { tellBalls(); });
    tellBalls();
    tellCount();
}

void NextRoundMediator::tellCount() {
    if (isIn(RoomTagEnum::WAIT)) secondsLeft(std::max(0, countdownModel->seconds - 1));
    if (isIn(RoomTagEnum::LOCK)) bingosLeft(static_cast<int>(roomInfoModel->nbBingoleft));
}

void NextRoundMediator::tellBalls() {
    const std::size_t limit = roomInfoModel->nbBallsCountDownStart, drawn = circleModel->circles.size();
    if (isIn(RoomTagEnum::PLAY) && drawn <= limit) ballsLeft(static_cast<int>(limit - drawn));
}

} // namespace bingo

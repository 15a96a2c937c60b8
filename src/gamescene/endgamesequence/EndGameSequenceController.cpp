#include "src/gamescene/endgamesequence/EndGameSequenceController.h"

#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/event/rest/InputEvents.h"

namespace bingo {

namespace {
constexpr double bannerLength = 2, patience = 30; // seconds
constexpr int afterOthers = -1;                   // an error may end the round before it is heard here
} // namespace

void EndGameSequenceController::postConstruct() {
    on(PlayRoundOverEvent::TYPE, &EndGameSequenceController::onRoundOver);
    on(UserResultResponseEvent::TYPE, &EndGameSequenceController::onResult);
    on(RestServiceErrorEvent::NO_ANSWER, &EndGameSequenceController::onNoResult);
    on(ErrorEndEvent::TYPE, &EndGameSequenceController::onResult, afterOthers);
}

void EndGameSequenceController::onRoundOver() { restartIn(patience); }

void EndGameSequenceController::onResult() {
    if (restart_ && restart_->running()) restartIn(bannerLength);
}

void EndGameSequenceController::onNoResult(const RestServiceErrorEvent& error) {
    if (RestErrorFor(UserResultEvent::TYPE)(error)) onResult();
}

void EndGameSequenceController::restartIn(double seconds) {
    if (restart_) restart_->end();
    restart_ = after(seconds, &EndGameSequenceController::restart);
}

void EndGameSequenceController::restart() {
    dispatch(UserGetDataEvent::INVENTORY, user->userVO);
    dispatch(UserGetDataEvent::POWERUPS, user->userVO);
    dispatch(RestartGameEvent());
}

} // namespace bingo

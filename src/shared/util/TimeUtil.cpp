/*
 * Tells the listeners how many milliseconds passed since the last beat, and stops at a beat that
 * finds none.
 */
#include "src/shared/util/TimeUtil.h"

namespace bingo {

void TimeUtil::start() {
    // The old heartbeat may still run if the last listener left since its latest beat.
    if (heartbeat_) heartbeat_->stop();
    heartbeat_ = every(1, &TimeUtil::tick);
    last_ = getRunTimer();
}

void TimeUtil::tick() {
    if (ticked_.empty()) return heartbeat_->stop();
    const auto now = getRunTimer();
    ticked_.tell(static_cast<int>(now - std::exchange(last_, now)));
}

} // namespace bingo

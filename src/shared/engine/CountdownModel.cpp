/*
 * Counts whole seconds down on one timer, which start replaces, tick runs out and destroy drops.
 */
#include "src/shared/engine/CountdownModel.h"

namespace bingo {

void CountdownModel::setCustomTime(int milliseconds) {
    // Whole seconds only: 999 gives 0, which takes the default length and starts nothing, while
    // 12500 starts 12 seconds at once.
    const int given = milliseconds / 1000;
    time_ = given > 0 ? given : defaultTime_;
    if (given > 0) start();
}

void CountdownModel::start() {
    if (timer_) timer_->end();
    timer_ = time_ > 0 ? timer(1, time_, &CountdownModel::tick) : nullptr;
    seconds = time_;
}

void CountdownModel::tick() {
    // Setting the seconds tells observers, who may call start or destroy. The copy keeps the old
    // timer alive and shows whether it was replaced, in which case the new countdown must not be
    // touched.
    const auto running = timer_;
    seconds = seconds - 1;
    if (timer_ != running || running->running()) return;
    timer_ = nullptr;
    time_ = defaultTime_;
    // Observers aren't told of -1; the last value they hear is 0.
    seconds.setSilently(-1);
}

void CountdownModel::destroy() {
    if (timer_) timer_->end();
    timer_ = nullptr;
    time_ = defaultTime_ = 0;
    seconds.setSilently(0);
}

} // namespace bingo

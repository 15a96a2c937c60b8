#include "src/spindlex/view/views3D/SwipeValues.h"

#include <cmath>

namespace bingo {

namespace {
/// A run of more samples is timed from this share of it on.
constexpr std::size_t MIN_SWIPE_VALUES = 10;
constexpr double PCT_TIME_SWIPE = 0.7, ROTATION_CALCULATION = 100;
} // namespace

double SwipeValues::strength() const {
    if (samples_.empty()) return NAN;
    const std::size_t count = samples_.size();
    const Sample
        &last = samples_.back(),
        &timed = samples_[count > MIN_SWIPE_VALUES ? static_cast<std::size_t>(PCT_TIME_SWIPE * count) : 0];
    const double distance = last.y - samples_.front().y,
                 speed = (last.angle - timed.angle) / (last.time - timed.time);
    return std::abs(10 * distance * speed / ROTATION_CALCULATION);
}

} // namespace bingo

#include "src/spindlex/view/views3D/SmallArrow.h"

#include "src/spindlex/events/SpindlexEvents.h"

#include <cmath>

namespace bingo {

namespace {
constexpr double ANGLE_MAX = 30, TIME_ANIM = 0.4, ANGLE_TEST = 1;
} // namespace

double withinTurn(double angle) { return angle - 360 * std::floor(angle / 360); }

int SmallArrow::caseAt(double angle) { return (20 - static_cast<int>(withinTurn(angle) / 18 + 0.5)) % 20; }

void SmallArrow::testDragging(double before, double angle) {
    // The shorter way tells the direction, also where the angle goes round.
    const double direction = std::remainder(before - angle, 360) > 0 ? 1 : -1;
    if (const int now = caseAt(angle); now != std::exchange(case_, now)) {
        container.rotationZ = ANGLE_MAX * direction;
        flick_.kill()
            .number([this](double lean) { container.rotationZ = lean; }, TIME_ANIM, container.rotationZ, 0,
                    platform::bounceOut)
            .play();
        events.dispatch(Event(SpindlexViewEvent::SMALL_ARROW_RESETTED));
    } else if (const double toBoundary = 9 + direction * std::remainder(angle, 18);
               toBoundary <= ANGLE_TEST) {
        container.rotationZ = ANGLE_MAX * direction;
    } else if (!flick_.running()) {
        container.rotationZ = 0;
    }
}

} // namespace bingo

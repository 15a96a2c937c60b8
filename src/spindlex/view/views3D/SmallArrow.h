#pragma once

#include "platform/motion/Timeline.h"
#include "src/spindlex/view/views3D/Base3DView.h"

namespace bingo {

/// An angle in degrees, brought between 0 and 360.
double withinTurn(double angle);

/// The wheel's pointer. A peg holds it aside just before each boundary, and it swings back when that has
/// passed.
class SmallArrow final : public Base3DView {
public:
    using Base3DView::Base3DView;

    /// The wheel was put at an angle, and passed nothing on the way.
    void reset(double angle) { case_ = caseAt(angle); }
    /// The wheel has moved. Tells SMALL_ARROW_RESETTED if another case has come to the pointer.
    void testDragging(double before, double angle);

private:
    /// Counted in the order in which they come when the wheel goes forward.
    static int caseAt(double angle);

    int case_ = 0;
    platform::Timeline flick_{this};
};

} // namespace bingo

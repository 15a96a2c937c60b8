#pragma once

#include "platform/display/Container.h"

namespace bingo {

/// Things that are read as one line, like a number and its currency's picture. They stand side by side, the
/// middle of their height at y 0.
class Line final : public platform::Container {
public:
    /// Which share of it lies left of its position (0.5 centres it), and how wide it may get.
    Line(const platform::Point& position, double align, double room, double gap = 8)
        : align_(align), room_(room), gap_(gap) {
        setPosition(position.x, position.y);
        setTouchable(false);
    }

    /// To be called when its parts are there, and when one has changed.
    void arrange() {
        double width = -gap_;
        for (const auto& part : children()) {
            const platform::Rect now =
                part->matrix().apply(part->naturalBounds()); // also while it has no size
            part->setPosition(part->x() + width + gap_ - now.x, part->y() - now.center().y);
            width += gap_ + now.width;
        }
        setPivotX(width * align_);
        setScale(width > room_ ? room_ / width : 1);
    }

private:
    const double align_, room_, gap_;
};

} // namespace bingo

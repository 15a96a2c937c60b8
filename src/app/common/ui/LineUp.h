#pragma once

#include "platform/display/Container.h"

namespace bingo {

/// Stands a container's children side by side, with the middle of the row at its origin: an icon and a price.
inline void lineUp(platform::Container& row, double gap) {
    const auto placeOf = [](const platform::DisplayObject& child) {
        return child.matrix().apply(child.naturalBounds());
    };
    double width = -gap;
    for (const auto& child : row.children()) width += placeOf(*child).width + gap;
    double x = -width / 2;
    for (const auto& child : row.children()) {
        const platform::Rect now = placeOf(*child);
        child->setPosition(child->x() + x - now.x, child->y() - now.center().y);
        x += now.width + gap;
    }
}

} // namespace bingo

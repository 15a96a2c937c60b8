#pragma once

#include "platform/display/Stage.h"

namespace platform {

/// An object on the stage as somebody finds it who looks at it from outside.
struct Found {
    DisplayObject* object;
    int depth;
    /// What of it lies on the stage and in every clip around it.
    Rect place;
    /// Neither it nor anything around it is hidden or wholly transparent, and some of it is in sight.
    bool seen;
};

/// All that is on the stage, in drawing order. What is switched invisible is left out unless asked for.
std::vector<Found> survey(Stage& stage, bool hiddenToo = false);

/// Those that answer to NAME, PARENT/NAME (however far above the parent is) or, of several, NAME#3.
std::vector<Found> named(const std::vector<Found>& all, std::string_view name);

/// A point at which a touch reaches the object, or none.
std::optional<Point> reach(Stage& stage, const Found& found);

} // namespace platform

#pragma once

#include "platform/core/Bean.h"
#include "platform/display/Geometry.h"
#include "src/shared/framework/Enum.h"

#include <cmath>

namespace bingo {

enum class LayoutTypeEnum { LAYOUT_SMALL, LAYOUT_BIG };
constexpr std::array<std::string_view, 2> enumIds(LayoutTypeEnum) { return {"phone", "tablet"}; }

/// The screen in pixels, and the part of it that the screens' design fills.
class ScreenModel final : public platform::Bean {
public:
    double screenWidth = 1, screenHeight = 1, screenDPI = 1;
    platform::Rect canvasRect;
    std::string screenResolutionType;

    /// The diagonal in inches.
    double screenSize() const { return std::hypot(screenWidth, screenHeight) / screenDPI; }
    LayoutTypeEnum currentLayout() const {
        return screenSize() > 7 ? LayoutTypeEnum::LAYOUT_BIG : LayoutTypeEnum::LAYOUT_SMALL;
    }
    bool isPhone() const { return currentLayout() == LayoutTypeEnum::LAYOUT_SMALL; }
};

} // namespace bingo

#pragma once

#include "src/gamescene/PanelBeans.h"

namespace bingo {

/// Feeds the theme's picture of the power-up's charge.
PanelBeans powerUpAnimationBeans(bool isPhone);

} // namespace bingo

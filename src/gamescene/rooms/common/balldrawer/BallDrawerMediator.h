#pragma once

#include "src/gamescene/PanelBeans.h"

namespace bingo {

/// Feeds the theme's ball drawer, and shows it while the player has cards in the round.
PanelBeans ballDrawerBeans();

} // namespace bingo

#pragma once

#include "src/gamescene/PanelBeans.h"

namespace bingo {

/// Sells cards between rounds, shows the way to the prize wheel, and sells the rest of that way.
PanelBeans cardSelectorBeans();

} // namespace bingo

#pragma once

#include "src/gamescene/PanelBeans.h"

namespace bingo {

/// "Ready, go" over the cards that wait for the round to start.
PanelBeans readyGoBeans();

} // namespace bingo

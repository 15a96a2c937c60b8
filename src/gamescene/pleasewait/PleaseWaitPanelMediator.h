#pragma once

#include "src/gamescene/PanelBeans.h"

namespace bingo {

/// Covers the cards' place while the room is joined, and while the player's cards wait for the next round.
PanelBeans pleaseWaitBeans();

} // namespace bingo

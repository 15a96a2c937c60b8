#pragma once

#include "src/gamescene/PanelBeans.h"

namespace bingo {

// The right-hand column of a room, from the top.

/// The bar that daubs fill, and the button that uses the power-up on offer.
PanelBeans powerUpChargerBeans();
/// What the first four bingos win. A phone shows it while cards are on sale; a tablet has none.
PanelBeans payoutBeans(bool isPhone);
/// Bingos left, players, cards and the winning patterns.
PanelBeans roomInfoBeans();
/// Who has called bingo in this round.
PanelBeans leaderboardBeans();
/// All 75 numbers, those that are drawn lit.
PanelBeans drawboardBeans();
/// What the players in the room say to each other.
PanelBeans chatBeans();

} // namespace bingo

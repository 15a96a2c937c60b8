#pragma once

#include "src/gamescene/rooms/common/CellPlace.h"
#include "src/gamescene/rooms/common/utils/AutoBingoValidator.h"

namespace bingo {

/// A cell on the way that a chip takes down a card.
struct ZorvikPoint {
    CellPlace position;
    /// The chip turns here, or ends. It goes straight from one such point to the next.
    bool isChangingDirection = false;
};
using DropPath = std::vector<ZorvikPoint>;

/// Where a chip enters the card.
inline constexpr CellPlace TOP_CENTRE{2, 0};

/// The way through a pattern's cells from the top centre to the bottom row, or to a dead end. A falling chip
/// turns left rather than right, and right rather than not; a rolling one falls when it can't roll on. If it
/// turns in the first cell, that cell is named twice.
DropPath createValidPath(const Pattern& pattern);

/// The way through the smallest pattern that a card covers. Empty if it covers none, or if its top centre and
/// a cell of its bottom row aren't confirmed.
DropPath findDropPath(const CardVO& card, const AutoBingoValidator& patterns);

} // namespace bingo

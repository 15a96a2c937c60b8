#pragma once

#include "src/gamescene/rooms/common/CellPlace.h"

namespace bingo {

/// The girl's way over a card, from its top row to its bottom row. She enters it from above and leaves it
/// downwards.
struct Path {
    enum class Direction { DOWN, LEFT, RIGHT };
    /// How the way runs through a cell.
    enum class Border {
        DOWN,
        LEFT,
        RIGHT,
        TURN_LEFT_HORIZONTAL,
        TURN_RIGHT_HORIZONTAL,
        TURN_LEFT_DOWN,
        TURN_RIGHT_DOWN
    };

    std::vector<CellPlace> cells;

    /// That in which a step is entered. The step after the last is the one off the card.
    Direction directionOf(int step) const;
    /// None for a cell beside the way.
    std::optional<Border> borderOf(CellPlace place) const;
    /// The cell whose daub opens the free one, if the way leads over that.
    std::optional<CellPlace> cellBeforeCenterCell() const;
    int lastStep() const { return static_cast<int>(cells.size()) - 1; }
};

/// Walks a pattern from the leftmost cell of its top row: to the left if it can, else to the right, else
/// down, and never back. None if that doesn't lead through the bottom row.
std::optional<Path> constructPattern(const Pattern& pattern);

/// The paths of those of a room's sets that can be walked, in any order.
std::vector<Path> shufflePatterns(const std::vector<PatternsPtr>& sets);

} // namespace bingo

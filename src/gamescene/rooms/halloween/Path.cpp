/*
 * Turns a room's patterns into ordered paths and tells how a path runs through each of its cells.
 * shufflePatterns has constructPattern walk the first pattern of each set and keeps those that
 * reach the bottom. The direction and border queries then work purely from the order of the cells.
 */
#include "src/gamescene/rooms/halloween/Path.h"

#include "platform/core/Random.h"

namespace bingo {

// The first step and the one off the card have no pair of cells to compare, so they count as
// downward.
Path::Direction Path::directionOf(int step) const {
    if (step <= 0 || step > lastStep()) return Direction::DOWN;
    const auto at = cells.begin() + step;
    const int across = at->column - std::prev(at)->column;
    return across == 0 ? Direction::DOWN : across < 0 ? Direction::LEFT : Direction::RIGHT;
}

std::optional<Path::Border> Path::borderOf(CellPlace place) const {
    // For a cell that isn't on the path, find gives end(), whose index is lastStep() + 1.
    const auto step = static_cast<int>(std::ranges::find(cells, place) - cells.begin());
    if (step > lastStep()) return std::nullopt;
    // A cell's shape follows from how it is entered and left. On (2,0), (1,0), (1,1), the first is
    // entered downwards and left to the left, so it is TURN_LEFT_HORIZONTAL; the second is
    // TURN_LEFT_DOWN.
    const Direction in = directionOf(step), out = directionOf(step + 1);
    if (out == Direction::LEFT) return in == out ? Border::LEFT : Border::TURN_LEFT_HORIZONTAL;
    if (out == Direction::RIGHT) return in == out ? Border::RIGHT : Border::TURN_RIGHT_HORIZONTAL;
    if (in == out) return Border::DOWN;
    return in == Direction::LEFT ? Border::TURN_LEFT_DOWN : Border::TURN_RIGHT_DOWN;
}

std::optional<CellPlace> Path::cellBeforeCenterCell() const {
    const auto centre = std::ranges::find(cells, FREE_CELL);
    if (centre == cells.end()) return std::nullopt;
    // Needs a path that doesn't begin on the free cell, as there is nothing before begin().
    return *std::prev(centre);
}

std::optional<Path> constructPattern(const Pattern& pattern) {
    CellPlace here;
    while (here.isOnCard() && !here.isIn(pattern)) ++here.column;

    Path path;
    for (CellPlace last = here; here.isIn(pattern);) {
        path.cells.push_back(here);
        // Leaving out the last cell keeps the walk from swinging between two neighbours. If a row
        // has columns 0 to 2 and is entered at 1, the walk goes left to 0 and then down, and
        // column 2 is not visited.
        const auto counts = [&](CellPlace next) { return next.isIn(pattern) && next != last; };
        const CellPlace left{here.column - 1, here.row}, right{here.column + 1, here.row};
        const CellPlace next = counts(left)    ? left
                               : counts(right) ? right
                                               : CellPlace{here.column, here.row + 1};
        // Sideways cells must be in the pattern, so the card is left only by going down from the
        // bottom row. That is the one way to succeed; a gap below ends the loop instead.
        if (!next.isOnCard()) return path;
        last = std::exchange(here, next);
    }
    return std::nullopt;
}

std::vector<Path> shufflePatterns(const std::vector<PatternsPtr>& sets) {
    std::vector<Path> paths;
    for (const PatternsPtr& set : sets)
        if (set && !set->patterns.empty())
            if (auto path = constructPattern(set->patterns.front())) paths.push_back(std::move(*path));
    platform::Random::get().shuffle(paths);
    return paths;
}

} // namespace bingo

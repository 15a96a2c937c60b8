/*
 * Finds the way a chip takes down a card: findDropPath() picks one pattern that the card covers,
 * and createValidPath() walks it cell by cell, marking the turns and the last cell.
 */
#include "src/gamescene/rooms/zorvik/DropPath.h"

namespace bingo {

namespace {
constexpr int BOTTOM_ROW = 4;
/// The columns that a step goes.
enum Direction { LEFT = -1, DOWN = 0, RIGHT = 1 };

CellPlace getNextTrajectoryCell(CellPlace cell, Direction direction) {
    return {cell.column + direction, cell.row + (direction == DOWN)};
}
} // namespace

DropPath createValidPath(const Pattern& pattern) {
    CellPlace cell = TOP_CENTRE;
    const auto leads = [&](Direction way) { return getNextTrajectoryCell(cell, way).isIn(pattern); };
    const auto preferred = [&] { return leads(LEFT) ? LEFT : leads(RIGHT) ? RIGHT : DOWN; };

    DropPath path;
    Direction direction = preferred();
    // If the way goes left at once, {2, 0} is stored here as a turn and again in the loop as none,
    // so the fall into the card becomes a stretch of its own.
    if (direction != DOWN) path.push_back({cell, true});
    while (cell.row < BOTTOM_ROW) {
        const Direction next = direction == DOWN ? preferred() : leads(direction) ? direction : DOWN;
        // preferred() answers DOWN without looking below, so a falling chip is checked here. The
        // cell it stops in is stored after the loop.
        if (direction == DOWN && !leads(next)) break;
        path.push_back({cell, next != direction});
        direction = next;
        cell = getNextTrajectoryCell(cell, direction);
    }
    path.push_back({cell, true});
    return path;
}

DropPath findDropPath(const CardVO& card, const AutoBingoValidator& patterns) {
    const auto isWayOut = [&](CellPlace place) {
        return place.row == BOTTOM_ROW && place.on(card).daubValid;
    };
    if (!TOP_CENTRE.on(card).daubValid || std::ranges::none_of(ALL_CELLS, isWayOut)) return {};
    const std::vector<PatternsPtr> covered = patterns.getValidPatterns(card);
    if (covered.empty()) return {};
    // min() needs a list that isn't empty, hence the return above; among equal lengths it takes
    // the first.
    return createValidPath(
        std::ranges::min(covered, {}, &BingoPatternsVO::patternsVerticalLength)->patterns.front());
}

} // namespace bingo

/*
 * Builds the list of winning shapes once, on first use, and searches it for one that a card
 * covers.
 */
#include "src/gamescene/rooms/quazzle/WinningShapes.h"

#include <ranges>

namespace bingo {

const std::vector<WinningShape>& winningShapes() {
    static const auto all = [] {
        std::vector<WinningShape> shapes{{{0, 0}, {0, 4}, {4, 0}, {4, 4}}};
        const auto addLine = [&](CellPlace first, int across, int down) {
            // The rising diagonal starts at {0, 4} with steps 1 and -1, and so runs {1, 3}, {2,
            // 2}, {3, 1}, {4, 0}.
            WinningShape& line = shapes.emplace_back();
            for (int i = 0; i < 5; ++i) line.push_back({first.column + i * across, first.row + i * down});
        };
        for (int row = 0; row < 5; ++row) addLine({0, row}, 1, 0);
        for (int column = 0; column < 5; ++column) addLine({column, 0}, 0, 1);
        addLine({0, 0}, 1, 1);
        addLine({0, 4}, 1, -1);
        return shapes;
    }();
    return all;
}

WinningShape winningShapeOf(const CardVO& card) {
    // From the back, so a card with both a row and a diagonal gets the diagonal.
    for (const WinningShape& shape : winningShapes() | std::views::reverse)
        if (covers(card, shape)) return shape;
    return {};
}

} // namespace bingo

#pragma once

#include "src/gamescene/rooms/common/CellPlace.h"

namespace bingo {

/// Where a token stands before it has entered its track.
inline constexpr int AT_THE_START = -1;

/// How far a token can go from its position on a track: over the unbroken run of confirmed or free cells
/// right ahead of it.
inline int stepsAhead(const CardVO& card, std::span<const CellPlace> track, int position) {
    const auto ahead = track.subspan(static_cast<std::size_t>(position + 1));
    const auto gap =
        std::ranges::find_if(ahead, [&](CellPlace place) { return !place.on(card).isCovered(); });
    return static_cast<int>(gap - ahead.begin());
}

/// The straight tracks of a room's cards, each with a token of its own. The first to reach GOAL wins.
struct Course {
    static constexpr int GOAL = 4;

    CellPlace (*place)(int lane, int position);
    /// The lane whose token may move when this cell is confirmed.
    int (*laneOf)(CellPlace);

    constexpr std::array<CellPlace, GOAL + 1> cellsPositions(int lane) const {
        return {place(lane, 0), place(lane, 1), place(lane, 2), place(lane, 3), place(lane, 4)};
    }
    /// Its daub opens the free cell.
    constexpr CellPlace beforeCentre() const { return place(laneOf(FREE_CELL), 1); }
};

inline constexpr Course ALONG_THE_ROWS{[](int row, int at) {
                                           return CellPlace{at, row};
                                       },
                                       [](CellPlace place) { return place.row; }};
inline constexpr Course DOWN_THE_COLUMNS{[](int column, int at) {
                                             return CellPlace{column, at};
                                         },
                                         [](CellPlace place) { return place.column; }};
inline constexpr Course UP_THE_DIAGONAL{[](int, int at) {
                                            return CellPlace{at, 4 - at};
                                        },
                                        [](CellPlace) { return 0; }};

} // namespace bingo

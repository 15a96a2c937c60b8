#pragma once

#include "src/shared/engine/CardModel.h"

namespace bingo {

/// Where a cell lies on a card: its column from the left and its row from the top, each 0 to 4. Cards count
/// their cells in one order and pictures in another, so a place is never handed on as a bare number.
struct CellPlace {
    int column = 0, row = 0;

    static constexpr CellPlace of(PositionSD gridPos) { return {gridPos.x, gridPos.y}; }
    /// As a card counts: column by column, each from the top.
    constexpr int slot() const { return column * 5 + row; }
    /// As a pattern is drawn: row by row, each from the left.
    static constexpr CellPlace ofIndex(int index) { return {index % 5, index / 5}; }
    constexpr int index() const { return row * 5 + column; }

    constexpr bool isOnCard() const { return column >= 0 && column < 5 && row >= 0 && row < 5; }
    /// The pattern marks it. None marks a place beside the card.
    bool isIn(const Pattern& pattern) const { return isOnCard() && pattern.isActive(column, row); }
    bool isAmong(std::span<const CellPlace> places) const { return std::ranges::count(places, *this) > 0; }
    const CardItemVO& on(const CardVO& card) const {
        return *card.cells.at(static_cast<std::size_t>(slot()));
    }

    bool operator==(const CellPlace&) const = default;
};

inline constexpr CellPlace FREE_CELL{2, 2};

/// All 25, row by row.
inline constexpr auto ALL_CELLS = [] {
    std::array<CellPlace, 25> all;
    for (int index = 0; CellPlace & place : all) place = CellPlace::ofIndex(index++);
    return all;
}();

/// Each of these cells is confirmed, or free.
inline bool covers(const CardVO& card, std::span<const CellPlace> shape) {
    return std::ranges::all_of(shape, [&](CellPlace place) { return place.on(card).isCovered(); });
}

} // namespace bingo

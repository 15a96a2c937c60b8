#pragma once

#include <array>
#include <optional>
#include <string_view>

namespace bingo {

/// The grid of the daily board. A chip strikes a peg in every row, in even and odd columns in turn; below the
/// last row are the mouths of the slots, under every second column.
struct PegGrid {
    static constexpr int NUM_ROWS = 12, NUM_COLS = 17, NUM_SLOTS = 9, JACKPOT_SLOT = 4;
    static constexpr double PIN_START_X = 228, PIN_START_Y = 480, PIN_HORIZONTAL_GAP = 86,
                            PIN_VERTICAL_GAP = 124, OFFSET_Y = 63;
    static constexpr std::string_view LEFT_POSITION = "left", MIDDLE_POSITION = "middle",
                                      RIGHT_POSITION = "right";

    /// Where the centre of a chip is.
    static constexpr double x(int column) { return PIN_START_X + PIN_HORIZONTAL_GAP * column; }
    static constexpr double y(int row) { return PIN_START_Y + OFFSET_Y + PIN_VERTICAL_GAP * row; }
    static constexpr int startColumn(std::string_view position) {
        return position == LEFT_POSITION     ? 2
               : position == MIDDLE_POSITION ? 8
               : position == RIGHT_POSITION  ? 14
                                             : 0;
    }
};

/// The slot, from 0 at the left, that the last digit of a prize's id names.
std::optional<int> slotOf(std::string_view rewardId);

/// A chip's column in each row, and then that of its slot.
using PegPath = std::array<int, PegGrid::NUM_ROWS + 1>;
/// The chip goes where chance takes it for as long as it can still reach its slot.
PegPath randomPath(std::string_view position, int slot);

} // namespace bingo

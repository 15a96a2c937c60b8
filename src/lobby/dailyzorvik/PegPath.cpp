#include "src/lobby/dailyzorvik/PegPath.h"

#include "platform/core/Random.h"

namespace bingo {

std::optional<int> slotOf(std::string_view rewardId) {
    if (rewardId.empty() || rewardId.back() < '1' || rewardId.back() > '9') return std::nullopt;
    return rewardId.back() - '1';
}

PegPath randomPath(std::string_view position, int slot) {
    const int target = 2 * slot;
    int column = PegGrid::startColumn(position);
    bool isHeading = false;
    PegPath path{column};
    for (int row = 1; row < PegGrid::NUM_ROWS; ++row) {
        isHeading = isHeading || std::abs(column - target) > PegGrid::NUM_ROWS - 1 - row;
        if (isHeading)
            column += target < column ? -1 : 1;
        else if (column <= 0)
            ++column;
        else if (column >= PegGrid::NUM_COLS - 1)
            --column;
        else
            column += platform::Random::get().whole(0, 1) ? 1 : -1;
        path[static_cast<std::size_t>(row)] = column;
    }
    path.back() = target;
    return path;
}

} // namespace bingo

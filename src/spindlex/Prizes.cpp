/*
 * Finds the case of a wheel value, the band of a score, the reward of a band and the amount to
 * show for it.
 */
#include "src/spindlex/Prizes.h"

#include <ranges>

namespace bingo {

int caseOf(int value) {
    // A value not on the wheel is "found" at 20, the end, and 20 % 20 gives case 0.
    return static_cast<int>((std::ranges::find(CASE_NUMBERS, value) - CASE_NUMBERS.begin())
                            % std::ssize(CASE_NUMBERS));
}

std::string bandOf(int score) {
    return score > BEST_SCORE ? "over" : score < 65 ? "under" : std::to_string(score);
}

RewardVO getVOFromWheelValue(const SpindlexRewards& rewards, std::string_view band) {
    // Read from the back, so the last entry with a reward wins.
    for (const auto& [wheelValue, reward] : rewards | std::views::reverse)
        if (wheelValue == band && reward) return *reward;
    return {};
}

std::optional<ShownAmount> shownAmount(const RewardVO& reward) {
    // The order decides: 5 coins and 2 keys show as 5 coins.
    for (const ShownAmount part : {ShownAmount{"cash", reward.cash},
                                   {"coin", reward.coins},
                                   {"key", reward.keys},
                                   {"ticket", reward.energy}})
        if (part.amount > 0) return part;
    return std::nullopt;
}

} // namespace bingo

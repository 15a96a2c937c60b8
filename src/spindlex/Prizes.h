#pragma once

#include "src/shared/app/Catalogues.h"
#include "src/shared/app/Extras.h"

namespace bingo {

/// The values round the wheel, one in each of its 20 cases. Case i stands at the pointer when the wheel's
/// angle is 18 i degrees.
inline constexpr std::array CASE_NUMBERS{100, 5,  90, 25, 70, 45, 10, 65, 30, 85,
                                         50,  95, 55, 75, 40, 20, 60, 35, 80, 15};
inline constexpr int BEST_SCORE = 100;

/// The case that holds a value, or the first one.
int caseOf(int value);
/// What a score counts as: "under" below 65, "over" above 100, else its number.
std::string bandOf(int score);

/// What a room's wheel gives for each band.
using SpindlexRewards = std::vector<SpindlexRewardVO>;
/// A band that the room or the catalogue lacks gives a reward of nothing.
RewardVO getVOFromWheelValue(const SpindlexRewards& rewards, std::string_view band);

/// The one amount that stands for a reward, and its picture.
struct ShownAmount {
    const char* icon;
    int amount;
};
std::optional<ShownAmount> shownAmount(const RewardVO& reward);

} // namespace bingo

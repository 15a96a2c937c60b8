/*
 * Names the wheel's built-in sounds and gathers them in two lists, effects and loops, so that each
 * list can be given a channel of its own. Together the lists hold every constant above them; a new
 * one must be entered in a list by hand, as nothing checks it.
 */
#pragma once

#include "src/app/common/assets/AssetEnum.h"

#include <vector>

/// The prize wheel's sounds. A room plays one of them when its meter becomes full.
namespace bingo::MobileSpindlexSoundEnum {

// clang-format off
inline constexpr AssetEnum::BuiltIn
    SFX_WHEEL_BEEP         {"assets.sfx.spindlex.Beep"},
    SFX_CROWD_CHEER_1      {"assets.sfx.spindlex.Crowd_cheer1"},
    SFX_CROWD_CHEER_2      {"assets.sfx.spindlex.Crowd_cheer2"},
    SFX_CROWD_DISAPOINTED  {"assets.sfx.spindlex.Crowd_disapointed"},
    SFX_SCOREBOARD_UPDATE  {"assets.sfx.spindlex.Scoreboard_update"},
    SFX_USER_GOES_OVER     {"assets.sfx.spindlex.User_goes_over"},
    SFX_USER_SCORES_100    {"assets.sfx.spindlex.User_scores_100"},
    LOOP_CROWD_MURMUR_LOOP {"assets.sfx.spindlex.Crowd_murmur_loop"},
    LOOP_CROWD_EXCITED     {"assets.sfx.spindlex.Crowd_excited_loop"};
// clang-format on

inline std::vector<std::string> getSFXValues() {
    // The constants become strings here, in a new vector for each call, which the caller may keep
    // or change.
    return {SFX_WHEEL_BEEP,        SFX_CROWD_CHEER_1,  SFX_CROWD_CHEER_2,  SFX_CROWD_DISAPOINTED,
            SFX_SCOREBOARD_UPDATE, SFX_USER_GOES_OVER, SFX_USER_SCORES_100};
}
inline std::vector<std::string> getLOOPValues() { return {LOOP_CROWD_MURMUR_LOOP, LOOP_CROWD_EXCITED}; }

} // namespace bingo::MobileSpindlexSoundEnum

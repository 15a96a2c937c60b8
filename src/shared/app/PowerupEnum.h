/*
 * Names the kinds of power-up by text id and sorts them into daub, double and elite groups.
 */
#pragma once

#include "src/shared/framework/Enum.h"

namespace bingo {

/// The kinds of power-up. POWERUP_DISABLED_ROOM is what the game server offers where a room has none.
enum class PowerupEnum {
    FRIENDS_DAUB,
    DOUBLE_FRIENDS_DAUB,
    COIN_BONUS,
    CHEST_BONUS,
    INSTANT_BINGO,
    DOUBLE_XP,
    DOUBLE_COINS,
    POWERUP_DISABLED_ROOM
};
// The ids stand in the order of the enumerators, so a new kind goes to the same place in both
// lists: COIN_BONUS is third and so is "coins_square".
constexpr std::array<std::string_view, 8> enumIds(PowerupEnum) {
    return {"friends_daub",         "double_friends_daub", "coins_square", "chest_square",
            "instant_bingo_square", "double_xp",           "double_coins", "POWERUP_DISABLED_ROOM"};
}

constexpr bool isDaubPowerup(PowerupEnum kind) {
    return kind == PowerupEnum::FRIENDS_DAUB || kind == PowerupEnum::DOUBLE_FRIENDS_DAUB;
}
constexpr bool isDoublePowerup(PowerupEnum kind) {
    return kind == PowerupEnum::DOUBLE_XP || kind == PowerupEnum::DOUBLE_COINS;
}
constexpr bool isElite(PowerupEnum kind) {
    return isDoublePowerup(kind) || kind == PowerupEnum::INSTANT_BINGO;
}

} // namespace bingo

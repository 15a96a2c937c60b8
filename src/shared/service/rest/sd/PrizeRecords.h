#pragma once

#include "src/shared/app/Goods.h"

namespace bingo {

/// What the server has given.
struct GlobalPuchasedPayloadSD {
    int coins = 0, cash = 0, keys = 0, energy = 0;
    std::optional<PayloadPowerupSD> random_powerups;
    std::optional<std::map<std::string, int>> collectionItems; // by id
    static constexpr auto table = fields(
        field("coins", &GlobalPuchasedPayloadSD::coins), field("cash", &GlobalPuchasedPayloadSD::cash),
        field("keys", &GlobalPuchasedPayloadSD::keys), field("energy", &GlobalPuchasedPayloadSD::energy),
        field("random_powerups", &GlobalPuchasedPayloadSD::random_powerups),
        field("collection_items", &GlobalPuchasedPayloadSD::collectionItems));
};

/// A goods bundle that was bought.
struct UserStoreBundlePurchaseSD {
    std::string user_id, datetime, goods_bundle_id;
    std::optional<StoreBundleSourceEnum> source;
    GlobalPuchasedPayloadSD reified_payload;
    static constexpr auto table =
        fields(field("user_id", &UserStoreBundlePurchaseSD::user_id),
               field("datetime", &UserStoreBundlePurchaseSD::datetime),
               field("goods_bundle_id", &UserStoreBundlePurchaseSD::goods_bundle_id),
               field("source", &UserStoreBundlePurchaseSD::source),
               field("reified_payload", &UserStoreBundlePurchaseSD::reified_payload));
};

/// What one new level gives.
struct UserLevelUpRewardSD {
    int coins = 0, keys = 0, energy = 0, cash = 0, maxEnergy = 0;
    static constexpr auto table =
        fields(field("coins", &UserLevelUpRewardSD::coins), field("keys", &UserLevelUpRewardSD::keys),
               field("energy", &UserLevelUpRewardSD::energy), field("cash", &UserLevelUpRewardSD::cash),
               field("max_energy", &UserLevelUpRewardSD::maxEnergy));
};

/// What a round has brought the player. There is one entry for each bingo.
struct UserResultSD {
    std::string user_id, datetime;
    int coins = 0, cash = 0, energy = 0, keys = 0, chests = 0, opened_chests = 0, experience = 0;
    std::string room_id;
    int cards = 0;
    std::vector<Json> bingos;
    int old_level = 0, new_level = 0;
    std::vector<UserLevelUpRewardSD> level_up_rewards;
    static constexpr auto table =
        fields(field("user_id", &UserResultSD::user_id), field("datetime", &UserResultSD::datetime),
               field("coins", &UserResultSD::coins), field("cash", &UserResultSD::cash),
               field("energy", &UserResultSD::energy), field("keys", &UserResultSD::keys),
               field("chests", &UserResultSD::chests), field("opened_chests", &UserResultSD::opened_chests),
               field("experience", &UserResultSD::experience), field("room_id", &UserResultSD::room_id),
               field("cards", &UserResultSD::cards), field("bingos", &UserResultSD::bingos),
               field("old_level", &UserResultSD::old_level), field("new_level", &UserResultSD::new_level),
               field("level_up_rewards", &UserResultSD::level_up_rewards));
};

/// How mystery locks are paid for. Coins help out where keys are missing.
enum class ChestOpeningTypeEnum { KEYS_ONLY, KEYS_AND_COINS };
constexpr std::array<std::string_view, 2> enumIds(ChestOpeningTypeEnum) {
    return {"keys_only", "keys_and_coins"};
}

/// What was behind one mystery lock.
struct ChestContentSD {
    int coins = 0, keys = 0, energy = 0;
    std::optional<PayloadPowerupSD> random_powerups;
    std::optional<std::map<std::string, int>> random_collection_items; // by id
    static constexpr auto table = fields(
        field("coins", &ChestContentSD::coins), field("keys", &ChestContentSD::keys),
        field("energy", &ChestContentSD::energy), field("random_powerups", &ChestContentSD::random_powerups),
        field("random_collection_items", &ChestContentSD::random_collection_items));

    /// An object as it stands in the log: "coins:5,keys:0,random_powerups:{double_xp:1,}".
    static std::string toString(const Json& object) {
        std::string text;
        for (const auto& [name, value] : object.members())
            if (value.isText())
                text += name + ":" + value.text() + ",";
            else if (!value.flag() || (value.isNumber() && value.number() == value.integer()))
                text += name + ":" + value.print() + ",";
            else
                text += name + ":{" + toString(value) + "}";
        return text;
    }
};

struct UserChestOpeningSD {
    std::string user_id, datetime, game_result_datetime;
    std::optional<ChestOpeningTypeEnum> source;
    int keys_cost = 0, coins_cost = 0;
    std::vector<ChestContentSD> chest_contents;
    static constexpr auto table = fields(
        field("user_id", &UserChestOpeningSD::user_id), field("datetime", &UserChestOpeningSD::datetime),
        field("game_result_datetime", &UserChestOpeningSD::game_result_datetime),
        field("source", &UserChestOpeningSD::source), field("keys_cost", &UserChestOpeningSD::keys_cost),
        field("coins_cost", &UserChestOpeningSD::coins_cost),
        field("chest_contents", &UserChestOpeningSD::chest_contents));
};

/// Where the chip of the daily board lands, and what that gives.
struct UserZorvikBoardSD {
    std::string user_id, position, datetime, reward_id;
    GlobalPuchasedPayloadSD reified_payload;
    static constexpr auto table = fields(
        field("user_id", &UserZorvikBoardSD::user_id), field("position", &UserZorvikBoardSD::position),
        field("datetime", &UserZorvikBoardSD::datetime), field("reward_id", &UserZorvikBoardSD::reward_id),
        field("reified_payload", &UserZorvikBoardSD::reified_payload));
};

/// The prize wheel's numbers: that of the first spin, and what a second one adds.
struct UserSpindlexSpinSD {
    std::vector<Json> spindlex_spins;
    static constexpr auto table = fields(field("spindlex_spins", &UserSpindlexSpinSD::spindlex_spins));
};

struct UserSpindlexRewardSD {
    Json reified_payload;
    std::string user_id, reward_id, datetime;
    static constexpr auto table = fields(field("reified_payload", &UserSpindlexRewardSD::reified_payload),
                                         field("user_id", &UserSpindlexRewardSD::user_id),
                                         field("reward_id", &UserSpindlexRewardSD::reward_id),
                                         field("datetime", &UserSpindlexRewardSD::datetime));
};

} // namespace bingo

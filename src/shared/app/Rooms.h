#pragma once

#include "src/shared/app/Patterns.h"

namespace bingo {

/// The rooms that the game knows. Each id names the room's theme, art and sounds.
enum class RoomEnum {
    TULLIX,
    DRAVEL,
    VESSAMORS,
    PEMMOCK,
    SOLLAVY,
    GLIMBER,
    YSTREL,
    ZORVIK,
    CLASSIC_BINGO,
    CHRISTMAS,
    WINTREL,
    EASTER,
    THRASK,
    PRAXLE,
    CROVANE,
    QUAZZLE,
    SUPER_VESSAMORS,
    OMBRITH,
    HALLOWEEN,
    HOBBANET,
    ORVANTA
};
constexpr std::array<std::string_view, 21> enumIds(RoomEnum) {
    return {"tullix",  "dravel",        "vessamors",       "pemmock", "sollavy",   "glimber",  "ystrel",
            "zorvik",  "classic_bingo", "christmas",       "wintrel", "easter",    "thrask",   "praxle",
            "crovane", "quazzle",       "super_vessamors", "ombrith", "halloween", "hobbanet", "orvanta"};
}

struct SpecialSquareSD {
    std::string type, reward_id;
    static constexpr auto table =
        fields(field("type", &SpecialSquareSD::type), field("reward_id", &SpecialSquareSD::reward_id));
};
/// A square that can't be read is left out, and its room stays.
bool readJson(const Json& json, std::vector<SpecialSquareSD>& squares);

/// One room, as the server describes it, linked with its rewards and patterns once all catalogues are in.
struct RoomVO {
    std::string id, name, type, availability;
    std::uint32_t unlockLevel = 0, unLockCashCost = 0;
    std::vector<std::string> patternsId;
    std::vector<int> cardEnergyCosts; // for 1, 2, 3… cards
    std::vector<SpecialSquareSD> specialSquaresObjects;
    double bingoPerCard = 0;
    int chestOpeningCoinsCost = 0;
    std::uint32_t joinBallLimit = 0, gameStartInterval = 0, ballDrawInterval = 0, minPlayers = 0,
                  maxPlayers = 0;
    std::vector<std::string> bingoRewardIds, chestRewardIds;
    std::string daubRewardId;
    std::uint32_t powerupChargeDaubs = 0, powerupSwitchBalls = 0;
    double stars = 0;
    int index = 0;
    std::vector<std::string> collectionItemsIds;
    Json collectionCompletionRewardIds;                   // nobody reads it, so it may be anything
    std::map<std::string, std::string> spindlexRewardIds; // wheel value to reward

    bool enabled() const { return availability == "active"; }

    RewardPtr daubRewardVO;
    std::vector<RewardPtr> bingoRewardVO, chestRewardVO;
    std::vector<PatternsPtr> patternsVO;
    /// Built at the first stay in the room.
    std::vector<SpecialSquarePtr> specialSquaresVO;
    int nbPlayers = 0, nbRooms = 0;
    bool featured = false;

    static constexpr auto table = fields(
        field("id", &RoomVO::id), field("name", &RoomVO::name), field("type", &RoomVO::type),
        field("availability", &RoomVO::availability), field("unlock_level", &RoomVO::unlockLevel),
        field("unlock_cash_cost", &RoomVO::unLockCashCost), field("pattern_ids", &RoomVO::patternsId),
        field("card_energy_costs", &RoomVO::cardEnergyCosts),
        field("special_squares", &RoomVO::specialSquaresObjects),
        field("bingos_per_card", &RoomVO::bingoPerCard),
        field("chest_opening_coins_cost", &RoomVO::chestOpeningCoinsCost),
        field("join_ball_limit", &RoomVO::joinBallLimit),
        field("game_start_interval", &RoomVO::gameStartInterval),
        field("ball_draw_interval", &RoomVO::ballDrawInterval), field("min_players", &RoomVO::minPlayers),
        field("max_players", &RoomVO::maxPlayers), field("bingo_reward_ids", &RoomVO::bingoRewardIds),
        field("daub_reward_id", &RoomVO::daubRewardId), field("chest_reward_ids", &RoomVO::chestRewardIds),
        field("powerup_charge_daubs", &RoomVO::powerupChargeDaubs),
        field("powerup_switch_balls", &RoomVO::powerupSwitchBalls), field("stars", &RoomVO::stars),
        field("index", &RoomVO::index), field("collection_item_ids", &RoomVO::collectionItemsIds),
        field("collection_completion_reward_ids", &RoomVO::collectionCompletionRewardIds),
        field("spindlex_reward_ids", &RoomVO::spindlexRewardIds));
};
using RoomPtr = std::shared_ptr<RoomVO>;

/// The rooms in the order of the lobby's carousel, and the one that stands in front.
class RoomModel final : public platform::Bean {
public:
    void addRoom(RoomVO room) { rooms.push_back(std::make_shared<RoomVO>(std::move(room))); }
    void updateCurrentRoomInfo(int players, int instances);
    RoomPtr getRoomById(std::string_view id) const;
    /// 0 for a room that is not there.
    int getRoomIndexById(std::string_view id) const;
    /// The open rooms that a rise from one level to another unlocks.
    std::vector<RoomPtr> getRangeRoomByLevels(int low, int high) const;

    int currentSelectedRoomIndex() const { return selected_; }
    /// Past the end is the first room, below 0 the last.
    void selectRoom(int index);
    RoomPtr currentSelectedRoom() const;
    /// Told at every selection, also of the same room.
    platform::Handlers<> selectionChanged;

    void setFeaturedRoom(std::string_view id);

    std::vector<RoomPtr> rooms;
    std::string lastRoomPlayed;

private:
    int selected_ = 0;
};

/// What the level-up popup shows.
struct UserLevelUpPopUpVO {
    int oldLevel = 0, newLevel = 0;
    std::int64_t levelGain = 0, cashAmount = 0, coinAmount = 0, keysAmount = 0, maxEnergyAmount = 0;
    std::vector<RoomPtr> newRooms;
};

} // namespace bingo

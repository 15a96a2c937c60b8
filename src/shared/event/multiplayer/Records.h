/*
 * Describes the game link's data as plain structs that nest by value: a room holds its players and
 * its round, a purchase its cards, a card its cells. Each struct has a table that pairs wire keys
 * with members, and each enumeration an enumIds overload that lists its texts, so generic code can
 * translate both. A struct must be defined before those that contain it. Numbers start at 0 and
 * flags at false, so an unset value looks like a real one.
 */
#pragma once

#include "src/shared/app/Payload.h"

#include <string>
#include <vector>

namespace bingo {

enum class ConfirmTypeEnum { OK, NOK };
// The texts stand in the order of the enumerators, so value and index agree: NOK is 1, and the
// text at index 1 is "NOK". The argument only selects the overload; its value is ignored.
constexpr std::array<std::string_view, 2> enumIds(ConfirmTypeEnum) { return {"OK", "NOK"}; }

/// The room's phase: counting down, running and open to new cards, running and closed to them.
enum class RoomTagEnum { WAIT, PLAY, LOCK };
// The array's size is written by hand. Raising it without adding a text still compiles and leaves
// an empty id at the end, while a text too many doesn't compile.
constexpr std::array<std::string_view, 3> enumIds(RoomTagEnum) { return {"WAIT", "PLAY", "LOCK"}; }

/// Where bought cards play: the running round, the one about to start, or the next.
enum class TagStateEnum { IN_GAME, WAIT_IN_GAME, NEXT_GAME };
constexpr std::array<std::string_view, 3> enumIds(TagStateEnum) {
    return {"IN_GAME", "WAIT_IN_GAME", "NEXT_GAME"};
}

enum class PlayerTypeEnum { HUMAN, NPC };
constexpr std::array<std::string_view, 2> enumIds(PlayerTypeEnum) { return {"HUMAN", "NPC"}; }

enum class ChatWarningEnum { FLOOD, FLOOD_KICK, SWEAR, SWEAR_KICK };
constexpr std::array<std::string_view, 4> enumIds(ChatWarningEnum) {
    return {"FLOOD", "FLOOD_KICK", "SWEAR", "SWEAR_KICK"};
}

enum class ReportAbuseEnum { REPORT_ABUSE_ALREADY, REPORT_ABUSE_KICK, REPORT_ABUSE, REPORT_ABUSE_CONFIRM };
constexpr std::array<std::string_view, 4> enumIds(ReportAbuseEnum) {
    return {"REPORT_ABUSE_ALREADY", "REPORT_ABUSE_KICK", "REPORT_ABUSE", "REPORT_ABUSE_CONFIRM"};
}

enum class StatusEnum { LOBBY_READY, LOBBY_BUSY, PLAYING, OFFLINE };
constexpr std::array<std::string_view, 4> enumIds(StatusEnum) {
    return {"LOBBY_READY", "LOBBY_BUSY", "PLAYING", "OFFLINE"};
}

/// A cell: x is the column from 0 (B) to 4 (O), y the row from the top.
struct PositionSD {
    // The defaults name a real cell, the top of column B, so an unset position can't be told from
    // that one.
    int x = 0, y = 0;
    // Has to stand below the members, because the initializer of a static member sees only what is
    // declared above it.
    static constexpr auto table = fields(field("x", &PositionSD::x), field("y", &PositionSD::y));
};
struct DaubedItemSD {
    int cardId = 0;
    PositionSD position;
    static constexpr auto table =
        fields(field("cardId", &DaubedItemSD::cardId), field("position", &DaubedItemSD::position));
};
struct BonusItemSD {
    int cardId = 0;
    PositionSD position;
    AbsentText bonus;
    static constexpr auto table =
        fields(field("cardId", &BonusItemSD::cardId), field("position", &BonusItemSD::position),
               field("bonus", &BonusItemSD::bonus));
};

struct PlayerRankSD {
    AbsentText id;
    int rank = 0;
    static constexpr auto table = fields(field("id", &PlayerRankSD::id), field("rank", &PlayerRankSD::rank));
};
struct PlayerSD {
    AbsentText id, facebookId;
    std::optional<PlayerTypeEnum> playerType;
    static constexpr auto table =
        fields(field("id", &PlayerSD::id), field("facebookId", &PlayerSD::facebookId),
               field("playerType", &PlayerSD::playerType));
};
// Used both in elementsPicked, for balls drawn before the player joined, and in BallEvent, for a
// later one; the full list of draws needs both.
struct BallSD {
    int element = 0;
    static constexpr auto table = fields(field("element", &BallSD::element));
};
// How the round stands on joining. The three counts are then kept current by events that each
// carry a plain int.
struct RoundInfoSD {
    int nbBingoleft = 0, nbCard = 0;
    std::vector<PlayerRankSD> playersRank;
    std::vector<BallSD> elementsPicked;
    int nbPlayerInRound = 0;
    static constexpr auto table =
        fields(field("nbBingoleft", &RoundInfoSD::nbBingoleft), field("nbCard", &RoundInfoSD::nbCard),
               field("playersRank", &RoundInfoSD::playersRank),
               field("elementsPicked", &RoundInfoSD::elementsPicked),
               field("nbPlayerInRound", &RoundInfoSD::nbPlayerInRound));
};
struct RoomInstanceInfoSD {
    AbsentText roomType;
    std::vector<PlayerSD> players;
    int timeBeforeStart = 0;
    RoundInfoSD roundInfo;
    std::optional<RoomTagEnum> roomTag;
    static constexpr auto table = fields(
        field("roomType", &RoomInstanceInfoSD::roomType), field("players", &RoomInstanceInfoSD::players),
        field("timeBeforeStart", &RoomInstanceInfoSD::timeBeforeStart),
        field("roundInfo", &RoomInstanceInfoSD::roundInfo), field("roomTag", &RoomInstanceInfoSD::roomTag));
};

/// A cell of a bought card: its number, or -1 on the free one, and the kind of its special square, or "".
struct CardItemSD {
    int element = 0;
    PositionSD position;
    AbsentText bonus;
    static constexpr auto table =
        fields(field("element", &CardItemSD::element), field("position", &CardItemSD::position),
               field("bonus", &CardItemSD::bonus));
};
struct CardSD {
    // Daubs, bingo calls and bonus cells name the card by this id.
    int id = 0;
    std::vector<CardItemSD> cardItems;
    static constexpr auto table = fields(field("id", &CardSD::id), field("cardItems", &CardSD::cardItems));
};
struct BuyCardConfirmSD {
    std::vector<CardSD> cards;
    // These name cells by card id and position, so the cards above must be in place before they
    // are applied.
    std::vector<DaubedItemSD> preDaubedItems;
    std::optional<ConfirmTypeEnum> success;
    std::optional<TagStateEnum> tagState;
    AbsentText powerup;
    int powerupMeter = 0;
    bool canUsePowerup = false;
    static constexpr auto table = fields(
        field("cards", &BuyCardConfirmSD::cards), field("preDaubedItems", &BuyCardConfirmSD::preDaubedItems),
        field("success", &BuyCardConfirmSD::success), field("tagState", &BuyCardConfirmSD::tagState),
        field("powerup", &BuyCardConfirmSD::powerup), field("powerupMeter", &BuyCardConfirmSD::powerupMeter),
        field("canUsePowerup", &BuyCardConfirmSD::canUsePowerup));
};

/// A result to be fetched from an address, or an error.
struct UrlLocationSD {
    // Separate from the success of the record that holds this one: PowerupConfirmSD has both, and
    // each needs its own check.
    std::optional<ConfirmTypeEnum> success;
    AbsentText url;
    int errorCode = 0;
    AbsentText errorMessage;
    static constexpr auto table = fields(
        field("success", &UrlLocationSD::success), field("url", &UrlLocationSD::url),
        field("errorCode", &UrlLocationSD::errorCode), field("errorMessage", &UrlLocationSD::errorMessage));
};

} // namespace bingo

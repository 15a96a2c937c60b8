#pragma once

#include "src/shared/app/Payload.h"

#include <string>
#include <vector>

namespace bingo {

enum class ConfirmTypeEnum { OK, NOK };
constexpr std::array<std::string_view, 2> enumIds(ConfirmTypeEnum) { return {"OK", "NOK"}; }

/// The room's phase: counting down, running and open to new cards, running and closed to them.
enum class RoomTagEnum { WAIT, PLAY, LOCK };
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
    int x = 0, y = 0;
};
struct DaubedItemSD {
    int cardId = 0;
    PositionSD position;
};
struct BonusItemSD {
    int cardId = 0;
    PositionSD position;
    AbsentText bonus;
};

struct PlayerRankSD {
    AbsentText id;
    int rank = 0;
};
struct PlayerSD {
    AbsentText id, facebookId;
    std::optional<PlayerTypeEnum> playerType;
};
struct BallSD {
    int element = 0;
};
struct RoundInfoSD {
    int nbBingoleft = 0, nbCard = 0;
    std::vector<PlayerRankSD> playersRank;
    std::vector<BallSD> elementsPicked;
    int nbPlayerInRound = 0;
};
struct RoomInstanceInfoSD {
    AbsentText roomType;
    std::vector<PlayerSD> players;
    int timeBeforeStart = 0;
    RoundInfoSD roundInfo;
    std::optional<RoomTagEnum> roomTag;
};

/// A cell of a bought card: its number, or -1 on the free one, and the kind of its special square, or "".
struct CardItemSD {
    int element = 0;
    PositionSD position;
    AbsentText bonus;
};
struct CardSD {
    int id = 0;
    std::vector<CardItemSD> cardItems;
};
struct BuyCardConfirmSD {
    std::vector<CardSD> cards;
    std::vector<DaubedItemSD> preDaubedItems;
    std::optional<ConfirmTypeEnum> success;
    std::optional<TagStateEnum> tagState;
    AbsentText powerup;
    int powerupMeter = 0;
    bool canUsePowerup = false;
};

/// A result to be fetched from an address, or an error.
struct UrlLocationSD {
    std::optional<ConfirmTypeEnum> success;
    AbsentText url;
    int errorCode = 0;
    AbsentText errorMessage;
};

} // namespace bingo

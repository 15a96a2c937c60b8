/*
 * Gives each kind of message from the game link its own C++ event type, made of a type text, a
 * gate and a payload if it has one. Payload records defined here pair their wire keys with members
 * in a table, so generic code can fill them. Joining a room brings a full snapshot in
 * RoomInstanceInfoSD; the counter, player, ball and phase events then report single changes to it.
 * The outgoing events include this header and use the same gates, which ties a request and its
 * answer to the same states.
 */
#pragma once

#include "src/shared/app/PowerupEnum.h"
#include "src/shared/event/multiplayer/Records.h"
#include "src/shared/framework/StateEvent.h"

#include <system_error>

namespace bingo {

/// What the game link tells.
class InputNetworkEvent : public StateEvent {
public:
    using StateEvent::StateEvent;
};

// For what concerns the room as a whole: counters, players, chat and the way back to the lobby.
// WaitEvent, StartEvent and LockEvent use it too, since they announce a phase rather than belong
// to one.
inline constexpr StateTag ROOM_GATE = in(GAME_TAG) | IGameStateless;
// Ties an event to a running round: daubs, bingo calls, power-ups and the round's end. A gate is a
// template argument of its event, so it must stay a constant expression.
inline constexpr StateTag PLAY_GATE = in(GAME_TAG) | during(PLAY_TAG);
// JoinRoomEvent and its confirmation both use this, so the answer may pass wherever the request
// could.
inline constexpr StateTag ENTRY_GATE = in(LOBBY_TAG, SPINDLEX_TAG);
// ENTRY_GATE with INIT_TAG added, because connecting and logging in can also happen before the
// lobby is reached.
inline constexpr StateTag LOGIN_GATE = in(INIT_TAG, LOBBY_TAG, SPINDLEX_TAG);

// Fixes the base class, so an alias names only what differs. Without Data it is void, for a
// message whose arrival says everything, such as WaitEvent. The text is part of the C++ type: two
// aliases with the same text, gate and data would be one type, so a new event needs a text of its
// own.
template <Text type, StateTag gate, class Data = void> using InputEvent =
    EventOf<InputNetworkEvent, type, gate, Data>;

// The connection.
using ConnectionConfirmEvent = InputEvent<"event/input/connection_confirm", LOGIN_GATE>;
/// Why the link was closed.
using DisconnectionEvent = InputEvent<"event/input/disconnection_confirm", EVERYWHERE_GATE, std::string>;
/// The connection could not be made.
using IoErrorEvent = InputEvent<"event/input/io_error", EVERYWHERE_GATE, std::error_code>;
using IoSecurityErrorEvent = InputEvent<"event/input/io_security_error", EVERYWHERE_GATE, std::error_code>;

// Into and out of the room.
using LoginEvent = InputEvent<"event/input/login", LOGIN_GATE, std::optional<ConfirmTypeEnum>>;
using JoinRoomConfirmEvent = InputEvent<"event/input/join_room_confirm", ENTRY_GATE, RoomInstanceInfoSD>;
using BackToLobbyConfirmEvent = InputEvent<"event/input/back_to_lobby_confirm", ROOM_GATE>;

// The room's counters and players.
using UpdateNbBingoLeftEvent = InputEvent<"event/input/update_nb_bingo_left", ROOM_GATE, int>;
using UpdateNbCardEvent = InputEvent<"event/input/update_nb_card", ROOM_GATE, int>;
using UpdateNbPlayerInRoundEvent = InputEvent<"event/input/update_nb_player_in_round", ROOM_GATE, int>;
using UpdatePlayerJoinEvent = InputEvent<"event/input/update_player_join", ROOM_GATE, PlayerSD>;
using UpdatePlayerQuitEvent = InputEvent<"event/input/update_player_quit", ROOM_GATE, AbsentText>;
using UpdatePlayerRankEvent = InputEvent<"event/input/update_player_rank", ROOM_GATE, PlayerRankSD>;
struct UserStatusSD {
    AbsentText userId;
    // May hold no value, which is not the same as OFFLINE; test it before use.
    std::optional<StatusEnum> status;
    static constexpr auto table =
        fields(field("userId", &UserStatusSD::userId), field("status", &UserStatusSD::status));
};
using UpdateStatusEvent = InputEvent<"event/input/update_status", EVERYWHERE_GATE, UserStatusSD>;

// The round: phases, balls, result.
using WaitEvent = InputEvent<"event/input/wait", ROOM_GATE>;
using StartEvent = InputEvent<"event/input/start", ROOM_GATE>;
using LockEvent = InputEvent<"event/input/lock", ROOM_GATE>;
using EndEvent = InputEvent<"event/input/end", PLAY_GATE>;
using BallEvent = InputEvent<"event/input/ball", ROOM_GATE, BallSD>;
/// The address that tells the player's result.
using GameResultEvent = InputEvent<"event/input/user_result", ROOM_GATE, AbsentText>;
using ErrorEndEvent = InputEvent<"event/input/error_end", EVERYWHERE_GATE, int>;

// Cards. A purchase is confirmed for one phase only.
using CardConfirmPlayEvent =
    InputEvent<"event/input/card_confirm_play", in(GAME_TAG) | during(BUY_CARD_PLAY_TAG), BuyCardConfirmSD>;
using CardConfirmWaitEvent =
    InputEvent<"event/input/card_confirm_wait", in(GAME_TAG) | during(BUY_CARD_WAIT_TAG), BuyCardConfirmSD>;
using CardConfirmNextEvent =
    InputEvent<"event/input/card_confirm_next", in(GAME_TAG) | during(BUY_CARD_NEXT_TAG), BuyCardConfirmSD>;
using CardConfirmRejectedEvent =
    InputEvent<"event/input/card_confirm_rejected",
               in(GAME_TAG) | during(BUY_CARD_PLAY_TAG, BUY_CARD_WAIT_TAG, BUY_CARD_NEXT_TAG)>;
using CardPurchaseResultEvent = InputEvent<"event/input/card_purchase_result", ROOM_GATE>;
using ErrorCardPurchaseEvent = InputEvent<"event/input/error_card_purchase", EVERYWHERE_GATE, int>;

// Daubs, calls and power-ups.
struct DaubItemConfirmSD {
    // Holds a value for NOK as well as for OK, so finding it set doesn't mean success. Compare it
    // with ConfirmTypeEnum::OK: that is false both for NOK and for no value.
    std::optional<ConfirmTypeEnum> success;
    int cardId = 0;
    // Nested here as a record, while the DaubItem request names its parts "position.x" and
    // "position.y" in one flat level.
    PositionSD position;
    // This and the flag below come with each daub's answer; BuyCardConfirmSD carries the same pair
    // when cards are bought.
    int powerupMeter = 0;
    bool canUsePowerup = false;
    static constexpr auto table =
        fields(field("success", &DaubItemConfirmSD::success), field("cardId", &DaubItemConfirmSD::cardId),
               field("position", &DaubItemConfirmSD::position),
               field("powerupMeter", &DaubItemConfirmSD::powerupMeter),
               field("canUsePowerup", &DaubItemConfirmSD::canUsePowerup));
};
using DaubItemConfirmEvent = InputEvent<"event/input/daub_item_confirm", PLAY_GATE, DaubItemConfirmSD>;
// BingoCallEvent sends only a card's id. The id stands here again, so with several cards in play
// the verdict can be matched to the right one.
struct BingoCallConfirmSD {
    std::optional<ConfirmTypeEnum> success;
    int cardId = 0;
    static constexpr auto table =
        fields(field("success", &BingoCallConfirmSD::success), field("cardId", &BingoCallConfirmSD::cardId));
};
using BingoCallConfirmEvent = InputEvent<"event/input/bingo_call_confirm", PLAY_GATE, BingoCallConfirmSD>;
// Shared by the daub, double and bonus confirmations, which differ only in their event type, so a
// change here touches all three.
struct PowerupConfirmSD {
    std::optional<ConfirmTypeEnum> success;
    std::optional<PowerupEnum> powerup;
    // Its wire key is "urlLocationResult", not the member's name.
    UrlLocationSD urlLocation;
    AbsentText nextPowerup;
    // Has no entry in the table, so filling the record by the table alone leaves this list empty.
    std::vector<BonusItemSD> items; // cells daubed, or given a square
    static constexpr auto table =
        fields(field("success", &PowerupConfirmSD::success), field("powerup", &PowerupConfirmSD::powerup),
               field("urlLocationResult", &PowerupConfirmSD::urlLocation),
               platform::required("nextPowerup", &PowerupConfirmSD::nextPowerup));
};
using PowerupDaubConfirmEvent = InputEvent<"event/input/powerup_daub_event", PLAY_GATE, PowerupConfirmSD>;
using PowerupDoubleConfirmEvent = InputEvent<"event/input/powerup_double_event", PLAY_GATE, PowerupConfirmSD>;
using PowerupBonusConfirmEvent = InputEvent<"event/input/powerup_bonus_event", PLAY_GATE, PowerupConfirmSD>;
using SwitchPowerupEvent = InputEvent<"event/input/switch_powerup", PLAY_GATE, AbsentText>;
using ErrorUsePowerupEvent = InputEvent<"event/input/error_use_powerup", EVERYWHERE_GATE, int>;

// Chat, warnings and errors.
struct ChatMessageSD {
    // The sender is named by id only, so whoever shows the message has to find the player by it.
    AbsentText fromUserId, message;
    static constexpr auto table =
        fields(field("fromUserId", &ChatMessageSD::fromUserId), field("message", &ChatMessageSD::message));
};
using ChatReceiveEvent = InputEvent<"event/input/card_receive", ROOM_GATE, ChatMessageSD>;
using WarningChatEvent = InputEvent<"event/input/warning_chat", ROOM_GATE, std::optional<ChatWarningEnum>>;
using WarningReportAbuseEvent =
    InputEvent<"event/input/warning_report_abuse", ROOM_GATE, std::optional<ReportAbuseEnum>>;
// Both members are texts, where chat and abuse warnings arrive as enumerations, so a reader
// compares strings and must be ready for one it doesn't know.
struct WarningSD {
    AbsentText warningType, rejectedActionType;
    static constexpr auto table = fields(field("warningType", &WarningSD::warningType),
                                         field("rejectedActionType", &WarningSD::rejectedActionType));
};
using WarningEvent = InputEvent<"event/input/warning", EVERYWHERE_GATE, WarningSD>;
struct ErrorSD {
    AbsentText errorType, errorName, errorMessage;
    // Stays 0 if no code was given, so the texts are needed to tell that case from a real 0.
    int errorCode = 0;
    static constexpr auto table =
        fields(field("errorType", &ErrorSD::errorType), field("errorName", &ErrorSD::errorName),
               field("errorMessage", &ErrorSD::errorMessage), field("errorCode", &ErrorSD::errorCode));
};
using ErrorEvent = InputEvent<"event/input/error", EVERYWHERE_GATE, ErrorSD>;

// The game's own ways into and out of the prize wheel.
using EnterSpindlexEvent = EventOf<StateEvent, "EnterSpindlexEvent.TYPE", ROOM_GATE>;
/// Carries the ids of the collection items won.
using ExitSpindlexEvent = EventOf<StateEvent, "ExitSpindlexEvent.TYPE", in(SPINDLEX_TAG) | IGameStateless,
                                  std::vector<std::string>>;

} // namespace bingo

/*
 * Translates between the game's events and the game server's messages by two tables. A row of
 * outputActions ties a message id to an event type and a function that builds the data; a row of
 * inputActions ties an id to the readers that build its events. The templates send and read make
 * the plain rows, while confirmCards, confirmPowerup and tellResult look into the data to choose
 * the event. createEvents runs the readers of one row for the caller.
 */
#include "src/shared/service/multiplayer/Messages.h"

namespace bingo {

/// All but the token goes as one text, which is JSON itself.
static void writeJson(Json& json, const ServerLogin& login) {
    // This overload stands outside the unnamed namespace because send finds it by the type of its
    // argument, and that lookup doesn't reach into an unnamed namespace.
    Json extra;
    extra.member("user_id") = login.userId;
    extra.member("facebook_id") = login.facebookId;
    extra.member("user_agent") = login.userAgent;
    json.member("token") = login.token;
    json.member("loginExtraData") = extra.print();
}

namespace {

/// What the event carries goes out as the message's data, or under one key of it.
template <class E> OutputAction send(std::string_view id, std::string_view key = {}) {
    // The key is held as a view, so it must outlive the table, as the literals in the rows do.
    return {id, E::TYPE, [key](const OutputNetworkEvent& event) {
                // Starting from an object makes an event without a data member go out as {} and
                // not as null.
                Json data = Json::Object();
                if constexpr (requires { &E::data; }) {
                    using platform::writeJson;
                    // With the key "cardId" and the value 12 the data becomes {"cardId": 12};
                    // without a key the event's own members are the data. The cast throws for an
                    // event of another class, so the caller must match the type first.
                    writeJson(key.empty() ? data : data.member(key), dynamic_cast<const E&>(event).data);
                }
                return data;
            }};
}

/// The event carries the message's data, or what is under one key of it.
template <class E> InputAction::Read read(std::string_view key = {}) {
    return [key](const Json& message) -> std::unique_ptr<StateEvent> {
        if constexpr (requires { &E::data; }) {
            using platform::readJson;
            // The event's member may be const, but the local that readJson fills can't be.
            std::remove_const_t<decltype(E::data)> data{};
            if (!message.exists() || !readJson(key.empty() ? message : message.at(key), data)) return nullptr;
            return std::make_unique<E>(std::move(data));
        } else {
            // An event without a data member is made whatever the message holds, even if it has no
            // data.
            return std::make_unique<E>();
        }
    };
}

// Data that can't be read gives null, which is not the same as a refusal. A refusal is an event of
// its own, and so is raised.
std::unique_ptr<StateEvent> confirmCards(const Json& data) {
    const auto confirm = platform::deserialize<BuyCardConfirmSD>(data);
    if (!confirm) return nullptr;
    if (confirm->success == ConfirmTypeEnum::OK && confirm->tagState) {
        switch (*confirm->tagState) {
        case TagStateEnum::IN_GAME:
            return std::make_unique<CardConfirmPlayEvent>(*confirm);
        case TagStateEnum::WAIT_IN_GAME:
            return std::make_unique<CardConfirmWaitEvent>(*confirm);
        case TagStateEnum::NEXT_GAME:
            return std::make_unique<CardConfirmNextEvent>(*confirm);
        }
    }
    // Also reached by a success that names no tagState.
    return std::make_unique<CardConfirmRejectedEvent>();
}

/// Only what changes cells has a list of them.
std::unique_ptr<StateEvent> confirmPowerup(const Json& data) {
    auto confirm = platform::deserialize<PowerupConfirmSD>(data);
    if (!confirm) return nullptr;
    // A double powerup is settled before the list is looked for, so its confirmation may come
    // without one.
    if (confirm->powerup && isDoublePowerup(*confirm->powerup))
        return std::make_unique<PowerupDoubleConfirmEvent>(*confirm);
    // The list lies one level deeper than the rest, in the "data" inside the message's data.
    // Without it there is no event.
    if (!data["data"].exists() || !platform::readJson(data["data"]["items"], confirm->items)) return nullptr;
    if (confirm->powerup && isDaubPowerup(*confirm->powerup))
        return std::make_unique<PowerupDaubConfirmEvent>(*confirm);
    // Takes whatever is neither double nor daub, and also a confirmation that names no powerup.
    return std::make_unique<PowerupBonusConfirmEvent>(*confirm);
}

std::unique_ptr<StateEvent> tellResult(const Json& data) {
    const auto result = platform::deserialize<UrlLocationSD>(data);
    if (!result) return nullptr;
    if (result->success == ConfirmTypeEnum::OK) return std::make_unique<GameResultEvent>(result->url);
    // The same event as the ERROR_PLAYER_RESULT message raises, so both failures reach the same
    // listeners.
    return std::make_unique<ErrorEndEvent>(result->errorCode);
}

} // namespace

// An event type without a row here sends no message. ConnectionEvent and DisconnectEvent are such
// types: they only work the connection.
const std::vector<OutputAction> outputActions = {
    // Into a room.
    send<ServerLoginEvent>("USER_LOGIN"),
    send<JoinRoomEvent>("JOIN_ROOM", "roomType"),
    // Inside.
    send<BuyCardEvent>("BUY_CARD", "nbCard"),
    send<DaubItemEvent>("DAUB_ITEM"),
    send<BingoCallEvent>("BINGO_CALL", "cardId"),
    send<ChatEvent>("PUBLIC_CHAT", "chatMessage"),
    send<ReportAbuseEvent>("REPORT_ABUSE"),
    send<PowerupEvent>("USE_POWERUP", "powerup"),
    send<BackToLobbyEvent>("BACK_TO_LOBBY"),
};

// The readers' order is the order in which the events are raised. An id must stand in one row
// only, since the search stops at the first match. The same event may stand in several rows, as
// UpdateNbCardEvent does, with the key that fits each message.
const std::vector<InputAction> inputActions = {
    {"LOGIN", {read<LoginEvent>("success")}},
    // The first moves the application into the room, where the others pass.
    {"JOIN_ROOM_CONFIRM",
     {read<JoinRoomConfirmEvent>(), read<UpdateNbBingoLeftEvent>("roundInfo.nbBingoleft"),
      read<UpdateNbCardEvent>("roundInfo.nbCard"),
      read<UpdateNbPlayerInRoundEvent>("roundInfo.nbPlayerInRound")}},
    {"BUY_CARD_CONFIRM", {confirmCards}},
    {"DAUB_ITEM_CONFIRM", {read<DaubItemConfirmEvent>()}},
    {"BINGO_CALL_CONFIRM", {read<BingoCallConfirmEvent>()}},
    {"USE_POWERUP_CONFIRM", {confirmPowerup}},
    {"BACK_TO_LOBBY_CONFIRM", {read<BackToLobbyConfirmEvent>()}},
    {"PLAYER_JOIN", {read<UpdatePlayerJoinEvent>()}},
    {"UPDATE_PLAYER_QUIT",
     {read<UpdatePlayerQuitEvent>("playerId"), read<UpdateNbBingoLeftEvent>("nbBingoleft"),
      read<UpdateNbCardEvent>("nbCard"), read<UpdateNbPlayerInRoundEvent>("nbPlayerInRound")}},
    {"UPDATE_GAME_COUNT",
     {read<UpdateNbBingoLeftEvent>("nbBingoleft"), read<UpdateNbCardEvent>("nbCard"),
      read<UpdateNbPlayerInRoundEvent>("nbPlayerInRound")}},
    {"UPDATE_BINGO_CALL",
     {read<UpdateNbBingoLeftEvent>("nbBingoleft"), read<UpdatePlayerRankEvent>("playerRank")}},
    {"WAIT", {read<WaitEvent>()}},
    {"START", {read<StartEvent>()}},
    {"LOCK", {read<LockEvent>()}},
    {"BALL", {read<BallEvent>("ball")}},
    {"END", {read<EndEvent>()}},
    {"PLAYER_RESULT", {tellResult}},
    {"SWITCH_POWERUP", {read<SwitchPowerupEvent>("powerup")}},
    {"CARD_PURCHASE_RESULT", {read<CardPurchaseResultEvent>()}},
    {"ERROR", {read<ErrorEvent>()}},
    {"WARNING", {read<WarningEvent>()}},
    {"WARNING_REPORT", {read<WarningReportAbuseEvent>("warningType")}},
    {"WARNING_CHAT", {read<WarningChatEvent>("warningType")}},
    {"UPDATE_STATUS", {read<UpdateStatusEvent>()}},
    {"PUBLIC_CHAT_MESSAGE", {read<ChatReceiveEvent>()}},
    {"ERROR_CARD_PURCHASE", {read<ErrorCardPurchaseEvent>("errorCode")}},
    {"ERROR_PLAYER_RESULT", {read<ErrorEndEvent>("errorCode")}},
    {"ERROR_USE_POWERUP", {read<ErrorUsePowerupEvent>("errorCode")}},
};

std::vector<std::unique_ptr<StateEvent>> createEvents(const InputAction& action, const Json& data) {
    std::vector<std::unique_ptr<StateEvent>> events;
    for (const auto& read : action.events) events.push_back(read(data));
    // One null drops the whole message, so the game never takes in half of it. An
    // UPDATE_BINGO_CALL with nbBingoleft but no playerRank gives no events, and the count stays as
    // it was too.
    if (std::find(events.begin(), events.end(), nullptr) != events.end()) events.clear();
    return events;
}

} // namespace bingo

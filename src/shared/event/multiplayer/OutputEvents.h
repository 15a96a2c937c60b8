#pragma once

#include "src/shared/event/multiplayer/InputEvents.h"

namespace bingo {

/// What goes to the game link, and to no listener.
class OutputNetworkEvent : public StateEvent {
public:
    using StateEvent::StateEvent;
};

template <Text type, StateTag gate, class Data = void> using OutputEvent =
    EventOf<OutputNetworkEvent, type, gate, Data>;

// These two open and close the connection; they are never sent.
using ConnectionEvent = OutputEvent<"event/output/connection", LOGIN_GATE>;
using DisconnectEvent = OutputEvent<"event/output/disconnection", EVERYWHERE_GATE>;

struct ServerLogin {
    std::string userId;
    AbsentText facebookId;
    std::string token, userAgent;
};
using ServerLoginEvent = OutputEvent<"event/output/server_login", LOGIN_GATE, ServerLogin>;
/// The chosen room's id.
using JoinRoomEvent = OutputEvent<"event/output/join_room", ENTRY_GATE, std::string>;
/// The number of cards.
using BuyCardEvent =
    OutputEvent<"event/output/buy_card",
                in(GAME_TAG) | during(BUY_CARD_NEXT_TAG, BUY_CARD_WAIT_TAG, BUY_CARD_PLAY_TAG), int>;
struct DaubItem {
    int cardId, x, y;
    static constexpr auto table =
        fields(field("cardId", &DaubItem::cardId), field("position.x", &DaubItem::x),
               field("position.y", &DaubItem::y));
};
using DaubItemEvent = OutputEvent<"event/output/daub_item", PLAY_GATE, DaubItem>;
/// The card's id.
using BingoCallEvent = OutputEvent<"event/output/bingo_call", PLAY_GATE, int>;
using ChatEvent = OutputEvent<"event/output/chat", ROOM_GATE, std::string>;
struct AbuseReport {
    std::string reportedUserId, desc;
    static constexpr auto table =
        fields(field("reportedUserId", &AbuseReport::reportedUserId), field("desc", &AbuseReport::desc));
};
using ReportAbuseEvent = OutputEvent<"event/output/report_abuse", ROOM_GATE, AbuseReport>;
/// The power-up's id.
using PowerupEvent = OutputEvent<"event/output/powerup", PLAY_GATE, std::string>;
using BackToLobbyEvent = OutputEvent<"event/output/back_to_lobby", ROOM_GATE>;

} // namespace bingo

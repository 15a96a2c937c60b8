/*
 * Defines the messages that carry a bingo round from phase to phase and keep the room's panels in
 * step. Unlike constants, these are types, each told apart by its string. RoundTrigger joins
 * in(GAME_TAG) with a set of round phases, and adds a payload only if Data isn't void; Signal
 * takes the string alone. Entering a room leads to one of three confirmations (next, wait or
 * play), EndRoundEvent belongs to PLAY_TAG, and RestartGameEvent to the three END phases. A few
 * panel events are bound to phases too, so a new phase means checking each during(...) list.
 */
#pragma once

#include "src/shared/event/multiplayer/Records.h"
#include "src/shared/framework/StateEvent.h"

namespace bingo {

// What moves the round.
template <StateTag rounds, Text type, class Data = void> using RoundTrigger =
    EventOf<StateEvent, type, in(GAME_TAG) | rounds, Data>;
using ToBuyCardNextEvent = RoundTrigger<during(ENTER_ROOM_TAG), "event/join_room_confirm_next">;
using ToBuyCardWaitEvent = RoundTrigger<during(ENTER_ROOM_TAG), "event/join_room_confirm_wait">;
using ToBuyCardPlayEvent = RoundTrigger<during(ENTER_ROOM_TAG), "event/join_room_confirm_play">;
/// Carries the room's phase at the round's end.
using EndRoundEvent = RoundTrigger<during(PLAY_TAG), "event/end_round", std::optional<RoomTagEnum>>;
using RestartGameEvent = RoundTrigger<during(END_NEXT_TAG, END_WAIT_TAG, END_PLAY_TAG), "event/restart_game">;

// The player's way through the room.
using EnterRoomEvent = Signal<"event/enter_room">;
using EnterGameEvent = Signal<"event/enter_game">;
using ExitGameEvent = Signal<"event/exit_game">;

// What the round tells the room's panels. They read what they show from the round's models. Some of it nobody
// listens for.
using ShowBuycardEvent = Signal<"event/buycard/show">;
using HideBuycardEvent = Signal<"event/buycard/hide">;
using UpdateCountdownBuycardEvent = Signal<"event/buycard/update_countdown">;
using UpdateRemainingBuycardEvent = Signal<"event/buycard/update_remaining">;
using UpdateBallsLeftBuycardEvent = Signal<"event/buycard/update_balls_left">;
using BuildCardEvent = Signal<"event/card/build">;
using ShowFrozenCardEvent = Signal<"event/card/show_frozen">;
using ShowUnfrozenCardEvent = Signal<"event/card/show_unfrozen">;
using ShowTrashCardEvent = Signal<"event/card/show_trash">;
using HideCardEvent = Signal<"event/card/hide">;
using CleanCardEvent = Signal<"event/card/clean">;
using AutoDaubEvent = Signal<"events/game/card/AutoDaubEvent">;
using ShowCirclePanelEvent =
    RoundTrigger<during(BUY_CARD_NEXT_TAG, BUY_CARD_PLAY_TAG, PLAY_TAG), "event/circle/show">;
using HideCirclePanelEvent = RoundTrigger<during(BUY_CARD_WAIT_TAG, WAIT_TAG), "event/circle/hide">;
using CleanCircleEvent = Signal<"event/circle/clean">;
using PopulateCircleEvent = Signal<"event/circle/populate">;
using ShowCountdownEvent = Signal<"event/count_down/show">;
using HideCountdownEvent = Signal<"event/count_down/hide">;
using ShowDrawboardEvent = Signal<"event/drawboard/show">;
using HideDrawboardEvent = Signal<"event/drawboard/hide">;
using CleanDrawboardEvent = Signal<"event/drawboard/clean">;
using ShowLeaderboardEvent = Signal<"event/leaderboard/show">;
using PopulateLeaderboardEvent = Signal<"event/leaderboard/populate">;
using CleanLeaderboardEvent = Signal<"event/leaderboard/clean">;
using RepopulateLeaderboardEvent = Signal<"event/leaderboard/repopulate">;
using ShowPleaseWaitEvent = Signal<"event/please_wait/show">;
using HidePleaseWaitEvent = Signal<"event/please_wait/hide">;
using ShowRemainingEvent = Signal<"event/remaining/show">;
using HideRemainingEvent = Signal<"event/remaining/hide">;
using PlayRoundOverEvent = Signal<"event/round_over/play">;
using HideRoundOverEvent = Signal<"event/round_over/hide">;
using ShowSidebarEvent = Signal<"event/sidebar/show">;
using PopulateSidebarEvent = Signal<"event/sidebar/populate">;
using UpdatePowerupViewEvent = RoundTrigger<during(PLAY_TAG), "event/sidebar/update_powerup_view">;
using ReinitPowerupEvent = Signal<"event/user/reinit_powerup">;
using ShowChatEvent = Signal<"event/chat/show">;

/// A daub that the server has confirmed, by the kind of square it hit.
struct CardItemDaubedEvent {
    // Each constant is bare: the kind of square is told by which one is sent, and neither the card
    // nor the square's position comes with it. Code that reacts to every daub therefore has to
    // listen for all five, and a new kind of square needs a constant of its own. Unlike the
    // RoundTrigger aliases above, these declare no phases, so their declaration doesn't tie them
    // to PLAY_TAG.
    static constexpr EventType<Event> SQUARE{"event/card/item/daub/square"},
        COIN{"event/card/item/daub/coin"}, CHEST{"event/card/item/daub/chest"},
        KEY{"event/card/item/daub/key"}, ENERGY{"event/card/item/daub/energy"},
        CASH{"event/card/item/daub/cash"};
};

} // namespace bingo

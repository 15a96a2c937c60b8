#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/fsm/States.h"

namespace bingo {

namespace {
/// What is said by default, or only when coming from, or going to, one other state.
template <class... E> Signals say() { return {{E::TYPE...}}; }
template <class... E> Signals say(GameStateTagEnum other) { return {{E::TYPE...}, tagOf(other)}; }

template <class E> Change on(GameStateTagEnum to) { return {E::TYPE, tagOf(to)}; }
Change onEndIn(RoomTagEnum phase, GameStateTagEnum to) {
    return {EndRoundEvent::TYPE, tagOf(to), [phase](const StateEvent& event) {
                const auto* end = dynamic_cast<const EndRoundEvent*>(&event);
                return end && end->data == phase;
            }};
}
} // namespace

const std::vector<State> roundStates = {
    {.id = "enter_room_state",
     .tag = tagOf(ENTER_ROOM_TAG),
     .changes = {on<ToBuyCardNextEvent>(BUY_CARD_NEXT_TAG), on<ToBuyCardWaitEvent>(BUY_CARD_WAIT_TAG),
                 on<ToBuyCardPlayEvent>(BUY_CARD_PLAY_TAG)},
     .entry = {say<EnterRoomEvent>()},
     .exit = {say<PopulateCircleEvent, PopulateLeaderboardEvent, PopulateSidebarEvent, ShowLeaderboardEvent,
                  ShowSidebarEvent, ShowChatEvent>()}},

    // No cards yet: buying, while the room's phase goes round.
    {.id = "buy_card_next_state",
     .tag = tagOf(BUY_CARD_NEXT_TAG),
     .changes = {on<WaitEvent>(BUY_CARD_WAIT_TAG), on<CardConfirmNextEvent>(NEXT_TAG)},
     .entry = {say<UpdateRemainingBuycardEvent>(),
               say<ShowCirclePanelEvent, ShowDrawboardEvent, ShowBuycardEvent, ShowRemainingEvent,
                   UpdateRemainingBuycardEvent>(ENTER_ROOM_TAG),
               say<ShowBuycardEvent, UpdateRemainingBuycardEvent>(END_NEXT_TAG)},
     .exit = {say<HideRemainingEvent>(), say<HideBuycardEvent>(NEXT_TAG)}},
    {.id = "buy_card_wait_state",
     .tag = tagOf(BUY_CARD_WAIT_TAG),
     .changes = {on<StartEvent>(BUY_CARD_PLAY_TAG), on<CardConfirmWaitEvent>(WAIT_TAG)},
     .entry = {say<ShowCountdownEvent, HideCirclePanelEvent, HideDrawboardEvent, CleanCircleEvent,
                   CleanDrawboardEvent, UpdateCountdownBuycardEvent>(),
               say<ShowBuycardEvent, ShowCountdownEvent, UpdateCountdownBuycardEvent>(ENTER_ROOM_TAG),
               say<ShowBuycardEvent, UpdateCountdownBuycardEvent>(END_WAIT_TAG)},
     .exit = {say<HideBuycardEvent>(WAIT_TAG)}},
    {.id = "buy_card_play_state",
     .tag = tagOf(BUY_CARD_PLAY_TAG),
     .changes = {on<LockEvent>(BUY_CARD_NEXT_TAG), on<CardConfirmPlayEvent>(PLAY_TAG)},
     .entry = {say<CleanLeaderboardEvent, ShowCirclePanelEvent, ShowDrawboardEvent, ShowRemainingEvent,
                   HideCountdownEvent, RepopulateLeaderboardEvent, UpdateBallsLeftBuycardEvent>(),
               say<ShowCirclePanelEvent, ShowDrawboardEvent, ShowRemainingEvent, ShowBuycardEvent,
                   UpdateBallsLeftBuycardEvent>(ENTER_ROOM_TAG),
               say<ShowCirclePanelEvent, ShowDrawboardEvent, ShowRemainingEvent, ShowBuycardEvent,
                   UpdateBallsLeftBuycardEvent>(END_PLAY_TAG)},
     .exit = {say<HideBuycardEvent>(PLAY_TAG)}},

    // Cards bought: waiting for the round, then playing it.
    {.id = "next_state",
     .tag = tagOf(NEXT_TAG),
     .changes = {on<WaitEvent>(WAIT_TAG)},
     .entry = {say<BuildCardEvent, ShowPleaseWaitEvent>()},
     .exit = {say<HidePleaseWaitEvent, HideRemainingEvent>(WAIT_TAG)}},
    {.id = "wait_state",
     .tag = tagOf(WAIT_TAG),
     .changes = {on<StartEvent>(PLAY_TAG)},
     .entry = {say<BuildCardEvent, ShowFrozenCardEvent>(),
               say<HideCirclePanelEvent, HideDrawboardEvent, CleanCircleEvent, ShowCountdownEvent,
                   CleanDrawboardEvent, ShowFrozenCardEvent>(NEXT_TAG)},
     .exit = {say<HideCountdownEvent>()}},
    {.id = "play_state",
     .tag = tagOf(PLAY_TAG),
     .changes = {onEndIn(RoomTagEnum::LOCK, END_NEXT_TAG), onEndIn(RoomTagEnum::WAIT, END_WAIT_TAG),
                 onEndIn(RoomTagEnum::PLAY, END_PLAY_TAG)},
     .entry = {say<BuildCardEvent, ShowTrashCardEvent, EnterGameEvent>(),
               say<CleanLeaderboardEvent, ShowCirclePanelEvent, ShowDrawboardEvent, ShowRemainingEvent,
                   ShowUnfrozenCardEvent, RepopulateLeaderboardEvent, EnterGameEvent>(WAIT_TAG)},
     .exit = {say<ReinitPowerupEvent, ExitGameEvent>()}},

    // The player's round is over, and its results are shown while the room's phase goes on.
    {.id = "end_next_state",
     .tag = tagOf(END_NEXT_TAG),
     .changes = {on<WaitEvent>(END_WAIT_TAG), on<RestartGameEvent>(BUY_CARD_NEXT_TAG)},
     .entry = {say<PlayRoundOverEvent>(PLAY_TAG)},
     .exit = {say<HideCardEvent, CleanCardEvent, HideRoundOverEvent>(BUY_CARD_NEXT_TAG)}},
    {.id = "end_wait_state",
     .tag = tagOf(END_WAIT_TAG),
     .changes = {on<StartEvent>(END_PLAY_TAG), on<RestartGameEvent>(BUY_CARD_WAIT_TAG)},
     .entry = {say<ShowCountdownEvent, HideCirclePanelEvent, HideDrawboardEvent, HideRemainingEvent,
                   CleanCircleEvent, CleanDrawboardEvent>(),
               say<ShowCountdownEvent, HideCirclePanelEvent, HideDrawboardEvent, HideRemainingEvent,
                   CleanCircleEvent, CleanDrawboardEvent, PlayRoundOverEvent>(PLAY_TAG)},
     .exit = {say<HideCardEvent, CleanCardEvent, HideRoundOverEvent>(BUY_CARD_WAIT_TAG)}},
    {.id = "end_play_state",
     .tag = tagOf(END_PLAY_TAG),
     .changes = {on<LockEvent>(END_NEXT_TAG), on<RestartGameEvent>(BUY_CARD_PLAY_TAG)},
     .entry = {say<CleanLeaderboardEvent, ShowCirclePanelEvent, ShowDrawboardEvent, ShowRemainingEvent,
                   HideCountdownEvent, RepopulateLeaderboardEvent>(),
               say<PlayRoundOverEvent>(PLAY_TAG)},
     .exit = {say<HideCardEvent, CleanCardEvent, HideRoundOverEvent>(BUY_CARD_PLAY_TAG)}},
};

} // namespace bingo

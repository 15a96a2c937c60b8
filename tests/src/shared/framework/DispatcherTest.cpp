/*
 * Runs the application's state machine alone and checks which events get past the dispatcher, in
 * what order, and where the machine ends up. The dispatcher stands between sender and listeners:
 * an event that does not fit the current state is answered with an invalid-state event, and an
 * accepted one can bring on others through the states it leaves and enters. Tables of steps drive
 * one machine onward, so each row depends on the state left by the row before.
 */
#include "platform/core/Beans.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/OutputEvents.h"
#include "src/shared/framework/AppEventDispatcher.h"
#include "src/shared/fsm/States.h"

#include <gtest/gtest.h>

using namespace bingo;

namespace {

/// A dispatcher whose listeners write down what reaches them.
struct Gate : testing::Test {
    platform::Beans beans;
    std::shared_ptr<AppEventDispatcher> dispatcher = platform::make<AppEventDispatcher>();
    std::string heard;

    Gate() {
        beans.add(dispatcher);
        // Events for the network are marked "link:", which tells them apart from those heard by
        // listeners on the bus.
        dispatcher->sendTo<OutputNetworkEvent>(
            [this](const Event& event) { heard += "link:" + name(event) + " "; });
    }
    // Cuts the leading "event/", six characters, and keeps other names whole: "event/input/x"
    // becomes "input/x", "fsm/invalid_state" stays.
    static std::string name(const Event& event) {
        const std::string type(event.type());
        return type.substr(type.starts_with("event/") ? 6 : 0);
    }
    template <class... Types> void hear(const Types&... types) {
        (dispatcher->on(beans.events(), types, [this, type = Event(types)] { heard += name(type) + " "; }),
         ...);
    }
    // Clears the notes first, so the answer holds only what this one event has caused.
    std::string after(const Event& event) {
        heard.clear();
        dispatcher->dispatchEvent(event);
        return heard;
    }
    // Several tags can be current at once; the last one is compared.
    std::string state() const { return std::string(dispatcher->getCurrentStateTags().back()); }
};

TEST_F(Gate, FollowsTheApplicationThroughItsStates) {
    hear(StartupEvent::START, StartupEvent::COMPLETE, EnterLobbyEvent::TYPE, ExitLobbyEvent::TYPE,
         EnterRoomEvent::TYPE, JoinRoomConfirmEvent::TYPE, BackToLobbyConfirmEvent::TYPE,
         EnterSpindlexEvent::TYPE, RestartApplicationEvent::TYPE, InvalidStateErrorEvent::TYPE);
    // Before run no state accepts anything, so even the event that later ends the startup is
    // refused.
    EXPECT_EQ(after(StateEvent(StartupEvent::COMPLETE)), "fsm/invalid_state ");
    heard.clear();
    dispatcher->run(appStates);
    EXPECT_EQ(heard, "STARTUP_START ");

    // A refused event is not delivered and leaves the state alone. Joining a room from the lobby
    // also tells of leaving it, while joining from spindlex_state does not. A disconnection
    // reaches the network even from the lobby, but enters the lobby only when coming from
    // elsewhere.
    const struct {
        std::shared_ptr<Event> event;
        std::string delivered, state;
    } steps[] = {
        {std::make_shared<RestartApplicationEvent>(), "fsm/invalid_state ", "init_state"},
        {std::make_shared<StateEvent>(StartupEvent::COMPLETE), "STARTUP_COMPLETE enter_lobby ",
         "lobby_state"},
        {std::make_shared<BackToLobbyConfirmEvent>(), "fsm/invalid_state ", "lobby_state"},
        {std::make_shared<JoinRoomConfirmEvent>(), "input/join_room_confirm exit_lobby enter_room ",
         "enter_room_state"},
        {std::make_shared<EnterSpindlexEvent>(), "EnterSpindlexEvent.TYPE ", "spindlex_state"},
        {std::make_shared<JoinRoomConfirmEvent>(), "input/join_room_confirm enter_room ", "enter_room_state"},
        {std::make_shared<DisconnectEvent>(), "link:output/disconnection enter_lobby ", "lobby_state"},
        {std::make_shared<DisconnectEvent>(), "link:output/disconnection ", "lobby_state"},
        {std::make_shared<RestartApplicationEvent>(), "app/restart_application exit_lobby ", "init_state"},
    };
    for (const auto& step : steps) {
        EXPECT_EQ(after(*step.event), step.delivered);
        EXPECT_EQ(state(), step.state);
    }
}

TEST_F(Gate, FollowsTheRound) {
    // Brings the machine into the room before hear is called, so the events of the startup stay
    // out of the notes.
    dispatcher->run(appStates);
    dispatcher->dispatchEvent(StateEvent(StartupEvent::COMPLETE));
    dispatcher->dispatchEvent(JoinRoomConfirmEvent());
    hear(InvalidStateErrorEvent::TYPE, ShowBuycardEvent::TYPE, HideBuycardEvent::TYPE, BuildCardEvent::TYPE,
         ShowFrozenCardEvent::TYPE, EnterGameEvent::TYPE, ExitGameEvent::TYPE, ShowCirclePanelEvent::TYPE,
         HideCirclePanelEvent::TYPE, PlayRoundOverEvent::TYPE, HideCardEvent::TYPE);

    // The same event can count in one state and be refused in another: a bingo call reaches the
    // network in play but not while waiting. An invalid-state event does not prove that the
    // machine stood still: in the end states it is heard although the state moves on, as when
    // START leads from end_wait_state to end_play_state.
    const struct {
        std::shared_ptr<Event> event;
        std::string delivered, state;
    } steps[] = {
        {std::make_shared<ToBuyCardWaitEvent>(), "buycard/show ", "buy_card_wait_state"},
        {std::make_shared<CardConfirmPlayEvent>(), "fsm/invalid_state ", "buy_card_wait_state"},
        {std::make_shared<StartEvent>(), "circle/show ", "buy_card_play_state"},
        {std::make_shared<LockEvent>(), "", "buy_card_next_state"},
        {std::make_shared<WaitEvent>(), "circle/hide ", "buy_card_wait_state"},
        {std::make_shared<CardConfirmWaitEvent>(), "buycard/hide card/build card/show_frozen ", "wait_state"},
        {std::make_shared<BingoCallEvent>(4), "fsm/invalid_state ", "wait_state"},
        {std::make_shared<StartEvent>(), "circle/show enter_game ", "play_state"},
        {std::make_shared<BingoCallEvent>(4), "link:output/bingo_call ", "play_state"},
        {std::make_shared<EndRoundEvent>(RoomTagEnum::WAIT), "exit_game fsm/invalid_state round_over/play ",
         "end_wait_state"},
        {std::make_shared<StartEvent>(), "fsm/invalid_state ", "end_play_state"},
        {std::make_shared<RestartGameEvent>(), "card/hide circle/show buycard/show ", "buy_card_play_state"},
    };
    for (const auto& step : steps) {
        EXPECT_EQ(after(*step.event), step.delivered) << step.event->type();
        EXPECT_EQ(state(), step.state);
    }
}

TEST_F(Gate, TellsATriggerBeforeWhatItCauses) {
    dispatcher->run(appStates);
    dispatcher->dispatchEvent(StateEvent(StartupEvent::COMPLETE));
    hear(ShowBuycardEvent::TYPE, ShowSidebarEvent::TYPE);
    // Writes down the state at the time of the call, showing that the machine has already moved
    // when listeners hear the event that moved it.
    dispatcher->on(beans.events(), JoinRoomConfirmEvent::TYPE, [this] { heard += state() + " "; });
    dispatcher->on(beans.events(), EnterRoomEvent::TYPE,
                   [this] { dispatcher->dispatchEvent(ToBuyCardWaitEvent()); });
    // The flow waits for the same event whose listener dispatches another one. It goes on last,
    // after the sidebar and the nested buycard event have been told.
    const auto flow = platform::make<platform::Flow>(beans.events());
    flow->waitFor(EnterRoomEvent::TYPE).call([this] { heard += "waited "; }).start();
    EXPECT_EQ(after(JoinRoomConfirmEvent()), "enter_room_state sidebar/show buycard/show waited ");
}

} // namespace

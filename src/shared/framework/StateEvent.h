#pragma once

#include "platform/core/Event.h"
#include "src/shared/framework/Enum.h"

#include <algorithm>

namespace bingo {

using platform::DataEvent;
using platform::Event;
using platform::EventKind;
using platform::EventType;

/// Where the application is.
enum class AppStateTagEnum { INIT_TAG, LOBBY_TAG, GAME_TAG, SPINDLEX_TAG };
constexpr std::array<std::string_view, 4> enumIds(AppStateTagEnum) {
    return {"init_state", "lobby_state", "game_state", "spindlex_state"};
}

/// Where the player's round is, while the application is in a room. NEXT, WAIT and PLAY name the room's
/// phase: running and closed to new cards, counting down, running and open.
enum class GameStateTagEnum {
    ENTER_ROOM_TAG,
    BUY_CARD_NEXT_TAG,
    BUY_CARD_WAIT_TAG,
    BUY_CARD_PLAY_TAG,
    NEXT_TAG,
    WAIT_TAG,
    PLAY_TAG,
    END_NEXT_TAG,
    END_WAIT_TAG,
    END_PLAY_TAG
};
constexpr std::array<std::string_view, 10> enumIds(GameStateTagEnum) {
    return {"enter_room_state", "buy_card_next_state", "buy_card_wait_state", "buy_card_play_state",
            "next_state",       "wait_state",          "play_state",          "end_next_state",
            "end_wait_state",   "end_play_state"};
}
using enum AppStateTagEnum;
using enum GameStateTagEnum;

/// A state's place in the gate of an event type.
using StateTag = std::uint64_t;
constexpr StateTag tagOf(AppStateTagEnum state) { return StateTag{1} << static_cast<int>(state); }
/// The round's states follow the application's.
constexpr int APP_STATES = static_cast<int>(enumIds(INIT_TAG).size()),
              GAME_STATES = static_cast<int>(enumIds(ENTER_ROOM_TAG).size());
constexpr StateTag tagOf(GameStateTagEnum state) {
    return StateTag{1} << (APP_STATES + static_cast<int>(state));
}

/// The gate of a state event: `TYPE{"event/input/ball", in(GAME_TAG), during(PLAY_TAG, NEXT_TAG)}`.
template <class... S> constexpr StateTag in(S... states) { return (StateTag{0} | ... | tagOf(states)); }
template <class... S> constexpr StateTag during(S... states) { return (StateTag{0} | ... | tagOf(states)); }
inline constexpr StateTag IAppStateless = (StateTag{1} << APP_STATES) - 1;
inline constexpr StateTag IGameStateless = ((StateTag{1} << GAME_STATES) - 1) << APP_STATES;
inline constexpr StateTag EVERYWHERE_GATE = IAppStateless | IGameStateless;

/// An event that passes only in the application and round states that its type names. Other events pass
/// always.
class StateEvent : public Event {
public:
    using Event::Event;
};

/// A text that a template can take.
template <std::size_t N> struct Text {
    constexpr Text(const char (&text)[N]) { std::copy_n(text, N, letters); }
    constexpr operator std::string_view() const { return {letters, N - 1}; }
    char letters[N];
};

/// An event class in one line: its base, type, gate, and the record that it carries, reached by `->`.
///
///     using BallEvent = EventOf<InputNetworkEvent, "event/input/ball", ROOM_GATE, BallSD>;
///     on(BallEvent::TYPE, [](const BallEvent& ball) { ball->element; });
template <class Base, Text text, StateTag gate = 0, class Data = void> class EventOf final : public Base {
public:
    static constexpr EventType<EventOf> TYPE{text, gate};
    template <class... Values> explicit EventOf(Values&&... values) requires(
        !(std::is_same_v<std::remove_cvref_t<Values>, EventOf> || ...))
        : Base(TYPE), data{std::forward<Values>(values)...} {}
    const Data* operator->() const { return &data; }
    const Data data;
};
template <class Base, Text text, StateTag gate> class EventOf<Base, text, gate, void> final : public Base {
public:
    /// Its type is all there is to it: the state machine raises it as a plain Base.
    static constexpr EventType<Base> TYPE{text, gate};
    EventOf() : Base(TYPE) {}
};

/// An event that says all by its type, and passes always.
template <Text text> using Signal = EventOf<Event, text>;

} // namespace bingo

#pragma once

#include "src/shared/framework/StateEvent.h"

#include <functional>
#include <memory>
#include <vector>

namespace bingo {

/// The way out of a state: on an event, perhaps under a condition.
struct Change {
    EventKind on;
    StateTag to;
    std::function<bool(const StateEvent&)> when = {};
};

/// What a state says when it is entered from, or left for, one other state; without a state, in all other
/// cases.
struct Signals {
    std::vector<EventKind> events;
    StateTag other = 0;
};

/// One state as a row of a table. A state may hold a whole machine of its own, made anew at each entry.
struct State {
    std::string_view id;
    StateTag tag;
    std::vector<Change> changes = {};
    std::vector<Signals> entry = {}, exit = {};
    const std::vector<State>* inner = nullptr;
    std::string_view name = {}; // said in the log at each entry; a state without one goes unsaid
};

/// Says which events pass now, and follows a table of states. It delivers nothing itself: what is to be said
/// comes back to the caller as event types, in order.
class StateMachine {
public:
    /// Enters the first state of the table. An inner machine knows the name of the state around it.
    explicit StateMachine(const std::vector<State>& table, std::string_view around = {});

    const std::vector<EventKind>& begin() const { return begin_; }
    bool validate(const StateEvent& event) const;
    /// Takes an event that validate() has just passed.
    std::vector<EventKind> execute(const StateEvent& event);

    /// The state's id, with the inner machine's behind it.
    std::vector<std::string_view> getCurrentStateTags() const;
    StateTag current() const { return state_->tag; }

private:
    std::vector<EventKind> enter(const State& state, StateTag from);

    const std::vector<State>& table_;
    const std::string_view around_;
    const State* state_ = nullptr;
    std::unique_ptr<StateMachine> inner_;
    std::vector<EventKind> begin_;
};

} // namespace bingo

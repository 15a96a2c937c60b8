#include "src/shared/framework/StateMachine.h"

#include "platform/core/Log.h"

#include <algorithm>
#include <stdexcept>

namespace bingo {

namespace {
const platform::Logger logger("com.varno.bingo.shared.framework::StateMachine");

std::vector<EventKind> pick(const std::vector<Signals>& lists, StateTag other) {
    for (const StateTag wanted : {other, StateTag{0}})
        for (const Signals& signals : lists)
            if (signals.other == wanted) return signals.events;
    return {};
}
} // namespace

StateMachine::StateMachine(const std::vector<State>& table, std::string_view around)
    : table_(table), around_(around) {
    begin_ = enter(table.front(), 0);
}

std::vector<EventKind> StateMachine::enter(const State& state, StateTag from) {
    state_ = &state;
    if (!around_.empty())
        logger.info("=> {0} ==> {1}", around_, state.id);
    else if (!state.name.empty())
        logger.info("=> {0}", state.name);
    std::vector<EventKind> events = pick(state.entry, from);
    if (state.inner) {
        inner_ = std::make_unique<StateMachine>(*state.inner, state.name);
        events.insert(events.end(), inner_->begin().begin(), inner_->begin().end());
    }
    return events;
}

bool StateMachine::validate(const StateEvent& event) const {
    return (event.kind().mask() & state_->tag) && (!inner_ || inner_->validate(event));
}

std::vector<EventKind> StateMachine::execute(const StateEvent& event) {
    const auto change = std::find_if(state_->changes.begin(), state_->changes.end(), [&](const Change& rule) {
        return event.is(rule.on) && (!rule.when || rule.when(event));
    });
    if (change == state_->changes.end()) return inner_ ? inner_->execute(event) : std::vector<EventKind>();
    const auto next = std::find_if(table_.begin(), table_.end(),
                                   [&](const State& state) { return state.tag == change->to; });
    if (next == table_.end()) throw std::logic_error("can't find state after " + std::string(state_->id));
    const StateTag left = state_->tag;
    std::vector<EventKind> events = pick(state_->exit, next->tag);
    inner_.reset();
    const auto entry = enter(*next, left);
    events.insert(events.end(), entry.begin(), entry.end());
    return events;
}

std::vector<std::string_view> StateMachine::getCurrentStateTags() const {
    std::vector<std::string_view> tags{state_->id};
    if (inner_) {
        const auto inner = inner_->getCurrentStateTags();
        tags.insert(tags.end(), inner.begin(), inner.end());
    }
    return tags;
}

} // namespace bingo

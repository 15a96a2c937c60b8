#include "src/shared/framework/AppEventDispatcher.h"

#include "platform/core/Log.h"

namespace bingo {

namespace {
const platform::Logger logger("com.varno.bingo.shared.framework::AppEventDispatcher");
}

void AppEventDispatcher::run(const std::vector<State>& states) {
    machine_ = std::make_unique<StateMachine>(states);
    say(machine_->begin());
}

void AppEventDispatcher::dispatchEvent(const Event& event) {
    const auto* gated = dynamic_cast<const StateEvent*>(&event);
    if (!gated) return route(event);
    if (!machine_ || !machine_->validate(*gated)) {
        logger.warn("FSM invalid event : {0}", event);
        return route(InvalidStateErrorEvent(*gated));
    }
    const auto toSay = machine_->execute(*gated);
    route(event);
    say(toSay);
}

void AppEventDispatcher::say(const std::vector<EventKind>& kinds) {
    for (const EventKind& kind : kinds) {
        if (kind.mask())
            dispatchEvent(StateEvent(kind));
        else
            route(Event(kind));
    }
}

void AppEventDispatcher::route(const Event& event) {
    for (const auto& take : services_)
        if (take(event)) return;
    events().dispatch(event);
}

std::vector<std::string_view> AppEventDispatcher::getCurrentStateTags() const {
    return machine_ ? machine_->getCurrentStateTags() : std::vector<std::string_view>();
}

bool AppEventDispatcher::isIn(AppStateTagEnum state) const {
    return machine_ && machine_->current() == tagOf(state);
}

} // namespace bingo

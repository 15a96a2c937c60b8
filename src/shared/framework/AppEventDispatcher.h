#pragma once

#include "platform/core/Bean.h"
#include "src/shared/framework/StateMachine.h"

namespace bingo {

/// The one bus of the game. A state event passes only where its type says, and may move the application on;
/// then each event goes to its service or to the listeners. Listening here is listening on the container's
/// bus.
class AppEventDispatcher final : public platform::Bean {
public:
    void dispatchEvent(const Event& event);

    /// Enters the first state of a table. Until then every state event is refused.
    void run(const std::vector<State>& states);

    /// All events of one class go to a service, and to no listener.
    template <class E> void sendTo(std::function<void(const E&)> service) {
        services_.push_back([service = std::move(service)](const Event& event) {
            const auto* mine = dynamic_cast<const E*>(&event);
            if (mine) service(*mine);
            return mine != nullptr;
        });
    }

    /// The states' ids, outermost first; none before the machine runs.
    std::vector<std::string_view> getCurrentStateTags() const;
    bool isIn(AppStateTagEnum state) const;

private:
    void say(const std::vector<EventKind>& kinds);
    void route(const Event& event);

    std::unique_ptr<StateMachine> machine_;
    std::vector<std::function<bool(const Event&)>> services_; // each tells whether it took the event
};

/// Told to listeners in place of an event that does not pass now.
struct InvalidStateErrorEvent final : Event {
    static constexpr EventType<InvalidStateErrorEvent> TYPE{"fsm/invalid_state"};
    explicit InvalidStateErrorEvent(const StateEvent& refused) : Event(TYPE), invalidEvent(refused.kind()) {}
    const EventKind invalidEvent;
};

} // namespace bingo

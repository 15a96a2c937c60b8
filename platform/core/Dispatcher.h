#pragma once

#include "platform/core/Event.h"
#include "platform/core/Signal.h"

#include <unordered_map>

namespace platform {

/// Brings each event to those who listen for its type, before dispatch() returns.
class Dispatcher {
public:
    /// Hears every event of every dispatcher before its listeners do: for tools that watch the program.
    static inline std::function<void(const Event&)> overhear;

    bool dispatch(const Event& event) const;
    bool hasListener(const EventKind& kind) const;

    template <class E, class F>
    std::shared_ptr<Tie> listen(const EventType<E>& type, F handler, int priority = 0, HandlerId id = {}) {
        return signals_[type.id()].add(
            [handler = std::move(handler)](const Event& event) mutable {
                if constexpr (std::is_invocable_v<F&>)
                    handler();
                else if (typeid(event) == typeid(E))
                    callFitting(handler, static_cast<const E&>(event));
                else if (const auto* fitting = dynamic_cast<const E*>(&event))
                    callFitting(handler, *fitting);
            },
            priority, id);
    }
    void remove(const EventKind& kind, const HandlerId& id);

private:
    std::unordered_map<std::uint64_t, Signal<Event>> signals_;
};

} // namespace platform

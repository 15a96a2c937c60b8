#pragma once

#include "platform/core/Event.h"
#include "platform/core/Handlers.h"

#include <unordered_map>

namespace platform {

/// The event, if it is of that class.
template <class E> const E* eventAs(const Event& event) {
    if constexpr (std::is_same_v<E, Event>)
        return &event;
    else
        return typeid(event) == typeid(E) ? static_cast<const E*>(&event) : dynamic_cast<const E*>(&event);
}

/// Makes a listener of a handler that takes an event of that class, or nothing.
template <class E, class F> Callback listener(F handler) {
    if constexpr (requires { handler(); })
        return Callback::of<>(static_cast<F&&>(handler));
    else
        return Callback::of<Event>([handler = static_cast<F&&>(handler)](const Event& event) mutable {
            if (const E* fitting = eventAs<E>(event)) handler(*fitting);
        });
}

/// Brings each event to those who listen for its type, before dispatch() returns.
class Dispatcher {
public:
    Dispatcher();
    ~Dispatcher();
    Dispatcher(const Dispatcher&) = delete;

    /// Hears every event of every dispatcher before its listeners do: for tools that watch the program.
    static std::function<void(const Event&)> overhear;

    bool dispatch(const Event& event) const;
    bool hasListener(const EventKind& kind) const;

    template <class E, class F>
    std::shared_ptr<Tie> listen(const EventType<E>& type, F handler, int priority = 0, HandlerId id = {}) {
        return add(type, listener<E>(static_cast<F&&>(handler)), priority, id);
    }
    std::shared_ptr<Tie> add(const EventKind& kind, const Callback& listener, int priority = 0,
                             const HandlerId& id = {});
    void remove(const EventKind& kind, const HandlerId& id);

private:
    std::unordered_map<std::uint64_t, Callbacks> listeners_;
};

} // namespace platform

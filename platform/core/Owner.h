#pragma once

#include "platform/core/Dispatcher.h"
#include "platform/core/Loop.h"
#include "platform/core/Observable.h"

namespace platform {

/// Somebody that others call back: a bean, a display object, a flow. What it has going (listeners, timers,
/// motions, waits) ends with it, so nobody writes a line of clean-up. Make it with make<T>(): then it may be
/// let go from inside its own handler.
class Owner : public std::enable_shared_from_this<Owner> {
public:
    Owner();
    Owner(const Owner&) = delete;
    Owner& operator=(const Owner&) = delete;
    virtual ~Owner();

    void keep(std::shared_ptr<Tie> tie);
    void endTies();

    /// Hears an event type. The method takes the event or nothing; the same method counts once.
    template <class E, class F>
    void on(Dispatcher& from, const EventType<E>& type, F handler, int priority = 0) {
        keepListener(from, type, listener<E>(ownHandler(handler)), priority, handlerIdOf(handler));
    }
    template <class C, class F> void off(Dispatcher& from, const EventKind& type, F C::*method) {
        from.remove(type, handlerIdOf(method));
    }

    /// Is told each change of a value (new, old) or list (ListChange). The method takes what it needs of
    /// that.
    template <class Source, class F> void watch(Source& source, F handler) {
        keep(source.changed.add(ownHandler(handler), 0, handlerIdOf(handler)));
    }
    /// Is told the value now, and at each change.
    template <class T, class F> void bind(Observable<T>& value, F handler) {
        watch(value, handler);
        auto call = ownHandler(handler);
        callFitting(call, value.get());
    }
    template <class Source, class C, class F> void unwatch(Source& source, F C::*method) {
        source.changed.remove(handlerIdOf(method));
    }

    /// Calls once, after some seconds, or each time they have passed.
    template <class F> std::shared_ptr<Timer> after(double seconds, F handler) {
        return timer(seconds, 1, handler);
    }
    template <class F> std::shared_ptr<Timer> every(double seconds, F handler) {
        return timer(seconds, 0, handler);
    }
    template <class F> std::shared_ptr<Timer> timer(double seconds, int times, F handler) {
        return keepTimer(seconds, times, Callback::of<>(ownHandler(handler)));
    }

    /// A function as it is, and a method bound to this owner. One of another class is refused.
    template <class F> auto ownHandler(const F& handler) {
        if constexpr (std::is_member_function_pointer_v<F>)
            return ownMethod(handler);
        else
            return handler;
    }

private:
    template <class C, class F> Bound<C, F> ownMethod(F C::*method) {
        C* self = dynamic_cast<C*>(this);
        if (!self) refuseMethodOf(typeid(C));
        return {self, method};
    }
    template <class F> HandlerId handlerIdOf(const F& handler) const {
        if constexpr (std::is_member_function_pointer_v<F>)
            return ownMethodId(handler);
        else
            return {};
    }
    /// Two bases may have virtual methods with the same pointer; their parts of the owner tell them apart.
    template <class C, class F> HandlerId ownMethodId(F C::*method) const {
        return handlerId(dynamic_cast<const C*>(this), method);
    }
    void keepListener(Dispatcher& from, const EventKind& kind, const Callback& listener, int priority,
                      const HandlerId& id);
    std::shared_ptr<Timer> keepTimer(double seconds, int times, const Callback& handler);
    [[noreturn]] void refuseMethodOf(const std::type_info& other) const;

    std::vector<std::shared_ptr<Tie>> ties_;
    std::size_t sweepAt_ = 8;
};

/// Takes an owner that was just made.
std::shared_ptr<Owner> adopt(Owner* made);

/// Makes an object that may be let go from inside its own handler: what it has going ends at once, and it is
/// freed when the running turn is over.
template <class T, class... Args> std::shared_ptr<T> make(Args&&... args) {
    T* const made = new T(static_cast<Args&&>(args)...);
    return std::shared_ptr<T>(adopt(made), made);
}

} // namespace platform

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
    Owner() = default;
    Owner(const Owner&) = delete;
    Owner& operator=(const Owner&) = delete;
    virtual ~Owner();

    void keep(std::shared_ptr<Tie> tie);
    void endTies();

    /// Hears an event type. The method takes the event or nothing; the same method counts once.
    template <class E, class C, class F>
    void on(Dispatcher& from, const EventType<E>& type, F C::*method, int priority = 0) {
        C* self = static_cast<C*>(this);
        keep(from.listen(type, bound(self, method), priority, handlerId(self, method)));
    }
    template <class E, class F>
    requires std::is_class_v<F>
    void on(Dispatcher& from, const EventType<E>& type, F handler, int priority = 0) {
        keep(from.listen(type, std::move(handler), priority));
    }
    template <class C, class F> void off(Dispatcher& from, const EventKind& type, F C::*method) {
        from.remove(type, handlerId(static_cast<C*>(this), method));
    }

    /// Is told each change of a value (new, old) or list (ListChange). The method takes what it needs of
    /// that.
    template <class Source, class C, class F> void watch(Source& source, F C::*method) {
        C* self = static_cast<C*>(this);
        keep(source.changed.add(fitted(bound(self, method)), 0, handlerId(self, method)));
    }
    template <class Source, class F>
    requires std::is_class_v<F>
    void watch(Source& source, F handler) { keep(source.changed.add(fitted(std::move(handler)))); }
    /// Is told the value now, and at each change.
    template <class T, class F> void bind(Observable<T>& value, F handler) {
        watch(value, handler);
        if constexpr (std::is_class_v<F>)
            callFitting(handler, value.get());
        else
            callThis(handler, value.get());
    }
    template <class Source, class C, class F> void unwatch(Source& source, F C::*method) {
        source.changed.remove(handlerId(static_cast<C*>(this), method));
    }

    /// Calls once, after some seconds, or each time they have passed.
    template <class F> std::shared_ptr<Timer> after(double seconds, F handler) {
        return timer(seconds, 1, handler);
    }
    template <class F> std::shared_ptr<Timer> every(double seconds, F handler) {
        return timer(seconds, 0, handler);
    }
    template <class F> std::shared_ptr<Timer> timer(double seconds, int times, F handler) {
        auto timer = Loop::current().timer(seconds, times, [this, handler]() mutable {
            if constexpr (std::is_class_v<F>)
                handler();
            else
                callThis(handler);
        });
        keep(timer);
        return timer;
    }

private:
    template <class F> static auto fitted(F handler) {
        return [handler = std::move(handler)](const auto&... args) mutable { callFitting(handler, args...); };
    }
    template <class C, class F, class... Args> void callThis(F C::*method, const Args&... args) {
        auto call = bound(static_cast<C*>(this), method);
        callFitting(call, args...);
    }

    std::vector<std::shared_ptr<Tie>> ties_;
    std::size_t sweepAt_ = 8;
};

/// Makes an object that may be let go from inside its own handler: what it has going ends at once, and it is
/// freed when the running turn is over.
template <class T, class... Args> std::shared_ptr<T> make(Args&&... args) {
    auto object = std::make_unique<T>(std::forward<Args>(args)...);
    return std::shared_ptr<T>(object.release(), [](T* last) { Turn::retire(std::unique_ptr<Owner>(last)); });
}

} // namespace platform

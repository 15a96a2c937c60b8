#pragma once

#include "platform/core/Tie.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <functional>
#include <utility>
#include <vector>

namespace platform {

class Event;

/// Tells two handlers apart: an object and its method. Lambdas have none and are never the same.
struct HandlerId {
    const void* object = nullptr;
    std::array<char, 16> method{};
    bool operator==(const HandlerId&) const = default;
};

template <class C, class F> HandlerId handlerId(const void* object, F C::*method) {
    HandlerId id{object};
    static_assert(sizeof method <= sizeof id.method);
    std::memcpy(id.method.data(), &method, sizeof method);
    return id;
}

/// A method with its object, as a function.
template <class C, class F> struct Bound {
    C* self;
    F C::*method;
    template <class... Args> auto operator()(const Args&... args) const
        -> decltype(void((self->*method)(args...))) {
        (self->*method)(args...);
    }
};
template <class C, class F> Bound<C, F> bound(C* self, F C::*method) { return {self, method}; }

/// Calls a handler with as many of the leading arguments as it takes.
template <class F> void callFitting(F& handler) { handler(); }
template <class F, class A> void callFitting(F& handler, const A& first) {
    if constexpr (requires { handler(first); })
        handler(first);
    else
        handler();
}
template <class F, class A, class B> void callFitting(F& handler, const A& first, const B& second) {
    if constexpr (requires { handler(first, second); })
        handler(first, second);
    else
        callFitting(handler, first);
}

/// A handler that has forgotten its types, so that what keeps handlers is compiled once. Whoever calls it
/// knows what it was made for. Copies are the same handler.
class Callback {
public:
    Callback();
    ~Callback();
    Callback(const Callback&);
    Callback& operator=(const Callback&);

    /// One that is told up to two values of these types.
    template <class... Args, class F> static Callback of(F handler) {
        return Callback(new F(static_cast<F&&>(handler)), &run<F, Args...>, &destroy<F>);
    }

    void operator()(const void* first = nullptr, const void* second = nullptr) const {
        run_(handler_.get(), first, second);
    }
    explicit operator bool() const { return run_; }

private:
    using Run = void (*)(void*, const void*, const void*);
    Callback(void* handler, Run run, void (*destroy)(void*));

    template <class F, class A = void, class B = void>
    static void run(void* handler, [[maybe_unused]] const void* first, [[maybe_unused]] const void* second) {
        F& call = *static_cast<F*>(handler);
        if constexpr (std::is_void_v<A>)
            call();
        else if constexpr (std::is_void_v<B>)
            callFitting(call, *static_cast<const A*>(first));
        else
            callFitting(call, *static_cast<const A*>(first), *static_cast<const B*>(second));
    }
    template <class F> static void destroy(void* handler) { delete static_cast<F*>(handler); }

    std::shared_ptr<void> handler_;
    Run run_ = nullptr;
};

/// What Handlers does, without types.
class Callbacks {
public:
    std::shared_ptr<Tie> add(const Callback& handler, int priority, const HandlerId& id);
    void remove(const HandlerId& id);
    void tell(const void* first = nullptr, const void* second = nullptr) const;
    /// Tells an event, until somebody stops it.
    void deliver(const Event& event) const;
    bool empty() const;

private:
    struct Slot;
    struct List;
    template <class Call> void each(Call call) const;
    std::shared_ptr<Slot> find(const HandlerId& id) const;

    std::shared_ptr<List> list_;
};

/// A list of handlers, told in order of priority (higher first), then of adding. A handler added while they
/// are told waits for the next time; one removed meanwhile is not called any more. The same method counts
/// once. A handler takes as many of the values as it needs.
template <class... Args> class Handlers {
public:
    template <class F> std::shared_ptr<Tie> add(F handler, int priority = 0, const HandlerId& id = {}) {
        return all_.add(Callback::of<Args...>(static_cast<F&&>(handler)), priority, id);
    }
    void remove(const HandlerId& id) { all_.remove(id); }
    void tell(const Args&... args) const { all_.tell(std::addressof(args)...); }
    bool empty() const { return all_.empty(); }

private:
    Callbacks all_;
};

} // namespace platform

#pragma once

#include "platform/core/Owner.h"

#include <deque>

namespace platform {

/// Steps that follow each other: send, call, wait. It lives by itself while it waits, and ends with its
/// owner, by kill(), or by the failure that a wait names. What a step is given is fixed when the step is
/// added; handlers may be methods of the flow's owner.
///
///     flow().dispatch(OpenEvent(4)).waitFor(OpenedEvent::TYPE, &Door::opened)
///           .orElse(ErrorEvent::TYPE, &Door::refused).start();
class Flow final : public Owner, public Tie {
public:
    explicit Flow(Dispatcher& heard, std::function<void(const Event&)> send = {}, Owner* owner = nullptr);

    template <class E> Flow& dispatch(E event) {
        return add({.run = [this, event = std::move(event)] { send_(event); }});
    }
    template <class E, class... Args> Flow& dispatch(const EventType<E>& type, Args&&... args) {
        return dispatch(E(type, std::forward<Args>(args)...));
    }
    template <class F, class... Args> Flow& call(F function, Args... args) {
        return add({.run = [call = owned(function), args...]() mutable { std::invoke(call, args...); }});
    }

    /// Waits for one event of a type, and may hand it on. It listens before the step in front of it runs, and
    /// keeps an early answer for its turn.
    template <class E, class F> Flow& waitFor(const EventType<E>& type, F handler) {
        return add({.listen =
                        [this, type, handler = owned(handler)](std::size_t at) {
                            return heard_.listen(type, [this, at, handler](const E& event) {
                                arrived(at, [event, handler]() mutable { callFitting(handler, event); });
                            });
                        },
                    .kind = type,
                    .early = true});
    }
    template <class E> Flow& waitFor(const EventType<E>& type) {
        return waitFor(type, [] {});
    }
    /// Goes on after some seconds.
    Flow& wait(double seconds);
    /// Starts other flows together and waits until all are through. If one fails, so does this.
    Flow& all(std::vector<std::reference_wrapper<Flow>> flows);

    /// Names what ends the wait before it otherwise: the flow fails, and the handler is called. `matches`
    /// tells whether an event is the one.
    template <class E, class M, class F> Flow& orElse(const EventType<E>& type, M matches, F handler) {
        steps_.back().otherwise.push_back([this, type, matches, handler = owned(handler)] {
            return heard_.listen(type, [this, matches, handler](const E& event) mutable {
                if (over_ || !matches(event)) return;
                fail();
                callFitting(handler, event);
            });
        });
        return *this;
    }
    template <class E, class F> Flow& orElse(const EventType<E>& type, F handler) {
        return orElse(
            type, [](const E&) { return true; }, handler);
    }
    /// The same for a failure that knows its event's type, and tells whether an event is the one.
    template <class Failure, class F>
    requires requires { Failure::TYPE; }
    Flow& orElse(const Failure& failure, F handler) { return orElse(Failure::TYPE, failure, handler); }
    /// Names a failure that the flow can live with: it goes on as if the event had come.
    template <class Failure> Flow& orGoOn(const Failure& failure) {
        steps_.back().otherwise.push_back([this, failure, at = steps_.size() - 1] {
            return heard_.listen(Failure::TYPE, [this, failure, at](const auto& event) {
                if (failure(event)) arrived(at, [] {});
            });
        });
        return *this;
    }
    /// The same if the event hasn't come after some seconds.
    Flow& orGoOnAfter(double seconds);
    template <class F> Flow& orElseAfter(double seconds, F handler) {
        steps_.back().otherwise.push_back([this, seconds, handler = owned(handler)] {
            return Loop::current().timer(seconds, 1, [this, handler]() mutable {
                fail();
                handler();
            });
        });
        return *this;
    }
    /// Called when the flow fails, whatever failed.
    template <class F> Flow& onFail(F handler) {
        failed_.push_back(owned(handler));
        return *this;
    }

    void start();
    void fail();
    void kill();
    void end() override { kill(); }
    bool ended() const override { return over_; }

private:
    struct Step {
        std::function<void()> run = {};
        std::function<std::shared_ptr<Tie>(std::size_t)> listen = {};
        EventKind kind{""};
        bool early = false, listening = false;
        std::vector<std::function<std::shared_ptr<Tie>()>> otherwise = {};
        std::vector<std::shared_ptr<Tie>> ties = {};
        std::function<void()> answer = {};
    };

    template <class F> auto owned(F handler) const {
        if constexpr (std::is_member_function_pointer_v<F>)
            return methodOfOwner(handler);
        else
            return handler;
    }
    template <class C, class F> auto methodOfOwner(F C::*method) const {
        return bound(static_cast<C*>(owner_), method);
    }

    Flow& add(Step step);
    void listenAt(std::size_t at);
    void arrived(std::size_t at, std::function<void()> answer);
    void goOn();

    Dispatcher& heard_;
    std::function<void(const Event&)> send_;
    Owner* owner_;
    std::deque<Step> steps_;
    std::vector<std::function<void()>> failed_, done_;
    std::size_t at_ = 0;
    bool running_ = false, over_ = false;
    std::shared_ptr<Owner> self_;
};

} // namespace platform

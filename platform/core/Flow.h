#pragma once

#include "platform/core/Owner.h"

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
    ~Flow() override;

    template <class E> Flow& dispatch(E event) { return addEvent(new E(std::move(event))); }
    template <class E, class... Args> Flow& dispatch(const EventType<E>& type, Args&&... args) {
        return dispatch(E(type, std::forward<Args>(args)...));
    }
    template <class F, class... Args> Flow& call(F function, Args... args) {
        return addCall(Callback::of<>([call = owned(function), args...]() mutable { call(args...); }));
    }

    /// Waits for one event of a type, and may hand it on. It listens before the step in front of it runs, and
    /// keeps an early answer for its turn.
    template <class E, class F> Flow& waitFor(const EventType<E>& type, F handler) {
        return addWait(type, &copyOf<E>, listener<E>(owned(handler)));
    }
    Flow& waitFor(const EventKind& kind);
    /// Goes on after some seconds.
    Flow& wait(double seconds);
    /// Starts other flows together and waits until all are through. If one fails, so does this.
    Flow& all(std::vector<std::reference_wrapper<Flow>> flows);

    /// Names what ends the wait before it otherwise: the flow fails, and the handler is called. `matches`
    /// tells whether an event is the one.
    template <class E, class M, class F> Flow& orElse(const EventType<E>& type, M matches, F handler) {
        return addFailure(type, test(matches, type), listener<E>(owned(handler)));
    }
    template <class E, class F> Flow& orElse(const EventType<E>& type, F handler) {
        return addFailure(type, {}, listener<E>(owned(handler)));
    }
    /// The same for a failure that knows its event's type, and tells whether an event is the one.
    template <class Failure, class F>
    requires requires { Failure::TYPE; }
    Flow& orElse(const Failure& failure, F handler) { return orElse(Failure::TYPE, failure, handler); }
    /// Names a failure that the flow can live with: it goes on as if the event had come.
    template <class Failure> Flow& orGoOn(const Failure& failure) {
        return addFailure(Failure::TYPE, test(failure, Failure::TYPE), {});
    }
    /// The time counts from when the wait's turn has come, and only while the player looks on.
    template <class F> Flow& orElseAfter(double seconds, F handler) {
        return addLimit(seconds, Callback::of<>(owned(handler)));
    }
    /// After that time, it goes on as if the event had come.
    Flow& orGoOnAfter(double seconds) { return addLimit(seconds, {}); }
    /// Called when the flow fails, whatever failed.
    template <class F> Flow& onFail(F handler) { return addOnFail(Callback::of<>(owned(handler))); }

    void start();
    void fail();
    void kill();
    void end() override { kill(); }
    bool ended() const override { return over_; }

private:
    struct Step;
    /// Gives nothing for an event of another class.
    using Copy = Event* (*)(const Event&);
    using Test = std::function<bool(const Event&)>;

    template <class E> static Event* copyOf(const Event& event) {
        const E* fitting = eventAs<E>(event);
        return fitting ? new E(*fitting) : nullptr;
    }
    template <class M, class E> static Test test(M matches, const EventType<E>&) {
        return [matches](const Event& event) mutable {
            const E* fitting = eventAs<E>(event);
            return fitting && matches(*fitting);
        };
    }
    template <class F> auto owned(F handler) const {
        if constexpr (std::is_member_function_pointer_v<F>)
            return owner().ownHandler(handler);
        else
            return handler;
    }
    Owner& owner() const;

    Flow& addEvent(const Event* made);
    Flow& addCall(const Callback& call);
    Flow& addWait(const EventKind& kind, Copy copy, const Callback& handler);
    /// Without a handler, the flow goes on.
    Flow& addFailure(const EventKind& kind, Test matches, const Callback& handler);
    Flow& addLimit(double seconds, const Callback& handler);
    Flow& addOnFail(const Callback& handler);
    Flow& add(Step step);
    void giveUp(std::size_t at, const Callback& handler, const Event* reason);
    void listenAt(std::size_t at);
    void arrived(std::size_t at, std::function<void()> answer);
    void goOn();

    Dispatcher& heard_;
    std::function<void(const Event&)> send_;
    Owner* owner_;
    std::vector<std::unique_ptr<Step>> steps_;
    std::vector<std::function<void()>> failed_, done_;
    std::size_t at_ = 0;
    bool running_ = false, over_ = false;
    std::shared_ptr<Owner> self_;
};

} // namespace platform

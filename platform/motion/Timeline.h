#pragma once

#include "platform/motion/Ease.h"
#include "platform/motion/Look.h"

#include <limits>
#include <stdexcept>

namespace platform {

class FrameClip;

/// A place on a timeline: a label, or seconds from the beginning.
struct Mark {
    Mark(const char* label) : label(label) {}
    Mark(std::string label) : label(std::move(label)) {}
    template <class N>
    requires std::is_arithmetic_v<N> Mark(N seconds) : seconds(static_cast<double>(seconds)) {}

    std::string label;
    double seconds = 0;
};

/// Motion as rows of time, object, length, change and ease, that a playhead runs over. It is written once and
/// played often, whole or from label to label:
///
///     Timeline meter{this};
///     meter.label("25").at(0).to(item, 0.2, {.size = {122, 98}, .alpha = 1}, elasticInOut)
///                      .at(0.2).to({item, glow}, 0.2, {.y = by(-12)}).then(&House::ready)
///          .at(0.5).label("50");
///     meter.play("25", "50");
///
/// Copies are the same timeline. It runs until its end or its owner's, also if nobody holds it. What the rows
/// change is written only while the playhead passes them; start values are read when a row first runs. A row
/// that starts on a property which another one still moves takes that property over; the other's
/// calls are made all the same. Where the last command wins, as with show() and hide(), both use one
/// timeline:
///
///     void show() { fade_.kill().to(view, 0.3, {.alpha = 1}).play(); }
///     void hide() { fade_.kill().to(view, 0.3, {.alpha = 0}).then(&Panel::gone).play(); }
class Timeline {
public:
    /// One without an owner is a part of another timeline.
    explicit Timeline(Owner* owner = nullptr);

    /// What is written next starts at this time; and so does all after it, until the next at() or then().
    Timeline& at(double seconds);
    /// What is written next starts when all so far has ended.
    Timeline& then();
    template <class F, class... Args> Timeline& then(F function, Args... args) {
        return then().call(std::move(function), std::move(args)...);
    }

    Timeline& label(std::string name);
    Timeline& to(const Targets& what, double seconds, const Look& look, const Ease& ease = quadOut);
    /// The first look is put on when the row starts.
    Timeline& fromTo(const Targets& what, double seconds, const Look& from, const Look& to,
                     const Ease& ease = quadOut);
    Timeline& set(const Targets& what, const Look& look) { return to(what, 0, look); }
    /// Runs through all frames of a clip, one for each frame of the stage.
    Timeline& frames(const std::shared_ptr<FrameClip>& clip, const Ease& ease = quadOut);
    /// Hands a number on its way to a function or a method of the owner.
    template <class F>
    Timeline& number(F setter, double seconds, double from, double to, const Ease& ease = quadOut) {
        return addNumber(owned(setter), seconds, from, to, ease);
    }
    /// Calls a function, or a method of the owner, once each time the playhead runs over it.
    template <class F, class... Args> Timeline& call(F function, Args... args) {
        return addCall([call = owned(function), args...]() mutable { std::invoke(call, args...); });
    }
    /// Plays another timeline as a part of this one.
    Timeline& add(const Timeline& part);

    /// All that is written so far runs that many times (0 is for ever), with a rest between.
    Timeline& repeat(int times = 0, double rest = 0) { return nest(0, times, rest, false); }
    /// The same, there and back in turns.
    Timeline& alternate(int times = 0, double rest = 0) { return nest(0, times, rest, true); }
    /// All that is written so far starts later.
    Timeline& delay(double seconds) { return nest(seconds, 1, 0, false); }

    /// Runs from the beginning.
    Timeline& play();
    /// Shows at once how things look at a place, and runs from there; to the end, or to another place. The
    /// calls on the way to the first place are not made. Nothing happens if a label is unknown.
    Timeline& play(const Mark& from);
    Timeline& play(const Mark& from, const Mark& to);
    /// Runs from where it stands.
    void forward();
    /// Runs back from where it stands, without calls.
    void reverse();
    void pause();
    /// Goes on after a pause.
    void resume();
    /// Shows how things look at a place. If it runs, it runs on.
    void hold(const Mark& place);
    /// Shows how things look at a place, and stays there.
    void stop(const Mark& place);
    /// Everything is as it was before the first row.
    void rewind();
    /// Stops where it stands and forgets its rows: `intro.kill().to(chip, 0.2, {.y = 128}).play();`
    Timeline& kill();

    bool running() const;
    /// When the last row or call ends; labels don't count.
    double length() const;

private:
    struct Body;

    template <class F> auto owned(F function) const {
        if constexpr (std::is_member_function_pointer_v<F>)
            return method(function);
        else
            return function;
    }
    template <class C, class F> auto method(F C::*method) const {
        C* self = dynamic_cast<C*>(owner());
        if (!self) throw std::logic_error("a timeline calls methods of its owner only");
        return [self, method](auto&&... args) { std::invoke(method, self, args...); };
    }
    Owner* owner() const;
    Timeline& addCall(std::function<void()> call);
    Timeline& addNumber(std::function<void(double)> setter, double seconds, double from, double to,
                        const Ease& ease);
    Timeline& nest(double start, int times, double rest, bool alternate);

    std::shared_ptr<Body> body_;
};

/// One change that starts at once: tween(this, label, 0.3, {.alpha = 0}).then(&Popup::gone);
Timeline tween(Owner* owner, const Targets& what, double seconds, const Look& look,
               const Ease& ease = quadOut);
/// The same for an object that owns the change itself.
Timeline tween(DisplayObject* what, double seconds, const Look& look, const Ease& ease = quadOut);

/// How long a clip takes at one frame for each frame of the stage.
double secondsOf(const FrameClip& clip);

} // namespace platform

#pragma once

#include "platform/display/DisplayObject.h"

namespace platform {

/// One finger, or the mouse, on an object. It stays with the object on which it went down, and bubbles from
/// there up to the stage: `on(button->events(), Touch::TYPE, &Skin::touched);`
class Touch final : public Event {
public:
    /// Cancelled: the touch went to somebody else, or was lost. It counts as ended, and nothing was meant.
    enum Phase { Began, Moved, Ended, Cancelled };

    static constexpr EventType<Touch> TYPE{"touch"};
    /// The mouse moves over the object without a button down.
    static constexpr EventType<Touch> HOVER{"hover"};

    const Phase phase;
    const int id;
    /// 1, or more when it follows closely on others at the same place.
    const int taps;
    /// On the stage, now and where it began.
    const Point place, start;
    /// Seconds on the loop's clock. Touches between two frames have times of their own.
    const double time;
    /// The innermost object under the finger when it went down.
    DisplayObject& target;

    Point in(const DisplayObject& object) const { return object.fromStage(place); }
    /// Whether it is still on an object that it holds. A finger may stray a little.
    bool holds(const DisplayObject& object) const;
    /// It goes down just now, and not as a further tap of a double tap.
    bool pressed() const { return phase == Began && taps == 1; }

    /// Takes the touch over, for a list that begins to scroll: everything inside `by` hears Cancelled, the
    /// rest of the touch goes to `by`, and no tap or swipe comes of it. False if somebody has taken it
    /// before.
    bool claim(DisplayObject& by) const;

private:
    friend class Touches;
    Touch(const EventType<Touch>& type, Phase phase, int id, int taps, Point place, Point start, double time,
          DisplayObject& target, DisplayObject*& claimer)
        : Event(type),
          phase(phase),
          id(id),
          taps(taps),
          place(place),
          start(start),
          time(time),
          target(target),
          claimer_(claimer) {}
    DisplayObject*& claimer_;
};

/// The mouse's wheel turned over an object. It bubbles.
class Wheel final : public Event {
public:
    static constexpr EventType<Wheel> TYPE{"wheel"};
    Wheel(Point place, Point notches) : Event(TYPE), place(place), notches(notches) {}

    /// On the stage.
    const Point place;
    /// Right, and up, away from the player.
    const Point notches;
};

/// A finger went down and up without moving away. The innermost object that listens for taps gets it:
/// `on(button->events(), Tap::TYPE, &Skin::play);`
class Tap final : public Event {
public:
    static constexpr EventType<Tap> TYPE{"tap"};
    explicit Tap(Point place) : Event(TYPE), place(place) {}

    /// On the stage.
    const Point place;
};

/// A quick stroke. The innermost object that listens for its direction gets it, and the touch with it.
class Swipe final : public Event {
public:
    static constexpr EventType<Swipe> ANY{"swipe"}, HORIZONTAL{"horizontalSwipe"}, VERTICAL{"verticalSwipe"};
    Swipe(const EventType<Swipe>& type, Point way, double seconds)
        : Event(type), way(way), seconds(seconds) {}

    /// How far the finger went on the stage, right and down, and how long it took.
    const Point way;
    const double seconds;
};

} // namespace platform

/*
 * Follows each finger from press to release and turns its course into touches that bubble, and
 * into taps and swipes for an object that listens. down() aims the finger at what lies under it,
 * move() and up() find it again by its key, and tell() sends each phase from the current target. A
 * claim or a swipe passes the finger on through handOver(), which rules out a tap or a further
 * swipe. Listeners run in the midst of this, so the list of fingers is changed before they hear of
 * it.
 */
#include "platform/touch/Touches.h"

#include <cmath>

namespace platform {

namespace {
// Inches times dpi give pixels: at 160 dpi a tap may stray 16 from its start and a swipe needs 32.
constexpr double tapInches = 0.1, swipeInches = 0.2, swipeSeconds = 0.5, doubleTapSeconds = 0.3;

double distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }
} // namespace

struct Touches::Finger {
    std::int64_t key;
    Point start;
    double began;
    int id = 1, taps = 1;
    Point place = start;
    double time = began;
    /// When it left its start. A swipe is timed from then on: who drags with a mouse often presses first.
    double left = began;
    DisplayObject* target = nullptr;
    // Tells whether the target still exists, before the bare pointer is followed.
    std::weak_ptr<Owner> alive = {};
    DisplayObject* claimer = nullptr;
    /// What may still come of it.
    bool tap = true, swipe = true;

    void aim(DisplayObject& object) {
        target = &object;
        alive = object.weak_from_this();
    }
};

bool Touch::holds(const DisplayObject& object) const {
    constexpr double stray = 40; // pixels
    const auto [x, y, width, height] = object.bounds();
    return Rect{x - stray, y - stray, width + 2 * stray, height + 2 * stray}.contains(place);
}

// Writes through to the finger's own claimer, where tell() finds it after the bubbling. The first
// to claim wins, and may ask again.
bool Touch::claim(DisplayObject& by) const {
    if (!claimer_) claimer_ = &by;
    return claimer_ == &by;
}

void Touches::down(std::int64_t key, Point place, double time) {
    if (const auto lost = take(key)) tell(*lost, Touch::Cancelled);
    const auto finger = std::make_shared<Finger>(Finger{key, place, time});
    // The lowest free number: with 1 and 3 down, the next finger is 2.
    while (std::any_of(fingers_.begin(), fingers_.end(),
                       [&](const auto& other) { return other->id == finger->id; }))
        ++finger->id;
    // Counts from press to press: presses at 0, 0.2 and 0.4 seconds on one spot have 1, 2 and 3
    // taps.
    if (last_ && time - last_->began < doubleTapSeconds
        && distance(place, last_->start) < 2 * tapInches * dpi_)
        finger->taps = last_->taps + 1;
    DisplayObject* const hit = stage_.hit(place);
    finger->aim(hit ? *hit : stage_);
    fingers_.push_back(last_ = finger);
    tell(*finger, Touch::Began);
}

void Touches::move(std::int64_t key, Point place, double time) {
    const auto found = std::find_if(fingers_.begin(), fingers_.end(),
                                    [&](const auto& finger) { return finger->key == key; });
    if (found == fingers_.end() || (*found)->place == place) return;
    const Turn turn;
    // Keeps the finger alive if a listener calls cancel() and so empties the list.
    const auto finger = *found;
    finger->place = place;
    finger->time = time;
    // Must come before the tap is ruled out: left then stays at the time of the move that first
    // strayed too far. Coming back doesn't make it a tap again.
    if (finger->tap) finger->left = time;
    finger->tap &= distance(place, finger->start) <= tapInches * dpi_;
    tell(*finger, Touch::Moved);
    if (finger->swipe) swipe(*finger);
}

void Touches::up(std::int64_t key, Point place, double time) {
    const Turn turn;
    // The last stretch can still make a swipe or rule out the tap. If the place is the same,
    // move() doesn't touch the time, hence the assignment below.
    move(key, place, time);
    const auto finger = take(key);
    if (!finger) return;
    finger->time = time;
    tell(*finger, Touch::Ended);
    if (!finger->tap) return;
    if (DisplayObject* const object = taker(*finger, {Tap::TYPE}))
        Loop::guarded([&] { object->dispatch(Tap(place)); });
}

void Touches::hover(Point place, double time) {
    DisplayObject* const hit = stage_.hit(place);
    // A claim on a hovering mouse ends here, as there is no finger to hand over.
    DisplayObject* nobody = nullptr;
    const Touch touch(Touch::HOVER, Touch::Moved, 0, 0, place, place, time, hit ? *hit : stage_, nobody);
    Loop::guarded([&] { touch.target.bubble(touch); });
}

void Touches::wheel(Point place, Point notches) {
    DisplayObject* const hit = stage_.hit(place);
    Loop::guarded([&] { (hit ? *hit : stage_).bubble(Wheel(place, notches)); });
}

void Touches::cancel() {
    for (const auto& finger : std::exchange(fingers_, {})) tell(*finger, Touch::Cancelled);
}

void Touches::tell(Finger& finger, Touch::Phase phase) {
    const Turn turn;
    // The target may have died or left the stage since the last event; the stage then takes its
    // place.
    if (finger.target != &stage_ && (finger.alive.expired() || finger.target->stage() != &stage_))
        handOver(finger, stage_);
    const bool claimed = finger.claimer;
    const Touch touch(Touch::TYPE, phase, finger.id, finger.taps, finger.place, finger.start, finger.time,
                      *finger.target, finger.claimer);
    Loop::guarded([&] { touch.target.bubble(touch); });
    if (finger.claimer && !claimed) handOver(finger, *finger.claimer);
}

// Cancels the touch for the old target and its parents below the new one. When a list claims the
// finger from a button inside it, the button hears of it and the list doesn't.
void Touches::handOver(Finger& finger, DisplayObject& to) {
    finger.tap = finger.swipe = false;
    if (finger.alive.expired()) return finger.aim(to);
    std::vector<DisplayObject*> inside;
    for (auto* object = finger.target; object && object != &to; object = object->parent())
        inside.push_back(object);
    // Made before aim(), so that it still names the old target.
    const Touch touch(Touch::TYPE, Touch::Cancelled, finger.id, finger.taps, finger.place, finger.start,
                      finger.time, *finger.target, finger.claimer);
    finger.aim(to);
    for (auto* object : inside)
        if (!touch.stopped()) Loop::guarded([&] { object->dispatch(touch); });
}

void Touches::swipe(Finger& finger) {
    const Point way{finger.place.x - finger.start.x, finger.place.y - finger.start.y};
    const double seconds = finger.time - finger.left;
    // While the finger may still be a tap, left moves along and this is 0, so a long press uses up
    // none of the time.
    finger.swipe = seconds <= swipeSeconds;
    if (!finger.swipe || distance(finger.place, finger.start) < swipeInches * dpi_) return;
    finger.swipe = false;
    const auto& direction = std::abs(way.x) >= std::abs(way.y) ? Swipe::HORIZONTAL : Swipe::VERTICAL;
    DisplayObject* const object = taker(finger, {direction, Swipe::ANY});
    if (!object) return;
    finger.claimer = object;
    handOver(finger, *object);
    for (const auto& type : {direction, Swipe::ANY})
        Loop::guarded([&] { object->dispatch(Swipe(type, way, seconds)); });
}

// The innermost listener wins, but a hidden or untouchable parent discards what was found below
// it, and the search goes on above. The walk must end at the stage, or the target is no longer on
// it.
DisplayObject* Touches::taker(const Finger& finger, std::initializer_list<EventKind> kinds) const {
    if (finger.alive.expired() && finger.target != &stage_) return nullptr;
    DisplayObject* found = nullptr;
    const DisplayObject* top = nullptr;
    for (auto* object = finger.target; object; top = object, object = object->parent()) {
        const bool listens = std::any_of(kinds.begin(), kinds.end(), [&](const EventKind& kind) {
            return object->events().hasListener(kind);
        });
        if (!object->visible() || !object->touchable())
            found = nullptr;
        else if (!found && listens)
            found = object;
    }
    return top == &stage_ ? found : nullptr;
}

std::shared_ptr<Touches::Finger> Touches::take(std::int64_t key) {
    const auto found = std::find_if(fingers_.begin(), fingers_.end(),
                                    [&](const auto& finger) { return finger->key == key; });
    if (found == fingers_.end()) return nullptr;
    const auto finger = *found;
    fingers_.erase(found);
    return finger;
}

} // namespace platform

#pragma once

#include "platform/display/Stage.h"
#include "platform/touch/Touch.h"

namespace platform {

/// Makes touches, taps and swipes on a stage's objects of what fingers do. Fingers are told apart by any
/// number, times are seconds on the loop's clock.
class Touches {
public:
    Touches(Stage& stage, double dpi) : stage_(stage), dpi_(dpi) {}

    void down(std::int64_t finger, Point place, double time = Loop::current().now());
    void move(std::int64_t finger, Point place, double time = Loop::current().now());
    void up(std::int64_t finger, Point place, double time = Loop::current().now());
    /// The mouse moves with no button down.
    void hover(Point place, double time = Loop::current().now());
    void wheel(Point place, Point notches);
    /// All fingers are lost, as when the program goes to the background.
    void cancel();

private:
    struct Finger;

    void tell(Finger& finger, Touch::Phase phase);
    void handOver(Finger& finger, DisplayObject& to);
    void swipe(Finger& finger);
    DisplayObject* taker(const Finger& finger, std::initializer_list<EventKind> kinds) const;
    std::shared_ptr<Finger> take(std::int64_t key);

    Stage& stage_;
    double dpi_;
    std::vector<std::shared_ptr<Finger>> fingers_;
    std::shared_ptr<Finger> last_;
};

} // namespace platform

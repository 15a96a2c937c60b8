#pragma once

#include <functional>

namespace platform {

/// A position that a finger drags, that runs on when it is let go, and that comes back to its range, from 0
/// to the end. It knows neither objects nor touches.
class ScrollAxis {
public:
    /// How it answers to a finger.
    struct Feel {
        /// Runs on when it is let go. Else it stays, or glides back into its range.
        bool flings = true;
        /// Follows beyond its range.
        bool stretches = true;
        /// A drag that starts across its way is left to others.
        bool yields = true;
        /// Its bar also shows while it moves without a finger.
        bool showsGlides = true;
    };
    Feel feel;

    double position() const { return position_; }
    double end() const { return end_; }
    void setEnd(double end);

    /// The finger goes down, which stops any movement; it moves; it goes up. Beyond the range the position
    /// follows at half the distance. Times are in seconds.
    void grab(double finger, double now);
    void drag(double finger, double now);
    void release(double now);

    /// A position given here may lie outside of the range, and stays there.
    void jump(double to);
    void glide(double to, double seconds);

    void step(double seconds);
    bool moving() const { return curve_ != nullptr; }
    double speed() const { return moving() ? speed_ : 0; }

private:
    struct Sample {
        double position = 0, time = 0;
    };
    double nearest() const;
    void run(double seconds, std::function<double(double)> curve, std::function<void()> then);
    void fling(double speed);
    void bounce(double speed);

    double position_ = 0, end_ = 0;
    bool held_ = false;
    double offset_ = 0;
    Sample newer_, older_;

    std::function<double(double)> curve_;
    std::function<void()> then_;
    double elapsed_ = 0, length_ = 0, speed_ = 0;
};

} // namespace platform

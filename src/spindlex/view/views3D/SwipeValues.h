#pragma once

#include <vector>

namespace bingo {

/// The moves of a finger that has been pulling the wheel forward without turning back.
class SwipeValues {
public:
    /// Where it is, in percent of the stage's height; how far the wheel has come; and when, in milliseconds.
    void addValues(double y, double angle, double time) { samples_.push_back({y, angle, time}); }
    void clear() { samples_.clear(); }

    /// 0 without any.
    double lastTime() const { return samples_.empty() ? 0 : samples_.back().time; }
    /// In turns of the wheel: the swipe's length times its speed at the end. It may be infinite, or no
    /// number.
    double strength() const;

private:
    struct Sample {
        double y, angle, time;
    };
    std::vector<Sample> samples_;
};

} // namespace bingo

#pragma once

#include <functional>

namespace platform {

/// How a change spreads over its time: from 0 at the start to 1 at the end, on whatever way between.
using Ease = std::function<double(double)>;

double linear(double time);
double quadIn(double time), quadOut(double time), quadInOut(double time);
double cubicIn(double time), cubicOut(double time), cubicInOut(double time);
double quartIn(double time), quartOut(double time), quartInOut(double time);
double quintIn(double time), quintOut(double time), quintInOut(double time);
double sineIn(double time), sineOut(double time), sineInOut(double time);
double expoIn(double time), expoOut(double time), expoInOut(double time);
double circIn(double time), circOut(double time), circInOut(double time);
double backIn(double time), backOut(double time), backInOut(double time);
double elasticIn(double time), elasticOut(double time), elasticInOut(double time);
double bounceIn(double time), bounceOut(double time), bounceInOut(double time);

/// Jitters along another ease: so many points, each off by up to a fifth of the way times the strength.
Ease rough(double strength, int points, Ease along = linear, bool clamped = false);

} // namespace platform

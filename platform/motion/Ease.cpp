/*
 * Computes the curves that turn a share of time into a share of the way. A family is written once,
 * as the curve that starts slowly, and mirrored() and joined() derive the others; the bounce is
 * written from its end instead. These curves keep no state, while rough() returns an ease that
 * carries its own table of points.
 */
#include "platform/motion/Ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <vector>

namespace platform {

namespace {

using Curve = double(double);

/// The same curve run backwards, and one that begins as it does and ends as its mirror image.
template <Curve in> double mirrored(double t) { return 1 - in(1 - t); }
// With quadIn, 0.25 gives 0.5 * 0.5 / 2 = 0.125 and 0.75 gives 1 - 0.125 = 0.875; the halves meet
// at 0.5.
template <Curve in> double joined(double t) { return t < 0.5 ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; }

double swing(double t, double period) {
    // The formula would leave up to 2^-10 here, so the start is set to 0 outright. At 1 the sine
    // is -1 and the result 1.
    if (t <= 0) return 0;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * std::numbers::pi / period);
}
// joined() runs it in half the time, so 0.45 becomes 0.225 of the whole.
double swingLonger(double t) { return swing(t, 0.45); }

} // namespace

double linear(double t) { return t; }
double quadIn(double t) { return t * t; }
double cubicIn(double t) { return t * t * t; }
double quartIn(double t) { return t * t * t * t; }
double quintIn(double t) { return t * t * t * t * t; }
double sineIn(double t) { return 1 - std::cos(t * std::numbers::pi / 2); }
double expoIn(double t) { return t > 0 ? std::exp2(10 * (t - 1)) : 0; }
double circIn(double t) { return 1 - std::sqrt(std::max(0.0, 1 - t * t)); }
double backIn(double t) { return t * t * (2.70158 * t - 1.70158); }
double elasticIn(double t) { return swing(t, 0.3); }
double bounceIn(double t) { return 1 - bounceOut(1 - t); }

double quadOut(double t) { return mirrored<quadIn>(t); }
double cubicOut(double t) { return mirrored<cubicIn>(t); }
double quartOut(double t) { return mirrored<quartIn>(t); }
double quintOut(double t) { return mirrored<quintIn>(t); }
double sineOut(double t) { return mirrored<sineIn>(t); }
double expoOut(double t) { return mirrored<expoIn>(t); }
double circOut(double t) { return mirrored<circIn>(t); }
double backOut(double t) { return mirrored<backIn>(t); }
double elasticOut(double t) { return mirrored<elasticIn>(t); }
double bounceOut(double t) {
    // This is 2.75 squared, and the four arcs share it, so each reaches 1 where the next begins:
    // the second is lowest at 1.5 / 2.75 with 0.75, and 0.5 / 2.75 later it has gained 0.25.
    constexpr double steep = 7.5625;
    if (t < 1 / 2.75) return steep * t * t;
    const double middle = t < 2 / 2.75 ? 1.5 : t < 2.5 / 2.75 ? 2.25 : 2.625;
    const double height = t < 2 / 2.75 ? 0.75 : t < 2.5 / 2.75 ? 0.9375 : 0.984375;
    return steep * (t - middle / 2.75) * (t - middle / 2.75) + height;
}

double quadInOut(double t) { return joined<quadIn>(t); }
double cubicInOut(double t) { return joined<cubicIn>(t); }
double quartInOut(double t) { return joined<quartIn>(t); }
double quintInOut(double t) { return joined<quintIn>(t); }
double sineInOut(double t) { return joined<sineIn>(t); }
double expoInOut(double t) { return joined<expoIn>(t); }
double circInOut(double t) { return joined<circIn>(t); }
double backInOut(double t) { return joined<backIn>(t); }
double elasticInOut(double t) { return joined<swingLonger>(t); }
double bounceInOut(double t) { return joined<bounceIn>(t); }

Ease rough(double strength, int points, Ease along, bool clamped) {
    // Starts from the same seed in each run of the program; all calls draw from it in turn.
    static std::minstd_rand chance;
    std::uniform_real_distribution<double> share;
    std::vector<std::pair<double, double>> way{{0, 0}, {1, 1}};
    for (int i = 0; i < points; ++i) {
        const double at = share(chance), value = along(at) + strength * 0.4 * (share(chance) - 0.5);
        way.emplace_back(at, clamped ? std::clamp(value, 0.0, 1.0) : value);
    }
    std::sort(way.begin(), way.end());
    return [way](double time) {
        // The search leaves out the first and last point, so there is one on either side for any
        // time. The 1e9 lets a point at exactly this time count as passed.
        const auto next = std::upper_bound(way.begin() + 1, way.end() - 1, std::pair(time, 1e9));
        const auto& [from, low] = *(next - 1);
        const auto& [to, high] = *next;
        return low + (high - low) * (time - from) / std::max(to - from, 1e-9);
    };
}

} // namespace platform

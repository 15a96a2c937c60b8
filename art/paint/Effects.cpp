/*
 * Draws lights, sparks, veils and other effects on the canvas they are given. Each function takes
 * its colours from the recipe, with a default for what is left out, and the table at the end gives
 * it the name it is looked up by. Sizes follow from the canvas, so a look scales with its sheet.
 * Nothing is kept between calls: burst() moves by being painted again with another "t".
 */
#include "art/paint/Content.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

namespace art {
namespace {

constexpr double pi = std::numbers::pi;

void glowLook(Canvas& canvas, const Recipe& r) {
    glow(canvas, canvas.box(), r.colour(0, gold), r.number("core", 0.15));
}

void raysLook(Canvas& canvas, const Recipe& r) {
    rays(canvas, canvas.box(), r.colour(0, Colour::hex("#fff0b0")), r.number("count", 14),
         r.number("turn") * pi / 180, !r.has("hard"));
}

// Something that bursts: "t" is how far it has got, from 0 to 1.
void burst(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    double t = r.number("t", 0.4), size = box.less() / 2, x = box.cx(), y = box.cy();
    // Quick at first and slow at the end: at t = 0.4, out is already about 0.67. The fade stays at
    // 1 until t is about 0.58 and reaches 0 at t = 1.
    double out = 1 - std::pow(1 - t, 2.2), fade = std::min(1.0, 2.4 * (1 - t));
    // The same seed gives the same streaks and sparks for every t, because the number and order of
    // the draws don't depend on t. A draw added or moved changes those that come after it.
    std::mt19937 chance(int(r.number("seed", 7)));
    auto any = [&](double from, double to) {
        return std::uniform_real_distribution<double>(from, to)(chance);
    };
    const Colour tints[] = {white, r.colour(0, gold), r.colour(1, Colour::hex("#ff5fa2")),
                            r.colour(0, gold).lit(0.5)};
    glow(canvas, box.in(size * (0.1 + 0.5 * t)), tints[1].fade(std::max(0.0, 1 - 1.3 * t)), 0.1);
    // Streaks lie 20 degrees apart, each off by up to 6 either way.
    for (int i = 0; i < 18; i++) {
        // Streaks fly ahead and get thinner ...
        double angle = 2 * pi * (i + any(-0.3, 0.3)) / 18, tip = size * (0.25 + any(0.5, 0.72) * out),
               tail = tip * (0.25 + 0.6 * t);
        double wide = size * any(0.03, 0.06) * (1.1 - t), c = std::cos(angle), s = std::sin(angle);
        // A thin kite: its tip, two shoulders at 0.9 of the way to the tip, and its tail.
        Path streak = polygon({{x + c * tip, y + s * tip},
                               {x + c * tip * 0.9 - s * wide, y + s * tip * 0.9 + c * wide},
                               {x + c * tail, y + s * tail},
                               {x + c * tip * 0.9 + s * wide, y + s * tip * 0.9 - c * wide}},
                              wide);
        canvas.fill(streak, tints[i % 3].fade(fade));
    }
    for (int i = 0; i < 40; i++) {
        // ... and sparks and stars follow them.
        double angle = any(0, 2 * pi), reach = size * (0.1 + any(0.15, 0.78) * out),
               dot = size * any(0.02, 0.055) * (1.25 - t);
        double px = x + reach * std::cos(angle), py = y + reach * std::sin(angle);
        // Every fifth is a sparkle, eight in all; the others are circles for odd numbers and stars
        // for even ones.
        if (i % 5 == 0)
            sparkle(canvas, px, py, dot * 3, white.fade(fade));
        else
            canvas.fill(i % 2 ? circle(px, py, dot) : star(px, py, dot * 1.8, 5, 0.5, dot * 0.2, angle),
                        tints[i % 4].fade(fade));
    }
}

void spark(Canvas& canvas, const Recipe& r) {
    sparkle(canvas, canvas.box().cx(), canvas.box().cy(), canvas.box().less() / 2, r.colour(0, white));
}

void ring(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    double width = r.number("width", box.less() * 0.09);
    // The radius leaves one width free, so the faint stroke, two widths wide, ends just at the
    // edge of the box.
    Path path = circle(box.cx(), box.cy(), box.less() / 2 - width);
    canvas.stroke(path, width * 2, r.colour(0, gold).fade(0.35));
    canvas.stroke(path, width, r.colour(0, gold));
    canvas.stroke(path, width * 0.4, white);
}

// A plain shape, mostly white, for the game to tint and to flash.
void shape(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box().in(1);
    canvas.fill(shapeOf(r.word("shape", "round"), r.number("radius", box.less() * 0.2))(box),
                r.colour(0, white));
}

// Plain colour, or one that runs down to a second one.
void fillLook(Canvas& canvas, const Recipe& r) {
    Colour colour = r.colour(0, white);
    canvas.fill(roundBox(canvas.box(), r.number("radius")),
                Paint::down(canvas.box(), {colour.fade(r.number("alpha", 1)),
                                           r.colour(1, colour).fade(r.number("alpha", 1))}));
}

// A dark sheet over everything, a little lighter in its middle.
void veil(Canvas& canvas, const Recipe& r) {
    Colour colour = r.colour(0, Colour::hex("#12041f"));
    Box box = canvas.box();
    // Half the diagonal reaches the corners, so they get the last and densest stop.
    canvas.fill(roundBox(box, 0), Paint::round(box.cx(), box.cy(), std::hypot(box.w, box.h) / 2,
                                               {colour.fade(0.62), colour.fade(0.8), colour.fade(0.92)}));
}

// A wheel of beads that is turned to say "wait".
void spinner(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    double size = box.less() / 2;
    Colour colour = r.colour(0, gold);
    for (int i = 0; i < 12; i++) {
        // The first bead is at the top and the rest follow clockwise; strength grows from 0.024 to
        // 1, so the strongest comes just before the top again.
        double angle = i * pi / 6 - pi / 2, strength = std::pow((i + 1) / 12.0, 1.5);
        double x = box.cx() + size * 0.76 * std::cos(angle), y = box.cy() + size * 0.76 * std::sin(angle),
               dot = size * (0.06 + 0.12 * strength);
        glow(canvas, {x - dot * 1.9, y - dot * 1.9, dot * 3.8, dot * 3.8}, colour.fade(0.55 * strength), 0.2);
        // The light sits up and to the left of the bead's middle, and weaker beads get a paler
        // rim.
        canvas.fill(circle(x, y, dot),
                    Paint::round(x - dot * 0.25, y - dot * 0.3, dot * 1.3,
                                 {white, colour.lit(0.5), mix(colour, white, 0.7 * (1 - strength))}));
    }
}

} // namespace

const Looks effects{{"burst", burst},   {"fill", fillLook},   {"glow", glowLook},
                    {"rays", raysLook}, {"ring", ring},       {"shape", shape},
                    {"spark", spark},   {"spinner", spinner}, {"veil", veil}};

} // namespace art

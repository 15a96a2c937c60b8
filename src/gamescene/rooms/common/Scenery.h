#pragma once

#include "src/app/common/ui/Figure.h"

namespace bingo {

/// A figure whose pictures are there to be moved, one line each. Each is put on top of those before it.
///
///     scenery->picture("road", {0, 0, 384, 306});
///     const auto glow = scenery->effect("glow", {181, 148, 100, 100});
///     timeline.at(0.3).add(blink(glow, 2));
class Scenery : public Figure {
public:
    using Picture = std::shared_ptr<platform::Image>;
    using Clip = std::shared_ptr<platform::FrameClip>;

    using Figure::Figure;

    /// Seen from the start.
    Picture picture(std::string_view name, const platform::Rect& place, Pivot pivot = Pivot::CORNER);
    /// Transparent until a motion shows it.
    Picture effect(std::string_view name, const platform::Rect& place, Pivot pivot = Pivot::CENTRE);
    /// The same of the pictures that bear a name and a number. Only a motion steps through them.
    Clip clip(std::string_view name, const platform::Rect& place, Pivot pivot = Pivot::CENTRE);

    /// A group within this one, with its origin at a point.
    std::shared_ptr<Scenery> group(platform::Point origin = {});
    /// The same, seen only through a rectangle, at whose corner its origin is.
    std::shared_ptr<Scenery> window(const platform::Rect& opening);
};

// Motions that many rooms have. Each is played by itself, or added to another timeline.

/// Fades in and out again, so many times in a row.
platform::Timeline blink(const Scenery::Picture& light, int times = 1, double in = 0.2, double out = 0.2);

/// Shows a clip while it runs through its frames; or for so many seconds, however many frames it has.
platform::Timeline shine(const Scenery::Clip& clip, std::optional<double> seconds = {},
                         const platform::Ease& ease = platform::quadOut);

/// Particles that grow, swell a little more and fade, and a glow that grows with them. A room says where it
/// differs: `burst(particles, glow, {.start = {1, 1}, .fadeAt = 0.3, .fade = 0.2})`.
struct Burst {
    platform::Point start{10, 10}, grown{254, 270}, swollen{272, 288};
    double glowStart = 100, glowGrown = 276;
    /// Seconds. Swelling follows growing; the fades are counted from the start.
    double grow = 0.3, swell = 0.2, fadeAt = 0.5, fade = 0.1, glowFadeAt = 0.3, glowFade = 0.3;
    /// Both fade in while they grow, and aren't opaque from the start.
    bool fadesIn = false;

    /// The same times with the sizes that fill a tablet's meter.
    constexpr Burst large() const {
        Burst larger = *this;
        larger.grown = {292, 310};
        larger.swollen = {312, 332};
        larger.glowStart = 114;
        larger.glowGrown = 318;
        return larger;
    }
};
/// One that fades in, and takes 0.9 s.
inline constexpr Burst SLOW_BURST = Burst{.swell = 0.3, .fadeAt = 0.6, .fade = 0.3, .fadesIn = true}.large();

/// The glow may be missing.
platform::Timeline burst(const Scenery::Picture& particles, const Scenery::Picture& glow,
                         const Burst& how = {});

} // namespace bingo

#pragma once

#include "platform/display/DisplayObject.h"
#include "platform/display/Texture.h"

#include <random>
#include <vector>

namespace platform {

/// How particles come, move and go. All of it may change while they do; each keeps what it was born with, and
/// only gravity and blending hold for those that fly.
struct ParticleSettings {
    /// Each particle takes a value of its own, up to the variance above or below.
    struct Spread {
        double value = 0, variance = 0;
    };
    struct Color {
        std::uint32_t rgb = 0xFFFFFF;
        double alpha = 1;
    };

    /// Reads an XML text: `<particles><count value="80"/><life value="2" variance="0.5"/>…</particles>`, with
    /// the names of the fields here. One that can't be read gives settings without particles, and a log line.
    static ParticleSettings read(std::string_view xml, std::string_view name);

    /// The most at a time, and how many come in a second; 0 is as many as keep their number.
    Spread count, rate;
    /// Where they come from, in own units.
    Spread x, y;
    Spread life{1}, size{16}, endSize{16};
    /// Units a second, and the direction in degrees: 0 is right, 90 is down.
    Spread speed, angle;
    Spread gravityX, gravityY;
    Spread rotation, endRotation;
    Color color, endColor;
    Blend blend = Blend::Over;
};

/// Many small pictures that fly about: snow, fireworks, a trail. It runs by itself after start().
class Particles final : public DisplayObject {
public:
    Particles(Texture texture, ParticleSettings settings);

    ParticleSettings settings;

    void start();
    /// No new ones come; those that fly go on.
    void stop() { coming_ = false; }
    /// Those that fly are gone at once.
    void clear();
    std::size_t size() const { return flying_.size(); }

    /// They take no room and no touches.
    Rect naturalBounds() const override { return {}; }
    void draw(Painter& painter) const override;

private:
    struct Particle {
        double age, life;
        Point place, speed;
        double size, endSize, rotation, endRotation;
        ParticleSettings::Color color, endColor;
    };
    double draw(const ParticleSettings::Spread& spread);
    void advance(double seconds);
    void add();

    Texture texture_;
    std::vector<Particle> flying_;
    std::minstd_rand chance_;
    double due_ = 0;
    bool coming_ = false;
    std::shared_ptr<Tie> running_;
};

} // namespace platform

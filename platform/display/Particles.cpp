/*
 * Reads particle settings from XML and flies textured particles by them. start() hooks advance()
 * to the frame loop, which ages and moves what is in flying_, removes what has outlived its life
 * and calls add() for as many new ones as due_ allows. add() fixes a particle's values with random
 * draws from chance_, and drawing works out size, turn and colour from its age alone. Once coming_
 * is off and the last particle is gone, the callback ends itself.
 */
#include "platform/display/Particles.h"

#include "platform/core/Log.h"
#include "platform/display/Painter.h"

#include <pugixml.hpp>

#include <cmath>
#include <numbers>

namespace platform {

namespace {

const Logger logger("platform::Particles");

using Settings = ParticleSettings;
// Ties element names to fields for read(). A spread without an entry here keeps its default
// whatever the XML says.
constexpr std::pair<const char*, Settings::Spread Settings::*> spreads[] = {
    {"count", &Settings::count},
    {"rate", &Settings::rate},
    {"x", &Settings::x},
    {"y", &Settings::y},
    {"life", &Settings::life},
    {"size", &Settings::size},
    {"endSize", &Settings::endSize},
    {"speed", &Settings::speed},
    {"angle", &Settings::angle},
    {"gravityX", &Settings::gravityX},
    {"gravityY", &Settings::gravityY},
    {"rotation", &Settings::rotation},
    {"endRotation", &Settings::endRotation},
};
constexpr std::pair<const char*, Settings::Color Settings::*> colors[] = {
    {"color", &Settings::color},
    {"endColor", &Settings::endColor},
};

constexpr double radians = std::numbers::pi / 180, LARGEST = 10000;

/// What a file says, within reason.
double number(const pugi::xml_attribute& given, double least, double most, double otherwise = 0) {
    const double value = given.as_double(otherwise);
    // NaN is caught first because clamp would let it through.
    return std::isnan(value) ? otherwise : std::clamp(value, least, most);
}

double between(double from, double to, double share) { return from + (to - from) * share; }

// Mixes each byte by itself and cuts off fractions: 0 and 255 at a share of 0.5 give 127. The
// share must lie between 0 and 1, or a byte could spill into its neighbour.
std::uint32_t mixed(std::uint32_t from, std::uint32_t to, double share) {
    std::uint32_t result = 0;
    for (const int shift : {0, 8, 16})
        result |= static_cast<std::uint32_t>(between(from >> shift & 0xFF, to >> shift & 0xFF, share))
                  << shift;
    return result;
}

} // namespace

ParticleSettings ParticleSettings::read(std::string_view xml, std::string_view name) {
    ParticleSettings settings;
    pugi::xml_document document;
    const auto result = document.load_buffer(xml.data(), xml.size());
    const pugi::xml_node root = document.child("particles");
    // A document that can't be used is logged and gives the default settings, so callers get
    // something valid either way.
    if (!result || !root) {
        logger.error("The particles \"{0}\" can't be read: {1}", name,
                     result ? "there is no particles element" : result.description());
        return settings;
    }
    // A missing element keeps its default, but one that is there without a value or variance sets
    // that number to 0.
    for (const auto& [key, field] : spreads)
        if (const auto node = root.child(key))
            settings.*field = {number(node.attribute("value"), -LARGEST, LARGEST),
                               number(node.attribute("variance"), -LARGEST, LARGEST)};
    for (const auto& [key, field] : colors)
        if (const auto node = root.child(key))
            settings.*field = {static_cast<std::uint32_t>(
                                   std::strtoul(node.attribute("value").as_string("FFFFFF"), nullptr, 16)),
                               number(node.attribute("alpha"), 0, 1, 1)};
    if (root.child("blend").attribute("value").as_string() == std::string_view("add"))
        settings.blend = Blend::Add;
    return settings;
}

Particles::Particles(Texture texture, ParticleSettings settings)
    : settings(settings), texture_(std::move(texture)) {
    setTouchable(false);
}

void Particles::start() {
    coming_ = true;
    // A second callback would age and move everything twice a frame, so a running one is kept and
    // only told to add again.
    if (running_ && !running_->ended()) return;
    running_ = Loop::current().onFrame([this](double seconds) { advance(seconds); });
    keep(running_);
}

void Particles::clear() {
    flying_.clear();
    changed();
}

double Particles::draw(const ParticleSettings::Spread& spread) {
    const double share = static_cast<double>(chance_() - chance_.min()) / (chance_.max() - chance_.min());
    // Spreads evenly from value - variance to value + variance: 100 with 20 and a share of 0.75
    // gives 110.
    return spread.value + spread.variance * (2 * share - 1);
}

void Particles::add() {
    const double angle = draw(settings.angle) * radians, speed = draw(settings.speed);
    // The least life of 0.01 keeps the division of age by life sound when drawing.
    flying_.push_back({.age = 0,
                       .life = std::max(0.01, draw(settings.life)),
                       .place = {draw(settings.x), draw(settings.y)},
                       .speed = {speed * std::cos(angle), speed * std::sin(angle)},
                       .size = draw(settings.size),
                       .endSize = draw(settings.endSize),
                       .rotation = draw(settings.rotation),
                       .endRotation = draw(settings.endRotation),
                       .color = settings.color,
                       .endColor = settings.endColor});
}

void Particles::advance(double seconds) {
    for (Particle& one : flying_) {
        one.age += seconds;
        one.speed.x += settings.gravityX.value * seconds;
        one.speed.y += settings.gravityY.value * seconds;
        one.place.x += one.speed.x * seconds;
        one.place.y += one.speed.y * seconds;
    }
    // Removed before anything new is added, which frees room under the count and keeps the share
    // of life below 1 for drawing.
    std::erase_if(flying_, [](const Particle& one) { return one.age >= one.life; });

    const double most = settings.count.value;
    // Without a rate, the count is spread over one life: 100 particles that live 2 s come at 50 a
    // second, which keeps about that many in the air.
    const double rate =
        settings.rate.value > 0 ? settings.rate.value : most / std::max(0.01, settings.life.value);
    // Fractions carry over. At 50 a second, a frame of 1/60 s adds 0.83, so the first brings none
    // and the second one. The cap stops a long frame from piling up more than the count, and a
    // full cloud uses up what is due without adding.
    for (due_ = coming_ ? std::min(most, due_ + rate * seconds) : 0; due_ >= 1; --due_)
        if (static_cast<double>(flying_.size()) + 1 <= most) add();
    if (!coming_ && flying_.empty()) running_->end();
    setBlend(settings.blend);
}

void Particles::draw(Painter& painter) const {
    // Size means width, and the height follows the texture's proportions.
    const double shape = texture_ ? texture_.height() / texture_.width() : 1;
    for (const Particle& one : flying_) {
        const double share = one.age / one.life;
        const double half = std::max(0.0, between(one.size, one.endSize, share)) / 2;
        const double turn = between(one.rotation, one.endRotation, share) * radians;
        const Point across{half * std::cos(turn), half * std::sin(turn)};
        // Half the width, turned by a quarter and stretched. Size 20 without a turn and a texture
        // twice as high as wide give across (10, 0) and down (0, 20), so 20 by 40.
        const Point down{-across.y * shape, across.x * shape};
        const std::uint32_t rgb = mixed(one.color.rgb, one.endColor.rgb, share);
        const double alpha = between(one.color.alpha, one.endColor.alpha, share);
        // Takes -1 or 1 for each direction from the middle, which also gives the texture shares 0
        // and 1.
        const auto corner = [&](double x, double y) {
            return Corner{{one.place.x + x * across.x + y * down.x, one.place.y + x * across.y + y * down.y},
                          {(x + 1) / 2, (y + 1) / 2},
                          rgb,
                          alpha};
        };
        painter.draw(texture_, {corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1)});
    }
}

} // namespace platform

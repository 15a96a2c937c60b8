#pragma once

#include "platform/display/DisplayObject.h"

#include <concepts>
#include <optional>
#include <ranges>

namespace platform {

/// Where a property goes: to a value, or on by() an amount.
struct Aim {
    constexpr Aim() = default;
    template <class N>
    requires std::is_arithmetic_v<N>
    constexpr Aim(N value) : value(static_cast<double>(value)), kind(To) {}

    double value = 0;
    enum Kind : unsigned char { None, To, By } kind = None;
};

constexpr Aim by(double change) {
    Aim aim(change);
    aim.kind = Aim::By;
    return aim;
}

/// The same for two properties that go together; one value counts for both.
struct Aims {
    constexpr Aims() = default;
    constexpr Aims(Aim both) : x(both), y(both) {}
    template <class N>
    requires std::is_arithmetic_v<N>
    constexpr Aims(N both) : Aims(Aim(both)) {}
    constexpr Aims(Aim x, Aim y) : x(x), y(y) {}
    Aim x, y;
};

/// What a step changes, named in this order: {.x = 40, .alpha = 0}, {.y = by(-12), .size = {120, 80}}.
struct Look {
    /// Position and size at once.
    std::optional<Rect> place = {};
    Aim x = {}, y = {};
    Aims size = {};
    Aim width = {}, height = {};
    Aims scale = {};
    Aim scaleX = {}, scaleY = {};
    /// Degrees, clockwise. The way begins between -180 and 180, so 360 is a full turn from rest.
    Aim rotation = {};
    Aim skewX = {}, skewY = {};
    Aim alpha = {};
    /// Red, green and blue go each their own way.
    Aim tint = {};
    /// Changes at the end of the step.
    Aim visible = {};
    /// The frame of a FrameClip.
    Aim frame = {};
};

/// The objects that a step changes: one, {one, another}, or a list of them.
class Targets {
public:
    Targets(DisplayObject* one) : objects_{one} {}
    Targets(DisplayObject& one) : objects_{&one} {}
    template <std::derived_from<DisplayObject> T> Targets(const std::shared_ptr<T>& one)
        : objects_{one.get()} {}
    Targets(std::initializer_list<Targets> some) {
        for (const auto& each : some)
            objects_.insert(objects_.end(), each.objects_.begin(), each.objects_.end());
    }
    template <std::ranges::input_range R> Targets(const R& list) {
        for (const auto& each : list) objects_.push_back(&*each);
    }

    auto begin() const { return objects_.begin(); }
    auto end() const { return objects_.end(); }

private:
    std::vector<DisplayObject*> objects_;
};

} // namespace platform

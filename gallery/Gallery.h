#pragma once

#include "platform/display/Stage.h"

#include <span>

namespace gallery {

/// A stage filled with something to look at and try alone: a widget, a screen, a piece of art.
struct Scene {
    std::string_view name;
    void (*fill)(platform::Stage& stage);
};

std::span<const Scene> scenes();

/// Fills the stage with a scene. Throws std::runtime_error, with the names there are, if there is none of
/// that name.
void open(std::string_view name, platform::Stage& stage);

} // namespace gallery

#pragma once

#include "platform/display/Stage.h"
#include "platform/display/TextureAtlas.h"

#include <filesystem>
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

/// Where the build puts what it makes: "app" came with the program, "content" is the content server's.
std::filesystem::path buildFolder();
/// An atlas of the game's art, by its file without an ending: atlas("common/highRes/startup_likeAtlas").
platform::TextureAtlas atlas(const std::string& name);
/// Makes a font of the game's art known by its id: "gotham-black".
void useFont(const std::string& id);

} // namespace gallery

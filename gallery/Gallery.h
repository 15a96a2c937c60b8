#pragma once

#include "platform/display/Stage.h"
#include "platform/display/TextureAtlas.h"

#include <filesystem>

namespace gallery {

/// A stage filled with something to look at and try alone: a widget, a screen, a piece of art. It makes
/// itself known, in any file of this folder: `const Scene helloScene{"hello", hello};`
struct Scene {
    using Fill = std::function<void(platform::Stage& stage)>;
    Scene(std::string name, Fill fill);
};

/// All of them, by name.
const std::map<std::string, Scene::Fill, std::less<>>& scenes();

/// Fills the stage with a scene. Throws std::runtime_error, with the names there are, if there is none of
/// that name.
void open(std::string_view name, platform::Stage& stage);

/// Where the build puts what it makes: "app" came with the program, "content" is the content server's.
std::filesystem::path buildFolder();
/// Where the assets lie in "content".
std::string contentAssets();
/// Where a file of the art lies, in either of them. Throws std::runtime_error if it is missing.
std::string artFile(const std::string& name);
/// An atlas of the game's art, by its file without an ending: atlas("common/highRes/startup_likeAtlas").
/// Throws std::runtime_error if there is no such file.
platform::TextureAtlas atlas(const std::string& name);
/// Makes a font of the game's art known by its id: "gotham-black".
void useFont(const std::string& id);

} // namespace gallery

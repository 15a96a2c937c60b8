/*
 * Keeps the list of named scenes and finds the art they show. Scene objects enter themselves in
 * one shared map as they are constructed, and open looks a name up there and runs its function on
 * the stage. Paths start from where the running program lies, so the working directory doesn't
 * matter.
 */
#include "gallery/Gallery.h"

#include "platform/text/Font.h"
#include "src/shared/Build.h"

#include <fstream>
#include <stdexcept>

namespace gallery {

namespace {
auto& known() {
    // A static inside the function is made at its first use, so scenes defined in other files can
    // register before main, whatever the order of initialization.
    static std::map<std::string, Scene::Fill, std::less<>> all;
    return all;
}
} // namespace

std::string artFile(const std::string& name) {
    // The program's own assets win if both folders have the file.
    for (const auto& folder : {buildFolder() / "app/assets", buildFolder() / "content" / contentAssets()})
        if (exists(folder / name)) return folder / name;
    throw std::runtime_error("The art has no file " + name);
}

Scene::Scene(std::string name, Fill fill) {
    if (!known().emplace(name, std::move(fill)).second)
        throw std::logic_error("two scenes are called " + name);
}

const std::map<std::string, Scene::Fill, std::less<>>& scenes() { return known(); }

void open(std::string_view name, platform::Stage& stage) {
    if (const auto scene = scenes().find(name); scene != scenes().end()) return scene->second(stage);
    std::string names;
    for (const auto& [other, fill] : scenes()) names.append(" ").append(other);
    throw std::runtime_error("The gallery has no " + std::string(name) + ", but:" + names);
}

std::filesystem::path buildFolder() {
    // The program must lie one folder below the build folder: /b/bin/gallery gives /b.
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
}

std::string contentAssets() { return "zq/mobile/assets/" + std::string(bingo::Build::VERSION) + "/"; }

platform::TextureAtlas atlas(const std::string& name) {
    // artFile throws if the .xml is missing; then the ending is cut off again, so load gets the
    // bare path.
    return platform::TextureAtlas::load(std::filesystem::path(artFile(name + ".xml")).replace_extension());
}

void useFont(const std::string& id) {
    const std::string file = "common/highRes/" + id;
    std::ifstream text(artFile(file + ".fnt"));
    platform::Fonts::add(id, platform::readBitmapFont(platform::Picture::load(artFile(file + ".png")),
                                                      std::string(std::istreambuf_iterator(text), {}), file));
}

} // namespace gallery

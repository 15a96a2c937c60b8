#include "gallery/Gallery.h"

#include "platform/files/Folders.h"
#include "platform/text/Font.h"

#include <filesystem>
#include <stdexcept>

namespace gallery {

void alert(platform::Stage& stage);
void busy(platform::Stage& stage);
void curtain(platform::Stage& stage);
void everything(platform::Stage& stage);
void login(platform::Stage& stage);
void popup(platform::Stage& stage);
void widgets(platform::Stage& stage);

std::span<const Scene> scenes() {
    // clang-format off
    static constexpr Scene all[] = {
        {"alert", alert},
        {"busy", busy},
        {"curtain", curtain},
        {"everything", everything},
        {"login", login},
        {"popup", popup},
        {"widgets", widgets},
    };
    // clang-format on
    return all;
}

void open(std::string_view name, platform::Stage& stage) {
    std::string names;
    for (const Scene& scene : scenes()) {
        if (scene.name == name) return scene.fill(stage);
        names.append(" ").append(scene.name);
    }
    throw std::runtime_error("The gallery has no " + std::string(name) + ", but:" + names);
}

std::filesystem::path buildFolder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
}

namespace {
const platform::Folder& art() {
    static const platform::Folder folder(buildFolder() / "app/assets");
    return folder;
}
} // namespace

platform::TextureAtlas atlas(const std::string& name) {
    return platform::TextureAtlas::load(art().path(name));
}

void useFont(const std::string& id) {
    const std::string file = "common/highRes/" + id;
    platform::Fonts::add(id, platform::readBitmapFont(platform::Picture::load(art().path(file + ".png")),
                                                      art().read(file + ".fnt").value_or(""), file));
}

} // namespace gallery

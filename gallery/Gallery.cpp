#include "gallery/Gallery.h"

#include <stdexcept>

namespace gallery {

void everything(platform::Stage& stage);

std::span<const Scene> scenes() {
    static constexpr Scene all[] = {
        {"everything", everything},
    };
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

} // namespace gallery

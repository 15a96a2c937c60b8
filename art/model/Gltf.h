#pragma once

#include "art/model/Solids.h"

#include <filesystem>
#include <map>

namespace art {

enum class Finish {
    matt,
    satin,
    polished,
    shining, // by its own light
    glass,   // the same, and what is behind shows through
};

// A node of a model. With a view angle it is a camera, which looks away from the viewer unless it is turned.
struct Thing {
    struct Part {
        Solid solid;
        Finish finish;
        std::string picture = {};
    };
    std::string name;
    mat4 placing{1};
    std::vector<Part> parts = {};
    std::vector<Thing> children = {};
    float viewAngle = 0, aspect = 1;
};

// Writes a binary glTF file with the pictures that the things name. In it the viewer stands at -z.
void writeGltf(const std::vector<Thing>& things, const std::map<std::string, Canvas>& pictures,
               const std::filesystem::path& file);

} // namespace art

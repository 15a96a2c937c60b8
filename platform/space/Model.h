#pragma once

#include "platform/space/Node.h"

namespace platform {

/// The scene of a binary glTF file: nodes, cameras, triangles, and materials with their pictures. It touches
/// nothing else, so a worker may read it.
struct Model {
    static Model read(std::string_view file);

    /// None if the file can't be read.
    std::shared_ptr<Node> root;
    std::string error;
};

} // namespace platform

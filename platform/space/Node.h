#pragma once

#include "platform/display/Texture.h"

#include <array>
#include <optional>

namespace platform {

/// How a surface looks: its colour times its texture times the colours of its corners. With a texture,
/// a triangle takes the colour of its last corner.
struct Material {
    Texture texture = {};
    std::uint32_t color = 0xFFFFFF;
    double alpha = 1;
    /// What lies behind shows through. Such surfaces are drawn last, those of the farthest node first.
    bool blended = false;
    /// Shaded by a lamp above the viewer, in which a polished surface (0 to 1) gleams.
    bool lit = false;
    double polish = 0;
};

/// Triangles, whose fronts go round against the clock.
struct Triangles {
    struct Vertex {
        std::array<float, 3> place{}, normal{0, 0, 1};
        std::array<float, 2> texture{};
        std::array<float, 4> color{1, 1, 1, 1};
    };
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    /// Two corners of the box round them.
    std::array<float, 3> least{}, most{};
    /// What the graphics card holds of them.
    mutable std::shared_ptr<void> card;
};

/// Something in space: a mesh, a camera, or a container of others. The axes are right-handed, with y up.
struct Node {
    struct Surface {
        std::shared_ptr<const Triangles> triangles;
        Material material;
    };
    /// A camera looks along its -z. It shows at least a picture of these proportions.
    struct Lens {
        double heightAngle = 0.7, aspect = 1; // radians, and width by height
    };

    std::string name;
    bool visible = true;
    /// In its parent.
    double x = 0, y = 0, z = 0;
    /// Degrees about its own axes, after it has been given its attitude.
    double rotationX = 0, rotationZ = 0;
    std::array<float, 4> attitude{0, 0, 0, 1}; // a quaternion: x, y, z, w
    std::array<float, 3> scale{1, 1, 1};

    std::vector<Surface> surfaces;
    std::optional<Lens> lens;
    std::vector<std::shared_ptr<Node>> children;

    /// The last node of that name in here, however deep, or none.
    Node* find(std::string_view wanted) const;
    /// For all its surfaces.
    void setMaterial(const Material& material);
};

} // namespace platform

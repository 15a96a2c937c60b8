#pragma once

#include "platform/space/Node.h"

#include <glm/mat4x4.hpp>

namespace platform {

class Renderer;

/// What a camera sees of a scene at one moment. It is the inside of View, and nobody else needs it.
class Sight {
public:
    /// The area is on the stage.
    Sight(const Node& scene, const Node& camera, const Rect& area, double near, double far);

    /// Into the frame that the renderer has begun.
    void draw(Renderer& renderer, double stageHeight) const;
    /// The nearest surface of a node that lies at a point of the stage, or none.
    const Node::Surface* pick(const Node& node, Point point) const;
    /// A part of the stage that holds a node's own surfaces; empty if it is hidden.
    Rect cover(const Node& node) const;

private:
    struct Placed {
        const Node* node;
        glm::mat4 matrix; // into the camera's space
    };
    void gather(const Node& node, const glm::mat4& around);
    const Placed* placeOf(const Node& node) const;

    const Rect area_;
    std::vector<Placed> shown_;
    glm::mat4 projection_;
};

} // namespace platform

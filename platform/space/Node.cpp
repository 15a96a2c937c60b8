/*
 * Searches a tree of nodes by name and changes the material of one node.
 */
#include "platform/space/Node.h"

#include <ranges>

namespace platform {

Node* Node::find(std::string_view wanted) const {
    // A child is tested before what it holds, so it wins.
    for (const auto& child : children | std::views::reverse) {
        if (child->name == wanted) return child.get();
        if (Node* found = child->find(wanted)) return found;
    }
    return nullptr;
}

void Node::setMaterial(const Material& material) {
    for (Surface& surface : surfaces) surface.material = material;
}

} // namespace platform

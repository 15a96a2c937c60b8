/*
 * Collects textured pieces, finds the rectangle around them and hands them to the Painter in the
 * order in which they were added, so later ones come after earlier ones.
 */
#include "platform/display/Mesh.h"

#include "platform/display/Painter.h"

#include <algorithm>

namespace platform {

void Mesh::clear() {
    pieces_.clear();
    changed();
}

void Mesh::add(const Texture& texture, const std::array<Corner, 4>& corners) {
    pieces_.push_back({texture, corners});
    changed();
}

void Mesh::add(const Texture& texture, const Rect& place, std::uint32_t rgb, double alpha) {
    // Place and texture share go round together, clockwise from the top left. Both must keep the
    // same order, or the picture would be twisted.
    add(texture, {{{{place.x, place.y}, {0, 0}, rgb, alpha},
                   {{place.right(), place.y}, {1, 0}, rgb, alpha},
                   {{place.right(), place.bottom()}, {1, 1}, rgb, alpha},
                   {{place.x, place.bottom()}, {0, 1}, rgb, alpha}}});
}

Rect Mesh::naturalBounds() const {
    if (pieces_.empty()) return {};
    // The search starts at a real corner, not at 0, so that a mesh from 50 to 60 is 10 wide and
    // doesn't reach back to the origin.
    const Point first = pieces_[0].corners[0].place;
    double left = first.x, top = first.y, right = first.x, bottom = first.y;
    for (const Piece& piece : pieces_) {
        for (const Corner& corner : piece.corners) {
            left = std::min(left, corner.place.x);
            right = std::max(right, corner.place.x);
            top = std::min(top, corner.place.y);
            bottom = std::max(bottom, corner.place.y);
        }
    }
    return {left, top, right - left, bottom - top};
}

void Mesh::draw(Painter& painter) const {
    for (const Piece& piece : pieces_) painter.draw(piece.texture, piece.corners);
}

} // namespace platform

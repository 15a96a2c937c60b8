#pragma once

#include "platform/display/DisplayObject.h"
#include "platform/display/Texture.h"

#include <array>
#include <vector>

namespace platform {

/// Many textured rectangles as one object, for texts, patterns and effects that would be wasteful as images.
class Mesh : public DisplayObject {
public:
    void clear();
    /// Corners go round.
    void add(const Texture& texture, const std::array<Corner, 4>& corners);
    void add(const Texture& texture, const Rect& place, std::uint32_t rgb = 0xFFFFFF, double alpha = 1);

    Rect naturalBounds() const override;
    void draw(Painter& painter) const override;

private:
    struct Piece {
        Texture texture;
        std::array<Corner, 4> corners;
    };
    std::vector<Piece> pieces_;
};

} // namespace platform

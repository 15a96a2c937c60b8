#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"

#include <array>

namespace platform {

/// A picture that is the same on both sides, from its left half.
std::shared_ptr<Container> mirrored(const Texture& half);

/// A picture that is the same on all four sides, from its top left quarter. Each quarter is drawn that size,
/// and the origin is the centre.
std::shared_ptr<Container> fourParts(const Texture& quarter, double width, double height);

/// One texture again and again, in rows.
class Tiles final : public Container {
public:
    explicit Tiles(Texture texture, int across = 1, int down = 1);

    double tileWidth() const { return tileWidth_; }
    double tileHeight() const { return tileHeight_; }
    void setTileSize(double width, double height);

private:
    void build();

    Texture texture_;
    int across_, down_;
    double tileWidth_, tileHeight_;
};

/// A frame of four corners, mirrored from the top left one, and four edges of tiles that lie with their top
/// outwards. A last tile that doesn't fit runs into the next corner.
std::shared_ptr<Container> border(double width, double height, const Texture& corner, const Texture& edge,
                                  double cornerWidth, double cornerHeight, double tileWidth,
                                  double tileHeight);

/// A picture whose corners keep their size while its edges and middle stretch. The middle is given in pixels
/// of the texture.
class NineSlice final : public DisplayObject {
public:
    NineSlice(Texture texture, const Rect& middle);

    void setWidth(double width) override;
    void setHeight(double height) override;

    std::string_view name() const override;
    Rect naturalBounds() const override { return {0, 0, width_, height_}; }
    void draw(Painter& painter) const override;

private:
    Texture texture_;
    Rect middle_;
    /// Rows of corners, edges and the middle, each cut out so that none takes in a neighbour's pixels.
    std::array<Texture, 9> parts_;
    double width_, height_;
};

} // namespace platform

#pragma once

#include "platform/display/DisplayObject.h"
#include "platform/display/Texture.h"

#include <array>

namespace platform {

/// A rectangle of one colour.
class Quad final : public DisplayObject {
public:
    Quad(double width, double height, std::uint32_t rgb);

    Rect naturalBounds() const override { return {0, 0, width_, height_}; }
    void draw(Painter& painter) const override;

private:
    double width_, height_;
};

/// Shows a texture. Its natural size is that of its first texture, and another one is drawn at the same size.
class Image : public DisplayObject {
public:
    Image() = default;
    explicit Image(Texture texture);

    const Texture& texture() const { return texture_; }
    void setTexture(Texture texture);
    /// Takes over the natural size of the texture it shows.
    void fitTexture();

    /// Off, enlarged pixels keep their edges.
    void setSmoothing(bool smoothing);

    /// Which point of the texture lies at each corner, as shares of its size. Corners go from the top left
    /// clockwise.
    void setCorners(const std::array<Point, 4>& corners);
    const std::array<Point, 4>& corners() const;

    std::string_view name() const override;
    Rect naturalBounds() const override { return {0, 0, width_, height_}; }
    void draw(Painter& painter) const override;

private:
    Texture texture_;
    double width_ = 0, height_ = 0;
    bool smoothing_ = true;
    /// Few have any of their own.
    std::unique_ptr<const std::array<Point, 4>> corners_;
};

} // namespace platform

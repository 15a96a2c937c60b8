/*
 * Gives a plain rectangle and a textured one their size and hands them to the Painter, calling
 * changed() when something about the picture is set.
 */
#include "platform/display/Image.h"

#include "platform/display/Painter.h"

namespace platform {

Quad::Quad(double width, double height, std::uint32_t rgb) : width_(width), height_(height) { setTint(rgb); }

// The white texture takes on the colour that the constructor set as tint, since the Painter
// multiplies the two.
void Quad::draw(Painter& painter) const { painter.draw(Texture::white(), naturalBounds()); }

Image::Image(Texture texture) { setTexture(std::move(texture)); }

void Image::setTexture(Texture texture) {
    // A width or height of 0 means that no texture has given a size yet, so this one does.
    const bool first = width_ == 0 || height_ == 0;
    texture_ = std::move(texture);
    if (first) fitTexture();
    changed();
}

void Image::fitTexture() {
    width_ = texture_.width();
    height_ = texture_.height();
    changed();
}

void Image::setSmoothing(bool smoothing) {
    smoothing_ = smoothing;
    changed();
}

void Image::setCorners(const std::array<Point, 4>& corners) {
    corners_ = std::make_unique<std::array<Point, 4>>(corners);
    changed();
}

const std::array<Point, 4>& Image::corners() const {
    static constexpr std::array<Point, 4> upright{{{0, 0}, {1, 0}, {1, 1}, {0, 1}}};
    // Without own corners, draw() passes null and the Painter uses the whole texture upright,
    // which is what these values say.
    return corners_ ? *corners_ : upright;
}

std::string_view Image::name() const {
    const std::string_view own = DisplayObject::name();
    return own.empty() ? texture_.name() : own;
}

void Image::draw(Painter& painter) const {
    painter.draw(texture_, naturalBounds(), corners_.get(), smoothing_);
}

} // namespace platform

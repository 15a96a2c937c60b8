/*
 * Draws objects with the processor into the surface behind a texture. The painter turns an object
 * into pieces, each becomes a stroke bounded by the surface, and the raster lays them over what is
 * already there.
 */
#include "platform/display/RenderTexture.h"

#include "platform/display/Raster.h"

namespace platform {

RenderTexture::RenderTexture(int width, int height) {
    const Rect all{0, 0, static_cast<double>(width), static_cast<double>(height)};
    texture_ = Texture({std::make_shared<Surface>(width, height), all, all.width, all.height, all, {}});
}

void RenderTexture::draw(const DisplayObject& object) const {
    Surface& own = *texture_.part_->surface;
    Drawing drawing;
    Painter(drawing, texture_.part_->region).draw(object);
    // Comes before the strokes are made, as these hold until their surface changes.
    std::uint8_t* pixels = own.change(0, own.height);
    std::vector<Stroke> strokes;
    drawing.forEach([&](const Drawing::Piece& piece, const std::shared_ptr<Surface>& surface) {
        strokes.push_back({piece, *surface, {0, 0, own.width, own.height}});
    });
    Raster{pixels, own.width * 4}.draw(strokes);
}

void RenderTexture::clear() const {
    Surface& own = *texture_.part_->surface;
    std::fill_n(own.change(0, own.height), own.width * own.height * 4, std::uint8_t{0});
}

} // namespace platform

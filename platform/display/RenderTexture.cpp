#include "platform/display/RenderTexture.h"

#include "platform/display/Raster.h"
#include "platform/display/Surface.h"

namespace platform {

RenderTexture::RenderTexture(int width, int height) {
    const Rect all{0, 0, static_cast<double>(width), static_cast<double>(height)};
    texture_ = Texture({std::make_shared<Surface>(width, height), all, all.width, all.height, all, {}});
}

void RenderTexture::draw(const DisplayObject& object) const {
    Surface& own = *texture_.part_->surface;
    Drawing drawing;
    Painter(drawing, texture_.part_->region).draw(object);
    const Raster raster{own.change(0, own.height), own.width * 4};
    drawing.forEach([&](const Drawing::Piece& piece, const std::shared_ptr<Surface>& surface) {
        raster.draw(piece, *surface, {0, 0, own.width, own.height});
    });
}

void RenderTexture::clear() const {
    Surface& own = *texture_.part_->surface;
    std::fill_n(own.change(0, own.height), own.width * own.height * 4, std::uint8_t{0});
}

} // namespace platform

#include "platform/display/RenderTexture.h"

#include "platform/display/Surface.h"

namespace platform {

RenderTexture::RenderTexture(int width, int height) {
    const Rect all{0, 0, static_cast<double>(width), static_cast<double>(height)};
    texture_ = Texture({std::make_shared<Surface>(width, height), all, all.width, all.height, all, {}});
}

void RenderTexture::draw(const DisplayObject& object) const {
    Painter(texture_.part_->surface->drawings.emplace_back(), texture_.part_->region).draw(object);
    texture_.part_->surface->changed();
}

void RenderTexture::clear() const {
    // A drawing without anything wipes out what is there.
    texture_.part_->surface->drawings.assign(1, {});
    texture_.part_->surface->changed();
}

} // namespace platform

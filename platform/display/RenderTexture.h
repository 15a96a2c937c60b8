#pragma once

#include "platform/display/DisplayObject.h"
#include "platform/display/Texture.h"

namespace platform {

/// A texture that objects are drawn into. What was drawn stays, also when the object changes or goes.
class RenderTexture {
public:
    RenderTexture(int width, int height);

    const Texture& texture() const { return texture_; }
    /// Adds an object as it looks now, in its place, as if the texture were its parent.
    void draw(const DisplayObject& object) const;
    void clear() const;

private:
    Texture texture_;
};

} // namespace platform

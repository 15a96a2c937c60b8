#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextureAtlas.h"

namespace bingo {

/// A picture that waits unseen around a point until a motion shows it. It takes no touches.
std::shared_ptr<platform::Image> addEffect(platform::Container& to, const platform::Texture& texture,
                                           const platform::Point& centre = {});

/// Lets an atlas's "glow" and "explosion" flare up around a point. They are gone half a second later.
void burst(platform::Container& in, const platform::TextureAtlas& atlas, const platform::Point& centre);

} // namespace bingo

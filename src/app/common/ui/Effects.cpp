/*
 * Makes pictures that start transparent and deaf to touches, and plays a short flare from two of
 * them. burst() puts both in a container of their own, so that removing it at the end takes them
 * away together.
 */
#include "src/app/common/ui/Effects.h"

#include "platform/motion/Timeline.h"

namespace bingo {

using namespace platform;

std::shared_ptr<Image> addEffect(Container& to, const Texture& texture, const Point& centre) {
    const auto image = to.add<Image>(texture);
    // With the pivot in the middle, a change of size spreads evenly around the point.
    image->alignPivot(0.5, 0.5);
    image->setPosition(centre.x, centre.y);
    image->setAlpha(0);
    image->setTouchable(false);
    return image;
}

void burst(Container& in, const TextureAtlas& atlas, const Point& centre) {
    const auto flare = in.add<Container>();
    const auto glow = addEffect(*flare, atlas["glow"], centre),
               explosion = addEffect(*flare, atlas["explosion"], centre);
    // clang-format off
    Timeline(flare.get())
        .at(0).fromTo(glow, 0.2, {.size = 0}, {.size = 400, .alpha = 1}, cubicIn)
              .fromTo(explosion, 0.2, {.size = 0}, {.size = 370, .alpha = 1}, cubicIn)
        .at(0.2).to(glow, 0.3, {.alpha = 0}).to(explosion, 0.1, {.size = 400})
        .at(0.3).to(explosion, 0.1, {.alpha = 0})
        .then(&Container::removeFromParent).play();
    // clang-format on
}

} // namespace bingo

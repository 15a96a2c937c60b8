/*
 * Builds a symmetrical picture from its quarter, which gets half the part's width and height: 100
 * by 50 for a whole of 200 by 100.
 */
#include "src/app/common/ui/Figure.h"

#include "platform/display/Patterns.h"

namespace bingo {

std::shared_ptr<platform::Container> Figure::addFourParts(const Part& part) {
    const platform::Rect& place = part.onPhone;
    auto whole = add(platform::fourParts(textureAtlas[part.picture], place.width / 2, place.height / 2));
    whole->setName(std::string(part.picture));
    whole->setPosition(place.x, place.y);
    whole->setAlpha(part.transparent ? 0 : 1);
    whole->setTouchable(false);
    return whole;
}

} // namespace bingo

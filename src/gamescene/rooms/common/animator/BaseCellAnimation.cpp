/*
 * Puts a reusable figure on a cell and runs its timeline once. play() makes the figure a child of
 * the cell, which is also what isPlaying() tests, and starts rows. A subclass constructor fills
 * rows through the helpers here and calls finish() last, because that reads the length reached so
 * far to place onComplete(). Leaving the cell there makes the figure free for its next play.
 */
#include "src/gamescene/rooms/common/animator/BaseCellAnimation.h"

namespace bingo {

using namespace platform;

BaseCellAnimation::BaseCellAnimation(const TextureAtlas& atlas) : Figure(atlas) {
    setPosition(CENTRED_CELL.x, CENTRED_CELL.y);
    setTouchable(false);
}

void BaseCellAnimation::play(BaseCardCell& cell) {
    cell.add(std::static_pointer_cast<DisplayObject>(shared_from_this()));
    rows.play();
}

void BaseCellAnimation::finish() { callAt(rows.length(), &BaseCellAnimation::onComplete); }

std::shared_ptr<Image> BaseCellAnimation::addEffect(std::string_view picture) {
    const Texture texture = textureAtlas[picture];
    return addPart(
        {picture, Rect{0, 0, texture.width(), texture.height()}, Pivot::CENTRE, Part::TRANSPARENT});
}

std::shared_ptr<Figure> BaseCellAnimation::addIcon(std::string_view picture, Point size) {
    auto icon = add<Figure>(textureAtlas);
    icon->addPart({picture, Rect{0, 0, size.x, size.y}, Pivot::CENTRE});
    icon->setAlpha(0);
    return icon;
}

std::shared_ptr<Image> BaseCellAnimation::imageForCell(std::string_view picture, Point size) const {
    return imageOf({picture, Rect{CENTRED_CELL.x, CENTRED_CELL.y, size.x, size.y}, Pivot::CENTRE});
}

void BaseCellAnimation::bounce(double start, const Targets& what, int passes) {
    rows.at(start).add(Timeline().to(what, 0.1, {.y = by(-8)}).alternate(passes));
}

// With a beat of 0.1 the pictures grow between 0.2 and 0.3, then shrink and fade until 0.7.
void BaseCellAnimation::flare(const Targets& ringAndSparks, double beat) {
    rows.at(2 * beat).fromTo(ringAndSparks, beat, {.scale = 0.12, .alpha = 1}, {.scale = 1.5});
    rows.at(3 * beat).to(ringAndSparks, 4 * beat, {.scale = 0.01, .alpha = 0});
}

} // namespace bingo

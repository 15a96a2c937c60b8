/*
 * Stretches a body between two caps, and is never shorter than both caps together.
 */
#include "src/app/common/ui/Scroller.h"

namespace bingo {

using platform::Image;

ScrollBar::ScrollBar(const platform::Texture& body, const platform::Texture& cap)
    : middle_(add<Image>(body)), top_(add<Image>(cap)), bottom_(add<Image>(cap)) {
    middle_->setY(top_->height());
    // Turned over, the cap reaches upwards from its y, so setHeight() puts it at the full height.
    bottom_->setScaleY(-1);
    setHeight(middle_->height() + 2 * top_->height());
}

void ScrollBar::setHeight(double height) {
    const double all = std::max(boxSize(height, scaleY()), 2 * top_->height());
    middle_->setHeight(all - 2 * top_->height());
    bottom_->setY(all);
}

} // namespace bingo

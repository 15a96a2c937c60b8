/*
 * Keeps the overlay apart from the stage's own children, asks it first for touches and draws it
 * last, so what lies on top also takes the touch.
 */
#include "platform/display/Stage.h"

#include "platform/display/Painter.h"

namespace platform {

Stage::Stage(double width, double height, double dpi)
    : width_(width), height_(height), dpi_(dpi), overlay_(make<Container>()) {
    overlay_->parent_ = this;
}

// The overlay is shared and may outlive the stage, so it must not keep pointing at it.
Stage::~Stage() { overlay_->parent_ = nullptr; }

void Stage::setColor(std::uint32_t rgb) {
    color_ = rgb;
    changed();
}

DisplayObject* Stage::hit(Point point) {
    if (DisplayObject* above = overlay_->hitFromOutside(point)) return above;
    return visible() && touchable() ? Container::hit(point) : nullptr;
}

void Stage::draw(Painter& painter) const {
    Container::draw(painter);
    painter.draw(*overlay_);
}

void Stage::handFrameTo(FrameView view) {
    frameView_ = std::move(view);
    changed();
}

} // namespace platform

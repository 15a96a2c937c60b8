#include "platform/controls/Button.h"

#include "platform/display/Painter.h"

namespace platform {

namespace {

constexpr double PRESSED_SCALE = 0.94;

} // namespace

class Button::Look final : public DisplayObject {
public:
    explicit Look(const Button& button) : button_(button) {}
    Rect naturalBounds() const override { return button_.naturalBounds(); }
    void draw(Painter& painter) const override { button_.Container::draw(painter); }

private:
    const Button& button_;
};

Button::Button(Texture up, Texture down) : look_(std::make_unique<Look>(*this)) {
    if (up) setTextures(std::move(up), std::move(down));
    on(events(), Touch::TYPE, &Button::touched);
    // A tap on a button is meant for nothing around it.
    on(events(), Tap::TYPE, [] {});
}

Button::~Button() = default;

void Button::setTextures(Texture up, Texture down) {
    up_ = std::move(up);
    down_ = std::move(down);
    if (!picture_) picture_ = add(make<Image>(up_), 0);
    press(pressed_);
}

void Button::setEnabled(bool enabled) {
    enabled_ = enabled;
    look_->setAlpha(enabled ? 1 : 0.5);
    if (!enabled) press(false);
}

void Button::press(bool pressed) {
    pressed_ = pressed;
    if (picture_) picture_->setTexture(pressed && down_ ? down_ : up_);
    const auto [x, y] = naturalBounds().center();
    look_->setPivot(x, y);
    look_->setPosition(x, y);
    look_->setScale(pressed && !down_ ? PRESSED_SCALE : 1);
}

void Button::touched(const Touch& touch) {
    const bool mine = touch.id == finger_;
    // A touch whose target is removed is lost; then the same finger comes anew.
    if (touch.phase == Touch::Began) {
        if (!enabled_ || spent_ || (finger_ != 0 && !mine)) return;
        finger_ = touch.id;
        press(true);
    } else if (mine && touch.phase == Touch::Moved) {
        press(enabled_ && touch.holds(*this));
    } else if (mine) {
        finger_ = 0;
        bool meant = pressed_ && touch.phase == Touch::Ended;
        // Another finger may have locked or hidden its screen meanwhile.
        for (const DisplayObject* around = this; around; around = around->parent())
            meant &= around->visible() && around->touchable();
        press(false);
        if (!meant) return;
        spent_ = once_;
        bubble(Event(TRIGGERED));
    }
}

DisplayObject* Button::hit(Point point) {
    if (DisplayObject* inside = Container::hit(point)) return inside;
    return DisplayObject::hit(point);
}

void Button::draw(Painter& painter) const { painter.draw(*look_); }

} // namespace platform

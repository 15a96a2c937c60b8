#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/touch/Touch.h"

namespace platform {

/// Something to press. What is added to it, a label or an icon, lies above its picture and moves with it:
/// `on(play->events(), Button::TRIGGERED, &Skin::play);`
class Button : public Container {
public:
    /// A finger that went down on the button went up on it. It bubbles.
    static constexpr EventType<Event> TRIGGERED{"triggered"};

    /// Without a picture for it, a pressed button looks a little smaller.
    explicit Button(Texture up = {}, Texture down = {});
    ~Button() override;

    void setTextures(Texture up, Texture down = {});

    /// A disabled button is pale and does nothing.
    void setEnabled(bool enabled);
    /// From now on only the next press counts, until this is said again. The button looks as ever.
    void setOnce() { once_ = true, spent_ = false; }
    bool pressed() const { return pressed_; }

    DisplayObject* hit(Point point) override;
    void draw(Painter& painter) const override;

private:
    class Look;

    void touched(const Touch& touch);
    void press(bool pressed);

    Texture up_, down_;
    std::shared_ptr<Image> picture_;
    /// What the state does to the button's looks, apart from what its owner does with its size and alpha.
    std::unique_ptr<Look> look_;
    bool enabled_ = true, pressed_ = false, once_ = false, spent_ = false;
    /// The finger that went down on it, or 0.
    int finger_ = 0;
};

} // namespace platform

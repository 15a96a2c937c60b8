#pragma once

#include "platform/controls/ScrollAxis.h"
#include "platform/display/Container.h"
#include "platform/touch/Touch.h"

namespace platform {

/// A window on a row or column of items that a finger drags: `list->items().add<MailRow>(mail)`. A drag taps
/// nothing inside. Its width and height are the window's, and writing them stretches nothing.
class ScrollContainer : public Container {
public:
    enum class Flow { Down, Right };

    ScrollContainer(double width, double height, Flow flow = Flow::Down);

    /// What scrolls. Items stand one after another; the other coordinate is theirs.
    Container& items();
    /// The space between items, before the first and after the last.
    void setGaps(double between, double before = 0, double after = 0);
    /// Places the items anew after their sizes changed. New and removed ones are noticed.
    void arrange();

    /// How far the items are moved; at 0 the first is at its place, at the end the last.
    double position() const;
    double end() const;
    double positionOf(const DisplayObject& item) const;
    /// A position outside of the range is kept until a finger comes.
    void jump(double position);
    /// Does nothing while a finger drags the list.
    void glide(double position, double seconds);
    void setFeel(const ScrollAxis::Feel& feel) { axis_.feel = feel; }

    /// An object at the far edge whose length and place tell which part is seen. Unless it stays, it shows
    /// only while the items move.
    void setBar(std::shared_ptr<DisplayObject> bar, bool stays = false);

    void setWidth(double width) override;
    void setHeight(double height) override;
    Rect naturalBounds() const override { return {0, 0, width_, height_}; }
    DisplayObject* hit(Point point) override;
    void draw(Painter& painter) const override;

private:
    using Container::add; // What scrolls is added to the items.
    class Items;

    void touched(const Touch& touch);
    void rolled(const Wheel& wheel);
    void step(double seconds);
    /// Places the items if that is due.
    void settle() const;
    void show() const;
    void resize();

    double along(Point point) const { return flow_ == Flow::Down ? point.y : point.x; }
    double length() const { return flow_ == Flow::Down ? height_ : width_; }

    double width_, height_;
    const Flow flow_;
    double between_ = 0, before_ = 0, after_ = 0;
    std::shared_ptr<Items> items_;
    mutable ScrollAxis axis_;
    std::shared_ptr<DisplayObject> bar_;
    bool barStays_ = false;

    /// The finger that is on it, or 0.
    int finger_ = 0;
    bool dragged_ = false;
};

} // namespace platform

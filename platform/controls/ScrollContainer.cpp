#include "platform/controls/ScrollContainer.h"

#include "platform/display/Painter.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {
/// How far, in pixels, a finger moves before the items follow it.
constexpr double HOLD = 10;
/// Units a second, below which a touch that stops the items still is a tap.
constexpr double SLOW = 100;
constexpr double WHEEL_NOTCH = 100, BAR_FADE = 0.2;
} // namespace

/// Draws only the items near the window, so that a long list costs no more than a short one.
class ScrollContainer::Items final : public Container {
public:
    struct Span {
        const DisplayObject* item;
        double begin, end;
    };
    std::vector<Span> spans;
    bool due = true;
    double seenFrom = 0, seenTo = 0;

    bool arranged() const {
        return !due
               && std::equal(spans.begin(), spans.end(), children().begin(), children().end(),
                             [](const Span& span, const auto& child) { return span.item == child.get(); });
    }
    void draw(Painter& painter) const override {
        for (const auto& [item, begin, end] : spans)
            if (end > seenFrom && begin < seenTo) painter.draw(*item);
    }
};

ScrollContainer::ScrollContainer(double width, double height, Flow flow)
    : width_(width), height_(height), flow_(flow), items_(add<Items>()) {
    setClip(naturalBounds());
    on(events(), Touch::TYPE, &ScrollContainer::touched);
    on(events(), Wheel::TYPE, &ScrollContainer::rolled);
    keep(Loop::current().onFrame([this](double seconds) { step(seconds); }));
}

Container& ScrollContainer::items() { return *items_; }

void ScrollContainer::setGaps(double between, double before, double after) {
    between_ = between;
    before_ = before;
    after_ = after;
    arrange();
}

void ScrollContainer::arrange() {
    items_->due = true;
    changed();
}

void ScrollContainer::settle() const {
    if (items_->arranged()) return;
    items_->due = false;
    items_->spans.clear();
    double at = before_;
    for (const auto& item : items_->children()) {
        flow_ == Flow::Down ? item->setY(at) : item->setX(at);
        const double size = flow_ == Flow::Down ? item->height() : item->width();
        items_->spans.push_back({item.get(), at, at + size});
        at += size + between_;
    }
    const double all = items_->spans.empty() ? 0 : at - between_ + after_;
    axis_.setEnd(all - length());
    show();
}

double ScrollContainer::position() const {
    settle();
    return axis_.position();
}

double ScrollContainer::end() const {
    settle();
    return axis_.end();
}

double ScrollContainer::positionOf(const DisplayObject& item) const {
    settle();
    for (const auto& span : items_->spans)
        if (span.item == &item) return std::min(span.begin - before_, axis_.end());
    return axis_.position();
}

void ScrollContainer::jump(double position) {
    settle();
    axis_.jump(position);
    show();
}

void ScrollContainer::glide(double position, double seconds) {
    settle();
    if (!dragged_) axis_.glide(position, seconds);
}

void ScrollContainer::setBar(std::shared_ptr<DisplayObject> bar, bool stays) {
    if (bar_) bar_->removeFromParent();
    bar_ = add(std::move(bar));
    barStays_ = stays;
    bar_->setTouchable(false);
    bar_->setAlpha(stays ? 1 : 0);
    arrange();
}

void ScrollContainer::resize() {
    setClip(naturalBounds());
    arrange();
}

void ScrollContainer::setWidth(double width) {
    width_ = boxSize(width, scaleX());
    resize();
}

void ScrollContainer::setHeight(double height) {
    height_ = boxSize(height, scaleY());
    resize();
}

void ScrollContainer::step(double seconds) {
    settle();
    if (axis_.moving()) {
        axis_.step(seconds);
        show();
    }
    if (!bar_ || barStays_) return;
    const double alpha = dragged_ || (axis_.moving() && axis_.feel.showsGlides) ? 1 : 0,
                 fade = seconds / BAR_FADE;
    if (bar_->alpha() != alpha) bar_->setAlpha(std::clamp(alpha, bar_->alpha() - fade, bar_->alpha() + fade));
}

void ScrollContainer::show() const {
    // Items move by whole pixels, so that their texts stay sharp.
    const Matrix onStage = toStage();
    const double pixels = along({std::abs(onStage.a), std::abs(onStage.d)});
    const double at = axis_.position(), shown = pixels > 0 ? std::round(at * pixels) / pixels : at;
    flow_ == Flow::Down ? items_->setY(-shown) : items_->setX(-shown);
    const double window = length();
    // Items may reach a little beyond their place.
    items_->seenFrom = at - window / 4;
    items_->seenTo = at + window * 5 / 4;
    if (!bar_) return;
    const double inside = std::clamp(at, 0.0, axis_.end());
    const double size =
        std::max(window / 12, window * window / (window + axis_.end()) - std::abs(at - inside));
    const double place = axis_.end() > 0 ? (window - size) * inside / axis_.end() : 0;
    if (flow_ == Flow::Down) {
        bar_->setHeight(size);
        bar_->setPosition(width_ - bar_->width(), place);
    } else {
        bar_->setWidth(size);
        bar_->setPosition(place, height_ - bar_->height());
    }
}

void ScrollContainer::touched(const Touch& touch) {
    const double finger = along(touch.in(*this));
    if (touch.phase == Touch::Began) {
        settle();
        const bool full = axis_.end() > 0 || axis_.position() != 0;
        // A touch whose target is removed is lost; then the same finger comes anew.
        if (!full || (finger_ != 0 && finger_ != touch.id)) return;
        finger_ = touch.id;
        dragged_ = std::abs(axis_.speed()) > SLOW && touch.claim(*this);
        axis_.grab(finger, touch.time);
    } else if (touch.id != finger_) {
        return;
    } else if (touch.phase == Touch::Moved) {
        if (!dragged_) {
            const double right = std::abs(touch.place.x - touch.start.x);
            const double down = std::abs(touch.place.y - touch.start.y);
            const bool yields = axis_.feel.yields;
            if ((yields ? std::max(right, down) : along({right, down})) < HOLD) return;
            dragged_ = (!yields || (right > down) == (flow_ == Flow::Right)) && touch.claim(*this);
        }
        if (dragged_) {
            axis_.drag(finger, touch.time);
            return show();
        }
        // It goes the other way, or is somebody else's.
        finger_ = 0;
        axis_.release(touch.time);
    } else {
        finger_ = 0;
        dragged_ = false;
        axis_.release(touch.time);
    }
}

void ScrollContainer::rolled(const Wheel& wheel) {
    const double to = position() - WHEEL_NOTCH * (wheel.notches.y - wheel.notches.x);
    axis_.glide(std::clamp(to, 0.0, axis_.end()), 0.3);
    wheel.stop();
}

DisplayObject* ScrollContainer::hit(Point point) {
    settle();
    DisplayObject* const inside = Container::hit(point);
    return inside || !naturalBounds().contains(point) ? inside : this;
}

void ScrollContainer::draw(Painter& painter) const {
    settle();
    Container::draw(painter);
}

} // namespace platform

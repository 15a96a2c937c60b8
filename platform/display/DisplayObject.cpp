/*
 * Gives an object its place in the tree, its size, its touch test and its events. The setters for
 * geometry store their values and mark the matrix as stale; matrix() rebuilds it when it is next
 * asked for. Stage positions, bounds and touches all go through these matrices, parent by parent.
 * Width and height aren't stored but follow from the scale and the natural bounds, so they change
 * when the content does.
 */
#include "platform/display/Stage.h"

#include <cmath>
#include <numbers>

namespace platform {

namespace {

/// Cosine and sine, without an error at quarter turns: edges that lie on pixels stay there.
Point direction(double degrees) {
    const double quarters = degrees / 90;
    // Whole quarter turns come from the table, as computed cosines of 90 degrees aren't exactly 0.
    // The mask also serves negative angles: -90 is -1 quarter, which gives entry 3, {0, -1}.
    if (const auto whole = static_cast<std::int64_t>(quarters); static_cast<double>(whole) == quarters) {
        constexpr Point ways[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
        return ways[whole & 3];
    }
    const double radians = degrees * std::numbers::pi / 180;
    return {std::cos(radians), std::sin(radians)};
}

} // namespace

DisplayObject::~DisplayObject() = default;

void DisplayObject::moved() {
    moved_ = true;
    changed();
}

void DisplayObject::setPosition(double x, double y) {
    x_ = x;
    y_ = y;
    moved();
}

double DisplayObject::width() const { return std::abs(scaleX_) * naturalBounds().width; }
double DisplayObject::height() const { return std::abs(scaleY_) * naturalBounds().height; }

void DisplayObject::resize(double& scale, double size, double natural) {
    // No scale can give a size to something that has none, so the call changes nothing and avoids
    // a division by 0.
    if (natural <= 0) return;
    scale = size / natural;
    moved();
}

void DisplayObject::setWidth(double width) { resize(scaleX_, width, naturalBounds().width); }
void DisplayObject::setHeight(double height) { resize(scaleY_, height, naturalBounds().height); }

void DisplayObject::setSize(double width, double height) {
    setWidth(width);
    setHeight(height);
}

void DisplayObject::setPlace(const Rect& place) {
    setPosition(place.x, place.y);
    setSize(place.width, place.height);
}

void DisplayObject::setScale(double x, double y) {
    scaleX_ = x;
    scaleY_ = y;
    moved();
}

void DisplayObject::setRotation(double degrees) {
    rotation_ = degrees;
    moved();
}

void DisplayObject::setSkew(double x, double y) {
    skewX_ = x;
    skewY_ = y;
    moved();
}

void DisplayObject::setPivot(double x, double y) {
    pivotX_ = x;
    pivotY_ = y;
    moved();
}

void DisplayObject::alignPivot(double x, double y) {
    const Rect natural = naturalBounds();
    // Bounds needn't start at 0: from x -20 with width 100, a share of 0.5 puts the pivot at 30.
    setPivot(natural.x + x * natural.width, natural.y + y * natural.height);
}

void DisplayObject::setAlpha(double alpha) {
    alpha_ = alpha;
    changed();
}

void DisplayObject::setTint(std::uint32_t tint) {
    tint_ = tint;
    changed();
}

void DisplayObject::setBlend(Blend blend) {
    blend_ = blend;
    changed();
}

void DisplayObject::setVisible(bool visible) {
    visible_ = visible;
    changed();
}

const Matrix& DisplayObject::matrix() const {
    // Clears the mark and tests its old value in one step, so repeated calls cost nothing until
    // the next move.
    if (!std::exchange(moved_, false)) return matrix_;
    Matrix& m = matrix_;
    // Unturned objects need no cosine or sine.
    if (rotation_ == 0 && skewX_ == 0 && skewY_ == 0) {
        m = {scaleX_, 0, 0, scaleY_};
    } else {
        const Point across = direction(rotation_ + skewY_);
        // With equal skews both axes turn by the same angle, so one direction serves for both.
        const Point down = skewX_ == skewY_ ? across : direction(rotation_ + skewX_);
        // The first pair is where the own x axis goes, the second where the y axis goes. At scale
        // 2 and 90 degrees this is {0, 2, -2, 0}: the point (1, 0) lands at (0, 2).
        m = {scaleX_ * across.x, scaleX_ * across.y, -scaleY_ * down.y, scaleY_ * down.x};
    }
    // Chosen so that the pivot lands on the position: x 100, scale 2 and pivot 10 give 80, and 80
    // + 2 * 10 is 100 again.
    m.tx = x_ - m.a * pivotX_ - m.c * pivotY_;
    m.ty = y_ - m.b * pivotX_ - m.d * pivotY_;
    return m;
}

Matrix DisplayObject::toStage() const {
    Matrix way = matrix();
    // Each parent goes on the left, because the object's own matrix has to act first.
    for (const Container* above = parent_; above; above = above->parent_) way = above->matrix() * way;
    return way;
}

Rect DisplayObject::bounds(const DisplayObject* in) const {
    return (in ? in->toStage().inverse() * toStage() : toStage()).apply(naturalBounds());
}

void DisplayObject::removeFromParent() {
    // The parent may be the last owner, so the object can be gone when this returns.
    if (parent_) parent_->remove(*this);
}

Stage* DisplayObject::stage() const {
    const DisplayObject* top = this;
    while (top->parent_) top = top->parent_;
    // The top of a tree that isn't shown is some other object, and the cast then gives none.
    return dynamic_cast<Stage*>(const_cast<DisplayObject*>(top));
}

bool DisplayObject::isIn(const DisplayObject& other) const {
    const DisplayObject* above = this;
    while (above && above != &other) above = above->parent_;
    return above;
}

Dispatcher& DisplayObject::events() {
    // Made on first use; dispatch() leaves it unmade, so objects without listeners carry only an
    // empty pointer.
    if (!events_) events_ = std::make_unique<Dispatcher>();
    return *events_;
}

void DisplayObject::dispatch(const Event& event) {
    if (events_) events_->dispatch(event);
}

void DisplayObject::bubble(const Event& event) {
    const Turn turn;
    std::vector<DisplayObject*> way;
    for (DisplayObject* above = this; above; above = above->parent_) way.push_back(above);
    for (DisplayObject* object : way) {
        // Asked before each object, so an event that is already stopped reaches nobody.
        if (event.stopped()) return;
        object->dispatch(event);
    }
}

DisplayObject* DisplayObject::hit(Point point) {
    constexpr double edge = 1e-6; // belongs to it, or a picture of two halves would have a gap
    const Rect place = naturalBounds();
    const Rect whole{place.x - edge, place.y - edge, place.width + 2 * edge, place.height + 2 * edge};
    // Emptiness is judged without the added edge, which would otherwise make an object of no size
    // touchable.
    return !place.empty() && whole.contains(point) ? this : nullptr;
}

DisplayObject* DisplayObject::hitFromOutside(Point point) {
    // A determinant of 0, as at scale 0, means that the matrix has no inverse to bring the point
    // into own units.
    if (!visible_ || !touchable_ || matrix().determinant() == 0) return nullptr;
    return hit(matrix().inverse().apply(point));
}

} // namespace platform

/*
 * Keeps the tree of display objects: a container shares ownership of its children, and each child
 * points back with a plain pointer. Children come and go through insert() and remove(), which
 * first put both directions right and then tell the moved subtree if its stage has changed.
 * Drawing goes from the first child to the last and touch from the last to the first, so what is
 * drawn on top is asked first.
 */
#include "platform/display/Stage.h"

#include "platform/display/Painter.h"

#include <stdexcept>

namespace platform {

namespace {

// Listeners may change the tree while they are told, so this walks a copy of the children and
// skips those that have since left this container.
void tellAll(DisplayObject& object, const EventType<StageEvent>& type) {
    object.dispatch(StageEvent(type));
    if (const auto* container = dynamic_cast<const Container*>(&object)) {
        const auto children = container->children();
        for (const auto& child : children)
            if (child->parent() == container) tellAll(*child, type);
    }
}

} // namespace

Container::~Container() {
    // Children that somebody else holds live on, and would otherwise point to a destroyed parent.
    for (const auto& child : children_) child->parent_ = nullptr;
}

void Container::insert(std::shared_ptr<DisplayObject> child, std::size_t at) {
    // Without this check a loop of parents could arise, and the walks up parent_ would never end.
    if (!child || isIn(*child))
        throw std::logic_error("a container can't hold nothing, itself or what holds it");
    const Turn turn;
    const Stage* before = child->stage();
    // The child leaves its old place before the new one is counted: in A, B, C, moving A to depth
    // 1 gives B, A, C.
    if (Container* old = child->parent_) std::erase(old->children_, child);
    child->parent_ = this;
    children_.insert(children_.begin() + static_cast<std::ptrdiff_t>(std::min(at, children_.size())), child);
    changed();
    const Stage* now = stage();
    // A change of depth or of container on the same stage tells nobody.
    if (before == now) return;
    if (before) tellAll(*child, StageEvent::REMOVED);
    // A listener to REMOVED may have moved the child again, so its stage is asked anew.
    if (now && child->stage() == now) tellAll(*child, StageEvent::ADDED);
}

void Container::addAbove(std::shared_ptr<DisplayObject> child, const DisplayObject& sibling) {
    // Taken out first so that the sibling's depth is right: A above B in A, B, C finds B at 0 and
    // gives B, A, C. parent_ stays set, so insert() still sees the old stage.
    if (child->parent_ == this) std::erase(children_, child);
    const std::size_t depth = depthOf(sibling);
    insert(std::move(child), depth == TOP ? TOP : depth + 1);
}

void Container::bringToTop(const DisplayObject& child) {
    const std::size_t depth = depthOf(child);
    if (depth != TOP) insert(children_[depth], TOP);
}

void Container::remove(const DisplayObject& child) {
    const std::size_t depth = depthOf(child);
    if (depth == TOP) return;
    const Turn turn;
    const Stage* before = stage();
    // Holds the child until its listeners have been told, even if the container was its last
    // owner.
    const auto gone = children_[depth];
    children_.erase(children_.begin() + static_cast<std::ptrdiff_t>(depth));
    gone->parent_ = nullptr;
    changed();
    if (before) tellAll(*gone, StageEvent::REMOVED);
}

void Container::removeAll() {
    // A copy, because remove() shortens children_. A child that a listener has already taken out
    // is passed over.
    const auto children = children_;
    for (const auto& child : children) remove(*child);
}

std::size_t Container::depthOf(const DisplayObject& child) const {
    for (std::size_t i = 0; i < children_.size(); ++i)
        if (children_[i].get() == &child) return i;
    return TOP;
}

DisplayObject* Container::find(std::string_view name) const {
    for (const auto& child : children_) {
        // A child's whole subtree is searched before its next sibling.
        if (child->name() == name) return child.get();
        if (const auto* container = dynamic_cast<const Container*>(child.get()))
            if (DisplayObject* found = container->find(name)) return found;
    }
    return nullptr;
}

void Container::setClip(std::optional<Rect> clip) {
    clip_ = clip;
    changed();
}

Rect Container::naturalBounds() const {
    std::optional<Rect> all;
    for (const auto& child : children_) {
        const Rect place = child->matrix().apply(child->naturalBounds());
        // A child without any size is left out, or its mere position would stretch the bounds.
        if (place.width > 0 || place.height > 0) all = all ? all->united(place) : place;
    }
    return all.value_or(Rect{});
}

DisplayObject* Container::hit(Point point) {
    if (clip_ && !clip_->contains(point)) return nullptr;
    for (auto child = children_.rbegin(); child != children_.rend(); ++child)
        if (DisplayObject* found = (*child)->hitFromOutside(point)) return found;
    return nullptr;
}

void Container::flatten() {
    const auto drawing = std::make_shared<Drawing>();
    Painter painter(*drawing);
    // Draws the children themselves, not this container, so flattening again takes their present
    // look and the clip stays out of the recording.
    for (const auto& child : children_) painter.draw(*child);
    flat_ = drawing;
    changed();
}

void Container::unflatten() {
    flat_ = nullptr;
    changed();
}

void Container::draw(Painter& painter) const {
    const Painter::Clipped clipped(painter, clip_);
    if (flat_) return painter.draw(*flat_);
    // Only a hint to load the children's fields early; the picture is the same without it.
    for (const auto& child : children_) __builtin_prefetch(&child->alpha_);
    for (const auto& child : children_) painter.draw(*child);
}

} // namespace platform

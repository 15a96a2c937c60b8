/*
 * Shows a scene and answers touches on it through a Sight built anew for each call, so a moved or
 * hidden node counts at once.
 */
#include "platform/space/View.h"

#include "platform/display/Stage.h"
#include "platform/space/Sight.h"

namespace platform {

class View::Zone final : public DisplayObject {
public:
    explicit Zone(const Node& node) : node_(node) { setName(node.name); }

    Rect naturalBounds() const override { return view() ? view()->sight().cover(node_) : Rect{}; }
    DisplayObject* hit(Point point) override { return view() && view()->pick(node_, point) ? this : nullptr; }
    void draw(Painter&) const override {}

private:
    // None if the parent is missing or isn't a View; the zone then has empty bounds and takes no
    // touches.
    const View* view() const { return dynamic_cast<const View*>(parent()); }
    // Held by reference, so the node must outlive its zone.
    const Node& node_;
};

View::View(std::shared_ptr<const Node> scene, const Node& camera, const Rect& area, double near, double far)
    : scene_(std::move(scene)), camera_(camera), area_(area), near_(near), far_(far) {}

Sight View::sight() const { return {*scene_, camera_, area_, near_, far_}; }

void View::render(Renderer& renderer) const {
    if (visible() && stage()) sight().draw(renderer, stage()->height());
}

const Node::Surface* View::pick(const Node& node, Point point) const { return sight().pick(node, point); }

std::shared_ptr<DisplayObject> View::addZone(const Node& node) { return add<Zone>(node); }

} // namespace platform

#pragma once

#include "platform/display/Container.h"
#include "platform/space/Node.h"

namespace platform {

class Renderer;
class Sight;

/// A scene as one of its cameras sees it, on a part of the stage. It stands among the display objects,
/// unmoved, for the sake of touches; it is drawn below all of them by whoever has the stage's frames:
///
///     const auto view = layer.add<View>(model.root, *model.root->find("camera"), Rect{0, 0, 640, 480});
///     stage.handFrameTo([=](Renderer& renderer, const auto& drawStage) { view->render(renderer),
///     drawStage(); }); on(view->addZone(*model.root->find("bell"))->events(), Tap::TYPE, &Tower::ring);
class View final : public Container {
public:
    View(std::shared_ptr<const Node> scene, const Node& camera, const Rect& area, double near = 1,
         double far = 1000);

    /// Does nothing while it is hidden.
    void render(Renderer& renderer) const;
    /// The surface of a node that a ray through a point of the stage meets first, or none.
    const Node::Surface* pick(const Node& node, Point point) const;
    /// An object of the node's name that takes the touches which meet the node's own surfaces.
    std::shared_ptr<DisplayObject> addZone(const Node& node);

private:
    class Zone;
    Sight sight() const;

    const std::shared_ptr<const Node> scene_;
    const Node& camera_;
    const Rect area_;
    const double near_, far_;
};

} // namespace platform

#pragma once

#include "platform/display/DisplayObject.h"

#include <limits>
#include <optional>

namespace platform {

struct Drawing;

/// Holds objects, the later ones above. Its natural size is what its children cover, shown or not.
class Container : public DisplayObject {
public:
    static constexpr std::size_t TOP = std::numeric_limits<std::size_t>::max();

    ~Container() override;

    /// Adds on top, or at a depth (0 is the bottom). A child that stands elsewhere moves.
    template <class T> std::shared_ptr<T> add(std::shared_ptr<T> child, std::size_t at = TOP) {
        insert(child, at);
        return child;
    }
    /// Makes a child and adds it on top: `logo = add<Image>(atlas["logo"]);`
    template <class T, class... Args> std::shared_ptr<T> add(Args&&... args) {
        return add(make<T>(std::forward<Args>(args)...));
    }
    void addAbove(std::shared_ptr<DisplayObject> child, const DisplayObject& sibling);
    void bringToTop(const DisplayObject& child);
    /// A removed child lives on if somebody else holds it, and may be added again.
    void remove(const DisplayObject& child);
    void removeAll();

    const std::vector<std::shared_ptr<DisplayObject>>& children() const { return children_; }
    std::size_t size() const { return children_.size(); }
    /// The child's depth, or TOP if it isn't one.
    std::size_t depthOf(const DisplayObject& child) const;
    /// The first object of that name in here, however deep, or none.
    DisplayObject* find(std::string_view name) const;

    /// Only what lies in this rectangle, in own units, is drawn and touched.
    const std::optional<Rect>& clip() const { return clip_; }
    void setClip(std::optional<Rect> clip);

    /// Keeps drawing what the children look like now, however they change, until unflatten(). That is less
    /// work for a picture of many parts that stand still.
    void flatten();
    void unflatten();

    Rect naturalBounds() const override;
    DisplayObject* hit(Point point) override;
    void draw(Painter& painter) const override;

private:
    void insert(std::shared_ptr<DisplayObject> child, std::size_t at);

    std::vector<std::shared_ptr<DisplayObject>> children_;
    std::optional<Rect> clip_;
    std::shared_ptr<const Drawing> flat_;
};

} // namespace platform

#pragma once

#include "platform/core/Owner.h"
#include "platform/display/Geometry.h"

#include <string>

namespace platform {

class Container;
class Painter;
class Stage;

/// Over: the usual one. Add: lightens what lies below. Opaque: the picture's own alpha counts as full.
enum class Blend : std::uint8_t { Over, Add, Opaque };

/// Told on each object that comes onto the stage or leaves it, alone or with a container.
struct StageEvent final : Event {
    static inline const EventType<StageEvent> ADDED{"addedToStage"};
    static inline const EventType<StageEvent> REMOVED{"removedFromStage"};
    using Event::Event;
};

/// Something that can be drawn and touched. Its place is that of its pivot in its parent, its units are its
/// own: it is scaled, skewed, then turned. Make it with make<T>(), or with Container::add<T>().
class DisplayObject : public Owner {
public:
    DisplayObject() = default;
    ~DisplayObject() override;

    double x() const { return x_; }
    double y() const { return y_; }
    void setX(double x) { setPosition(x, y_); }
    void setY(double y) { setPosition(x_, y); }
    void setPosition(double x, double y);

    /// The drawn size before turning. It is written from the natural size: 0 can grow again, and a negative
    /// one mirrors the object about its origin.
    virtual double width() const;
    virtual double height() const;
    virtual void setWidth(double width);
    virtual void setHeight(double height);
    void setSize(double width, double height);
    /// Position and size at once.
    void setPlace(const Rect& place);

    double scaleX() const { return scaleX_; }
    double scaleY() const { return scaleY_; }
    void setScaleX(double scale) { setScale(scale, scaleY_); }
    void setScaleY(double scale) { setScale(scaleX_, scale); }
    void setScale(double x, double y);
    void setScale(double both) { setScale(both, both); }

    /// Degrees, clockwise.
    double rotation() const { return rotation_; }
    void setRotation(double degrees);
    /// Degrees by which the vertical (x) and the horizontal (y) edges lean.
    double skewX() const { return skewX_; }
    double skewY() const { return skewY_; }
    void setSkewX(double degrees) { setSkew(degrees, skewY_); }
    void setSkewY(double degrees) { setSkew(skewX_, degrees); }
    void setSkew(double x, double y);

    /// The point, in own units, that lies at the position and about which the object turns and grows.
    void setPivotX(double x) { setPivot(x, pivotY_); }
    void setPivotY(double y) { setPivot(pivotX_, y); }
    void setPivot(double x, double y);
    /// The pivot as a share of the natural size: 0.5, 0.5 is the centre.
    void alignPivot(double x, double y);

    /// An object at alpha 0 isn't drawn, and still takes touches.
    double alpha() const { return alpha_; }
    void setAlpha(double alpha);
    /// 0xRRGGBB, multiplied with what is drawn. On a container it holds for all in it.
    std::uint32_t tint() const { return tint_; }
    void setTint(std::uint32_t tint);
    void setBlend(Blend blend);

    bool visible() const { return visible_; }
    void setVisible(bool visible);
    /// Off, neither the object nor anything in it takes touches.
    bool touchable() const { return touchable_; }
    void setTouchable(bool touchable) { touchable_ = touchable; }

    /// An image without a name of its own answers to its texture's.
    virtual std::string_view name() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }

    Container* parent() const { return parent_; }
    void removeFromParent();
    /// The stage it stands on, or none.
    Stage* stage() const;
    /// Whether it is that object, or lies somewhere in it.
    bool isIn(const DisplayObject& other) const;

    Dispatcher& events();
    /// Tells this object's listeners, and nobody else.
    void dispatch(const Event& event);
    /// Tells this object's listeners, then those of each container above it, until one stops the event. The
    /// way up is fixed when the event is raised.
    void bubble(const Event& event);

    /// What it covers, in own units.
    virtual Rect naturalBounds() const = 0;
    /// What it covers in another object's units; without one, on the stage.
    Rect bounds(const DisplayObject* in = nullptr) const;
    Point toStage(Point own) const { return toStage().apply(own); }
    Point fromStage(Point point) const { return toStage().inverse().apply(point); }
    Matrix toStage() const;
    /// How its own units lie in its parent's.
    const Matrix& matrix() const;

    /// The topmost object at a point in own units that takes touches, or none.
    virtual DisplayObject* hit(Point point);
    /// The same for a point in the parent's units. It minds that the object may be hidden or untouchable.
    DisplayObject* hitFromOutside(Point point);
    /// Draws itself in own units. When that will look different, it says so by changed().
    virtual void draw(Painter& painter) const = 0;

    /// To be called whenever something changes that is drawn. What hasn't changed isn't drawn again.
    static void changed() { ++changes_; }
    static std::uint64_t changes() { return changes_; }

protected:
    /// A written width or height in own units, for objects that take it as their box's instead of stretching.
    static double boxSize(double written, double scale) {
        return scale == 0 ? written : written / (scale < 0 ? -scale : scale);
    }

private:
    friend class Container;
    friend class Stage;
    friend class Painter;

    void moved();
    void resize(double& scale, double size, double natural);

    static inline std::uint64_t changes_ = 0;

    // What every frame looks at stands together, and first: most of a frame's time is waiting for memory.
    bool visible_ = true, touchable_ = true;
    mutable bool moved_ = false;
    Blend blend_ = Blend::Over;
    std::uint32_t tint_ = 0xFFFFFF;
    double alpha_ = 1;
    mutable Matrix matrix_;

    double x_ = 0, y_ = 0, scaleX_ = 1, scaleY_ = 1, pivotX_ = 0, pivotY_ = 0;
    double rotation_ = 0, skewX_ = 0, skewY_ = 0;
    Container* parent_ = nullptr;
    std::unique_ptr<Dispatcher> events_;
    std::string name_;
};

} // namespace platform

#pragma once

#include "platform/display/Container.h"

namespace platform {

class Renderer;

/// The root of all that is seen, one unit a pixel. Its overlay lies above everything: splash, alerts, text
/// entry.
class Stage final : public Container {
public:
    explicit Stage(double width, double height, double dpi = 160);
    ~Stage() override;

    /// The screen's density, in dots per inch.
    double dpi() const { return dpi_; }

    std::uint32_t color() const { return color_; }
    void setColor(std::uint32_t rgb);

    Container& overlay() { return *overlay_; }
    const Container& overlay() const { return *overlay_; }

    Rect naturalBounds() const override { return {0, 0, width_, height_}; }
    /// The topmost object that takes touches there, the overlay's first, or none.
    DisplayObject* hit(Point point) override;
    void draw(Painter& painter) const override;

    /// Hands the frames to a 3D view, or, given nothing, takes them back. The view is called once a frame,
    /// draws, and then calls what it is given to have the stage drawn over it.
    using FrameView = std::function<void(Renderer& renderer, const std::function<void()>& drawStage)>;
    void handFrameTo(FrameView view);
    const FrameView& frameView() const { return frameView_; }

private:
    double width_, height_, dpi_;
    std::uint32_t color_ = 0;
    std::shared_ptr<Container> overlay_;
    FrameView frameView_;
};

} // namespace platform

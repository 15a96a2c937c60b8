#pragma once

#include "src/app/popup/framework/BasePopupView.h"

namespace bingo {

/// A popup in a frame, with a close button on its corner. It is laid out from the frame's top left corner,
/// and takes no touches while it leaves or is locked.
///
///     class GiftSkin final : public FramedPopup {
///         platform::Rect placeOnCanvas() const override { return belowBand(254); }
///         void initialize() override {
///             addBackground(textureAtlas["gift_background"]);
///             addFrame("yellow_border_corner", "yellow_border");
///             addCloseButton(GiftViewEvent::CLOSE);
///         }
///     };
class FramedPopup : public BasePopupView {
public:
    /// The size of the frame.
    platform::Point design() const override { return {1840, 1160}; }
    /// Where the frame stands, in the units of the canvas's design.
    virtual platform::Rect placeOnCanvas() const { return aLittleLow(design()); }
    /// The same in pixels of the screen.
    platform::Rect placeOnScreen() const;

    void show() override;
    void hide() override;

    /// No touch reaches it until every lock has ended: `flow.keep(skin->lock())`.
    [[nodiscard]] std::shared_ptr<platform::Tie> lock();

protected:
    /// In the middle of what the header leaves free, a band of this height, but never beyond the lower edge.
    platform::Rect belowBand(double onPhone, double onTablet = 126) const;
    /// At this size in the middle, with 60 % of the free height above it.
    platform::Rect aLittleLow(const platform::Point& size) const;

    /// A picture that fills the frame and ends beneath it.
    std::shared_ptr<platform::Image> addBackground(const platform::Texture& picture);
    /// Four corners, and edges of tiles that are this wide. Touches go through it.
    std::shared_ptr<platform::Container> addFrame(std::string_view corner, std::string_view edge,
                                                  double tileWidth = 40);
    /// It tells this event on the view.
    std::shared_ptr<platform::Button> addCloseButton(const EventKind& pressed);
    /// A button of two "btn_Green" halves, 608 x 184 in its own units, with words on it if there are any.
    std::shared_ptr<platform::Button> addGreenButton(const platform::Rect& place, std::string text = {});

private:
    void updateTouchable() { view->setTouchable(locks_ == 0 && !isLeaving_); }

    int locks_ = 0;
    bool isLeaving_ = false;
};

} // namespace bingo

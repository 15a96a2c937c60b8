#include "src/app/popup/framework/FramedPopup.h"

#include "src/app/common/ui/SpriteUtils.h"
#include "src/shared/util/AtEnd.h"

namespace bingo {

using platform::Point;
using platform::Rect;

Rect FramedPopup::placeOnScreen() const {
    const Rect &canvas = screenModel->canvasRect, place = placeOnCanvas();
    const Point zone = Skin::design();
    const double across = canvas.width / zone.x, down = canvas.height / zone.y;
    return {canvas.x + place.x * across, canvas.y + place.y * down, place.width * across,
            place.height * down};
}

Rect FramedPopup::belowBand(double onPhone, double onTablet) const {
    const Point zone = Skin::design(), size = design();
    const double band = screenModel->isPhone() ? onPhone : onTablet;
    const double lowest = zone.y - size.y - 6;
    return {(zone.x - size.x) / 2, std::min((band + zone.y - size.y) / 2, lowest), size.x, size.y};
}

Rect FramedPopup::aLittleLow(const Point& size) const {
    const Point zone = Skin::design();
    return {(zone.x - size.x) / 2, (zone.y - size.y) * 0.6, size.x, size.y};
}

void FramedPopup::show() {
    BasePopupView::show();
    isLeaving_ = false;
    updateTouchable();
}

void FramedPopup::hide() {
    isLeaving_ = true;
    BasePopupView::hide();
}

std::shared_ptr<platform::Tie> FramedPopup::lock() {
    ++locks_;
    updateTouchable();
    return atEnd([this, alive = weak_from_this()] {
        if (alive.expired()) return;
        --locks_;
        updateTouchable();
    });
}

std::shared_ptr<platform::Image> FramedPopup::addBackground(const platform::Texture& picture) {
    // So far inside that its corners stay under the frame's round ones.
    constexpr double inset = 18;
    const auto image = view->add<platform::Image>(picture);
    image->setPlace({inset, inset, design().x - 2 * inset, design().y - 2 * inset});
    return image;
}

std::shared_ptr<platform::Container> FramedPopup::addFrame(std::string_view corner, std::string_view edge,
                                                           double tileWidth) {
    const auto frame = view->add(SpriteUtils::getBorderSprite(design().x, design().y, textureAtlas[corner],
                                                              textureAtlas[edge], {60, 60}, {tileWidth, 60}));
    frame->setTouchable(false);
    frame->flatten();
    return frame;
}

std::shared_ptr<platform::Button> FramedPopup::addCloseButton(const EventKind& pressed) {
    return addButton({"closeBtn", {design().x - 80, -44, 120, 120}}, pressed);
}

std::shared_ptr<platform::Button> FramedPopup::addGreenButton(const Rect& place, std::string text) {
    const auto button = view->add<platform::Button>();
    button->add(SpriteUtils::getMirorSprite(textureAtlas["btn_Green"]));
    if (!text.empty()) write(*button, {0, 0, 608, 164}, 80, std::move(text))->setOutline(6, 0x14500C);
    button->setPlace(place);
    return button;
}

} // namespace bingo

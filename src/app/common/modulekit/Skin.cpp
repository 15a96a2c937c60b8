/*
 * Turns the rows of a part table into display objects and converts between design units and
 * pixels. Parts are placed in design units only; resize() then scales the whole view, so no part
 * needs to know the size of the screen.
 */
#include "src/app/common/modulekit/Skin.h"

#include "src/app/common/assets/AssetEnum.h"

namespace bingo {

std::shared_ptr<platform::Image> Part::imageFrom(const platform::TextureAtlas& atlas) const {
    if (frames) return platform::make<platform::FrameClip>(atlas.frames(picture));
    return platform::make<platform::Image>(atlas[picture]);
}

void Part::place(platform::DisplayObject& object, bool isPhone) const {
    // The name is what Skin::part() later searches for.
    object.setName(std::string(picture));
    object.alignPivot(pivot.x, pivot.y);
    if (transparent) object.setAlpha(0);
    object.setPlace(isPhone ? onPhone : onTablet);
}

platform::Point Skin::design() const { return {CANVAS_WIDTH, screenModel->isPhone() ? 1366.0 : 1536.0}; }

void Skin::resize(double width, double height) {
    // A phone's design of 2048 x 1366 in a place of 1024 x 683 gets the scale 0.5 both ways. The
    // two scales are independent, so a place of other proportions stretches the skin.
    const platform::Point whole = design();
    view->setScale(width / whole.x, height / whole.y);
}

platform::Rect Skin::wholeScreen() const {
    const auto& canvas = screenModel->canvasRect;
    // Design units per pixel. With a canvas 1024 wide at x 100 on a screen 1224 wide, this is 2,
    // and the screen reaches from -200 over 2448 units.
    const double across = design().x / canvas.width, down = design().y / canvas.height;
    return {-canvas.x * across, -canvas.y * down, screenModel->screenWidth * across,
            screenModel->screenHeight * down};
}

std::shared_ptr<platform::FrameClip> Skin::addClip(platform::Container& to, const Part& part) const {
    return to.add<platform::FrameClip>(textureAtlas.frames(part.picture));
}

std::shared_ptr<platform::TextField> Skin::write(platform::Container& to, const platform::Rect& box,
                                                 double size, std::string text, std::uint32_t color) const {
    auto field = to.add<platform::TextField>(
        box.width, box.height, std::move(text),
        platform::TextStyle{.font = AssetEnum::FONT_GOTHAM, .size = size, .color = color});
    field->setPosition(box.x, box.y);
    // A text that lies over a button must not take its touches.
    field->setTouchable(false);
    return field;
}

} // namespace bingo

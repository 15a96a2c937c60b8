#include "src/app/common/modulekit/Skin.h"

#include "src/app/common/assets/AssetEnum.h"

namespace bingo {

platform::Point Skin::design() const { return {CANVAS_WIDTH, screenModel->isPhone() ? 1366.0 : 1536.0}; }

void Skin::resize(double width, double height) {
    const platform::Point whole = design();
    view->setScale(width / whole.x, height / whole.y);
}

platform::Rect Skin::wholeScreen() const {
    const auto& canvas = screenModel->canvasRect;
    const double across = design().x / canvas.width, down = design().y / canvas.height;
    return {-canvas.x * across, -canvas.y * down, screenModel->screenWidth * across,
            screenModel->screenHeight * down};
}

std::shared_ptr<platform::FrameClip> Skin::addClip(platform::Container& to, const Part& part) const {
    return to.add<platform::FrameClip>(textureAtlas.frames(part.picture));
}

std::shared_ptr<platform::Image> Skin::addImage(platform::Container& to, const Part& part) const {
    if (part.frames) return addClip(to, part);
    return to.add<platform::Image>(textureAtlas[part.picture]);
}

void Skin::place(platform::DisplayObject& object, const Part& part) const {
    object.setName(std::string(part.picture));
    object.alignPivot(part.pivot.x, part.pivot.y);
    if (part.transparent) object.setAlpha(0);
    object.setPlace(screenModel->isPhone() ? part.onPhone : part.onTablet);
}

std::shared_ptr<platform::TextField> Skin::write(platform::Container& to, const platform::Rect& box,
                                                 double size, std::string text, std::uint32_t color) const {
    auto field = to.add<platform::TextField>(
        box.width, box.height, std::move(text),
        platform::TextStyle{.font = AssetEnum::FONT_GOTHAM, .size = size, .color = color});
    field->setPosition(box.x, box.y);
    field->setTouchable(false);
    return field;
}

} // namespace bingo

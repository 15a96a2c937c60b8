/*
 * Places skins on the canvas and fetches the textures they are built from. A skin without a place
 * of its own gets one from its design; both ways then go through the same build and resize.
 */
#include "src/app/common/modulekit/BaseMediator.h"

namespace bingo {

// On a canvas 1024 wide the scale is 0.5, so a design of 1000 x 600 takes 500 x 300 pixels. If
// that canvas is 683 high, 0.6 of the spare 383 lies above the skin.
void BaseMediator::present(Skin& skin, const std::string& atlas) {
    const auto& canvas = screenModel->canvasRect;
    const double scale = canvas.width / Skin::CANVAS_WIDTH;
    const double width = skin.design().x * scale, height = skin.design().y * scale;
    present(
        skin, atlas,
        {canvas.x + (canvas.width - width) / 2, canvas.y + (canvas.height - height) * 0.6, width, height});
}

void BaseMediator::present(Skin& skin, const std::string& atlas, const platform::Rect& place) {
    // Emptying the view lets a skin be presented again without doubling its parts. The atlas must
    // be set before initialize(), which takes its pictures from it.
    skin.view->removeAll();
    skin.textureAtlas = getTextureAtlas(atlas);
    skin.initialize();
    resize(skin, place);
}

void BaseMediator::resize(Skin& skin, const platform::Rect& place) {
    skin.view->setPosition(place.x, place.y);
    skin.resize(place.width, place.height);
}

platform::TextureAtlas BaseMediator::getTextureAtlas(const std::string& asset) {
    keep(textureManager->use(asset));
    return textureManager->getTextureAtlas(asset);
}

platform::Texture BaseMediator::getTexture(const std::string& asset) {
    keep(textureManager->use(asset));
    return textureManager->getTexture(asset);
}

platform::Rect BaseMediator::getBounds(const platform::Rect& percent) const {
    const double width = screenModel->canvasRect.width / 100, height = screenModel->canvasRect.height / 100;
    return {percent.x * width, percent.y * height, percent.width * width, percent.height * height};
}

} // namespace bingo

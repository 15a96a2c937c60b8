/*
 * Fills the screen's width with the room's picture: the mediator gives the skin its texture and
 * presents it, and resize() fits the image that initialize() made.
 */
#include "src/gamescene/rooms/common/background/GameSceneBackground.h"

#include "src/app/common/assets/AssetEnum.h"

namespace bingo {

void GameSceneBackgroundSkin::initialize() {
    view->setTouchable(false);
    image = view->add<platform::Image>(texture);
    image->setName(AssetEnum::GAME_SCENE_BACKGROUND);
    image->setBlend(platform::Blend::Opaque);
}

void GameSceneBackgroundSkin::resize(double width, double height) {
    image->setScale(screenModel->screenWidth / texture.width());
    image->setPosition((width - image->width()) / 2, (height - image->height()) / 2);
}

void GameSceneBackgroundMediator::postConstruct() {
    // Comes before present(), because initialize() and resize() both read the texture.
    skin->texture = getTexture(AssetEnum::GAME_SCENE_BACKGROUND);
    present(*skin, AssetEnum::CARD_ATLAS, getBounds({0, 0, 100, 100}));
}

} // namespace bingo

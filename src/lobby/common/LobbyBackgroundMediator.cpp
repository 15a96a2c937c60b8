/*
 * Shows the lobby's background picture across the whole screen. The mediator hands over the
 * texture and has the skin built, and the skin fits its picture again at each resize.
 */
#include "src/app/common/assets/AssetEnum.h"
#include "src/lobby/common/LobbyBeans.h"
#include "src/lobby/common/LobbyParts.h"

namespace bingo {

namespace {

/// One picture, as wide as the screen and in the middle of its height.
class LobbyBackgroundSkin final : public Skin {
public:
    platform::Texture texture;

    void initialize() override {
        picture_ = view->add<platform::Image>(texture);
        picture_->setName("lobbyBackground");
        picture_->setBlend(platform::Blend::Opaque);
    }
    void resize(double width, double height) override {
        // The scale comes from the natural width, so repeated resizes don't add up, and it is set
        // before the height is read. A picture of 1000 by 800 on a screen of 500 by 600 is scaled
        // by 0.5 to a height of 400 and gets y 100.
        picture_->setScale(width / picture_->naturalBounds().width);
        picture_->setY((height - picture_->height()) / 2);
    }

private:
    std::shared_ptr<platform::Image> picture_;
};

class LobbyBackgroundMediator final : public LobbyMediator {
public:
    void postConstruct() override {
        // Comes before build(), since initialize() makes the picture from this field.
        skin->texture = textureManager->getTexture(AssetEnum::LOBBY_BACKGROUND_TEXTURE);
        build(*skin, AssetEnum::LOBBY_ATLAS, {0, 0, screenModel->screenWidth, screenModel->screenHeight});
    }

private:
    Inject<LobbyBackgroundSkin> skin{this};
};

} // namespace

BeanList lobbyBackgroundBeans(const platform::Beans& beans) {
    return beansOf<LobbyBackgroundSkin, LobbyBackgroundMediator>(beans);
}

} // namespace bingo

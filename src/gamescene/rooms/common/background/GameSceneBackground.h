#pragma once

#include "src/gamescene/ScenePanel.h"

namespace bingo {

/// The room's picture, as wide as the screen and centred on the canvas. It works in the screen's pixels. A
/// theme's own background derives from it, and adds its weather above `image`.
class GameSceneBackgroundSkin : public Skin {
public:
    platform::Texture texture;

    void initialize() override;
    void resize(double width, double height) override;

protected:
    std::shared_ptr<platform::Image> image;
};

class GameSceneBackgroundMediator final : public SceneMediator {
public:
    void postConstruct() override;

private:
    Inject<GameSceneBackgroundSkin> skin{this};
};

} // namespace bingo

/*
 * Lets snow fall over the room's picture. resize() has the base class fit the image first, then
 * adapts a copy of the settings to the canvas and starts the particles above it.
 */
#include "src/gamescene/rooms/common/background/SnowBackgroundSkin.h"

#include "platform/display/Particles.h"

namespace bingo {

using namespace platform;

namespace {
/// Sizes and lives are those for a canvas 480 pixels high.
const ParticleSettings SnowConfig = {
    .life = {9, 2},
    .size = {5, 3},
    .endSize = {4, 2},
    .speed = {52, 22},
    .angle = {96, 14},
    .color = {0xFFFFFF, 0.9},
    .endColor = {0xFFFFFF, 0.35},
};
} // namespace

void SnowBackgroundSkin::resize(double width, double height) {
    GameSceneBackgroundSkin::resize(width, height);
    const double stageWidth = screenModel->screenWidth;
    ParticleSettings settings = SnowConfig;
    settings.x = {stageWidth / 2, stageWidth};
    settings.count = {std::floor(0.8 * stageWidth)};
    // At a height of 960 a life of 9 becomes 18. Speed is not scaled, so the longer life is what
    // carries a flake down the higher canvas.
    for (auto* spread : {&settings.size, &settings.endSize, &settings.life})
        *spread = {spread->value * height / 480, spread->variance * height / 480};

    const auto snow = view->add<Particles>(textureAtlas["snow"], settings);
    snow->setName("snow");
    snow->setY(-0.05 * height);
    snow->start();
}

} // namespace bingo

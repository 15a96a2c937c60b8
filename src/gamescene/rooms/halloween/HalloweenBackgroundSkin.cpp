/*
 * Adds a storm to the room's background that keeps itself going: awaitStrike() sets a random
 * delay, strike() plays one flash, and the end of that flash calls awaitStrike() again. Strikes
 * therefore never overlap, and one bolt and one white sheet serve them all.
 */
#include "src/gamescene/rooms/halloween/HalloweenBackgroundSkin.h"

#include "platform/core/Random.h"

namespace bingo {

using namespace platform;

namespace {

/// The longest calm between two strikes, in seconds.
constexpr double MAX_TIME = 20;

constexpr LightningSettings BOLT = {
    .thickness = 3,
    .alphaFadeType = LightningFadeType::TIP_TO_END,
    .thicknessFadeType = LightningFadeType::TIP_TO_END,
    .smoothPercentage = 60,
    .wavelength = 1.1,
    .amplitude = 1,
    .speed = 0,
    .childrenDetachedEnd = true,
    .childrenProbability = 0.9,
    .childrenMaxGenerations = 3,
    .childrenMaxCount = 6,
    .childrenAngleVariation = 100,
    .childrenLifeSpanMin = 0.2,
    .childrenLifeSpanMax = 1.5,
};

} // namespace

void HalloweenBackgroundSkin::initialize() {
    GameSceneBackgroundSkin::initialize();
    lightning_ = view->add<Lightning>(BOLT);
    lightning_->setAlpha(0);
    whiteShape_ = view->add<Quad>(screenModel->screenWidth, screenModel->screenHeight, 0xFFFFFF);
    whiteShape_->setName("flash");
    whiteShape_->setAlpha(0);
    awaitStrike();
}

void HalloweenBackgroundSkin::resize(double width, double height) {
    GameSceneBackgroundSkin::resize(width, height);
    // The sheet keeps the size it got in initialize() and is only centred: 1200 wide in a width of
    // 1000, it starts at -100.
    whiteShape_->setPosition((width - whiteShape_->width()) / 2, (height - whiteShape_->height()) / 2);
}

void HalloweenBackgroundSkin::awaitStrike() {
    after(Random::get().between(0, MAX_TIME), &HalloweenBackgroundSkin::strike);
}

void HalloweenBackgroundSkin::strike() {
    Random& random = Random::get();
    const double width = screenModel->screenWidth, height = screenModel->screenHeight;
    lightning_->start = {random.between(0, width), -20};
    // The bolt starts above the top edge and may end below the bottom: at a height of 900,
    // anywhere from 594 to 1494.
    lightning_->end = {random.between(0, width), random.between(0.66, 1.66) * height};

    Timeline flash(this);
    // The number itself is ignored; it only keeps the bolt updating for 0.75, which is when its
    // second fade ends: 0.1 + 0.35 + 0.3.
    flash.number([this](double) { lightning_->update(); }, 0.75, 0, 1);
    const auto twice = [&](DisplayObject& light, double start, double bright, double dim) {
        flash.at(start).to(light, 0.1, {.alpha = bright}).at(start + 0.1).to(light, 0.2, {.alpha = dim});
        flash.at(start + 0.3)
            .to(light, 0.05, {.alpha = bright})
            .at(start + 0.35)
            .to(light, 0.3, {.alpha = dim});
    };
    twice(*whiteShape_, 0, 0.5, 0);
    twice(*lightning_, 0.1, 1, 0.01);
    flash.then(&HalloweenBackgroundSkin::awaitStrike).play();
}

} // namespace bingo

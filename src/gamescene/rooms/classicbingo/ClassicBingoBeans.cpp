#include "src/gamescene/rooms/GameSceneSoundCtrl.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

// The plainest room: a picture where others have a meter, and no sound for the charge.

namespace bingo {

using namespace platform;

namespace {

struct ClassicBingoRoomSoundController final : GameSceneSoundCtrl {
    Ids getSfxIds() const override { return {}; }
    void onPowerBarChargerUpdated(const DaubItemConfirmEvent&) override {}
};

class PowerUpClassicBingoAnimationSkin final : public BasePowerUpAnimationSkin {
    void createElements() override {
        scenery->picture("frame", byLayout<Rect>({16, 86, 352, 360}, {24, 24, 416, 424}));
    }
};

/// A new ball is suddenly there, under a burst. That is one quarter of a picture, turned four ways.
struct ClassicBingoBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        entry = {{0.2}, {0, {.alpha = 1}}};
        const double size = byLayout(104, 72);
        for (const double turn : {0, 90, 180, 270}) {
            const auto quarter =
                above->clip("ball_effect", {firstSlot().x, firstSlot().y, size, size}, {1, 0});
            quarter->setRotation(turn);
            effect.set(quarter, {.alpha = 1}).frames(quarter);
        }
    }
};

} // namespace

extern const RoomBeansFactory ClassicBingoBeans = {
    .sounds = beansOf<ClassicBingoRoomSoundController>,
    .powerupMeter = beansOf<PowerUpClassicBingoAnimationSkin>,
    .ballDrawer = beansOf<ClassicBingoBallDrawerSkin>,
};

} // namespace bingo

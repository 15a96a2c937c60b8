#pragma once

#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

namespace bingo {

/// A vault of which each step of the charge undoes one more lock, until its sign says that it is open.
class PowerUpHobbanetAnimationSkin final : public BasePowerUpAnimationSkin {
    void createElements() override;
    void playStep(int value, platform::Timeline&) override;

    void createLock(Scenery& panel, int number);

    platform::Timeline gleams_{this};
};

} // namespace bingo

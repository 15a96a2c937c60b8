#pragma once

#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

namespace bingo {

/// A spelling game: each step of the charge turns up one more card, "c", "a", "r" and "car". Both
/// PowerUpOrvantaAnimationPhoneSkin and PowerUpOrvantaAnimationTabletSkin.
class BasePowerUpOrvantaAnimationSkin final : public BasePowerUpAnimationSkin {
    void createElements() override;
    void playStep(int value, platform::Timeline&) override;
    void onSameValue() override { sweep_.play(); }

    void createItem(Scenery& panel, int number);
    void createGlows(Scenery& panel);

    platform::Timeline sweep_{this}, hops_{this};
};

} // namespace bingo

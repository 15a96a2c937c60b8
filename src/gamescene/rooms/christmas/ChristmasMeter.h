#pragma once

#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

namespace bingo {

/// A tree on which each step of the charge lights one more ball, while lights run up to its star.
class PowerUpChristmasAnimationSkin final : public BasePowerUpAnimationSkin {
    void createElements() override;
    void playStep(int value, platform::Timeline&) override;

    void createLights(Scenery& tree, platform::Timeline& lights);
    void createHouseItem(Scenery& tree, int index, const std::string& colour, platform::Point centre);
    void createEffects(Scenery& tree, platform::Timeline& lights);

    platform::Timeline flashes_{this};
};

} // namespace bingo

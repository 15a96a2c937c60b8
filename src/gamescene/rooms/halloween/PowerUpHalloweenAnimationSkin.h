#pragma once

#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

namespace bingo {

/// A climber goes up a mountain, falls off its top, and at the full charge comes back as a zombie.
class PowerUpHalloweenAnimationSkin final : public BasePowerUpAnimationSkin {
    using Timeline = platform::Timeline;

    void createElements() override;
    void playStep(int value, Timeline& scene) override;
    void playStepEnd(Timeline& scene) override;

    /// Hides all but the mountain, and the climber if he is given a height: 0 is its foot and 1 its top.
    void setStage(Timeline& scene, const platform::Rect& mountain, std::optional<double> height = {});
    void playStep25(Timeline& scene);
    void playStep50(Timeline& scene);
    void playStep75(Timeline& scene);
    void playStep100(Timeline& scene);

    Scenery::Picture mountain_, brolt_, glow_, zombie_, particles_, titleReflect_;
    std::vector<Scenery::Picture> smokes_;
};

} // namespace bingo

#pragma once

#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

namespace bingo {

/// A goat flies in, grows up, waves, and at the full charge dances.
class PowerUpSuperVessamorsAnimationSkin final : public BasePowerUpAnimationSkin {
    using Timeline = platform::Timeline;

    void createElements() override;
    void playStep(int value, Timeline& scene) override;
    void playStepEnd(Timeline& scene) override;

    /// Puts all poses in their places, and shows one of them, or none.
    void setStage(Timeline& scene, int shown = 0);
    void playStep25(Timeline& scene);
    void playStep50(Timeline& scene);
    void playStep75(Timeline& scene);
    void playStep100(Timeline& scene);
    void dance(Timeline& scene, double start);
    void lean(Timeline& scene, double width);
    void change(Timeline& scene, int from, int to);

    /// Its poses count from 1.
    const Scenery::Picture& goat(int pose) const { return goats_.at(static_cast<std::size_t>(pose - 1)); }

    std::vector<Scenery::Picture> goats_;
    Scenery::Clip titleReflect_;
    Scenery::Picture particles_, glow_, titleGlow_;
};

} // namespace bingo

#pragma once

#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

namespace bingo {

/// A spelling game: each step of the charge turns up one more card, "c", "a", "r" and "car".
class PowerUpOrvantaAnimationSkin final : public BasePowerUpAnimationSkin {
    void createElements() override;
    void playStep(int value, platform::Timeline&) override;
    void onSameValue() override { sweep_.play(); }

    void createItem(Scenery& panel, int number);
    void createGlows(Scenery& panel);
    void playHops();
    double lift() const { return byLayout(24, 27); }

    /// Of each item, from the left: its letter card and that card's glow.
    std::array<std::pair<Scenery::Picture, Scenery::Picture>, 4> hoppers_;
    platform::Timeline sweep_{this}, hops_{this};
};

} // namespace bingo

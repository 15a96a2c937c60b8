#pragma once

#include "src/gamescene/ScenePanel.h"
#include "src/shared/app/Catalogues.h"

namespace bingo {

struct PowerUpChargerViewEvent {
    static constexpr EventType<Event> USE_POWER_UP{"USE_POWER_UP"};
};

/// A bar that fills, and beside it the power-up on offer. When the bar is full, the two are a button.
class PowerUpChargerSkin final : public ScenePanel {
public:
    PowerUpChargerSkin();
    void initialize() override;

    /// From 0 to 100.
    void setPercentage(int percent);
    void setCurrentPowerup(PowerupPtr powerup, bool isFree);
    void showCantAfford() { showLabel("cantAffordLabel"); }

    /// The hint that invites a tap.
    bool clickHerePlaying() const { return part("power_up_click_here").visible(); }
    void showClickHere();
    void hideClickHere();

private:
    bool isFull() const { return percent_ == 100; }
    void writeReadyTimeline();
    platform::Timeline lightning(double fromY, double toY, const std::shared_ptr<platform::FrameClip>& bolt);
    void showOffer();
    void showPrice();
    void showLabel(std::string_view name);
    void setFlame(bool isBurning);
    void touched(const platform::Touch& touch);

    int percent_ = 0;
    PowerupPtr powerup_;
    bool isFree_ = false;

    std::shared_ptr<platform::Image> icon_;
    std::shared_ptr<platform::Container> labels_, price_, readyEffects_;
    platform::Timeline barLoop_{this}, mask_{this}, popIn_{this}, ready_{this}, flameLoop_{this}, bob_{this};
};

} // namespace bingo

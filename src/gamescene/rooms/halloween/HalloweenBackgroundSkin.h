#pragma once

#include "src/gamescene/rooms/common/background/GameSceneBackground.h"
#include "src/gamescene/rooms/halloween/lightning/Lightning.h"

namespace bingo {

/// The room's picture, struck by lightning every now and then.
class HalloweenBackgroundSkin final : public GameSceneBackgroundSkin {
public:
    void initialize() override;
    void resize(double width, double height) override;
    void preDestroy() override { LightningPool::clearPool(); }

private:
    void awaitStrike();
    void strike();

    std::shared_ptr<Lightning> lightning_;
    std::shared_ptr<platform::Quad> whiteShape_;
};

} // namespace bingo

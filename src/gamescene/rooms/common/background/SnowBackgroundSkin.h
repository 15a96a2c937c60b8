#pragma once

#include "src/gamescene/rooms/common/background/GameSceneBackground.h"

namespace bingo {

/// The room's picture, and the "snow" of its atlas falling over it for as long as the player stays.
class SnowBackgroundSkin final : public GameSceneBackgroundSkin {
public:
    void resize(double width, double height) override;
};

} // namespace bingo

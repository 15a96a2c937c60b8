#pragma once

#include "platform/core/Bean.h"
#include "platform/display/TextureAtlas.h"

namespace bingo {

class BaseCardCell;
class BaseCellAnimation;

/// Plays the short animations of a card's cells. Each is built once for as many cells as show it at the same
/// time, and played again and again.
class CardAnimator final : public platform::Bean {
public:
    platform::TextureAtlas textureAtlas;

    void showReward(BaseCardCell& cell);
    void collectCoin(BaseCardCell& cell);
    void collectKey(BaseCardCell& cell);
    void collectLock(BaseCardCell& cell);
    void collectEnergy(BaseCardCell& cell);
    void collectCash(BaseCardCell& cell);
    void useCoinPowerUp(BaseCardCell& cell);
    void useLockPowerUp(BaseCardCell& cell);
    void useInstantBingoPowerUp(BaseCardCell& cell);
    void useFreeDaubPowerUp(BaseCardCell& cell);

private:
    using AnimationPool = std::vector<std::shared_ptr<BaseCellAnimation>>;

    /// Plays the first one of that class that is free, or a new one.
    template <class Animation> void play(BaseCardCell& cell);

    AnimationPool pool_;
};

} // namespace bingo

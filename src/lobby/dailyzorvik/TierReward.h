#pragma once

#include "src/app/common/ui/Figure.h"
#include "src/shared/app/Catalogues.h"

namespace bingo {

/// The prize below one slot of the daily board: its icon, and its amount in a column of digits, or in a row
/// if the slot is at an end. Its origin is between the two.
class TierReward final : public Figure {
public:
    TierReward(platform::TextureAtlas atlas, platform::TextureAtlas rewardsAtlas, double scale, bool isEnd);

    /// It shows at the next updateReward(). Without one the slot is empty.
    RewardPtr reward;
    void updateReward();

    /// All that it shows; it rests at y 0 and scale 1.
    const std::shared_ptr<platform::Container> container = add<platform::Container>();

private:
    void drawAmount(const std::string& digits);
    void playUpdate(bool restsLow);

    const platform::TextureAtlas rewardsAtlas_;
    const bool isEnd_;
    const double unit_, boxHeight_;
    std::shared_ptr<platform::Container> amount_, icon_;
    std::shared_ptr<platform::FrameClip> effect_;
    platform::Timeline update_{this};
};

} // namespace bingo

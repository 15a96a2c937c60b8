#pragma once

#include "platform/motion/Timeline.h"
#include "src/shared/app/Collections.h"
#include "src/spindlex/Prizes.h"
#include "src/spindlex/view/views3D/Base3DView.h"

// What stands round the wheel.
namespace bingo {

/// Ten tiles that show what each band of scores wins.
class Rewards final : public Base3DView {
public:
    Rewards(platform::Node& container, const SpindlexAssets& assets, const SpindlexRewards& rewardsList);

    /// The score's tile blinks and bounces, and all others darken.
    void animReward(int score);
    /// None is dark any more. The tile that was won stays light, unless its material is reset.
    void resetRewardsView(bool resetMaterial);

private:
    class Reward3DItem;
    std::vector<std::shared_ptr<Reward3DItem>> tiles_;
};

/// The display of the score.
class ScoreScreen final : public Base3DView {
public:
    static constexpr int OVER = 999;
    ScoreScreen(platform::Node& container, const SpindlexAssets& assets);

    void gotoScore(int score);
    void resetScreen();

private:
    void gotoFrame(std::size_t frame);

    const std::vector<platform::Texture> numbers_;
    platform::Timeline blink_{this};
};

/// The five items that the wheel can give: in colour if the player has them, else as shadows.
class Collections final : public Base3DView {
public:
    Collections(platform::Node& container, const SpindlexAssets& assets,
                const std::vector<CollectionItemPtr>& items);
    /// Draws the items anew, as the player owns them now.
    void generateTexture();

private:
    std::vector<std::pair<CollectionItemPtr, platform::Texture>> items_;
};

/// Two sets of lamps that take turns.
class LightsAnimation final : public Base3DView {
public:
    explicit LightsAnimation(platform::Node& container);
};

} // namespace bingo

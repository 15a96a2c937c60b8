#pragma once

#include "src/app/common/ui/Figure.h"
#include "src/lobby/dailyzorvik/PegPath.h"
#include "src/shared/app/Catalogues.h"

namespace platform {
class Particles;
}

namespace bingo {

class Chip;
class TierReward;

/// A tier's prizes, from the left slot to the right one.
using TierRewards = std::array<RewardPtr, PegGrid::NUM_SLOTS>;

/// The pegs, the chip that falls through them, and the slots with their prizes, seen through a window that is
/// less than half as high. Its timelines are parts for the screen's; their cues bubble as
/// ZorvikBoardViewEvent.
class Board final : public Figure {
public:
    static constexpr platform::Point WINDOW{1832, 1062};
    static constexpr double HEIGHT = 2583;

    /// On the special board the chip leaves a trail.
    Board(platform::TextureAtlas atlas, const platform::TextureAtlas& rewardsAtlas, bool isSpecial);

    /// What scrolls behind the window: y 0 shows its top.
    const std::shared_ptr<Figure> boardContainer;

    /// They show at showTierRewards(), or in the course of the next reward timeline.
    void setTierRewards(const TierRewards& rewards);
    void showTierRewards();
    platform::Timeline introRewardTimeline() const;

    /// Chooses a way into that slot, and puts the chip at its start.
    void calculatePath(std::string_view position, int slot);
    /// The fall along that way.
    platform::Timeline getBoardTimeline();
    /// The won slot stands out, and then all show their next prizes.
    platform::Timeline getRewardTimeline();

private:
    void addBackground();
    void addTrail();
    void addPegs();
    void addSlots(const platform::TextureAtlas& rewardsAtlas);
    void addMirrored(const Part& leftHalf);
    platform::Timeline hop(int row);
    platform::Timeline landing();
    platform::Timeline trail(double seconds);
    std::function<void()> cue(const EventKind& kind);

    std::shared_ptr<Chip> chip_;
    std::shared_ptr<platform::Particles> trail_;
    std::shared_ptr<platform::DisplayObject> darkness_, rays_;
    std::vector<std::shared_ptr<TierReward>> slots_;
    PegPath path_{};
};

} // namespace bingo

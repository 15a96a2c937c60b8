#pragma once

#include "src/app/collections/Suites.h"
#include "src/app/common/ui/Figure.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

class RewardSlotBackground;

/// What a suite is traded for, on a card that is grey until the suite is complete, and then pulses. It stands
/// around its position.
class RewardSlot final : public Figure {
public:
    /// Carries the suite's name.
    static constexpr DataType<std::string> CLAIM_CLICKED{"CollectionSlot.CLAIM_CLICKED"};

    RewardSlot(platform::TextureAtlas atlas, const Suite& suite);

    /// Both show at the next validateProperties(). Without a reward the card is empty.
    RewardPtr reward;
    bool enabled = false;
    void validateProperties();

    void playGlow();
    void stopGlow();
    platform::Timeline getSuiteCompleteTimeline() const;
    platform::Timeline getClaimedPrizeTimeline();

private:
    platform::Timeline afterImage(double seconds) const;

    std::shared_ptr<RewardSlotBackground> card_, ghost_;
    std::shared_ptr<platform::Image> backGlow_, frontGlow_, burst_, particles_, ring_;
    platform::Timeline pulse_{this};
};

} // namespace bingo

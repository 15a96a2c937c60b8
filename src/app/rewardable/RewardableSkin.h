#pragma once

#include "src/app/popup/framework/FramedPopup.h"
#include "src/shared/app/Payload.h"

namespace bingo {

enum class RewardableViewState { REWARD, EXPIRED, ALREADY_CLAIMED };

struct RewardableViewEvent {
    static constexpr EventType<Event> CLAIM{"RewardableViewEvent.CLAIM"};
};

/// What a reward link gives, or why it gives nothing.
class RewardableSkin final : public FramedPopup {
public:
    GlobalPayloadSD payload;

    platform::Rect placeOnCanvas() const override { return belowBand(254); }
    void initialize() override;
    void setState(RewardableViewState state);

private:
    struct Reward {
        std::string_view icon;
        platform::Point size;
        int amount;
    };
    std::vector<Reward> rewards() const;
    void addTiles(platform::Container& area);
    /// One reward and its amount, before turning rays. It is 728 x 728.
    std::shared_ptr<platform::Container> addTile(platform::Container& area, const Reward& reward);
};

} // namespace bingo

#pragma once

#include "src/shared/event/app/AppEvents.h"

namespace bingo {

/// An app link that holds a reward.
struct RewardableEvent {
    /// Both carry the link's id.
    static constexpr DataType<std::string> PROCESS_REWARDABLE{"RewardableEvent.PROCESS_REWARDABLE"},
        VALIDATE_REWARDABLE{"RewardableEvent.VALIDATE_REWARDABLE"};
    /// The latest messages have been looked through, and the popups of their new links are queued.
    static constexpr EventType<Event> REWARDABLE_UPDATED{"RewardableEvent.REWARDABLE_UPDATED"};
};

} // namespace bingo

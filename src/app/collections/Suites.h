#pragma once

#include "src/shared/app/Collections.h"

#include <array>

namespace bingo {

/// One of the three rows of a collection: where the records have it, and how it looks.
struct Suite {
    static constexpr std::size_t SIZE = 5;

    std::string_view id;
    std::vector<CollectionItemPtr> CollectionSuitesVO::*items;
    int CollectionCompletionVO::*claims;
    RewardPtr RewardSuitesVO::*reward;
    std::string_view colour, card;

    bool isCompleteIn(const CollectionSuitesVO& room) const {
        const auto isOwned = [](const CollectionItemPtr& item) { return item->quantity > 0; };
        return std::ranges::count_if(room.*items, isOwned) >= static_cast<std::ptrdiff_t>(SIZE);
    }
};

/// From the top of a page to its bottom.
inline constexpr std::array<Suite, 3> SUITES{{
    {CollectionSuiteEnum::COINS, &CollectionSuitesVO::coins, &CollectionCompletionVO::coins,
     &RewardSuitesVO::coins, "blue", "slot_claim_1"},
    {CollectionSuiteEnum::CASH, &CollectionSuitesVO::cash, &CollectionCompletionVO::cash,
     &RewardSuitesVO::cash, "purple", "slot_claim_2"},
    {CollectionSuiteEnum::SPINDLEX, &CollectionSuitesVO::spindlex, &CollectionCompletionVO::spindlex,
     &RewardSuitesVO::spindlex, "orange", "slot_claim_3"},
}};

} // namespace bingo

#pragma once

#include "src/app/collections/Suites.h"
#include "src/app/common/ui/Figure.h"

namespace bingo {

class CollectionSlot;
class DigitsDisplay;
class RewardSlot;

/// A room's fifteen items, a suite to a row, and what each suite is traded for. The one page serves every
/// room in turn. What the player asks for is told on the host, as a CollectionsViewEvent.
class CollectionPage final : public Figure {
public:
    CollectionPage(platform::TextureAtlas atlas, platform::DisplayObject& host);

    /// A suite that has just been claimed changes its look in the course of a little show.
    void update(const platform::TextureAtlas& collectionAtlas, const CollectionSuitesVO& items,
                const RewardSuitesVO& rewardSuites, std::string_view claimedSuite);
    /// Items of other rooms are passed over.
    void highlightNewItems(const std::vector<std::string>& ids);
    void highlightSuite(std::string_view suite);
    /// All that is being shown comes to rest at once.
    void clearAllTimelines();

private:
    struct Row {
        const Suite* suite;
        std::array<std::shared_ptr<CollectionSlot>, Suite::SIZE> slots;
        std::shared_ptr<RewardSlot> reward;
    };
    void highlightClaimedPrize(const Row& row);
    void play(platform::Timeline sequence);

    std::array<Row, SUITES.size()> rows_;
    std::vector<platform::Timeline> running_;
};

/// The page of a room that opens at a higher level.
class LockedCollectionPage final : public Figure {
public:
    explicit LockedCollectionPage(platform::TextureAtlas atlas);
    void setUnlockLevel(std::int64_t level);

private:
    std::shared_ptr<DigitsDisplay> level_;
};

/// The page of a room that isn't open yet.
class ComingSoonPage final : public Figure {
public:
    explicit ComingSoonPage(platform::TextureAtlas atlas);
};

} // namespace bingo

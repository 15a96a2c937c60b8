#pragma once

#include "src/app/collections/Suites.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Figure.h"
#include "src/app/common/ui/Line.h"

namespace bingo {

/// One item of a collection: its picture, or its shadow while the player has none, how many there are, and
/// how to get one.
class CollectionSlot final : public Figure {
public:
    static constexpr EventType<Event> BUY_CLICKED{"CollectionSlot.BUY_CLICKED"};

    CollectionSlot(platform::TextureAtlas atlas, const Suite& suite);

    /// These stand in layers of the page, at the slot's position.
    const std::shared_ptr<platform::Image> icon, shadowIcon;
    const std::shared_ptr<platform::Container> glowContainer = platform::make<platform::Container>();

    const CollectionItemPtr& collectionItemVO() const { return item_; }
    /// The same record again means that its quantity may have changed. Without one the slot is empty.
    void setItem(const CollectionItemPtr& item, const platform::TextureAtlas& collectionAtlas);
    /// Shows whether the item is owned.
    void validateProperties();

    void playGainEffect();
    platform::Timeline getSuiteCompleteTimeline() const;
    platform::Timeline getClaimedPrizeTimeline();

private:
    std::shared_ptr<platform::Container> addBackground(std::string_view colour);
    void addWaysToGet();
    void setQuantity(int quantity);
    void setButtonPrice(int price, std::string_view currency);
    void stopGainEffect();

    const Suite& suite_;
    CollectionItemPtr item_;
    int quantity_ = 0;

    std::shared_ptr<platform::Container> coloured_, grey_, badge_, buyButton_, mysteryLock_;
    std::shared_ptr<Line> price_;
    std::shared_ptr<DigitsDisplay> count_;
    std::shared_ptr<platform::FrameClip> gain_;
    std::shared_ptr<platform::Image> glow_, rings_[2];
    platform::Timeline gaining_{this};
};

} // namespace bingo

#pragma once

#include "src/app/collections/CollectionPage.h"
#include "src/app/popup/framework/FramedPopup.h"

namespace bingo {

/// The frame of the collections: a room's logo, arrows to its neighbours, and one page at a time.
class CollectionsSkin final : public FramedPopup {
public:
    platform::Rect placeOnCanvas() const override;
    void initialize() override;
    void preDestroy() override;

    /// The shown room's logo and items. Without them, locks stand for the items.
    void setCollectionAtlas(const platform::TextureAtlas& atlas);
    void showCollectionScreen(const CollectionSuitesVO& items, const RewardSuitesVO& rewards,
                              std::string_view claimedSuite);
    void showLockedCollectionScreen(std::int64_t unlockLevel);
    void showComingSoonScreen();

    /// If no collection has been shown yet, they wait for the first.
    void highlightNewItems(std::vector<std::string> ids);
    void highlightSuite(std::string_view suite);
    void clearAllTimelines();

private:
    /// Makes the page if this is its first use.
    template <class Page, class... Args> Page& turnTo(std::shared_ptr<Page>& page, Args&... args);

    struct Content {
        platform::TextureAtlas collectionAtlas;
        std::shared_ptr<platform::Container> pages;
        std::shared_ptr<platform::Image> logo;
        std::shared_ptr<CollectionPage> collection;
        std::shared_ptr<LockedCollectionPage> locked;
        std::shared_ptr<ComingSoonPage> comingSoon;
        std::vector<std::string> newItems;
    } content_;
};

} // namespace bingo

/*
 * Holds the popup's frame, buttons and logo, and a container with one page of each kind. A page is
 * made when it is first needed and then reused, and turning to one hides the others. All of this
 * lives in content_, which is emptied when the skin goes. The atlas has to be set before the
 * collection screen is shown, because it is stored here and handed to the page with the items.
 */
#include "src/app/collections/CollectionsSkin.h"

#include "src/app/collections/CollectionsViewEvent.h"

namespace bingo {

platform::Rect CollectionsSkin::placeOnCanvas() const {
    constexpr double overhang = 44; // of the logo and the close button
    return belowBand(105 + overhang, 26 + overhang);
}

void CollectionsSkin::initialize() {
    // Added first, so that the frame, the buttons and the logo lie over the pages.
    content_.pages = view->add<platform::Container>();
    addFrame("border_corner", "border");
    addCloseButton(CollectionsViewEvent::CLOSE_CLICKED);
    addButton({"btn", {-92, 500, 130, 160}}, CollectionsViewEvent::PREVIOUS_PAGE)->setName("previous_page");
    // The same picture as the other button, mirrored by the negative width: it covers 1932 back to
    // 1802.
    addButton({"btn", {1932, 500, -130, 160}}, CollectionsViewEvent::NEXT_PAGE)->setName("next_page");
    content_.logo = view->add<platform::Image>();
    content_.logo->setName("room_logo");
}

void CollectionsSkin::preDestroy() { content_ = {}; }

void CollectionsSkin::setCollectionAtlas(const platform::TextureAtlas& atlas) {
    content_.collectionAtlas = atlas;
    content_.logo->setVisible(atlas.has("logo"));
    // A room without a logo, or with its pictures still to come, leaves the last room's logo
    // hidden.
    if (!atlas.has("logo")) return;
    content_.logo->setTexture(atlas["logo"]);
    content_.logo->fitTexture();
    content_.logo->setPlace({560, -42, 720, 150});
}

// The arguments count only when the page is made; a later call just brings the existing one to the
// front.
template <class Page, class... Args>
Page& CollectionsSkin::turnTo(std::shared_ptr<Page>& page, Args&... args) {
    if (!page) page = content_.pages->add<Page>(textureAtlas, args...);
    for (const auto& each : content_.pages->children()) each->setVisible(each == page);
    return *page;
}

void CollectionsSkin::showCollectionScreen(const CollectionSuitesVO& items, const RewardSuitesVO& rewards,
                                           std::string_view claimedSuite) {
    // The view is the page's host, so the page's clicks are heard where those of the buttons are.
    turnTo(content_.collection, *view).update(content_.collectionAtlas, items, rewards, claimedSuite);
    highlightNewItems(std::exchange(content_.newItems, {}));
}

void CollectionsSkin::showLockedCollectionScreen(std::int64_t unlockLevel) {
    turnTo(content_.locked).setUnlockLevel(unlockLevel);
}

void CollectionsSkin::showComingSoonScreen() { turnTo(content_.comingSoon); }

// Until there is a collection page, as when the first room shown is locked, the ids wait in
// newItems. showCollectionScreen makes the page and then calls this again with them.
void CollectionsSkin::highlightNewItems(std::vector<std::string> ids) {
    if (content_.collection)
        content_.collection->highlightNewItems(ids);
    else
        content_.newItems = std::move(ids);
}

void CollectionsSkin::highlightSuite(std::string_view suite) {
    if (content_.collection) content_.collection->highlightSuite(suite);
}

void CollectionsSkin::clearAllTimelines() {
    if (content_.collection) content_.collection->clearAllTimelines();
}

} // namespace bingo

/*
 * Builds the friend bar, fills its row and slides it in and out. Each build replaces the list and
 * the tiles with new ones made from the public fields, then sets up one slide that ends below the
 * screen; hiding plays it forward and showing plays it in reverse. Tiles are kept by friend id, so
 * that an answer about a gift finds its tile. Taps leave as events on the view, and the bar
 * decides nothing about them itself.
 */
#include "src/lobby/bingoclub/BingoClubSkin.h"

#include "platform/controls/ScrollContainer.h"
#include "src/app/common/ui/PictureLoader.h"
#include "src/lobby/bingoclub/BingoClubItem.h"
#include "src/lobby/bingoclub/BingoClubViewEvent.h"
#include "src/shared/util/Find.h"

namespace bingo {

using namespace platform;

namespace {

constexpr Rect VIEWPORT{348, 52, 1352, 248};
constexpr std::size_t TILES_IN_SIGHT = 5;
constexpr double TILES_TOP = 60, TAB_HEIGHT = 80;

// A negative width mirrors a part and makes it reach to the left: the right border runs from 1704
// back to 1672, just where the background ends (376 + 1296). The right end of CONNECT_BUTTON works
// the same way.
constexpr Part LIST_FRAME[] = {
    {"friendContainer_border", {344, 50, 32, 252}},
    {"friendContainer_background", {376, 50, 1296, 252}},
    {"friendContainer_border", {1704, 50, -32, 252}},
};
constexpr Part CLOSE_TAB[] = {
    {"closeBackground", {0, 0, 398, TAB_HEIGHT}},
    {"closeLabel", {119, 20, 160, 52}},
    {"closeArrow", {64, 30, 44, 34}},
    {"closeArrow", {290, 30, 44, 34}},
};
constexpr Part CONNECT_BUTTON[] = {
    {"barre_01", {0, 0, 106, 212}},        {"barre_02", {106, 0, 1090, 212}},
    {"barre_01", {1302, 0, -106, 212}},    {"barre_fb_logo", {70, 30, 140, 140}},
    {"txt_tap_here", {240, 34, 980, 132}},
};

} // namespace

// Lets go of the list and the tiles, so that a late answer about a gift finds no tile.
void BingoClubSkin::preDestroy() {
    isOpen_ = false;
    list_.reset();
    items_.clear();
}

void BingoClubSkin::initialize() {
    // Must be read before the list is dropped below. The first build has no list and starts at 0.
    const double scrolledTo = list_ ? list_->position() : 0; // friends may come while the player looks
    view->setName("friend_bar");
    view->setVisible(false);
    list_.reset();
    items_.clear();

    const auto bar = view->add<Container>();
    addCloseTab(*bar);
    addGround(*bar, "yellow_background", STRIPE_HEIGHT)->setSmoothing(false);
    add(*bar, LIST_FRAME);
    bar->add<BingoClubTile>(textureAtlas, "profile_container", playerData.get())->setPosition(24, TILES_TOP);
    const auto addFriend = bar->add<BingoClubTile>(textureAtlas, "friend_container");
    addFriend->setName("add_friend");
    addFriend->setPosition(1784, TILES_TOP);
    // Without access to the network's friends, this tile asks for that access instead of inviting.
    tellTap(*addFriend, canGetFbFriends ? BingoClubViewEvent::CLICK_ADD_FRIEND
                                        : BingoClubViewEvent::INCLUDE_FRIENDS_SELECTED);
    canGetFbFriends ? addList(*bar) : addConnectButton(*bar);
    // The new list has to have its row before it can return to the old place.
    if (list_) list_->jump(scrolledTo);
    bar->on(bar->events(), Swipe::VERTICAL, [this](const Swipe& swipe) {
        // Positive y points down, so only a downward swipe closes the bar.
        if (swipe.way.y > 0) view->dispatch(Event(BingoClubViewEvent::CLICK_CLOSE));
    });

    const Rect place = strip();
    // Turns the distance from the strip's top to the screen's bottom into the bar's own units.
    // With a screen 1000 high and a strip 100 high at y 900, it is exactly HEIGHT. The slide adds
    // TAB_HEIGHT because the close tab stands above the bar and must leave too.
    const double screenBottom = (screenModel->screenHeight - place.y) * HEIGHT / place.height;
    slide_.kill().to(bar, 0.3, {.y = screenBottom + TAB_HEIGHT}).then(&BingoClubSkin::onClosed).play();
}

void BingoClubSkin::addCloseTab(Container& bar) {
    const auto tab = bar.add<Container>();
    add(*tab, CLOSE_TAB);
    tab->setPosition((CANVAS_WIDTH - tab->width()) / 2, -TAB_HEIGHT);
    tellTap(*tab, BingoClubViewEvent::CLICK_CLOSE);
}

void BingoClubSkin::addConnectButton(Container& bar) {
    const auto button = bar.add<Container>();
    add(*button, CONNECT_BUTTON);
    button->setPosition(373, 70);
    tellTap(*button, BingoClubViewEvent::INCLUDE_FRIENDS_SELECTED);
}

void BingoClubSkin::addList(Container& bar) {
    list_ = bar.add<ScrollContainer>(VIEWPORT.width, VIEWPORT.height, ScrollContainer::Flow::Right);
    list_->setPosition(VIEWPORT.x, VIEWPORT.y);
    if (!friends) return;

    // The whole row is one item, so that gift boxes may reach over their tiles' edges.
    const std::size_t count = std::max(friends->size(), TILES_IN_SIGHT);
    // Five tiles share 1352 units, 270.4 each. A tile shrinks from 244 to about 230 wide, which
    // leaves a gap of about 40. With two friends, count is 5 and three slots are empty; with
    // eight, the row is wider than the viewport and scrolls.
    const double pitch = VIEWPORT.width / TILES_IN_SIGHT, across = VIEWPORT.width / 1432,
                 down = VIEWPORT.height / 252;
    const auto row = make<Container>();
    // The transparent quad gives the row its full width, including the margins outside the first
    // and last tiles.
    row->add<Quad>(pitch * static_cast<double>(count), VIEWPORT.height, 0)->setAlpha(0);
    for (std::size_t i = 0; i < count; ++i) {
        std::shared_ptr<BingoClubTile> tile;
        if (i < friends->size()) {
            const UserPtr& user = (*friends)[i];
            // If an id came twice, both tiles would show, but only the later one would get the
            // answers.
            tile = items_[user->id] = row->add<BingoClubItem>(textureAtlas, rewardTextureAtlas, user);
            if (user->gifting.sendState == GiftSendStateEnum::WAITING)
                view->dispatch(DataEvent<UserPtr>(BingoClubViewEvent::CHECK_IF_GIFTING_AVAILABLE, user));
        } else {
            tile = row->add<BingoClubTile>(textureAtlas, "friend_container");
            tile->setName("empty_slot");
            tellTap(*tile, BingoClubViewEvent::CLICK_ADD_FRIEND);
        }
        tile->setScale(across, down);
        tile->setPosition(pitch * (static_cast<double>(i) + 0.5) - BingoClubTile::WIDTH * across / 2,
                          10 * down);
    }
    list_->items().add(row);
}

void BingoClubSkin::tellTap(DisplayObject& object, const EventType<Event>& event) {
    object.on(object.events(), Tap::TYPE, [this, event] { view->dispatch(Event(event)); });
}

// Reverses the slide from wherever it is, so a bar that is still leaving turns back. After a close
// the list stands at -1352, which is clamped to 0, so the friends glide in; a position already in
// range stays as it is.
void BingoClubSkin::show() {
    if (auto* pictures = PictureLoaderManager::getInstance()) pictures->loadMissing();
    view->setVisible(true);
    slide_.reverse();
    if (list_) list_->glide(std::clamp(list_->position(), 0.0, list_->end()), 1);
    isOpen_ = true;
}

// Runs when the slide has reached its lower end, also after a build that nobody followed with
// show. Until then isOpen() keeps its value, even though hide() has been called.
void BingoClubSkin::onClosed() {
    view->setVisible(false);
    isOpen_ = false;
    if (list_) list_->jump(-VIEWPORT.width); // from where the friends come in the next time
}

void BingoClubSkin::updateCurrentPageGiftingState(const std::string& friendId) {
    if (const auto item = findIn(items_, friendId)) item->updateGiftingState();
}

void BingoClubSkin::collectGift(const std::string& friendId) {
    if (const auto item = findIn(items_, friendId)) item->collectGift();
}

} // namespace bingo

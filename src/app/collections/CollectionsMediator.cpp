/*
 * Runs the collections popup: it chooses the room, loads its pictures, decides which kind of page
 * is shown, and sends purchases and claims. A page comes up by way of loadPage, showPage,
 * showPictures and drawPage; a changed quantity or late pictures enter that path further down.
 * What has to last between these steps is kept in visit_. Answers to purchases and claims aren't
 * drawn directly, but change the models that drawPage reads. A second controller turns completed
 * and claimed suites into sounds.
 */
#include "src/app/collections/CollectionsMediator.h"

#include "src/app/collections/CollectionsSkin.h"
#include "src/app/collections/CollectionsViewEvent.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/assets/LoadBundle.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/login/CheckMaintenanceEvent.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/soundsystem/SoundStage.h"

namespace bingo {

namespace {

class CollectionsMediator final : public FramedPopupMediator {
public:
    void postConstruct() override {
        using Self = CollectionsMediator;
        using View = CollectionsViewEvent;
        visit_ = {};
        present(*skin, AssetEnum::HEADER_COLLECTION_ATLAS);
        on(*skin, View::NEXT_PAGE, [this] { turnPage(1); });
        on(*skin, View::PREVIOUS_PAGE, [this] { turnPage(-1); });
        on(*skin, View::BUY_COLLECTION_ITEM, &Self::buy);
        on(*skin, View::COLLECT_PRIZE, &Self::claim);
        on(*skin, View::CLOSE_CLICKED, &Self::clickAndClose);

        // Serves a page that was opened without its pictures. Bundles of the neighbours end here
        // too, so the id has to be that of the room on view.
        on(FileBundleToLoadEvent::COMPLETE, [this](const FileBundleToLoadEvent& late) {
            if (visit_.lacksPictures && late.id == bundleOf(visit_.collectionSelectedRoomIndex))
                showPictures(true);
        });
        on(CollectionsEvent::SHOW_COLLECTIONS, &Self::show);
        on(CollectionItemsEvent::QUANTITY_UPDATED, &Self::drawPage);
        // The model's change leads to drawPage, which uses claimedSuite up, so the name has to be
        // in place before that.
        on(
            UserCollectionRewardClaimResponseEvent::TYPE,
            [this] { visit_.claimedSuite = std::exchange(visit_.askedSuite, {}); },
            Hears::EARLY); // before the model changes
        on(UserCollectionRewardClaimResponseEvent::TYPE,
           [this] { dispatch(CollectionItemsEvent::SUITE_CLAIMED); });
        on(BackToLobbyConfirmEvent::TYPE, &Self::close);
    }

private:
    void onClosed() override { dispatch(AppEvent::CLOSE_COLLECTIONS); }

    /// If the screen can't come it closes unseen, because somebody may be waiting for that.
    void show(const DataEvent<std::vector<std::string>>& won) {
        // The ids wait here until showPage has drawn a page on which they can be highlighted.
        visit_.highlightedItems = won.data;
        const auto load = [this] { loadPage(rooms->currentSelectedRoomIndex()); };
        if (!won.data.empty()) return load(); // after a round, the player sees nothing else meanwhile
        dispatch(CheckMaintenanceEvent(this, load, [this] { close(); }));
    }

    // The index moves only in showPage, so until a load has ended a step counts from the page
    // still on view. It may run past either end, as roomAt wraps it.
    void turnPage(int step) {
        click();
        loadPage(visit_.collectionSelectedRoomIndex + step);
    }

    /// The neighbours' pictures are loaded along, so that the next page is ready at once.
    void loadPage(int index) {
        // Without rooms roomAt would divide by zero, and the names below all depend on it.
        if (rooms->rooms.empty()) return close();
        hold({atlasOf(index - 1), atlasOf(index), atlasOf(index + 1)});
        // A failed load still leads to showPage, which then opens the page without pictures.
        loadBundle(busy(), bundleOf(index), {atlasOf(index)},
                   [this, index](bool isLoaded) { showPage(index, isLoaded); });
        for (const int neighbour : {index - 1, index + 1})
            dispatch(FileBundleToLoadEvent::LOAD, bundleOf(neighbour), std::vector{atlasOf(neighbour)});
    }

    /// Keeps these in memory, and lets go of those before.
    void hold(const std::vector<std::string>& atlases) {
        // The new atlases are taken before the old ones are let go. Turning from room 3 to room 4
        // goes from 2, 3, 4 to 3, 4, 5, so 3 and 4 are in use throughout and needn't be loaded
        // again.
        const auto before = std::exchange(visit_.atlases, {});
        for (const std::string& atlas : atlases)
            keep(visit_.atlases.emplace_back(textureManager->use(atlas)));
        for (const auto& atlas : before) atlas->end();
    }

    void showPage(int index, bool hasPictures) {
        visit_.collectionSelectedRoomIndex = index;
        visit_.room = roomAt(index);
        // This reads highlightedItems before it is emptied below. With items just won the array is
        // all false, so the drawing celebrates each complete suite of the room, even one that was
        // complete before.
        visit_.wasComplete.fill(visit_.highlightedItems.empty());
        // The same page object serves the next room, so effects begun for the old room's items
        // would run on over the new ones.
        skin->clearAllTimelines();
        showPictures(hasPictures);
        // Comes after the drawing, because the slots must hold the room's items by then. The ids
        // are used up, so turning the page doesn't highlight them again.
        if (!visit_.highlightedItems.empty())
            skin->highlightNewItems(std::exchange(visit_.highlightedItems, {}));
        open();
        // Asks once more in the background. The listener for COMPLETE puts the pictures in if they
        // arrive.
        if (!hasPictures) dispatch(FileBundleToLoadEvent::LOAD, bundleOf(index), std::vector{atlasOf(index)});
    }

    /// If the room's pictures come late, they take their places in the open page.
    void showPictures(bool areLoaded) {
        visit_.lacksPictures = !areLoaded;
        // An empty atlas hides the logo and gives the slots their substitute picture.
        skin->setCollectionAtlas(
            areLoaded ? textureManager->getTextureAtlas(atlasOf(visit_.collectionSelectedRoomIndex))
                      : platform::TextureAtlas());
        drawPage();
    }

    void drawPage() {
        // A quantity may change before the first page is shown.
        if (!visit_.room) return;
        const RoomVO& room = *visit_.room;
        if (!room.enabled()) return skin->showComingSoonScreen();
        // A player exactly at the unlock level gets in, and the featured room is open at any
        // level. The comparison works on the true values even if one type is signed and the other
        // isn't.
        if (std::cmp_greater(room.unlockLevel, mainUser->userVO->stats.level.get())
            && room.id != settings->featuredRoomId())
            return skin->showLockedCollectionScreen(room.unlockLevel);

        const auto items = collections->getCollectionItemByRoomId(room.id);
        // The claimed suite is handed over once, so the next drawing is an ordinary one.
        skin->showCollectionScreen(*items, rewardsOf(room.id), std::exchange(visit_.claimedSuite, {}));
        highlightCompleted(*items);
    }

    /// The first claim of a suite gives more than the later ones.
    RewardSuitesVO rewardsOf(const std::string& roomId) const {
        const CollectionCompletionVO claims = collections->claimsIn(roomId);
        RewardSuitesVO all;
        // For a room "r" and a suite "s" the key is "r_collection_completion_s_1" while the suite
        // is unclaimed, and ends in "_2" after that, however many claims there were.
        for (const Suite& suite : SUITES)
            all.*suite.reward =
                rewards->getRewardById(roomId + "_collection_completion_" + std::string(suite.id)
                                       + (claims.*suite.claims == 0 ? "_1" : "_2"));
        return all;
    }

    void highlightCompleted(const CollectionSuitesVO& items) {
        bool isAnyNew = false;
        for (std::size_t i = 0; i < SUITES.size(); ++i) {
            const bool isComplete = SUITES[i].isCompleteIn(items);
            // The new state is stored in either case, and only a step from incomplete to complete
            // is celebrated. A suite that a claim has broken up can therefore be celebrated again
            // once it is refilled.
            if (std::exchange(visit_.wasComplete[i], isComplete) || !isComplete) continue;
            skin->highlightSuite(SUITES[i].id);
            isAnyNew = true;
        }
        // Sent once even if several suites became complete together, so the sound plays once.
        if (isAnyNew) dispatch(CollectionItemsEvent::SUITE_COMPLETE);
    }

    void buy(const DataEvent<CollectionItemPtr>& wanted) {
        using Source = StoreBundleSourceEnum;
        const CollectionItemVO& item = *wanted.data;
        const auto source = getEnum<Source>(item.currency.get());
        const int price = static_cast<int>(item.price);
        click();
        if (source == Source::COINS && !mainUser->canBuyWithCoins(price))
            return dispatch(AppEvent::OPEN_HARD_CURRENCY_COINS);
        // A currency that matches no source leads to the cash store as well. Past this point
        // source holds a value, which the request below relies on.
        if (!source || (source == Source::CASH && !mainUser->canBuyWithCash(price)))
            return dispatch(AppEvent::OPEN_HARD_CURRENCY_CASH);
        dispatch(SoundEvent::STORE_BUY_SOUND);
        ask(UserCollectionBundlePurchaseEvent(mainUser->userVO->id, item.bundleId.get(), *source),
            UserCollectionBundlePurchaseResponseEvent::TYPE);
    }

    void claim(const DataEvent<std::string>& suite) {
        // The suite is only asked for at this stage. It moves to claimedSuite when the answer
        // arrives, so a failed claim starts no show.
        visit_.askedSuite = suite.data;
        click();
        ask(UserCollectionRewardClaimEvent(mainUser->userVO->id, visit_.room->id, suite.data),
            UserCollectionRewardClaimResponseEvent::TYPE);
        // Logged when the player asks, without waiting for the answer.
        dispatch(SessionMEvent::LOG_ACTION, SessionMActions::TRADE_COLLECTION);
    }

    /// The answer reaches the page by way of the model.
    template <class Request> void ask(const Request& request, const EventKind& answer) {
        busy()
            .dispatch(request)
            .waitFor(answer)
            .orElse(RestErrorFor(request), &CollectionsMediator::awaitOutcome)
            .start();
    }

    /// The rooms stand in a ring.
    const RoomPtr& roomAt(int index) const {
        const int count = static_cast<int>(rooms->rooms.size());
        // The remainder of a negative number is negative in C++, hence the added count. With 5
        // rooms, -1 gives (-1 + 5) % 5 = 4, the last room, and 5 gives 0. There must be at least
        // one room.
        return rooms->rooms[static_cast<std::size_t>((index % count + count) % count)];
    }
    std::string atlasOf(int index) const {
        return AssetEnum::COLLECTIONS_PREFIX + roomAt(index)->id + "Atlas";
    }

    // The name is built from the room's id and not from the index, so indices that wrap to the
    // same room share a bundle, and the listener for COMPLETE can recognise it.
    std::string bundleOf(int index) const { return "CollectionsMediator" + atlasOf(index); }

    Inject<CollectionsSkin> skin{this};
    Inject<CollectionModel> collections{this};
    Inject<RoomModel> rooms{this};
    Inject<RewardModel> rewards{this};
    Inject<MainUserModel> mainUser{this};
    Inject<SettingsModel> settings{this};

    /// What holds for one opening.
    struct Visit {
        // Not wrapped: it goes below 0 or beyond the last room as the player keeps turning.
        int collectionSelectedRoomIndex = 0;
        RoomPtr room; // none until the first page is shown
        bool lacksPictures = false;
        std::vector<std::shared_ptr<platform::Tie>> atlases;
        std::vector<std::string> highlightedItems;
        /// The next drawing celebrates the claim that the servers have confirmed.
        std::string askedSuite, claimedSuite;
        /// At the last drawing. A new page counts as complete, so that it celebrates nothing, unless the
        /// player comes with items just won.
        std::array<bool, SUITES.size()> wasComplete{};
    } visit_;
};

// Adds its two sounds when it is set up and removes the same two when it goes, so the sound system
// holds them only for that time.
class CollectionsSoundCtrl final : public BaseController {
public:
    void postConstruct() override {
        soundSystem->addEmbedded({complete_, claimed_}, SoundChannelEnum::SFX_CHANNEL_ID);
        on(CollectionItemsEvent::SUITE_COMPLETE, [this] { soundSystem->play(complete_); });
        on(CollectionItemsEvent::SUITE_CLAIMED, [this] { soundSystem->play(claimed_); });
    }
    void preDestroy() override { soundSystem->removeSounds({complete_, claimed_}); }

private:
    Inject<SoundStage> soundSystem{this};
    const std::string complete_ = AssetEnum::SFX_COLLECTIONS_SUITE_COMPLETE,
                      claimed_ = AssetEnum::SFX_COLLECTIONS_SUITE_CLAIMED;
};

constexpr auto CollectionsBeans = beansOf<CollectionsSkin, CollectionsMediator, CollectionsSoundCtrl>;

} // namespace

const Plugin collectionsPlugin = {.init = CollectionsPluginEvent::INIT_COLLECTIONS,
                                  .ready = CollectionsPluginEvent::COLLECTIONS_INITIALIZED,
                                  .clear = CollectionsPluginEvent::CLEAR_COLLECTIONS,
                                  .cleared = CollectionsPluginEvent::COLLECTIONS_CLEARED,
                                  .assets = {AssetEnum::HEADER_COLLECTION_ATLAS},
                                  .beans = CollectionsBeans};

} // namespace bingo

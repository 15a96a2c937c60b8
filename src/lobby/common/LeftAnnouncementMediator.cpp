/*
 * Picks one promotion for a button at the lobby's left edge, draws it and leads a tap on to what
 * it promotes. The mediator weighs user, sales, settings, ads and rooms in a fixed order and keeps
 * the winner as the current choice. A choice with an ad has its picture fetched first, and the
 * skin is drawn when the bundle is complete; a failure rules that ad out and the choice is made
 * again. Later answers repeat the choice but redraw only if it differs. A tap comes back from the
 * skin as an event and acts on the current choice.
 */
#include "src/app/busy/BehindBusyIcon.h"
#include "src/app/common/assets/FileInfoModel.h"
#include "src/lobby/common/LobbyBeans.h"
#include "src/lobby/common/LobbyParts.h"
#include "src/lobby/offers/OffersEvents.h"
#include "src/shared/app/Ads.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"

#include <set>

namespace bingo {

namespace {

/// What the button promotes, the most wanted first.
enum class LeftAnnouncementState {
    // choose() tests its cases by itself in this order, so a new state needs a place there too,
    // and in setState() and onClicked().
    LOBBY_OFFER,
    SALE_EXTERNAL_ASSET,
    TAPJOY_EXTERNAL_ASSET,
    FEATURED_ROOM,
    STARTER_PACK,
    STORE_EXTERNAL_ASSET,
    GAME_GUIDE
};
using enum LeftAnnouncementState;

struct LeftAnnouncementViewEvent {
    static constexpr EventType<Event> BUTTON_CLICKED{"BUTTON_CLICKED"};
};

class LeftAnnouncementSkin final : public Skin {
public:
    // setState() reads these without a check: setViewState() sets both atlases before the featured
    // room is drawn, and onImageLoaded() sets the texture before an ad is.
    platform::TextureAtlas roomAtlas, lobbyAtlas;
    platform::Texture externalTexture;

    // The same sizes as the squares that postConstruct() gives to onStage().
    platform::Point design() const override {
        return screenModel->isPhone() ? platform::Point{392, 392} : platform::Point{451, 451};
    }
    void initialize() override { view->setName("announcement"); }

    // Draws from nothing each time. The pulse is stopped before the view is emptied, or it would
    // go on moving a glow that is no longer shown.
    void setState(LeftAnnouncementState state) {
        pulse_.kill();
        view->removeAll();
        const platform::Point badge{391, 298};
        const auto pack = screenModel->isPhone() ? platform::Point{364, 346} : platform::Point{404, 384};
        if (state == FEATURED_ROOM) {
            // The glow is added first, so that it lies under the picture.
            addGlow(lobbyAtlas["badge_glow"], badge);
            addImage(roomAtlas["badge"], badge);
        } else if (state == STARTER_PACK) {
            addGlow(textureAtlas["starter_pack_icon_glow"], pack);
            addImage(textureAtlas["starter_pack_icon"], pack);
        } else if (state == GAME_GUIDE) {
            addImage(textureAtlas["game_guide_icon"], {426, 324});
        } else {
            // All the states that carry an ad end here and share one texture.
            addImage(externalTexture, badge).setName("ad");
        }
    }

private:
    // Position and pivot are both the centre, so pictures of any size share one middle: on a phone
    // it is 196, 196 in the square of 392.
    platform::Image& addCentred(const platform::Texture& picture, platform::Point size) {
        return *put(*view, picture, {design().x / 2, design().y / 2, size.x, size.y}, Pivot::CENTRE);
    }
    platform::Image& addImage(const platform::Texture& picture, platform::Point size) {
        auto& image = addCentred(picture, size);
        // The skin only reports the tap, as it doesn't know which ad or room is meant.
        image.on(image.events(), platform::Tap::TYPE,
                 [this] { view->dispatch(Event(LeftAnnouncementViewEvent::BUTTON_CLICKED)); });
        return image;
    }
    void addGlow(const platform::Texture& picture, platform::Point size) {
        auto& glow = addCentred(picture, size);
        // The glow lets taps through and starts unseen. It takes half a second to appear and half
        // a second to fade, so a round lasts one second.
        glow.setTouchable(false);
        glow.setAlpha(0);
        pulse_.to(glow, 0.5, {.alpha = 1}).then().to(glow, 0.5, {.alpha = 0}).repeat().play();
    }

    platform::Timeline pulse_{this};
};

class LeftAnnouncementMediator final : public LobbyMediator {
public:
    void postConstruct() override {
        using Self = LeftAnnouncementMediator;
        build(*skin, AssetEnum::REWARDS_ATLAS, onStage({0, 667, 392, 392}, {0, 776, 451, 451}));
        // Has to be empty before the first choice, so that a picture that failed in an earlier
        // stay is tried again. The file events are bound before setViewState() too, so that no
        // answer to its request is missed.
        withoutImage_.clear();
        on(FileBundleToLoadEvent::COMPLETE, &Self::onImageLoaded);
        on(FileBundleToLoadEvent::FAILED, &Self::onImageFailed);
        setViewState();
        on(*skin, LeftAnnouncementViewEvent::BUTTON_CLICKED, &Self::onClicked);
        restOnRoomChoice(*skin);
        // What it depends on may come late.
        on(UserSummaryResponseEvent::TYPE, &Self::update);
        on(AdsResponseEvent::TYPE, &Self::update);
        on(SettingResponseEvent::TYPE, &Self::update);
        on(InventoryEvent::UPDATED, &Self::update);
        on(TransactionEvent::INITIALIZATION_COMPLETE, &Self::update);
    }

private:
    struct Choice {
        LeftAnnouncementState state = GAME_GUIDE;
        AdPtr ad = {};           // whose picture it shows
        std::string roomId = {}; // the featured one
        // Covers all three members, so another ad in the same state counts as a change.
        bool operator==(const Choice&) const = default;
    };

    // Returns at the first case that holds. If Tapjoy is enabled but the picture of its only ad
    // has failed, first(BL_TAPJOY) is null and the featured room is tried next.
    Choice choose() const {
        using enum AdPositionEnum;
        // Gives the first ad at a position whose picture hasn't failed, or null when none is left.
        const auto first = [this](AdPositionEnum position) {
            for (const AdPtr& ad : ads->getAdByPosition(position))
                if (!withoutImage_.contains(ad->hash)) return ad;
            return AdPtr();
        };
        // Stands before the offers, so this type of user gets the guide whatever is on sale.
        if (mainUser->customerType() == CustomerTypeEnum::INEXPERIENCED_USER) return {GAME_GUIDE};
        if (sales->getSaleByScope(SaleScope::LOBBY_OFFER) && first(BL_LOBBY_OFFER))
            return {LOBBY_OFFER, first(BL_LOBBY_OFFER)};
        if (settings->specialSaleEnabled && first(BL_SALE)) return {SALE_EXTERNAL_ASSET, first(BL_SALE)};
        if (settings->tapjoyEnabled() && first(BL_TAPJOY)) return {TAPJOY_EXTERNAL_ASSET, first(BL_TAPJOY)};
        const RoomPtr room = rooms->getRoomById(settings->featuredRoomId());
        // The ad at this position only switches the case on. The choice carries the room's id and
        // no ad, so no picture is fetched and the room's own badge is drawn.
        if (first(BL_FEATURED_ROOM) && room && room->enabled()) return {FEATURED_ROOM, {}, room->id};
        // Only for a player who has spent nothing, and not while the special sale is on, even if
        // that sale has no picture to show.
        if (mainUser->totalSpent <= 0 && !settings->specialSaleEnabled
            && sales->getSaleByScope(SaleScope::STARTER_PACK))
            return {STARTER_PACK};
        if (first(BL_STORE)) return {STORE_EXTERNAL_ASSET, first(BL_STORE)};
        return {GAME_GUIDE};
    }

    void update() {
        // An answer that leaves the choice as it was neither loads the picture again nor restarts
        // the pulse.
        if (choose() != current_) setViewState();
    }

    void setViewState() {
        logger().debug("LeftAnnouncementMediator._setViewState() : User is {0}", mainUser->customerType());
        // Stored before any request goes out, because bundleId() and both file handlers read it.
        current_ = choose();
        if (const AdPtr ad = current_.ad) {
            // The bundle names its file by the hash alone, so the file is registered under that
            // hash first. The skin keeps what it shows until the picture is there.
            files->addMedium(ad->hash, ad->mediaUrl, files->adsRelativePath);
            return dispatch(FileBundleToLoadEvent::LOAD, bundleId(), std::vector{ad->hash});
        }
        if (current_.state == FEATURED_ROOM) {
            skin->roomAtlas = textureManager->getTextureAtlas(lobbyAtlasOf(current_.roomId));
            skin->lobbyAtlas = textureManager->getTextureAtlas(AssetEnum::LOBBY_ATLAS);
        }
        skin->setState(current_.state);
    }

    // The category tells this mediator's bundles from those of others, the hash one ad from
    // another. Needs a choice with an ad.
    std::string bundleId() const { return logger().category() + current_.ad->hash; }

    void onImageLoaded(const FileBundleToLoadEvent& bundle) {
        // Ignores other bundles and late ones: once the choice has moved from one ad to another,
        // the first one's picture no longer belongs on the button.
        if (!current_.ad || bundle.id != bundleId()) return;
        skin->externalTexture = textureManager->getTexture(current_.ad->hash);
        skin->setState(current_.state);
    }

    /// The next in order takes the place of an ad that can't be shown.
    void onImageFailed(const FileBundleToLoadEvent& bundle) {
        if (!current_.ad || bundle.id != bundleId()) return;
        // Must come before the new choice, or the same ad would win again and be requested without
        // end. Each failure takes out one ad, and the guide needs none, so the retries come to an
        // end.
        withoutImage_.insert(current_.ad->hash);
        setViewState();
    }

    void onClicked() {
        // Reads the ad's action, so it may be used only in states that carry an ad.
        const auto mentions = [this](const char* word) {
            return current_.ad->action.find(word) != std::string::npos;
        };
        click();
        switch (current_.state) {
        case LOBBY_OFFER:
            return openOffers();
        case SALE_EXTERNAL_ASSET:
            return dispatch(mentions("coins") ? AppEvent::OPEN_HARD_CURRENCY_COINS
                                              : AppEvent::OPEN_HARD_CURRENCY_CASH);
        case TAPJOY_EXTERNAL_ASSET:
            return dispatch(mentions("coins") ? TapJoyBingoEvent::SHOW_TAPJOY_COINS_OFFERS
                                              : TapJoyBingoEvent::SHOW_TAPJOY_CASH_OFFERS);
        case FEATURED_ROOM:
            return chooseRoom(beans(), current_.roomId, "Lobby Button");
        case STARTER_PACK:
            return dispatch(LobbyNavigationEvent::SHOW_STARTER_PACK);
        case STORE_EXTERNAL_ASSET:
            // An action with both words opens the keys, as they are looked for first; one with
            // neither opens the tickets.
            return dispatch(mentions("keys")       ? AppEvent::OPEN_SOFT_CURRENCY_KEYS
                            : mentions("powerups") ? AppEvent::OPEN_SOFT_CURRENCY_POWERUPS
                                                   : AppEvent::OPEN_SOFT_CURRENCY_TICKETS);
        case GAME_GUIDE:
            return dispatch(AppEvent::OPEN_GAME_GUIDE);
        }
    }

    /// The offers' picture may still be on its way.
    void openOffers() {
        // LobbyNavigationController answers this request with the open event, or with an init
        // error that names the same request. The error becomes a message that the offers are still
        // loading.
        behindBusyIcon(flow(), *dispatcher)
            .dispatch(LobbyNavigationEvent::SHOW_OFFERS_POPUP)
            .waitFor(OffersEvent::OPEN)
            .orElse(InitErrorFor(LobbyNavigationEvent::SHOW_OFFERS_POPUP),
                    [this] { dispatch(MobileErrorEvent::STILL_LOADING); })
            .start();
    }

    Inject<LeftAnnouncementSkin> skin{this};
    Inject<MainUserModel> mainUser{this};
    Inject<RoomModel> rooms{this};
    Inject<SettingsModel> settings{this};
    Inject<SaleModel> sales{this};
    Inject<AdsModel> ads{this};
    Inject<FileInfoModel> files{this};
    Choice current_;
    std::set<std::string> withoutImage_; // the hashes of ads, for this stay
};

} // namespace

BeanList leftAnnouncementBeans(const platform::Beans& beans) {
    return beansOf<LeftAnnouncementSkin, LeftAnnouncementMediator>(beans);
}

} // namespace bingo

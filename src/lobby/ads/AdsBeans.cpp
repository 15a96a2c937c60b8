#include "src/lobby/ads/AdsBeans.h"

#include "platform/device/Device.h"
#include "src/app/common/assets/FileInfoModel.h"
#include "src/app/common/assets/LoadBundle.h"
#include "src/app/popup/framework/OneTimePopupMediator.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/lobby/common/LobbyParts.h"
#include "src/shared/Build.h"
#include "src/shared/app/Ads.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

namespace {

struct AdViewEvent {
    static constexpr EventType<Event> LOAD_TEXTURE{"AdViewEvent.LOAD_TEXTURE"},
        CLOSE_VIEW{"AdViewEvent.CLOSE_VIEW"}, BUTTON_CLICKED{"AdViewEvent.BUTTON_CLICKED"};
};

/// A picture with one button. It asks for the picture when its turn has come, and stays out of sight until
/// then.
class AdSkin final : public FramedPopup {
public:
    std::string buttonText;
    std::optional<platform::Texture> textureBackground;

    platform::Rect placeOnCanvas() const override { return belowBand(244); }
    void initialize() override {
        if (!textureBackground) return;
        addBackground(*textureBackground);
        addFrame("yellow_border_corner", "yellow_border");
        addCloseButton(AdViewEvent::CLOSE_VIEW);
        button_ = addGreenButton({616, 909, 608, 184}, buttonText);
        button_->setName("ad_btn");
        allowPress();
        on(button_->events(), platform::Button::TRIGGERED,
           [this] { view->dispatch(Event(AdViewEvent::BUTTON_CLICKED)); });
    }

    /// Only the next press counts.
    void allowPress() { button_->setOnce(); }

    void show() override {
        isDue_ = true;
        textureBackground ? showAfterLoad() : void(view->dispatch(Event(AdViewEvent::LOAD_TEXTURE)));
    }
    void showAfterLoad() {
        if (isDue_) FramedPopup::show();
    }
    void hide() override {
        isDue_ = false;
        FramedPopup::hide();
    }

private:
    std::shared_ptr<platform::Button> button_;
    bool isDue_ = false;
};

/// One ad, from its request until it is answered. Its position says what the button does.
class BaseAdMediator final : public OneTimePopupMediator<AdSkin> {
public:
    struct Position {
        DataType<AdPtr> request;
        const char *label, *labelWithAction;
        void (BaseAdMediator::*act)();
    };
    static const Position POSITIONS[8];

    BaseAdMediator(const Position& position, AdPtr ad) : position_(position), ad_(std::move(ad)) {}

private:
    void setUp() override {
        skin->buttonText =
            position_.labelWithAction && !ad_->action.empty() ? position_.labelWithAction : position_.label;
        present(*skin, AssetEnum::STARTERPACK_MAILBOX_FBREWARD_ATLAS);
        on(*skin, AdViewEvent::LOAD_TEXTURE, &BaseAdMediator::loadPicture);
        on(*skin, AdViewEvent::BUTTON_CLICKED, [this] {
            track(true);
            click();
            std::invoke(position_.act, this);
        });
        on(*skin, AdViewEvent::CLOSE_VIEW, [this] {
            if (!isTracked_) track(false);
            clickAndClose();
        });
    }

    void loadPicture() {
        files->addMedium(ad_->hash, ad_->mediaUrl, files->adsRelativePath);
        loadBundle(busy(), logger().category() + ad_->hash, {ad_->hash},
                   [this](bool isLoaded) { isLoaded ? showPicture() : onClosed(); });
    }
    void showPicture() {
        skin->textureBackground = getTexture(ad_->hash);
        present(*skin, AssetEnum::STARTERPACK_MAILBOX_FBREWARD_ATLAS);
        skin->showAfterLoad();
    }

    void track(bool isClicked) {
        isTracked_ = true;
        Json facts;
        facts.member("location") = "Lobby";
        facts.member("name") = ad_->name;
        facts.member("userClicked") = isClicked;
        dispatch(MixPanelEvent::TRACK_CUSTOM_ADS, facts);
    }

    /// The ad stays until the store covers it, and doesn't come back.
    void openStore(const EventType<Event>& store) {
        on(*skin, PopupViewEvent::POPUP_HIDDEN, [this] {
            dispatch(PopupEvent::REMOVE_POPUP_IN_STACK, *skin);
            onClosed();
        });
        on(AppNativeDialogEvent::ALERT_CLOSED, &BaseAdMediator::allowAnotherTry);
        dispatch(store);
    }
    /// An alert may have come instead of the store.
    void allowAnotherTry() { skin->allowPress(); }
    void openSale() {
        openStore(ad_->action == "cash" ? AppEvent::OPEN_HARD_CURRENCY_CASH
                                        : AppEvent::OPEN_HARD_CURRENCY_COINS);
    }
    void openGoods() {
        openStore(ad_->action == "powerups" ? AppEvent::OPEN_SOFT_CURRENCY_POWERUPS
                  : ad_->action == "keys"   ? AppEvent::OPEN_SOFT_CURRENCY_KEYS
                                            : AppEvent::OPEN_SOFT_CURRENCY_TICKETS);
    }
    void openOfferWall() {
        dispatch(ad_->action == "cash" ? TapJoyBingoEvent::SHOW_TAPJOY_CASH_OFFERS
                                       : TapJoyBingoEvent::SHOW_TAPJOY_COINS_OFFERS);
        close();
    }
    void enterFeaturedRoom() {
        close();
        const std::string id = settings->featuredRoomId();
        const RoomPtr room = rooms->getRoomById(id);
        if (!room || !room->enabled()) return logger().warn("The featured room {0} can't be played", id);
        dispatch(PopupStackEvent::CLEAR_STACK, std::string(idOf(PopupStackEnum::TOP)));
        chooseRoom(beans(), id, "Lobby Popup");
    }
    void openAddress() {
        if (!ad_->action.empty()) device->openLink(ad_->address);
        close();
    }
    void openFanPage() {
        if (Build::PLATFORM == PlatformEnum::IOS)
            device->openLink(config->socialURL + "/" + config->fanPageId);
        else
            dispatch(MobileUtilsEvent::OPEN_FB_FAN_PAGE);
        close();
    }
    void openPortal() {
        dispatch(SessionMEvent::OPEN_SESSION_M);
        close();
    }

    Inject<FileInfoModel> files{this};
    Inject<SettingsModel> settings{this};
    Inject<RoomModel> rooms{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<platform::Device> device{this};

    const Position& position_;
    const AdPtr ad_;
    bool isTracked_ = false;
};

// clang-format off
const BaseAdMediator::Position BaseAdMediator::POSITIONS[] = {
    {LobbyAdsEvent::SHOW_FAN_PAGE_AD_POPUP,   "GO!",        {},           &BaseAdMediator::openFanPage},
    {LobbyAdsEvent::SHOW_GENERIC_AD_POPUP,    "GOT IT!",    "MORE INFO!", &BaseAdMediator::openAddress},
    {LobbyAdsEvent::SHOW_NEW_ROOM_POPUP,      "PLAY NOW!",  {},           &BaseAdMediator::close},
    {LobbyAdsEvent::SHOW_SALE_POPUP,          "BUY NOW!",   {},           &BaseAdMediator::openSale},
    {LobbyAdsEvent::SHOW_STORE_POPUP,         "BUY NOW!",   {},           &BaseAdMediator::openGoods},
    {LobbyAdsEvent::SHOW_TAPJOY_AD_POPUP,     "SAVE NOW",   {},           &BaseAdMediator::openOfferWall},
    {LobbyAdsEvent::SHOW_SESSION_M_AD_POPUP,  "LEARN MORE", {},           &BaseAdMediator::openPortal},
    {LobbyAdsEvent::SHOW_FEATURED_ROOM_POPUP, "PLAY NOW!",  {},           &BaseAdMediator::enterFeaturedRoom},
};
// clang-format on

class AdsController final : public BaseController {
public:
    void postConstruct() override {
        for (const BaseAdMediator::Position& position : BaseAdMediator::POSITIONS)
            on(position.request, [this, &position](const DataEvent<AdPtr>& request) {
                beans().add(make<BaseAdMediator>(position, request.data));
            });
    }
};

} // namespace

BeanList adsBeans(const platform::Beans& beans) { return beansOf<AdsController>(beans); }

} // namespace bingo

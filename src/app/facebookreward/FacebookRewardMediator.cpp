/*
 * Shows an invitation popup and turns its two buttons into what happens next. The skin lays out
 * the pictures and sends a view event for each press; the mediator hears them and either closes
 * the popup or heads for the log-in. That choice is held in isConnecting_ until onClosed(), which
 * reads it, sends the log-out if one is due, and then reports the closing. With a game running,
 * the quit warning's answer takes the place of the plain closing.
 */
#include "src/app/facebookreward/FacebookRewardMediator.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/models/NavigationModel.h"
#include "src/app/common/ui/SpriteUtils.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/app/quitgamewarning/QuitGameWarningMediator.h"
#include "src/shared/event/app/NavigationEvents.h"

namespace bingo {

namespace {

struct FacebookRewardViewEvent {
    static constexpr EventType<Event> FB_BTN_CLICKED{"FacebookRewardViewEventFB_BTN_CLICKED"},
        CLOSE_BTN_CLICKED{"FacebookRewardViewEventCLOSE_BTN_CLICKED"};
};

class FacebookRewardSkin final : public FramedPopup {
public:
    platform::Point design() const override { return {1888, 1078}; }
    platform::Rect placeOnCanvas() const override { return aLittleLow({1840, 1040}); }

    void initialize() override {
        view->setName("invitation");
        // A frame of whole tiles: part of one would stick out of a corner.
        view->add<PopupBackground>(1880, 1080, textureAtlas["blue_border"],
                                   textureAtlas["blue_border_corner"], textureAtlas["background"]);
        add(PICTURES);
        // The pivot puts y at the middle of a picture: the rows are centred on 302, 438, 574 and
        // 710, so the 116-high icons reach from 244 to 768, inside the content background's 210 to
        // 802.
        for (int row = 0; row < 4; ++row) {
            const std::string number = std::to_string(row + 1);
            const double y = 302 + 136 * row;
            add({"icon_" + number, {672, y, 116, 116}, Pivot{0, 0.5}});
            add({"label_" + number, {816, y, 960, 78}, Pivot{0, 0.5}});
        }
        addPressable({"fb_btn", {750, 832, 940, 186}}, FacebookRewardViewEvent::FB_BTN_CLICKED);
        addPressable({"closeBtn", {1808, -44, 120, 120}}, FacebookRewardViewEvent::CLOSE_BTN_CLICKED);
    }

private:
    /// It acts as soon as the finger goes down.
    void addPressable(const Part& part, const EventType<Event>& pressed) {
        // The handler keeps its own copy of the event type, because it runs long after this call
        // has returned.
        on(add(part)->events(), platform::Touch::TYPE, [this, pressed](const platform::Touch& touch) {
            if (touch.pressed()) view->dispatch(Event(pressed));
        });
    }

    // The content background joins up from x 620 to 1820: a corner to 668, the middle to 1772, and
    // the same corner with a negative width, drawn leftwards from 1820.
    static constexpr Part PICTURES[] = {
        {"title", {944, 120, 1400, 124}, Pivot::CENTRE},
        {"content_background_corner", {620, 210, 48, 592}},
        {"content_background", {668, 210, 1104, 592}},
        {"content_background_corner", {1820, 210, -48, 592}},
        {"pin_up", {40, 190, 580, 850}},
    };
};

class FacebookRewardMediator final : public FramedPopupMediator {
public:
    void postConstruct() override {
        present(*skin, AssetEnum::STARTERPACK_MAILBOX_FBREWARD_ATLAS);
        on(FacebookRewardEvent::OPEN, &FacebookRewardMediator::open);
        on(*skin, FacebookRewardViewEvent::CLOSE_BTN_CLICKED, &FacebookRewardMediator::clickAndClose);
        on(*skin, FacebookRewardViewEvent::FB_BTN_CLICKED, &FacebookRewardMediator::connect);
    }

private:
    /// The guest's log-out leads straight to the social network's log-in.
    void connect() {
        click();
        // The question is asked only if both hold: the game scene is shown and a game is being
        // played. Otherwise the flag is set before close(), as onClosed() reads it.
        if (navigation->currentState != GAMESCENE_STATE || !navigation->isPlayingGame) {
            isConnecting_ = true;
            return close();
        }
        // Whatever the answer is, the invitation doesn't come back.
        const auto answered = [this](bool connects) {
            isConnecting_ = connects;
            onClosed();
        };
        // Both callbacks hold a copy of answered, a local that is gone once connect() returns.
        askBeforeQuitting(
            flow(), QuitGameWarningEnum::EXIT_TO_LOGIN, [=] { answered(true); }, [=] { answered(false); });
    }

    void onClosed() override {
        // Reading the flag also clears it, so a later closing by the close button doesn't log the
        // player out again.
        if (std::exchange(isConnecting_, false)) dispatch(AppEvent::LOG_OUT_FB);
        dispatch(AppEvent::CLOSE_FACEBOOK_REWARD);
    }

    Inject<FacebookRewardSkin> skin{this};
    Inject<NavigationModel> navigation{this};
    bool isConnecting_ = false;
};

} // namespace

const Plugin facebookRewardPlugin = {.init = FacebookRewardPluginEvent::INIT_FACEBOOK_REWARD,
                                     .ready = FacebookRewardPluginEvent::FACEBOOK_REWARD_INITIALIZED,
                                     .clear = FacebookRewardPluginEvent::CLEAR_FACEBOOK_REWARD,
                                     .cleared = FacebookRewardPluginEvent::FACEBOOK_REWARD_CLEARED,
                                     .assets = {AssetEnum::STARTERPACK_MAILBOX_FBREWARD_ATLAS},
                                     .beans = beansOf<FacebookRewardSkin, FacebookRewardMediator>};

} // namespace bingo

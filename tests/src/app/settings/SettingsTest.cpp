#include "gallery/Settings.h"

#include "platform/controls/ScrollContainer.h"
#include "src/app/common/controllers/MobilUtilsController.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/common/models/NavigationModel.h"
#include "src/app/login/SavedDataEnum.h"
#include "src/shared/app/Extras.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "tests/src/app/Screen.h"

using namespace bingo;
using namespace platform;
using testing::ElementsAre;

namespace {

constexpr const char *COMMIT = "CLOSE_SETTINGS", *BLOCK = "BLOCK_LOCAL_NOTIFICATION",
                     *LOG_OUT = "AppEvent.LOG_OUT_FB";

struct Settings : Screen {
    void enter(Device device = TABLET) {
        game = &gallery::settingsOn(open(device));
        hear(AppEvent::CLOSE_SETTINGS, AppEvent::LOG_OUT_FB, LocalNotificationEvent::ALLOW_LOCAL_NOTIFICATION,
             LocalNotificationEvent::BLOCK_LOCAL_NOTIFICATION);
    }
    void ask(const EventType<Event>& request) {
        game->say(request);
        Loop::current().settle();
        Loop::current().run(1);
    }
};

TEST_F(Settings, RemindersChangeOnlyOnTheWayOut) {
    enter();
    const struct {
        bool isBlocked;
        int flips;
        std::vector<std::string> told;
    } rows[] = {
        {true, 1, {"ALLOW_LOCAL_NOTIFICATION", COMMIT}}, {false, 1, {BLOCK, COMMIT}}, {false, 2, {COMMIT}}};
    for (const auto& [isBlocked, flips, told] : rows) {
        if (isBlocked)
            model<platform::Store>().save(SavedDataEnum::BLOCK_LOCAL_NOTIFICATION, Json::parse("{}"));
        ask(AppEvent::OPEN_SETTINGS);
        model<platform::Store>().remove(SavedDataEnum::BLOCK_LOCAL_NOTIFICATION);
        EXPECT_EQ(sees("deactivate"), isBlocked);
        for (int i = 0; i < flips; ++i) tap("icon_notifications");
        ask(AppEvent::OPEN_SETTINGS); // the header's button can still be reached
        EXPECT_THAT(since(), ElementsAre());
        tap("closeBtn");
        EXPECT_EQ(since(), told);
    }
}

TEST_F(Settings, TheEffectsSwitchClicksAfterItHasActed) {
    enter();
    ask(AppEvent::OPEN_SETTINGS);
    hear(SoundEvent::BUTTON_CLICK_SOUND, SoundEvent::SFX_TOGGLE_MUTE, SoundEvent::VOICE_TOGGLE_MUTE);
    tap("icon_sound");
    tap("icon_voice");
    EXPECT_THAT(since(), ElementsAre("SFX_TOGGLE_MUTE", "BUTTON_CLICK_SOUND", "BUTTON_CLICK_SOUND",
                                     "VOICE_TOGGLE_MUTE"));
}

TEST_F(Settings, InARoundTheWarningComesFirst) {
    enter(PHONE);
    model<NavigationModel>().isPlayingGame = true;
    ask(AppEvent::OPEN_SETTINGS);
    tap("icon_notifications");
    for (const char* stay : {"keepPlaying_button", "closeBtn"}) {
        tap("btn_fb");
        tap(stay);
        EXPECT_TRUE(soonSees("settings/deactivate"));
        EXPECT_THAT(since(), ElementsAre());
    }
    tap("btn_fb");
    tap("quit_btn", 2);
    EXPECT_THAT(since(), ElementsAre(BLOCK, COMMIT, LOG_OUT));
    EXPECT_FALSE(soonSees("popupOverlay"));

    ask(AppEvent::OPEN_SETTINGS);
    tap("lobbyBtn");
    tap("quit_btn");
    EXPECT_THAT(since(), ElementsAre(COMMIT));
    EXPECT_FALSE(soonSees("popupOverlay"));
}

TEST_F(Settings, NothingOfThemCoversARoundsResults) {
    enter();
    model<NavigationModel>().isPlayingGame = true;
    ask(AppEvent::OPEN_SETTINGS);
    tap("lobbyBtn");
    EXPECT_TRUE(soonSees("quit_btn"));
    game->say(ExitGameEvent::TYPE);
    EXPECT_FALSE(soonSees("quit_btn") || sees("lobbyBtn"));
    EXPECT_THAT(since(), ElementsAre(COMMIT));

    ask(AppEvent::OPEN_SETTINGS); // while the round says that it is over
    EXPECT_TRUE(soonSees("lobbyBtn"));
    game->say(HeaderEvent::HIDE_SETTINGS_BUTTON);
    EXPECT_FALSE(soonSees("lobbyBtn"));
    EXPECT_THAT(since(), ElementsAre(COMMIT));
}

TEST_F(Settings, OnlyTheLastQuestionIsAnswered) {
    enter();
    model<NavigationModel>().isPlayingGame = true;
    // The header's button can be reached over the warning.
    for (const char* way : {"btn_fb", "lobbyBtn", "btn_fb"}) {
        ask(AppEvent::OPEN_SETTINGS);
        tap(way);
        EXPECT_TRUE(soonSees("quit_btn"));
    }
    tap("quit_btn");
    EXPECT_THAT(since(), ElementsAre(COMMIT, LOG_OUT));
}

TEST_F(Settings, TheInvitationNeverComesBack) {
    enter();
    const struct {
        bool isPlaying;
        std::vector<const char*> taps;
        bool connects;
    } rows[] = {{false, {"closeBtn"}, false},
                {false, {"fb_btn"}, true},
                {true, {"fb_btn", "keepPlaying_button"}, false},
                {true, {"fb_btn", "quit_btn"}, true}};
    for (const auto& [isPlaying, taps, connects] : rows) {
        model<NavigationModel>().isPlayingGame = isPlaying;
        ask(AppEvent::OPEN_FACEBOOK_REWARD);
        for (const char* name : taps) tap(name, 2);
        EXPECT_EQ(since(), std::vector<std::string>(connects, LOG_OUT)) << taps.back();
        EXPECT_FALSE(soonSees("popupOverlay")) << taps.back();
    }
}

TEST_F(Settings, TheGuideFitsTheDeviceAndThePortal) {
    for (const auto& [device, cards] : {std::pair{PHONE, 16u}, {TABLET, 15u}}) {
        enter(device);
        ask(AppEvent::OPEN_SETTINGS);
        for (const bool hasPortal : {true, false}) {
            model<SessionMModel>().isEnabled = hasPortal;
            tap("icon_guide");
            const auto& all = the<ScrollContainer>("guideCards").items().children();
            EXPECT_EQ(all.size(), cards + hasPortal);
            EXPECT_TRUE(the("title_fan").isIn(*all.back()));
            tap("guide/closeBtn");
            EXPECT_TRUE(soonSees("settings"));
        }
    }
}

TEST_F(Settings, TheGuidesButtonsLeadOn) {
    enter();
    ask(AppEvent::OPEN_GAME_GUIDE);
    const std::pair<const char*, EventKind> rows[] = {
        {"title_powerup", AppEvent::OPEN_SOFT_CURRENCY_POWERUPS},
        {"title_cash", AppEvent::OPEN_HARD_CURRENCY_CASH},
        {"title_coins", AppEvent::OPEN_HARD_CURRENCY_COINS},
        {"title_tickets", AppEvent::OPEN_SOFT_CURRENCY_TICKETS},
        {"title_keys", AppEvent::OPEN_SOFT_CURRENCY_KEYS},
        {"title_collections", AppEvent::OPEN_COLLECTIONS}};
    auto& list = the<ScrollContainer>("guideCards");
    for (const auto& [title, request] : rows) {
        hear(EventType<Event>(request.text()));
        Container& card = *the(title).parent()->parent();
        card.setName(title + std::string("_card"));
        list.jump(list.positionOf(card));
        tap(title + std::string("_card/btn"));
        EXPECT_THAT(since(), ElementsAre(request.text()));
    }
}

TEST_F(Settings, TheFanPageOpensWhereTheDeviceCanDoIt) {
    enter();
    auto& device = model<platform::Device>();
    std::string calls;
    const auto askAnew = [&] {
        const auto controller = make<MobilUtilsController>();
        game->beans.add(controller);
        game->say(MobileUtilsEvent::OPEN_FB_FAN_PAGE);
        game->beans.remove(*controller);
        return std::exchange(calls, {});
    };
    model<MobileAppConfigModel>().fanPageId = "42";
    device.manufacturer = "Android Linux";
    EXPECT_EQ(askAnew(), "") << "the extension is missing";
    device.provide(MobileUtils::ID,
                   [&](DeviceService&, const std::string& function, const Json::List& given) {
                       calls += function + (given.empty() ? " " : " " + given[0].text());
                       return Json(true);
                   });
    EXPECT_EQ(askAnew(), "finalize openFBpage 42");
    device.manufacturer = "Linux";
    EXPECT_EQ(askAnew(), "");
}

} // namespace

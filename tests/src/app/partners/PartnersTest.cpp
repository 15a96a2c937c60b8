#include "gallery/Badge.h"
#include "platform/net/Http.h"
#include "src/app/common/controllers/MixpanelCtrl.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/shared/app/Extras.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "tests/src/app/Play.h"
#include "tests/src/app/Screen.h"

using namespace bingo;
using platform::Beans;
using platform::Loop;
using testing::HasSubstr;

namespace {

TEST_F(Screen, TheBadgeWaitsWhileItIsLockedAndLeavesAfterFiveSeconds) {
    game = &gallery::withBadge(open(PHONE));
    game->say(SessionMEvent::LOCK_NOTIFICATION);
    for (int i = 0; i < 3; ++i) game->say(SessionMEvent::SHOW_NOTIFICATION);
    EXPECT_FALSE(soonSees("badge_sessionM"));
    game->say(SessionMEvent::UNLOCK_NOTIFICATION);
    EXPECT_TRUE(soonSees("07"));
    Loop::current().run(3);
    model<SessionMModel>().unclaimedAchievementCount = 120;
    game->say(SessionMEvent::SHOW_NOTIFICATION);
    EXPECT_TRUE(soonSees("99"));
    model<SessionMModel>().isEnabled = false;
    Loop::current().run(1.5);
    EXPECT_FALSE(sees("badge_sessionM"));
}

struct Partners : Play {
    Partners() {
        commands["balances"] = [](Beans& beans, const std::string& expected) {
            const auto& has = beans.find<MainUserModel>()->inventory;
            EXPECT_EQ(std::to_string(has.cash) + " " + std::to_string(has.coins), expected);
        };
    }
};

TEST_F(Partners, PayForAVideoAndAnOffer) {
    play({TO_LOBBY,
          "wait 1",
          "tap CashBar/slot_right",
          "until free_cash_earn",
          "wait 1",
          "tap free_cash_earn",
          "until MUTE_ALL_SOUNDS",
          "until UNMUTE_ALL_SOUNDS 6",
          "wait 1",
          "balances 3 1750",
          "tap free_cash_earn",
          "until video_skip",
          "wait 1",
          "tap video_skip",
          "until UNMUTE_ALL_SOUNDS 1",
          "wait 1",
          "balances 3 1750",
          "tap free_cash_check",
          "until offer_complete",
          "wait 1",
          "tap offer_complete",
          "until UNMUTE_ALL_SOUNDS 1",
          "wait 1",
          "balances 5 1750",
          "tap closeBtn",
          "wait 1",
          "tap sessionMBtnImg",
          "until portal_close"});
}

TEST_F(Partners, AreNotNeeded) {
    phoneOrders =
        R"({"without": ["reminders", "push", "rating", "offerwall", "videos", "rewards", "utilities"]})";
    play({TO_LOBBY, "until fanPageBtnImg", "tap CashBar/slot_right", "until free_cash_earn", "wait 1",
          "tap free_cash_earn", "until alert", "wait 1", "tap alert/0", "wait 1", "tap free_cash_check",
          "until alert"});
}

TEST_F(Partners, WithoutAPortalThePhoneOpensTheFanPage) {
    phoneOrders = R"({"without": ["rewards"]})";
    play(
        {TO_LOBBY, "tap fanPageBtnImg", "until log would open http://127.0.0.1:*/pages/kuvo_fanpage_mobile"});
}

TEST_F(Partners, AReminderThatCameMeanwhileAsksForTheFreeChip) {
    commands["chip"] = [](Beans& beans, const std::string&) {
        beans.find<MobileAppConfigModel>()->time_before_free_zorvik_chip = 2000;
        beans.events().dispatch(Event(LocalNotificationEvent::NOTIFY_FREE_CHIP));
    };
    play({TO_LOBBY, "chip", "background", "wait 4", "foreground", "until phone_banner", "wait 1",
          "tap phone_banner", "until app/mainUser/daily_reward 1"});
}

TEST_F(Partners, MayFailAtEveryCall) {
    std::vector<std::string> script;
    for (const std::string call :
         {"cancelAll", "schedule", "create", "setAutoPrompt", "setPushEnabled", "shouldShowBadge",
          "setUserID", "getUser", "startSession", "show", "showOffers", "openFBpage"})
        script.push_back(R"(phone {"fault": {"throws": true, "times": 99, "call": ")" + call + "\"}}");
    script.insert(script.end(), {TO_LOBBY, "wait 1", "tap fanPageBtnImg", "log openFBpage failed",
                                 "tap CashBar/slot_right", "until free_cash_earn", "wait 1"});
    for (const char* tap : {"tap free_cash_earn", "tap free_cash_check"})
        script.insert(script.end(), {tap, "until UNMUTE_ALL_SOUNDS 1", "until alert", "dismiss alert/0"});
    play(script);
}

TEST_F(Partners, AnalyticsHearsWhatIsNotDisabled) {
    using E = MixPanelEvent;
    practice::BackEnds* servers = nullptr;
    const auto tracked = [&] {
        std::map<std::string, Json> events;
        Loop::current().settle();
        for (const std::string& text : std::exchange(servers->tracked, {})) {
            const Json message = Json::parse(text);
            events[message["event"].text()] = message["properties"];
        }
        return events;
    };
    const struct {
        DataType<Json> request;
        const char *data, *name, *properties;
    } cases[] = {
        {E::TRACK_BUY_CARDS, R"({"gameState": "Please Wait", "nbCards": 3})", "Buy Cards",
         R"({"game_state_reached": "Please Wait", "nb_card_bought": 3, "room_name": "Classic Bingo", "tickets_balance": 12})"},
        {E::TRACK_ROUND_END, R"({"isInQemparo": true, "xp": 40, "playerLevel": 9})", "Round End Player",
         R"({"number_of_cards": 3, "is_in_qemparo": true, "xp_collected": 40, "player_level": 9})"},
        {E::TRACK_BACK_TO_LOBBY, R"({"roundInProgress": false})", "Back to lobby",
         R"({"round_in_progress": false, "level": 1, "tickets_limit": 12, "total_powerups_balance": 10})"},
        {E::TRACK_CUSTOM_ADS, R"({"location": "Lobby", "name": "n", "userClicked": true})", "Custom Ads",
         R"({"location": "Lobby", "ad_name": "n", "user_clicked": true, "keys_balance": 5})"},
        {E::TRACK_COLLECT_FRIEND_BAR, R"({"isAppFriend": true, "reward": "5 Coins"})", "Collect Friend Bonus",
         R"({"is_app_friend": true, "reward": "5 Coins"})"},
        {E::TRACK_COLLECT_MAIL_BOX, R"({"fbRequestSent": "Sent"})", "Collect Gift",
         R"({"fb_request_sent": "Sent"})"},
        {E::TRACK_CLICK_ENTER_ROOM, R"({"clickSource": "Play Button", "roomName": "easter"})",
         "Click to Enter Room", R"({"click_source": "Play Button", "room_name": "easter"})"},
        {E::TRACK_TUTORIAL_END, R"({"stepReached": 2, "completed": false})", "Tutorial",
         R"({"source": "Install", "step_reached": 2, "completed": false})"},
    };
    const auto expect = [](const Json& properties, const char* some) {
        const Json wanted = Json::parse(some);
        for (const auto& [name, value] : wanted.members())
            EXPECT_EQ(properties[name].print(), value.print()) << name;
    };
    commands["check"] = [&](Beans& beans, const std::string&) {
        EXPECT_EQ(beans.find<platform::Http>()->userAgent,
                  "VazuzOvovar/" + std::string(Build::VERSION)
                      + " (unknown android manufacturer;unknown android device;android;unknown android "
                        "version;gplay;guest;en-CA) VarnoPlatform/1.0 (tablet) Tracking/1 (gplay;guest)");
        auto start = tracked();
        EXPECT_TRUE(start.contains("Startup Application") && start.contains("Welcome Popup Clicked"));
        EXPECT_FALSE(start.contains("Welcome Popup Shown"));
        expect(start["Enter Application"], R"({"Login method": "guest", "UI": "tablet", "Screen Width": 1280,
            "coins_balance": 1750, "tickets_max": 12, "powerups_balance": 10, "number_app_friends": 0})");
        EXPECT_THAT(start["Enter Application"]["distinct_id"].text(), HasSubstr("partner-"));

        for (const auto& row : cases) {
            beans.events().dispatch(DataEvent<Json>(row.request, Json::parse(row.data)));
            expect(tracked()[row.name], row.properties);
        }
        // What is no JSON leaves the list, and what is no list disables all.
        for (const auto& [setting, count] : {std::pair{"[", 1u}, {"null", 0u}}) {
            beans.events().dispatch(SettingResponseEvent(SettingSD{"disabled_mixpanel_events", setting}));
            for (const auto& type : {E::CONNECT, E::TRACK_WELCOME_POPUP_SHOWN, E::TRACK_ENTER_ROOM})
                beans.events().dispatch(Event(type));
            EXPECT_EQ(tracked().size(), count) << setting;
        }
    };
    play({TO_LOBBY, "wait 1", "check"}, [&](practice::BackEnds& backEnds) {
        servers = &backEnds;
        backEnds.settings["disabled_mixpanel_events"] = R"(["Welcome Popup Shown"])";
    });
}

} // namespace

/*
 * Tests the controllers that talk to a device's services: reminders, push messages, rating,
 * offers, videos and achievements. The fixture provides one handler for all services, which notes
 * each call in the same list as the game's events, so a test checks their order together. A test
 * raises an event or sends a service's message with notify(), then takes the list with since().
 * The store, the models and the device live outside the controllers, so replacing a controller
 * plays a new start of the program.
 */
#include "platform/core/Beans.h"
#include "platform/device/Clock.h"
#include "src/app/common/controllers/FreeOffers.h"
#include "src/app/common/controllers/LocalNotificationController.h"
#include "src/app/common/controllers/MobileMixpanelCtrl.h"
#include "src/app/common/controllers/PushNotificationController.h"
#include "src/app/common/controllers/RateMeController.h"
#include "src/app/common/controllers/SessionMController.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/shared/event/app/LoginEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "tests/TemporaryFolder.h"

#include <gmock/gmock.h>

#include <fstream>

using namespace bingo;
using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr double HOUR = 3600;

/// A device that has every service, and notes its calls and the game's events in one list.
struct Services : testing::Test {
    Services() {
        device->manufacturer = "Android";
        for (const char* id :
             {LocalNotificationController::SERVICE, urbanairship::UrbanAirship::ID, RateMeController::SERVICE,
              TapJoyController::SERVICE, AdColonyController::SERVICE, SessionMController::SERVICE})
            device->provide(id,
                            [this](DeviceService& called, const std::string& name, const Json::List& given) {
                                // Remembers the service called last, and notify() sends its
                                // message there. A test must therefore have caused a call before
                                // it notifies, and with several services the last call decides.
                                service = &called;
                                if (!answers.contains(name)) said.push_back(describe(name, given));
                                return answers.contains(name) ? answers[name] : Json();
                            });
        // The times are in milliseconds: 3000000 becomes a reminder in 3000 seconds, and 1000000
        // makes the free chip due in 1000.
        config->initConfig(Json::parse(R"({"storeId": "gplay", "storeAppId": "null", "absence_one": "3000000",
            "absence_two": "7000000", "absence_two_repeat": "256", "time_before_free_zorvik_chip": "1000000",
            "tapjoy_cash_currency_id": "c1", "ad_colony_id": "a", "ad_colony_coins_zone_id": "z1",
            "ad_colony_cash_zone_id": "z2"})"));
        user->userVO = std::make_shared<UserVO>();
        user->thirdPartyId = "p7";
        const auto settings = make<SettingsModel>();
        for (const char* id : {"tapjoy_enabled", "adcolony_enabled", "sessionm_enabled"})
            settings->addSetting(id, "true");
        beans.addAll({make<AppEventDispatcher>(), make<NativeApplication>(stage, isActive), device, config,
                      user, store, settings, portal});
        hear(UserGetDataEvent::DAILY_REWARD, UserGetDataEvent::INVENTORY, SoundEvent::MUTE_ALL_SOUNDS,
             SoundEvent::UNMUTE_ALL_SOUNDS, RateMeEvent::RATE_ME_SHOWN, SessionMEvent::SHOW_NOTIFICATION);
        beans.events().listen(AppNativeDialogEvent::DISPLAY_ALERT,
                              [this](const DataEvent<Alert>& alert) { said.push_back(alert.data.title); });
    }

    /// A reminder is told by its code, the seconds until it is due and its repeat.
    static std::string describe(const std::string& name, const Json::List& given) {
        if (name == "showPrompt") return name + (given[4].flag() ? " with never" : "");
        if (name == "create") return name + " " + given[0].print();
        if (name != "schedule") return given.empty() ? name : name + " " + Json(given).print();
        const Json due = (given[1]["fireDate"].number() - deviceTime()) / 1000;
        return given[0].text() + " in " + due.text() + " repeat " + given[1]["repeat"].text();
    }
    void hear(const auto&... types) {
        (beans.events().listen(types, [this, type = types] { said.emplace_back(type.text()); }), ...);
    }
    // Takes the data by value and builds the event from its type, so a test names only the
    // constant and what goes with it.
    template <class E> void say(const EventType<E>& type, auto... data) {
        beans.events().dispatch(E(type, data...));
    }
    void notify(const std::string& code, const std::string& text = {}) {
        // The loop settles afterwards, so work that the message sets off for later is done before
        // the test looks.
        service->notify(code, text);
        loop.settle();
    }
    std::vector<std::string> since() { return std::exchange(said, {}); }
    /// As after a new start of the program.
    template <class B> void start(auto... given) {
        // The earlier controller is removed first; otherwise both would answer the same events and
        // calls would be noted twice.
        if (const auto* earlier = beans.find<B>()) beans.remove(*earlier);
        beans.add(make<B>(given...));
    }
    void startReminders() {
        start<LocalNotificationController>(device->open(LocalNotificationController::SERVICE));
    }
    // Both changes are needed: the game is active from the start, so setting it to true alone
    // would be no change to react to.
    void comeBack() { isActive = false, isActive = true; }

    Loop loop;
    Stage stage{1, 1};
    Observable<bool> isActive{true};
    const TemporaryFolder home;
    const std::shared_ptr<Device> device = make<Device>();
    const std::shared_ptr<MobileAppConfigModel> config = make<MobileAppConfigModel>();
    const std::shared_ptr<MainUserModel> user = make<MainUserModel>();
    const std::shared_ptr<SessionMModel> portal = make<SessionMModel>();
    const std::shared_ptr<Store> store = make<Store>(WritableFolder(home), "data");
    DeviceService* service = nullptr;
    std::map<std::string, Json> answers; // calls that are answered are not noted
    std::vector<std::string> said;
    // Declared last and so destroyed first, while the list, the answers and the stage that its
    // controllers and listeners may still use exist.
    Beans beans;
};

TEST_F(Services, RemindersFollowWhatThePlayerDoes) {
    using E = LocalNotificationEvent;
    const std::string three = "3daysAbsenceNotification in 3000 repeat 0",
                      seven = "7daysAbsenceNotification in 7000 repeat 256",
                      noThree = R"(cancel ["3daysAbsenceNotification"])",
                      noSeven = R"(cancel ["7daysAbsenceNotification"])",
                      noTickets = R"(cancel ["ticketRefilledNotification"])";
    // Each step is an action and exactly what it must cause. The steps build on each other, so
    // their order counts. Setting a reminder again first cancels the old one, and cancelling one
    // that isn't set makes no call. While reminders are blocked, the free chip's time is still
    // kept: it was due in 1000 seconds, 400 pass, and once allowed it is scheduled in 600, and
    // again after a new start.
    const std::pair<std::function<void()>, std::vector<std::string>> steps[] = {
        {[&] { startReminders(); }, {"cancelAll"}},
        {[&] { say(E::CANCEL_NOTIFY_ENERGY_REFILL); }, {}},
        {[&] { say(E::NOTIFY_ENERGY_REFILL, 60000.0); }, {"ticketRefilledNotification in 60 repeat 0"}},
        {[&] { say(E::NOTIFY_ENERGY_REFILL, 9000.0); },
         {noTickets, "ticketRefilledNotification in 9 repeat 0"}},
        {[&] { say(E::CANCEL_NOTIFY_ENERGY_REFILL); }, {noTickets}},
        {[&] { say(UserLoginEvent::LOG_IN); }, {three, seven}},
        {[&] { say(AppEvent::ROOM_SELECTED, "easter"); }, {noThree, three, noSeven, seven}},
        {[&] { comeBack(); }, {noThree, three, noSeven, seven}},
        {[&] { say(E::BLOCK_LOCAL_NOTIFICATION), say(E::NOTIFY_FREE_CHIP), comeBack(); }, {"cancelAll"}},
        {[&] { loop.standStill(400), startReminders(), comeBack(); }, {"cancelAll"}},
        {[&] { say(E::ALLOW_LOCAL_NOTIFICATION); }, {three, seven, "freeChipNotification in 600 repeat 0"}},
        {[&] { startReminders(); }, {"cancelAll", "freeChipNotification in 600 repeat 0"}},
        {[&] { notify("opened", "ticketRefilledNotification"); }, {}},
        {[&] { notify("opened", "freeChipNotification"); },
         {R"(cancel ["freeChipNotification"])", "app/mainUser/daily_reward"}},
        {[&] { say(UserDailyRewardResponseEvent::TYPE); }, {"app/mainUser/inventory"}},
        {[&] { loop.standStill(601), startReminders(); }, {"cancelAll"}},
        {[&] { say(E::NOTIFY_FREE_CHIP); }, {"freeChipNotification in 1000 repeat 0"}},
        {[&] { say(AppEvent::LOG_IN_OUT), startReminders(); }, {"cancelAll"}},
    };
    // Taking the list also empties it, so a surplus call is blamed on the step that made it. Steps
    // are numbered from 0.
    for (const auto& step : steps) {
        step.first();
        EXPECT_EQ(since(), step.second) << "step " << &step - steps;
    }
}

TEST_F(Services, PushStartsOnceAndOnSomeStoresOnlyWhenAllowed) {
    const auto evaluate = [&] {
        // The comma operator raises the event first and then returns the list, which also holds
        // whatever was noted before the call, such as by coming back.
        return say(PushNotificationEvent::EVALUATE_PUSH_NOTIFICATION_STATUS), since();
    };
    const auto answer = [&](int button, const char* id) {
        say(AppNativeDialogEvent::ALERT_CLOSED, AlertAnswer{button, id});
    };
    const auto restart = [&] { start<PushNotificationController>(), start<UrbanAirshipController>(); };
    // For this store push starts without a question. Tags are set and push is enabled only this
    // first time; coming back repeats just the alias.
    restart();
    EXPECT_THAT(evaluate(), ElementsAre("finalize", "onActivate", "setPushEnabled [true]",
                                        R"(setTags [["gplay"]])", R"(setAlias ["p7"])"));
    EXPECT_EQ(service->type, "3");
    comeBack();
    EXPECT_THAT(evaluate(), ElementsAre("onDeactivate", "onActivate", R"(setAlias ["p7"])"));
    // New controllers make no call at all here, so the first start has to be remembered somewhere
    // that outlives them.
    restart();
    EXPECT_THAT(evaluate(), IsEmpty());

    config->storeId = "apple";
    // Replaces what the run above saved. The controller can't use this entry and must act as if
    // nothing were known, so the question appears although the entry says that a prompt was shown.
    store->save(SavedDataEnum::SAVED_PUSH_NOTIF_ID, Json::Object{{"realPromptShownBefore", true}}); // invalid
    restart();
    EXPECT_THAT(evaluate(), ElementsAre("Get Notified!"));
    // The first answer carries another dialog's id and must be ignored. The second is the real
    // one, with button 0, and puts the question off.
    answer(1, "another"), answer(0, "PN_dialog");
    restart();
    // 47 hours after the answer it is too early, and 47 + 2 = 49 hours are enough, so the pause
    // ends in between. It is counted across the new start, so the time must have been saved.
    loop.standStill(47 * HOUR);
    EXPECT_THAT(evaluate(), IsEmpty());
    loop.standStill(2 * HOUR);
    EXPECT_THAT(evaluate(), ElementsAre("Get Notified!"));
    answer(1, "PN_dialog");
    EXPECT_THAT(since(), testing::Contains("setPushEnabled [true]"));
}

TEST_F(Services, ThePushWrapperTellsOnlyWhatItCanRead) {
    using namespace urbanairship;
    // Used directly, without its controller. Creating it must already call the service, because
    // notify() needs one that was called before.
    UrbanAirship push(*device, isActive);
    std::string heard;
    push.events.listen(urbanairship::PushNotificationEvent::FOREGROUND_NOTIFICATION,
                       [&](const DataEvent<PushNotification>& got) { heard += got.data.text(); });
    push.events.listen(RegistrationEvent::REGISTRATION_FAILED,
                       [&](const DataEvent<std::string>& got) { heard += got.data; });
    // The first text isn't valid JSON and is dropped without an event. The failed registration
    // carries plain text instead, which is passed on as it is, so "!" arrives.
    notify("FOREGROUND_NOTIFICATION", "{");
    notify("FOREGROUND_NOTIFICATION", R"({"alert": "Hi"})");
    notify("REGISTRATION_FAILED", "!");
    EXPECT_EQ(heard, R"(PushNotification{alert=Hi, payload={"alert":"Hi"}}!)");
    // With no answer prepared, the service returns an empty value, which must count as no
    // notification. Then the answer is a text holding JSON, which the wrapper has to parse.
    EXPECT_FALSE(push.pollIncomingNotification());
    answers["pollIncomingNotification"] = R"({"alert": "Back"})";
    EXPECT_EQ(push.pollIncomingNotification()->alert(), "Back");
}

TEST_F(Services, EveryRatingRequestIsAnswered) {
    const std::string shown = "RateMeEvent.RATE_ME_SHOWN";
    const auto ask = [&](int level) {
        // Lets a quarter of a second pass, so a prompt or an answer that comes with a delay is
        // still part of the result.
        return say(RateMeEvent::SHOW_RATE_ME_PROMPT, level), loop.run(0.25), since();
    };
    start<RateMeController>();
    // Before INIT no prompt can be shown, but the request is answered all the same. Whoever waits
    // for the event would otherwise wait for good.
    EXPECT_THAT(ask(3), ElementsAre(shown));
    say(RateMeEvent::INIT);
    EXPECT_THAT(since(),
                ElementsAre("version", "create null", "setAutoPrompt [false]", "didRateCurrentVersion"));
    EXPECT_THAT(ask(3), ElementsAre("showPrompt"));
    // The button and the return to the game together give one answer, not two. It is still in the
    // list when the next request is made, so it stands before the next prompt.
    notify("LATER_SELECTED"), comeBack();
    EXPECT_THAT(ask(5), ElementsAre(shown, "showPrompt with never"));
    // The player came back without choosing a button, and that alone must answer the request.
    comeBack();
    EXPECT_THAT(since(), ElementsAre(shown));
    // After this choice no prompt is opened any more, but the request at level 7 is still
    // answered.
    notify("NEVER_SELECTED");
    EXPECT_THAT(ask(7), ElementsAre(shown, shown));
}

TEST_F(Services, TheOfferWallMutesAndThenAsksForTheBalances) {
    const std::string inventory = "app/mainUser/inventory", refusal = "Free cash offers not available now";
    start<TapJoyController>();
    say(TapJoyBingoEvent::INIT), say(TapJoyBingoEvent::SET_TAPJOY_THIRD_PARTY_ID), since();
    // The wall isn't connected yet, so the request is refused. The sounds must come back on at
    // once, since no wall will close to do it.
    say(TapJoyBingoEvent::SHOW_TAPJOY_CASH_OFFERS);
    EXPECT_THAT(since(), ElementsAre("MUTE_ALL_SOUNDS", refusal, "UNMUTE_ALL_SOUNDS"));
    // The success is reported twice but may take effect once, so the player's id is sent a single
    // time.
    notify("CONNECT_SUCCEEDED"), notify("CONNECT_SUCCEEDED"), loop.run(5);
    EXPECT_THAT(since(), ElementsAre("enableLogging [true]", R"(setUserID ["p7"])"));

    // Rewards may arrive late, so after the wall the inventory is asked for four times within
    // these five seconds. Coming back without a wall, as below, asks for it once.
    say(TapJoyBingoEvent::SHOW_TAPJOY_CASH_OFFERS), comeBack(), loop.run(5);
    EXPECT_THAT(since(), ElementsAre("MUTE_ALL_SOUNDS", R"(showOffers ["c1",false])", "UNMUTE_ALL_SOUNDS",
                                     inventory, inventory, inventory, inventory));
    comeBack(), loop.run(5);
    EXPECT_THAT(since(), ElementsAre("UNMUTE_ALL_SOUNDS", inventory));

    // The second request replaces the first. Two failures then give one refusal, in the words of
    // the cash offers, and the sounds are turned on once.
    say(TapJoyBingoEvent::SHOW_TAPJOY_COINS_OFFERS), say(TapJoyBingoEvent::SHOW_TAPJOY_CASH_OFFERS), since();
    notify("SHOW_FAILED"), notify("SHOW_FAILED");
    EXPECT_THAT(since(), ElementsAre(refusal, "UNMUTE_ALL_SOUNDS"));

    // The wall is still connected, but without a player's id it must not open, so the request ends
    // in the refusal.
    user->thirdPartyId.clear();
    say(TapJoyBingoEvent::SET_TAPJOY_THIRD_PARTY_ID), say(TapJoyBingoEvent::SHOW_TAPJOY_CASH_OFFERS);
    EXPECT_THAT(since(), ElementsAre(R"(setUserID [""])", "MUTE_ALL_SOUNDS", refusal, "UNMUTE_ALL_SOUNDS"));
}

TEST_F(Services, AVideoIsShownOnceItsZoneIsReady) {
    const auto show = [&] { return say(AdColonyBingoEvent::SHOW_AD_COLONY_COINS_OFFERS), since(); };
    start<AdColonyController>();
    // Calls to isAvailable have an answer prepared and so don't appear in the lists below, however
    // often the controller asks.
    answers["isAvailable"] = false;
    say(AdColonyBingoEvent::INIT), say(AdColonyBingoEvent::SET_AD_COLONY_THIRD_PARTY_ID), loop.run(15.1);
    EXPECT_THAT(since(), ElementsAre(R"(configure ["version=)" + std::string(Build::VERSION)
                                         + R"(,store=gplay","a","z1","z2"])",
                                     R"(setCustomID ["p7"])"));
    // The zone becomes ready only after more than 15 seconds. By then the controller has stopped
    // asking, so the video is still refused a second later.
    answers["isAvailable"] = true;
    loop.run(1);
    EXPECT_THAT(show(), ElementsAre("Free coins offers not available now"));

    // Setting the player's id starts the asking afresh, and 0.6 seconds are enough to find the
    // zone ready.
    say(AdColonyBingoEvent::SET_AD_COLONY_THIRD_PARTY_ID), loop.run(0.6), since();
    EXPECT_THAT(show(), ElementsAre("MUTE_ALL_SOUNDS", R"(show [true,"z1"])"));
    // This message names another sender and must not turn the sounds on.
    notify("AdFinished", "Other");
    // The codes carry their values behind bars. A reward without values, or with false, must not
    // ask for the inventory; the finished video turns the sounds on, and the reward with true asks
    // once.
    for (const char* code :
         {"AdStarted", "V4VCReward", "V4VCReward|false|true", "AdFinished|true", "V4VCReward|true|5"})
        notify(code, "AdColony");
    EXPECT_THAT(since(), ElementsAre("UNMUTE_ALL_SOUNDS", "app/mainUser/inventory"));

    user->thirdPartyId.clear();
    say(AdColonyBingoEvent::SET_AD_COLONY_THIRD_PARTY_ID), loop.run(0.6), since();
    EXPECT_THAT(show(), ElementsAre("Free coins offers not available now")) << "nobody would be paid";
}

TEST_F(Services, TheBadgeIsAskedForWhenAnActionEarnedSomething) {
    // Sets the number that the service will report, sends the message, and returns the number the
    // model then holds with how many calls and events were noted. Asking for the user isn't among
    // them, because it has an answer prepared.
    const auto count = [&](int waiting, const char* code) {
        answers["getUser"] = Json::Object{{"unclaimedAchievementCount", waiting}};
        notify(code);
        return std::pair(portal->unclaimedAchievementCount.get(), since().size());
    };
    using Seen = std::pair<int, std::size_t>;
    start<SessionMController>();
    // At first there is no user, which INIT must cope with.
    answers = {{"isSupportedPlatform", true}, {"shouldShowBadge", true}, {"getUser", nullptr}};
    say(SessionMEvent::INIT), since();
    EXPECT_TRUE(portal->isEnabled);
    EXPECT_EQ(count(1, "USER_UPDATED"), Seen(1, 0));
    // A logged action comes before the new achievement, and that is what makes the message below
    // announce it: one event is noted there, while the plain update at the start gave none.
    say(SessionMEvent::LOG_ACTION, SessionMActions::BINGO);
    EXPECT_THAT(since(), ElementsAre(R"(logAction ["bingo"])"));
    EXPECT_EQ(count(2, "UNCLAIMED_ACHIEVEMENT"), Seen(2, 1));
    EXPECT_EQ(count(2, "USER_UPDATED"), Seen(2, 0));
    // This message isn't a reason to read the number again, so the model keeps 2 although the
    // service would now say 3. Opening the portal brings it up to date.
    EXPECT_EQ(count(3, "USER_ACTION"), Seen(2, 0));
    say(SessionMEvent::OPEN_SESSION_M), since();
    EXPECT_EQ(count(3, "ACTIVITY_PRESENTED"), Seen(3, 0));
    EXPECT_EQ(count(0, "ACTIVITY_DISMISSED"), Seen(0, 0));

    // On a platform without support INIT turns the feature off again, and later actions and
    // openings must not reach the service.
    answers["isSupportedPlatform"] = false;
    say(SessionMEvent::INIT), say(SessionMEvent::LOG_ACTION, SessionMActions::CHAT),
        say(SessionMEvent::OPEN_SESSION_M);
    EXPECT_FALSE(portal->isEnabled);
    EXPECT_THAT(since(), IsEmpty());
}

TEST_F(Services, ADeviceIsDescribedAsItsSystemTells) {
    // Sets the manufacturer and joins the four results with semicolons, so an empty one still
    // shows as a gap.
    const auto profile = [&](const char* manufacturer, const char* file) {
        device->manufacturer = manufacturer;
        const auto found = DeviceProfile::of(*device, home / file);
        return found.manufacturer + ";" + found.model + ";" + found.system + ";" + found.version;
    };
    // Covers the odd cases of the file: a carriage return, an empty line, a name given twice and a
    // second equals sign. Both models are kept, joined by a slash, and "A=x" counts only up to the
    // second sign, which gives "A/B". The line with a # yields no manufacturer, so that field is
    // empty.
    std::ofstream(home / "build.prop")
        << "ro.product.model=B\r\n\nro.product.model=A=x\nro.product.manufacturer=M # no\n"
           "ro.build.version.release=4.4";
    // Set for all four profiles, but only the one for iOS takes its model and version from this
    // text. Android reads the file, and has its own words when there is none.
    device->system = "iPhone OS 8.1 iPad4,1";
    EXPECT_EQ(profile("Some Android", "build.prop"), ";A/B;android;android 4.4");
    EXPECT_EQ(profile("Android", "none"),
              "unknown android manufacturer;unknown android device;android;unknown android version");
    EXPECT_EQ(profile("iOS", "build.prop"), "apple;iPad4,1;ios;ios 8.1");
    // For any other manufacturer neither source is used, though both are there.
    EXPECT_EQ(profile("Linux", "build.prop"), "unknown;unknown;unknown;unknown");
}

} // namespace

/*
 * Sends alerts through the whole path: events go in at the dispatcher, the dialog and error
 * controllers turn them into alerts, and the tests answer by pressing a drawn button or by
 * speaking for the device. What follows an answer is gathered as text, so one comparison checks
 * content, order and count. The controllers and the listener exist for the beans only after
 * start(), so each test calls it before it sends an event.
 */
#include "platform/controls/Button.h"
#include "platform/core/Beans.h"
#include "src/app/common/controllers/ErrorManagementController.h"
#include "src/app/common/controllers/NativeDialogController.h"
#include "src/shared/event/app/LoginEvents.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/multiplayer/OutputEvents.h"
#include "src/shared/fsm/States.h"
#include "tests/platform/core/Lines.h"
#include "tests/platform/display/Screen.h"

#include <gtest/gtest.h>

using namespace bingo;

namespace {

struct Alerts : testing::Test {
    platform::Loop loop;
    platform::Screen screen{1280, 800};
    platform::Observable<bool> active{true};
    platform::Beans beans;
    std::shared_ptr<platform::Device> device = make<platform::Device>();
    std::shared_ptr<AppEventDispatcher> dispatcher = make<AppEventDispatcher>();
    std::shared_ptr<NavigationModel> navigation = make<NavigationModel>();
    std::shared_ptr<Bean> listener = make<Bean>();
    // Both grow by one entry with a trailing space. Tests that check several stages empty effects
    // with std::exchange, so that an earlier effect can't satisfy a later check.
    std::string answers, effects;

    // Separate from construction, so that a test can give the device an alert service before the
    // controllers are added.
    void start() {
        const platform::Folders::Places places{"build/app", testing::TempDir() + "alerts/storage",
                                               testing::TempDir() + "alerts/cache"};
        beans.addAll({{dispatcher},
                      {navigation},
                      {device},
                      {listener},
                      {make<NativeApplication>(*screen.stage, active)},
                      {make<platform::Folders>(places)},
                      {make<MainUserModel>()},
                      {make<MobileAppConfigModel>()},
                      {make<NativeDialogController>()},
                      {make<ErrorManagementController>()}});
        // Closing alert "a" with its third button, index 2, adds "a2 ".
        listener->on(beans.events(), AppNativeDialogEvent::ALERT_CLOSED, [this](const auto& answer) {
            answers += answer.data.id + std::to_string(answer.data.button) + " ";
        });
        // The types belong to different event classes, so they are listened to by their text as
        // plain events. The lambda copies the type because the list it comes from ends with the
        // loop.
        for (const EventKind& type :
             {EventKind(LoginStatusEvent::RESET_USER), EventKind(LoginStatusEvent::DELETE_BACKUP_GUEST_DATA),
              EventKind(MobileStartupEvent::SHOW_LOGIN_CHOICE),
              EventKind(AppNavigationEvent::GAMESCENE_TO_LOBBY)})
            listener->on(beans.events(), EventType<Event>(type.text()),
                         [this, type] { effects.append(type.text()).append(" "); });
    }
    // The id also ends the title, so "a" is drawn as "Title a" and comes back in the answer.
    void ask(std::string id, std::vector<std::string> buttons = {"OK"}) {
        dispatcher->dispatchEvent(DataEvent<Alert>(AppNativeDialogEvent::DISPLAY_ALERT,
                                                   {"Title " + id, "Message", std::move(buttons), id}));
    }
    /// The one alert on the screen.
    platform::Container* alert() {
        // More than one child fails the test but doesn't stop it; an empty overlay gives null,
        // which callers use to check that nothing is shown.
        const auto& drawn = screen.stage->overlay().children();
        EXPECT_LE(drawn.size(), 1u);
        return drawn.empty() ? nullptr : static_cast<platform::Container*>(drawn.front().get());
    }
    // Buttons are found by their index as a name. A missing one fails the test, but ASSERT_TRUE
    // leaves only this helper and the test goes on.
    void press(int button) {
        auto* found = alert() ? alert()->find(std::to_string(button)) : nullptr;
        ASSERT_TRUE(found);
        found->dispatch(Event(platform::Button::TRIGGERED));
    }
    // The event class is deduced from the type constant, so each failure is built with the
    // arguments its own class takes.
    template <class E, class... Args> void fail(const EventType<E>& type, Args&&... args) {
        dispatcher->dispatchEvent(E(type, std::forward<Args>(args)...));
    }
};

TEST_F(Alerts, ShowOneAfterAnother) {
    start();
    ask("a", {"1", "2", "3"});
    ask("b", {});
    // Asks for "c" while the closing of "b" is still being reported, so an alert requested from
    // within an answer must not get lost.
    listener->on(beans.events(), AppNativeDialogEvent::ALERT_CLOSED, [this](const auto& answer) {
        if (answer.data.id == "b") ask("c");
    });
    EXPECT_TRUE(alert()->hit({5, 5})) << "the game below takes no touches";
    press(2);
    // "b" is up now. It was asked without buttons, so there is no second one, and those of "a" are
    // gone.
    EXPECT_FALSE(alert()->find("1"));
    press(0);
    press(0);
    EXPECT_EQ(answers, "a2 b0 c0 ");
    EXPECT_FALSE(alert());
}

TEST_F(Alerts, AreTheDevicesWhereItHasSuch) {
    std::string shown;
    // Answers with the second button before the call has even returned, so the answer arrives
    // while the alert is still being requested.
    device->provide("alert", [&](platform::DeviceService& service, const std::string&, const auto& words) {
        for (const auto& word : words) shown += word.text() + ", ";
        service.notify("CLOSED", "1");
        return platform::Json();
    });
    start();
    ask("a", {"No", "Yes", "Perhaps"});
    ask("b", {});
    loop.settle();
    // Four words go out for each alert: title, message and two buttons. "Perhaps" is left out as a
    // third, while "b" gets "OK" and an empty second word.
    EXPECT_EQ(shown, "Title a, Message, No, Yes, Title b, Message, OK, , ");
    EXPECT_EQ(answers, "a1 b1 ");
    EXPECT_FALSE(alert());
}

TEST_F(Alerts, TellOfFailuresAndActOnTheAnswer) {
    start();
    dispatcher->run(appStates);
    fail(MobileErrorEvent::ASSET_LOADING_ERROR, "atlas", "gone");
    press(0);
    fail(FBLoginErrorResponseEvent::ERROR_UNKNOWN);
    press(0);
    // These two failures only inform: closing them sets off none of the effects listened for.
    EXPECT_EQ(std::exchange(effects, ""), "");

    // Each press needs an alert to be up, so both failures are shown, yet the reset may follow
    // only once.
    fail(LoginStatusEvent::FACEBOOK_INVALID_TOKEN);
    fail(LoginStatusEvent::FACEBOOK_INVALID_TOKEN);
    press(1);
    press(1);
    const std::string reset = "loginStatusEvent_resetUser MobileStartupEvent.SHOW_LOGIN_CHOICE ";
    EXPECT_EQ(std::exchange(effects, ""), reset) << "once for both";

    fail(LoginStatusEvent::VARNO_TOKEN_ERROR, "77");
    // The second question isn't there right after this press; it appears while the loop runs. Its
    // first button deletes the backup data, and then comes the usual reset.
    press(1);
    EXPECT_FALSE(alert());
    loop.run(0.2);
    press(0);
    EXPECT_EQ(std::exchange(effects, ""), "loginStatusEvent_deleteGuestBackupData " + reset);
}

TEST_F(Alerts, ABrokenLinkLeadsToTheLobby) {
    start();
    dispatcher->run(appStates);
    const auto disconnect = [&](const char* reason) {
        dispatcher->dispatchEvent(DisconnectionEvent(reason));
    };
    // A disconnection that was asked for needs no explanation, so no alert comes up.
    disconnect("BY_DEMAND");
    EXPECT_FALSE(alert());

    disconnect("KICKED_OUT");
    press(0);
    EXPECT_EQ(effects, "") << "there is no room to leave";
    navigation->currentState = GAMESCENE_STATE; // the room is up, the server hasn't let the player in yet
    disconnect("KICKED_OUT");
    press(0);
    EXPECT_EQ(std::exchange(effects, ""), "AppNavigationEvent.GAMESCENE_TO_LOBBY ");

    dispatcher->dispatchEvent(StateEvent(StartupEvent::COMPLETE));
    dispatcher->dispatchEvent(JoinRoomConfirmEvent());
    // Two time-outs give two alerts to close, but the lobby is asked for only once.
    disconnect("CLIENT_INACTIVITY_TIMED_OUT");
    disconnect("SERVER_INACTIVITY_TIMED_OUT");
    press(0);
    press(0);
    EXPECT_EQ(effects, "AppNavigationEvent.GAMESCENE_TO_LOBBY ");
}

TEST_F(Alerts, OfTheLinkAreLoggedWithNumberAndText) {
    start();
    // Has to exist before the event is dispatched in order to catch the line. The expected 111 is
    // the number Linux gives to a refused connection.
    Lines log(platform::Level::Error);
    beans.events().dispatch(IoErrorEvent(make_error_code(std::errc::connection_refused)));
    EXPECT_TRUE(log.last.ends_with("IOErrorID=111 IOErrorText=Connection refused")) << log.last;
}

} // namespace

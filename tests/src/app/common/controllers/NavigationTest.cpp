/*
 * Follows the navigation controller through its scene changes, with the screens replaced by
 * listeners that answer each request at once. Every request is written into one string, so a test
 * reads a whole change as a sentence and sees its order. A test can hold back one answer to stop a
 * change halfway, then restart, report a failure or send the answer late. Failures are led back
 * only after the open alerts are answered, which the tests do through a device service that waits
 * for them.
 */
#include "platform/core/Beans.h"
#include "src/app/common/controllers/AppNavigationController.h"
#include "src/shared/event/app/LoginEvents.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/fsm/States.h"

#include <gtest/gtest.h>

using namespace bingo;

namespace {

using Type = EventType<Event>;
// Each request is paired with the event that reports it done. A change waits for that answer
// before its next step, so a step without a row here would stop it.
const std::pair<Type, Type> boots[] = {
    {AppEvent::INIT_LOADING, AppEvent::LOADING_INITIALIZED},
    {AppEvent::SHOW_LOADING, AppEvent::LOADING_SHOWN},
    {AppEvent::HIDE_LOADING, AppEvent::LOADING_HIDDEN},
    {LoginPluginEvent::CLEAR_LOGIN, LoginPluginEvent::LOGIN_CLEARED},
    {LoginStatusEvent::GET_BORN_USER_DATAS, LoginStatusEvent::BORN_USER_DATAS_COMPLETE},
    {AppEvent::INIT_LOBBY, AppEvent::LOBBY_INITIALIZED},
    {AppEvent::CLEAR_LOBBY, AppEvent::LOBBY_CLEARED},
    {AppEvent::INIT_GAME_SCENE, AppEvent::GAME_SCENE_INITIALIZED},
    {AppEvent::CLEAR_GAME_SCENE, AppEvent::GAME_SCENE_CLEARED},
    {AppEvent::INIT_SPINDLEX, AppEvent::SPINDLEX_INITIALIZED},
    {AppEvent::CLEAR_SPINDLEX, AppEvent::SPINDLEX_CLEARED},
    {AppEvent::INIT_HEADER, AppEvent::HEADER_INITIALIZED},
    {AppEvent::INIT_SETTINGS, AppEvent::SETTINGS_INITIALIZED},
    {HardCurrencyPluginEvent::INIT_HARD_CURRENCY, HardCurrencyPluginEvent::HARD_CURRENCY_INITIALIZED},
    {SoftCurrencyPluginEvent::INIT_SOFT_CURRENCY, SoftCurrencyPluginEvent::SOFT_CURRENCY_INITIALIZED},
    {BusyIconPluginEvent::INIT_BUSY_ICON, BusyIconPluginEvent::BUSY_ICON_INITIALIZED},
    {SessionMNotifPluginEvent::INIT_SESSION_M_NOTIF, SessionMNotifPluginEvent::SESSION_M_NOTIF_INITIALIZED},
    {CollectionsPluginEvent::INIT_COLLECTIONS, CollectionsPluginEvent::COLLECTIONS_INITIALIZED},
    {CollectionsPluginEvent::CLEAR_COLLECTIONS, CollectionsPluginEvent::COLLECTIONS_CLEARED},
};

/// A game whose screens all answer at once, unless a test holds one back, and which writes down what they are
/// asked.
struct Navigation : testing::Test {
    platform::Loop loop;
    std::shared_ptr<platform::Stage> stage = make<platform::Stage>(1280, 800);
    platform::Observable<bool> active{true};
    platform::Beans beans;
    std::shared_ptr<AppEventDispatcher> dispatcher = make<AppEventDispatcher>();
    std::shared_ptr<MainUserModel> user = make<MainUserModel>();
    std::shared_ptr<NavigationModel> model = make<NavigationModel>();
    std::shared_ptr<platform::Device> device = make<platform::Device>();
    std::shared_ptr<Bean> listener = make<Bean>();
    // Null until the device is first asked for an alert, so answer() may only be called after
    // alert().
    platform::DeviceService* alerts = nullptr;
    // The story holds shortened types, but heldBack is compared with the full text, such as
    // "AppEvent.INIT_SETTINGS". While it is empty, every request in the table is answered.
    std::string story, heldBack;

    Navigation() {
        // Only remembers the service and leaves the alert open; the test decides in answer() when
        // the player has read it.
        device->provide("alert", [this](platform::DeviceService& service, const auto&, const auto&) {
            alerts = &service;
            return platform::Json();
        });
        const platform::Folders::Places places{"build/app", testing::TempDir() + "navigation/storage",
                                               testing::TempDir() + "navigation/cache"};
        beans.addAll({{dispatcher},
                      {user},
                      {model},
                      {device},
                      {listener},
                      {make<FriendModel>()},
                      {make<NativeApplication>(*stage, active)},
                      {make<platform::Folders>(places)},
                      {make<NativeDialogController>()},
                      {make<AppNavigationController>()}});
        for (const auto& [request, answer] : boots) {
            // Noted before the answering listener is added: an answer can set off the next request
            // before it returns, and the story would then tell the later step first.
            note(request);
            listener->on(beans.events(), request, [this, request = request, answer = answer] {
                // Read at each request, so a test can hold back or release a screen in the middle
                // of a change.
                if (heldBack != request.text()) raise(answer);
            });
        }
        // These are only written down; no answer is raised for them.
        for (const Type& type : {HeaderEvent::SHOW_INVENTORY, HeaderEvent::HIDE_INVENTORY,
                                 AppEvent::ACTIVE_LOBBY, AppEvent::LOG_IN_OUT, AppEvent::OPEN_BUSY_ICON,
                                 AppEvent::CLOSE_BUSY_ICON, RendererEvent::ACTIVE_3D_RENDERING,
                                 RendererEvent::UNACTIVE_3D_RENDERING, MobileStartupEvent::SHOW_LOGIN_CHOICE,
                                 LobbyNavigationEvent::SHOW_WELCOME, MixPanelEvent::TRACK_ENTER_APP})
            note(type);
        // Writes the number of items, so a panel opened with "hat" and "crown" reads "items:2 ".
        listener->on(beans.events(), CollectionsEvent::SHOW_COLLECTIONS, [this](const auto& items) {
            story += "items:" + std::to_string(items.data.size()) + " ";
        });
        // The way back from the wheel asks for this between clearing the wheel and building the
        // room, so it needs a response as the screens do.
        listener->on(beans.events(), UserGetDataEvent::SPINDLEX_ROOM_PROGRESSION, [this] {
            story += "meter ";
            dispatcher->dispatchEvent(UserSpindlexRoomProgressionResponseEvent());
        });
        // Started last, when all listeners are in place.
        dispatcher->run(appStates);
    }
    /// The last part of a type is enough to tell it.
    void note(const Type& type) {
        // Cuts after the first dot: "AppEvent.INIT_LOADING" becomes "INIT_LOADING". A text without
        // a dot stays whole, because npos + 1 wraps round to 0.
        listener->on(beans.events(), type, [this, type] {
            const auto text = type.text();
            story.append(text.substr(text.find('.') + 1)).append(" ");
        });
    }
    void raise(const Type& type) { dispatcher->dispatchEvent(Event(type)); }
    // Empties the story as it returns it, so each check covers only what happened since the last
    // call.
    std::string told() { return std::exchange(story, {}); }
    std::string_view state() { return dispatcher->getCurrentStateTags().front(); }

    // Throws away the story of the way in. With a screen held back, the change stops there and the
    // lobby isn't reached yet.
    void enterLobby() {
        raise(AppNavigationEvent::STARTUP_TO_LOBBY);
        told();
    }
    // Starts from the lobby. The confirmation stands for the server letting the player in, which
    // is a separate step after the scene is up.
    void enterRoom() {
        raise(AppNavigationEvent::LOBBY_TO_GAMESCENE);
        dispatcher->dispatchEvent(JoinRoomConfirmEvent());
        told();
    }
    // Takes the request that failed, not the answer that would have reported it done.
    void failTo(const Type& request) { dispatcher->dispatchEvent(InitFailedEvent(request)); }
    // Puts up an alert for the player to read; a failure that stops a scene change is acted on
    // only once it is closed.
    void alert() {
        dispatcher->dispatchEvent(DataEvent<Alert>(AppNativeDialogEvent::DISPLAY_ALERT, {"", ""}));
    }
    // Closes one alert with its first button, then lets the loop settle so that the consequences
    // are in the story before it is checked.
    void answer() {
        alerts->notify("CLOSED", "0");
        loop.settle();
    }
};

TEST_F(Navigation, GoesFromSceneToScene) {
    raise(AppNavigationEvent::STARTUP_TO_LOBBY);
    // The curtain comes down first and goes up only after the last part is ready; the lobby
    // becomes active at the very end.
    EXPECT_EQ(
        told(),
        "INIT_LOADING SHOW_LOADING CLEAR_LOGIN INIT_LOBBY GET_BORN_USER_DATAS INIT_HEADER INIT_SETTINGS "
        "INIT_HARD_CURRENCY INIT_SOFT_CURRENCY INIT_BUSY_ICON INIT_SESSION_M_NOTIF HIDE_LOADING "
        "showInventory mixpanel/track/enter_app ACTIVE_LOBBY ");
    EXPECT_EQ(state(), "lobby_state");

    raise(AppNavigationEvent::LOBBY_TO_GAMESCENE);
    EXPECT_EQ(
        told(),
        "hideInventory SHOW_LOADING CLEAR_LOBBY CLOSE_BUSY_ICON INIT_GAME_SCENE HIDE_LOADING showInventory ");
    EXPECT_EQ(model->currentState, GAMESCENE_STATE);
    dispatcher->dispatchEvent(JoinRoomConfirmEvent());
    dispatcher->dispatchEvent(EnterGameEvent());
    EXPECT_TRUE(model->isPlayingGame);

    // Going to the wheel ends the running game in the model. The inventory isn't shown again after
    // loading, so the way back starts without hiding it.
    dispatcher->dispatchEvent(EnterSpindlexEvent());
    EXPECT_EQ(told(), "hideInventory SHOW_LOADING CLEAR_GAME_SCENE CLOSE_BUSY_ICON INIT_SPINDLEX "
                      "ACTIVE_3D_RENDERING HIDE_LOADING ");
    EXPECT_FALSE(model->isPlayingGame);
    // The two items won open the collections panel, but only after the room is back and the
    // curtain is up. The busy icon covers the time the panel takes to load.
    dispatcher->dispatchEvent(ExitSpindlexEvent(std::vector<std::string>{"hat", "crown"}));
    EXPECT_EQ(told(), "SHOW_LOADING CLEAR_SPINDLEX CLOSE_BUSY_ICON UNACTIVE_3D_RENDERING meter "
                      "INIT_GAME_SCENE HIDE_LOADING showInventory "
                      "OPEN_BUSY_ICON INIT_COLLECTIONS CLOSE_BUSY_ICON items:2 ");
    dispatcher->dispatchEvent(JoinRoomConfirmEvent());

    dispatcher->dispatchEvent(EnterGameEvent());
    // The tracking event must still say that a round was in progress, although the same
    // confirmation clears isPlayingGame. Clearing the flag before tracking would report "false".
    std::string inRound;
    listener->on(beans.events(), MixPanelEvent::TRACK_BACK_TO_LOBBY,
                 [&](const auto& event) { inRound = event.data["roundInProgress"].text(); });
    dispatcher->dispatchEvent(BackToLobbyConfirmEvent());
    EXPECT_EQ(inRound, "true");
    EXPECT_FALSE(model->isPlayingGame);
    raise(AppNavigationEvent::GAMESCENE_TO_LOBBY);
    // CLEAR_COLLECTIONS is here because the panel was opened after the wheel. The header, settings
    // and currencies aren't asked for again, since they outlive the scene change.
    EXPECT_EQ(told(), "hideInventory SHOW_LOADING CLEAR_GAME_SCENE CLEAR_COLLECTIONS CLOSE_BUSY_ICON "
                      "INIT_LOBBY HIDE_LOADING showInventory ACTIVE_LOBBY ");
    EXPECT_EQ(model->currentState, LOBBY_STATE);
}

TEST_F(Navigation, WelcomesNewPlayersBeforeTheyChooseARoom) {
    // An inventory that counts as a new player's. The assertion below stops the test if that no
    // longer holds, as the welcome would then not be expected.
    user->inventory = {.coins = 1750,
                       .keys = 5,
                       .energy = 12,
                       .cash = 2,
                       .currentLevelId = 1,
                       .maxEnergy = 12,
                       .powerups = {{PowerupEnum::COIN_BONUS, 10, {}}}};
    ASSERT_TRUE(user->isBornUser());
    raise(AppNavigationEvent::STARTUP_TO_LOBBY);
    // The welcome takes the place of ACTIVE_LOBBY, which follows only when the welcome is hidden.
    EXPECT_TRUE(told().ends_with("enter_app SHOW_WELCOME "));
    raise(LobbyNavigationEvent::WELCOME_HIDDEN);
    EXPECT_EQ(told(), "ACTIVE_LOBBY ");
}

TEST_F(Navigation, ARestartEndsTheRunningChange) {
    // A restart clears every scene, whichever is up, so the same text is expected from a
    // half-built room, after a failure and from a joined room.
    const std::string restart = "hideInventory CLEAR_COLLECTIONS CLEAR_SPINDLEX CLEAR_GAME_SCENE CLEAR_LOBBY "
                                "CLOSE_BUSY_ICON HIDE_LOADING LOG_IN_OUT ";
    enterLobby();
    heldBack = "AppEvent.INIT_GAME_SCENE";
    raise(AppNavigationEvent::LOBBY_TO_GAMESCENE);
    told();
    dispatcher->dispatchEvent(RestartApplicationEvent());
    EXPECT_EQ(told(), restart);
    EXPECT_EQ(state(), "init_state");
    // The answer held back so far arrives after the restart. It must not carry on with the
    // abandoned change, so the story stays empty.
    raise(AppEvent::GAME_SCENE_INITIALIZED);
    EXPECT_EQ(told(), "") << "nobody waits for it any more";

    // The alert of a room that can't be entered has a button for it.
    enterLobby();
    raise(AppNavigationEvent::LOBBY_TO_GAMESCENE);
    alert();
    failTo(AppEvent::INIT_GAME_SCENE);
    told();
    // Closing the alert now does two things at once: it would lead the failed change back to the
    // lobby, and it restarts. Only the restart may show in the story.
    listener->on(beans.events(), AppNativeDialogEvent::ALERT_CLOSED,
                 [this] { dispatcher->dispatchEvent(RestartApplicationEvent()); });
    answer();
    EXPECT_EQ(told(), restart);

    heldBack.clear();
    enterLobby();
    enterRoom();
    dispatcher->dispatchEvent(RestartApplicationEvent());
    EXPECT_EQ(told(), restart);
    // With no scene left in the model, a request to go from the room to the lobby has nothing to
    // leave and is ignored.
    EXPECT_EQ(model->currentState, NavigationState::NONE);
    raise(AppNavigationEvent::GAMESCENE_TO_LOBBY);
    EXPECT_EQ(told(), "") << "a late \"Reconnect\" opens no lobby";
}

TEST_F(Navigation, APanelThatIsOpeningGoesWithItsScene) {
    enterLobby();
    // Leaves the panel between its request and its answer while the scene changes underneath it.
    heldBack = "CollectionsPluginEvent.INIT_COLLECTIONS";
    dispatcher->dispatchEvent(DataEvent<std::vector<std::string>>(AppEvent::OPEN_COLLECTIONS, {}));
    told();
    raise(AppNavigationEvent::LOBBY_TO_GAMESCENE);
    EXPECT_NE(told().find("CLEAR_LOBBY CLEAR_COLLECTIONS CLOSE_BUSY_ICON"), std::string::npos);
    // Had the panel survived, this late answer would show its empty list and write "items:0 ".
    raise(CollectionsPluginEvent::COLLECTIONS_INITIALIZED);
    EXPECT_EQ(told(), "");
}

TEST_F(Navigation, ARoomChosenOnTheWayFromTheLogInWaits) {
    // The lobby stops at the settings, so the room is requested while the first change is still
    // running. That request is neither dropped nor started early.
    heldBack = "AppEvent.INIT_SETTINGS";
    enterLobby();
    raise(AppNavigationEvent::LOBBY_TO_GAMESCENE);
    EXPECT_EQ(told(), "");
    // Sends the missing answer directly, past heldBack. The lobby's remaining parts are loaded
    // first, and then the waiting room change runs to its end.
    raise(AppEvent::SETTINGS_INITIALIZED);
    EXPECT_TRUE(told().starts_with("INIT_HARD_CURRENCY INIT_SOFT_CURRENCY INIT_BUSY_ICON "));
    EXPECT_EQ(model->currentState, GAMESCENE_STATE);
}

TEST_F(Navigation, AFailedChangeLeadsBackWhenThePlayerHasReadWhy) {
    // The end that a failed room and a failed wheel share: clear the room, build the lobby and
    // open it.
    const std::string back =
        "CLEAR_GAME_SCENE CLOSE_BUSY_ICON INIT_LOBBY HIDE_LOADING showInventory ACTIVE_LOBBY ";
    const std::string toLobby = "hideInventory SHOW_LOADING " + back;

    // Not even the curtain: back to the log-in.
    heldBack = "AppEvent.INIT_LOADING";
    raise(AppNavigationEvent::STARTUP_TO_LOBBY);
    told();
    // Two alerts are open when the change fails. The first answer leaves one to read, so nothing
    // moves; the second leads back to the log-in choice.
    alert();
    alert();
    failTo(AppEvent::INIT_LOADING);
    answer();
    EXPECT_EQ(told(), "") << "there is more to read";
    answer();
    EXPECT_EQ(told(), "CLEAR_LOBBY SHOW_LOGIN_CHOICE HIDE_LOADING ");

    // A part that the lobby needs is asked for again.
    heldBack = "AppEvent.INIT_SETTINGS";
    enterLobby();
    alert();
    failTo(AppEvent::INIT_SETTINGS);
    // Released before the answer, because closing the alert asks for the settings again and the
    // change would stop there a second time. It goes on from that step, not from the beginning.
    heldBack.clear();
    answer();
    EXPECT_TRUE(told().starts_with("INIT_SETTINGS INIT_HARD_CURRENCY "));

    heldBack = "AppEvent.INIT_GAME_SCENE";
    raise(AppNavigationEvent::LOBBY_TO_GAMESCENE);
    told();
    alert();
    failTo(AppEvent::INIT_GAME_SCENE);
    answer();
    // The room is cleared although it never reported being ready, since a failed start may have
    // left parts of it behind.
    EXPECT_EQ(told(), toLobby);
    EXPECT_EQ(model->currentState, LOBBY_STATE);

    // From the wheel too.
    heldBack = "AppEvent.INIT_SPINDLEX";
    enterRoom();
    dispatcher->dispatchEvent(JoinRoomConfirmEvent());
    dispatcher->dispatchEvent(EnterSpindlexEvent());
    told();
    alert();
    failTo(AppEvent::INIT_SPINDLEX);
    answer();
    // A failed wheel goes straight to the lobby and not back to the room. The wheel and its 3D
    // rendering are cleared first, then the shared end follows.
    EXPECT_EQ(told(), "hideInventory SHOW_LOADING CLEAR_SPINDLEX UNACTIVE_3D_RENDERING " + back);
    EXPECT_EQ(state(), "lobby_state");

    // A panel only stops being busy.
    heldBack = "CollectionsPluginEvent.INIT_COLLECTIONS";
    dispatcher->dispatchEvent(DataEvent<std::vector<std::string>>(AppEvent::OPEN_COLLECTIONS, {}));
    // No alert is opened or answered here: the busy icon closes at once, and no scene is cleared
    // or built.
    failTo(CollectionsPluginEvent::INIT_COLLECTIONS);
    EXPECT_EQ(told(), "OPEN_BUSY_ICON INIT_COLLECTIONS CLOSE_BUSY_ICON ");
}

} // namespace

#include "src/app/common/controllers/AppNavigationController.h"

#include "platform/core/Memory.h"
#include "src/shared/event/app/LoginEvents.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/OutputEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/shared/util/Patience.h"

namespace bingo {

namespace {

/// The same request under another type.
Event as(const EventType<Event>& type, const Event&) { return Event(type); }
template <class T> DataEvent<T> as(const DataType<T>& type, const DataEvent<T>& request) {
    return {type, request.data};
}
} // namespace

void AppNavigationController::postConstruct() {
    using Self = AppNavigationController;
    on(AppNavigationEvent::STARTUP_TO_LOBBY, &Self::startupToLobby);
    on(AppNavigationEvent::LOBBY_TO_GAMESCENE, &Self::lobbyToGameScene);
    on(AppNavigationEvent::GAMESCENE_TO_LOBBY, &Self::gameSceneToLobby);
    on(EnterSpindlexEvent::TYPE, &Self::gameSceneToSpindlex);
    on(ExitSpindlexEvent::TYPE, &Self::spindlexToGameScene);
    on(RestartApplicationEvent::TYPE, &Self::restart);

    addPanel(AppEvent::OPEN_FACEBOOK_REWARD, FacebookRewardPluginEvent::INIT_FACEBOOK_REWARD,
             FacebookRewardPluginEvent::FACEBOOK_REWARD_INITIALIZED, FacebookRewardEvent::OPEN,
             AppEvent::CLOSE_FACEBOOK_REWARD, FacebookRewardPluginEvent::CLEAR_FACEBOOK_REWARD);
    addPanel(AppEvent::OPEN_QUIT_GAME_WARNING, QuitGameWarningPluginEvent::INIT_QUIT_GAME_WARNING,
             QuitGameWarningPluginEvent::QUIT_GAME_WARNING_INITIALIZED, QuitGameWarningEvent::OPEN,
             AppEvent::CLOSE_QUIT_GAME_WARNING, QuitGameWarningPluginEvent::CLEAR_QUIT_GAME_WARNING);
    addPanel(AppEvent::OPEN_GAME_GUIDE, GameGuidePluginEvent::INIT_GAME_GUIDE,
             GameGuidePluginEvent::GAME_GUIDE_INITIALIZED, GameGuideEvent::OPEN, AppEvent::CLOSE_GAME_GUIDE,
             GameGuidePluginEvent::CLEAR_GAME_GUIDE);
    addPanel(AppEvent::OPEN_COLLECTIONS, CollectionsPluginEvent::INIT_COLLECTIONS,
             CollectionsPluginEvent::COLLECTIONS_INITIALIZED, CollectionsEvent::SHOW_COLLECTIONS,
             AppEvent::CLOSE_COLLECTIONS, CollectionsPluginEvent::CLEAR_COLLECTIONS);

    on(AppEvent::INIT_GAME_SCENE, [this] { hasRoom_ = true; });
    on(AppEvent::GAME_SCENE_CLEARED, [this] { hasRoom_ = false; });
    on(EnterGameEvent::TYPE, [this] { navigation->isPlayingGame = true; });
    on(ExitGameEvent::TYPE, [this] { navigation->isPlayingGame = false; });
    on(BackToLobbyConfirmEvent::TYPE, &Self::onBackToLobby);
    on(AppNativeDialogEvent::ALERT_CLOSED, &Self::onAlertClosed, Hears::LATE);
}

void AppNavigationController::startupToLobby() {
    logger().error("[logToLobby] INIT_LOADING"); // where the servers look for it
    const auto log = [this](const char* step) { logger().info("[logToLobby] {0}", step); };
    const auto toLogin = [this] { backToLogin(); };
    isArriving_ = true;
    isRoomChosen_ = false;
    platform::Flow& flow = move();
    ask(flow, AppEvent::INIT_LOADING, AppEvent::LOADING_INITIALIZED, toLogin).call(log, "SHOW_LOADING");
    ask(flow, AppEvent::SHOW_LOADING, AppEvent::LOADING_SHOWN).call(log, "CLEAR_LOGIN");
    ask(flow, LoginPluginEvent::CLEAR_LOGIN, LoginPluginEvent::LOGIN_CLEARED).call(log, "INIT_POPUP");
    flow.dispatch(AppEvent::INIT_POPUP).call(&AppNavigationController::loadLobby).start();
}

void AppNavigationController::loadLobby() {
    logger().info("[logToLobby] INIT_LOBBY");
    ask(moveOn(), AppEvent::INIT_LOBBY, AppEvent::LOBBY_INITIALIZED, [this] { loadLobby(); })
        .call([this] { navigation->currentState = LOBBY_STATE; })
        .dispatch(StartupEvent::COMPLETE)
        .call(&AppNavigationController::prepareLobby, std::size_t{0})
        .start();
}

void AppNavigationController::prepareLobby(std::size_t from) {
    static const struct {
        const char* name;
        EventType<Event> request, answer;
    } steps[] = {
        {"GET_BORN_USER_DATAS", LoginStatusEvent::GET_BORN_USER_DATAS,
         LoginStatusEvent::BORN_USER_DATAS_COMPLETE},
        {"INIT_HEADER", AppEvent::INIT_HEADER, AppEvent::HEADER_INITIALIZED},
        {"INIT_SETTINGS", AppEvent::INIT_SETTINGS, AppEvent::SETTINGS_INITIALIZED},
        {"INIT_HARD_CURRENCY", HardCurrencyPluginEvent::INIT_HARD_CURRENCY,
         HardCurrencyPluginEvent::HARD_CURRENCY_INITIALIZED},
        {"INIT_SOFT_CURRENCY", SoftCurrencyPluginEvent::INIT_SOFT_CURRENCY,
         SoftCurrencyPluginEvent::SOFT_CURRENCY_INITIALIZED},
        {"INIT_BUSY_ICON", BusyIconPluginEvent::INIT_BUSY_ICON, BusyIconPluginEvent::BUSY_ICON_INITIALIZED},
        {"INIT_SESSION_M_NOTIF", SessionMNotifPluginEvent::INIT_SESSION_M_NOTIF,
         SessionMNotifPluginEvent::SESSION_M_NOTIF_INITIALIZED},
    };
    platform::Flow& flow = moveOn();
    const auto log = [this](const char* step) { logger().info("[logToLobby] {0}", step); };
    for (std::size_t i = from; i < std::size(steps); ++i) {
        flow.call(log, steps[i].name);
        ask(flow, steps[i].request, steps[i].answer, [this, i] { prepareLobby(i); });
    }
    flow.call(&AppNavigationController::arrive, LOBBY_STATE,
              "Time to go from loggin screen to the lobby: {0} seconds")
        .call(log, "HIDE_LOADING");
    uncover(flow).call(&AppNavigationController::welcome).start();
}

void AppNavigationController::welcome() {
    platform::Flow& flow = move().dispatch(MixPanelEvent::TRACK_ENTER_APP);
    if (mainUser->isBornUser())
        flow.dispatch(LobbyNavigationEvent::SHOW_WELCOME)
            .waitFor(LobbyNavigationEvent::WELCOME_HIDDEN)
            .orGoOn(InitErrorFor(LobbyNavigationEvent::SHOW_WELCOME));
    flow.call(&AppNavigationController::activateLobby).start();
}

void AppNavigationController::activateLobby() {
    isArriving_ = false;
    if (std::exchange(isRoomChosen_, false)) return lobbyToGameScene();
    dispatch(AppEvent::ACTIVE_LOBBY);
    dispatch(LobbyAdsEvent::INIT_LOBBY_STARTUP);
}

void AppNavigationController::lobbyToGameScene() {
    if (isArriving_) {
        isRoomChosen_ = true;
        return;
    }
    platform::Flow& flow = cover(move().dispatch(SessionMEvent::LOCK_NOTIFICATION));
    leave(flow, AppEvent::CLEAR_LOBBY, AppEvent::LOBBY_CLEARED);
    ask(flow, AppEvent::INIT_GAME_SCENE, AppEvent::GAME_SCENE_INITIALIZED)
        .call(&AppNavigationController::arrive, GAMESCENE_STATE,
              "Time to go from the lobby screen to the game scene: {0} seconds");
    uncover(flow).start();
}

void AppNavigationController::gameSceneToLobby() {
    if (dispatcher->isIn(INIT_TAG)) return; // asked for by a room that a restart has ended
    // The game server hasn't confirmed it. The room, told so from here, asks again.
    if (dispatcher->isIn(GAME_TAG)) return dispatch(BackToLobbyConfirmEvent());
    platform::Flow& flow = coverRoom();
    if (dispatcher->isIn(SPINDLEX_TAG)) // the way into or out of the wheel was barred
        ask(flow, AppEvent::CLEAR_SPINDLEX, AppEvent::SPINDLEX_CLEARED)
            .dispatch(RendererEvent::UNACTIVE_3D_RENDERING)
            .dispatch(LeaveSpindlexEvent());
    leave(flow, AppEvent::CLEAR_GAME_SCENE, AppEvent::GAME_SCENE_CLEARED);
    ask(flow, AppEvent::INIT_LOBBY, AppEvent::LOBBY_INITIALIZED)
        .call(&AppNavigationController::arrive, LOBBY_STATE,
              "Time to go from the game scene to the lobby screen: {0} seconds");
    uncover(flow).dispatch(AppEvent::ACTIVE_LOBBY).start();
}

void AppNavigationController::gameSceneToSpindlex() {
    platform::Flow& flow = coverRoom();
    leave(flow, AppEvent::CLEAR_GAME_SCENE, AppEvent::GAME_SCENE_CLEARED);
    ask(flow, AppEvent::INIT_SPINDLEX, AppEvent::SPINDLEX_INITIALIZED)
        .call([this] { navigation->isPlayingGame = false; })
        .call(&AppNavigationController::arrive, SPINDLEX_STATE,
              "Time to go from the game scene to the wheel: {0} seconds")
        .dispatch(RendererEvent::ACTIVE_3D_RENDERING)
        .dispatch(AppEvent::HIDE_LOADING) // the header stays out
        .start();
}

void AppNavigationController::spindlexToGameScene(const ExitSpindlexEvent& event) {
    platform::Flow& flow = move();
    ask(flow, AppEvent::SHOW_LOADING, AppEvent::LOADING_SHOWN);
    leave(flow, AppEvent::CLEAR_SPINDLEX, AppEvent::SPINDLEX_CLEARED)
        .dispatch(RendererEvent::UNACTIVE_3D_RENDERING)
        .dispatch(UserGetDataEvent::SPINDLEX_ROOM_PROGRESSION, mainUser->userVO)
        .waitFor(UserSpindlexRoomProgressionResponseEvent::TYPE)
        .orGoOn(RestErrorFor(UserSpindlexRoomProgressionEvent::TYPE))
        .orGoOnAfter(OPTIONAL_ANSWER_SECONDS);
    ask(flow, AppEvent::INIT_GAME_SCENE, AppEvent::GAME_SCENE_INITIALIZED)
        .call(&AppNavigationController::arrive, GAMESCENE_STATE,
              "Time to go from the wheel to the game scene: {0} seconds");
    uncover(flow);
    if (!event.data.empty()) flow.dispatch(AppEvent::OPEN_COLLECTIONS, event.data);
    flow.start();
}

void AppNavigationController::restart() {
    navigation->isPlayingGame = false;
    navigation->currentState = NavigationState::NONE;
    platform::Flow& flow = move()
                               .dispatch(PopupStackEvent::CLEAR_ALL_STACKS)
                               .dispatch(HeaderEvent::HIDE_INVENTORY)
                               .dispatch(HeaderEvent::HIDE_SETTINGS_BUTTON);
    ask(flow, CollectionsPluginEvent::CLEAR_COLLECTIONS, CollectionsPluginEvent::COLLECTIONS_CLEARED);
    // On the way between two scenes, either may be half there.
    flow.dispatch(AppEvent::CLEAR_SPINDLEX);
    if (hasRoom_) ask(flow, AppEvent::CLEAR_GAME_SCENE, AppEvent::GAME_SCENE_CLEARED);
    leave(flow, AppEvent::CLEAR_LOBBY, AppEvent::LOBBY_CLEARED);
    // The curtain is down if the player was on the way to somewhere.
    flow.dispatch(AppEvent::HIDE_LOADING).dispatch(AppEvent::LOG_IN_OUT).start();
}

void AppNavigationController::backToLogin() {
    ask(move(), AppEvent::CLEAR_LOBBY, AppEvent::LOBBY_CLEARED)
        .dispatch(MobileStartupEvent::SHOW_LOGIN_CHOICE)
        .dispatch(AppEvent::HIDE_LOADING)
        .start();
}

template <class E>
void AppNavigationController::addPanel(const EventType<E>& open, const EventType<Event>& init,
                                       const EventType<Event>& ready, const EventType<E>& show,
                                       const EventType<Event>& close, const EventType<Event>& clear) {
    const auto goAway = [=, this] { dispatch(clear); };
    on(open, [=, this](const E& request) {
        flow()
            .dispatch(AppEvent::OPEN_BUSY_ICON)
            .dispatch(init)
            .waitFor(ready)
            .orElse(InitErrorFor(init), [this] { dispatch(AppEvent::CLOSE_BUSY_ICON); })
            .orElse(AppNavigationEvent::SCENE_LEFT, goAway)
            .orElseAfter(OPTIONAL_STEP_SECONDS,
                         [=, this] {
                             goAway();
                             dispatch(AppEvent::CLOSE_BUSY_ICON);
                             dispatch(MobileErrorEvent::STILL_LOADING);
                         })
            .dispatch(AppEvent::CLOSE_BUSY_ICON)
            .dispatch(as(show, request))
            .waitFor(close)
            .orElse(AppNavigationEvent::SCENE_LEFT, goAway)
            .start();
    });
    on(close, goAway);
}

void AppNavigationController::onBackToLobby() {
    Json facts;
    facts.member("roundInProgress") = std::exchange(navigation->isPlayingGame, false);
    dispatch(MixPanelEvent::TRACK_BACK_TO_LOBBY, facts);
}

platform::Flow& AppNavigationController::move() {
    if (const auto last = move_.lock()) static_cast<platform::Flow&>(*last).kill();
    wayBack_ = nullptr;
    began_ = platform::Loop::current().now();
    platform::Flow& next = flow();
    move_ = next.weak_from_this();
    return next;
}

platform::Flow& AppNavigationController::moveOn() {
    const double began = began_;
    platform::Flow& next = move();
    began_ = began;
    return next;
}

platform::Flow& AppNavigationController::ask(platform::Flow& flow, const EventType<Event>& request,
                                             const EventType<Event>& answer,
                                             std::function<void()> otherwise) {
    if (!otherwise) otherwise = [this] { gameSceneToLobby(); };
    return flow.dispatch(request).waitFor(answer).orElse(InitErrorFor(request), [=, this] {
        wayBack_ = otherwise;
        if (!alerts->isOpen()) dispatch(MobileErrorEvent::STARTUP_SERVER_ERROR);
    });
}

platform::Flow& AppNavigationController::cover(platform::Flow& flow) {
    flow.dispatch(HeaderEvent::HIDE_INVENTORY).dispatch(HeaderEvent::HIDE_SETTINGS_BUTTON);
    return ask(flow, AppEvent::SHOW_LOADING, AppEvent::LOADING_SHOWN);
}

platform::Flow& AppNavigationController::coverRoom() { return cover(move().dispatch(DisconnectEvent())); }

platform::Flow& AppNavigationController::leave(platform::Flow& flow, const EventType<Event>& clear,
                                               const EventType<Event>& cleared) {
    return ask(flow, clear, cleared)
        .dispatch(AppNavigationEvent::SCENE_LEFT)
        .dispatch(AppEvent::CLOSE_BUSY_ICON);
}

platform::Flow& AppNavigationController::uncover(platform::Flow& flow) {
    return ask(flow, AppEvent::HIDE_LOADING, AppEvent::LOADING_HIDDEN)
        .dispatch(HeaderEvent::SHOW_INVENTORY)
        .dispatch(HeaderEvent::SHOW_SETTINGS_BUTTON);
}

void AppNavigationController::arrive(NavigationState scene, const char* line) {
    navigation->currentState = scene;
    platform::giveBackMemory();
    logger().debug(line, platform::Loop::current().now() - began_);
}

void AppNavigationController::onAlertClosed() {
    if (wayBack_ && !alerts->isOpen()) std::exchange(wayBack_, nullptr)();
}

} // namespace bingo

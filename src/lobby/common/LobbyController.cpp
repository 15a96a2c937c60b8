/*
 * Runs the way into the lobby, the way out and the hourly renewal as chains of events. An entry
 * takes the long startup chain until that has got through its data once, and a shorter one
 * afterwards; both go on to the same steps, which introduce the player, load the lobby module and
 * report it ready. Data that the lobby needs turns the entry into a reported failure if its
 * request fails, while optional answers are waited for only for a limited time. A new entry or an
 * exit first ends the entry that still runs.
 */
#include "src/lobby/common/LobbyController.h"

#include "src/app/common/assets/FileBundleToLoadEvent.h"
#include "src/lobby/common/LobbyBeans.h"
#include "src/shared/app/controller/facebook/FriendsCtrl.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/shared/util/Patience.h"

namespace bingo {

void LobbyController::postConstruct() {
    on(AppEvent::INIT_LOBBY, &LobbyController::initLobby);
    on(AppEvent::ROOM_SELECTED, &LobbyController::enterRoom);
    on(AppEvent::CLEAR_LOBBY, &LobbyController::clearLobby);
    // The next entry fetches the player's data anew. The flag for the app's own data stays set, so
    // those steps aren't repeated.
    on(RestartApplicationEvent::TYPE, [this] { enterState_ = EnterState::LOGIN_TO_LOBBY; });
    on(FileBundleToLoadEvent::PROGRESS, [this](const FileBundleToLoadEvent& bundle) {
        if (bundle.id == ModuleEvent::INIT_LOBBY_MODULE.text())
            logger().debug("[LobbyController] lobby graphics loading {0}", bundle.progressPercent);
    });
    // The startup chain goes on without a slow summary, and introducePlayer() then passes on the
    // id known at that time. This makes up for it when the summary brings another id. Before the
    // startup is through, the chain does it itself.
    const auto onSummary = [this] { // that came after the lobby had stopped waiting for it
        if (enterState_ != EnterState::BACK_TO_LOBBY || introducedId_ == mainUser->thirdPartyId) return;
        dispatch(PushNotificationEvent::SET_USER_ID);
        introducePlayer();
    };
    // The handler reads the id from the model and not from the event, so it is heard late.
    on(UserSummaryResponseEvent::TYPE, onSummary, Hears::LATE);
    watch(application->active, &LobbyController::renew);
    every(5, &LobbyController::renew); // nobody tells when the device has slept
}

void LobbyController::initLobby() {
    // Two entries must not run side by side, or each would ask for the lobby module.
    endChain();
    // Both functions only write steps into a flow; nothing is sent before start().
    platform::Flow& chain =
        enterState_ == EnterState::LOGIN_TO_LOBBY ? getLobbyStartupChain() : getLobbyRegularChain();
    // Held weakly, so a flow that is gone leaves nothing for endChain() to stop.
    chain_ = chain.weak_from_this();
    chain.call(&LobbyController::introducePlayer)
        .call([this] { logger().info("[LobbyController] get datas succeeded entering in lobby"); })
        .dispatch(ModuleEvent::INIT_LOBBY_MODULE)
        .waitFor(ModuleEvent::LOBBY_MODULE_INITIALIZED)
        .orElse(InitErrorFor(ModuleEvent::INIT_LOBBY_MODULE),
                [this] { dispatch(InitFailedEvent(AppEvent::INIT_LOBBY)); })
        .dispatch(AppEvent::LOBBY_READY)
        .dispatch(AppEvent::LOBBY_INITIALIZED)
        .call(&LobbyController::renew)
        .start();
}

platform::Flow& LobbyController::getLobbyStartupChain() {
    platform::Flow& chain = flow();
    // Summary and stats are both requested, but only the summary is waited for. An error or too
    // long a silence lets the chain go on.
    chain.dispatch(UserGetDataEvent::SUMMARY, mainUser->userVO)
        .dispatch(UserGetDataEvent::STATS, mainUser->userVO)
        .waitFor(UserSummaryResponseEvent::TYPE)
        .orGoOn(RestErrorFor(UserSummaryEvent::TYPE))
        .orGoOnAfter(OPTIONAL_ANSWER_SECONDS);
    // Asked before the first Mixpanel events go out, so that the setting can already apply to
    // them.
    askSetting(chain, SettingEnum::DISABLED_MIXPANEL_EVENTS)
        .dispatch(MixPanelEvent::CONNECT)
        .dispatch(MixPanelEvent::LOGIN)
        .dispatch(MixPanelEvent::TRACK_STARTUP_APP)
        .dispatch(MixPanelEvent::RECORD_REST_STARTUP_START_TIME_STAMP);

    logger().debug("ask for app datas: _hasAppDatas = {0}", hasAppDatas_);
    need(chain, StartupEvent::STARTUP_REST_SERVICES_BEGIN, StartupEvent::STARTUP_REST_SERVICES_COMPLETE);
    // Done once in a run. The rooms' asset paths are registered before keepArt() uses the rooms'
    // atlases, and the flag is set by the last step.
    if (!hasAppDatas_)
        chain.dispatch(MobileStartupEvent::REGISTER_ROOM_ASSETS_PATHS)
            .call(&LobbyController::keepArt)
            .dispatch(TapJoyBingoEvent::INIT)
            .dispatch(AdColonyBingoEvent::INIT)
            .dispatch(SessionMEvent::INIT)
            .call([this] { hasAppDatas_ = true; });

    chain.dispatch(AppEvent::DATA_LOADING_PROGRESS, 0.25);
    need(chain, StartupEvent::STARTUP_RETRIEVE_MAIN_USER_DATA,
         StartupEvent::STARTUP_RETRIEVE_MAIN_USER_DATA_COMPLETE)
        .dispatch(EnergyRefillEvent::INITIALIZE);
    // Decided while the chain is written, not when it gets here. The friends are fetched in a flow
    // of their own, and this one waits for them only up to the limit.
    if (!mainUser->isGuestAccount)
        chain.call([this] { retrieveFriends(flow()); })
            .waitFor(FriendDataEvent::COMPLETE)
            .orGoOnAfter(OPTIONAL_ANSWER_SECONDS);
    return chain.dispatch(AppEvent::DATA_LOADING_PROGRESS, 0.5)
        .dispatch(MixPanelEvent::STOP_RECORD_REST_STARTUP_START_TIME_STAMP)
        .dispatch(StartupEvent::CROSS_MODEL_DATA)
        .dispatch(ZorvikBoardRequestEvent::REQUEST_SPECIAL_EVENT)
        .call([this] {
            enterState_ = EnterState::BACK_TO_LOBBY;
            // The hour counts from here, so the renew() at the end of this entry asks for nothing.
            renewedAt_ = platform::Loop::current().wallClock();
        });
}

platform::Flow& LobbyController::getLobbyRegularChain() {
    using Data = UserGetDataEvent;
    platform::Flow& chain = flow();
    // None of these is waited for: the lobby is built with the figures at hand, and the answers
    // come in meanwhile. The featured room below is the one answer that holds the chain up, for a
    // limited time.
    for (const auto& kind : {Data::INVENTORY, Data::SPINDLEX_PROGRESSIONS, Data::POWERUPS,
                             Data::COLLECTION_ITEMS, Data::SUMMARY, Data::STATS})
        chain.dispatch(kind, mainUser->userVO);
    // A separate flow, because waiting for the active lobby in the chain would hold up the very
    // steps that build it.
    if (!mainUser->isGuestAccount) // the mail may bring a reward, whose popup belongs over the lobby
        flow().waitFor(AppEvent::ACTIVE_LOBBY).dispatch(MessageEvent::GET).start();
    return askSetting(chain.dispatch(AppEvent::DATA_LOADING_PROGRESS, 0.5), SettingEnum::FEATURED_ROOM_ID);
}

// Sets no time limit, unlike askSetting(): the chain waits until the answer or the request's own
// error comes. The failure names INIT_LOBBY, since that is what was asked for from outside.
platform::Flow& LobbyController::need(platform::Flow& chain, const StartupEvent::Type& request,
                                      const StartupEvent::Type& answer) {
    return chain.dispatch(request).waitFor(answer).orElse(InitErrorFor(request), [this] {
        logger().info("[LobbyController] get datas failed entering in lobby");
        dispatch(MobileErrorEvent::STARTUP_SERVER_ERROR);
        dispatch(InitFailedEvent(AppEvent::INIT_LOBBY));
    });
}

platform::Flow& LobbyController::askSetting(platform::Flow& chain, SettingEnum setting) {
    const SettingEvent request(setting, config->storeId);
    return chain.dispatch(request)
        .waitFor(SettingResponseEvent::TYPE)
        .orGoOn(RestErrorFor(request))
        .orGoOnAfter(OPTIONAL_ANSWER_SECONDS);
}

/// The lobby's art stays in memory for the whole run, whoever else has used it meanwhile.
void LobbyController::keepArt() {
    for (const auto& assets : {LobbyModule.assets, LobbyModule.moreAssets(beans())})
        for (const std::string& asset : assets) keep(textureManager->use(asset));
}

void LobbyController::introducePlayer() {
    // Remembered so that a later summary with the same id isn't passed on twice.
    introducedId_ = mainUser->thirdPartyId;
    dispatch(AdColonyBingoEvent::SET_AD_COLONY_THIRD_PARTY_ID);
    dispatch(TapJoyBingoEvent::SET_TAPJOY_THIRD_PARTY_ID);
}

// Called when the app's active state changes, every five seconds and after each entry, so it has
// to limit itself: 3599 seconds after the last renewal it does nothing, at 3600 it asks again.
void LobbyController::renew() {
    constexpr double HOUR = 3600;
    const double now = platform::Loop::current().wallClock();
    // Out of sight the time stamp stays as it is, so a player who comes back after more than an
    // hour gets new data at the next call.
    const bool isInSight =
        enterState_ == EnterState::BACK_TO_LOBBY && dispatcher->isIn(LOBBY_TAG) && application->active;
    if (!isInSight || now - renewedAt_ < HOUR) return;
    // Set when the requests go out, not when they are answered, so the calls every five seconds
    // don't repeat them.
    renewedAt_ = now;
    dispatch(UserGetDataEvent::DAILY_REWARD, mainUser->userVO); // the balances follow
    dispatch(SettingEvent(SettingEnum::FEATURED_ROOM_ID, config->storeId));
    if (mainUser->isGuestAccount) return;
    dispatch(FriendDataEvent::RENEW);
    dispatch(MessageEvent::GET);
}

// The room is put into both models before the navigation event, so that its listeners find it
// there.
void LobbyController::enterRoom(const DataEvent<std::string>& choice) {
    rooms->selectRoom(rooms->getRoomIndexById(choice.data));
    roomInfo->roomVO = rooms->currentSelectedRoom();
    dispatch(AppNavigationEvent::LOBBY_TO_GAMESCENE);
}

// Ends a running entry first, as it could otherwise load the module while it is being cleared.
// This flow isn't stored in chain_, so a new entry doesn't cut it off.
void LobbyController::clearLobby() {
    endChain();
    flow()
        .dispatch(AppEvent::LOBBY_EXIT)
        .dispatch(ModuleEvent::CLEAR_LOBBY_MODULE)
        .waitFor(ModuleEvent::LOBBY_MODULE_CLEARED)
        .dispatch(AppEvent::LOBBY_CLEARED)
        .start();
}

void LobbyController::endChain() {
    // The pointer is of the base type, but initLobby() stores nothing but flows in it, which the
    // cast relies on.
    if (const auto chain = chain_.lock()) static_cast<platform::Flow&>(*chain).kill();
}

} // namespace bingo

/*
 * Builds a game room in stages and takes it down again. After the maintenance check, build()
 * prepares art and module, connect() opens the link and logs in, and join() enters the room and
 * reports the scene ready. Each stage starts the next, and waiting_ follows the current one, so
 * that clear() or a new entry can end it. Trouble before the scene is reported goes to fail(),
 * later silence to giveUp().
 */
#include "src/app/common/controllers/GameSceneController.h"

#include "src/app/common/events/SideBarEvent.h"
#include "src/app/login/CheckMaintenanceEvent.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/multiplayer/OutputEvents.h"

namespace bingo {

namespace {
constexpr double patience = 15; // seconds, for each answer of the game server
// Added for each room and removed in clear(). An asset put in here also needs its texture disposed
// of there, by its own line.
constexpr Asset ROOM_ART[] = {AssetEnum::CARD_ATLAS, AssetEnum::GAME_SCENE_BACKGROUND};

// Tells a broken link from one closed on purpose, which must not count as a failure.
bool isLost(const DisconnectionEvent& closed) { return closed.data != "BY_DEMAND"; }
} // namespace

void GameSceneController::postConstruct() {
    on(AppEvent::INIT_GAME_SCENE, &GameSceneController::enter);
    on(AppEvent::CLEAR_GAME_SCENE, &GameSceneController::clear);
    on(BackToLobbyConfirmEvent::TYPE, [this] { dispatch(AppNavigationEvent::GAMESCENE_TO_LOBBY); });
}

void GameSceneController::enter() {
    // An entry still under way would otherwise go on beside the new one and build the room twice.
    endSteps();
    const CheckMaintenanceEvent check(this, &GameSceneController::build, &GameSceneController::fail);
    // Kept before the dispatch: if the answer comes at once, build() puts its own steps into
    // waiting_, and a later assignment would overwrite them.
    waiting_ = check.answer;
    dispatch(check);
}

void GameSceneController::build() {
    const RoomPtr room = rooms->currentSelectedRoom();
    // The id comes from a server, and is about to become a part of paths.
    if (!room || !getEnum<RoomEnum>(room->id)) {
        logger().error("The game has no room {0}", room ? room->id : "");
        return fail();
    }
    for (const Asset& asset : ROOM_ART) files->add(asset, room->id);
    skeleton->gameSceneContainer->setPosition(screen->canvasRect.x, screen->canvasRect.y);
    nextSteps()
        .dispatch(ModuleEvent::INIT_GAME_SCENE_MODULE)
        .waitFor(ModuleEvent::GAME_SCENE_MODULE_INITIALIZED)
        .orElse(InitErrorFor(ModuleEvent::INIT_GAME_SCENE_MODULE), &GameSceneController::fail)
        .call(&GameSceneController::connect)
        .start();
}

void GameSceneController::connect() {
    const UserPtr& user = mainUser->userVO;
    platform::Flow& steps = nextSteps();
    if (screen->isPhone())
        steps.dispatch(GameSceneEvent::SHOW_LEADERBOARD);
    else
        steps.dispatch(GameSceneEvent::SHOW_CHAT).dispatch(SideBarEvent::CLOSE_LEADERBOARD);

    steps.dispatch(MixPanelEvent::RECORD_ROOM_ENTER_START_TIME_STAMP);
    // The ways out belong to the wait just before them, so each wait on the server is wrapped
    // separately.
    whileLinked(steps.dispatch(ConnectionEvent()).waitFor(ConnectionConfirmEvent::TYPE));
    // Also after a refused log-in the join is asked for: the server decides.
    steps.dispatch(ServerLoginEvent(user->id, user->facebookId, mainUser->userToken, mixpanel->userAgent));
    whileLinked(steps.waitFor(LoginEvent::TYPE)).call(&GameSceneController::join).start();
}

// Once the scene is reported as initialised, the entry counts as done, and InitFailedEvent would
// come too late. That is why a missing confirmation leads to giveUp() and not to fail().
void GameSceneController::join() {
    platform::Flow& steps = nextSteps();
    steps.dispatch(JoinRoomEvent(rooms->currentSelectedRoom()->id)).dispatch(MixPanelEvent::TRACK_ENTER_ROOM);
    for (const auto& kind :
         {UserGetDataEvent::INVENTORY, UserGetDataEvent::POWERUPS, UserGetDataEvent::COLLECTION_ITEMS,
          UserGetDataEvent::SPINDLEX_ROOM_PROGRESSION, UserGetDataEvent::SUMMARY})
        steps.dispatch(kind, mainUser->userVO);
    // The curtain lifts while the confirmation is on its way. A lost link has an alert that leads back.
    steps.dispatch(AppEvent::GAME_SCENE_INITIALIZED)
        .waitFor(JoinRoomConfirmEvent::TYPE)
        .orElse(DisconnectionEvent::TYPE, isLost, [] {})
        .orElseAfter(patience, &GameSceneController::giveUp)
        .start();
}

// Four ways for a wait to fail: two kinds of link error, a lost link, or 15 seconds without an
// answer.
platform::Flow& GameSceneController::whileLinked(platform::Flow& steps) {
    return steps.orElse(IoErrorEvent::TYPE, &GameSceneController::fail)
        .orElse(IoSecurityErrorEvent::TYPE, &GameSceneController::fail)
        .orElse(DisconnectionEvent::TYPE, isLost, &GameSceneController::fail)
        .orElseAfter(patience, &GameSceneController::fail);
}

// Closes the link first, so a half-made connection doesn't outlive the failed entry.
void GameSceneController::fail() {
    dispatch(DisconnectEvent());
    dispatch(InitFailedEvent(AppEvent::INIT_GAME_SCENE));
}

// For a player who already sees the room: an alert says why, and the way back to the lobby begins.
void GameSceneController::giveUp() {
    dispatch(DisconnectEvent());
    dispatch(MobileErrorEvent::STARTUP_SERVER_ERROR);
    dispatch(AppNavigationEvent::GAMESCENE_TO_LOBBY);
}

// The order matters. Steps end first, so none of them takes the disconnection for a failure; the
// module goes before the textures it draws with; and the scene is reported cleared last, when
// nothing of the room is left to undo.
void GameSceneController::clear() {
    endSteps();
    dispatch(ModuleEvent::CLEAR_GAME_SCENE_MODULE);
    textureManager->disposeTextureAtlas(AssetEnum::CARD_ATLAS);
    textureManager->disposeTexture(AssetEnum::GAME_SCENE_BACKGROUND);
    for (const Asset& asset : ROOM_ART) files->removeAsset(asset);
    dispatch(DisconnectEvent());
    dispatch(AppEvent::GAME_SCENE_CLEARED);
}

platform::Flow& GameSceneController::nextSteps() {
    platform::Flow& steps = flow();
    // shared_from_this() gives a pointer to a base class, hence the cast. waiting_ only observes
    // the flow and doesn't keep it alive.
    waiting_ = std::static_pointer_cast<platform::Flow>(steps.shared_from_this());
    return steps;
}

void GameSceneController::endSteps() {
    // A flow that is already gone locks to null, and there is nothing to end.
    if (const auto waiting = waiting_.lock()) waiting->end();
}

} // namespace bingo

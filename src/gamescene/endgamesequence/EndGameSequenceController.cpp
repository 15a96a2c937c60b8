#include "src/gamescene/endgamesequence/EndGameSequenceController.h"

#include "src/app/busy/BehindBusyIcon.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/gamescene/endgamesequence/levelup/LevelUpMediator.h"
#include "src/gamescene/endgamesequence/mysterylocks/MysteryLocksMediator.h"
#include "src/gamescene/endgamesequence/roundresult/RoundResultMediator.h"
#include "src/gamescene/endofroundoffers/EndOfRoundOffersController.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/net/Refusal.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/shared/util/Patience.h"

namespace bingo {

namespace {
using Type = EventType<Event>;

constexpr double bannerLength = 2, resultPatience = 30, resultRetry = 3; // seconds
constexpr int mostLocks = 6 * 25;                                        // six cards have no more squares

constexpr Type HIDING[] = {GameSceneEvent::HIDE_CARD_CONTAINER,
                           GameSceneEvent::HIDE_POWERUP_ANIMATION,
                           GameSceneEvent::HIDE_POWERUP_CHARGER,
                           GameSceneEvent::HIDE_ROOM_INFO,
                           GameSceneEvent::HIDE_DRAWBOARD,
                           GameSceneEvent::HIDE_LEADERBOARD,
                           GameSceneEvent::HIDE_CHAT,
                           GameSceneEvent::HIDE_BALL_DRAWER,
                           HeaderEvent::HIDE_INVENTORY,
                           HeaderEvent::HIDE_SETTINGS_BUTTON,
                           OverlayPluginEvent::SHOW_OVERLAY,
                           EndGameSequenceEvent::SHOW_ROUND_RESULTS_COUNTDOWN};
/// The ball drawer comes back by itself, with the next cards.
constexpr Type SHOWING[] = {EndGameSequenceEvent::HIDE_ROUND_RESULTS_COUNTDOWN,
                            GameSceneEvent::SHOW_CARD_CONTAINER,
                            GameSceneEvent::SHOW_POWERUP_ANIMATION,
                            GameSceneEvent::SHOW_POWERUP_CHARGER,
                            GameSceneEvent::SHOW_ROOM_INFO,
                            GameSceneEvent::SHOW_LEADERBOARD,
                            GameSceneEvent::SHOW_DRAWBOARD,
                            GameSceneEvent::SHOW_CHAT,
                            HeaderEvent::SHOW_INVENTORY,
                            HeaderEvent::SHOW_SETTINGS_BUTTON};

bool isRatingDue(const UserResultSD& result) {
    return result.new_level != result.old_level && result.new_level % 2 == 1 && result.new_level != 1;
}
} // namespace

BeanList endOfRoundBeans() {
    return {make<EndGameSequenceController>(), make<PluginBoot>(mysteryLocksPlugin),
            make<PluginBoot>(levelUpPlugin), make<PluginBoot>(roundResultPlugin),
            makeEndOfRoundOffersController()};
}

void EndGameSequenceController::postConstruct() {
    on(EnterGameEvent::TYPE, [this] {
        dispatch(SessionMEvent::LOG_ACTION, SessionMActions::START_BINGO_ROUND);
        fetchArt();
    });
    on(PlayRoundOverEvent::TYPE, [this] {
        leaderBoard->closeRound();
        awaitResult(resultPatience);
    });
    on(GameResultEvent::TYPE, [this](const GameResultEvent& result) {
        // The first request, or its answer, may be lost on the way.
        if (patience_ && !asking_)
            asking_ = every(resultRetry, [this, url = result.data] { dispatch(UserResultEvent(url)); });
    });
    on(UserResultResponseEvent::TYPE,
       [this](const UserResultResponseEvent& answer) { onUserResultResponseEvent(answer.data); });
    on(RestErrorFor::TYPE, [this](const RestServiceErrorEvent& error) {
        if (RestErrorFor(UserResultEvent::TYPE)(error) && isRefusal(error.faultEvent.status)) onNoResult();
    });
    on(ErrorEndEvent::TYPE, &EndGameSequenceController::onNoResult, Hears::LATE); // it may end the round
    on(MysteryLocksEvent::MYSTERY_LOCKS_COMPLETE,
       [this](const DataEvent<std::vector<CollectionItemPtr>>& won) {
           for (const CollectionItemPtr& item : won.data) wonItems_.push_back(item->id);
       });
}

void EndGameSequenceController::fetchArt() {
    dispatch(
        FileBundleToLoadEvent::FETCH, "EndGameSequenceController",
        std::vector<std::string>{AssetEnum::ROUND_RESULT_LEVELUP_ATLAS, AssetEnum::ROOM_UNLOCKED_ATLAS,
                                 AssetEnum::END_OF_ROUND_SALES_ATLAS,
                                 AssetEnum::COLLECTIONS_PREFIX + rooms->currentSelectedRoom()->id + "Atlas"});
}

void EndGameSequenceController::awaitResult(double seconds) {
    if (patience_) patience_->end();
    patience_ = platform::Loop::current().patience(seconds, [this] { goOnWithoutResult(); });
    keep(patience_);
}

void EndGameSequenceController::stopWaiting() {
    for (auto* timer : {&patience_, &asking_})
        if (*timer) std::exchange(*timer, nullptr)->end();
}

/// On a phone the round has covered the header's balances, and an open chat lies where they come back.
void EndGameSequenceController::goOnWithoutResult() {
    stopWaiting();
    dispatch(GameSceneEvent::HIDE_CHAT);
    dispatch(GameSceneEvent::SHOW_CHAT);
    dispatch(HeaderEvent::SHOW_INVENTORY);
    dispatch(UserGetDataEvent::SPINDLEX_ROOM_PROGRESSION, mainUser->userVO);
    refreshBalances();
    chainComplete();
}

void EndGameSequenceController::onNoResult() {
    if (patience_) awaitResult(bannerLength);
}

void EndGameSequenceController::onUserResultResponseEvent(const UserResultSD& result) {
    if (!patience_) return; // it comes too late, or once more
    stopWaiting();
    result_ = result;
    result_.chests = std::min(result.chests, mostLocks);
    flow()
        .waitFor(EndGameSequenceEvent::ROUND_OVER_ANIMATION_COMPLETE)
        .orGoOnAfter(bannerLength)
        .call(&EndGameSequenceController::hideGameScene)
        .start();
}

void EndGameSequenceController::hideGameScene() {
    for (const Type& request : HIDING) dispatch(request);
    // The winnings are paid. The locks can be opened with them.
    dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO);
    // The level up has the same pictures.
    showScreen(roundResultPlugin, RoundResultEvent::SHOW_ROUND_RESULT,
               RoundResultEvent::ROUND_RESULT_COMPLETE, &EndGameSequenceController::showLevelUp,
               &EndGameSequenceController::showMysteryLocks);
}

void EndGameSequenceController::showLevelUp() {
    if (result_.new_level == result_.old_level) return showMysteryLocks();
    const Step next = &EndGameSequenceController::showMysteryLocks;
    showScreen(levelUpPlugin, LevelUpEvent::SHOW_LEVEL_UP, LevelUpEvent::LEVEL_UP_COMPLETE, next, next);
}

void EndGameSequenceController::showMysteryLocks() {
    if (result_.chests <= 0) return showWonItems();
    const Step next = &EndGameSequenceController::showWonItems;
    showScreen(mysteryLocksPlugin, MysteryLocksEvent::SHOW_MYSTERY_LOCKS,
               MysteryLocksEvent::MYSTERY_LOCKS_COMPLETE, next, next);
}

void EndGameSequenceController::showWonItems() {
    platform::Flow& steps = flow().dispatch(OverlayPluginEvent::HIDE_OVERLAY);
    if (!wonItems_.empty())
        steps.dispatch(AppEvent::OPEN_COLLECTIONS, std::exchange(wonItems_, {}))
            .waitFor(AppEvent::CLOSE_COLLECTIONS)
            .orGoOn(InitErrorFor(CollectionsPluginEvent::INIT_COLLECTIONS));
    steps.call(&EndGameSequenceController::updateSpindlexRoomProgression).start();
}

void EndGameSequenceController::updateSpindlexRoomProgression() {
    platform::Flow& meter = behindBusyIcon(flow(), *dispatcher)
                                .dispatch(UserGetDataEvent::SPINDLEX_ROOM_PROGRESSION, mainUser->userVO)
                                .waitFor(UserSpindlexRoomProgressionResponseEvent::TYPE)
                                .orGoOn(RestErrorFor(UserSpindlexRoomProgressionEvent::TYPE))
                                .orGoOnAfter(OPTIONAL_ANSWER_SECONDS);
    flow().all({meter}).call(&EndGameSequenceController::showGameScene).start();
}

void EndGameSequenceController::showGameScene() {
    for (const Type& request : SHOWING) dispatch(request);
    refreshBalances();
    if (!isRatingDue(result_)) return offer();
    // A player who takes long to answer the prompt gets no offer behind it, only the cards.
    flow()
        .dispatch(RateMeEvent::SHOW_RATE_ME_PROMPT, result_.new_level)
        .waitFor(RateMeEvent::RATE_ME_SHOWN, &EndGameSequenceController::offer)
        .orElseAfter(OPTIONAL_STEP_SECONDS, &EndGameSequenceController::chainComplete)
        .start();
}

void EndGameSequenceController::offer() {
    flow()
        .dispatch(OfferStepEvent::START)
        .waitFor(OfferStepEvent::COMPLETE)
        .call(&EndGameSequenceController::chainComplete)
        .start();
}

void EndGameSequenceController::refreshBalances() {
    dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO);
    dispatch(UserGetDataEvent::POWERUPS, mainUser->userVO);
}

void EndGameSequenceController::chainComplete() {
    dispatch(RestartGameEvent());
    dispatch(SessionMEvent::LOCK_NOTIFICATION);
}

void EndGameSequenceController::showScreen(const Plugin& plugin, const DataType<UserResultSD>& show,
                                           const EventKind& complete, Step next, Step without) {
    platform::Flow& loading =
        behindBusyIcon(flow(), *dispatcher)
            .dispatch(Event(plugin.init))
            .waitFor(Type(plugin.ready.text()))
            .orElse(InitErrorFor(plugin.init), [] {})
            .orElseAfter(OPTIONAL_STEP_SECONDS, [=, this] { dispatch(Event(plugin.clear)); });
    flow()
        .all({loading})
        .onFail(without)
        .dispatch(show, result_)
        .waitFor(Type(complete.text()))
        .dispatch(Event(plugin.clear))
        .waitFor(Type(plugin.cleared.text()))
        .call(next)
        .start();
}

} // namespace bingo

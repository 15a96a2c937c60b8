/*
 * Leads a turn from the drawn values to the claimed reward. setSpinValues() sets the wheel for the
 * first value, onShowScore() counts the spins and gives the cues, and onEndOfSpin() either asks
 * the player or claims at once. The count of spins and the two values decide the score, the reward
 * and whether the turn is open, so the handlers ask for these anew instead of keeping copies.
 * Claims and purchases run as flows; after a lost answer a flag makes the next step look at what
 * the server holds before it believes a refusal or pays again.
 */
#include "src/spindlex/manager/SpindlexManager.h"

#include "platform/core/Random.h"
#include "platform/display/Stage.h"
#include "src/net/Refusal.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/shared/util/Patience.h"
#include "src/spindlex/events/SpindlexEvents.h"

namespace bingo {

namespace {

// Both claim alerts share one id, so onAlertClosed() handles them alike. Button 0 is "Leave" in
// both; button 1, "Try again", exists just in the first.
const Alert CLAIM_UNANSWERED{"Connection Error",
                             "Your prize is not confirmed yet. Please check your internet connection.",
                             {"Leave", "Try again"},
                             "spindlexClaimFailed"},
    CLAIM_REFUSED{"Error", "Your prize could not be collected.", {"Leave"}, CLAIM_UNANSWERED.id},
    PURCHASE_UNANSWERED{"Connection Error",
                        "It is not confirmed yet whether another turn was bought. Please try again."},
    PURCHASE_REFUSED{"Error", "Another turn could not be bought. Please try again."};
} // namespace

void SpindlexManager::postConstruct() {
    platform::Dispatcher& wheel = world_->wheel->events;
    on(wheel, SpindlexViewEvent::BEEP, [this] { dispatch(SpindlexSoundEvent::BEEP); });
    on(wheel, SpindlexViewEvent::START_SPIN, [this] { dispatch(SpindlexSoundEvent::CROWD_EXCITED_LOOP); });
    on(wheel, SpindlexViewEvent::SHOW_SCORE, &SpindlexManager::onShowScore);
    on(wheel, SpindlexViewEvent::END_OF_SPIN, &SpindlexManager::onEndOfSpin);
    on(wheel, SpindlexViewEvent::SHOW_ERROR, &SpindlexManager::onShowError);
    on(AppNativeDialogEvent::ALERT_CLOSED, &SpindlexManager::onAlertClosed);
    randomizeCollections();
    dispatch(SpindlexSoundEvent::CROWD_MURMUR_LOOP);
}

// The second value is what the second spin adds: 40 and 35 give a first score of 40 and a final
// one of 75. Fewer than two values make at() throw.
void SpindlexManager::setSpinValues(const std::vector<int>& values) {
    firstSpinValue_ = values.at(0);
    finalSpinValue_ = values.at(0) + values.at(1);
    spun_ = 0;
    isPurchaseInDoubt_ = false;
    world_->rewards->resetRewardsView(true);
    world_->wheel->resetWheel();
    world_->wheel->caseToGo(firstSpinValue_);
    world_->wheel->unlock();
}

void SpindlexManager::onShowScore() {
    dispatch(SpindlexSoundEvent::STOP_CROWD_EXCITED_LOOP);
    // Counted before anything reads the score. After the first spin the count is 1 and score() is
    // still the first value; after the second it is 2 and score() is the sum.
    ++spun_;
    if (score() == BEST_SCORE)
        for (const auto& cue : {SpindlexSoundEvent::USER_SCORES_100, SpindlexSoundEvent::CROWD_CHEER_2})
            dispatch(cue);
    else if (score() < BEST_SCORE)
        for (const auto& cue : {SpindlexSoundEvent::SCOREBOARD_UPDATE, SpindlexSoundEvent::CROWD_CHEER_1})
            dispatch(cue);
    else
        for (const auto& cue : {SpindlexSoundEvent::USER_GOES_OVER, SpindlexSoundEvent::SCOREBOARD_UPDATE,
                                SpindlexSoundEvent::CROWD_DISAPOINTED})
            dispatch(cue);
    world_->scoreScreen->gotoScore(score() > BEST_SCORE ? ScoreScreen::OVER : score());
    world_->rewards->animReward(score());
    // The second target is set before the player has chosen. With 40 and 35 it is 35, the step
    // from the first score to the sum; the wheel is unlocked for it when the result screen has
    // been hidden.
    if (isOpen()) world_->wheel->caseToGo(finalSpinValue_ - firstSpinValue_);
}

// A second spin, or the best score at the first, leaves nothing to choose, so the claim goes out
// without a question.
void SpindlexManager::onEndOfSpin() { isOpen() ? createResultScreen() : claim(); }

// Once the turn is closed, the claim was already made before this screen came up, and collecting
// just ends the visit.
void SpindlexManager::onCollect() { isOpen() ? claim() : leave(); }

// The amount is noted once, before the first try. Further tries go straight to sendClaim(), so
// that lookForPrize() still compares with what the player had before any of them.
void SpindlexManager::claim() {
    heldBeforeClaim_ = held();
    isClaimInDoubt_ = false;
    sendClaim();
}

void SpindlexManager::sendClaim() {
    const CollectionItemPtr won = wonItem();
    // Kept so that a failed claim puts back the earlier state: an item that was unlocked before
    // this claim stays unlocked.
    const bool wasUnlocked = won && won->isUnlocked;
    SpindlexClaim request{mainUser->userVO, reward().id, score(), !isFirstSpin()};
    if (won) {
        won->isUnlocked = true;
        request.collectionItemId = won->id;
    }
    flow()
        .dispatch(SpindlexEvent::CLAIM_REWARD, request)
        .waitFor(SpindlexClaimRewardResponseEvent::TYPE)
        .orElse(RestErrorFor(UserSpindlexClaimRewardEvent::TYPE),
                [=, this](const RestServiceErrorEvent& error) {
                    if (won) won->isUnlocked = wasUnlocked;
                    onClaimFailed(error);
                })
        .call(&SpindlexManager::onClaimed)
        .start();
}

void SpindlexManager::onClaimFailed(const RestServiceErrorEvent& error) {
    const bool isRefused = isRefusal(error.faultEvent.status);
    // A first refusal is final, and a lost answer raises the doubt. A refusal while in doubt leads
    // to a look at the player's possessions, and the doubt stays until a new claim begins.
    if (isRefused && isClaimInDoubt_) return lookForPrize();
    isClaimInDoubt_ = !isRefused;
    dispatch(AppNativeDialogEvent::DISPLAY_ALERT, isRefused ? CLAIM_REFUSED : CLAIM_UNANSWERED);
}

void SpindlexManager::lookForPrize() {
    refreshItems(refreshBalances(flow()))
        .call([this] {
            // A rise, say from 2 to 3, shows that the earlier try was granted. An equal number
            // proves nothing, because the refresh goes on even if it failed; so the player is
            // offered another try and is not told of a refusal.
            if (held() > heldBeforeClaim_) return onClaimed();
            dispatch(AppNativeDialogEvent::DISPLAY_ALERT, CLAIM_UNANSWERED);
        })
        .start();
}

void SpindlexManager::onClaimed() {
    const CollectionItemPtr won = wonItem();
    if (won) {
        // Needed again after lookForPrize(), since the failed try had put the mark back.
        won->isUnlocked = true;
        itemsCollected_.push_back(won->id);
    }
    // Still open means that the player chose to keep the first score, and the visit ends.
    // Otherwise the claim came straight from the wheel and its result has yet to be shown.
    if (isOpen()) return leave();
    if (won) refreshItems(flow()).dispatch(SpindlexViewEvent::UPDATE_COLLECTIONS).start();
    refreshBalances(flow()).call(&SpindlexManager::createResultScreen).start();
}

void SpindlexManager::onAlertClosed(const DataEvent<AlertAnswer>& answer) {
    if (answer.data.id == CLAIM_UNANSWERED.id) answer.data.button == 1 ? sendClaim() : leave();
}

// Adds its steps to the flow it is given and returns that flow, so calls can be nested:
// lookForPrize() asks for the balances first and then for the items.
platform::Flow& SpindlexManager::refreshBalances(platform::Flow& steps) const {
    return steps.dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO)
        .waitFor(UserInventoryResponseEvent::TYPE)
        .orGoOn(RestErrorFor(UserInventoryEvent::TYPE))
        .orGoOnAfter(BALANCES_SECONDS);
}

platform::Flow& SpindlexManager::refreshItems(platform::Flow& steps) const {
    return steps.dispatch(UserGetDataEvent::COLLECTION_ITEMS, mainUser->userVO)
        .waitFor(UserCollectionItemsResultEvent::TYPE)
        .orGoOn(RestErrorFor(UserCollectionItemsEvent::TYPE))
        .orGoOnAfter(BALANCES_SECONDS);
}

// While the turn is open this means the second spin, which is free: hiding the screen unlocks the
// wheel. Afterwards it means a new turn that must be paid for.
void SpindlexManager::onPlayAgain() {
    world_->rewards->resetRewardsView(!isOpen());
    if (isOpen()) {
        screen_->hide();
    } else {
        world_->scoreScreen->resetScreen();
        randomizeCollections();
        buyAnotherSpin();
    }
    dispatch(SpindlexViewEvent::CHANGE_CAMERA_TO_LARGE);
}

void SpindlexManager::buyAnotherSpin() {
    // The last purchase may have gone through, so the turn is looked for first; paying again could
    // charge the player twice.
    if (isPurchaseInDoubt_) return lookForTurn();
    const int price = offer_.goodBundleVO->price();
    const bool isCash = offer_.goodBundleVO->currency() == StoreBundleSourceEnum::CASH;
    if (!(isCash ? mainUser->canBuyWithCash(price) : mainUser->canBuyWithCoins(price))) {
        // The press has switched off all buttons of the screen. Without this line the player could
        // neither collect nor try again.
        screen_->activeButtons(true);
        return dispatch(isCash ? SpindlexPurchaseErrorEvent::TRY_WITH_CASH
                               : SpindlexPurchaseErrorEvent::TRY_WITH_COINS);
    }
    playOn(flow()
               .dispatch(SpindlexEvent::PURCHASES_ANOTHER_SPIN, mainUser->userVO)
               .waitFor(UserSpindlexPurchasesAnotherSpinResponseEvent::TYPE)
               .orElse(RestErrorFor(UserSpindlexPurchasesAnotherSpinEvent::TYPE),
                       &SpindlexManager::lookForTurn));
}

void SpindlexManager::lookForTurn() {
    playOn(flow()
               .dispatch(UserGetDataEvent::SPINDLEX_SPIN, mainUser->userVO)
               .waitFor(UserSpindlexSpinResponseEvent::TYPE)
               .orElse(RestErrorFor(UserSpindlexSpinEvent::TYPE), &SpindlexManager::onNoTurn));
}

// Purchase and search end alike: the screen is hidden last, and that in turn unlocks the wheel for
// the new values.
void SpindlexManager::playOn(platform::Flow& turn) {
    // The new values arrive in setSpinValues() before the flow goes on.
    refreshBalances(turn).call([this] { screen_->hide(); }).start();
}

void SpindlexManager::onNoTurn(const RestServiceErrorEvent& error) {
    // After a refusal the next press may pay. Without an answer it has to look for the turn first,
    // until setSpinValues() clears the doubt.
    isPurchaseInDoubt_ = !isRefusal(error.faultEvent.status);
    screen_->activeButtons(true);
    dispatch(AppNativeDialogEvent::DISPLAY_ALERT,
             isPurchaseInDoubt_ ? PURCHASE_UNANSWERED : PURCHASE_REFUSED);
}

void SpindlexManager::createResultScreen() {
    const SpinResult result{score(), reward(), item() ? item()->id : "", isOpen(), offer_.goodBundleVO};
    showScreen(make<WheelSpinResultScreen>(*assets, displayRoot_.stage()->naturalBounds(), result),
               [this] { world_->wheel->unlock(); });
    // The listeners can be added only now, because showScreen() is what sets screen_.
    on(screen_->events(), SpindlexScreenViewEvent::COLLECT_SELECTED, &SpindlexManager::onCollect);
    on(screen_->events(), SpindlexScreenViewEvent::PLAY_AGAIN_SELECTED, &SpindlexManager::onPlayAgain);
}

void SpindlexManager::onShowError() {
    showScreen(make<WheelSpinErrorScreen>(assets->textureAtlas, displayRoot_.stage()->naturalBounds()),
               [this] { world_->wheel->forceResetWheelAfterError(); });
    on(screen_->events(), SpindlexScreenViewEvent::TRY_AGAIN_SELECTED, [this] { screen_->hide(); });
}

void SpindlexManager::showScreen(std::shared_ptr<WheelScreen> screen, std::function<void()> hidden) {
    screen_ = displayRoot_.add(std::move(screen));
    on(screen_->events(), SpindlexScreenViewEvent::VIEW_HIDDEN, [this, hidden] {
        // The member is cleared before the callback runs, while the temporary pointer keeps the
        // screen alive until it has been removed.
        std::exchange(screen_, nullptr)->removeFromParent();
        hidden();
    });
}

void SpindlexManager::randomizeCollections() {
    randomCollectionIds_ = offer_.collectionItemsList;
    platform::Random::get().shuffle(randomCollectionIds_);
}

CollectionItemPtr SpindlexManager::item() const {
    if (randomCollectionIds_.empty()) return nullptr;
    // The first score takes place 0 and the second place 1. With a single item 1 % 1 is 0, so both
    // scores share it; the test above keeps the divisor from being 0.
    return randomCollectionIds_[(isFirstSpin() ? 0 : 1) % randomCollectionIds_.size()];
}

int SpindlexManager::held() const {
    if (const CollectionItemPtr won = wonItem()) return won->quantity;
    const RewardVO won = reward();
    const InventoryVO& has = mainUser->inventory;
    // The first kind with an amount decides what is counted, and energy is what remains. The
    // reward follows from the score, so the counts before and after a claim concern the same
    // thing.
    return won.cash ? has.cash : won.coins ? has.coins : won.keys ? has.keys : has.energy;
}

void SpindlexManager::leave() { dispatch(ExitSpindlexEvent(itemsCollected_)); }

} // namespace bingo

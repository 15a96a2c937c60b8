/*
 * Takes a cell from a tap to a collected daub. Two things have to happen, in either order: the
 * daub's animation ends, and the record's daubValid reports a confirmation. onDaubAnimComplete()
 * and onConfirmed() each check for the other, and the later one calls onValidateDaub(), which
 * tells the container and has the animator collect what lies there. The pictures and daubTimeLine
 * are made once in initialize(), so a daub plays that timeline and taking it back runs it in
 * reverse. A free cell, one with a negative number, is left out of all this.
 */
#include "src/gamescene/rooms/common/card/BaseCardCell.h"

#include "platform/touch/Touch.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/gamescene/rooms/common/animator/CardAnimator.h"
#include "src/gamescene/rooms/common/card/CardContainerViewEvent.h"
#include "src/shared/app/PowerupEnum.h"

namespace bingo {

using namespace platform;

namespace {
using Animation = std::pair<std::string_view, void (CardAnimator::*)(BaseCardCell&)>;

/// By the kind of square: what a confirmed daub collects, and how a power-up lands.
constexpr Animation COLLECTED[] = {
    {idOf(SpecialSquareRewardEnum::COINS), &CardAnimator::collectCoin},
    {idOf(PowerupEnum::COIN_BONUS), &CardAnimator::collectCoin},
    {idOf(SpecialSquareRewardEnum::CHEST), &CardAnimator::collectLock},
    {idOf(PowerupEnum::CHEST_BONUS), &CardAnimator::collectLock},
    {idOf(SpecialSquareRewardEnum::KEYS), &CardAnimator::collectKey},
};
// The kinds of SpecialSquareRewardEnum have no entry here, so they play no landing; animate()
// passes over a type it doesn't find.
constexpr Animation LANDING[] = {
    {idOf(PowerupEnum::COIN_BONUS), &CardAnimator::useCoinPowerUp},
    {idOf(PowerupEnum::CHEST_BONUS), &CardAnimator::useLockPowerUp},
    {idOf(PowerupEnum::FRIENDS_DAUB), &CardAnimator::useFreeDaubPowerUp},
    {idOf(PowerupEnum::DOUBLE_FRIENDS_DAUB), &CardAnimator::useFreeDaubPowerUp},
    {idOf(PowerupEnum::INSTANT_BINGO), &CardAnimator::useInstantBingoPowerUp},
};

void animate(BaseCardCell& cell, CardAnimator& animator, std::span<const Animation> bySquare) {
    const SpecialSquarePtr& square = cell.cellData().specialSquare;
    for (const auto& [type, play] : bySquare)
        if (square && square->type == type) (animator.*play)(cell);
}
} // namespace

void BaseCardCell::build(const TextureAtlas& atlas, CardAnimator& animator, CardItemPtr record) {
    textureAtlas = atlas;
    cardAnimator = &animator;
    record_ = std::move(record);
    setName("cell_" + std::to_string(record_->gridPos.x) + "_" + std::to_string(record_->gridPos.y));
    initialize();
    if (isFree()) return;
    watch(record_->daubValid, &BaseCardCell::onConfirmed);
    watch(record_->specialSquare, [this] { animate(*this, *cardAnimator, LANDING); });
    on(events(), Tap::TYPE, &BaseCardCell::onTap);
}

void BaseCardCell::initialize() {
    if (isFree()) return;
    digitsContainer = addNumber("number_");
    daubImage = addPart({"daub", WHOLE_CELL, Part::TRANSPARENT});
    const auto ring = addPart({"mini_stroke", CENTRED_CELL, Pivot::CENTRE, Part::TRANSPARENT});
    // Added after the daub, so the white number lies above it and stays readable.
    digitsContainerValid = addNumber("white_number_");
    digitsContainerValid->setAlpha(0);

    const auto times = [](double scale) { return Aims(CELL_WIDTH * scale, CELL_HEIGHT * scale); };
    // The ring appears at size 0, reaches 1.5 cells (288 x 252) at 0.1 s, then shrinks to 0.3 of a
    // cell and fades until 0.3 s. The daub is fully there at 0.21 s, and the state changes with
    // it, while the ring is still fading.
    daubTimeLine.at(0).to(ring, 0.001, {.size = times(0), .alpha = 1});
    daubTimeLine.at(0.001).to(ring, 0.099, {.size = times(1.5)});
    daubTimeLine.at(0.1).to(ring, 0.2, {.size = times(0.3), .alpha = 0});
    daubTimeLine.at(0.1).to(digitsContainerValid, 0.001, {.alpha = 1});
    daubTimeLine.at(0.2).to(daubImage, 0.01, {.alpha = 1}).then(&BaseCardCell::onDaubAnimComplete);
}

std::shared_ptr<DisplayObject> BaseCardCell::addNumber(const std::string& digitsName) {
    auto number = add<DigitsDisplay>(digits(textureAtlas, digitsName), 2, HAlign::Center, record_->number);
    number->place(CELL_WIDTH / 2, 42, 84);
    return number;
}

DisplayObject* BaseCardCell::hit(Point point) { return WHOLE_CELL.contains(point) ? this : nullptr; }

void BaseCardCell::onTap() {
    if (isConfirmed_ || state_ == State::DAUB_PLAYING) return;
    // Read before onDaub() or onUnDaub() changes the state, since the event below depends on it.
    const bool isOpen = state_ == State::UNDAUB;
    if (isOpen)
        onDaub();
    else
        onUnDaub();
    bubble(DataEvent<CardItemPtr>(
        isOpen ? CardContainerViewEvent::CELL_DAUB : CardContainerViewEvent::CELL_UNDAUB, record_));
}

void BaseCardCell::onDaub() {
    state_ = State::DAUB_PLAYING;
    daubTimeLine.play();
}

void BaseCardCell::onUnDaub() {
    state_ = State::UNDAUB;
    daubTimeLine.reverse();
}

void BaseCardCell::onDaubAnimComplete() {
    state_ = State::DAUB_COMPLETE;
    if (isConfirmed_) onValidateDaub();
}

void BaseCardCell::onConfirmed() {
    // Only the first confirmation counts. On an open cell it plays the daub without a tap; while a
    // daub is playing, nothing more is done here, as onDaubAnimComplete() will find the flag set.
    if (std::exchange(isConfirmed_, true)) return;
    if (state_ == State::UNDAUB)
        onDaub();
    else if (state_ == State::DAUB_COMPLETE)
        onValidateDaub();
}

void BaseCardCell::onValidateDaub() {
    dispatchValidated();
    animate(*this, *cardAnimator, COLLECTED);
}

void BaseCardCell::dispatchValidated() {
    bubble(DataEvent<CardItemPtr>(CardContainerViewEvent::CELL_DAUB_VALIDATED, record_));
}

void BaseCardCell::show() {
    // A daub still waiting for its confirmation doesn't hold the reward back.
    if (record_->specialSquare.get() && !isConfirmed_) cardAnimator->showReward(*this);
}

// Opaque at once, unlike the daub of initialize(), because no timeline brings it in.
void BaseCardCell::setCenterDaub() { daubImage = addPart({"daub_kuvo", WHOLE_CELL}); }

void BaseCardCell::showValidBingoOverlay() {
    bingoAnimOverlay = addPart({"bingo_valid", CENTRED_CELL, Pivot::CENTRE, Part::TRANSPARENT});
}

void BaseCardCell::showInvalidBingoOverlay() {
    bingoAnimOverlay = addPart({"bingo_invalid", CENTRED_CELL, Pivot::CENTRE, Part::TRANSPARENT});
}

void BaseCardCell::displayRewardImage(std::shared_ptr<Image> image) {
    // The old picture goes first, so a cell holds one reward at most; the hook runs last because
    // it reads the new one.
    hideRewardImage();
    reward = std::move(image);
    onRewardDisplayed();
}

void BaseCardCell::hideRewardImage() {
    if (reward) std::exchange(reward, nullptr)->removeFromParent();
}

void RegularCardCell::showValidBingoOverlay() {
    BaseCardCell::showValidBingoOverlay();
    // The base has just set bingoAnimOverlay to a new transparent picture; without this fade it
    // would stay unseen.
    tween(this, bingoAnimOverlay, 0.2, {.alpha = 1});
}

void RegularCardCell::showInvalidBingoOverlay() {
    BaseCardCell::showInvalidBingoOverlay();
    tween(this, bingoAnimOverlay, 0.2, {.alpha = 1});
}

} // namespace bingo

/*
 * Builds the room's cards and runs a chase on each of them. The mediator deals out the paths, and
 * a validated daub raises girlPosition_ at once, while shownPosition_ follows by one for each
 * finished move. Calling bingo depends on the first, and the held-back celebration on the second.
 * initialize must have run before setPattern, which draws into ground_.
 */
#include "src/gamescene/rooms/halloween/HalloweenCard.h"

#include "src/gamescene/rooms/common/card/CoveredCell.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

using namespace platform;

namespace {

/// Fog, and on the free cell a ghost in it.
struct HalloweenCardCell final : CoveredCell {
    // The ghost's timeline is placed at 0 of the fog's, so both start together.
    Timeline createCover(Scenery& cover) override {
        Timeline clearing = addFog(cover);
        return isFree() ? clearing.at(0).add(addGhost(cover)) : clearing;
    }
    void setCenterDaub() override {}
    void fadeMarks(Timeline& opening) override {
        if (!isFree()) CoveredCell::fadeMarks(opening);
    }
};

} // namespace

void HalloweenCard::initialize() {
    setCellClass<HalloweenCardCell>();
    ground_ = add<Scenery>(textureAtlas);
    add(gridContainer);
    addPart(FRAME_IMAGE);
}

void HalloweenCard::setPattern(Path path) {
    path_ = std::move(path);
    addGround(*ground_, path_);
    // On an empty path characters_ stays unset. Both escape queries test it first, so such a card
    // never counts as escaped.
    if (!path_.cells.empty()) characters_.emplace(*add<Scenery>(textureAtlas), path_.cells.front());
}

void HalloweenCard::playCenterCell() { cell<CoveredCell>(FREE_CELL).playCenterCell(); }

// While a move is being played this only raises girlPosition_; characterMoveEnd then goes on until
// the shown position has caught up.
void HalloweenCard::moveCharacters() {
    const int steps = stepsAhead(cardVO(), path_.cells, girlPosition_);
    if (steps == 0) return;
    // Must be read before girlPosition_ grows, or it would be true each time and the first move
    // would never start.
    const bool isWalking = shownPosition_ < girlPosition_;
    girlPosition_ += steps;
    characters_->setZombieAwake(girlPosition_ > 0);
    if (girlEscaped()) setEnabled(false);
    if (!isWalking) playNextMove();
}

// Writes one step for both walkers into a single timeline. At step 0 the girl moves alone, at step
// 1 the zombie goes to its start, and at step 3 it heads for cell 1.
void HalloweenCard::playNextMove() {
    const int step = shownPosition_ + 1;
    Walker &girl = *characters_->girl, &zombie = *characters_->zombie;
    Timeline move(this);
    writeStep(move, girl, step);
    if (step == 1) zombie.writeWalk(move, characters_->start, Characters::CHARACTER_ANIM_TIME, std::nullopt);
    if (step > 1) writeStep(move, zombie, step - 2);
    // The last step has a second leg. With five cells lastStep() is 4: she walks to cell 4 and the
    // zombie to 2, then she leaves the grid while it goes to 3. Only after both legs does the step
    // count as shown.
    if (step == path_.lastStep()) {
        writeStep(move.then(), zombie, step - 1);
        writeStep(move, girl, step + 1);
    }
    move.then(&HalloweenCard::characterMoveEnd).play();
}

void HalloweenCard::writeStep(Timeline& move, Walker& walker, int step) const {
    // A step past the last is placed in row 5, straight below the last cell. A negative step would
    // make at() throw.
    const CellPlace place = step > path_.lastStep() ? CellPlace{path_.cells.back().column, 5}
                                                    : path_.cells.at(static_cast<std::size_t>(step));
    walker.writeWalk(move, centreOf(place), Characters::CHARACTER_ANIM_TIME, path_.directionOf(step));
}

void HalloweenCard::characterMoveEnd() {
    if (++shownPosition_ < girlPosition_) return playNextMove();
    characters_->girl->setWalking(false);
    characters_->zombie->setWalking(false);
    if (hasEscapeAnimationComplete()) dispatch(Event(HalloweenCardViewEvent::GIRL_ESCAPED));
}

/// Two panels of a comic: a goat butts the zombie away, and carries the girl off.
void HalloweenCard::showValidBingo() {
    Scenery& comic = *add<Scenery>(textureAtlas);
    const auto green = comic.picture("bg_green", {1014, 176, 0, 508}, {1, 0});
    const auto pink = comic.picture("bg_pink", {42, 526, 0, 508});
    const auto goat = comic.effect("goat", {940, 380, 152, 264});
    const auto bam = comic.effect("bam", {520, 350, 100, 140});
    const auto zombie = comic.effect("zombie", {700, 360, 240, 384});
    const auto rider = comic.effect("vinsaxgoat", {170, 840, 248, 400});
    // The word sits in a group of its own, so that the group's scale can bounce while the word
    // turns and fades in.
    const auto holder = comic.group(GRID.center());
    const auto word = holder->effect("zombingo", {0, 0, 900, 200});
    holder->setScale(1.2);

    // The times overlap on purpose: the zombie is thrown back from 0.5 while the bam still grows
    // until 0.61.
    Timeline& bingo = startBingo().to(green, 0.2, {.width = 972}, cubicIn);
    bingo.at(0.2).to(zombie, 0.2, {.x = 470, .alpha = 1}, cubicOut);
    bingo.at(0.3).set(goat, {.alpha = 1}).at(0.31).to(goat, 0.2, {.x = 750, .width = 264}, cubicIn);
    bingo.at(0.4).set(bam, {.alpha = 1}).at(0.41).to(bam, 0.2, {.size = {200, 280}}, linear);
    bingo.at(0.5).to(zombie, 0.2, {.x = 270, .y = 370, .rotation = -5}, cubicOut);
    bingo.at(0.7).to(pink, 0.2, {.width = 972}, cubicIn);
    bingo.at(0.8).to(rider, 0.2, {.x = 470, .width = 684, .alpha = 1}, cubicOut);
    bingo.at(1)
        .to(word, 0.15, {.rotation = 8.7, .alpha = 1}, cubicIn)
        .to(holder, 0.15, {.scale = 0.91}, cubicIn);
    // From 1.2 the group goes to 0.91, 1.05 and 1 in three moves of 0.15, so the bounce that began
    // at 1 ends at 1.45.
    bingo.then().to(holder, 0.15, {.scale = 1.05}, linear).then().to(holder, 0.15, {.scale = 1}, linear);
    playBingo();
}

void HalloweenCardContainerMediator::postConstruct() {
    // onBuildCards casts the cards to HalloweenCard without a check and relies on this class being
    // set.
    skin->setCardClass<HalloweenCard>();
    BaseCardContainerMediator::postConstruct();
}

/// Paths come round again if the room has fewer than there are cards.
void HalloweenCardContainerMediator::onBuildCards() {
    BaseCardContainerMediator::onBuildCards();
    std::vector<Path> paths = shufflePatterns(roomInfoModel->roomVO->patternsVO);
    if (paths.empty()) {
        logger().error("None of the room's patterns leads from the top row to the bottom row");
        paths.emplace_back();
    }
    // With three paths, cards 0 to 3 get paths 0, 1, 2 and 0. The empty path added above keeps the
    // divisor from being zero.
    for (std::size_t i = 0; const auto& card : skin->cards())
        static_cast<HalloweenCard&>(*card).setPattern(paths[i++ % paths.size()]);
}

void HalloweenCardContainerMediator::onCellDaubValidated(const CardItemVO& cell) {
    auto* card = skin->card<HalloweenCard>(cell.cardId);
    if (!card || card->cardVO().isValid) return;
    BaseCardContainerMediator::onCellDaubValidated(cell);
    // An empty optional equals no cell, so a path that misses the free cell opens nothing here.
    if (CellPlace::of(cell.gridPos) == card->path().cellBeforeCenterCell()) card->playCenterCell();
    card->moveCharacters();
    if (card->girlEscaped()) callBingo(card->cardVO());
}

void HalloweenCardContainerMediator::onBingoCallResult(const BingoCallConfirmEvent& result) {
    auto* card = skin->card<HalloweenCard>(result->cardId);
    // If the walk is still being shown, the base handler is left out: the action is logged here
    // and the card's own event starts the celebration later.
    if (result->success != ConfirmTypeEnum::OK || !card || card->hasEscapeAnimationComplete())
        return BaseCardContainerMediator::onBingoCallResult(result);
    dispatch(SessionMEvent::LOG_ACTION, SessionMActions::BINGO);
    card->on(card->events(), HalloweenCardViewEvent::GIRL_ESCAPED, &HalloweenCard::showValidBingo);
}

} // namespace bingo

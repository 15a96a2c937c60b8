/*
 * Stages the daily board from its entrance to the end of each chip drop. With a free chip the
 * daily reward panel comes first and the entrance follows once it has gone; otherwise the entrance
 * starts at once. Both shows are timelines that scroll the board, nest the timelines of arrows,
 * texts, board and overlay, and end in onReady(), which hands control back to the player. A tapped
 * arrow only sends an event upwards: the drop starts when playChip() is called with the slot. The
 * elements in now_ are shared by all steps, so playIntro() must have built them before playChip()
 * runs.
 */
#include "src/lobby/dailyzorvik/ZorvikBoardSkin.h"

#include "src/lobby/dailyzorvik/Arrow.h"
#include "src/lobby/dailyzorvik/DailyReward.h"
#include "src/lobby/dailyzorvik/OverlayReward.h"
#include "src/lobby/dailyzorvik/ZorvikBoardViewEvent.h"

namespace bingo {

using namespace platform;

namespace {

/// How far the window lies inside the frame. All but the two controls is laid out from the window's corner.
constexpr double INSET = 26;
// Measured inside the window, not the frame, because these places are used within now_.content,
// which is already shifted by INSET.
constexpr double MIDDLE = Board::WINDOW.x / 2, DROP_ANOTHER_Y = 730;
} // namespace

// The frame adds INSET on both sides, so the popup is 52 wider and 52 higher than the window.
Point ZorvikBoardSkin::design() const { return {Board::WINDOW.x + 2 * INSET, Board::WINDOW.y + 2 * INSET}; }

Rect ZorvikBoardSkin::placeOnCanvas() const {
    // The base class's size is asked for by name, since the override would return the popup
    // itself. In a zone 2000 wide, a popup of 1400 starts at x = (2000 - 1400) / 2 = 300.
    const Point zone = Skin::design(), size = design();
    return {(zone.x - size.x) / 2, (zone.y - size.y) / 2, size.x, size.y};
}

void ZorvikBoardSkin::initialize() {
    now_ = {};
    addBackdrop();
    addBackground(textureAtlas["pop_up_background"]);
    // Content goes in before the frame, so whatever later shows add to it still lies beneath the
    // frame. The controls come after both.
    now_.content = view->add<Container>();
    now_.content->setPosition(INSET, INSET);
    addFrame("yellow_border_corner", "yellow_border", 42); // so that no tile sticks out of a corner

    now_.controls = view->add<Container>();
    now_.controls->add(addCloseButton(ZorvikBoardViewEvent::CLOSE_CLICKED));
    now_.controls->add(addButton({"skip", {design().x - 350, design().y - 160, 300, 116}},
                                 ZorvikBoardViewEvent::CLOSE_CLICKED));
    showCloseAndSkip(false);

    hasChip ? showDailyReward() : playIntro();
}

void ZorvikBoardSkin::preDestroy() {
    now_ = {};
    textureAtlas = {};
    backgroundTexture = {};
}

void ZorvikBoardSkin::addBackdrop() {
    const auto backdrop = view->add<Image>(backgroundTexture);
    // Turns the screen's width into this popup's own units. If 1000 units are shown 500 wide on a
    // screen of 800, the backdrop must be 800 * 1000 / 500 = 1600 units wide.
    const double width = screenModel->screenWidth * design().x / placeOnScreen().width;
    backdrop->alignPivot(0.5, 0.5);
    backdrop->setPosition(design().x / 2, design().y / 2);
    // One factor serves both directions, so the picture keeps its proportions and only its width
    // is matched to the screen.
    backdrop->setScale(width / backdrop->width());
}

void ZorvikBoardSkin::showCloseAndSkip(bool areShown) { now_.controls->setVisible(areShown); }

void ZorvikBoardSkin::showDailyReward() {
    const std::shared_ptr<ClassicDailyReward> made =
        isSpecial ? make<SpecialDailyReward>(textureAtlas) : make<ClassicDailyReward>(textureAtlas);
    ClassicDailyReward& panel = *now_.content->add(made);
    panel.initialize();
    // Touch is cut off before the hiding starts, so a second tap can't start it again. The intro
    // waits for ANIMATION_COMPLETE.
    on(panel.events(), ClassicDailyReward::BUTTON_SELECTED, [&panel] {
        panel.setTouchable(false);
        panel.playHideAnimation();
    });
    on(panel.events(), ClassicDailyReward::ANIMATION_COMPLETE, [this, &panel] {
        panel.removeFromParent();
        playIntro();
    });
}

void ZorvikBoardSkin::playIntro() {
    now_.board = now_.content->add<Board>(textureAtlas, rewardsAtlas, isSpecial);
    const auto& scrolled = now_.board->boardContainer;
    // The board starts scrolled by its full height. The intro moves it to -1515, stays there for
    // the rewards from 0.5 to 1.9, and brings it back to 0 at 2.8, just when the arrows come.
    scrolled->setY(-Board::HEIGHT);
    now_.board->setTierRewards(tierRewards);
    now_.board->showTierRewards();
    addArrows();
    now_.dropAnother =
        add(*now_.content, {"text_drop_another", {MIDDLE, 0, 1180, 190}, Pivot::CENTRE, Part::TRANSPARENT});
    now_.returnTomorrow =
        add(*now_.content, {"text_return_c", {MIDDLE, 870, 960, 92}, Pivot::CENTRE, Part::TRANSPARENT});

    // clang-format off
    Timeline intro = Timeline(this)
        .at(0).to(scrolled, 0.5, {.y = -1515}, linear)
        .at(0.5).add(now_.board->introRewardTimeline())
        .at(1.9).to(scrolled, 0.9, {.y = 0}, linear)
        .at(2.8).add(arrowsAppear())
        .at(3.5).call(&ZorvikBoardSkin::onReady);
    // clang-format on
    if (!hasChip) intro.at(3.2).add(textsAppear());
    // The texts come in the intro only when no chip is free. With a free chip they stay
    // transparent until the end of the first drop, where textsAppear() is played in any case.
    intro.play();
}

void ZorvikBoardSkin::addArrows() {
    now_.arrowLayer = now_.content->add<Container>();
    now_.arrowLayer->setTouchable(false); // until the board is ready
    for (const auto position : {PegGrid::LEFT_POSITION, PegGrid::MIDDLE_POSITION, PegGrid::RIGHT_POSITION}) {
        const auto arrow = now_.arrows.emplace_back(now_.arrowLayer->add<Arrow>(textureAtlas, position));
        // Each arrow stands over the column in which its chip starts. It begins tiny and
        // transparent, the state from which arrowsAppear() grows it and to which arrowsDisappear()
        // returns it.
        arrow->setPosition(PegGrid::x(PegGrid::startColumn(position)), 340);
        arrow->setScale(0.1);
        arrow->setAlpha(0);
        on(arrow->events(), Tap::TYPE, [this, position] {
            // Remembered so that arrowsDisappear() can let the chosen arrow linger.
            now_.tapped = position;
            view->bubble(DataEvent<std::string>(ZorvikBoardViewEvent::ARROW_CLICKED, now_.tapped));
        });
    }
}

void ZorvikBoardSkin::labelArrows(bool isFree) {
    for (const auto& arrow : now_.arrows) arrow->setFree(isFree);
    // The text doesn't exist before playIntro(). An earlier call changes nothing, and
    // arrowsAppear() sets the labels again later.
    if (now_.returnTomorrow) now_.returnTomorrow->setVisible(!isFree);
}

void ZorvikBoardSkin::playChip(std::string_view position, int slot,
                               const GlobalPuchasedPayloadSD& resultPayload) {
    // The lock covers the whole drop and is ended by onReady(). The arrow layer itself stays
    // touchable after the intro, so without the lock a tap could come in mid-show.
    keep(now_.lock = lock());
    Board& board = *now_.board;
    // The path must be known before getBoardTimeline() is asked for the fall along it.
    board.calculatePath(position, slot);
    board.setTierRewards(tierRewards);
    // One overlay serves all drops of an opening. Only its payload changes, and it must be set
    // before overlayTimeline() is built below.
    if (!now_.overlay) {
        now_.overlay = now_.content->add<OverlayReward>(textureAtlas, rewardsAtlas);
        now_.overlay->setPosition(MIDDLE, Board::WINDOW.y / 2);
    }
    now_.overlay->setPayload(resultPayload);

    // The winning slot picks the event at 5.9, just after the scroll that runs from 0.8 to 5.8. A
    // jackpot also adds explosions 0, 1 and 2 at 7.8, 8.1 and 8.3, over the overlay that starts at
    // 7.7.
    const bool isJackpot = slot == PegGrid::JACKPOT_SLOT;
    // clang-format off
    Timeline drop = Timeline(this)
        .at(0).add(textsDisappear())
        .at(0.6).add(arrowsDisappear())
        .at(0.8).to(board.boardContainer, 5, {.y = -1520}, linear).add(board.getBoardTimeline())
        .at(5.9).call(&ZorvikBoardSkin::tell, isJackpot ? ZorvikBoardViewEvent::WIN_JACKPOT : ZorvikBoardViewEvent::WIN_PRIZE)
                .add(board.getRewardTimeline())
        .at(7.7).add(now_.overlay->overlayTimeline())
        .at(12.8).to(board.boardContainer, 0.8, {.y = 0}, linear)
        .at(13.6).add(arrowsAppear())
        .at(14.1).add(textsAppear())
        .at(14.5).call(&ZorvikBoardSkin::onReady);
    // clang-format on
    if (isJackpot)
        for (std::size_t i = 0; const double time : {7.8, 8.1, 8.3})
            drop.at(time).add(now_.overlay->explosionTimeline(i++));
    drop.play();
}

void ZorvikBoardSkin::onReady() {
    // The intro takes no lock, so there may be none to end.
    if (now_.lock) now_.lock->end();
    now_.arrowLayer->setTouchable(true);
    tell(ZorvikBoardViewEvent::ARROW_READY);
}

Timeline ZorvikBoardSkin::arrowsAppear() {
    Timeline coming;
    // Read when the arrows come, not when the timeline is built: hasChip may have changed during
    // the thirteen seconds of a drop before this point.
    coming.call([this] { labelArrows(hasChip); });
    for (const auto& arrow : now_.arrows) {
        // The middle arrow leads and the outer two follow 0.1 later. Those settle at 0.5, the
        // middle one at 0.4, yet all loops start together at 0.5.
        const double delay = arrow->position() == PegGrid::MIDDLE_POSITION ? 0 : 0.1;
        // clang-format off
        coming.at(delay).set(arrow, {.alpha = 1})
              .at(std::max(delay, 0.01)).to(arrow, 0.2, {.scale = {0.7, 1.1}}, linear)
              .at(delay + 0.2).to(arrow, 0.1, {.scale = {1, 0.9}})
              .at(delay + 0.3).to(arrow, 0.1, {.scale = 1})
              .at(0.5).call([&arrow = *arrow] { arrow.playLoopAnimation(); });
        // clang-format on
    }
    return coming;
}

Timeline ZorvikBoardSkin::arrowsDisappear() const {
    Timeline going;
    for (const auto& arrow : now_.arrows) {
        // The tapped arrow fades from 0.15 to 0.25, the others from 0 to 0.1. Shrinking waits
        // until 0.3, when none of them can be seen.
        going.at(arrow->position() == now_.tapped ? 0.15 : 0).to(arrow, 0.1, {.alpha = 0}, linear);
        going.at(0.1).call([&arrow = *arrow] { arrow.stopLoopAnimation(); });
        going.at(0.3).set(arrow, {.scale = 0.1});
    }
    return going;
}

// The first text rises from 850 past its place to 714 and settles at 730; then the second fades
// in. Whether the second is seen at all is up to labelArrows(), which sets its visibility, not its
// alpha.
Timeline ZorvikBoardSkin::textsAppear() const {
    // clang-format off
    return Timeline()
        .at(0).set(now_.dropAnother, {.y = DROP_ANOTHER_Y + 120})
              .to(now_.dropAnother, 0.3, {.y = DROP_ANOTHER_Y - 16, .alpha = 1}, linear)
        .at(0.3).to(now_.dropAnother, 0.1, {.y = DROP_ANOTHER_Y}, linear)
        .at(0.4).to(now_.returnTomorrow, 0.4, {.alpha = 1}, linear);
    // clang-format on
}

Timeline ZorvikBoardSkin::textsDisappear() const {
    Timeline going;
    going.to(now_.dropAnother, 0.3, {.alpha = 0}, linear);
    return going.at(0.15).to(now_.returnTomorrow, 0.3, {.alpha = 0}, linear);
}

} // namespace bingo

#include "src/gamescene/rooms/common/race/Lanes.h"

namespace bingo {

using namespace platform;

void LaneCell::initialize() {
    CoveredCell::initialize();
    glow_ = imageOf({"caseGlow", WHOLE_CELL, Part::TRANSPARENT});
    addAbove(glow_, *cover);
}

void LaneCell::playGlow() { blink(glow_).play(); }

void LaneCard::showValidBingo() {
    Timeline& bingo = startBingo();
    for (int turn = 0; turn <= Course::GOAL; ++turn) {
        LaneCell& lit = cell<LaneCell>(course.place(lastLane, litInTurn(glow_, turn)));
        bingo.at(1 + 0.1 * turn).call([&lit] { lit.playGlow(); });
    }
    bingo.then().add(getOverlayTimeline()).then().add(getLogoTimeline());
    playBingo();
}

DemoCard& LanePopupSkin::addLanes(const Course& course, LaneCard::Glow glow, double firstDaub,
                                  Timeline (*createCover)(Scenery&)) {
    DemoCard& card = addDemoCard();
    card.addGrid();
    card.addKeyAndCoin({3, 1}, {0, 2});
    card.addReward("lock_blank", {3, 3});

    const auto lane = course.cellsPositions(BLUE);
    card.addCells([&](DemoCell& cell) {
        const Timeline opening = createCover(cell);
        const auto number = cell.addNumber();
        if (cell.place == FREE_CELL) cell.addPlain();
        const auto position = static_cast<int>(std::ranges::find(lane, cell.place) - lane.begin());
        if (position > Course::GOAL) return;

        const double daubed = firstDaub + 0.4 * position;
        demo.at(daubed).add(opening).at(daubed + 0.05).to(number, 0.35, {.alpha = 0});
        demo.at(3.2 + 0.1 * LaneCard::litInTurn(glow, position));
        demo.add(blink(cell.effect("caseGlow", CENTRED_CELL)));
    });
    demo.at(WON).to(card.addWinOverlay(), 0.3, {.alpha = 0.7});
    return card;
}

} // namespace bingo

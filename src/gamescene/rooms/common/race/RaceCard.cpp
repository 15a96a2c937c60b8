#include "src/gamescene/rooms/common/race/RaceCard.h"

namespace bingo {

bool RaceCard::advance(int lane) {
    constexpr double delay = 0.5, secondsPerCell = 0.2;
    int& position = positions_.at(static_cast<std::size_t>(lane));
    if (const int steps = stepsAhead(cardVO(), course.cellsPositions(lane), position)) {
        position += steps;
        lastLane = lane;
        lastMoveSeconds = delay + steps * secondsPerCell;
        platform::Timeline run(this);
        writeRun(run.at(delay), lane, position, steps * secondsPerCell);
        run.play();
    }
    return position == Course::GOAL;
}

void RaceCardContainerMediator::onCellDaubValidated(const CardItemVO& cell) {
    BaseCardContainerMediator::onCellDaubValidated(cell);
    RaceCard* card = skin->card<RaceCard>(cell.cardId);
    if (!card) return;
    const CellPlace place = CellPlace::of(cell.gridPos);
    if (place == card->course.beforeCentre()) card->playCenterCell();
    if (!card->cardVO().isValid && card->advance(card->course.laneOf(place))) callBingo(card->cardVO());
}

} // namespace bingo

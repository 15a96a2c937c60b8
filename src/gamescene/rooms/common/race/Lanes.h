#pragma once

#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/common/race/RaceCard.h"

// What the races of five tokens side by side have in common: their cells, their bingo and their popup.

namespace bingo {

/// A covered cell that lights up when its lane has won.
class LaneCell : public CoveredCell {
public:
    void playGlow();

protected:
    void initialize() override;

private:
    Scenery::Picture glow_;
};

class LaneCard : public RaceCard {
public:
    /// From which end the light runs along the winner's lane.
    enum Glow { FROM_THE_START, FROM_THE_GOAL };

    LaneCard(const Course& course, Glow glow) : RaceCard(course), glow_(glow) {}
    void showValidBingo() override;

    /// The position that is lit first, second, and so on.
    static int litInTurn(Glow glow, int turn) { return glow == FROM_THE_START ? turn : Course::GOAL - turn; }

private:
    const Glow glow_;
};

/// Shows the blue token winning.
class LanePopupSkin : public BaseEnterRoomPopupSkin {
protected:
    static constexpr int BLUE = 1;
    /// When it sets off for each cell; it takes STEP_SECONDS.
    static constexpr double STEPS[] = {1.2, 1.7, 2.1, 2.6, 3.1}, STEP_SECONDS = 0.2;
    static constexpr double WON = 4;

    /// Adds a card as far as its bingo's colour, and writes the daubs and the glows of the blue lane.
    DemoCard& addLanes(const Course& course, LaneCard::Glow glow, double firstDaub,
                       platform::Timeline (*createCover)(Scenery&));
};

} // namespace bingo

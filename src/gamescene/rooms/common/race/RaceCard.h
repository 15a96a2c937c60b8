#pragma once

#include "src/gamescene/rooms/common/card/BaseCardContainerMediator.h"
#include "src/gamescene/rooms/common/card/CoveredCell.h"
#include "src/gamescene/rooms/common/race/Track.h"

namespace bingo {

/// A card of covered cells on which tokens race. A token's position counts at once; its picture follows.
class RaceCard : public BaseCard {
public:
    explicit RaceCard(const Course& course) : course(course) { positions_.fill(AT_THE_START); }

    const Course& course;

    void playCenterCell() { cell<CoveredCell>(FREE_CELL).playCenterCell(); }
    /// Moves a lane's token as far as it can go, and tells whether it stands on the goal.
    bool advance(int lane);
    int position(int lane) const { return positions_.at(static_cast<std::size_t>(lane)); }

protected:
    /// Writes a token's run to a position.
    virtual void writeRun(platform::Timeline& run, int lane, int position, double seconds) = 0;

    /// The token that moved last, which in the end is the winner; and how long after its order it arrives.
    int lastLane = 0;
    double lastMoveSeconds = 0;

private:
    std::array<int, 5> positions_;
};

/// For rooms that are won by a race: each confirmed daub lets its lane's token run, and the first token of a
/// card to arrive calls bingo.
class RaceCardContainerMediator : public BaseCardContainerMediator {
protected:
    void onCellDaubValidated(const CardItemVO& cell) override;
};

template <class Card> struct RaceOn final : RaceCardContainerMediator {
    void postConstruct() override {
        skin->setCardClass<Card>();
        RaceCardContainerMediator::postConstruct();
    }
};

} // namespace bingo

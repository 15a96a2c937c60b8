#pragma once

#include "src/gamescene/rooms/common/race/Lanes.h"

namespace bingo {

/// Draws the hatch that shuts a cell, and gives the motion in which it opens.
platform::Timeline addHatch(Scenery& cell);

/// The train along a card's top, with a pair of doors over each column and a rat behind each pair.
class Train final : public Scenery {
public:
    explicit Train(const platform::TextureAtlas& atlas);

    /// Writes how the doors open, and how the rats stretch out of them to a length, one after another.
    void writeArrival(platform::Timeline& arrival, double firstRat, double between, double length) const;
    /// Without a length, the rat keeps the one that it has.
    void writeRun(platform::Timeline& run, int column, int position, double seconds,
                  platform::Aim length = {}) const;

private:
    std::vector<Picture> rats_, trainDoors_;
};

/// Won by the first rat to reach the bottom of its column.
class WintrelCard final : public LaneCard {
public:
    WintrelCard() : LaneCard(DOWN_THE_COLUMNS, FROM_THE_GOAL) {}

private:
    void initialize() override;
    void writeRun(platform::Timeline& run, int column, int position, double seconds) override {
        train_->writeRun(run, column, position, seconds, 296);
    }

    std::shared_ptr<Train> train_;
};
using WintrelCardContainerMediator = RaceOn<WintrelCard>;

} // namespace bingo

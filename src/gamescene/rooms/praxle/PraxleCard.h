#pragma once

#include "src/gamescene/rooms/common/race/Lanes.h"

namespace bingo {

/// Draws the three strips that bar a cell, and gives the motion in which they go, from left to right.
platform::Timeline addStrips(Scenery& cell);

/// A card's five runners, one to a row, and the speed line that each leaves behind.
class Runners final : public Scenery {
public:
    explicit Runners(const platform::TextureAtlas& atlas);
    void writeRun(platform::Timeline& run, int row, int position, double seconds) const;

private:
    std::vector<Picture> speedLines_, runners_;
};

/// Won by the first runner to reach the end of its row.
class PraxleCard final : public LaneCard {
public:
    PraxleCard() : LaneCard(ALONG_THE_ROWS, FROM_THE_START) {}

private:
    void initialize() override;
    void writeRun(platform::Timeline& run, int row, int position, double seconds) override {
        runners_->writeRun(run, row, position, seconds);
    }

    std::shared_ptr<Runners> runners_;
};
using PraxleCardContainerMediator = RaceOn<PraxleCard>;

} // namespace bingo

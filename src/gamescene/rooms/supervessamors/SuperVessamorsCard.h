#pragma once

#include "src/gamescene/rooms/common/race/RaceCard.h"

namespace bingo {

/// The ice on a cell: a block, the same with cracks, and the shards that it breaks into.
struct Ice {
    Ice(Scenery& cell, bool isBlue);
    /// Writes the fall of the shards.
    void writeFall(platform::Timeline& fall, double seconds, const platform::Ease& ease) const;

    Scenery::Picture block, breaking;
    std::vector<Scenery::Picture> shards;
};

/// Won when its climber has gone up the blue ice, from the bottom left to the top right. He lies under the
/// cells, so he is seen only where ice has broken.
class SuperVessamorsCard final : public RaceCard {
public:
    static constexpr Part CLIMBER{"climber", platform::Rect{61, 1014, 88, 160}, Pivot::CENTRE,
                                  Part::TRANSPARENT};
    /// Where he stands on each cell of his way.
    static constexpr std::array<platform::Point, 5> SPOTS{
        {{153, 948}, {343, 780}, {532, 608}, {725, 440}, {916, 271}}};
    static constexpr bool isOnTrack(CellPlace place) {
        return place == UP_THE_DIAGONAL.place(0, place.column);
    }

    SuperVessamorsCard() : RaceCard(UP_THE_DIAGONAL) {}
    void showValidBingo() override;

private:
    void initialize() override;
    void writeRun(platform::Timeline& run, int, int position, double seconds) override;
    platform::Timeline getLogoTimeline();

    Scenery::Picture climber_;
    std::shared_ptr<Scenery> validBingoLayer_;
};
using SuperVessamorsCardContainerMediator = RaceOn<SuperVessamorsCard>;

} // namespace bingo

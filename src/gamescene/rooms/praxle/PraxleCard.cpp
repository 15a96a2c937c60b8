/*
 * Draws the strips that cover a cell and the runners with their speed lines, for the card in play
 * as well as for the demo in the popup. A run is written into a timeline that the caller passes
 * in, so the caller decides when it starts.
 */
#include "src/gamescene/rooms/praxle/PraxleCard.h"

namespace bingo {

using namespace platform;

namespace {

// Measured from the grid's left edge. The last stride is 222 instead of 192.
constexpr std::array<double, 5> runnersXPositions{104, 296, 488, 680, 902};

struct PraxleCardCell final : LaneCell {
    Timeline createCover(Scenery& cover) override { return addStrips(cover); }
};

} // namespace

Timeline addStrips(Scenery& cell) {
    constexpr double width = CELL_WIDTH / 3;
    Timeline clearing;
    for (int i = 0; i < 3; ++i) {
        const auto strip = cell.picture("square_" + std::to_string(i), {i * width, 0, width, CELL_HEIGHT});
        // The fades overlap by 0.05, and the cell is clear after 0.2 + 0.15 = 0.35 seconds.
        clearing.at(0.1 * i).to(strip, 0.15, {.alpha = 0});
    }
    return clearing;
}

Runners::Runners(const TextureAtlas& atlas) : Scenery(atlas) {
    // Both start at the grid's corner, so lines and runners share coordinates. The lines come
    // first and lie behind.
    const auto lines = group({BaseCard::GRID.x, BaseCard::GRID.y}), track = window(BaseCard::GRID);
    for (double top = 0; const std::string& colour : FIVE_COLOURS) {
        speedLines_.push_back(lines->picture("speedline_" + colour, {0, top, 0, CELL_HEIGHT}));
        runners_.push_back(track->picture("praxler_" + colour, {0, top + 91, 138, 182}, Pivot::CENTRE));
        top += CELL_HEIGHT;
    }
}

void Runners::writeRun(Timeline& run, int row, int position, double seconds) const {
    const auto lane = static_cast<std::size_t>(row);
    // One x serves as the runner's centre and the line's width. Both start at 0 and move linearly,
    // so the line keeps ending at the runner.
    const double x = runnersXPositions.at(static_cast<std::size_t>(position));
    run.to(runners_.at(lane), seconds, {.x = x}, linear)
        .to(speedLines_.at(lane), seconds, {.width = x}, linear);
}

void PraxleCard::initialize() {
    setCellClass<PraxleCardCell>();
    BaseCard::initialize();
    // writeRun uses this pointer, so it must not be called before initialize.
    runners_ = add<Runners>(textureAtlas);
}

} // namespace bingo

/*
 * Builds the train over a card and writes the motions of its doors and rats into timelines that
 * callers pass in. The arrival opens the doors and stretches the rats out in turn; each later run
 * moves one rat to its next place. A card plays the arrival as soon as it is initialised.
 */
#include "src/gamescene/rooms/wintrel/WintrelCard.h"

namespace bingo {

using namespace platform;

namespace {

/// Of a rat's tail. The last step takes it off the grid, to the cheese.
constexpr std::array<double, 5> ratsYPositions{120, 290, 460, 630, 912};

struct WintrelCardCell final : LaneCell {
    Timeline createCover(Scenery& cover) override { return addHatch(cover); }
};

} // namespace

Timeline addHatch(Scenery& cell) {
    const auto hatch = cell.clip("animCase", CENTRED_CELL);
    hatch->setAlpha(1);
    // The hatch has opened by 0.2, and its last frame stays until it is hidden at 0.25.
    return Timeline()
        .to(hatch, 0.2, {.frame = hatch->frames() - 1}, linear)
        .at(0.25)
        .set(hatch, {.alpha = 0});
}

Train::Train(const TextureAtlas& atlas) : Scenery(atlas) {
    for (double x = 70; const std::string& colour : FIVE_COLOURS) {
        rats_.push_back(effect("rat_" + colour, {x, 14, 144, 136}, Pivot::CORNER));
        x += CELL_WIDTH;
    }
    for (int column = 0; column < 5; ++column) {
        // The doors stand 194 apart and the rats CELL_WIDTH apart, so the two must agree for each
        // rat to fit its doorway.
        const double x = 70 + 194 * column;
        trainDoors_.push_back(picture("door_left", {x, 138, 72, 52}));
        // Held at its right edge, so that shrinking to no width draws it away from the left door.
        trainDoors_.push_back(picture("door_right", {x + 144, 138, 72, 52}, {1, 0}));
    }
    picture("train", {24, 8, 1008, 192});
}

void Train::writeArrival(Timeline& arrival, double firstRat, double between, double length) const {
    arrival.at(0).to(trainDoors_, 0.25, {.width = 0}, cubicIn);
    for (double time = firstRat; const Picture& rat : rats_) {
        arrival.at(time).set(rat, {.alpha = 1}).to(rat, 0.2, {.height = length}, cubicOut);
        time += between;
    }
}

void Train::writeRun(Timeline& run, int column, int position, double seconds, Aim length) const {
    run.to(rats_.at(static_cast<std::size_t>(column)), seconds,
           {.y = ratsYPositions.at(static_cast<std::size_t>(position)), .height = length}, linear);
}

void WintrelCard::initialize() {
    setCellClass<WintrelCardCell>();
    BaseCard::initialize();
    // Must exist before the first run, because the card's writeRun uses it without a check.
    train_ = add<Train>(textureAtlas);
    Timeline arrival(this);
    train_->writeArrival(arrival, 0.4, 0.1, 240);
    arrival.play();
}

} // namespace bingo

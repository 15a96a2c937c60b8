/*
 * Draws the graveyard's ground, fog and ghost, and moves its two figures. The add functions put
 * pictures on a scenery at once; those for fog and ghost also return a timeline, which does
 * nothing until the caller plays it or adds it to another. Walkers likewise write their turns and
 * steps into a timeline that they are given.
 */
#include "src/gamescene/rooms/halloween/Graveyard.h"

#include "platform/core/Random.h"
#include "src/gamescene/rooms/common/card/BaseCard.h"

namespace bingo {

using namespace platform;

namespace {

/// In the order of Path::Border. The bend, as it is drawn, joins the left edge to the bottom.
constexpr struct {
    std::string_view picture;
    // A -1 mirrors the picture. The bend with down at -1 joins left to top, and with both at -1
    // right to top.
    double across = 1, down = 1;
} BORDERS[] = {
    {"square_vertical"},     {"square_horizontal"},  {"square_horizontal"}, {"square_turn", 1, -1},
    {"square_turn", -1, -1}, {"square_turn", -1, 1}, {"square_turn"},
};

constexpr FogParams CELL_FOG[] = {
    {"fog_b", {8, 52, 120, 44}, -22, 0.76},   {"fog_b", {24, 72, 184, 66}, -32, 0.83},
    {"fog_a", {32, 8, 136, 56}, 86, 0.73},    {"fog_b", {148, 120, -120, 44}, 212, 0.76},
    {"fog_a", {188, 24, -136, 56}, 134, 0.6},
};

} // namespace

void addGround(Scenery& card, const Path& path) {
    const auto lay = [&](std::string_view picture, CellPlace place, double across = 1, double down = 1) {
        const auto [x, y] = BaseCard::centreOf(place);
        card.picture(picture, {x, y, across * CELL_WIDTH, down * CELL_HEIGHT}, Pivot::CENTRE);
    };
    std::vector<CellPlace> grass;
    for (const CellPlace place : ALL_CELLS) {
        lay("numberContainer", place);
        if (const auto border = path.borderOf(place)) {
            const auto& [picture, across, down] = BORDERS[static_cast<std::size_t>(*border)];
            lay(picture, place, across, down);
        } else {
            grass.push_back(place);
        }
    }
    // Shuffling picks five different cells at random for grass_1. A path of 7 cells leaves 18, so
    // 13 get grass_0.
    Random::get().shuffle(grass);
    for (int count = 0; const CellPlace place : grass) lay(count++ < 5 ? "grass_1" : "grass_0", place);
}

Timeline addWisps(Scenery& scenery, std::span<const FogParams> wisps, double alpha) {
    Timeline drift;
    for (const auto& [picture, start, endX, seconds] : wisps) {
        const auto wisp = scenery.effect(picture, start, Pivot::CORNER);
        drift.at(0).to(wisp, 0.01, {.alpha = alpha});
        drift.at(0.01).to(wisp, seconds, {.x = endX, .alpha = 0}, cubicIn);
    }
    return drift;
}

Timeline addFog(Scenery& cell) {
    const auto square = cell.picture("square_fog", WHOLE_CELL);
    // addWisps() leaves the timeline at 0.01, so at(0) goes back to clear the square along with
    // the wisps.
    return addWisps(cell, CELL_FOG).at(0).to(square, 0.2, {.alpha = 0});
}

Timeline addGhost(Scenery& cell, double scale) {
    const auto ghost = cell.picture("square_ghost", WHOLE_CELL);
    // The scale applies to place and size but not to opacity: at 4/3 the first width of 115
    // becomes about 153.
    const auto at = [scale](double x, double y, double width, double height, double alpha) {
        return Look{.place = Rect{x * scale, y * scale, width * scale, height * scale}, .alpha = alpha};
    };
    Timeline flight;
    flight.to(ghost, 0.2, at(0, 0, 115, 100, 1), cubicInOut);
    flight.then().to(ghost, 0.2, at(24, -29, 144, 126, 0.8));
    flight.then().to(ghost, 0.25, at(10, -34, 124, 108, 0.6), cubicInOut);
    return flight.then().to(ghost, 0.3, at(46, -58, 144, 126, 0), cubicIn);
}

// The clip is built from the members atlas_ and name_, as the parameters have been moved from by
// then. The centred pivot lets mirroring flip the figure on the spot.
Walker::Walker(TextureAtlas atlas, std::string name, double width)
    : atlas_(std::move(atlas)),
      name_(std::move(name)),
      clip_(add<FrameClip>(atlas_.frames(name_ + "_face"), 7)) {
    setName(name_);
    setTouchable(false);
    clip_->alignPivot(0.5, 0.5);
    clip_->setSize(width, 192);
}

void Walker::changeDirection(Path::Direction direction) {
    const bool isDown = direction == Path::Direction::DOWN;
    clip_->setFrames(atlas_.frames(name_ + (isDown ? "_face" : "_profil")));
    if (!isDown) setMirrored(direction == Path::Direction::LEFT);
}

// play() is called only on a resting clip, so legs of a walk that follow each other do not start
// it anew.
void Walker::setWalking(bool isWalking) {
    if (!isWalking)
        clip_->stop();
    else if (!clip_->playing())
        clip_->play();
}

// The turn happens when the timeline gets there, not when it is written. Nothing here stops the
// legs at the end; the caller has to call setWalking(false). The walker must outlive the timeline,
// which holds a bare pointer to it.
void Walker::writeWalk(Timeline& walk, Point to, double seconds, std::optional<Path::Direction> direction) {
    walk.call([this, direction] {
        if (direction) changeDirection(*direction);
        setWalking(true);
    });
    walk.to(this, seconds, {.x = to.x, .y = to.y}, linear);
}

// Row -1 lies just above the card. The grave is one cell to the left of the girl, but to the right
// if her path starts in column 0, and then all three pictures are mirrored.
Characters::Characters(Scenery& card, CellPlace firstCell)
    : start(BaseCard::centreOf({firstCell.column, -1})) {
    const double side = firstCell.column == 0 ? -1 : 1, grave = start.x - side * CELL_WIDTH;
    sleeper = card.picture("zombie_start", {grave, start.y, side * 120, 144}, Pivot::CENTRE);
    zombie = card.add<Walker>(card.textureAtlas, "zombie", 120);
    zombie->setPosition(grave, start.y);
    zombie->changeDirection(side < 0 ? Path::Direction::LEFT : Path::Direction::RIGHT);
    girl = card.add<Walker>(card.textureAtlas, "vinsa", 149);
    girl->setPosition(start.x, start.y);
    girl->setMirrored(side < 0);
    setZombieAwake(false);
}

void Characters::setZombieAwake(bool isAwake) const {
    sleeper->setAlpha(isAwake ? 0 : 1);
    zombie->setAlpha(isAwake ? 1 : 0);
}

} // namespace bingo

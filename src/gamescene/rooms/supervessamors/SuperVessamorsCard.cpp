/*
 * Draws a card whose cells lie under ice, breaks that ice when a cell opens, and moves a climber
 * along SPOTS up to the winning scene. Ice holds the pictures for one cell and writes only the
 * fall of its shards; the callers time the cracks and the fading around it, which lets the card
 * and the popup run at different speeds.
 */
#include "src/gamescene/rooms/supervessamors/SuperVessamorsCard.h"

namespace bingo {

using namespace platform;

namespace {

constexpr struct Shard {
    std::string_view picture;
    double turn;
    Rect start;
    // Where the shard has fallen to, always lower than its start: the first goes from {76, 95} to
    // {56, 194}.
    Point end;
} SHARDS[] = {
    {"ice_part01", 0, {76, 95, 88, 64}, {56, 194}},      {"ice_part01", -90, {146, 74, 32, 44}, {156, 204}},
    {"ice_part01", 90, {122, 34, 48, 66}, {182, 194}},   {"ice_part01", 0, {149, 116, 66, 48}, {199, 176}},
    {"ice_part02", 0, {80, 44, 64, 64}, {80, 174}},      {"ice_part02", -90, {32, 35, 40, 40}, {12, 165}},
    {"ice_part02", -90, {120, 146, 58, 58}, {120, 185}}, {"ice_part02", 45, {34, 140, 72, 72}, {-6, 180}},
};

struct SuperVessamorsCardCell final : CoveredCell {
    Timeline createCover(Scenery& cover) override {
        const Ice ice(cover, SuperVessamorsCard::isOnTrack(place()));
        Timeline shatter;
        // The shards appear at 0.19, just before the block goes at 0.2, so the cell is never bare
        // in between. They land at 0.4 and then fade.
        shatter.at(0.1).to(ice.breaking, 0.15, {.alpha = 1}).at(0.19).set(ice.shards, {.alpha = 1});
        ice.writeFall(shatter.at(0.2).set({ice.breaking, ice.block}, {.alpha = 0}), 0.2, quadOut);
        return shatter.at(0.4).to(ice.shards, 0.1, {.alpha = 0});
    }

    void fadeMarks(Timeline& opening) override {
        opening.to(daubImage, 0.1, {.alpha = 0});
        // On a free cell only the daub mark fades, and the digits are left alone.
        if (isFree()) return;
        opening.to(digitsContainerValid, 0.1, {.alpha = 0}).at(0.2).set(digitsContainer, {.alpha = 0});
    }

    bool takesOverlays() const override { return false; }
};

} // namespace

Ice::Ice(Scenery& cell, bool isBlue)
    : block(cell.picture(isBlue ? "squareBlue_ice" : "square_ice", {96, 84, 200, 184}, Pivot::CENTRE)),
      breaking(cell.effect("ice_breaking", {96, 85, 198, 176})) {
    // Made last, so the shards lie above the block and the cracks. Their order has to stay that of
    // SHARDS, because writeFall pairs them by index.
    for (const Shard& shard : SHARDS)
        shards.emplace_back(cell.effect(shard.picture, shard.start))->setRotation(shard.turn);
}

// All shards start at the timeline's current time, which the caller sets beforehand.
void Ice::writeFall(Timeline& fall, double seconds, const Ease& ease) const {
    for (std::size_t i = 0; const Shard& shard : SHARDS)
        fall.to(shards[i++], seconds, {.x = shard.end.x, .y = shard.end.y}, ease);
}

void SuperVessamorsCard::initialize() {
    setCellClass<SuperVessamorsCardCell>();
    // The order of adding is the order of drawing: the climber goes under the cells, and the
    // winning scene over them but under the frame.
    addPart(GRID_IMAGE);
    climber_ = addPart(CLIMBER);
    add(gridContainer);
    validBingoLayer_ = add<Scenery>(textureAtlas);
    addPart(FRAME_IMAGE);
}

void SuperVessamorsCard::writeRun(Timeline& run, int, int position, double seconds) {
    // Positions run from 0 to 4; at() throws beyond that.
    const Point spot = SPOTS.at(static_cast<std::size_t>(position));
    // The climber starts out transparent, so his first move is also what brings him into view.
    run.to(climber_, seconds, {.x = spot.x, .y = spot.y, .alpha = 1}, linear);
}

void SuperVessamorsCard::showValidBingo() {
    startBingo().at(lastMoveSeconds).add(getLogoTimeline());
    playBingo();
}

// Each call adds new pictures to the card, so it is meant for one call per win.
Timeline SuperVessamorsCard::getLogoTimeline() {
    Timeline logo;
    const Rect grid{GRID.center().x, GRID.center().y, GRID.width, GRID.height};
    // The frames light up from the centre outwards.
    for (const auto& [name, start] :
         {std::pair{"reward_out", 0.13}, {"reward_middle", 0.07}, {"reward_center", 0.001}})
        logo.at(start).to(validBingoLayer_->addFourParts({name, grid, Part::TRANSPARENT}), 0.2, {.alpha = 1});

    const auto goat = validBingoLayer_->effect("goat_bingo", {494, 1136, 782, 86}, {0.5, 1});
    // The goat shoots up from its feet to 950, drops to 862 and settles at 916.
    logo.at(0.57).to(goat, 0.07, {.y = 1140, .height = 950, .alpha = 1});
    logo.at(0.74).to(goat, 0.13, {.y = 1124, .height = 862});
    logo.at(0.87).to(goat, 0.07, {.y = 1134, .height = 916});

    const auto word = validBingoLayer_->effect("bingo_txt", {530, 866, 0, 323});
    logo.at(0.7).to(word, 0.14, {.width = 800, .alpha = 1});
    logo.at(0.84).to(word, 0.06, {.width = 780}).at(0.9).to(word, 0.07, {.width = 788});

    // Added to the card itself and not to the layer, so the title lies above the frame.
    const auto title = addPart({"yougoat", Rect{530, 340, 0, 267}, Pivot::CENTRE, Part::TRANSPARENT});
    logo.at(0.37).to(title, 0.13, {.width = 920, .alpha = 1});
    return logo.at(0.5).to(title, 0.07, {.width = 890}).at(0.57).to(title, 0.07, {.width = 907});
}

} // namespace bingo

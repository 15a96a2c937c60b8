/*
 * Builds the card's picture in layers and writes the motions for a found letter and for a win. A
 * find takes two motions, one that makes the letter pop out of its cell and one that drops a
 * second picture of it into the slot below the column. setItemAt joins them into a single
 * timeline, with the slot motions prepared by initialize. Along the way the motions report their
 * progress as OrvantaViewEvent events. A win plays separately, in a layer of its own.
 */
#include "src/gamescene/rooms/orvanta/OrvantaCard.h"

namespace bingo {

using namespace platform;

namespace {

// Indexed by column, 0 to 4, without a range check. The x is the left edge of a letter 180 wide,
// so column 1 covers 247 to 427 and column 2 starts at 438.
constexpr struct {
    std::string_view letter;
    double x;
} SLOTS[] = {{"case_B", 55}, {"case_I", 247}, {"case_N", 438}, {"case_G", 630}, {"case_O", 822}};

/// The top left corner of the bee, one for each frame of its flight.
constexpr Point BEE_PATH[] = {
    {-59.95, 632.9}, {-41, 617.95},    {-21, 604.5},     {-0.05, 592.65}, {21.75, 582.45},  {44.35, 574.15},
    {101.15, 562.6}, {172.75, 565.75}, {250, 586.85},    {328.3, 619.05}, {407.15, 656.2},  {485.55, 688.3},
    {567.65, 705.1}, {648.05, 697.7},  {717, 664.3},     {757.75, 604},   {766.9, 535.7},   {761.15, 474.45},
    {750.8, 424.45}, {740.55, 386.5},  {733, 361.95},    {730.15, 353.1}, {727.15, 351.25}, {724.1, 349.4},
    {721.1, 347.55}, {718.05, 345.7},  {715.05, 343.85}, {712, 342},      {714.3, 339.15},  {716.3, 336.6},
    {718.1, 334.35}, {719.7, 332.4},   {721, 330.75},    {722.1, 329.4},  {722.9, 328.35},  {723.5, 327.6},
    {723.9, 327.15}, {724, 327},       {724, 327},       {724, 327},      {724, 327},       {724, 327},
};

// A star fades in at its time and takes its seconds to do so: the first starts at 0.75 and is full
// at 0.95. The size serves as both width and height, and the turn is set once, not animated.
constexpr struct {
    double time, seconds;
    Point centre;
    double size, turn;
} STARS[] = {
    {0.75, 0.2, {150, 640}, 60, 0}, {0.8, 0.2, {620, 290}, 52, 20}, {1.3, 0.1, {940, 730}, 60, 45},
    {1.8, 0.2, {130, 290}, 48, 40}, {2.3, 0.2, {690, 660}, 40, 0},  {2.8, 0.1, {900, 260}, 56, 20},
    {3.3, 0.2, {110, 470}, 40, 45}, {3.8, 0.15, {400, 240}, 44, 0},
};

/// Draws the letter that lies under a tile, around its origin, and gives the motion in which it pops out.
Timeline revealLetter(Scenery& hidden, int column) {
    const auto letter = hidden.picture(SLOTS[column].letter, {0, 0, 135, 120}, Pivot::CENTRE);
    const auto glow = hidden.effect("card_glow", {0, 0, 220, 202});
    Timeline pop;
    // The steps follow on from each other: 0.4 + 0.2 = 0.6, then 0.7, 0.71 and 0.81. The letter
    // shrinks from 135 to 114 wide before it swells to 226, then fades.
    pop.at(0.4)
        .to(letter, 0.2, {.size = {114, 102}}, linear)
        .add(tell(hidden, OrvantaViewEvent::LETTER_APPEAR));
    pop.at(0.6).to(letter, 0.1, {.size = {180, 160}}, linear);
    pop.at(0.7).to(letter, 0.01, {.size = {202, 180}}, linear);
    pop.at(0.71).to(letter, 0.1, {.size = {226, 200}}, linear);
    pop.to(glow, 0.1, {.size = {273, 251}, .alpha = 1}, linear);
    return pop.at(0.81).to(letter, 0.1, {.alpha = 0}).to(glow, 0.2, {.alpha = 0});
}

/// Draws an empty slot, and gives the motion in which its letter drops in.
Timeline dropLetter(Scenery& slot, int column) {
    constexpr double drop = 54;
    const auto letter = slot.addPart(OrvantaCard::letterInSlot(column));
    // The letter waits at 1036 - 54 = 982, and the relative move at the end brings it back to
    // 1036. The glow reads y after this line, so it is centred on the raised letter, at 982 + 80 =
    // 1062.
    letter->setY(letter->y() - drop);
    letter->setAlpha(0);
    const auto glow = slot.effect("card_glow", {letter->x() + 90, letter->y() + 80, 192, 176});
    slot.picture("support_case", {letter->x() + 2, 1112, 176, 98});

    Timeline dropIn;
    // The wait until 1 leaves room for the pop in revealLetter, whose glow is gone at 0.81 + 0.2 =
    // 1.01. The two motions run side by side, so a longer pop needs later times here.
    dropIn.at(1).to(glow, 0.01, {.alpha = 1}).to(glow, 0.1, {.size = {274, 250}}, linear);
    dropIn.add(tell(slot, OrvantaViewEvent::LETTER_AT_BOTTOM));
    dropIn.at(1.1).to(glow, 0.1, {.alpha = 0}, linear).to(letter, 0.01, {.alpha = 1});
    return dropIn.at(1.2).to(letter, 0.2, {.y = by(drop)}, linear);
}

/// The bee's flight over the grid of a card that has won.
void playOrvantaBingo(Scenery& scene) {
    const auto background = scene.effect("fond_bingo", {39, 183, 978, 850}, Pivot::CORNER);
    const auto rays = scene.effect("rayon", {370, 580, 634, 716});
    const auto word = scene.effect("beeingo", {498, 946, 868, 228});
    const auto path = scene.effect("path", {48, 676, 848, 164}, Pivot::CORNER);
    rays->setRotation(-15);
    word->setRotation(-10);

    // The moves are relative, so one look serves both pictures: the word goes from (498, 946) to
    // (528, 912), the rays from (370, 580) to (400, 546).
    const Look upright{.x = by(30), .y = by(-34), .rotation = 0, .alpha = 1};
    Timeline all(&scene);
    all.to(background, 0.2, {.alpha = 1}, linear);
    all.at(0.1).to(word, 0.3, upright, linear);
    all.at(0.2).to(path, 0.3, {.alpha = 1}, linear);
    all.at(0.8).to(rays, 0.3, upright, linear);
    for (const auto& [time, seconds, centre, size, turn] : STARS) {
        const auto star = scene.effect("yellow_star", {centre.x, centre.y, size, size});
        star->setRotation(turn);
        all.at(time).to(star, seconds, {.alpha = 1}, linear);
    }

    const auto bee = scene.effect("bee", {BEE_PATH[0].x, BEE_PATH[0].y, 232, 254}, Pivot::CORNER);
    const auto flyTo = [bee](double step) {
        // The cast cuts off the fraction, so the bee stands on listed points and never between
        // them.
        const auto [x, y] = BEE_PATH[static_cast<int>(step)];
        bee->setPosition(x, y);
    };
    // With 42 points the flight lasts 42 / 30 = 1.4 seconds. The count stops at 41, the last valid
    // index, and an easing that overshoots would read outside the table.
    constexpr double frames = std::size(BEE_PATH), framesPerSecond = 30;
    all.at(0.3).to(bee, 0.2, {.alpha = 1}, linear).add(tell(scene, OrvantaViewEvent::BEE_FLYING));
    all.number(flyTo, frames / framesPerSecond, 0, frames - 1, linear).play();
}

} // namespace

Part OrvantaCard::letterInSlot(int column) {
    return {SLOTS[column].letter, Rect{SLOTS[column].x, 1036, 180, 160}};
}

void OrvantaCard::initialize() {
    setCellClass<TileCell>();
    addPart(GRID_IMAGE);
    // The order of these calls sets what covers what: hidden letters lie under the tiles, while
    // the frame and then the slots come above them.
    hiddenLetters_ = addLayer();
    add(gridContainer);
    addPart(FRAME_IMAGE);
    letters_ = addLayer();
    // dropLetter draws into letters_, so that layer must exist by now. Entry n belongs to column
    // n, as setItemAt expects.
    for (int column = 0; column < 5; ++column) dropIns_.push_back(dropLetter(*letters_, column));
}

Timeline OrvantaCard::setItemAt(CellPlace place) {
    const auto letter = hiddenLetters_->group(centreOf(place));
    Timeline reveal = revealLetter(*letter, place.column);
    // Halfway through the pop the letter changes layers, from below the tiles to above the frame,
    // so that it can grow beyond its cell without being covered.
    reveal.at(0.7).call([this, letter] { letters_->add(letter); });
    return reveal.at(0).add(dropIns_.at(static_cast<std::size_t>(place.column)));
}

void OrvantaCard::showValidBingo() { playOrvantaBingo(*addLayer()); }

} // namespace bingo

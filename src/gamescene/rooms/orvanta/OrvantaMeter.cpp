/*
 * Draws the meter's four cards and writes their motions, which run on three kinds of timeline. A
 * card's own timeline, registered under its charge value, turns it up and later puts it back. The
 * sweep of lights is written once, when the elements are created, and replayed; the hop of the
 * cards is rewritten for each full charge. The hop and a card's own timeline move the same
 * pictures, so both must leave them at the holder's height.
 */
#include "src/gamescene/rooms/orvanta/OrvantaMeter.h"

namespace bingo {

using namespace platform;

namespace {

/// Places count from the top of the panel's axis.
constexpr struct {
    std::string_view card;
    // The holders' supports are 4 wider than the cards and meet edge to edge: -136 + 37 and -62 -
    // 37 are both -99.
    double pocketX, holderX, width;
} ITEMS[] = {{"card_c", -126, -136, 70},
             {"card_a", -42, -62, 70},
             {"card_r", 42, 12, 70},
             {"card_car", 126, 112, 118}};
constexpr double POCKET_Y = 132, HOLDER_Y = 219;

/// Cells of the comb, from the bottom up, and when each lights for a tenth of a second.
constexpr struct {
    Point centre;
    double time;
} SPOTS[] = {{{0, 235}, 0.5}, {{-35, 175}, 0.6}, {{35, 175}, 0.7}, {{-70, 115}, 0.75},
             {{0, 115}, 0.8}, {{70, 115}, 0.85}, {{-35, 55}, 0.9}, {{35, 55}, 0.95}};

} // namespace

void PowerUpOrvantaAnimationSkin::createElements() {
    scenery->picture("minigame_background", byLayout<Rect>({0, 0, 384, 312}, {0, 0, 464, 364}));
    // The group's origin lies on the middle axis, which is why the places in ITEMS and SPOTS run
    // from negative to positive x.
    const auto panel = scenery->group({design().x / 2, byLayout(0.0, 12.0)});
    createItem(*panel, 4);
    createItem(*panel, 3);
    sweep_.at(0.8).add(blink(panel->effect("titre_glow", {0, 36, 300, 64})));
    createItem(*panel, 1);
    createItem(*panel, 2);
    createGlows(*panel);
}

void PowerUpOrvantaAnimationSkin::createItem(Scenery& panel, int number) {
    const auto& [name, pocketX, holderX, width] = ITEMS[number - 1];
    const auto blank = panel.picture("card_empty", {pocketX, POCKET_Y - 12, 54, 62}, Pivot::CENTRE);
    panel.picture("cache_card", {pocketX, POCKET_Y + 8, 74, 54}, Pivot::CENTRE);
    const auto card = panel.effect(name, {holderX, HOLDER_Y, width, 76});
    const auto pocketGlow = panel.effect("cache_glow", {pocketX, POCKET_Y + 8, 90, 70});
    // At rest the blank is at 120. It shoots up 51 on a phone, to 69, then settles at 73, where
    // the glow is waiting.
    const double rest = blank->y(), popped = rest - byLayout(47, 54);
    const auto glow = panel.effect("card_glow", {pocketX, popped, 82, 76});
    panel.picture("support_card", {holderX, HOLDER_Y + 39, width + 4, 18}, Pivot::CENTRE);

    Timeline life = addItem(25 * number, 0.1 * (4 - number));
    // An earlier run or a hop may have moved the card and glow, so their start is set outright.
    // The blank needs no such line, since the run up to FINISHED leaves it at rest and visible.
    life.set(card, {.y = HOLDER_Y, .alpha = 0}).set(glow, {.x = pocketX, .y = popped, .alpha = 0});
    life.at(0.01).to(pocketGlow, 0.1, {.alpha = 1});
    life.at(0.05).to(blank, 0.2, {.y = rest - byLayout(51, 60)}, cubicIn);
    life.at(0.25).to(blank, 0.1, {.y = popped}).to(pocketGlow, 0.2, {.alpha = 0}).to(glow, 0.2, {.alpha = 1});
    // The blank vanishes and the glow alone travels to the holder, arriving at 0.65, just as the
    // letter card appears beneath it.
    life.at(0.45).to(blank, 0.01, {.alpha = 0}).to(glow, 0.2, {.x = holderX, .y = HOLDER_Y});
    life.at(0.65).to(glow, 0.1, {.alpha = 0}).to(card, 0.01, {.alpha = 1});
    life.at(0.75).label("END");
    life.at(0.76).to(card, 0.2, {.y = HOLDER_Y - lift(), .alpha = 0}, cubicIn);
    life.at(0.96).to(blank, 0.01, {.y = rest - lift()}, cubicIn);
    life.at(0.97).to(blank, 0.15, {.y = rest, .alpha = 1}, cubicOut);
    life.at(1.2).label("FINISHED");

    // Stored by number, so the array runs from left to right although the items are created in the
    // order 4, 3, 1, 2.
    hoppers_.at(static_cast<std::size_t>(number - 1)) = {card, glow};
}

/// Written anew each time: a replay would put the cards back where the first wave found them, which is in the
/// air if the power-up was used before it came.
void PowerUpOrvantaAnimationSkin::playHops() {
    hops_.kill();
    // The start falls by 0.1 per card, from 1.6 for the leftmost to 1.3 for the rightmost, so the
    // wave travels from right to left.
    for (double start = 1.6; const auto& [card, glow] : hoppers_) {
        hops_.at(start).to({card, glow}, 0.15, {.y = HOLDER_Y - lift()}, cubicIn);
        hops_.to(glow, 0.15, {.alpha = 1}, cubicIn);
        hops_.at(start + 0.15).to({card, glow}, 0.1, {.y = HOLDER_Y}).to(glow, 0.1, {.alpha = 0});
        start -= 0.1;
    }
    hops_.play();
}

void PowerUpOrvantaAnimationSkin::createGlows(Scenery& panel) {
    const auto [width, height] = byLayout<Point>({82, 76}, {96, 88});
    for (const auto& [centre, time] : SPOTS) {
        const auto spot = panel.effect("card_glow", {centre.x, centre.y, width, height});
        // From 0.7 on the spots start 0.05 apart but stay lit for 0.1, so neighbours overlap: at
        // 0.77 the third and fourth are both lit.
        sweep_.at(time).set(spot, {.alpha = 1}).at(time + 0.1).set(spot, {.alpha = 0});
    }
}

void PowerUpOrvantaAnimationSkin::playStep(int value, Timeline&) {
    if (value < 100) return;
    sweep_.play();
    playHops();
}

} // namespace bingo

/*
 * Builds a tree whose lamps, star and bursts share one timeline, with a label for each step of the
 * charge. Motions are placed on it at absolute times, so moving a label means moving the lights
 * around it as well. Each ball has a timeline of its own for its step, and adds a second motion to
 * flashes_, which is played when the charge reaches 100.
 */
#include "src/gamescene/rooms/christmas/ChristmasMeter.h"

namespace bingo {

using namespace platform;

namespace {

/// Around the top of the tree's axis. Each string of lights is painted on the whole of the tree's box.
constexpr Rect TREE{-130, 0, 260, 270}, STAR{0, 32, 60, 60};
constexpr double BALL = 44;

/// On at the first time, off at the second, and so on.
void toggle(Timeline& lights, const Scenery::Picture& lamp, std::initializer_list<double> times) {
    // The state carries over from one time to the next, so an even number of times leaves the lamp
    // off and an odd number leaves it on.
    for (bool isOn = false; const double time : times)
        lights.at(time).to(lamp, 0.01, {.alpha = (isOn = !isOn) ? 1 : 0});
}

/// A sparkle's 0.31 s.
Timeline twinkle(const Scenery::Picture& sparkle) {
    Timeline turn;
    turn.fromTo(sparkle, 0.3, {.rotation = 0, .alpha = 0}, {.rotation = 90, .alpha = 1}, circOut);
    return turn.then().to(sparkle, 0.01, {.alpha = 0});
}

} // namespace

void PowerUpChristmasAnimationSkin::createElements() {
    scenery->picture("minigame_background", byLayout<Rect>({0, 0, 384, 312}, {0, 0, 464, 364}));
    const auto tree = scenery->group({design().x / 2, byLayout(2.0, 14.0)});
    Timeline lights = addSegments();
    // The lamps are timed around these labels: at 1, 2 and 2.9 s all of them are dark, while at
    // 5.5 s the three strings and the star are lit.
    for (const auto& [label, time] :
         {std::pair{"0", 0.0}, {"25", 1}, {"50", 2}, {"75", 2.9}, {"100", 5.5}, {"END", 6.4}})
        lights.at(time).label(label);

    createLights(*tree, lights);
    createHouseItem(*tree, 0, "red", {-62, 222});
    createHouseItem(*tree, 1, "purple", {52, 192});
    createHouseItem(*tree, 2, "yellow", {-32, 146});
    createHouseItem(*tree, 3, "blue", {16, 98});
    createEffects(*tree, lights);
}

void PowerUpChristmasAnimationSkin::createLights(Scenery& tree, Timeline& lights) {
    const auto lit = [&](std::string_view name) { return tree.effect(name, TREE, Pivot::CORNER); };
    tree.picture("light_multicolor_A", TREE);
    const auto colours = lit("light_multicolor_B"), upper = lit("light_line_3_glow"),
               middle = lit("light_line_2_glow"), lower = lit("light_line_1_glow");
    // Added after the glowing strings and therefore drawn over them, whereas the lit star below
    // comes after the plain one and covers it.
    for (const char* string : {"light_line_3", "light_line_2", "light_line_1"}) tree.picture(string, TREE);
    tree.picture("star_A", STAR, Pivot::CENTRE);
    const auto star = tree.effect("star_B", STAR);

    toggle(lights, colours, {0.01, 0.99, 1.01, 1.91, 2.011, 2.88, 2.93, 3.42});
    // The three strings have eleven times each and so stay lit after the last one; the coloured
    // lights have eight and end dark.
    toggle(lights, lower, {0.01, 0.98, 1.01, 1.9, 2.01, 2.87, 2.92, 3.41, 3.71, 4.2, 4.51});
    toggle(lights, middle, {0.2, 0.9, 1.2, 1.8, 2.1, 2.8, 3.1, 3.5, 3.9, 4.3, 4.7});
    toggle(lights, upper, {0.4, 0.8, 1.3, 1.8, 2.3, 2.7, 3.3, 3.7, 4, 4.5, 4.8});
    static constexpr struct {
        double on, seconds, off;
    } starlight[] = {{0.4, 0.1, 0.8}, {1.4, 0.1, 1.8},  {2.4, 0.1, 2.8},
                     {3.3, 0.2, 3.6}, {3.8, 0.2, 4.01}, {4.04, 0.2, 4.16}};
    for (const auto& [on, seconds, off] : starlight)
        lights.at(on).to(star, seconds, {.alpha = 1}).at(off).to(star, 0.01, {.alpha = 0});
    // No switching off here: the star shines on until the loop below.
    lights.at(4.25).to(star, 0.2, {.alpha = 1});

    // The lights go out from top to bottom: the star at 5.8 s, the lowest string at 6.1 s. The
    // last is dark at 6.2 s, before END at 6.4 s.
    for (int turn = 0; const auto& lamp : {star, upper, middle, lower})
        lights.at(5.8 + 0.1 * turn++).to(lamp, 0.1, {.alpha = 0});
}

void PowerUpChristmasAnimationSkin::createHouseItem(Scenery& tree, int index, const std::string& colour,
                                                    Point centre) {
    constexpr double small = 22;
    const auto ball = tree.group(centre);
    ball->picture(colour + "_ball_A", {0, 0, BALL, BALL}, Pivot::CENTRE);
    const auto lit = ball->effect(colour + "_ball_B", {0, 0, BALL, BALL});
    const auto ring = ball->effect("cercle", {0, 0, small, small});
    const auto particles = ball->effect("explosion", {0, 0, small, small});
    const auto sparkle = ball->effect("etoile", {0, 0, 64, 64});
    const auto glow = ball->effect("glow", {0, 0, small, small});

    // Ball 0 belongs to a charge of 25 and ball 3 to 100, while the second value falls from 0.3 to
    // 0.
    Timeline life = addItem(25 * (index + 1), 0.1 * (3 - index));
    // flashes_ moves the ring, the sparkle and the glow as well, so the ball's own motion starts
    // by hiding them, whatever state they were left in.
    life.set({lit, ring, sparkle, glow}, {.alpha = 0});
    life.at(0.3).to({particles, glow}, 0.01, {.alpha = 1}).to(particles, 0.5, {.size = 7 * small}, linear);
    life.to(glow, 0.45, {.size = byLayout(1.5, 4.0) * BALL}, quintIn);
    life.at(0.5).to(lit, 0.2, {.alpha = 1}, backOut);
    life.at(0.6).to(glow, 0.2, {.alpha = 0});
    life.at(0.7).to(particles, 0.1, {.alpha = 0});
    // By now the particles and the glow have faded and the ball is fully lit, so a stop here shows
    // nothing but the lit ball. It stays so until 1.15 s.
    life.at(0.8).label("END");
    life.at(1.15).to(lit, 0.1, {.alpha = 0}, backOut);
    life.at(2.7).label("FINISHED");

    Timeline flash;
    flash.at(0.81).to(glow, 0.2, {.size = 1.5 * BALL, .alpha = 1}, quintIn);
    flash.at(0.91).to(ring, 0.2, {.size = byLayout(3, 4) * small, .alpha = 1}, quintIn);
    flash.at(0.94).add(twinkle(sparkle));
    flash.at(1.01).to(glow, 0.01, {.alpha = 0});
    flash.at(1.11).to(ring, 0.2, {.alpha = 0});
    // Each ball flashes 0.2 s after the one before. As the balls are created from the lowest to
    // the highest, the flashes climb the tree: the first begins at 0.81 s, the fourth at 0.6 +
    // 0.81 = 1.41 s.
    flashes_.at(0.2 * index).add(flash);
}

void PowerUpChristmasAnimationSkin::createEffects(Scenery& tree, Timeline& lights) {
    constexpr double small = 30;
    const auto particles = tree.effect("explosion", {0, 150, 10, 10});
    const auto glow = tree.effect("glow", {0, 150, 114, 114});
    const auto ring = tree.effect("cercle", {STAR.x, STAR.y, small, small});
    const auto starGlow = tree.effect("glow", {STAR.x, STAR.y, small, small});
    const auto sparkle = tree.effect("etoile", {STAR.x, STAR.y, 90, 90});

    // The star's flare opens just before the star lights up for good at 4.25 s, and is over at 4.7
    // s, ahead of the large burst at 4.9 s.
    lights.at(4.2).to(starGlow, 0.2, {.size = 5 * small, .alpha = 1}, quintIn);
    lights.at(4.25).to(ring, 0.2, {.alpha = 1});
    lights.at(4.3).to(ring, 0.2, {.size = byLayout(3, 4) * small}, quintIn).add(twinkle(sparkle));
    lights.at(4.4).to(starGlow, 0.01, {.alpha = 0});
    lights.at(4.5).to(ring, 0.2, {.alpha = 0});
    lights.at(4.9).to(particles, 0.3, {.size = {byLayout(312, 192), 310}, .alpha = 1}, cubicIn);
    lights.at(4.91).to(glow, 0.3, {.size = 318, .alpha = 1}, cubicIn);
    // Takes over from the growth above shortly before that would end at 5.2 s, and slows down
    // where the other speeds up.
    lights.at(5.12).to(particles, 0.2, {.size = {312, 332}}, cubicOut);
    lights.at(5.21).to(glow, 0.29, {.alpha = 0}, cubicOut); // gone where the segment stops
    lights.at(5.32).to(particles, 0.1, {.alpha = 0}, cubicOut);
}

void PowerUpChristmasAnimationSkin::playStep(int value, Timeline&) {
    // Smaller steps have no extra motion here. The whole run of flashes takes 0.6 + 1.31 = 1.91 s.
    if (value == 100) flashes_.play();
}

} // namespace bingo

/*
 * Writes the power-up's animation for each quarter of its charge into a timeline that the caller
 * passes in. createElements builds the pictures once, and the steps move those same pictures
 * about. Each step first lays out its whole starting scene through setStage, so it doesn't depend
 * on the step before having been played. The end of one step is chosen to match the start of the
 * next. Phone and tablet share the code and differ in their Layout.
 */
#include "src/gamescene/rooms/halloween/PowerUpHalloweenAnimationSkin.h"

namespace bingo {

using namespace platform;

namespace {

/// The frame, and what is seen through its window, in that window's units.
constexpr struct Layout {
    // The frame and title are placed in the scenery itself, while the mountain, climber, zombie
    // and grave are measured inside the window.
    Rect frame, window, title;
    Rect full, shrunk;
    /// Where the ground is, in the middle of the window.
    Point grave;
    Point climber, zombie;
} onPhone{{0, 4, 384, 312},    {18, 30, 348, 270}, {62, 6, 260, 60}, {80, 40, 264, 248},
          {57, 124, 234, 220}, {174, 244},         {48, 88},         {170, 204}},
    onTablet{{0, 0, 464, 364},    {22, 30, 420, 320}, {82, 2, 300, 70}, {96, 44, 320, 300},
             {78, 136, 264, 248}, {210, 260},         {52, 96},         {180, 216}};

/// How high the climber stands when he comes, and after the first step.
constexpr double FOOT = 0.24, SLOPE = 0.46;

/// Stands somebody's feet on a mountain's left flank.
Look onFlank(const Rect& mountain, double height) {
    // The flank rises over half the mountain's width, so height 1 is above its middle. For the
    // phone's shrunk mountain that gives x = 57 + 234 / 2 = 174, the same x as the grave, and y =
    // 344 - 220 + 6 = 130.
    return {.x = mountain.x + mountain.width * height / 2,
            .y = mountain.bottom() - mountain.height * height + 6};
}

// Squashes the mountain to a height of 106, with its top only 20 above the ground line.
Rect sunk(const Layout& layout) { return {layout.shrunk.x, layout.grave.y - 20, layout.shrunk.width, 106}; }

} // namespace

void PowerUpHalloweenAnimationSkin::createElements() {
    const Layout& layout = byLayout(onPhone, onTablet);
    const auto [x, ground] = layout.grave;
    scenery->picture("powerup_sky", layout.window);
    const auto seen = scenery->window(layout.window);
    mountain_ = seen->picture("mountain1", layout.full);
    brolt_ = seen->effect("climber", {0, 0, layout.climber.x, layout.climber.y}, {0.5, 1});
    // The side clouds sit 20 lower than the middle one. The order matters, since playStep100
    // starts them one by one as they are stored: left, right, middle.
    for (const double aside : {-100, 100, 0})
        smokes_.push_back(
            seen->effect("smoke_minigame", {x + aside, ground - 50 + std::abs(aside) / 5, 220, 140}));
    glow_ = seen->effect("glow", {x, ground - 100, 0, 0});
    // Placed by its feet one full height below the ground, so that it can rise from there.
    zombie_ = seen->effect("zombie_brolt", {x, ground + layout.zombie.y, layout.zombie.x, layout.zombie.y},
                           {0.5, 1});
    // Added after the window, together with the burst and the title's glow.
    scenery->picture("powerup_background", layout.frame);
    particles_ = scenery->effect("explosion", {layout.frame.center().x, ground - 80, 292, 310});
    titleReflect_ = scenery->effect("glow_titre", layout.title, Pivot::CORNER);
}

// Writes the resets into the timeline rather than applying them directly. The rotation goes back
// to 0 because playStep75 leaves the climber turned by 125. Without a height he is hidden and his
// position is left alone.
void PowerUpHalloweenAnimationSkin::setStage(Timeline& scene, const Rect& mountain,
                                             std::optional<double> height) {
    scene.set({smokes_, glow_, particles_, titleReflect_, zombie_}, {.alpha = 0});
    scene.set(mountain_, {.place = mountain, .alpha = 1})
        .set(brolt_, {.rotation = 0, .alpha = height.has_value()});
    if (height) scene.set(brolt_, onFlank(mountain, *height));
}

void PowerUpHalloweenAnimationSkin::playStep(int value, Timeline& scene) {
    constexpr std::array steps{
        &PowerUpHalloweenAnimationSkin::playStep25, &PowerUpHalloweenAnimationSkin::playStep50,
        &PowerUpHalloweenAnimationSkin::playStep75, &PowerUpHalloweenAnimationSkin::playStep100};
    (this->*steps.at(static_cast<std::size_t>(value / 25 - 1)))(scene);
    scene.at(value == 25 || value == 100 ? 0.15 : 0).add(blink(titleReflect_, value / 25));
}

void PowerUpHalloweenAnimationSkin::playStep25(Timeline& scene) {
    const Rect& full = byLayout(onPhone, onTablet).full;
    setStage(scene, full, FOOT);
    scene.to(brolt_, 0.4, onFlank(full, SLOPE), cubicOut);
}

void PowerUpHalloweenAnimationSkin::playStep50(Timeline& scene) {
    const Layout& layout = byLayout(onPhone, onTablet);
    setStage(scene, layout.full, SLOPE);
    // Both moves are linear and equally long, so the climber reaches the top just as the mountain
    // reaches its shrunk place, which is where playStep75 begins.
    scene.to(brolt_, 0.9, onFlank(layout.shrunk, 1), linear)
        .to(mountain_, 0.9, {.place = layout.shrunk}, linear);
}

void PowerUpHalloweenAnimationSkin::playStep75(Timeline& scene) {
    static constexpr struct {
        double seconds, across, turn;
    } teetering[] = {{0.2, 2, 0}, {0.1, 4, 10}, {0.1, -2, 4}, {0.15, 4, 8}, {0.2, -2, 4}};

    setStage(scene, byLayout(onPhone, onTablet).shrunk, 1);
    // Shifts add up from where he stands, while turns are absolute. The five sways take 0.75 and
    // the fall 0.25, so he is hidden after 1 second.
    for (const auto& [seconds, across, turn] : teetering)
        scene.to(brolt_, seconds, {.x = by(across), .rotation = turn}).then();
    scene.to(brolt_, 0.25, {.x = by(80), .y = by(80), .rotation = 125}, linear)
        .then()
        .set(brolt_, {.alpha = 0});
}

void PowerUpHalloweenAnimationSkin::playStep100(Timeline& scene) {
    const Layout& layout = byLayout(onPhone, onTablet);
    const double risen = layout.grave.y + 4;
    setStage(scene, layout.shrunk);
    // The zombie starts one height below its resting place: on the phone it rises from 452 to 248.
    scene.set(zombie_, {.y = risen + layout.zombie.y}).set(glow_, {.size = 0});
    if (screenModel->isPhone()) scene.set(particles_, {.size = 0});

    scene.to(mountain_, 0.3, {.place = sunk(layout), .alpha = 0})
        .to(zombie_, 0.3, {.y = risen, .alpha = 1}, cubicOut);
    // exchange hands out the old start, so the clouds begin at 0, 0.2 and 0.4.
    for (double start = 0; const auto& smoke : smokes_)
        scene.at(std::exchange(start, start + 0.2)).to(smoke, 0.5, {.alpha = 0.8});
    // Each bob lifts the zombie by 4 and takes 0.6 in all. The first begins as its rise ends at
    // 0.3, the second as the first ends at 0.9.
    for (const double start : {0.3, 0.9}) {
        scene.at(start).to(zombie_, 0.2, {.y = risen - 4}, linear);
        scene.at(start + 0.2).to(zombie_, 0.4, {.y = risen}, linear);
    }

    const Burst sizes = byLayout(Burst{}, Burst{}.large());
    // The burst starts together with the glow at 0.8, swells a little more from 1.1 while the glow
    // fades, and is gone at 1.4.
    scene.at(0.8).to(glow_, 0.3, {.size = sizes.glowGrown, .alpha = 1}, cubicIn);
    scene.to(particles_, 0.3, {.size = {sizes.grown.x, sizes.grown.y}, .alpha = 1}, cubicIn);
    scene.at(1.1).to(glow_, 0.3, {.alpha = 0}, cubicOut);
    scene.to(particles_, 0.15, {.size = {sizes.swollen.x, sizes.swollen.y}}, cubicOut);
    scene.at(1.25).to(particles_, 0.15, {.alpha = 0}, cubicOut);
}

void PowerUpHalloweenAnimationSkin::playStepEnd(Timeline& scene) {
    const Layout& layout = byLayout(onPhone, onTablet);
    setStage(scene, sunk(layout));
    // Puts the zombie where playStep100 left it, so that the way back begins without a jump.
    scene.set(smokes_, {.alpha = 1}).set(zombie_, {.y = layout.grave.y + 4, .alpha = 1});
    scene.to(mountain_, 0.3, {.place = layout.full}, cubicOut).to(smokes_, 0.3, {.alpha = 0});
    scene.to(zombie_, 0.3, {.y = layout.grave.y + layout.zombie.y, .alpha = 0}, cubicIn);
}

} // namespace bingo

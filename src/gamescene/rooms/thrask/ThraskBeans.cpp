/*
 * Plays the bus animation of a power-up meter and a gleam on new balls. Each quarter of the charge
 * picks one row of two parallel tables: the places for the current layout, and the times that both
 * layouts share. A step first hides all the moving pictures, then writes the new bus driving in
 * and, from the second step on, the previous one being pushed away from the spot where it came to
 * rest. Two bus pictures take turns, so that the old and the new can be seen together.
 */
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

// The express: at each step a larger bus comes down the road and knocks the last one off it.

namespace bingo {

using namespace platform;

namespace {

/// A gleam runs over each new ball.
struct ThraskBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        const auto gleam =
            above->clip("ball_effect", byLayout<Rect>({120, 136, 240, 240}, {117, 88, 160, 160}));
        // The clip is shown on frame 0 at once, and its shine starts at 0.4.
        effect.set(gleam, {.alpha = 1, .frame = 0}).at(0.4).add(shine(gleam));
    }
};

/// Where things are in one step. Buses and impacts are given by their corners.
struct Duel {
    /// The centre of the dust in which the new bus comes; its first place, and each x on its way.
    Point dust;
    // Where the bus appears. Only its x changes while it drives, so this y, width and height hold
    // until it rests.
    Rect start;
    // The x at the end of each stretch. The last few swing around the resting place, so that the
    // bus overshoots, rolls back and settles.
    std::array<double, 5> way;
    // Where the gleam lies on the bus. For the buses from the left the width is negative, so x is
    // the right edge: 224 with -102 spans 122 to 224, inside the resting bus at 116 to 240.
    Rect shine;
    /// The places through which the old bus is pushed, and those of the impact.
    std::array<Rect, 3> pushed = {}, impact = {};

    // Where the drive ends: the last x, with the y and size of the start. The next step puts the
    // old bus here before it is pushed, so the two steps join without a jump. The first bus on a
    // phone rests at {116, 174, 124, 86}.
    Rect rest() const { return {way.back(), start.y, start.width, start.height}; }
};
using Duels = std::array<Duel, 4>;

// clang-format off
constexpr Duels onPhone = {{
    {{46, 210}, {-20, 174, 124, 86}, {46, 114, 122, 110, 116}, {224, 184, -102, 64}},
    {{314, 210}, {274, 152, 164, 112}, {199, 104, 84, 96, 94}, {110, 164, 132, 84},
     {{{116, 154, 96, 106}, {23, 154, 96, 106}, {-54, 174, 124, 86}}},
     {{{168, 186, 52, 40}, {146, 164, 98, 74}, {140, 160, 108, 82}}}},
    {{46, 210}, {-24, 130, 196, 136}, {0, 80, 94, 84, 90}, {264, 146, -160, 100},
     {{{180, 152, 114, 112}, {222, 130, 98, 134}, {254, 152, 164, 112}}},
     {{{118, 174, 70, 52}, {90, 144, 132, 98}, {82, 140, 144, 108}}}},
    {{314, 210}, {194, 102, 246, 172}, {153, 70, 56, 68, 62}, {86, 122, 200, 128},
     {{{38, 110, 154, 160}, {-8, 92, 132, 182}, {-56, 130, 196, 136}}},
     {{{150, 152, 88, 66}, {113, 114, 164, 124}, {104, 108, 180, 136}}}},
}}, onTablet = {{
    {{34, 239}, {-20, 210, 124, 86}, {46, 144, 152, 140, 146}, {256, 220, -102, 64}},
    {{380, 238}, {274, 188, 164, 112}, {217, 132, 112, 124, 122}, {138, 200, 132, 84},
     {{{146, 190, 96, 106}, {53, 190, 96, 106}, {-24, 210, 124, 86}}},
     {{{168, 224, 52, 40}, {146, 202, 98, 74}, {140, 198, 108, 82}}}},
    {{34, 239}, {-24, 166, 196, 136}, {22, 98, 112, 102, 108}, {286, 182, -160, 100},
     {{{202, 188, 114, 112}, {244, 166, 98, 134}, {276, 188, 164, 112}}},
     {{{196, 202, 70, 52}, {168, 172, 132, 98}, {160, 168, 144, 108}}}},
    {{380, 238}, {194, 138, 246, 172}, {153, 92, 78, 90, 84}, {108, 158, 200, 128},
     {{{40, 146, 154, 160}, {10, 128, 132, 182}, {-38, 166, 196, 136}}},
     {{{116, 186, 88, 66}, {79, 148, 164, 124}, {70, 142, 180, 136}}}},
}};

/// The times of a step, the same in both layouts: start and length of each stretch, and the two shines.
struct Stretch { double start, seconds; };
// One row for each step, in the order of Duels. The first has no pushes, as there is no older bus
// yet.
constexpr struct {
    // These lengths must match way and pushed in Duel: the loops run over the stretches here and
    // count an index into the places there.
    Stretch way[5], pushed[3];
    double busShine, titleShine;
} times[] = {
    {{{0.05, 0.2}, {0.25, 0.3}, {0.55, 0.1}, {0.65, 0.1}, {0.75, 0.1}}, {}, 0.7, 0.8},
    {{{0.02, 0.1}, {0.1, 0.2}, {0.3, 0.1}, {0.4, 0.1}, {0.5, 0.1}}, {{0.1, 0.1}, {0.2, 0.3}, {0.5, 0.3}}, 0.4, 0.6},
    {{{0.02, 0.1}, {0.1, 0.2}, {0.3, 0.2}, {0.5, 0.1}, {0.6, 0.1}}, {{0.1, 0.1}, {0.2, 0.1}, {0.3, 0.3}}, 0.5, 0.7},
    {{{0.02, 0.1}, {0.1, 0.2}, {0.3, 0.1}, {0.4, 0.1}, {0.5, 0.1}}, {{0.02, 0.1}, {0.1, 0.2}, {0.3, 0.3}}, 0.4, 0.6},
};
// clang-format on

class PowerUpThraskAnimationSkin final : public BasePowerUpAnimationSkin {
    void createElements() override {
        scenery->setX(byLayout(0, 24));
        scenery->picture("minigame_background", byLayout<Rect>({-12, 0, 384, 306}, {-24, 0, 464, 352}));
        // The background stays outside this group, because each step sets the alpha of all the
        // group's children to 0.
        moving_ = scenery->group();
        titleReflect_ = moving_->clip("reflet_thrask", byLayout<Rect>({62, 8, 224, 142}, {76, 10, 252, 160}),
                                      Pivot::CORNER);
        // The empty places are filled by driveIn, which sets a bus's place before it fades in.
        buses_ = {moving_->effect("bus", {}, Pivot::CORNER),
                  moving_->effect("bus_reverse", {}, Pivot::CORNER)};
        busReflect_ = moving_->clip("bus_reflet", {}, Pivot::CORNER);
        thraskPaf_ = moving_->effect("Thrask", {}, Pivot::CORNER);
        particles_ = moving_->effect("explosion", {});
        // Its size equals the glowStart of the final burst, 100 on a phone and 114 on a tablet.
        glow_ = moving_->effect("glow", byLayout<Rect>({180, 148, 100, 100}, {207, 167, 114, 114}));
    }

    /// The four steps differ only in their rows.
    void playStep(int value, Timeline& scene) override {
        // The values 25, 50, 75 and 100 give rows 0 to 3. A value below 25 would give -1, which
        // the cast turns into a huge index, so none may come in.
        const auto step = static_cast<std::size_t>(value / 25 - 1);
        // Clears what the step before left behind. It has to come first, because the calls below
        // show again just the pictures that they need.
        scene.set(moving_->children(), {.alpha = 0});
        driveIn(step, scene);
        if (step > 0) knockOff(step, scene);
        if (value < 100) return;
        // The dust has faded by 0.3, so the same picture can be moved to the middle at 0.7 and
        // serve the burst.
        scene.at(0.7).set(particles_, {.x = byLayout(177, 209), .y = byLayout(159, 163)});
        scene.add(burst(particles_, glow_,
                        {.grown = {292, 310},
                         .swollen = {312, 332},
                         .glowStart = byLayout(100.0, 114.0),
                         .glowGrown = byLayout(276.0, 318.0),
                         .fade = 0.2}));
    }

    void driveIn(std::size_t step, Timeline& scene) {
        const Duel& duel = duels()[step];
        // Rows 0 and 2 use the bus from the left, rows 1 and 3 the one from the right.
        const auto& bus = buses_[step % 2];
        scene.at(0).set(bus, {.place = duel.start}).set(busReflect_, {.place = duel.shine});
        // In the first step on a phone, x reaches 46 at 0.25, 114 at 0.55, 122 at 0.65, 110 at
        // 0.75 and 116 at 0.85.
        for (std::size_t i = 0; const auto& [start, seconds] : times[step].way)
            scene.at(start).to(bus, seconds, {.x = duel.way[i++]}, linear);
        // playStep has hidden the bus, so it fades in over its first stretch, already moving.
        const Stretch& first = times[step].way[0];
        scene.at(first.start).to(bus, first.seconds, {.alpha = 1}, linear);

        scene.at(0).set(particles_, {.place = Rect{duel.dust.x, duel.dust.y, 46, 50}, .alpha = 1});
        scene.at(0.02).to(particles_, 0.2, {.size = {116, 124}}, cubicOut);
        scene.at(0.2).to(particles_, 0.1, {.alpha = 0});
        scene.at(times[step].busShine).add(shine(busReflect_, 0.2));
        scene.at(times[step].titleShine).add(shine(titleReflect_, 0.2));
    }

    // Needs a step of at least 1, as it reads the row before. Its bus is the picture that driveIn
    // does not use in this step.
    void knockOff(std::size_t step, Timeline& scene) {
        const Duel& duel = duels()[step];
        const auto& bus = buses_[(step - 1) % 2];
        scene.at(0).set(bus, {.place = duels()[step - 1].rest(), .alpha = 1});
        for (std::size_t i = 0; const auto& [start, seconds] : times[step].pushed) {
            const Rect& place = duel.pushed[i++];
            // The index has already moved on here, so the comparison holds for the first two
            // places and fails for the third: the bus stays visible, then fades during the last
            // push.
            scene.at(start).to(bus, seconds, {.place = place, .alpha = i < duel.pushed.size()}, linear);
        }
        scene.at(0.1).set(thraskPaf_, {.place = duel.impact[0], .alpha = 1});
        scene.at(0.12).to(thraskPaf_, 0.1, {.place = duel.impact[1]}, linear);
        scene.at(0.23).to(thraskPaf_, 0.2, {.place = duel.impact[2], .alpha = 0}, linear);
    }

    /// The largest bus drives off, whichever stood there.
    void playStepEnd(Timeline& scene) override {
        const auto& bus = buses_.back();
        scene.set(moving_->children(), {.alpha = 0}).set(bus, {.place = duels().back().rest(), .alpha = 1});
        // A short recoil to the left before it leaves to the right: on a phone x goes from 62 to
        // 58 and then to 170.
        scene.to(bus, 0.1, {.x = by(-4)}, linear)
            .then()
            .to(bus, 0.2, {.x = byLayout(170, 194), .alpha = 0}, linear);
    }

    const Duels& duels() const { return byLayout(onPhone, onTablet); }

    std::shared_ptr<Scenery> moving_;
    /// The one that comes from the left, and the one that comes from the right.
    std::array<Scenery::Picture, 2> buses_;
    Scenery::Clip titleReflect_, busReflect_;
    Scenery::Picture thraskPaf_, particles_, glow_;
};

} // namespace

// A const at namespace scope is private to its file by default; extern lets other files link to
// this table.
extern const RoomBeansFactory ThraskBeans = {
    .powerupMeter = beansOf<PowerUpThraskAnimationSkin>,
    .ballDrawer = beansOf<ThraskBallDrawerSkin>,
};

} // namespace bingo

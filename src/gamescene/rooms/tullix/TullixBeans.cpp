/*
 * Runs a charge meter with flashing lights and a number that counts the quarters, and sets the
 * swing and gleam of new balls. Places come from one table for each layout, in which growing
 * things carry a full size and the scales to apply to it. The meter keeps two timelines of its
 * own: one is written once and replayed at each charge, the other is killed and written anew at
 * each step. The end of the charge is written into the scene that is passed in.
 */
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

// The speedway: starting lights count the charge from 1 to 4.

namespace bingo {

using namespace platform;

namespace {

/// A gleam runs over each new ball.
struct TullixBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        entry = grow(0.2, 0.1, 0.1, 10.5, -10.7, quadIn);
        // The ball swings to and fro, and the last part returns to rotation 0 so that it comes to
        // rest straight.
        rocking = {{0.2, {.rotation = byLayout(16, 12)}},
                   {0.1, {.rotation = -8}},
                   {0.1, {.rotation = byLayout(7, 8)}},
                   {0.1, {.rotation = 0}}};
        positionsOffsetX = byLayout(248, 160);
        lateSlots = {0.75, 0.5, 0.25};

        const auto gleam = above->clip("tullix_reflet", firstSlot());
        // Frames count from 0, so the last is frames() - 1. The clip is hidden when it has run, at
        // 0.61, or that frame would stay over the ball.
        effect.at(0.41).set(gleam, {.alpha = 1}).to(gleam, 0.2, {.frame = gleam->frames() - 1}, linear);
        effect.then().set(gleam, {.alpha = 0});
    }
};

/// Something that grows about its centre: its place at scale 1, and the scales that it goes through.
struct Growth {
    Rect place;
    // Just the burst fills all three. The number and the glow leave the third at 0, so size(2)
    // would give them no size.
    std::array<double, 3> scales;

    // The phone's number, 88 by 122, is about 23.8 by 32.9 at scale 0.27 and about 72.2 by 100 at
    // 0.82.
    Aims size(std::size_t at) const { return {place.width * scales[at], place.height * scales[at]}; }
};

// clang-format off
constexpr struct Gantry {
    Point offset;
    Rect frame, redLight, flower;
    Growth number, glow, burst;
} onPhone{{16, 20}, {0, 0, 348, 268}, {98, 138, 154, 108}, {152, 86, 44, 44},
          {{174, 191, 88, 122}, {0.27, 0.82}},
          {{175, 167, 318, 318}, {0.236, 0.64}},
          {{180, 159, 292, 310}, {0.036, 1, 1.12}}},
  onTablet{{4, 2}, {24, 0, 408, 312}, {138, 160, 182, 128}, {200, 98, 56, 56},
           {{228, 222, 108, 148}, {0.33, 1}},
           {{230, 236, 400, 400}, {0.75 / 2.08, 1}},
           {{226.5, 204.5, 293, 313}, {0.032, 1, 1.08}}};
// clang-format on

class PowerUpTullixAnimationSkin final : public BasePowerUpAnimationSkin {
    void createElements() override {
        scenery->setPosition(gantry().offset.x, gantry().offset.y);
        scenery->picture("frame", gantry().frame);
        const auto redLight = scenery->clip("redlight", gantry().redLight, Pivot::CORNER);
        flower_ = scenery->effect("flower_yellow", gantry().flower, Pivot::CORNER);
        createPhases();
        glow_ = scenery->effect("glow", gantry().glow.place);
        burst_ = scenery->effect("explosion", gantry().burst.place);

        // Written once here and replayed by onCharge. The light runs twice, from 0 to 0.25 and
        // from 0.32 to 0.57, and is hidden at 0.65 when the second run is over. The flower is up
        // by 0.2 and fades from 0.5 to 0.7.
        flash_.set(redLight, {.alpha = 1}).fromTo(flower_, 0.2, {.alpha = 0}, {.alpha = 1});
        for (const double start : {0.0, 0.32})
            flash_.at(start).fromTo(redLight, 0.25, {.frame = 0}, {.frame = redLight->frames() - 1}, linear);
        flash_.at(0.5).fromTo(flower_, 0.2, {.alpha = 1}, {.alpha = 0});
        flash_.at(0.65).set(redLight, {.alpha = 0});
    }

    /// The four numbers, all in one place.
    void createPhases() {
        // The order matters, because playStep finds a number by its index: 25 takes the first and
        // 100 the fourth.
        for (const char* name : {"nb_1_red", "nb_2_red", "nb_3_red", "nb_4_red"})
            phases_.push_back(scenery->effect(name, gantry().number.place));
    }

    void onCharge(int) override { flash_.play(); }

    /// One timeline for all numbers: however fast the steps come, only the last one's is lit.
    void playStep(int value, Timeline&) override {
        const auto& phase = phases_[static_cast<std::size_t>(value / 25 - 1)];
        // Killing drops a count that is still under way. The old number goes out at 0.2, the new
        // one appears small at 0.4 and has grown by 0.7.
        count_.kill().at(0.2).set(phases_, {.alpha = 0});
        count_.at(0.4).set(phase, {.size = gantry().number.size(0), .alpha = 1});
        count_.to(phase, 0.3, {.size = gantry().number.size(1)}).play();
    }

    /// After the burst only the 4 goes out; a lower number stays until the next step.
    void playStepEnd(Timeline& scene) override {
        const Growth &glow = gantry().glow, &burst = gantry().burst;
        scene.set(burst_, {.size = burst.size(0), .alpha = 1}).set(glow_, {.size = glow.size(0), .alpha = 1});
        // The glow grows until 0.4 and fades until 0.8. The burst reaches scale 1 at 0.41, swells
        // a little more until 0.61 and is gone at 0.81.
        scene.to(glow_, 0.4, {.size = glow.size(1)}, quadIn).at(0.4).to(glow_, 0.4, {.alpha = 0}, quadIn);
        scene.at(0.01).to(burst_, 0.4, {.size = burst.size(1)}, quadIn);
        scene.at(0.41).to(burst_, 0.2, {.size = burst.size(2)}).at(0.61).to(burst_, 0.2, {.alpha = 0});

        // The flash fades this flower too, so the blinking has to start from a known alpha.
        scene.at(0).set(flower_, {.alpha = 0});
        // The flag flips before each use, so the flower goes on, off, on, off, on. The odd number
        // of starts leaves it lit at 1.05, and it then fades together with the 4.
        for (bool isLit = false; const double start : {0.0, 0.3, 0.5, 0.7, 0.9})
            scene.at(start).to(flower_, 0.15, {.alpha = isLit = !isLit});
        scene.then().to({phases_.back(), flower_}, 0.1, {.alpha = 0});
    }

    const Gantry& gantry() const { return byLayout(onPhone, onTablet); }

    std::vector<Scenery::Picture> phases_;
    Scenery::Picture flower_, glow_, burst_;
    Timeline flash_{this}, count_{this};
};

} // namespace

extern const RoomBeansFactory TullixBeans = {
    .powerupMeter = beansOf<PowerUpTullixAnimationSkin>,
    .ballDrawer = beansOf<TullixBallDrawerSkin>,
};

} // namespace bingo

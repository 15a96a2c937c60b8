/*
 * Supplies the room's ball drawer and charge meter. In the meter, playStep lifts the coconut that
 * belongs to the value reached, and at 100 also sends the pearl out from under it. Steps can be
 * cut off, so each one first writes putBack, which resets everything except the glows; these
 * record the progress made and stay lit until playStepEnd puts them out. Places come from one of
 * two tables, chosen by layout.
 */
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

// The island: the charge looks under four coconuts for a pearl, and each ball lies under one too.

namespace bingo {

using namespace platform;

namespace {

struct PemmockBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        // The first step is a bare wait of 0.4 seconds, while the coconut still covers the ball.
        // The five that follow take 0.1 each and end at 0.9. The last has its own start, 0.5, so
        // the ball grows from 0.85 to full size until 1.2, during and after the wobble.
        entry = {{0.4},
                 {0.1, {.scale = 0.85, .alpha = 1}},
                 {0.1, {.rotation = 16}},
                 {0.1, {.rotation = -18.7}},
                 {0.1, {.rotation = -9.2}},
                 {0.1, {.rotation = 0}},
                 {.seconds = 0.7, .look = {.scale = 1}, .at = 0.5}};
        rocking = rock(0.15, 0.15, quadIn);
        positionsOffsetX = byLayout(248, 160);

        const auto coconut =
            above->effect("coconut", byLayout<Rect>({-2, 28, 244, 212}, {14, 18, 164, 144}), Pivot::CORNER);
        const Look away = byLayout<Look>({.x = -58, .y = -104, .rotation = -15, .alpha = 0},
                                         {.x = -70, .y = -32, .rotation = -45, .alpha = 0});
        // The coconut leaves from 0.4 to 0.6, and the ball turns visible from 0.4 to 0.5, so the
        // two times must change together.
        effect.to(coconut, 0.2, {.alpha = 1}).at(0.4).to(coconut, 0.2, away, quadIn);
    }
};

// clang-format off
constexpr struct Beach {
    // Moves the whole scenery. The places below are measured from this point.
    Point offset;
    Rect frame;
    std::array<Rect, 4> coconuts, halos;
    // Lies within the fourth coconut: on a phone that one spans 268 to 336 across, the pearl 290
    // to 314.
    Rect pearl;
    Point pearlTarget;
    /// The places through which each grows.
    Rect burst[3], glow[2];
} onPhone{{12, 30}, {0, 0, 358, 274},
          {{{26, 140, 68, 44}, {106, 144, 68, 44}, {187, 144, 68, 44}, {268, 140, 68, 44}}},
          {{{6, 66, 107, 142}, {85, 66, 107, 142}, {166, 66, 107, 142}, {249, 66, 107, 142}}},
          {290, 154, 24, 24}, {156, 80},
          {{171, 87, 10, 10}, {30, -64, 292, 310}, {21, -74, 311, 332}},
          {{118, 35, 114, 114}, {17, -67, 318, 318}}},
  onTablet{{28, 10}, {0, 0, 408, 313},
           {{{27, 154, 86, 55}, {116, 158, 86, 55}, {206, 158, 86, 55}, {296, 154, 86, 55}}},
           {{{7, 68, 126, 166}, {95, 68, 126, 166}, {185, 68, 126, 166}, {277, 68, 126, 166}}},
           {326, 173, 30, 30}, {190, 122},
           {{200, 116, 12, 12}, {24, -60, 368, 392}, {12, -76, 392, 417}},
           {{136, 52, 144, 144}, {8, -60, 400, 400}}};
// clang-format on

class PowerUpPemmockAnimationSkin final : public BasePowerUpAnimationSkin {
    struct Coconut {
        /// At y = 0 it rests.
        std::shared_ptr<Scenery> shell;
        Scenery::Picture glow, halo;
    };
    static constexpr double openYPosition = -32;

    void createElements() override {
        scenery->setPosition(beach().offset.x, beach().offset.y);
        scenery->picture("frame", beach().frame);
        // Created before the shells, so every halo lies behind every coconut. A halo is not part
        // of its shell and stays on the ground when the shell rises, whereas the glow rises with
        // it.
        const auto halos = scenery->group();
        for (std::size_t i = 0; i < coconuts_.size(); ++i) {
            // Added just before the fourth shell, which therefore hides the pearl, while on its
            // flight it passes in front of the other three.
            if (i == 3) pearl_ = scenery->picture("pearl", beach().pearl);
            const auto shell = scenery->group();
            shell->picture("coconut_mini", beach().coconuts[i]);
            coconuts_[i] = {shell, shell->effect("coconutGlow", beach().coconuts[i], Pivot::CORNER),
                            halos->effect("halo", beach().halos[i], Pivot::CORNER)};
        }
        burst_ = scenery->effect("effect_mini_particles", beach().burst[0], Pivot::CORNER);
        glow_ = scenery->effect("glow", beach().glow[0], Pivot::CORNER);
    }

    /// Lifts a coconut, sets it down and lets it glow.
    void playStep(int value, Timeline& scene) override {
        // The value must be a step of 25 from 25 to 100: 25 gives index 0, 100 gives index 3.
        // Below 25 the index would fall outside the array, which is not checked.
        const auto& [shell, glow, halo] = coconuts_[static_cast<std::size_t>(value / 25 - 1)];
        const bool hasPearl = value == 100;
        putBack(scene);
        scene.to(shell, 0.3, {.y = openYPosition}).to(halo, 0.3, {.alpha = 1});
        // The last coconut stays up until 1.4 instead of 0.6, so that the pearl, which sets off at
        // 0.4 and is gone at 1.1, does not fly out of a closed shell.
        scene.at(hasPearl ? 1.4 : 0.6).to(shell, 0.3, {.y = 0}).to(halo, 0.3, {.alpha = 0});
        scene.at(hasPearl ? 1.5 : 0.85).to(glow, 0.2, {.alpha = 1});
        if (hasPearl) findPearl(scene);
    }

    void findPearl(Timeline& scene) {
        scene.at(0.4).to(pearl_, 0.6, {.x = beach().pearlTarget.x, .y = beach().pearlTarget.y});
        scene.at(0.8).to({burst_, glow_}, 0.1, {.alpha = 1});
        // The rectangles are placed by their corner, so both place and size must change to grow
        // around a fixed middle. On a phone the burst goes from (171, 87), 10 wide, to (30, -64),
        // 292 wide, and its middle stays at x = 176.
        scene.at(0.9).to(burst_, 0.5, {.place = beach().burst[1]}, quadIn);
        scene.to(glow_, 0.5, {.place = beach().glow[1]}, quadIn);
        scene.at(1.0).to(pearl_, 0.1, {.alpha = 0});
        scene.at(1.4).to(burst_, 0.2, {.place = beach().burst[2]}).to(glow_, 0.7, {.alpha = 0});
        scene.at(1.6).to(burst_, 0.5, {.alpha = 0});
    }

    /// The coconuts of the steps below the value glow at once.
    void onCharge(int value) override {
        for (int step = 25; const Coconut& coconut : coconuts_) {
            // The comparison is strict, because the coconut of the value itself gets its glow from
            // playStep. At 50 the first is lit here and the second is left to its step.
            if (value > step) coconut.glow->setAlpha(1);
            step += 25;
        }
    }

    /// The glows go out, from the right.
    void playStepEnd(Timeline& scene) override {
        putBack(scene);
        // The starts are listed for coconuts 0 to 3, so the fourth goes out first, at 0.1, and the
        // first last, at 0.6. There must be as many starts as coconuts.
        for (std::size_t i = 0; const double start : {0.6, 0.4, 0.2, 0.1})
            scene.at(start).to(coconuts_[i++].glow, 0.2, {.alpha = 0});
    }

    /// All but the glows is at rest, wherever the last step was cut off.
    void putBack(Timeline& scene) {
        for (const Coconut& coconut : coconuts_)
            scene.set(coconut.shell, {.y = 0}).set(coconut.halo, {.alpha = 0});
        scene.set(pearl_, {.place = beach().pearl, .alpha = 1});
        scene.set(burst_, {.place = beach().burst[0], .alpha = 0});
        scene.set(glow_, {.place = beach().glow[0], .alpha = 0});
    }

    const Beach& beach() const { return byLayout(onPhone, onTablet); }

    std::array<Coconut, 4> coconuts_;
    Scenery::Picture pearl_, burst_, glow_;
};

} // namespace

// A const at namespace scope is visible in its own source file alone unless declared extern. The
// members not named here keep their default values.
extern const RoomBeansFactory PemmockBeans = {
    .powerupMeter = beansOf<PowerUpPemmockAnimationSkin>,
    .ballDrawer = beansOf<PemmockBallDrawerSkin>,
};

} // namespace bingo

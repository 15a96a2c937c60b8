/*
 * Supplies the room's ball drawer, charge meter, entry popup and card mediator. The meter spreads
 * its motion over several timelines that have to agree: the runner and the title are cut into
 * stretches by labels named after charge values, each hurdle is registered under the value whose
 * jump crosses it, and playStep adds the floor lights and the final burst. Track holds the
 * measures that the hurdles and the runner share, which keeps each jump centred on its hurdle. The
 * popup shows one runner crossing a demo card.
 */
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"
#include "src/gamescene/rooms/praxle/PraxleCard.h"

// The stadium: runners race along the rows, and the charge sends one over three hurdles.

namespace bingo {

using namespace platform;

namespace {

/// A new ball rolls in and swings back.
struct PraxleBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        const double x = firstSlot().x;
        // The first step takes no time and merely puts the ball to the left of its slot. On a
        // phone it then swings 40 too far right and 15 too far left before it stops, 0.55 seconds
        // in all.
        entry = {{0, {.x = x - byLayout(75, 60), .rotation = 16}},
                 {0.25, {.x = x + byLayout(40, 20), .rotation = -8, .alpha = 1}, cubicIn},
                 {0.15, {.x = x - byLayout(15, 20), .rotation = 4}},
                 {0.15, {.x = x, .rotation = 0}}};
        rocking = rock(0.15, 0.15);
    }
};

/// The meter's track. The runner rests a stride apart, and a hurdle stands in the middle of each stride.
constexpr struct Track {
    std::string_view floor, frame;
    Rect whole, title, firstLight;
    // On a phone the runner rests at 64, 149, 234 and 319, which puts the hurdles at 106.5, 191.5
    // and 276.5.
    double lightStep, ground, firstRest, stride;
    std::array<double, 3> raised;
} onPhone{"mobile_background_back",
          "mobile_background",
          {0, 4, 384, 312},
          {62, 6, 260, 60},
          {30, 140, 58, 130},
          38,
          250,
          64,
          85,
          {10, 22, 46}},
    onTablet{"tablet_background_back",
             "tablet_background",
             {0, 0, 464, 364},
             {82, 2, 300, 70},
             {48, 136, 66, 150},
             43,
             266,
             76,
             104,
             {20, 32, 56}};

class PowerUpPraxleAnimationSkin final : public BasePowerUpAnimationSkin {
    const Track& track() const { return byLayout(onPhone, onTablet); }

    void createElements() override {
        scenery->picture(track().floor, track().whole);
        // The lights are created between the floor and the frame, so they shine on the one and are
        // covered by the other. The runner comes after the hurdles and passes in front of them.
        createGroundLights();
        scenery->picture(track().frame, track().whole);
        createTitleGlow();
        for (std::size_t i = 0; i < track().raised.size(); ++i) createPraxleItem(i);
        createRunner();

        const Rect middle{track().whole.center().x, track().ground - 100};
        const auto particles = scenery->effect("explosion", middle), glow = scenery->effect("glow", middle);
        glowParticles_.at(0.8).add(burst(particles, glow));
    }

    void createGroundLights() {
        for (int i = 0; i < 8; ++i) {
            Rect place = track().firstLight;
            place.x += i * track().lightStep;
            const auto light = scenery->effect("reflet_sol", place, Pivot::CORNER);
            // The lights run to the right at 0.1 apart and come back at half that: light 7 blinks
            // at 0.7, light 6 again at 0.9 and light 0 again at 1.2. The last is the turning point
            // and blinks once.
            groundLights_.at(0.1 * i).add(blink(light, 1, 0.01));
            if (i < 7) groundLights_.at(1.2 - 0.05 * i).add(blink(light, 1, 0.01));
        }
    }

    void createTitleGlow() {
        const auto glow = scenery->effect("glow_titre", track().title, Pivot::CORNER);
        Timeline title = addSegments();
        title.label("0").at(0.2).add(blink(glow, 1));
        // The times given to at count from the start of the whole title, while then places the
        // label after the blinks written so far. More blinks in one stretch may therefore need
        // later times in the next.
        title.then().label("25").at(1.2).add(blink(glow, 2));
        title.then().label("50").at(2.6).add(blink(glow, 3));
        title.then().label("75").at(4.4).add(blink(glow, 3));
        title.then().label("100");
    }

    /// A hurdle. It stands on the near edge of the lane, and is low at rest.
    void createPraxleItem(std::size_t numLine) {
        const auto index = static_cast<int>(numLine);
        const double x = track().firstRest + (index + 0.5) * track().stride;
        const double foot = track().ground + 14, rest = track().ground - 18,
                     raised = rest - track().raised[numLine];
        // The window ends at the foot, so it shows just the upper part of the hurdle. On a phone
        // that is 264 - 232 = 32 of its 104 at rest, and 42 once the first hurdle is raised by 10.
        const auto hurdle = scenery->window({x - 14, 0, 28, foot})->picture("haie", {0, rest, 28, 104});
        const Rect top{x, raised + 12, 10, 10};
        const auto ring = scenery->effect("effect_circle", top), star = scenery->effect("etoile", top),
                   glow = scenery->effect("glow", top);

        // The hurdles belong to 50, 75 and 100. At 25 the runner has yet to jump, so there is none
        // for it.
        Timeline life = addItem(50 + 25 * index, 0.1 * (2 - index));
        // The hurdle dips by 8 before it springs up, and the effects go off around its raised top
        // from 0.5 on, when it has almost settled.
        life.to(hurdle, 0.01, {.y = rest + 8}).then().to(hurdle, 0.5, {.y = raised}, bounceOut);
        life.at(0.5).to(glow, 0.2, {.size = 80, .alpha = 1}).at(0.7).set(glow, {.alpha = 0});
        life.at(0.55).set(ring, {.alpha = 1}).at(0.56).to(ring, 0.25, {.size = 64});
        life.at(0.66).to(ring, 0.1, {.alpha = 0});
        life.at(0.6).to(star, 0.4, {.size = 52, .rotation = 90, .alpha = 1}).at(1).set(star, {.alpha = 0});
        // The hurdle stays up until END. The stretch after that lowers it again by 1.6, shortly
        // before FINISHED.
        life.at(1.1).label("END").to(hurdle, 0.5, {.y = rest}, backIn).at(1.62).label("FINISHED");
    }

    void createRunner() {
        // A jump must end where the next label starts. The first lands at 0.3 + 0.5 = 0.8, is
        // squashed and upright again by 1.0, and there the second starts. The third has a squash
        // of 0.4, so 1.7 + 0.4 + 0.2 gives 2.3, the time of label 100.
        static constexpr struct {
            const char* label;
            double start, peak, squash;
        } jumps[] = {{"25", 0.3, 24, 0.5}, {"50", 1.0, 38, 0.5}, {"75", 1.7, 64, 0.4}};

        const double ground = track().ground, stride = track().stride;
        double x = track().firstRest;
        // The pivot is at the feet, so a change of height squashes the runner towards the ground
        // and y is the height of the feet.
        const auto runner = scenery->effect("praxler", {x - 50, ground, 80, 134}, {0.5, 1});
        Timeline run = addSegments();
        run.label("0").to(runner, 0.3, {.x = x, .alpha = 1}, cubicOut);
        for (const auto& [label, start, peak, squash] : jumps) {
            run.at(start).label(label).to(runner, 0.1, {.height = 120});
            run.at(start + 0.1).to(runner, 0.2, {.x = x + stride / 2, .y = ground - peak, .height = 134});
            // This also moves x on to the next resting place, so the line above, which aims at the
            // middle of the stride, has to come first.
            run.at(start + 0.3).to(runner, 0.2, {.x = x += stride, .y = ground});
            run.at(start + squash).to(runner, 0.1, {.height = 120});
            run.at(start + squash + 0.1).to(runner, 0.1, {.height = 134});
        }
        run.at(2.3).label("100").to(runner, 0.3, {.x = x + 70, .alpha = 0}).then().label("END");
    }

    void playStep(int value, Timeline&) override {
        // The first jump is the one that leads to 50, so the lights stay dark at 25.
        if (value >= 50) groundLights_.play();
        if (value == 100) glowParticles_.play();
    }

    Timeline groundLights_{this}, glowParticles_{this};
};

struct PraxleEnterRoomPopupSkin final : LanePopupSkin {
    void createContent() override {
        DemoCard& card = addLanes(ALONG_THE_ROWS, LaneCard::FROM_THE_START, 1.2, addStrips);
        card.addFrame();
        const auto runners = card.add<Runners>(textureAtlas);
        // The position goes up by one per step and is looked up in a table of five, so more than
        // five entries in STEPS would throw.
        for (int position = 0; const double start : STEPS)
            runners->writeRun(demo.at(start), BLUE, position++, STEP_SECONDS);
        demo.at(WON).add(card.addBanner("bingo"));
        repeatDemo(6.82);
        addExplanation(4);
        addBurst();
    }
};

} // namespace

extern const RoomBeansFactory PraxleBeans = {
    .powerupMeter = beansOf<PowerUpPraxleAnimationSkin>,
    .ballDrawer = beansOf<PraxleBallDrawerSkin>,
    .enterRoomPopup = beansOf<PraxleEnterRoomPopupSkin>,
    .cardMediator = beansOf<PraxleCardContainerMediator>,
};

} // namespace bingo

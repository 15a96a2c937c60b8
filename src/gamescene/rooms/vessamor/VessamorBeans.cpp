#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

// The peaks: the charge takes a climber up to the flag, and balls bounce out of the clouds.

namespace bingo {

using namespace platform;

namespace {

/// A cloud's centre and size, and the x at which it is thickest and at which it is gone.
struct Cloud {
    Rect start;
    double middle, end, fadeOut;
};
using Clouds = std::array<Cloud, 4>;
constexpr Clouds phoneClouds = {{{{148, 196, 186, 88}, 194, 26, 0.4},
                                 {{96, 168, 264, 124}, 50, -36, 0.2},
                                 {{136, 88, 264, 124}, 184, 226, 0.4},
                                 {{162, 148, 188, 88}, 182, 276, 0.2}}};
constexpr Clouds tabletClouds = {{{{98, 125, 116, 56}, 128, 22, 0.4},
                                  {{66, 108, 160, 76}, 36, -16, 0.2},
                                  {{92, 58, 160, 76}, 122, 146, 0.4},
                                  {{108, 96, 116, 56}, 120, 180, 0.2}}};

struct VessamorBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        rocking = {{0.2, {.scale = 1.13, .rotation = -6}},
                   {0.1, {.scale = 0.88, .rotation = 20}},
                   {0.1, {.scale = 1, .rotation = -12}},
                   {0.1, {.rotation = 5}},
                   {0.1, {.rotation = -3.5}},
                   {0.1, {.rotation = 0}}};
        entry = rocking;
        entry[1].look.alpha = 1;
        positionsOffsetX = byLayout(248, 160);
        lateSlots = {0.75, 0.5, 0.25};
        dimming = 0.25;

        for (const Cloud& row : byLayout(phoneClouds, tabletClouds)) {
            const auto cloud = above->effect("appearance_cloud", row.start);
            effect.at(0).to(cloud, 0.2, {.x = row.middle, .alpha = 1});
            effect.at(0.2).to(cloud, row.fadeOut, {.x = row.end, .alpha = 0});
        }
    }
};

/// The picture in the window at one point of the climb.
struct Camp {
    Rect climber, mountains, flag;
    double litWidth;
};
/// The burst's two pictures: their places when it begins, when it is largest, and when it has faded.
struct Blast {
    Rect explosion[3], glow[3];
};
struct Ascent {
    Rect window;
    /// At rest, after each of the four steps, and after the way down.
    Camp camps[6];
    Blast blast;
};

// clang-format off
constexpr Ascent onPhone = {
    {23, 43, 344, 304},
    {{{16, 34, 104, 216}, {0, 0, 499, 288},      {352, 8, 40, 80},     0},
     {{64, 8, 104, 216},  {0, 0, 499, 288},      {352, 8, 40, 80},   124},
     {{112, 16, 92, 192}, {-44, 64, 444, 256},   {352, 8, 40, 80},   176},
     {{144, 4, 92, 192},  {-120, 112, 444, 256}, {272, 40, 40, 80},  210},
     {{120, 16, 90, 187}, {-320, 160, 555, 320}, {176, 88, 40, 80},  240},
     {{16, 34, 104, 216}, {0, 0, 499, 288},      {448, -72, 40, 80},   0}},
    {{{184, 144, 12, 12}, {-8, -32, 368, 392}, {-24, -40, 384, 408}},
     {{112, 80, 144, 144}, {-8, -40, 400, 400}, {8, -40, 400, 400}}},
}, onTablet = {
    {24, 48, 416, 312},
    {{{24, 126, 64, 128}, {0, 48, 416, 240},     {384, 0, 24, 48},     0},
     {{88, 92, 64, 128},  {0, 48, 416, 240},     {384, 0, 24, 48},   104},
     {{168, 48, 64, 128}, {0, 48, 416, 240},     {384, 0, 24, 48},   208},
     {{200, 40, 72, 144}, {-64, 88, 464, 264},   {352, 16, 40, 80},  280},
     {{192, 54, 80, 160}, {-184, 168, 488, 280}, {240, 72, 52, 104}, 336},
     {{24, 126, 64, 128}, {0, 48, 416, 240},     {384, 24, 24, 48},    0}},
    {{{200, 136, 12, 12}, {24, -40, 368, 392}, {12, -56, 392, 417}},
     {{136, 72, 144, 144}, {8, -40, 400, 400}, {8, -40, 400, 400}}},
};
// clang-format on

class PowerUpVessamorAnimationSkin final : public BasePowerUpAnimationSkin {
    void createElements() override {
        const auto& [opening, camps, blast] = ascent();
        scenery->picture("frame", {0, 0, design().x, design().y});
        const auto window = scenery->window(opening);
        window->picture("background_powerup", {0, 0, opening.width, byLayout(304.0, 313.0)});
        flag_ = window->add<FrameClip>(textureAtlas.frames("flag"), 30);
        flag_->setPlace(camps[0].flag);
        flag_->play();
        unlit_ = window->picture("mountain_off", camps[0].mountains);
        litStrip_ = window->window({0, 0, 0, opening.height});
        lit_ = litStrip_->picture("mountain_on", camps[0].mountains);
        climber_ = window->picture("climber", camps[0].climber);
        glow_ = window->effect("glow", blast.glow[0], Pivot::CORNER);
        explosion_ = window->effect("effect_mini_particles", blast.explosion[0], Pivot::CORNER);
    }

    /// A value between the steps lets the climber go on, so this is no scene.
    void playStep(int value, Timeline&) override {
        climbTo(value / 25, climb_.kill());
        climb_.play();
    }

    /// The burst, and then all the way down from the top.
    void playStepEnd(Timeline& scene) override {
        const auto flare = [&](const Scenery::Picture& picture, const Rect(&places)[3], double fade) {
            scene.at(0).set(picture, {.place = places[0], .alpha = 1});
            scene.to(picture, 0.4, {.place = places[1]}, linear);
            scene.at(0.4).to(picture, fade, {.place = places[2], .alpha = 0}, linear);
        };
        flare(explosion_, ascent().blast.explosion, 0.2);
        flare(glow_, ascent().blast.glow, 0.3);
        climbTo(5, scene.at(0.8));
    }

    /// Writes the way to a camp from the one before it.
    void climbTo(int camp, Timeline& way) {
        const Camp &from = ascent().camps[camp - 1], &to = ascent().camps[camp];
        const double seconds = camp <= 2 ? 0.4 : 0.5;
        way.fromTo(climber_, seconds, {.place = from.climber}, {.place = to.climber}, linear);
        way.fromTo({unlit_, lit_}, seconds, {.place = from.mountains}, {.place = to.mountains}, linear);
        way.fromTo(flag_, seconds, {.place = from.flag}, {.place = to.flag}, linear);
        way.number(&PowerUpVessamorAnimationSkin::light, seconds, from.litWidth, to.litWidth, linear);
    }

    void light(double width) { litStrip_->setClip(Rect{0, 0, width, ascent().window.height}); }
    const Ascent& ascent() const { return byLayout(onPhone, onTablet); }

    Scenery::Clip flag_;
    Scenery::Picture unlit_, lit_, climber_, glow_, explosion_;
    std::shared_ptr<Scenery> litStrip_;
    Timeline climb_{this};
};

} // namespace

extern const RoomBeansFactory VessamorBeans = {
    .powerupMeter = beansOf<PowerUpVessamorAnimationSkin>,
    .ballDrawer = beansOf<VessamorBallDrawerSkin>,
};

} // namespace bingo

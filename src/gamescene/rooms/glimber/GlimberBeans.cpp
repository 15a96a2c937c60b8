/*
 * Supplies a room's ball drawer and power-up meter. In the meter each dollar has a timeline of its
 * own, added for its quarter of the charge, while the burst and the three squares are shared
 * between playStep() and playStepEnd(). Those two must not run over each other, so the quarter's
 * effect lives in a member timeline that is killed before the shared pictures are used again.
 */
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

// The studio: the charge wins four dollars and three strikes take them back. The host's glove brings each
// ball.

namespace bingo {

using namespace platform;

namespace {

struct GlimberBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        entry = grow(0.1, 0.1, 0.1, 10.5, -10.7, quadIn);
        // These two lines overwrite keys that grow() has just made, so they must follow it and
        // need at least two keys.
        entry.front() = {0, {.scale = 1.2}};
        entry[1].at = 0.4;
        rocking = rock(0.15, 0.15, quadIn);
        positionsOffsetX = byLayout(248, 160);

        // As it comes, when it is there, as it throws, and afterwards.
        using Places = std::array<Rect, 4>;
        const auto [coming, there, throwing, after] =
            byLayout<Places>({{{67, 77, 105, 118}, {3, 5, 234, 262}, {53, 5, 246, 263}, {3, 5, 263, 262}}},
                             {{{12, 0, 160, 180}, {12, 0, 160, 180}, {50, 6, 156, 167}, {12, 0, 160, 180}}});
        const auto glove = below->effect("glove", coming, Pivot::CORNER);
        effect.to(glove, 0.3, {.place = there, .alpha = 1}, byLayout<Ease>(quadInOut, quadOut));
        // The throw starts at 0.4 on a phone and 0.3 on a tablet. Counted from these steps alone,
        // the glove is back by 0.65 or 0.55, and starts to fade 0.4 later.
        effect.at(byLayout(0.4, 0.3)).to(glove, 0.1, {.place = throwing, .rotation = 15}, quadIn);
        effect.then().to(glove, 0.15, {.place = after, .rotation = 0});
        effect.at(effect.length() + 0.4).to(glove, 0.2, {.alpha = 0});
    }
};

constexpr struct Scoreboard {
    Rect logo, frame;
    double dollarSize, dollarY;
    std::array<double, 4> dollars;
    /// The first of three, and the way to the next.
    Rect square;
    // On a phone the squares start at 132, 180 and 228.
    double squareStep;
} onPhone{{24, 32, 334, 68}, {16, 92, 352, 184}, 64, 142, {72, 152, 232, 312}, {132, 186, 24, 24}, 48},
    onTablet{{28, 0, 408, 84}, {24, 80, 418, 220}, 76, 138, {90, 186, 280, 372}, {160, 192, 28, 28}, 60};

class PowerUpGlimberAnimationSkin final : public BasePowerUpAnimationSkin {
    void createElements() override {
        scenery->picture("frame", board().frame);
        scenery->picture("glimberLogo", board().logo);
        for (int index = 0; const double x : board().dollars) addDollar(index++, x);
        for (Rect place = board().square; auto& square : squares_) {
            square = scenery->effect("redsquare", place, Pivot::CORNER);
            place.x += board().squareStep;
        }
        explosion_ = scenery->effect("effect_mini_particles", {});
        glow_ = scenery->effect("glow", {});
    }

    /// It stays until the strikes have come. Then the dollars go out, the last one first.
    void addDollar(int index, double x) {
        const double size = board().dollarSize;
        const auto dollar = scenery->effect("dollar", {x, board().dollarY, size, size});
        Timeline life = addItem(25 * (index + 1));
        life.at(0.13).set(dollar, {.size = 1.2 * size, .alpha = 1}).to(dollar, 0.13, {.size = 0.9 * size});
        life.then().to(dollar, 0.13, {.size = size}).then().label("END");
        // The entry ends at 0.39, so dollar 0 goes out at 0.39 + 1.61 = 2.0 and dollar 3 at 1.7.
        // Measured from "END", that is 1.31 for dollar 3, just after the 1.21 at which
        // playStepEnd() clears its last square.
        life.at(life.length() + 1.61 - 0.1 * index).set(dollar, {.alpha = 0}).label("FINISHED");
    }

    /// A burst on the new dollar, and a chase of the three squares.
    void playStep(int value, Timeline&) override {
        const double size = board().dollarSize;
        const double x = board().dollars[static_cast<std::size_t>(value / 25 - 1)];
        placeBurst(step_.kill(), {x, board().dollarY}, size / 3, 2 * size);
        step_.to(explosion_, 0.3, {.size = 1.5 * size, .alpha = 1});
        step_.at(0.1).to(glow_, 0.2, {.alpha = 1});
        step_.at(0.3).to(explosion_, 0.2, {.size = 1.7 * size, .alpha = 0}, linear);
        step_.to(glow_, 0.1, {.alpha = 0}, linear);

        // Each square is lit for 0.2 and the next follows after 0.1, so neighbours overlap. The
        // chase ends at 0.41, before all three flash at 0.51.
        for (double start = 0.01; const auto& square : squares_) {
            step_.at(start).set(square, {.alpha = 1}).at(start + 0.2).set(square, {.alpha = 0});
            start += 0.1;
        }
        step_.at(0.51).set(squares_, {.alpha = 1}).at(0.61).set(squares_, {.alpha = 0}).play();
    }

    /// Three strikes and a flare over them. The dollars go out by themselves.
    void playStepEnd(Timeline& scene) override {
        // step_ drives the same squares, explosion and glow as this scene, and would go on
        // changing them.
        step_.kill();
        // The squares are placed by their corner, hence the half width: on a phone 180 + 12 = 192.
        const Point middle{squares_[1]->x() + board().square.width / 2, board().square.y};
        const double side = textureAtlas["glow"].width();
        // The last dollar's x doubles as the glow's size here: 312 on a phone, 372 on a tablet.
        placeBurst(scene, middle, board().dollarSize / 4, board().dollars.back());
        scene.at(0.13).set(squares_, {.alpha = 1});
        scene.at(0.5).to(explosion_, 0.4, {.size = side, .alpha = 1}).to(glow_, 0.4, {.alpha = 1});
        scene.at(0.8).to(explosion_, 0.3, {.size = 1.2 * side, .alpha = 0}).to(glow_, 0.3, {.alpha = 0});
        for (std::size_t i = 0; i < squares_.size(); ++i)
            scene.at(1.21 - 0.1 * i).set(squares_[i], {.alpha = 0});
    }

    // Hides both pictures before moving them, so that a new burst starts unseen at its own place
    // and size.
    void placeBurst(Timeline& timeline, Point centre, double explosion, double glow) {
        timeline.set({explosion_, glow_}, {.x = centre.x, .y = centre.y, .alpha = 0});
        timeline.set(explosion_, {.size = explosion}).set(glow_, {.size = glow});
    }

    const Scoreboard& board() const { return byLayout(onPhone, onTablet); }

    std::array<Scenery::Picture, 3> squares_;
    Scenery::Picture explosion_, glow_;
    Timeline step_{this};
};

} // namespace

extern const RoomBeansFactory GlimberBeans = {
    .powerupMeter = beansOf<PowerUpGlimberAnimationSkin>,
    .ballDrawer = beansOf<GlimberBallDrawerSkin>,
};

} // namespace bingo

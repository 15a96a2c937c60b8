#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

// The casino: the charge turns four playing cards face up, and each new ball is polished until it twinkles.

namespace bingo {

using namespace platform;

namespace {

struct DravelBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        entry = grow(0.3, 0.15, 0.15, 10.5, -10.7);
        rocking = rock(0.15, 0.15);
        slide = {0.2, {}, cubicIn};

        const auto frameShine = above->clip("ball_reflet", firstSlot());
        effect.at(0.5).add(shine(frameShine, secondsOf(*frameShine) + 0.05, linear));

        const auto turning = above->effect("fx_reflet", firstSlot());
        effect.at(0.3).fromTo(turning, 0.3, {.rotation = 90}, {.rotation = 0, .alpha = 1}, linear);
        effect.at(0.6).to(turning, 0.2, {.rotation = -90}, linear);
        effect.at(0.8).to(turning, 0.15, {.rotation = -180, .alpha = 0}, linear);

        const auto star = above->effect("fx_etoile", byLayout<Rect>({191, 59, 20, 20}, {145, 38, 20, 20}));
        effect.at(0.6).set(star, {.size = byLayout(40, 20), .rotation = -90});
        effect.to(star, 0.2, {.size = byLayout(60.0, 29.6), .rotation = -180, .alpha = 1});
        effect.at(0.8).to(star, 0.2, {.size = byLayout(80, 40), .rotation = 90});
        effect.at(1.0).to(star, 0.2, {.rotation = 0, .alpha = 0});
    }
};

/// The centre and the turn of each back in the fan, and where the face's left edge stands.
constexpr struct Seat {
    Point centre;
    double rotation, column;
} seats[] = {{{72, 186}, 14, 16}, {{144, 198}, 6, 98}, {{218, 198}, -6, 180}, {{290, 186}, -14, 262}};

class PowerUpDravelAnimationSkin final : public BasePowerUpAnimationSkin {
    /// Its red back, its face, and the white that lies over the face for a moment.
    struct PlayingCard {
        Scenery::Picture red, face, overlay;
        /// Fades the back out, and then the face in.
        Timeline turnOver;
    };

    void createElements() override {
        const Rect panel = byLayout<Rect>({0, 0, 360, 296}, {0, 0, 412, 312});
        scenery->picture("minigame_background", panel);
        const auto title = scenery->clip(
            "reflet_titre", byLayout<Rect>({88, 36, 184, 92}, {108, 36, 200, 100}), Pivot::CORNER);
        titleShine_.at(0.3).add(shine(title, secondsOf(*title) + 0.05, linear));

        const auto table = scenery->group(byLayout<Point>({0, 0}, {26, 18}));
        const auto backs = table->group(), fronts = table->group(), explosions = table->group();
        for (const Seat& seat : seats) deal(seat, *backs, *fronts, *explosions);

        const auto [x, y] = panel.center();
        explosion_ = scenery->effect("explosion", {x, y, 10, 10});
        glow_ = scenery->effect("glow", {x, y, 114, 114});
    }

    void deal(const Seat& seat, Scenery& backs, Scenery& fronts, Scenery& explosions) {
        const auto back = backs.group(seat.centre);
        back->setRotation(seat.rotation);
        const auto red = back->picture("red_card", {0, 0, 76, 100}, Pivot::CENTRE);
        const auto white = back->effect("white_card", {0, 0, 76, 100});
        Timeline fadeOut(this);
        fadeOut.to(white, 0.2, {.alpha = 1}).then().to({red, white}, 0.2, {.alpha = 0});

        const Rect flat{seat.column, 176, 84, 58};
        const auto face = fronts.effect("card_" + std::to_string(cards_.size() + 1), flat, Pivot::CORNER);
        const auto overlay = fronts.effect("big_white_card", flat, Pivot::CORNER);
        Timeline fadeIn(this);
        fadeIn.set({face, overlay}, {.place = flat}).fromTo(face, 0.15, {.alpha = 0}, {.alpha = 1});
        fadeIn.to({face, overlay}, 0.15, {.y = 92, .height = 116});
        fadeIn.then().to({face, overlay}, 0.15, {.y = 140}, cubicIn);
        fadeIn.then().to({face, overlay}, 0.12, {.y = 134}, cubicIn);

        const auto sparks = explosions.effect("explosion", {seat.centre.x + 2, seat.centre.y - 4, 80, 86});
        fadeIn.at(0).set(sparks, {.alpha = 1}).to(sparks, 0.15, {.size = {160, 172}});
        fadeIn.at(0.15).to(sparks, 0.15, {.size = {200, 216}, .alpha = 0});

        fadeOut.at(0.3).call([fadeIn]() mutable { fadeIn.play(); });
        cards_.push_back({red, face, overlay, fadeOut});
    }

    /// Any value turns a card, but only that of its step.
    void onCharge(int value) override {
        cards_[static_cast<std::size_t>(std::clamp(value / 25 - 1, 0, 3))].turnOver.play();
        titleShine_.play();
    }

    /// All four bounce, vanish from the right and lie face down from the left.
    void playStepEnd(Timeline& scene) override {
        for (double turn = 0; const PlayingCard& card : cards_) {
            const Targets front{card.face, card.overlay};
            scene.at(turn).to(front, 0.15, {.y = 92, .height = 116}).to(card.overlay, 0.15, {.alpha = 1});
            scene.at(turn + 0.15).to(front, 0.15, {.y = 140}, cubicIn);
            scene.to(card.overlay, 0.15, {.alpha = 0}, cubicIn);
            scene.at(turn + 0.3).to(front, 0.15, {.y = 134});
            scene.at(1.6 - turn).to(front, 0.15, {.y = 190, .height = 58, .alpha = 0});
            scene.at(1.5 + turn).to(card.red, 0.2, {.alpha = 1});
            turn += 0.1;
        }
        scene.at(0.5).add(burst(explosion_, glow_, SLOW_BURST));
    }

    std::vector<PlayingCard> cards_;
    Scenery::Picture explosion_, glow_;
    Timeline titleShine_{this};
};

} // namespace

extern const RoomBeansFactory DravelBeans = {
    .powerupMeter = beansOf<PowerUpDravelAnimationSkin>,
    .ballDrawer = beansOf<DravelBallDrawerSkin>,
};

} // namespace bingo

#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

// The manor: the charge furnishes a house, and balls come in a whirl of leaves.

namespace bingo {

using namespace platform;

namespace {

struct CrovaneBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        const Rect small = byLayout<Rect>({112, 142, 80, 80}, {96, 90, 58, 58});
        const auto leaves = above->effect("explosion_feuille", small);
        effect.at(0.2).set(leaves, {.alpha = 1}).to(leaves, 0.3, {.size = byLayout(304, 220)}, linear);
        effect.at(0.5).to(leaves, 0.2, {.size = byLayout(360, 260), .alpha = 0}, linear);
    }
};

/// A piece of furniture: its centre and size on a phone and on a tablet, and the size of its glow.
struct HouseItem {
    int percentageValue;
    std::string_view picture;
    Rect onPhone, onTablet;
    Point glowOnPhone, glowOnTablet;
};
constexpr HouseItem furniture[] = {
    {100, "tv", {116, 122, 128, 148}, {126, 144, 142, 164}, {136, 154}, {152, 172}},
    {75, "baignoire", {250, 122, 126, 134}, {276, 150, 140, 148}, {134, 144}, {148, 160}},
    {50, "four", {272, 228, 112, 98}, {296, 258, 124, 108}, {118, 108}, {132, 118}},
    {25, "fauteuil", {86, 228, 122, 98}, {86, 254, 136, 108}, {134, 108}, {148, 120}},
};

/// A house in which each step furnishes one more room. At the full charge the furniture glows in turn.
class PowerUpCrovaneAnimationSkin final : public BasePowerUpAnimationSkin {
    void createElements() override {
        scenery->setPosition(byLayout(12, 24), byLayout(12, 1));
        scenery->picture("minigame_background", byLayout<Rect>({-12, 0, 384, 312}, {-24, 0, 464, 364}));
        const Rect title = byLayout<Rect>({50, 2, 260, 60}, {58, 6, 300, 70});
        scenery->picture("titre", title);
        const auto titleGlow = scenery->effect("glow_titre", title, Pivot::CORNER);
        Timeline blinks = addSegments();
        blinks.label("0").add(blink(titleGlow, 1));
        blinks.then().label("25").add(blink(titleGlow, 2));
        blinks.then().label("50").add(blink(titleGlow, 3));
        blinks.then().label("75").add(blink(titleGlow, 3));
        blinks.then().label("100");

        for (const HouseItem& item : furniture) createHouseItem(item);

        const auto particles =
            scenery->effect("explosion", byLayout<Rect>({181, 141, 10, 10}, {209, 163, 10, 10}));
        const auto glow = scenery->effect("glow", byLayout<Rect>({181, 148, 100, 100}, {207, 167, 100, 100}));
        centralBurst_.add(burst(particles, glow));
    }

    void createHouseItem(const HouseItem& row) {
        const Rect box = byLayout(row.onPhone, row.onTablet);
        const Point halo = byLayout(row.glowOnPhone, row.glowOnTablet);
        const auto share = [&](double across, double down) {
            return Aims(box.width * across, box.height * down);
        };
        const double small = byLayout(16, 32);
        const int index = row.percentageValue / 25 - 1;

        const auto room = scenery->group({box.x, box.y});
        const auto item = room->effect(row.picture, {0, 0, box.width / 5, box.height / 5});
        const auto itemGlow = room->effect(std::string(row.picture) + "_glow", {0, 0, halo.x, halo.y});
        const auto smoke = room->clip("smoke_explosion", {0, 0, 168, 168});
        const auto circle = room->effect("cercle", {0, 0, small, small});
        const auto particles = room->effect("explosion", {0, 0, 28, 30});
        const auto star = room->effect("etoile", {0, 0, 10, 10});
        const auto glow = room->effect("glow", {0, 0, small, small});

        Timeline life = addItem(row.percentageValue, 0.2 * (3 - index));
        life.add(shine(smoke, 0.3));
        life.to(particles, 0.5, {.size = {112, 120}, .alpha = 1}, elasticInOut);
        life.to(item, 0.2, {.size = share(1, 1), .alpha = 1}, elasticInOut);
        life.at(0.2).to(item, 0.2, {.size = share(1.25, 0.75)}, backOut);
        life.at(0.3).to(particles, 0.2, {.alpha = 0});
        life.at(0.4).to(item, 0.2, {.size = share(1, 1)}).add(blink(itemGlow));

        life.at(0.8).label("END").to(item, 0.2, {.size = share(0.24, 0.24)}, backInOut);
        life.at(0.9).to(glow, 0.1, {.size = 3 * small, .alpha = 1});
        life.at(1.0).set(glow, {.alpha = 0}).to(item, 0.2, {.size = 0, .alpha = 0});
        life.to(circle, 0.1, {.size = byLayout(48, 64), .alpha = 1});
        life.at(1.1).set(circle, {.alpha = 0}).to(star, 0.3, {.size = 52, .rotation = 90, .alpha = 1});
        life.at(1.4).set(star, {.alpha = 0});
        life.at(1.62).label("FINISHED");

        glowsInTurn_.at(0.8 + 0.2 * index).add(blink(itemGlow));
    }

    void playStep(int value, Timeline&) override {
        if (value < 100) return;
        centralBurst_.play();
        glowsInTurn_.play();
    }
    void onSameValue() override { centralBurst_.play(); }

    Timeline centralBurst_{this}, glowsInTurn_{this};
};

} // namespace

extern const RoomBeansFactory CrovaneBeans = {
    .powerupMeter = beansOf<PowerUpCrovaneAnimationSkin>,
    .ballDrawer = beansOf<CrovaneBallDrawerSkin>,
};

} // namespace bingo

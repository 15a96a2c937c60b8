/*
 * Supplies the room's ball drawer, charge meter, entry popup and card mediator. In the meter each
 * of the four digits has a timeline registered under its charge value, which flashes the digit and
 * brings up the clapping hands on its square. The title and the clock's needle share a second
 * timeline, cut into stretches by labels. A third, fullCharge_, is filled piece by piece while the
 * elements are created, by createElements and by each digit, and is played at 100.
 */
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"
#include "src/gamescene/rooms/quazzle/QuazzleCard.h"
#include "src/gamescene/rooms/quazzle/QuazzleEnterRoomPopup.h"

// The quiz: a bingo lights the shape that won it. The charge earns four rounds of applause against the clock.

namespace bingo {

using namespace platform;

namespace {

/// A new ball comes in a puff of smoke.
struct QuazzleBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        const Rect smoke = byLayout<Rect>({112, 142, 300, 250}, {100, 83, 200, 166});
        // The clip goes into the layer above the ball, so the smoke hides its arrival.
        effect.add(shine(above->clip("ball_effect", smoke), 0.3));
    }
};

/// The centre and size of a digit, and the centre of its square.
struct HouseItem {
    Rect digit;
    Point square;
};
using HouseItems = std::array<HouseItem, 4>;
// The squares alternate between low and high: on a phone their centres are at 220, 114, 220 and
// 114.
constexpr HouseItems onPhone = {{{{86, 167, 29, 38}, {90, 220}},
                                 {{146, 166, 32, 38}, {147, 114}},
                                 {{203, 166, 30, 40}, {205, 220}},
                                 {{261, 168, 34, 40}, {263, 114}}}};
constexpr HouseItems onTablet = {{{{100, 192, 34, 44}, {102, 254}},
                                  {{168, 190, 36, 44}, {168, 129}},
                                  {{234, 190, 34, 46}, {233, 254}},
                                  {{300, 192, 40, 47}, {300, 129}}}};

class PowerUpQuazzleAnimationSkin final : public BasePowerUpAnimationSkin {
    void createElements() override {
        scenery->setPosition(byLayout(12, 24), byLayout(12, -12));
        scenery->picture("backgroundMinigame", byLayout<Rect>({0, 0, 384, 312}, {0, 0, 438, 360}));
        // The pivot at the middle of the lower edge makes the needle turn about its foot, like the
        // hand of a clock.
        const auto needle = scenery->picture("quazzle_needle",
                                             byLayout<Rect>({352, 108, 4, 17}, {404, 122, 4, 20}), {0.5, 1});
        for (int index = 0; const HouseItem& item : byLayout(onPhone, onTablet))
            createHouseItem(index++, item);

        const auto particles =
            scenery->effect("explosion", byLayout<Rect>({181, 141, 1, 1}, {204, 158, 1, 1}));
        // The burst starts at 1 by 1, the size at which the picture was created, so there is no
        // jump when it begins.
        fullCharge_.at(0).add(
            burst(particles, nullptr,
                  {.start = {1, 1}, .grown = {253, 271}, .swollen = {270, 290}, .fadeAt = 0.3, .fade = 0.2}));
        animateTitle(scenery->effect("quazzle_glow", byLayout<Rect>({26, 4, 325, 87}, {28, 4, 374, 100}),
                                     Pivot::CORNER),
                     needle);
    }

    void animateTitle(const Scenery::Picture& glow, const Scenery::Picture& needle) {
        Timeline title = addSegments();
        const auto spin = [&](double start, int turns) {
            // A turn takes 0.2 seconds and starts from 0 again, so the needle makes full circles
            // and ends upright, whatever the number of turns.
            for (int turn = 0; turn < turns; ++turn)
                title.at(start + 0.2 * turn).fromTo(needle, 0.2, {.rotation = 0}, {.rotation = 360});
        };
        title.at(0).label("0").at(1.2).label("25").at(2.4).label("50").at(3.5).label("75");
        title.at(6.51).label("100").at(7.32).label("END");
        // The first three starts open the stretches of the same times. The other four all fall
        // into the stretch from 75 to 100, which is by far the longest.
        for (const double start : {0.0, 1.2, 2.4, 3.5, 4.2, 5.0, 5.8})
            title.at(start).add(blink(glow)).at(start + 0.4).add(blink(glow, 1, 0.2, 0.1));
        for (const double start : {0.0, 1.2, 2.4}) spin(start, 3);
        // Nine turns last from 3.5 to 5.3, within the stretch that ends at 6.51.
        spin(3.5, 9);
        // Starts just past label 100, so these turns belong to the closing stretch, and 6.52 + 4 *
        // 0.2 = 7.32 brings them to their end exactly at END.
        spin(6.52, 4);
    }

    void createHouseItem(int index, const HouseItem& row) {
        const std::string digit = "nbr_" + std::to_string(index + 1);
        // The black digit stays in place underneath, so it is what remains when the red one goes
        // out.
        scenery->picture(digit + "_black", row.digit, Pivot::CENTRE);
        const auto red = scenery->effect(digit + "_red", row.digit);
        const auto seat = scenery->group(row.square);
        const double hands = byLayout(36, 46);
        const auto square = seat->effect("quazzle_square", byLayout<Rect>({0, 0, 54, 52}, {0, 0, 64, 60}));
        const auto clap = seat->effect("quazzle_clap", {});
        const auto white = seat->effect("quazzle_white", {0, 0, hands, hands});
        const auto particles = seat->effect("explosion", {0, 0, 28, 30});

        // The index counts from 0, the charge from 25: index 0 answers to 25 and index 3 to 100.
        Timeline life = addItem(25 * (index + 1));
        life.to(particles, 0.4, {.size = {106, 114}, .alpha = 1}, elasticInOut);
        life.to(clap, 0.4, {.size = hands, .alpha = 1}, elasticInOut).to(square, 0.3, {.alpha = 1});
        life.at(0.2).to(particles, 0.2, {.alpha = 0});
        // Five flashes of 0.2 seconds follow each other without a gap. The last ends at full
        // alpha, so the digit stays red from 1.0 until it is put out after END.
        for (int time = 0; time < 5; ++time) life.at(0.2 * time).fromTo(red, 0.2, {.alpha = 0}, {.alpha = 1});
        life.at(3.2).label("END");
        // The later the digit, the sooner it goes out: index 3 at 3.25, index 0 at 3.4. The row
        // therefore clears from right to left.
        life.at(3.2 + 0.05 * (4 - index)).set({clap, square, red}, {.alpha = 0}).label("FINISHED");

        // Four waves from the first square to the last.
        for (const double wave : {0.4, 1.0, 1.7, 2.4}) {
            // A square turns white for a moment, 0.1 later than its neighbour: the first wave
            // reaches index 0 at 0.4 and index 3 at 0.7. The last flash is over at 2.4 + 0.3 + 0.3
            // = 3.0, before the hands go at 3.25 or later.
            fullCharge_.at(wave + 0.1 * index).to(white, 0.1, {.alpha = 1});
            fullCharge_.at(wave + 0.1 * index + 0.2).to(white, 0.1, {.alpha = 0});
        }
    }

    void playStep(int value, Timeline&) override {
        // The lower values need nothing here, since their motion lies in the digits' and the
        // title's own timelines.
        if (value == 100) fullCharge_.play();
    }

    Timeline fullCharge_{this};
};

} // namespace

extern const RoomBeansFactory QuazzleBeans = {
    .powerupMeter = beansOf<PowerUpQuazzleAnimationSkin>,
    .ballDrawer = beansOf<QuazzleBallDrawerSkin>,
    .enterRoomPopup = beansOf<QuazzleEnterRoomPopupSkin>,
    .cardMediator = beansOf<QuazzleCardContainerMediator>,
};

} // namespace bingo

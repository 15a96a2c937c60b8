/*
 * Draws a meter with four lanes, the cheese that comes with a new ball and the demo for entering
 * the room. Each lane has its own timeline, written when the meter is made, with a label at the
 * moment when the lane is full. A charge sends the lanes below its value to that label, and a full
 * charge also plays the burst. The demo writes the train's arrival and one rat's run into a single
 * repeating timeline.
 */
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"
#include "src/gamescene/rooms/wintrel/WintrelCard.h"

// The station: rats race down the columns, the charge colours four long ones, and balls come with cheese.

namespace bingo {

using namespace platform;

namespace {

struct WintrelBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        const auto cheese = above->effect("cheese_grp", byLayout<Rect>({112, 142, 80, 80}, {96, 90, 58, 58}));
        // On a phone the cheese grows from 80 to 304 by 0.5, then to 360 while it fades, and is
        // gone at 0.7.
        effect.at(0.2).set(cheese, {.alpha = 1}).to(cheese, 0.3, {.size = byLayout(304, 220)}, linear);
        effect.at(0.5).to(cheese, 0.2, {.size = byLayout(360, 260), .alpha = 0}, linear);
    }
};

/// The meter's board, its first lane, and the way of a lane's halo.
constexpr struct Board {
    Rect background, firstLane;
    struct {
        double x, width;
    } haloStart, haloWide;
    double haloEnd;
} onPhone{{12, 4, 360, 280}, {18, 62, 288, 50}, {12, 24}, {54, 90}, 252},
    onTablet{{26, 0, 412, 320}, {20, 68, 336, 53}, {14, 28}, {62, 104}, 290};

class PowerUpWintrelAnimationSkin final : public BasePowerUpAnimationSkin {
    // Pairs a lane's timeline with the charge that fills it, so that onCharge can tell which lanes
    // are passed.
    struct RatLine {
        int percentageValue;
        Timeline timeline;
    };

    const Board& board() const { return byLayout(onPhone, onTablet); }

    void createElements() override {
        const auto [x, y, width, height] = board().background;
        // The scenery moves to the board's corner, so the lanes, the halos and the middle are
        // measured from there.
        scenery->setPosition(x, y);
        scenery->picture("minigame_background", {0, 0, width, height});
        // A group made before the coloured pieces keeps the grey rats beneath them, although one
        // loop creates both.
        const auto greyLanes = scenery->group();
        Rect lane = board().firstLane;
        // On a phone the lanes lie at y 62, 112, 162 and 212, for the values 25, 50, 75 and 100.
        for (int value = 25; const std::string colour : {"blue", "yellow", "pink", "green"}) {
            greyLanes->picture("Rat_Grey", lane);
            createRatLine(colour, value, lane);
            lane.y += lane.height;
            value += 25;
        }
        const Rect middle{width / 2, height / 2};
        const auto particles = scenery->effect("explosion", middle), glow = scenery->effect("glow", middle);
        burst_.at(0.6).add(burst(particles, glow, byLayout(Burst{}, Burst{}.large())));
    }

    void createRatLine(const std::string& colour, int value, const Rect& lane) {
        // The second argument is 0.3 for the first lane, then 0.2, 0.1 and 0. The 250.0 keeps the
        // fraction, which a division of integers would drop.
        Timeline line = addItem(value, (100 - value) / 250.0);
        lines_.push_back({value, line});
        const double width = lane.width / 6;
        // A lane is cut into six pieces, each 48 wide on a phone. They light up from the left at
        // 0.1, 0.2 and so on to 0.6, and go out from the right, the sixth at 0.72 and the first at
        // 0.82.
        for (int i = 0; i < 6; ++i) {
            const auto step =
                scenery->effect(colour + "_0" + std::to_string(i + 1),
                                {lane.x + i * width, lane.y, width, lane.height}, Pivot::CORNER);
            line.at(0.1 + 0.1 * i)
                .to(step, 0.01, {.alpha = 1})
                .at(0.82 - 0.02 * i)
                .to(step, 0.01, {.alpha = 0});
        }
        // At END all six pieces are lit, the halo has just faded and no piece has begun to go out,
        // so a lane stopped there looks full. At FINISHED the last piece is dark.
        line.at(0.7).label("END").at(0.83).label("FINISHED");

        // The centre of the first piece, {42, 87} in the first lane on a phone.
        const Point first{lane.x + width / 2, lane.center().y};
        const auto ring = scenery->effect("wintrel_FX_Cercle", {first.x, first.y, 16, 16});
        const auto particles = scenery->effect("explosion", {first.x, first.y, 46, 50});
        line.at(0).to({ring, particles}, 0.001, {.alpha = 1});
        line.to(ring, 0.2, {.size = 80}, cubicOut).to(particles, 0.2, {.size = {116, 124}}, cubicOut);
        line.at(0.2).to(ring, 0.1, {.size = 100, .alpha = 0}, linear);
        line.at(0.3).to(particles, 0.1, {.alpha = 0}, linear);

        const auto start = board().haloStart, wide = board().haloWide;
        const auto halo =
            scenery->effect("fx_halo", {start.x, lane.y, start.width, lane.height}, Pivot::CORNER);
        // On a phone the halo widens from 24 to 90 as it moves in, then runs along the lane to x
        // 252 and fades there.
        line.at(0).to(halo, 0.25, {.x = wide.x, .width = wide.width, .alpha = 1}, linear);
        line.at(0.2)
            .to(halo, 0.4, {.x = board().haloEnd}, linear)
            .at(0.6)
            .to(halo, 0.1, {.alpha = 0}, linear);
    }

    /// A lane that is passed is full at once, even one that still fills.
    void onCharge(int value) override {
        // The test is strict: at 50 the lane of 25 jumps to END, while the lane of 50 is left to
        // play its own filling.
        for (RatLine& line : lines_)
            if (value > line.percentageValue) line.timeline.stop("END");
        if (value == 100) burst_.play();
    }
    void onSameValue() override { burst_.play(); }

    std::vector<RatLine> lines_;
    Timeline burst_{this};
};

struct WintrelEnterRoomPopupSkin final : LanePopupSkin {
    void createContent() override {
        DemoCard& card = addLanes(DOWN_THE_COLUMNS, LaneCard::FROM_THE_GOAL, 1, addHatch);
        demo.at(WON).add(card.addBanner("bingo"));
        card.addFrame();
        const auto train = card.add<Train>(textureAtlas);
        // The rats start at 0.3, 0.5, 0.7, 0.9 and 1.1 and stretch to 1.8 times their height of
        // 136, about 245. The run below gives no length, so the blue rat keeps this one.
        train->writeArrival(demo, 0.3, 0.2, 1.8 * 136);
        // Each start sends the rat one place further. The train knows five places and checks the
        // index, so a sixth start would throw.
        for (int position = 0; const double start : STEPS)
            train->writeRun(demo.at(start), BLUE, position++, STEP_SECONDS);
        repeatDemo(4.82);
        addExplanation(5);
        addBurst();
    }
};

} // namespace

extern const RoomBeansFactory WintrelBeans = {
    .powerupMeter = beansOf<PowerUpWintrelAnimationSkin>,
    .ballDrawer = beansOf<WintrelBallDrawerSkin>,
    .enterRoomPopup = beansOf<WintrelEnterRoomPopupSkin>,
    .cardMediator = beansOf<WintrelCardContainerMediator>,
};

} // namespace bingo

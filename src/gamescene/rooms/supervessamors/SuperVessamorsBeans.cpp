/*
 * Supplies the sounds, ball drawer and entry popup of a room where daubs break ice, and joins them
 * in the factory with the background, the power-up meter and the card mediator defined elsewhere.
 * The popup takes the climber, his stopping places and his track from SuperVessamorsCard and the
 * ice from Ice, so it follows changes to the real card. Its demo is one timeline to which both
 * createContent and drawCell write, with BREAKS setting the pace for the two.
 */
#include "src/app/common/assets/AssetEnum.h"
#include "src/gamescene/rooms/GameSceneSoundCtrl.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/background/SnowBackgroundSkin.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/supervessamors/PowerUpSuperVessamorsAnimationSkin.h"
#include "src/gamescene/rooms/supervessamors/SuperVessamorsCard.h"

// The summit: daubs break ice, a climber goes up each card, and it snows.

namespace bingo {

using namespace platform;

namespace {

/// A new ball comes in smoke and a flurry of snow.
class SuperVessamorsBallDrawerSkin final : public BaseBallDrawerSkin {
    void createElements() override {
        rocking = rock(0.15, 0.15);
        // All effects share the slot's position and differ only in size.
        const auto sized = [slot = firstSlot()](Point size) { return Rect{slot.x, slot.y, size.x, size.y}; };
        snowflakes_ = below->effect("snowflakes", sized({220, 220}));
        burst_ = below->effect("burst", sized({220, 220}));
        const auto smoke = below->clip("explosion", sized(byLayout<Point>({300, 250}, {200, 166})));
        // flurry is called anew whenever the effect reaches this point, and plays on a timeline of
        // its own beside the smoke.
        effect.call(&SuperVessamorsBallDrawerSkin::flurry).at(0.1).add(shine(smoke, 0.3));
    }

    /// On a tablet it begins as large as the last one ended.
    void flurry() {
        Timeline flurry(this);
        if (screenModel->isPhone()) flurry.set(burst_, {.size = 60}).set(snowflakes_, {.size = 40});
        flurry.at(0.1).set({burst_, snowflakes_}, {.alpha = 1});
        flurry.to(burst_, 0.1, {.size = byLayout(240, 220)}, linear);
        flurry.to(snowflakes_, 0.3, {.size = byLayout(300, 220)}, linear);
        // Each picture's second growth starts just as its first ends, the burst at 0.2 and the
        // snowflakes at 0.4, so no two tweens work on the same size at once. Both are gone at 0.5.
        flurry.at(0.2).to(burst_, 0.3, {.size = byLayout(300, 260), .alpha = 0}, linear);
        flurry.at(0.4).to(snowflakes_, 0.1, {.size = byLayout(360, 260), .alpha = 0}, linear).play();
    }

    Scenery::Picture snowflakes_, burst_;
};

/// On its card the ice breaks, and the climber goes up.
class SuperVessamorsEnterRoomPopupSkin final : public BaseEnterRoomPopupSkin {
    /// When each cell of the climber's way breaks.
    static constexpr std::array BREAKS{0.6, 1.3, 1.7, 2.4, 3.4};
    // None of these cells is on the climber's way, so the demo never breaks the ice under a
    // reward.
    static constexpr std::pair<std::string_view, CellPlace> REWARDS[] = {
        {"blank_coin", {0, 0}}, {"lock_blank", {3, 0}}, {"blank_key", {1, 2}},
        {"blank_coin", {0, 3}}, {"lock_blank", {3, 3}}, {"blank_key", {1, 4}},
    };

    void createContent() override {
        addExplanation(3);
        DemoCard& card = addDemoCard(0.65, {64, 150});
        card.addGrid();
        // Added before the cells, so that their ice hides the climber until it breaks.
        const auto climber = card.addPart(SuperVessamorsCard::CLIMBER);
        card.addCells([this](DemoCell& cell) { drawCell(cell); });
        card.addFrame();
        addBurst();

        // He is made visible 0.4 seconds after the first cell starts to break, at 1.0, when its
        // block has already gone.
        demo.at(BREAKS.front() + 0.4).set(climber, {.alpha = 1});
        // The spots and BREAKS run in step, one entry for each column. The last move starts at 3.8
        // and ends at 4.1, which leaves half a second before the repeat.
        for (std::size_t i = 0; const auto& [x, y] : SuperVessamorsCard::SPOTS)
            demo.at(BREAKS[i++] + 0.4).to(climber, 0.3, {.x = x, .y = y}, cubicOut);
        repeatDemo(4.6);
    }

    void drawCell(DemoCell& cell) {
        const bool isOnTrack = SuperVessamorsCard::isOnTrack(cell.place);
        // The ice is drawn first, so the reward and the number lie on top of it.
        const Ice ice(cell, isOnTrack);
        for (const auto& [picture, place] : REWARDS)
            if (place == cell.place) cell.picture(picture, {96, 84, 160, 160}, Pivot::CENTRE);
        const auto mark =
            cell.place == FREE_CELL ? cell.picture("daub_kuvo", WHOLE_CELL) : cell.addNumber("number_", 108);
        // The way has one cell in each column, so the column alone picks the time: the free cell,
        // in column 2, starts to break at 1.7.
        if (isOnTrack)
            demo.at(BREAKS.at(static_cast<std::size_t>(cell.place.column))).add(daubAnimation(ice, *mark));
    }

    static Timeline daubAnimation(const Ice& ice, DisplayObject& mark) {
        Timeline daub;
        // The cracks show by 0.2 and give way to the shards, which fall until 0.5.
        daub.at(0.1).to(ice.breaking, 0.1, {.alpha = 1});
        ice.writeFall(daub.at(0.2).set(ice.breaking, {.alpha = 0}).set(ice.shards, {.alpha = 1}), 0.3,
                      circIn);
        // The block and the mark vanish at 0.25, once the shards are in view, and the shards fade
        // over the last 0.07 seconds of their fall.
        return daub.at(0.25).set({ice.block, mark}, {.alpha = 0}).at(0.43).to(ice.shards, 0.07, {.alpha = 0});
    }
};

/// A plain daub sounds like breaking ice.
struct SuperVessamorsRoomSoundController final : GameSceneSoundCtrl {
    Ids getEmbedSFX() const override {
        // Only the id is swapped, so the list keeps its length and order. A list without the
        // regular daub comes back unchanged.
        Ids effects = GameSceneSoundCtrl::getEmbedSFX();
        std::ranges::replace(effects, std::string(AssetEnum::SFX_REGULAR_DAUB),
                             std::string(AssetEnum::SFX_SUPER_VESSAMORS_DAUB));
        return effects;
    }
    // This has to be the id that getEmbedSFX puts into the list, so the two change together.
    void onItemSquareDaubed() override { soundSystem->play(AssetEnum::SFX_SUPER_VESSAMORS_DAUB); }
};

} // namespace

extern const RoomBeansFactory SuperVessamorsBeans = {
    .sounds = beansOf<SuperVessamorsRoomSoundController>,
    .background = beansOf<SnowBackgroundSkin>,
    .powerupMeter = beansOf<PowerUpSuperVessamorsAnimationSkin>,
    .ballDrawer = beansOf<SuperVessamorsBallDrawerSkin>,
    .enterRoomPopup = beansOf<SuperVessamorsEnterRoomPopupSkin>,
    .cardMediator = beansOf<SuperVessamorsCardContainerMediator>,
};

} // namespace bingo

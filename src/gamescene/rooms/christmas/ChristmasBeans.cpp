/*
 * Supplies the Christmas room's sounds, ball drawer, popup and card mediator, and joins them with
 * a shared snow background and the tree meter in one record. A found elf travels as an event: the
 * mediator dispatches ELF_FOUND, and the sound controller listens for it and plays a sound, so
 * neither needs to know the other.
 */
#include "platform/core/Random.h"
#include "src/gamescene/rooms/GameSceneSoundCtrl.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/christmas/ChristmasCard.h"
#include "src/gamescene/rooms/christmas/ChristmasMeter.h"
#include "src/gamescene/rooms/common/background/SnowBackgroundSkin.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/common/hiddenitems/HiddenItemMediator.h"

// The village in the snow: five elves hide behind the doors of an advent calendar.

namespace bingo {

using namespace platform;
using namespace AssetEnum;

namespace {

struct ChristmasCardContainerMediator final : HiddenItemMediator {
    ChristmasCardContainerMediator() : HiddenItemMediator("setElfAt") {}
    void postConstruct() override {
        // The card class is set first, so that the base class's set-up already finds it.
        skin->setCardClass<ChristmasCard>();
        HiddenItemMediator::postConstruct();
    }
    void onItemFound() override { dispatch(ChristmasCardEvent::ELF_FOUND); }
};

struct ChristmasRoomSoundController final : GameSceneSoundCtrl {
    // The list that is registered here is the one the cue picks from, so a sound added to it is
    // both registered and played.
    Ids getSfxIds() const override { return with(GameSceneSoundCtrl::getSfxIds(), elves); }
    void initDispatcher() override {
        on(ChristmasCardEvent::ELF_FOUND, [this] { soundSystem->play(Random::get().pick(elves)); });
    }
    const Ids elves{SFX_CHRISTMAS_FIND_ELF_1, SFX_CHRISTMAS_FIND_ELF_2};
};

/// A new ball comes in smoke and a burst of snowflakes.
struct ChristmasBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        const double small = byLayout(80, 58), start = byLayout(0.17, 0.2);
        const auto smoke =
            above->clip("explosion", byLayout<Rect>({0, 0, 300, 250}, {-15, -15, 226, 188}), Pivot::CORNER);
        const auto flakes = above->effect("explosion_feuille", {firstSlot().x, firstSlot().y, small, small});
        effect.add(shine(smoke, 0.45));
        effect.at(start).to(flakes, 0.01, {.alpha = 1});
        effect.to(flakes, 0.3, {.size = byLayout<Aims>(304, {241, 228})}, linear);
        // Both layouts finish at 0.7 s: 0.4 + 0.3 in one, 0.5 + 0.2 in the other.
        effect.at(byLayout(0.4, 0.5))
            .to(flakes, byLayout(0.3, 0.2), {.size = byLayout<Aims>(360, {286, 269}), .alpha = 0}, linear);
    }
};

/// On its card two elves are found, and one dances below.
struct ChristmasEnterRoomPopupSkin final : BaseEnterRoomPopupSkin {
    void createContent() override {
        addExplanation(4);
        DemoCard& card = addDemoCard();
        card.addFrame();
        // The two elf pictures below name the same two cells, so a cell and its elf have to be
        // moved together. Their sizes are those the card uses for the jumping pose (184 by 197)
        // and the sitting one (184 by 160).
        addClosedCells(card, "door_calendar", "white_number_", {{1, 1}, {3, 2}});
        card.picture("elf_blue_03", DemoCard::centreOf({1, 1}, {184, 197}), {0.5, 0.6});
        card.picture("elf_yellow_01", DemoCard::centreOf({3, 2}, {184, 160}), Pivot::CENTRE);
        card.picture("elf_green_04", {432, 1100, 260, 260}, Pivot::CENTRE);
        addBurst();
    }
};

} // namespace

// Without extern a const at namespace scope would be private to this file, and Themes.cpp couldn't
// link to it. The slots must be named in the order in which the struct declares them.
extern const RoomBeansFactory ChristmasBeans = {
    .sounds = beansOf<ChristmasRoomSoundController>,
    .background = beansOf<SnowBackgroundSkin>,
    .powerupMeter = beansOf<PowerUpChristmasAnimationSkin>,
    .ballDrawer = beansOf<ChristmasBallDrawerSkin>,
    .enterRoomPopup = beansOf<ChristmasEnterRoomPopupSkin>,
    .cardMediator = beansOf<ChristmasCardContainerMediator>,
};

} // namespace bingo

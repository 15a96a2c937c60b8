/*
 * Supplies the meadow room's card, sounds, meter, ball effect and popup through one table. The
 * card's view events about bees and letters go through the mediator, which relays them as card
 * events, and the sound controller turns these into sounds. A find is also announced by the
 * mediator itself, without a view event.
 */
#include "src/gamescene/rooms/GameSceneSoundCtrl.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/common/hiddenitems/HiddenItemMediator.h"
#include "src/gamescene/rooms/orvanta/OrvantaCard.h"
#include "src/gamescene/rooms/orvanta/OrvantaMeter.h"

// The meadow: bees have hidden the letters B, I, N, G and O in their comb.

namespace bingo {

using namespace platform;
using namespace AssetEnum;

namespace {

struct OrvantaContainerMediator final : HiddenItemMediator {
    OrvantaContainerMediator() : HiddenItemMediator("setLetterAt") {}
    void postConstruct() override {
        skin->setCardClass<OrvantaCard>();
        HiddenItemMediator::postConstruct();
        relay(OrvantaViewEvent::BEE_FLYING, OrvantaCardEvent::BEE_FLYING);
        relay(OrvantaViewEvent::LETTER_APPEAR, OrvantaCardEvent::LETTER_APPEAR);
        // The names differ here: what the view calls being at the bottom is the card event with a
        // sound of its own, apart from LETTER_APPEAR.
        relay(OrvantaViewEvent::LETTER_AT_BOTTOM, OrvantaCardEvent::LETTER_APPEAR_AT_BOTTOM);
    }
    // A second source of LETTER_APPEAR besides the relay above; either one plays the letter's
    // sound.
    void onItemFound() override { dispatch(OrvantaCardEvent::LETTER_APPEAR); }
};

struct OrvantaRoomSoundController final : GameSceneSoundCtrl {
    Ids getSfxIds() const override {
        return with(GameSceneSoundCtrl::getSfxIds(),
                    {SFX_ORVANTA_BEE_FLYING, SFX_ORVANTA_BOTTOM_LETTER, SFX_ORVANTA_LETTER_APPEARING,
                     SFX_ORVANTA_SQUARE_SLIDING});
    }
    void initDispatcher() override {
        playOn(OrvantaCardEvent::BEE_FLYING, SFX_ORVANTA_BEE_FLYING);
        playOn(OrvantaCardEvent::LETTER_APPEAR_AT_BOTTOM, SFX_ORVANTA_BOTTOM_LETTER);
        playOn(OrvantaCardEvent::LETTER_APPEAR, SFX_ORVANTA_LETTER_APPEARING);
    }
    void onPowerBarChargerUpdated(const DaubItemConfirmEvent& daub) override {
        // The room's sound comes on top of the base's handling, which must still run.
        soundSystem->play(SFX_ORVANTA_SQUARE_SLIDING);
        GameSceneSoundCtrl::onPowerBarChargerUpdated(daub);
    }
};

/// A new ball comes in a glow and a burst of petals.
struct OrvantaBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        const auto glow = above->effect("glow", firstSlot());
        const auto petals = above->effect("explosion_feuille", firstSlot());
        // byLayout() picks between the sizes of two layouts, so both have to be kept in
        // proportion: 200 to 288 in one is 132 to 190 in the other.
        effect.set(glow, {.size = byLayout(200, 132), .alpha = 1});
        effect.at(0.01).to(glow, 0.3, {.size = byLayout(288, 190)}, cubicIn);
        effect.at(0.3).to(glow, 0.15, {.alpha = 0});
        // The petals start before the glow begins to fade at 0.3, so the two overlap. Their width
        // and height differ, hence Aims instead of one number.
        effect.at(0.2).set(petals, {.size = byLayout<Aims>({98, 90}, {70, 66}), .alpha = 1});
        effect.at(0.21).to(petals, 0.3, {.size = byLayout<Aims>({370, 342}, {266, 248})}, cubicIn);
        // Still growing while fading, from 370 to 437 in width; the whole effect ends at 0.65.
        effect.at(0.5).to(petals, 0.15, {.size = byLayout<Aims>({437, 406}, {315, 293}), .alpha = 0});
    }
};

/// On its card one letter has just been found, and three are in their slots.
struct OrvantaEnterRoomPopupSkin final : BaseEnterRoomPopupSkin {
    void createContent() override {
        addExplanation(4);
        DemoCard& card = addDemoCard();
        card.addGrid();
        addClosedCells(card, "case_card", "number_", {{2, 0}, {4, 0}, {1, 1}, {3, 2}, {0, 3}, {3, 4}});
        card.addFrame();
        // Added after the frame so that the letter just found lies on top of it.
        card.picture("case_I", DemoCard::centreOf({1, 1}, {180, 160}), Pivot::CENTRE);
        for (const int column : {0, 3, 4}) card.addPart(OrvantaCard::letterInSlot(column));
        addBurst();
    }
};

} // namespace

// Designated initializers have to follow the order in which the struct declares its members.
extern const RoomBeansFactory OrvantaBeans = {
    .sounds = beansOf<OrvantaRoomSoundController>,
    .powerupMeter = beansOf<PowerUpOrvantaAnimationSkin>,
    .ballDrawer = beansOf<OrvantaBallDrawerSkin>,
    .enterRoomPopup = beansOf<OrvantaEnterRoomPopupSkin>,
    .cardMediator = beansOf<OrvantaContainerMediator>,
};

} // namespace bingo

/*
 * Supplies what sets the bank room apart: its card, sounds, ball effect and entry popup, gathered
 * in one table at the end. Motion on the card raises view events, which the mediator relays as
 * card events; the sound controller's own handlers listen to the latter, so the views need know
 * nothing of sound. The winning sound waits for the last of these events, so the vault's animation
 * has to send it.
 */
#include "src/gamescene/rooms/GameSceneSoundCtrl.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/common/hiddenitems/HiddenItemMediator.h"
#include "src/gamescene/rooms/hobbanet/HobbanetCard.h"
#include "src/gamescene/rooms/hobbanet/HobbanetMeter.h"

// The bank: five bars behind the doors of its safes hold the vault shut.

namespace bingo {

using namespace platform;
using namespace AssetEnum;

namespace {

struct HobbanetContainerMediator final : HiddenItemMediator {
    HobbanetContainerMediator() : HiddenItemMediator("setSafeBarAt") {}
    void postConstruct() override {
        skin->setCardClass<HobbanetCard>();
        HiddenItemMediator::postConstruct();
        // Each pair carries one sound: the controller below subscribes to the card event on the
        // right, so without its relay that sound would not be triggered.
        relay(HobbanetViewEvent::SAFE_BAR_SHOW_START, HobbanetCardEvent::SAFE_BAR_SLIDING);
        relay(HobbanetViewEvent::SMALL_WHEEL_START_ROTATING, HobbanetCardEvent::SMALL_WHEEL_TURNING);
        relay(HobbanetViewEvent::SHOW_LIGHT, HobbanetCardEvent::LETTER_LIGHT_UP);
        relay(HobbanetViewEvent::SPINDLEX_START_ROTATION, HobbanetCardEvent::SPINDLEX_START_ROTATION);
        relay(HobbanetViewEvent::SPINDLEX_END_ROTATION, HobbanetCardEvent::SPINDLEX_END_ROTATION);
    }
};

struct HobbanetRoomSoundController final : GameSceneSoundCtrl {
    Ids getSfxIds() const override {
        // The five added here are the room's own sounds that the methods below play.
        return with(GameSceneSoundCtrl::getSfxIds(),
                    {SFX_HOBBANET_BAR_SLIDING, SFX_HOBBANET_SPINDLEX_TURNING, SFX_HOBBANET_LETTERS_LIGHT,
                     SFX_HOBBANET_SMALLWHEEL_TURNING, SFX_HOBBANET_SQUARE_SLIDING});
    }
    void initDispatcher() override {
        playOn(HobbanetCardEvent::SAFE_BAR_SLIDING, SFX_HOBBANET_BAR_SLIDING);
        playOn(HobbanetCardEvent::SMALL_WHEEL_TURNING, SFX_HOBBANET_SMALLWHEEL_TURNING);
        playOn(HobbanetCardEvent::LETTER_LIGHT_UP, SFX_HOBBANET_LETTERS_LIGHT);
        playOn(HobbanetCardEvent::SPINDLEX_START_ROTATION, SFX_HOBBANET_SPINDLEX_TURNING);
        // Makes up for what onBingoCall() holds back: sound and voice start 1.3 s into the vault's
        // motion, as its door begins to fade.
        on(HobbanetCardEvent::SPINDLEX_END_ROTATION, [this] {
            soundSystem->restart(SFX_VALID_BINGO);
            playBingoVoiceSound();
        });
    }
    void onPowerBarChargerUpdated(const DaubItemConfirmEvent& daub) override {
        // The override only puts the room's sound in front; the base still has to handle the
        // charge.
        soundSystem->play(SFX_HOBBANET_SQUARE_SLIDING);
        GameSceneSoundCtrl::onPowerBarChargerUpdated(daub);
    }
    /// A good bingo is not heard until the vault opens.
    void onBingoCall(const BingoCallConfirmEvent& call) override {
        // For a good call the base is skipped altogether, so whatever else it does on a call is
        // skipped too.
        if (call->success != ConfirmTypeEnum::OK) GameSceneSoundCtrl::onBingoCall(call);
    }
};

/// A gleam runs over each new ball, and four stars flash on it.
struct HobbanetBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        const auto [x, y, size, height] = firstSlot();
        effect.at(0.4).add(shine(above->clip("ball_effect", firstSlot())));
        // Offsets are shares of the ball's size: on a ball of 100 by 100 the first star sits 42 to
        // the left of the slot's point, the second 5 to the right and 42 below.
        for (int turn = 0; const Point share : {Point{-0.42, 0}, {0.05, 0.42}, {-0.2, -0.3}, {0.42, -0.05}}) {
            const auto star =
                above->effect("shiningStar", {x + share.x * size, y + share.y * height, 25, 25});
            // The last ones are still at it when the next ball comes, so each has a timeline of its own.
            Timeline flash(this);
            // Two growths from 25 to 60, the second while fading out, take 0.62 s together.
            flash.to(star, 0.01, {.alpha = 1}).then().to(star, 0.3, {.size = 60}, cubicIn);
            flash.then().to(star, 0.01, {.size = 25}).then().to(star, 0.3, {.size = 60, .alpha = 0}, cubicIn);
            // The stars start at 0.4, 0.5, 0.6 and 0.7, so the last ends at 1.32. The capture is
            // const inside the lambda, hence the copy that is played.
            effect.at(0.4 + 0.1 * turn++).call([flash] { Timeline(flash).play(); });
        }
    }
};

/// On its card two bars are found, and their letters are lit.
struct HobbanetEnterRoomPopupSkin final : BaseEnterRoomPopupSkin {
    void createContent() override {
        const std::initializer_list<CellPlace> found{{0, 2}, {3, 0}};
        addExplanation(3);
        DemoCard& card = addDemoCard();
        card.addGrid();
        addClosedCells(card, "case_card", "number_", found);
        // slide() is not called on these bars, so they stand at full height.
        for (const CellPlace place : found) card.add<SafeBar>(textureAtlas, place);
        card.addFrame();
        // Columns 0 and 3 hold the two bars, so only their lights are on.
        for (int column = 0; column < 5; ++column)
            card.add<SafeWheelAndLight>(textureAtlas, column,
                                        std::ranges::count(found, column, &CellPlace::column) > 0);
        addBurst();
    }
};

} // namespace

// `extern` gives the table external linkage, which a const at namespace scope lacks by default.
extern const RoomBeansFactory HobbanetBeans = {
    .sounds = beansOf<HobbanetRoomSoundController>,
    .powerupMeter = beansOf<PowerUpHobbanetAnimationSkin>,
    .ballDrawer = beansOf<HobbanetBallDrawerSkin>,
    .enterRoomPopup = beansOf<HobbanetEnterRoomPopupSkin>,
    .cardMediator = beansOf<HobbanetContainerMediator>,
};

} // namespace bingo

/*
 * Puts together the beans of the selected room's scene and declares the plugin that runs it. The
 * panels are made first as pairs of skin and mediator, then the two halves go to separate places
 * in one list: models and controllers, sounds, skins, mediators. The room's theme fills some
 * places with beans of its own. Since the order decides drawing, hearing and what a bean can find,
 * moving an entry changes behaviour.
 */
#include "src/gamescene/GameSceneBeans.h"

#include "src/app/RoundBeans.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/gamescene/PanelBeans.h"
#include "src/gamescene/cardselector/CardSelectorMediator.h"
#include "src/gamescene/countdown/CountDownMediator.h"
#include "src/gamescene/endgamesequence/EndGameSequenceController.h"
#include "src/gamescene/endofroundoffers/EndOfRoundOffersMediator.h"
#include "src/gamescene/overlay/OverlayMediator.h"
#include "src/gamescene/pleasewait/PleaseWaitPanelMediator.h"
#include "src/gamescene/readygo/ReadyGoMediator.h"
#include "src/gamescene/resultcountdown/ResultCountDownMediator.h"
#include "src/gamescene/rooms/GameSceneSoundCtrl.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/background/GameSceneBackground.h"
#include "src/gamescene/rooms/common/balldrawer/BallDrawerMediator.h"
#include "src/gamescene/rooms/common/card/BaseCardContainerMediator.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/common/powerupanimation/PowerUpAnimationMediator.h"
#include "src/gamescene/roundover/RoundOverMediator.h"
#include "src/gamescene/sidebar/SideBarBeans.h"
#include "src/gamescene/sidebar/controllers/SideBarController.h"
#include "src/gamescene/sidebar/leaderboard/LeaderboardController.h"

namespace bingo {

namespace {

/// Who stands first is drawn lowest, and hears first. Everybody finds those that stand before.
BeanList GameSceneBeans(const platform::Beans& beans) {
    // The room is dereferenced without a check, so one must be selected before this plugin is
    // started.
    const RoomBeansFactory& theme = themeOf(beans.find<RoomModel>()->currentSelectedRoom()->id);
    const bool isPhone = beans.find<ScreenModel>()->isPhone();

    BeanList all;
    const auto add = [&](const BeanList& more) {
        // Half of a PanelBeans may be null, and such gaps are dropped here, so the calls below can
        // name both halves without asking.
        std::ranges::copy_if(more, std::back_inserter(all), [](const auto& bean) { return bean != nullptr; });
    };
    // The theme's own slot wins over the usual one, and with neither nothing is added. A theme
    // without sounds gets GameSceneSoundCtrl, while one without a powerupMeter gets no meter skin
    // from this list.
    const auto addSlot = [&](RoomBeansFactory::Slot slot, RoomBeansFactory::Slot usual = nullptr) {
        if (slot || usual) add((slot ? slot : usual)(beans));
    };

    // The side panels.
    const PanelBeans charger = powerUpChargerBeans();
    const PanelBeans payout = payoutBeans(isPhone);
    const PanelBeans roomInfo = roomInfoBeans();
    const PanelBeans leaderboard = leaderboardBeans();
    const PanelBeans drawboard = drawboardBeans();
    const PanelBeans chat = chatBeans();

    // What leads through a round.
    const PanelBeans meter = powerUpAnimationBeans(isPhone);
    // Only the mediator of this pair is used below; the skin comes from theme.ballDrawer. The same
    // goes for meter and theme.powerupMeter.
    const PanelBeans ballDrawer = ballDrawerBeans();
    const PanelBeans cardSelector = cardSelectorBeans();
    const PanelBeans countDown = countDownBeans();
    const PanelBeans pleaseWait = pleaseWaitBeans();
    const PanelBeans readyGo = readyGoBeans();
    const PanelBeans roundOver = roundOverBeans();
    const PanelBeans resultCountDown = resultCountDownBeans();

    // What follows it.
    const PanelBeans offers = offerPopupBeans();

    // Models and controllers.
    for (const auto& entry : roundSceneBeans()) add({entry.bean});
    add(endOfRoundBeans());
    add({make<LeaderboardController>(), make<SideBarController>()});

    // Sounds and the cells' animations.
    addSlot(theme.sounds, beansOf<GameSceneSoundCtrl>);
    add({make<CardAnimator>()});

    // Skins.
    addSlot(theme.background, beansOf<GameSceneBackgroundSkin>);
    addSlot(theme.powerupMeter);
    add({charger.skin, payout.skin, roomInfo.skin, leaderboard.skin, drawboard.skin});
    // The card container lies below the panels named after it, so the countdown, the card selector
    // and the chat are drawn over the cards.
    add({cardContainerSkin(isPhone), roundOver.skin, countDown.skin, cardSelector.skin, pleaseWait.skin});
    addSlot(theme.ballDrawer);
    add({chat.skin, offers.skin, resultCountDown.skin, readyGo.skin});
    addSlot(theme.enterRoomPopup);

    // Mediators.
    add({make<GameSceneBackgroundMediator>(), make<OverlayMediator>()});
    // This order differs from that of the skins, because here it settles who hears an event first:
    // the meter before the charger, for instance. Each mediator still comes after its skin.
    for (const PanelBeans& panel :
         {meter, charger, chat, payout, drawboard, roomInfo, leaderboard, ballDrawer, roundOver, readyGo,
          cardSelector, countDown, pleaseWait, offers, resultCountDown})
        add({panel.mediator});
    addSlot(theme.cardMediator, beansOf<RegularCardContainerMediator>);
    // The mediator joins only if the theme brought a popup, whose beans were added with the skins
    // above.
    if (theme.enterRoomPopup) add({make<EnterRoomPopupMediator>()});
    return all;
}

} // namespace

// The beans are given as a function, not a finished list, so the room, theme and layout are read
// when the scene is built.
const Plugin GameSceneModule = {.init = ModuleEvent::INIT_GAME_SCENE_MODULE,
                                .ready = ModuleEvent::GAME_SCENE_MODULE_INITIALIZED,
                                .clear = ModuleEvent::CLEAR_GAME_SCENE_MODULE,
                                .cleared = ModuleEvent::GAME_SCENE_MODULE_CLEARED,
                                .assets = {AssetEnum::CARD_ATLAS, AssetEnum::GAME_SCENE_BACKGROUND},
                                .progressFrom = 0,
                                .layer = &Skeleton::gameSceneContainer,
                                .beans = GameSceneBeans,
                                .isFresh = true,
                                .isScene = true};

} // namespace bingo

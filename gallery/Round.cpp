/*
 * Sets up a room's round panels over models filled by hand, with no server behind them. roundIn
 * adds the models, gives them values, then places each panel's view and registers its skin and
 * mediator, so a panel finds its data when it starts. Scenes then change the models through the
 * returned Game and say an event to make the panels follow, as lightLetters does.
 */
#include "gallery/Round.h"

#include "gallery/Gallery.h"
#include "src/app/common/modulekit/Skin.h"
#include "src/gamescene/cardselector/CardSelectorMediator.h"
#include "src/gamescene/countdown/CountDownMediator.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/pleasewait/PleaseWaitPanelMediator.h"
#include "src/gamescene/readygo/ReadyGoMediator.h"
#include "src/gamescene/resultcountdown/ResultCountDownMediator.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BallDrawerMediator.h"
#include "src/gamescene/rooms/common/powerupanimation/PowerUpAnimationMediator.h"
#include "src/gamescene/roundover/RoundOverMediator.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/Goods.h"
#include "src/shared/app/Settings.h"
#include "src/shared/engine/CircleModel.h"
#include "src/shared/engine/CountdownModel.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/util/TimeUtil.h"

namespace gallery {

using namespace bingo;
using namespace platform;

Game& roundIn(Stage& stage, const std::string& id) {
    Game& game = Game::inRoom(stage, id);
    Beans& beans = game.beans;
    // These come before everything else, because the lines below use the found models without a
    // check.
    beans.addAll({make<MainUserModel>(), make<PowerupModel>(), make<GoodBundlesModel>(),
                  make<SpindlexProgressionModel>(), make<EnergyRefillModel>(), make<TimeUtil>(),
                  make<RoomInfoModel>(), make<CountdownModel>(), make<GamePowerupModel>(),
                  make<CircleModel>()});
    auto& room = *beans.find<RoomInfoModel>();
    // The room that inRoom selected becomes the round's room, and lightLetters later takes its id
    // from here.
    room.roomVO = beans.find<RoomModel>()->currentSelectedRoom();
    room.nbBallsCountDownStart = 6;
    beans.find<MainUserModel>()->inventory.energy = 3;
    beans.find<MainUserModel>()->inventory.cash = 8;
    beans.find<GoodBundlesModel>()->registerGoodBundle({.id = "spin", .cash_cost = 8});
    // "spin" ties three things together: the bundle's price, this room's progression and the
    // updates in lightLetters. The id must be the same in all of them. At a cost of 8, the
    // player's 8 cash pays for exactly one spin.
    beans.find<SpindlexProgressionModel>()->registerRoomProgression({id, 0, "spin"});

    PanelBeans meter = powerUpAnimationBeans(beans.find<ScreenModel>()->isPhone()),
               drawer = ballDrawerBeans();
    // The room's theme supplies these two skins, and front() needs it to give at least one. They
    // must be set before the loop, whose list copies meter and drawer.
    meter.skin = themeOf(id).powerupMeter(beans).front();
    drawer.skin = themeOf(id).ballDrawer(beans).front();
    for (const auto& [skin, mediator] : {meter, roundOverBeans(), countDownBeans(), cardSelectorBeans(),
                                         pleaseWaitBeans(), drawer, resultCountDownBeans(), readyGoBeans()}) {
        // The cast is unchecked, so each panel in the list must have a skin that really derives
        // from Skin.
        beans.find<Skeleton>()->gameSceneContainer->add(static_cast<Skin&>(*skin).view);
        beans.addAll({skin, mediator});
    }
    game.say(GameSceneEvent::SHOW_POWERUP_ANIMATION); // a phone's waits for cards
    return game;
}

void lightLetters(Game& game, int letters) {
    // The count is a total, not an addition: 5 followed by 8 lights three more letters. The event
    // comes after the model has changed, so that listeners read the new count.
    game.beans.find<SpindlexProgressionModel>()->updateProgression(
        letters, "spin", game.beans.find<RoomInfoModel>()->roomVO->id);
    game.say(SpindlexEvent::PROGRESS_UPDATED);
}

namespace {

/// Five letters are lit, and after two seconds the rest.
void cardSelector(Stage& stage) {
    Game& game = roundIn(stage, "thrask");
    game.beans.find<RoomInfoModel>()->roomState = RoomTagEnum::PLAY;
    game.beans.find<EnergyRefillModel>()->remainingTimer = 4000;
    lightLetters(game, 5);
    game.say(ShowBuycardEvent::TYPE);
    // The callback runs after this function has returned; it may hold the Game by reference
    // because the Game is not local to it.
    stage.after(2, [&game] { lightLetters(game, 8); });
}

// The waiting scene adds nothing to roundIn, since a round that has not been joined is already the
// state it shows.
const Scene cardSelectorScene{"cardselector", cardSelector},
    pleaseWaitScene{"pleasewait", [](Stage&stage) { roundIn(stage, "crovane"); }};

} // namespace

} // namespace gallery

/*
 * Shows a room's side panels over models filled by hand. sideBarIn adds the models and
 * controllers, sets the player, rewards and powerup prices, and then attaches the panels, which
 * read them. The scenes go on from there: one plays the server's part by dispatching ranks and
 * chat, the other puts cards on sale.
 */
#include "gallery/SideBar.h"

#include "gallery/Gallery.h"
#include "src/app/common/modulekit/Skin.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/sidebar/SideBarBeans.h"
#include "src/gamescene/sidebar/controllers/SideBarController.h"
#include "src/gamescene/sidebar/leaderboard/LeaderboardController.h"
#include "src/shared/engine/CircleModel.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/RoundEvents.h"

namespace gallery {

using namespace bingo;
using namespace platform;

Game& sideBarIn(Stage& stage, const std::string& id, bool isGuest) {
    Game& game = Game::inRoom(stage, id);
    Beans& beans = game.beans;
    beans.addAll({make<MainUserModel>(), make<UserModel>(), make<PowerupModel>(), make<NavigationModel>(),
                  make<RoomInfoModel>(), make<GamePowerupModel>(), make<CircleModel>(),
                  make<LeaderBoardModel>(), make<LeaderboardController>(), make<SideBarController>()});

    auto& me = *beans.find<MainUserModel>();
    me.isGuestAccount = isGuest;
    me.userVO = UserVO::createBotUser({"me", "Amelia"}, "");
    const RoomPtr room = beans.find<RoomModel>()->currentSelectedRoom();
    // The rewards run from the best place down and are appended to the room's own list. Each gets
    // an object of its own, and sideBar later uses the same list for the podium.
    for (const RewardVO& reward : {RewardVO{.cash = 15, .energy = 5}, RewardVO{.coins = 1400, .energy = 4},
                                   RewardVO{.coins = 525, .energy = 2}, RewardVO{.coins = 90, .energy = 1}})
        room->bingoRewardVO.push_back(std::make_shared<RewardVO>(reward));
    beans.find<RoomInfoModel>()->roomVO = room;
    // Each kind has a price in just one currency: 5 cash if it is elite, otherwise 250 coins.
    for (const PowerupEnum kind : getValues<PowerupEnum>())
        beans.find<PowerupModel>()->addPowerup(
            {.id = kind, .coins_cost = isElite(kind) ? 0 : 250, .cash_cost = isElite(kind) ? 5 : 0});

    const bool isPhone = beans.find<ScreenModel>()->isPhone();
    for (const auto& [skin, mediator] : {powerUpChargerBeans(), payoutBeans(isPhone), roomInfoBeans(),
                                         leaderboardBeans(), drawboardBeans(), chatBeans()}) {
        // A panel may come without a skin; it is then left out together with its mediator, as
        // there is no view to add.
        if (!skin) continue;
        beans.find<Skeleton>()->gameSceneContainer->add(static_cast<Skin&>(*skin).view);
        beans.addAll({skin, mediator});
    }
    // Said last, when the chat's mediator has been registered and can hear it.
    game.say(GameSceneEvent::SHOW_CHAT);
    return game;
}

namespace {

/// Late in a round, with a full charger.
void sideBar(Stage& stage) {
    Game& game = sideBarIn(stage, "classic_bingo");
    auto& room = *game.beans.find<RoomInfoModel>();
    // Each bit is a cell of the five by five card. The first mask has bits 0, 6, 12, 18 and 24,
    // one diagonal; the second has 4, 8, 12, 16 and 20, the other. They share the centre, 12.
    room.patterns = {std::make_shared<BingoPatternsVO>(BingoPatternsVO{
        "diagonals", {Pattern(Pattern::Cells(0x1041041)), Pattern(Pattern::Cells(0x111110))}})};
    // The numbers are in the model before the events below bring up the side bar.
    room.nbBingoleft = 12, room.nbPlayers = 31, room.nbCards = 104;
    game.say(ShowSidebarEvent::TYPE);
    game.say(EnterGameEvent::TYPE);
    game.beans.find<LeaderBoardModel>()->podiumRewards = room.roomVO->bingoRewardVO;

    int rank = 0;
    for (const auto& [name, line] : {std::pair{"Noah", "Good luck everyone!"},
                                     {"Zoë", "One more number and I have it"},
                                     {"Maximilienne", "gl all"},
                                     {"Priya", "So close!"},
                                     {"Tom", "Nice one"}}) {
        // The name serves as the id too, since the rank and chat events refer to a player by it.
        // The user is therefore added before them. Ranks run from 1 to 5 in the list's order.
        const UserPtr user = UserVO::createBotUser({name, name}, "");
        user->picURL = "";
        game.beans.find<UserModel>()->add(user);
        game.beans.events().dispatch(UpdatePlayerRankEvent(name, ++rank));
        game.beans.events().dispatch(ChatReceiveEvent(name, line));
    }
    // This gives 24 different numbers in a mixed but fixed order, so the scene looks the same each
    // time. Ball 1 gives 2, ball 8 gives 65, and ball 9 gives 81 % 73 + 1 = 9. As 73 is prime,
    // squares of numbers up to 36 don't repeat.
    for (unsigned ball = 1; ball <= 24; ++ball)
        game.beans.find<CircleModel>()->addCircle({ball * ball % 73 + 1});

    auto& powerup = *game.beans.find<GamePowerupModel>();
    powerup.changePowerup(PowerupEnum::INSTANT_BINGO);
    powerup.powerupBarPercent = 100;
    powerup.doubleXPEnabled = true;
}

/// A guest's, while cards are on sale.
void sideBarOnSale(Stage& stage) {
    Game& game = sideBarIn(stage, "pemmock", true);
    // EnterGameEvent is not said here, so the round stays unjoined while the cards are offered.
    game.say(ShowSidebarEvent::TYPE);
    game.say(ShowBuycardEvent::TYPE);
}

const Scene sideBarScene{"sidebar", sideBar}, onSaleScene{"sidebar-sale", sideBarOnSale};

} // namespace

} // namespace gallery

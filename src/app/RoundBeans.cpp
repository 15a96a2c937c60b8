/*
 * Makes the objects for the game link and the round, in three lists by how long they live; each
 * call returns new ones.
 */
#include "src/app/RoundBeans.h"

#include "src/app/common/controllers/ConnectionTimeOutController.h"
#include "src/app/login/controllers/refreshdatas/ConfigController.h"
#include "src/shared/engine/CardController.h"
#include "src/shared/engine/CircleController.h"
#include "src/shared/engine/GamePowerupController.h"
#include "src/shared/engine/RoomInfoController.h"
#include "src/shared/engine/UserCtrl.h"

namespace bingo {

std::vector<platform::BeanEntry> roundAppBeans() {
    return {
        {make<NetworkManager>(), "networkManager"},
        {make<RoomInfoModel>(), "roomInfoModel"},
        {make<CountdownModel>(), "countdownModel"},
    };
}

std::vector<platform::BeanEntry> roundLoginBeans() { return {make<ConfigController>(), make<UserCtrl>()}; }

// The models stand before the controllers that work on the round. Among the controllers the order
// decides who hears an event first: GamePowerupController comes before CircleController, and that
// before CardController.
std::vector<platform::BeanEntry> roundSceneBeans() {
    return {make<GamePowerupModel>(), make<CircleModel>(),           make<CardModel>(),
            make<LeaderBoardModel>(), make<GamePowerupController>(), make<CircleController>(),
            make<CardController>(),   make<RoomInfoController>(),    make<ConnectionTimeOutController>()};
}

} // namespace bingo

/*
 * Makes the models and controllers of a round in three lists of bean entries. The first names its
 * entries, and the other two go through newBeans, which gives no names. The lists depend on each
 * other through injection, so an object moved between them must still be found by those that
 * inject it.
 */
#include "src/shared/engine/RoundBeans.h"

#include "src/app/common/controllers/ConnectionTimeOutController.h"
#include "src/app/login/controllers/refreshdatas/ConfigController.h"
#include "src/gamescene/endgamesequence/EndGameSequenceController.h"
#include "src/shared/engine/CardController.h"
#include "src/shared/engine/CircleController.h"
#include "src/shared/engine/GamePowerupController.h"
#include "src/shared/engine/RoomInfoController.h"
#include "src/shared/engine/UserCtrl.h"

namespace bingo {

// Gives one entry for each type, in the order in which the types are written.
template <class... B> static std::vector<platform::BeanEntry> newBeans() {
    return {platform::BeanEntry(make<B>())...};
}

std::vector<platform::BeanEntry> roundAppBeans() {
    return {
        {make<NetworkManager>(), "networkManager"},
        {make<RoomInfoModel>(), "roomInfoModel"},
        {make<CountdownModel>(), "countdownModel"},
    };
}

std::vector<platform::BeanEntry> roundLoginBeans() {
    return newBeans<ConfigController, UserCtrl>();
}

// RoomInfoController, GamePowerupController and CardModel inject RoomInfoModel, which comes from
// roundAppBeans, as does the CountdownModel. This list therefore can't do without that one.
std::vector<platform::BeanEntry> roundSceneBeans() {
    return newBeans<GamePowerupModel, CircleModel, CardModel, LeaderBoardModel, GamePowerupController,
                    CircleController, CardController, RoomInfoController, EndGameSequenceController,
                    ConnectionTimeOutController>();
}

} // namespace bingo

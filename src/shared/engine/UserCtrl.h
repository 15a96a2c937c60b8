#pragma once

#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/Players.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Knows the people met in rooms: makes their records before anybody else hears of them, and has their
/// statistics and names loaded.
class UserCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    void onGetStats(const DataEvent<UserPtr>& request);
    void onStats(const UserStatsResponseEvent& answer);
    void onRoomJoined(const JoinRoomConfirmEvent& join);
    void onPlayerJoined(const UpdatePlayerJoinEvent& join);
    void onRank(const UpdatePlayerRankEvent& ranked);
    void meet(const PlayerSD& player);

    Inject<MainUserModel> mainUser{this};
    Inject<UserModel> users{this};
    Inject<MobileAppConfigModel> config{this};
    std::map<std::string, UserPtr> asked_; // for whose statistics
};

} // namespace bingo

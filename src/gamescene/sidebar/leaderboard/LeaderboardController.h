#pragma once

#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/engine/LeaderBoardModel.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Writes the round's bingos into the leaderboard model as the game server tells them.
class LeaderboardController final : public BaseController {
public:
    void postConstruct() override;

private:
    void fillLeaderBoard(const JoinRoomConfirmEvent& join);
    void onRank(const UpdatePlayerRankEvent& ranked);
    void add(const PlayerRankSD& ranked, UserPtr user);

    Inject<LeaderBoardModel> leaderBoard{this};
    Inject<UserModel> users{this};
    Inject<MainUserModel> mainUser{this};
    Inject<MobileAppConfigModel> config{this};
};

} // namespace bingo

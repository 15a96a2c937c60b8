#pragma once

#include "src/shared/engine/CountdownModel.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/engine/LeaderBoardModel.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Follows the room during one stay: fills its models as the server tells, and turns the server's phases into
/// what moves the player's round.
class RoomInfoController final : public BaseController {
public:
    void postConstruct() override;

private:
    void onJoin(const JoinRoomConfirmEvent& join);
    void onEnterRoom();
    void onStart();
    void onWait();
    void onLock();
    void onEnd();
    void onErrorEnd(const ErrorEndEvent& error);
    void onResult(const GameResultEvent& result);
    void onCards(const UpdateNbCardEvent& cards);
    void onLeave() { countdown->destroy(); }
    void enter(const RoomPtr& room, int timeBeforeStart);
    void buildSpecialSquares(RoomVO& room) const;

    Inject<RoomInfoModel> roomInfo{this};
    Inject<CountdownModel> countdown{this};
    Inject<LeaderBoardModel> leaderBoard{this};
    Inject<GamePowerupModel> powerup{this};
    Inject<RoomModel> rooms{this};
    Inject<RewardModel> rewards{this};

    std::optional<RoomTagEnum> roomTag_; // as of the join
    bool roundRuns_ = false;
};

} // namespace bingo

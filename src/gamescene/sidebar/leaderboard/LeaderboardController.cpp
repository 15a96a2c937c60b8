#include "src/gamescene/sidebar/leaderboard/LeaderboardController.h"

#include "src/shared/event/app/RoundEvents.h"

namespace bingo {

void LeaderboardController::postConstruct() {
    on(JoinRoomConfirmEvent::TYPE, &LeaderboardController::fillLeaderBoard);
    on(UpdatePlayerRankEvent::TYPE, &LeaderboardController::onRank);
    on(CleanLeaderboardEvent::TYPE, [this] {
        leaderBoard->reset();
        logger().info("Leader board cleaned");
    });
}

void LeaderboardController::fillLeaderBoard(const JoinRoomConfirmEvent& join) {
    for (const PlayerRankSD& ranked : join->roundInfo.playersRank) {
        const std::string id = ranked.id.value_or("");
        UserPtr user = users->getUserById(id);
        if (!user && id == mainUser->userID()) user = mainUser->userVO;
        if (!user)
            logger().error("fillLeaderBoard() : A userVo with id {0} could not be found in the model.", id);
        add(ranked, user);
    }
    logger().debug("Leader board model filled with players who have already had a bingo");
}

void LeaderboardController::onRank(const UpdatePlayerRankEvent& ranked) {
    const std::string id = ranked->id.value_or("");
    const UserPtr user = id == mainUser->userID() ? mainUser->userVO : users->getUserById(id);
    add(ranked.data, user);
    if (!user) return logger().warn("Received a rank for a unknown user with id=${0}", id);
    logger().info("A player ({0}) with rank {1} had a bingo", user->firstname.get(), ranked->rank);
}

void LeaderboardController::add(const PlayerRankSD& ranked, UserPtr user) {
    // Nobody below may move up.
    if (!user) user = UserVO::createStranger(ranked.id.value_or(""), config->baseURL);
    leaderBoard->addUserAtRank(std::move(user), std::max(ranked.rank, 1) - 1);
}

} // namespace bingo

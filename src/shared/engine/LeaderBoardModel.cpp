#include "src/shared/engine/LeaderBoardModel.h"

namespace bingo {

UserPtr LeaderBoardModel::getUserAtRank(int position) const {
    return position >= 0 && position < nbRankedUsers() ? userRankings[static_cast<std::size_t>(position)]
                                                       : nullptr;
}

int LeaderBoardModel::getUserRank(const UserPtr& user) const {
    const auto found = std::find(userRankings.begin(), userRankings.end(), user);
    return found == userRankings.end() ? -1 : static_cast<int>(found - userRankings.begin());
}

} // namespace bingo

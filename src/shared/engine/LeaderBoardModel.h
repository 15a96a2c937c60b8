#pragma once

#include "src/shared/app/Players.h"

namespace bingo {

/// Who has called bingo in this round, in the order of rank, and what each rank wins. Positions count from 0.
class LeaderBoardModel final : public platform::Bean {
public:
    /// Those from this position on move down by one. A position outside the list is its nearest end.
    void addUserAtRank(UserPtr user, int position) {
        userRankings.insert(static_cast<std::size_t>(std::max(0, position)), std::move(user));
    }
    /// The player's round is over. The results tell its places, though the next round may begin before they
    /// show.
    void closeRound() { results_ = userRankings.items(); }
    /// None outside the results.
    UserPtr getUserAtRank(int position) const;
    /// -1 for a player whom the results don't hold.
    int getUserRank(const UserPtr& user) const;
    int nbRankedUsers() const { return static_cast<int>(userRankings.size()); }
    /// The rewards stay.
    void reset() { userRankings.reset(); }

    Observable<std::vector<RewardPtr>> podiumRewards;
    platform::ObservableList<UserPtr> userRankings;

private:
    std::vector<UserPtr> results_;
};

} // namespace bingo

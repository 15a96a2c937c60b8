/*
 * Answers from the results that closeRound copied, so later changes to the running ranking don't
 * show here.
 */
#include "src/shared/engine/LeaderBoardModel.h"

namespace bingo {

UserPtr LeaderBoardModel::getUserAtRank(int position) const {
    // A position of -1 is also less than the size, so the first test is what keeps it from being
    // cast to a huge index.
    return position >= 0 && std::cmp_less(position, results_.size())
               ? results_[static_cast<std::size_t>(position)]
               : nullptr;
}

int LeaderBoardModel::getUserRank(const UserPtr& user) const {
    const auto found = std::ranges::find(results_, user);
    return found == results_.end() ? -1 : static_cast<int>(found - results_.begin());
}

} // namespace bingo

#include "src/gamescene/rooms/common/utils/AutoBingoValidator.h"

namespace bingo {

AutoBingoValidator::AutoBingoValidator(const std::vector<std::string>& patternIds,
                                       const BingoPatternModel& catalogue) {
    for (const std::string& id : patternIds)
        if (const PatternsPtr set = catalogue.getPatternsVOByID(id); set && !set->patterns.empty())
            sets_.push_back(set);
}

std::vector<PatternsPtr> AutoBingoValidator::getValidPatterns(const CardVO& card) const {
    const Pattern::Cells open = card.openCells();
    std::vector<PatternsPtr> covered;
    for (const PatternsPtr& set : sets_)
        if ((set->patterns.front().columnByColumn() & open).none()) covered.push_back(set);
    return covered;
}

} // namespace bingo

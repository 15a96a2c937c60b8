#pragma once

#include "src/shared/engine/CardModel.h"

namespace bingo {

/// Tells which of a room's patterns a card covers with confirmed daubs. Of each pattern only the first shape
/// counts, and one that the catalogue doesn't know is left out.
class AutoBingoValidator {
public:
    AutoBingoValidator(const std::vector<std::string>& patternIds, const BingoPatternModel& catalogue);
    /// In the room's order.
    std::vector<PatternsPtr> getValidPatterns(const CardVO& card) const;

private:
    std::vector<PatternsPtr> sets_;
};

} // namespace bingo

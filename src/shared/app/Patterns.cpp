#include "src/shared/app/Patterns.h"

namespace bingo {

Pattern::Pattern(const Json& grid) {
    for (std::size_t row = 0; row < 5; ++row)
        for (std::size_t column = 0; column < 5; ++column)
            rows_[row * 5 + column] = grid[row][column].integer() == 1;
}

Pattern::Cells Pattern::columnByColumn() const {
    Cells cells;
    for (std::size_t i = 0; i < 25; ++i) cells[i] = rows_[i % 5 * 5 + i / 5];
    return cells;
}

std::vector<Pattern::Cells> BingoPatternsVO::patternsAsArray() const {
    std::vector<Pattern::Cells> all;
    for (const Pattern& pattern : patterns) all.push_back(pattern.rowByRow());
    return all;
}

std::vector<Pattern::Cells> BingoPatternsVO::patternsAsVerticalArray() const {
    std::vector<Pattern::Cells> all;
    for (const Pattern& pattern : patterns) all.push_back(pattern.columnByColumn());
    return all;
}

int BingoPatternsVO::patternsVerticalLength() const {
    return patterns.empty() ? 0 : static_cast<int>(patterns.front().rowByRow().count());
}

void BingoPatternModel::addPatterns(BingoPatternsVO patterns) {
    auto id = patterns.id;
    patterns_[std::move(id)] = std::make_shared<BingoPatternsVO>(std::move(patterns));
}

PatternsPtr BingoPatternModel::getPatternsVOByID(const std::string& id) const {
    const auto patterns = patterns_.find(id);
    return patterns == patterns_.end() ? nullptr : patterns->second;
}

} // namespace bingo

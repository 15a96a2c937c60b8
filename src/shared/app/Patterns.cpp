/*
 * Turns the server's grids into bit sets and finds the places of a shape that may move.
 * extractPatternsFromData reads the grid of each entry and passes a tagged one through everywhere,
 * while BingoPatternModel keeps finished sets by id. Bits are stored row by row, and the vertical
 * variants reorder them on each call.
 */
#include "src/shared/app/Patterns.h"

#include "src/shared/util/Find.h"

namespace bingo {

namespace {

constexpr std::string_view TRANSLATABLE_TAG = "translatable";

/// All places of a shape on the card. One without cells has nothing to move.
std::vector<Pattern> everywhere(const Pattern& shape) {
    // The bounds start reversed, so the first active cell sets all four.
    int left = 4, top = 4, right = 0, bottom = 0;
    for (int column = 0; column < 5; ++column)
        for (int row = 0; row < 5; ++row) {
            if (!shape.isActive(column, row)) continue;
            left = std::min(left, column), right = std::max(right, column);
            top = std::min(top, row), bottom = std::max(bottom, row);
        }
    // Without this the bounds would still be 4 and 0, and the loops below would add 9 × 9 empty
    // patterns.
    if (shape.rowByRow().none()) return {shape};
    // Moves the shape into the top left corner. No cell is lost, since top and left are the
    // smallest row and column in use.
    const Pattern::Cells corner = shape.rowByRow() >> static_cast<std::size_t>(top * 5 + left);
    std::vector<Pattern> places;
    // The limits keep a shape from wrapping into the next row: one of 2 × 2 cells has right - left
    // = 1, so column and row run from 0 to 3 and give 16 places.
    for (int column = 0; column <= 4 - right + left; ++column)
        for (int row = 0; row <= 4 - bottom + top; ++row)
            places.emplace_back(corner << static_cast<std::size_t>(row * 5 + column));
    return places;
}

} // namespace

Pattern::Pattern(const Json& grid) {
    for (std::size_t row = 0; row < 5; ++row)
        for (std::size_t column = 0; column < 5; ++column)
            rows_[row * 5 + column] = grid[row][column].number() == 1;
}

Pattern::Cells Pattern::columnByColumn() const {
    Cells cells;
    // Cell 7 counted by columns is column 1, row 2, which lies at 2 × 5 + 1 = 11 by rows.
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

std::vector<BingoPatternsVO> extractPatternsFromData(const Json& patterns) {
    std::vector<BingoPatternsVO> sets;
    for (const Json& entry : patterns.items()) {
        const Pattern shape(entry["pattern"]);
        const auto& tags = entry["tags"].items();
        const bool moves = std::find(tags.begin(), tags.end(), Json(TRANSLATABLE_TAG)) != tags.end();
        sets.push_back({entry["id"].text(), moves ? everywhere(shape) : std::vector{shape}});
    }
    return sets;
}

void BingoPatternModel::addPatterns(BingoPatternsVO patterns) {
    // The id is copied first because the right side of the assignment moves the set away before
    // the key is used. A set of the same id is replaced.
    auto id = patterns.id;
    patterns_[std::move(id)] = std::make_shared<BingoPatternsVO>(std::move(patterns));
}

PatternsPtr BingoPatternModel::getPatternsVOByID(const std::string& id) const {
    return findIn(patterns_, id);
}

} // namespace bingo

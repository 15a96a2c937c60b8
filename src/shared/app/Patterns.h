#pragma once

#include "src/shared/app/Catalogues.h"

#include <bitset>

namespace bingo {

/// One winning shape on the card's 25 cells.
class Pattern {
public:
    using Cells = std::bitset<25>;

    Pattern() = default;
    /// The server's grid: five rows from the top, each of five cells from the left, 1 where the shape is.
    explicit Pattern(const Json& grid);
    explicit Pattern(Cells rowByRow) : rows_(rowByRow) {}

    bool isActive(int column, int row) const { return rows_[static_cast<std::size_t>(row * 5 + column)]; }
    /// As a picture is drawn: cell = row × 5 + column.
    const Cells& rowByRow() const { return rows_; }
    /// As a card counts its cells: cell = column × 5 + row.
    Cells columnByColumn() const;

private:
    Cells rows_;
};

/// A set of shapes under one name: any of them wins.
struct BingoPatternsVO {
    std::string id;
    std::vector<Pattern> patterns;

    std::vector<Pattern::Cells> patternsAsArray() const;
    std::vector<Pattern::Cells> patternsAsVerticalArray() const;
    /// The cells of the first shape.
    int patternsVerticalLength() const;
};
using PatternsPtr = std::shared_ptr<const BingoPatternsVO>;

/// The sets of the server's list, one an entry. A set tagged "translatable" has its shape in every place
/// where it fits on the card: from the top left corner downwards, then column by column.
std::vector<BingoPatternsVO> extractPatternsFromData(const Json& patterns);

class BingoPatternModel final : public platform::Bean {
public:
    void addPatterns(BingoPatternsVO patterns);
    PatternsPtr getPatternsVOByID(const std::string& id) const;

private:
    std::map<std::string, PatternsPtr> patterns_;
};

/// A square that gives something: the room's own, with a reward, or one that a power-up has put.
struct SpecialSquareVO {
    std::string type;
    RewardPtr rewardVO;
};
using SpecialSquarePtr = std::shared_ptr<const SpecialSquareVO>;

} // namespace bingo

#pragma once

#include "platform/display/Container.h"
#include "platform/display/TextureAtlas.h"
#include "src/shared/app/Patterns.h"

namespace bingo {

/// A small card that shows winning patterns one after another, with the atlas's "pattern_grid" and
/// "pattern_cell": `add<BingoPatternViewer>(atlas)->setActiveBingoPatterns(set->patternsAsArray())`.
class BingoPatternViewer final : public platform::Container {
public:
    /// How large the pictures are, and over which part of the grid the cells are spread. As the art is.
    struct Look {
        platform::Point grid{360, 360}, cell{41, 41};
        platform::Rect zone{40, 39, 283, 284};
        double seconds = 2;
    };
    explicit BingoPatternViewer(const platform::TextureAtlas& atlas) : BingoPatternViewer(atlas, Look{}) {}
    BingoPatternViewer(const platform::TextureAtlas& atlas, const Look& look);

    void setActiveBingoPatterns(std::vector<Pattern::Cells> patterns);

private:
    void next();

    const double seconds_;
    std::vector<std::shared_ptr<platform::DisplayObject>> cells_;
    std::vector<Pattern::Cells> patterns_;
    std::size_t next_ = 0;
    std::shared_ptr<platform::Timer> timer_;
};

} // namespace bingo

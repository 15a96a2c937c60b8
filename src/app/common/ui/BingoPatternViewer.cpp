/*
 * Lays 25 cells over a grid once, and from then on only shows or hides them. A timer steps through
 * the patterns and starts again after the last.
 */
#include "src/app/common/ui/BingoPatternViewer.h"

#include "platform/display/Image.h"

namespace bingo {

using platform::Image;

BingoPatternViewer::BingoPatternViewer(const platform::TextureAtlas& atlas, const Look& look)
    : seconds_(look.seconds) {
    add<Image>(atlas["pattern_grid"])->setSize(look.grid.x, look.grid.y);
    // The card is 104 units wide: a margin of 4, and 20 for each cell.
    for (int i = 0; i < 25; ++i) {
        const auto cell = add<Image>(atlas["pattern_cell"]);
        // Cells run row by row, as the entries of a pattern do. Cell 7 is in column 2 of row 1, so
        // its x is 40 + 44 / 104 * 283, about 160.
        cell->setPlace({look.zone.x + (i % 5 * 20 + 4) / 104.0 * look.zone.width,
                        look.zone.y + (i / 5 * 20 + 4) / 104.0 * look.zone.height, look.cell.x, look.cell.y});
        cell->setVisible(false);
        cells_.push_back(cell);
    }
}

void BingoPatternViewer::setActiveBingoPatterns(std::vector<Pattern::Cells> patterns) {
    patterns_ = std::move(patterns);
    next_ = 0;
    next();
    // One timer serves all later lists, so a new first pattern may stand for less than a full
    // interval.
    if (!timer_) timer_ = every(seconds_, &BingoPatternViewer::next);
}

void BingoPatternViewer::next() {
    // Without patterns all cells are hidden.
    const Pattern::Cells shown = patterns_.empty() ? Pattern::Cells{} : patterns_[next_];
    for (std::size_t i = 0; i < cells_.size(); ++i) cells_[i]->setVisible(shown[i]);
    if (!patterns_.empty()) next_ = (next_ + 1) % patterns_.size();
}

} // namespace bingo

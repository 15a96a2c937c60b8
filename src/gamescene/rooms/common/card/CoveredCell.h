#pragma once

#include "src/gamescene/rooms/common/Scenery.h"
#include "src/gamescene/rooms/common/card/BaseCardCell.h"

namespace bingo {

/// Of the five runners, rats, elves or bars of a card, as the names of their pictures have them.
inline const std::array<std::string, 5> FIVE_COLOURS{"red", "blue", "green", "yellow", "purple"};
inline const std::string& colourOf(int line) { return FIVE_COLOURS.at(static_cast<std::size_t>(line)); }

/// A cell whose number stands on a cover: a door, ice, fog. A confirmed daub opens it and leaves the cell
/// bare, with no number, daub or reward.
///
///     struct HatchCell final : CoveredCell {
///         Timeline createCover(Scenery& cover) override {
///             return Timeline().to(cover.picture("hatch", WHOLE_CELL), 0.2, {.width = 0});
///         }
///     };
class CoveredCell : public RegularCardCell {
public:
    /// The free cell is never daubed; its card opens it with this, half a second later.
    virtual void playCenterCell();

    /// A free daub's mark goes with the cover.
    bool keepsFreeDaub() const override { return false; }
    void showValidBingoOverlay() override;
    void showInvalidBingoOverlay() override;

protected:
    /// Draws the cover, under the number, and gives the motion in which it opens.
    virtual platform::Timeline createCover(Scenery& cover) = 0;
    /// Writes how number and daub go meanwhile; in the free cell, its picture.
    virtual void fadeMarks(platform::Timeline& opening);
    /// Whether a bingo, good or bad, colours it.
    virtual bool takesOverlays() const { return true; }

    void initialize() override;
    void onValidateDaub() override;
    void onRewardDisplayed() override { addAbove(reward, *cover); }

    std::shared_ptr<Scenery> cover;

private:
    void open();

    platform::Timeline opening_{this};
};

} // namespace bingo

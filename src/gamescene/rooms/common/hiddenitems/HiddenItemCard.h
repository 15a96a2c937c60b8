#pragma once

#include "src/gamescene/rooms/common/card/BaseCard.h"
#include "src/gamescene/rooms/common/card/CoveredCell.h"
#include "src/gamescene/rooms/common/hiddenitems/HidingPlaces.h"

namespace bingo {

class DemoCard;

/// A card that hides five items under its cells, one in each column, and is won when all are found. A room's
/// card draws them, and has a bingo of its own.
class HiddenItemCard : public BaseCard {
public:
    /// Hides the items. One under the free cell, which nobody daubs, is found at once.
    void setPattern(const HidingPlaces& places);
    /// Finds what lies under a cell, and starts its reveal. False if nothing does.
    bool checkItemAt(CellPlace place);
    /// True from the fifth find on. Its reveal may still run.
    bool hasFoundAll() const { return found_.all(); }
    /// A reveal has ended with all five found. Where reveals overlap, the last may still run.
    bool hasAllAnimationComplete() const { return allAnimationComplete_; }
    /// At once if all five items have been found and revealed, or else as soon as they are.
    void showValidBingoWhenRevealed();

protected:
    /// The card says that event on itself whenever a reveal ends with all five found.
    explicit HiddenItemCard(EventType<Event> allFound) : allFound_(allFound) {}

    /// Draws the item of a place's column there, and gives its reveal.
    virtual platform::Timeline setItemAt(CellPlace place) = 0;
    /// For what moves when an item is found, and is not waited for.
    virtual void onFound(int /*column*/) {}

    /// Adds a layer on top that takes no touches.
    std::shared_ptr<Scenery> addLayer();

private:
    struct Item {
        CellPlace place;
        platform::Timeline reveal;
    };
    void onRevealComplete();
    void onAllFound();

    const EventType<Event> allFound_;
    std::vector<Item> items_;
    std::bitset<5> found_;
    bool allAnimationComplete_ = false;
};

/// A part for a timeline: an event bubbles up from a piece of a card.
platform::Timeline tell(platform::DisplayObject& piece, const EventType<Event>& event);

/// Its cells: the free one is open from the start, and a bingo colours none.
class HiddenItemCell : public CoveredCell {
public:
    void setCenterDaub() override { cover->setVisible(false); }

protected:
    bool takesOverlays() const override { return false; }
};

/// One whose cover folds away to the left.
class TileCell final : public HiddenItemCell {
    platform::Timeline createCover(Scenery& cover) override;
    void fadeMarks(platform::Timeline& opening) override;
};

/// Gives a popup's card its cells: each a cover with a number, but for the free one and those that are open.
void addClosedCells(DemoCard& card, std::string_view cover, const std::string& digits,
                    std::initializer_list<CellPlace> open);

} // namespace bingo

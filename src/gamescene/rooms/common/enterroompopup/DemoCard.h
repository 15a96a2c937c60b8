#pragma once

#include "src/gamescene/rooms/common/CellPlace.h"
#include "src/gamescene/rooms/common/Scenery.h"

namespace bingo {

/// A cell of the demonstration card, in the units of a real one: WHOLE_CELL and CENTRED_CELL fill it.
class DemoCell : public Scenery {
public:
    DemoCell(platform::TextureAtlas atlas, CellPlace place);

    const CellPlace place;

    /// Its number, which is the same in all rooms. That of the free cell is empty.
    std::shared_ptr<platform::DisplayObject> addNumber(const std::string& digitsName = "number_",
                                                       double height = 84);
    /// As the plainest room shows it: a number, a white one on a daub, or the free cell's picture.
    void addPlain(bool isDaubed = false);
};

/// The small card of a popup that tells how a room is won. It has the units of a real card (BaseCard::FRAME
/// and GRID), so a room's figures fit both. The room adds the layers that it wants, from the bottom up:
///
///     DemoCard& card = addDemoCard();
///     card.addGrid();
///     card.addKeyAndCoin({2, 1}, {1, 2});
///     card.addCells([](DemoCell& cell) { cell.picture("bush", WHOLE_CELL), cell.addNumber(); });
///     card.addFrame();
///     card.picture("egg", DemoCard::centreOf({1, 4}, {164, 164}), Pivot::CENTRE);
class DemoCard : public Scenery {
public:
    using Scenery::Scenery;

    /// The middle of a cell, with a size.
    static platform::Rect centreOf(CellPlace place, platform::Point size = {});

    void addGrid();
    Picture addReward(std::string_view name, CellPlace place);
    void addKeyAndCoin(CellPlace key, CellPlace coin);
    /// Adds all 25, row by row, and has each drawn.
    void addCells(const std::function<void(DemoCell&)>& draw);
    DemoCell& cell(CellPlace place) const { return *cells_.at(static_cast<std::size_t>(place.index())); }
    /// The colour of a bingo on all cells, as one transparent layer.
    std::shared_ptr<Scenery> addWinOverlay();
    void addFrame();

    /// Adds a transparent word over the middle of the grid, and gives the 0.82 s in which it pops up: it
    /// widens with one ease and wobbles with the other, to 728 x 204 times the scale.
    platform::Timeline addBanner(std::string_view name, double scale = 4.0 / 3,
                                 const platform::Ease& in = platform::quadIn,
                                 const platform::Ease& out = platform::quadOut);

    platform::Rect naturalBounds() const override;

private:
    std::vector<std::shared_ptr<DemoCell>> cells_;
};

} // namespace bingo

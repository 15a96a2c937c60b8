/*
 * Draws a demo card and restamps it with the next winning shape every 0.7 seconds. createContent
 * fills cells_ with the place, stamp and number of each cell, and showNextShape later only
 * switches their visibility, so the content has to exist before show is called.
 */
#include "src/gamescene/rooms/quazzle/QuazzleEnterRoomPopup.h"

#include "src/gamescene/rooms/common/card/BaseCardCell.h"
#include "src/gamescene/rooms/quazzle/WinningShapes.h"

namespace bingo {

void QuazzleEnterRoomPopupSkin::createContent() {
    addBody({872, 176, 752, 728});
    mainContainer->picture("popup_s1", {1110, 198, 274, 38});
    mainContainer->picture("popup_s2", {842, 182, 818, 274});
    mainContainer->picture("popup_s3", {894, 442, 726, 320});

    DemoCard& card = addDemoCard(0.65, {80, 136});
    card.addGrid();
    card.addKeyAndCoin({2, 1}, {1, 2});
    card.addCells([this](DemoCell& cell) {
        const auto stamp =
            cell.picture("daub_quazzle", {CENTRED_CELL.x, CENTRED_CELL.y, 184, 160}, Pivot::CENTRE);
        stamp->setVisible(cell.place == FREE_CELL);
        cells_.push_back({cell.place, stamp, cell.addNumber("number_", 80)});
    });
    card.addFrame();
    card.picture("bingoBtn_on", {200, 1036, 656, 152});
}

void QuazzleEnterRoomPopupSkin::show() {
    BaseEnterRoomPopupSkin::show();
    // shown_ is 0 only until the first shape is drawn, so a second show() starts no second timer;
    // it just moves on by one shape.
    if (shown_ == 0) every(0.7, &QuazzleEnterRoomPopupSkin::showNextShape);
    showNextShape();
}

void QuazzleEnterRoomPopupSkin::showNextShape() {
    // The rows and the columns come before the corners here.
    static constexpr std::size_t order[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 0, 11, 12};
    // The corners are shape 0 and come eleventh, after five rows and five columns. The remainder
    // starts the round again after thirteen.
    const WinningShape& shape = winningShapes()[order[shown_++ % std::size(order)]];
    for (const auto& [place, stamp, number] : cells_) {
        stamp->setVisible(place == FREE_CELL || std::ranges::count(shape, place) > 0);
        number->setVisible(!stamp->visible());
    }
}

} // namespace bingo

/*
 * Builds a card from its record and plays what happens to it as a whole: the reveal of its special
 * squares, and its bingo, valid or not. build() has to run first, as the rest reads the record,
 * the atlas and the cells it sets up. The bingo methods write into one shared timeline between
 * startBingo() and playBingo(), adding pieces that spread() and getLogoTimeline() return unplayed.
 * RegularCard adds a button whose tap disables the card, then bubbles the call up to the
 * container.
 */
#include "src/gamescene/rooms/common/card/BaseCard.h"

#include "platform/touch/Touch.h"
#include "src/gamescene/rooms/common/card/CardContainerViewEvent.h"

namespace bingo {

using namespace platform;

void BaseCard::build(const TextureAtlas& atlas, CardAnimator& animator, CardPtr record) {
    textureAtlas = atlas;
    record_ = std::move(record);
    setName("card_" + std::to_string(cardId()));
    // Set before initialize(), so that a card can name another cell class there and replace this
    // default.
    setCellClass<RegularCardCell>();
    initialize();
    if (!gridContainer->parent()) throw std::logic_error("a card has to add its gridContainer");
    for (const CardItemPtr& item : record_->cells) {
        const auto made = cellClass_();
        made->build(atlas, animator, item);
        made->setPosition(GRID.x + item->gridPos.x * CELL_WIDTH, GRID.y + item->gridPos.y * CELL_HEIGHT);
        // Slots follow the order of the record's cells, not their gridPos, so cell(CellPlace)
        // finds the right one only while that order runs column by column.
        if (cells_.size() == CENTRE_SLOT) made->setCenterDaub();
        cells_.push_back(gridContainer->add(made));
    }
    onCellCreated();
}

void BaseCard::initialize() {
    addPart(GRID_IMAGE);
    add(gridContainer);
    addPart(FRAME_IMAGE);
}

double BaseCard::aspectRatio() const {
    const Texture frame = textureAtlas[FRAME_IMAGE.picture];
    return frame.width() / frame.height();
}

void BaseCard::show() {
    showTimeline_.kill();
    double delay = 0;
    for (const auto& each : cells_) {
        // The wait grows before the call is set, so the first special square shows at 0.3 s, and a
        // plain cell shares the time of the special one before it.
        if (each->cellData().specialSquare.get()) delay += 0.3;
        showTimeline_.at(delay).call([&shown = *each] { shown.show(); });
    }
    showTimeline_.play();
}

Timeline& BaseCard::startBingo() {
    setEnabled(false);
    return bingoTimeline_.kill();
}

Timeline BaseCard::spread(void (BaseCardCell::*overlay)()) {
    Timeline rings;
    for (const auto& each : cells_) {
        const auto [column, row] = each->cellData().gridPos;
        // Steps from the middle, counted along columns and rows: the centre starts at 0, its
        // neighbour (2, 1) at 0.15 s, the corner (0, 0) at 0.15 * 4 = 0.6 s.
        rings.at(0.15 * (std::abs(column - 2) + std::abs(row - 2))).call([&covered = *each, overlay] {
            (covered.*overlay)();
        });
    }
    return rings;
}

Timeline BaseCard::getLogoTimeline() {
    static constexpr struct {
        std::string_view picture;
        double fromX, fromWidth, x, width, start;
    } letters[] = {
        {"bingo_b", -200, 292, 48, 192, 0.2},  {"bingo_i", 76, 182, 228, 120, 0.26},
        {"bingo_n", 240, 300, 336, 198, 0.32}, {"bingo_g", 524, 296, 522, 195, 0.38},
        {"bingo_o", 802, 292, 706, 192, 0.44}, {"bingo_ex", 1084, 168, 892, 110, 0.5},
    };
    Timeline logo;
    for (const auto& letter : letters) {
        const auto image =
            addPart({letter.picture, Rect{letter.fromX, 371, letter.fromWidth, 426}, Part::TRANSPARENT});
        logo.at(letter.start).to(image, 0.15, {.place = Rect{letter.x, 444, letter.width, 280}, .alpha = 1});
    }
    return logo;
}

void BaseCard::showInvalidBingo() {
    const auto [x, y] = FRAME.center();
    const auto cross = addPart({"bingo_invalid_x", Rect{x, y, 1580, 1478}, Pivot::CENTRE, Part::TRANSPARENT});
    Timeline& bingo = startBingo().add(spread(&BaseCardCell::showInvalidBingoOverlay));
    bingo.at(0.1).to(cross, 0.3, {.size = {526, 492}, .rotation = 360, .alpha = 1});
    // From here the width swings around 752 in ever smaller steps, 828, 714, 790, and comes to
    // rest there.
    bingo.at(0.3).to(cross, 0.2, {.size = {828, 774}});
    bingo.at(0.5).to(cross, 0.08, {.size = {714, 668}});
    bingo.at(0.58).to(cross, 0.08, {.size = {790, 740}});
    bingo.at(0.66).to(cross, 0.08, {.size = {752, 704}});
    playBingo();
}

void RegularCard::initialize() {
    BaseCard::initialize();
    bingoButton = addPart({"bingoBtn_on", {200, 1036, 656, 152}});
    bingoButton->setTouchable(true);
    on(bingoButton->events(), Tap::TYPE, &RegularCard::buttonClickHandler);
}

void RegularCard::setEnabled(bool enabled) {
    // Needs the button, so it can't run before initialize(). startBingo() comes through here too,
    // and so greys the button.
    bingoButton->setTint(enabled ? 0xFFFFFF : 0x666666);
    BaseCard::setEnabled(enabled);
}

void RegularCard::buttonClickHandler() {
    if (!enabled()) return; // a second finger was down already
    setEnabled(false);
    bubble(DataEvent<int>(CardContainerViewEvent::CALL_BINGO, cardId()));
}

void RegularCard::showValidBingo() {
    startBingo().add(getOverlayTimeline()).at(0.2).add(getLogoTimeline());
    playBingo();
}

} // namespace bingo

#pragma once

#include "src/gamescene/rooms/common/card/BaseCardCell.h"

namespace bingo {

/// One card with its 25 cells. A theme's card names its cells, marks some of them, and has its own bingo:
///
///     class SevenCard final : public BaseCard {
///         void initialize() override { setCellClass<SevenCell>(), BaseCard::initialize(); }
///         void onCellCreated() override { for (const int slot : SEVEN) cell<SevenCell>(slot).addDoor(); }
///         void showValidBingo() override {
///             startBingo().at(0.3).call(&SevenCard::glow).at(1.1).add(getOverlayTimeline());
///             playBingo();
///         }
///     };
class BaseCard : public Figure {
public:
    static constexpr platform::Rect FRAME{0, 0, 1056, 1232}, GRID{48, 188, 5 * CELL_WIDTH, 5 * CELL_HEIGHT};
    /// Slots count column by column, each from the top.
    static constexpr int CENTRE_SLOT = 12;

    /// The container calls this once: initialize(), the cells, onCellCreated(). The card is enabled then.
    void build(const platform::TextureAtlas& atlas, CardAnimator& animator, CardPtr record);

    CardVO& cardVO() const { return *record_; }
    int cardId() const { return record_->id; }
    double aspectRatio() const;

    const std::vector<std::shared_ptr<BaseCardCell>>& cells() const { return cells_; }
    template <class Cell = BaseCardCell> Cell& cell(int slot) const {
        return dynamic_cast<Cell&>(*cells_.at(static_cast<std::size_t>(slot)));
    }
    template <class Cell = BaseCardCell> Cell& cell(CellPlace place) const {
        return cell<Cell>(place.slot());
    }
    BaseCardCell& getCellByPosition(PositionSD gridPos) const { return cell(CellPlace::of(gridPos)); }
    /// The middle of a cell, in the card's units.
    static constexpr platform::Point centreOf(CellPlace place) {
        return {GRID.x + (place.column + 0.5) * CELL_WIDTH, GRID.y + (place.row + 0.5) * CELL_HEIGHT};
    }

    /// A card that isn't enabled takes no touches.
    bool enabled() const { return touchable(); }
    virtual void setEnabled(bool enabled) { setTouchable(enabled); }

    /// Reveals the special squares, one after another.
    virtual void show();
    virtual void hide() { setVisible(false); }
    virtual void showValidBingo() {}
    virtual void showInvalidBingo();

    platform::Rect naturalBounds() const override { return FRAME; }

protected:
    /// Adds the grid's picture, `gridContainer` and the frame. A card with other layers replaces this, and
    /// adds `gridContainer` where its cells belong.
    virtual void initialize();
    virtual void onCellCreated() {}

    /// Before the cells are made. Without it, each is a RegularCardCell.
    template <class Cell> void setCellClass() {
        cellClass_ = []() -> std::shared_ptr<BaseCardCell> { return platform::make<Cell>(); };
    }

    /// Disables the card, and gives the empty timeline of its bingo to be written.
    platform::Timeline& startBingo();
    /// Plays what was written.
    void playBingo() { bingoTimeline_.play(); }
    /// Parts for that timeline: the cells' colour spreads from the middle (0.6 s); the letters of "BINGO!"
    /// fly in (0.65 s).
    platform::Timeline getOverlayTimeline() { return spread(&BaseCardCell::showValidBingoOverlay); }
    platform::Timeline getLogoTimeline();

    static constexpr Part GRID_IMAGE{"numberContainer", GRID}, FRAME_IMAGE{"card", FRAME};
    const std::shared_ptr<platform::Container> gridContainer = platform::make<platform::Container>();

private:
    platform::Timeline spread(void (BaseCardCell::*overlay)());

    CardPtr record_;
    std::shared_ptr<BaseCardCell> (*cellClass_)() = nullptr;
    std::vector<std::shared_ptr<BaseCardCell>> cells_;
    platform::Timeline showTimeline_{this}, bingoTimeline_{this};
};

/// The card of the rooms where the player calls bingo, with its button.
class RegularCard : public BaseCard {
public:
    void setEnabled(bool enabled) override;
    void showValidBingo() override;

protected:
    void initialize() override;
    virtual void buttonClickHandler();

    std::shared_ptr<platform::Image> bingoButton;
};

} // namespace bingo

/*
 * Turns confirmed daubs into stamps and lights the winning cells one by one when a bingo is
 * confirmed. The mediator registers the card class, the card registers the cell class, and the
 * cell creates its glow, stamp and ring transparent so that later timelines only have to animate
 * them. On a confirmed bingo the mediator hands the card its shape before it asks the skin to show
 * the win, because showValidBingo reads that shape.
 */
#include "src/gamescene/rooms/quazzle/QuazzleCard.h"

#include "src/gamescene/rooms/quazzle/WinningShapes.h"

namespace bingo {

using namespace platform;

namespace {

class QuazzleCardCell final : public RegularCardCell {
public:
    void playGlow() { tween(this, glow_, 0.2, {.alpha = 1}); }
    void setCenterDaub() override { daubImage = addPart({"daub_quazzle", WHOLE_CELL}); }
    /// A free daub's mark gives way to the stamp.
    bool keepsFreeDaub() const override { return false; }

private:
    void initialize() override {
        RegularCardCell::initialize();
        glow_ = addPart({"caseGlow", WHOLE_CELL, Part::TRANSPARENT});
        stamp_ = addPart({"daub_quazzle", Rect{CENTRED_CELL.x, CENTRED_CELL.y, 230, 202}, Pivot::CENTRE,
                          Part::TRANSPARENT});
        ring_ = addPart({"mini_stroke", CENTRED_CELL, Pivot::CENTRE, Part::TRANSPARENT});
    }

    void onValidateDaub() override {
        RegularCardCell::onValidateDaub();
        hideRewardImage();
        Timeline stamping(this);
        stamping.to({daubImage, digitsContainerValid}, 0.1, {.alpha = 0})
            .to(digitsContainer, 0.35, {.alpha = 0});
        // The stamp appears while it goes from 230 by 202 to 138 by 120, swells to 208 by 180 and
        // settles at 184 by 160, as the ring bursts out from nothing and fades.
        stamping.set(ring_, {.size = 0, .alpha = 1}).to(stamp_, 0.2, {.size = {138, 120}, .alpha = 1});
        stamping.at(0.2).to(ring_, 0.1, {.size = 1.1 * CELL_WIDTH}).to(stamp_, 0.1, {.size = {208, 180}});
        stamping.at(0.3).to(ring_, 0.1, {.size = 0.3 * CELL_WIDTH, .alpha = 0});
        stamping.to(stamp_, 0.1, {.size = {184, 160}}).play();
    }

    std::shared_ptr<Image> glow_, stamp_, ring_;
};

class QuazzleCard final : public RegularCard {
public:
    void setValidPattern(WinningShape shape) { validPattern_ = std::move(shape); }

    /// The shape, the colour and the letters, one after the other.
    void showValidBingo() override {
        Timeline& bingo = startBingo();
        // The first cell glows at 1 second and the others 0.1 apart, so a line of five runs from
        // 1.0 to 1.4. An empty shape lights nothing, and the overlay and the logo still play.
        for (double start = 1; const CellPlace place : validPattern_) {
            bingo.at(start).call([this, place] { cell<QuazzleCardCell>(place).playGlow(); });
            start += 0.1;
        }
        bingo.then().add(getOverlayTimeline()).then().add(getLogoTimeline());
        playBingo();
    }

private:
    void initialize() override {
        RegularCard::initialize();
        setCellClass<QuazzleCardCell>();
    }

    WinningShape validPattern_;
};

} // namespace

void QuazzleCardContainerMediator::postConstruct() {
    skin->setCardClass<QuazzleCard>();
    RegularCardContainerMediator::postConstruct();
}

/// Unlike other rooms, this one tells the rewards portal of no bingo.
void QuazzleCardContainerMediator::onBingoCallResult(const BingoCallConfirmEvent& result) {
    if (result->success != ConfirmTypeEnum::OK) return skin->showInvalidBingoCalled(result->cardId);
    const auto card = skin->card<QuazzleCard>(result->cardId);
    if (!card) return;
    const CardPtr record = cardModel->getCardById(result->cardId);
    // A missing record gives an empty shape, which also clears one left from before.
    card->setValidPattern(record ? winningShapeOf(*record) : WinningShape{});
    skin->showValidBingoCalled(result->cardId);
}

} // namespace bingo

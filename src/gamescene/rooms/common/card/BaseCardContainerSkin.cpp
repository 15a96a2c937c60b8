/*
 * Makes the cards of a round, lays them out, and passes commands on to all of them or to the one
 * with a given id. The card class has to be named before createCards(), which ends in the
 * subclass's placeCards(). One experience label is built by createXPAnim() and lent to whichever
 * card was daubed last. The double-bonus animations play on overlays added above the board.
 */
#include "src/gamescene/rooms/common/card/BaseCardContainerSkin.h"

#include "src/gamescene/rooms/common/card/CardContainerViewEvent.h"
#include "src/gamescene/rooms/common/card/DoubleAnimations.h"

namespace bingo {

using namespace platform;

namespace {
const Logger logger("com.varno.bingo.gamescene.rooms.common.card::BaseCardContainerSkin");
}

BaseCardContainerSkin::BaseCardContainerSkin()
    : ScenePanel({{0, 23, 81.25, 75.2}, {1664, 1027}}, {{0, 19.7, 77.34, 80.2}, {1584, 1232}}) {
    setCardClass<RegularCard>();
}

void BaseCardContainerSkin::initialize() {
    cardAnimator->textureAtlas = textureAtlas;
    view->setName("cardContainer");
    board = view->add<Container>();
}

void BaseCardContainerSkin::createCards(const std::vector<CardPtr>& cardsData) {
    // The timeline's calls hold plain references to the cards, so it has to stop before they are
    // released.
    showTimeline_.kill();
    board->removeAll();
    cards_.clear();
    for (const CardPtr& record : cardsData) {
        cards_.push_back(board->add(cardClass_()));
        cards_.back()->build(textureAtlas, *cardAnimator, record);
    }
    // placeIn() reads the first card, so an empty list must not get there.
    if (!cards_.empty()) placeCards();
}

void BaseCardContainerSkin::placeIn(const Rect& area, std::span<const std::shared_ptr<BaseCard>> some,
                                    std::size_t columns) {
    const double across = static_cast<double>(columns);
    const double down = std::ceil(static_cast<double>(some.size()) / across);
    const double ratio = some.front()->aspectRatio();
    // The tighter of the two directions decides, with the first card's ratio for all. Three cards
    // in two columns on an area of 1600 x 1400 from the origin, at a ratio of 6/7, need two rows:
    // the width is min(800, 700 * 6/7) = 600, the height 700, the corner (200, 0), and the third
    // card goes to (200, 700).
    const double width = std::min(area.width / across, area.height / down * ratio), height = width / ratio;
    const Point corner{area.center().x - across * width / 2, area.center().y - down * height / 2};
    for (std::size_t i = 0; i < some.size(); ++i)
        some[i]->setPlace({corner.x + static_cast<double>(i % columns) * width,
                           corner.y + static_cast<double>(i / columns) * height, width, height});
}

BaseCard* BaseCardContainerSkin::find(int id) const {
    const auto found = std::ranges::find(cards_, id, &BaseCard::cardId);
    if (found != cards_.end()) return found->get();
    logger.warn("There is no card {0}", id);
    return nullptr;
}

void BaseCardContainerSkin::showCards() {
    showTimeline_.kill();
    // second++ hands over the old value: the first card starts at 0 s, the next at 1 s.
    for (double second = 0; const auto& each : cards_)
        showTimeline_.at(second++).call([this, &shown = *each] {
            shown.show();
            view->bubble(Event(CardContainerViewEvent::START_SHOW_CARD));
        });
    showTimeline_.play();
}

void BaseCardContainerSkin::hideCards() {
    for (const auto& each : cards_) each->hide();
}

void BaseCardContainerSkin::freezeCards() {
    for (const auto& each : cards_) each->setEnabled(false);
}

void BaseCardContainerSkin::unfreezeCards() {
    for (const auto& each : cards_) each->setEnabled(true);
}

void BaseCardContainerSkin::showValidBingoCalled(int cardId) {
    if (BaseCard* called = find(cardId)) called->showValidBingo();
}

void BaseCardContainerSkin::showInvalidBingoCalled(int cardId) {
    if (BaseCard* called = find(cardId)) called->showInvalidBingo();
}

void BaseCardContainerSkin::createXPAnim(int amount) {
    // Stops a flight that still moves the old label. The new one has no parent until
    // displayRewardXP() gives it to a card.
    xpTimeline_.kill();
    if (xpLabel_) xpLabel_->removeFromParent();
    xpLabel_ = make<Container>();
    xpLabel_->setName("xp+" + std::to_string(amount));
    xpLabel_->setTouchable(false);
    const auto append = [&](const std::string& picture) {
        const double end = xpLabel_->width();
        xpLabel_->add<Image>(textureAtlas["xp_" + picture])->setX(end);
    };
    append("plus");
    // A negative amount shows as 0; 12 gives the pictures for plus, 1, 2 and xp, each set at the
    // right end of those before.
    for (const char digit : std::to_string(std::max(amount, 0))) append({digit});
    append("xp");
}

void BaseCardContainerSkin::displayRewardXP(int cardId, PositionSD gridPos) {
    BaseCard* daubed = find(cardId);
    if (!daubed || !xpLabel_) return;
    const BaseCardCell& cell = daubed->getCellByPosition(gridPos);
    daubed->add(xpLabel_);
    // Makes the label 200 units wide, however many digits it has. Scale, place and opacity are all
    // set anew, as the last flight changed them and the steps below are relative.
    xpLabel_->setScale(200 / xpLabel_->naturalBounds().width);
    xpLabel_->setPosition(cell.x(), cell.y());
    xpLabel_->setAlpha(1);
    xpTimeline_.kill().to(xpLabel_, 0.2, {.y = by(-106), .scale = by(0.22)});
    xpTimeline_.then().to(xpLabel_, 0.5, {.y = by(-24)});
    xpTimeline_.then().to(xpLabel_, 0.3, {.y = by(-40), .alpha = 0}).play();
}

Figure& BaseCardContainerSkin::newOverlay() {
    const auto overlay = view->add<Figure>(textureAtlas);
    overlay->setTouchable(false);
    overlay->setPivot(BaseCard::GRID.width / 2, BaseCard::GRID.height / 2);
    // Fits the grid's height to the panel: a design 1232 high gives 1232 / 840, about 1.47.
    overlay->setScale(design().y / BaseCard::GRID.height);
    overlay->setPosition(design().x / 2, design().y / 2);
    return *overlay;
}

void BaseCardContainerSkin::showDoubleCoinsAnimation() { DoubleCoinsAnimationHelper::animate(newOverlay()); }

void BaseCardContainerSkin::showDoubleXPAnimation() { DoubleXPAnimationHelper::animate(newOverlay()); }

} // namespace bingo

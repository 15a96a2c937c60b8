#pragma once

#include "src/gamescene/ScenePanel.h"
#include "src/gamescene/rooms/common/animator/CardAnimator.h"
#include "src/gamescene/rooms/common/card/BaseCard.h"

namespace bingo {

/// The board that holds the player's cards for one round. Themes don't replace it: they name their cards.
class BaseCardContainerSkin : public ScenePanel {
public:
    BaseCardContainerSkin();
    void initialize() override;

    /// Without it, each card is a RegularCard.
    template <class Card> void setCardClass() {
        cardClass_ = []() -> std::shared_ptr<BaseCard> { return make<Card>(); };
    }
    /// Replaces the last round's cards.
    virtual void createCards(const std::vector<CardPtr>& cardsData);
    const std::vector<std::shared_ptr<BaseCard>>& cards() const { return cards_; }
    /// The card with this id, or none.
    template <class Card = BaseCard> Card* card(int id) const { return dynamic_cast<Card*>(find(id)); }

    /// Has the cards reveal their squares, one card a second.
    void showCards();
    virtual void hideCards();
    void freezeCards();
    void unfreezeCards();
    void showValidBingoCalled(int cardId);
    void showInvalidBingoCalled(int cardId);
    /// Points at a card that has this number and is out of sight.
    virtual void showHint(int /*ball*/) {}

    /// The label that floats up from each confirmed daub.
    void createXPAnim(int amount);
    void displayRewardXP(int cardId, PositionSD gridPos);
    void showDoubleCoinsAnimation();
    void showDoubleXPAnimation();

protected:
    virtual void placeCards() = 0;
    /// Lays some of the cards out in rows, as large as fits and touching, in the middle of an area.
    static void placeIn(const platform::Rect& area, std::span<const std::shared_ptr<BaseCard>> some,
                        std::size_t columns);

    /// Holds the cards.
    std::shared_ptr<platform::Container> board;

private:
    BaseCard* find(int id) const;
    Figure& newOverlay();

    Inject<CardAnimator> cardAnimator{this};

    std::shared_ptr<BaseCard> (*cardClass_)() = nullptr;
    std::vector<std::shared_ptr<BaseCard>> cards_;
    std::shared_ptr<platform::Container> xpLabel_;
    platform::Timeline showTimeline_{this}, xpTimeline_{this};
};

std::shared_ptr<BaseCardContainerSkin> cardContainerSkin(bool isPhone);

} // namespace bingo

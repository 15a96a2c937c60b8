#include "platform/touch/Touch.h"
#include "src/gamescene/rooms/common/card/BaseCardContainerSkin.h"
#include "src/gamescene/rooms/common/card/CardContainerViewEvent.h"

namespace bingo {

using namespace platform;

namespace {

/// Shows all cards at once.
class CardContainerTabletSkin final : public BaseCardContainerSkin {
    void placeCards() override {
        const std::size_t count = cards().size();
        placeIn({0, 0, design().x, design().y}, cards(), count > 4 ? 3 : std::min<std::size_t>(count, 2));
    }
};

/// Shows two cards at a time. With more, a button or a swipe turns to the page below, and the button glows
/// when a ball is on the page that is out of sight.
class CardContainerPhoneSkin final : public BaseCardContainerSkin {
public:
    void initialize() override {
        const auto [width, height] = design();
        surface_ = view->add<Quad>(width, height, 0);
        surface_->setAlpha(0);
        BaseCardContainerSkin::initialize();
        view->setClip(Rect{0, 0, width, height});

        const double size = height * 200 / 1096;
        const Rect place{width / 2, height - size / 2, size, size};
        glow_ = add({"scroll_button_glow", place, Pivot::CENTRE, Part::TRANSPARENT});
        button_ = add({"scroll_button", place, Pivot::CENTRE});
        for (const auto& each : {glow_, button_}) each->setScaleX(each->scaleY());
        glow_->setTouchable(false);
        setPaged(false);

        pulse_.to(glow_, 0.4, {.alpha = 1}, linear).alternate();
        turn_.to(board, 0.3, {.y = -height}, linear).to({button_, glow_}, 0.3, {.rotation = 180}, linear);
        on(button_->events(), Tap::TYPE, [this] { turnTo(!isScrolled_); });
        on(view->events(), Swipe::ANY, &CardContainerPhoneSkin::onSwipe);
    }

    void createCards(const std::vector<CardPtr>& cardsData) override {
        isScrolled_ = false;
        turn_.stop(0);
        pulse_.stop(0);
        setPaged(cardsData.size() > PER_PAGE);
        BaseCardContainerSkin::createCards(cardsData);
    }

    void hideCards() override {
        BaseCardContainerSkin::hideCards();
        setPaged(false);
    }

    void showHint(int ball) override {
        const auto hasBall = [ball](const CardItemPtr& cell) { return cell->number == ball; };
        for (std::size_t i = 0; isPaged() && i < cards().size(); ++i) {
            const BaseCard& each = *cards()[i];
            if (i / PER_PAGE != currentPage() && each.enabled()
                && std::ranges::any_of(each.cardVO().cells, hasBall))
                pulse_.play();
        }
    }

private:
    static constexpr std::size_t PER_PAGE = 2;

    void placeCards() override {
        const auto [width, height] = design();
        const std::span all(cards());
        const std::size_t columns = std::min(all.size(), PER_PAGE);
        placeIn({0, 0, width, height}, all.first(columns), columns);
        if (isPaged()) placeIn({0, height, width, height}, all.subspan(PER_PAGE), columns);
    }

    bool isPaged() const { return button_->visible(); }
    void setPaged(bool paged) {
        surface_->setVisible(paged);
        glow_->setVisible(paged);
        button_->setVisible(paged);
    }
    std::size_t currentPage() const { return button_->rotation() == 0 ? 0 : 1; }

    void onSwipe(const Swipe& swipe) {
        if (isPaged()) turnTo(swipe.way.y == 0 ? isScrolled_ : swipe.way.y < 0);
    }

    void turnTo(bool scrolled) {
        view->bubble(Event(CardContainerViewEvent::ARROW_CLICKED));
        pulse_.stop(0);
        if (std::exchange(isScrolled_, scrolled) == scrolled) return;
        if (scrolled)
            turn_.forward();
        else
            turn_.reverse();
    }

    /// Catches a swipe beside the cards, and on those that take no touches.
    std::shared_ptr<Quad> surface_;
    std::shared_ptr<Image> button_, glow_;
    Timeline pulse_{this}, turn_{this};
    bool isScrolled_ = false;
};

} // namespace

std::shared_ptr<BaseCardContainerSkin> cardContainerSkin(bool isPhone) {
    if (isPhone) return make<CardContainerPhoneSkin>();
    return make<CardContainerTabletSkin>();
}

} // namespace bingo

#pragma once

#include "src/app/common/ui/Figure.h"

namespace bingo {

/// What the board's window shows first when the day's free chip is waiting: the logo, the chip on a card, and
/// a button that leads to the board.
class ClassicDailyReward : public Figure {
public:
    static constexpr EventType<Event> BUTTON_SELECTED{"ClassicDailyReward.BUTTON_SELECTED"},
        ANIMATION_COMPLETE{"ClassicDailyReward.ANIMATION_COMPLETE"};

    using Figure::Figure;

    /// Builds it and begins its show.
    void initialize();
    void playHideAnimation();

protected:
    /// Each adds its pictures, and how they come and go.
    virtual void createInfoText();
    virtual void createChip();

    platform::Timeline show_{this}, hide_{this};

private:
    void createLogo();
    void createButton();
    void createCards();
};

/// The same during a special event: the message is on a ribbon, and rays turn behind the chip.
class SpecialDailyReward final : public ClassicDailyReward {
public:
    using ClassicDailyReward::ClassicDailyReward;

private:
    void createInfoText() override;
    void createChip() override;

    platform::Timeline turning_{this};
};

} // namespace bingo

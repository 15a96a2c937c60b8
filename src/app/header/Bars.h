#pragma once

#include "src/app/header/BarParts.h"
#include "src/shared/app/Players.h"

namespace bingo {

/// One balance of the header, or the level. A welcome fill comes with a burst.
class BaseBar : public platform::Container {
public:
    virtual void updateInventory(const InventoryVO& inventory, bool welcomeFill) = 0;

protected:
    explicit BaseBar(platform::TextureAtlas atlas) : atlas(std::move(atlas)) {}
    /// The frame, if there is one, begins at x, and the icon lies over that end.
    void build(const std::string& icon, double x, double middleWidth, bool hasButton);
    void animateFirstInventory();

    const platform::TextureAtlas atlas;
    std::shared_ptr<CurrencyContainer> frame;
    std::shared_ptr<IconContainer> icon;
};

/// A number beside its icon, and the button to buy more, which pulses when little is left.
class BalanceBar : public BaseBar {
public:
    struct Kind {
        std::string_view name, icon;
        int (*value)(const InventoryVO&);
        int low;
        /// Where the number ends, and the width of the frame's middle.
        double right, middleWidth;
        platform::EventKind pressed;
    };

    BalanceBar(const platform::TextureAtlas& atlas, const Kind& kind);
    void updateInventory(const InventoryVO& inventory, bool welcomeFill) override;

protected:
    std::shared_ptr<DigitsDisplay> addNumber();
    /// Lets the figures end at their place, smaller if they would reach the icon.
    void fitFigures();

    const Kind& kind;
    /// All that is read as the balance, left of its origin.
    std::shared_ptr<platform::Container> figures;
    std::shared_ptr<DigitsDisplay> count;
};

/// The tickets, with their cap and the time until more come.
class EnergyBar final : public BalanceBar {
public:
    EnergyBar(const platform::TextureAtlas& atlas, const Kind& kind);
    void updateInventory(const InventoryVO& inventory, bool welcomeFill) override;
    void setRemainingTime(int seconds);

private:
    void setCap(int cap);

    std::shared_ptr<platform::Image> slash_;
    std::shared_ptr<DigitsDisplay> cap_;
    std::shared_ptr<TimerContainer> timer_;
    bool isTimerOpen_ = false;
};

/// The level on its star. A tablet's has a frame that shows the way to the next one, a phone's has none.
class LevelBar final : public BaseBar {
public:
    LevelBar(const platform::TextureAtlas& atlas, bool hasFrame);
    void updateInventory(const InventoryVO& inventory, bool welcomeFill) override;

private:
    void showLevel(int level);

    std::shared_ptr<DigitsDisplay> level_;
    /// What stands for a level of three digits.
    std::shared_ptr<platform::Container> maximum_;
};

} // namespace bingo

#pragma once

#include "src/app/popup/framework/FramedPopup.h"
#include "src/shared/app/Sales.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

struct HardCurrencyViewEvent {
    static constexpr EventType<Event> CLOSE_BTN_CLICKED{"HardCurrencyViewEvent.CLOSE_BTN_CLICKED"},
        CASH_TAB_CLICKED{"HardCurrencyViewEvent.CASH_TAB_CLICKED"},
        COINS_TAB_CLICKED{"HardCurrencyViewEvent.COINS_TAB_CLICKED"},
        FREE_CASH_OFFER_CLICKED{"HardCurrencyViewEvent.FREE_CASH_OFFER_CLICKED"},
        FREE_COINS_OFFER_CLICKED{"HardCurrencyViewEvent.FREE_COINS_OFFER_CLICKED"},
        FREE_CASH_EARN_CLICKED{"HardCurrencyViewEvent.FREE_CASH_EARN_CLICKED"},
        FREE_COINS_EARN_CLICKED{"HardCurrencyViewEvent.FREE_COINS_EARN_CLICKED"},
        ITEM_SELECTED{"HardCurrencyViewEvent.ITEM_SELECTED"};
    /// Carries the item that is selected on the tab that shows. A tab without rows has none.
    static constexpr DataType<SaleItemPtr> BUY_BUTTON_CLICKED{"HardCurrencyViewEvent.BUY_BUTTON_CLICKED"};
};

/// A tab for cash and one for coins, each with up to six packs of which one is selected.
class HardCurrencySkin final : public FramedPopup {
public:
    enum State { STATE_CASH, STATE_COINS };

    platform::Rect placeOnCanvas() const override { return {104, 188, 1840, 1160}; }
    void initialize() override;

    void setCurrentState(State state);
    void setBg(const platform::Texture& picture) { background_->setTexture(picture); }
    /// Which of the ways to free cash and coins there are: the offer wall, and videos.
    void setFreeOffers(bool tapJoyEnabled, bool adColonyEnabled);
    /// Builds the rows anew, in this order. The sale's type is one of HardCurrencyType, or empty. At first
    /// the largest pack is selected. In a list that replaces another, it is the same pack as before, if that
    /// costs no more now; else the player has to choose again.
    void setSaleItems(std::string_view saleType, const std::vector<HardCurrencySaleItemVO>& items);

private:
    /// One pack with its radio mark.
    using Row = platform::Container;
    struct Tab {
        std::shared_ptr<platform::Container> page, rows;
        std::shared_ptr<platform::Button> buy, offerWall, video;
        HardCurrencySaleItemVO selected;
    };

    void addTab(State state);
    Row& addRow(Tab& tab, const HardCurrencySaleItemVO& item, bool isDiscount);
    /// A row tells how much of the amount is a bonus, or, at a discount, what the pack cost before.
    void fillExtra(Row& row, const HardCurrencySaleItemVO& item, std::size_t place);
    void fillDiscount(Row& row, const HardCurrencySaleItemVO& item);
    void addIcon(Row& row, const HardCurrencySaleItemVO& item, double x);
    void addText(Row& row, double from, double to, const std::string& text,
                 platform::HAlign align = platform::HAlign::Right, double size = 52);
    void select(Tab& tab, const Row& row, const HardCurrencySaleItemVO& item);

    std::shared_ptr<platform::Image> background_, section_;
    std::shared_ptr<platform::Container> bonusColumn_, priceColumn_;
    std::array<Tab, 2> tabs_;
};

} // namespace bingo

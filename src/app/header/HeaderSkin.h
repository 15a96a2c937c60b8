#pragma once

#include "src/app/common/modulekit/Skin.h"
#include "src/app/header/Bars.h"
#include "src/shared/app/Goods.h"

namespace bingo {

struct HeaderViewEvent {
    static constexpr EventType<Event> OPEN_SETTINGS{"openSettings"},
        CLICK_TICKET_BUTTON{"CLICK_TICKET_BUTTON"}, CLICK_CASH_BUTTON{"CLICK_CASH_BUTTON"},
        CLICK_COIN_BUTTON{"CLICK_COIN_BUTTON"}, CLICK_KEY_BUTTON{"CLICK_KEY_BUTTON"},
        CLICK_POWERUP_BUTTON{"CLICK_POWERUP_BUTTON"};
};

/// The settings button, the level and the five balances, which slide in from above.
class HeaderSkin final : public Skin {
public:
    void initialize() override;

    /// These two move the bars only.
    void show() override;
    void hide() override;
    void showSettingsButton();
    void hideSettingsButton();
    /// The gear in the lobby, elsewhere the house.
    void updateSettingsButtonSkin(bool inLobby);

    void setInventory(const InventoryVO& inventory, bool welcomeFill = false);
    void setRemainingTime(int seconds) { tickets_->setRemainingTime(seconds); }
    /// The welcome fills the bars one by one.
    void updateLevelInventory(const InventoryVO& inventory) { level_->updateInventory(inventory, true); }
    void updateBalance(CurrencyEnum currency, const InventoryVO& inventory);

private:
    /// Where something stands across, and down when it is shown and when it is hidden.
    struct Slide {
        double x, shownY, hiddenY;
    };
    /// Things that come and go together.
    struct Group {
        std::vector<std::pair<platform::DisplayObject*, Slide>> members;
        platform::Timeline motion;
    };

    void join(Group& group, platform::DisplayObject& object, const Slide& onPhone, const Slide& onTablet);
    static void slide(Group& group, bool isShown);

    Group bars_{{}, platform::Timeline(this)}, buttons_{{}, platform::Timeline(this)};
    std::shared_ptr<platform::Button> gear_, home_;
    std::shared_ptr<LevelBar> level_;
    std::shared_ptr<EnergyBar> tickets_;
    std::map<CurrencyEnum, std::shared_ptr<BalanceBar>> balances_;
};

} // namespace bingo

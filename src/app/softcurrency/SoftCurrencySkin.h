#pragma once

#include "src/app/popup/framework/FramedPopup.h"
#include "src/app/softcurrency/PowerUpTab.h"

namespace bingo {

/// The store's frame and its row of tabs. A tab is built when it is first shown, of the rows it gets then.
class SoftCurrencySkin final : public FramedPopup {
public:
    platform::Rect placeOnCanvas() const override { return belowBand(194); }
    void initialize() override;

    void showTicketsTab(std::span<const StoreRowVO> rows);
    void showKeysTab(std::span<const StoreRowVO> rows);
    void showPowerupsTab(std::span<const StoreRowVO> rows);

    /// For the tabs that have been built.
    void setBalances(const InventoryVO& inventory);
    /// False if there is no machine yet to show them.
    bool setPurchasedPowerUps(std::span<const PowerUpSlotVO> result);

private:
    void showOnly(const platform::DisplayObject& tab);

    std::shared_ptr<platform::Container> tabs_;
    std::shared_ptr<BundlesTab> tickets_, keys_;
    std::shared_ptr<PowerUpTab> powerUps_;
};

} // namespace bingo

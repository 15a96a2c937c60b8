#pragma once

#include "platform/motion/Timeline.h"
#include "src/app/softcurrency/BundlesTab.h"
#include "src/shared/app/Players.h"

namespace bingo {

/// What one slot of the machine shows: a power-up that was won, or one that only fills the row.
struct PowerUpSlotVO {
    PowerupEnum id;
    bool rewarded = true;
};

class MachineSlot;
class PowerUpIcon;

/// Packs of random power-ups, the machine that rolls what they hold, and the power-ups that the player owns.
class PowerUpTab final : public StorePage {
public:
    static constexpr std::size_t NUM_SLOT = 9;

    PowerUpTab(const platform::TextureAtlas& atlas, std::span<const StoreRowVO> rows);

    void setCurrentPowerUps(const std::vector<UserPowerupVO>& owned);
    /// Rolls them in, and tells when the last slot has begun. A further result takes the place of this one.
    void setPurchasedPowerUps(std::span<const PowerUpSlotVO> result);

private:
    void addMachine();
    /// Says how many power-ups a pack holds, and its price.
    void addPackButton(const StoreRowVO& row, double x);
    void addPanel(const std::string& colour, double x, double width, std::vector<std::string_view> heading);
    void clearMachine();

    std::shared_ptr<Container> window_, packs_;
    std::shared_ptr<platform::Image> overlay_;
    std::vector<std::shared_ptr<MachineSlot>> slots_;
    std::map<PowerupEnum, std::shared_ptr<PowerUpIcon>> icons_;
    platform::Timeline result_{this};
};

} // namespace bingo

#pragma once

#include "src/shared/app/Players.h"

namespace bingo {

/// How the use of a power-up was paid, which says what is to be loaded anew: the balances, or the owned
/// power-ups.
enum class GamePowerupEnum { INVENTORY, POWERUPS };
constexpr std::array<std::string_view, 2> enumIds(GamePowerupEnum) { return {"inventory", "powerups"}; }

/// The power-up that the player's daubs charge. The server keeps the meter and decides.
class GamePowerupModel final : public platform::Bean {
public:
    /// Takes the number of daubs that fill the meter in this room; 0 where there are no power-ups.
    void init(int chargeDaubs) { chargeDaubs_ = chargeDaubs; }
    void updatePowerupMeter(int daubs);
    void changePowerup(std::optional<PowerupEnum> kind);
    void updatePowerupFreedom();
    /// Decides how a use is paid. If it is false, the player can't pay, and nothing is to be sent.
    bool usePowerup();
    std::optional<GamePowerupEnum> powerupMethodUsed() const { return powerupMethodUsed_; }

    Observable<PowerupPtr> currentPowerup; // what is offered, or none
    Observable<int> powerupBarPercent;
    Observable<bool> powerupAvailable; // the server allows a use now
    Observable<bool> isFree;           // the player owns one of this kind
    Observable<bool> doubleXPEnabled, doubleCoinsEnabled;

private:
    platform::Inject<MainUserModel> user{this};
    platform::Inject<PowerupModel> powerups{this};
    int chargeDaubs_ = 0;
    std::optional<GamePowerupEnum> powerupMethodUsed_;
};

} // namespace bingo

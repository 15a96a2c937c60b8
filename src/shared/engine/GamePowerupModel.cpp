/*
 * Works out how full the meter is, what is offered and how a use is paid. isFree follows the
 * offer, and usePowerup relies on it and notes the way of payment for later.
 */
#include "src/shared/engine/GamePowerupModel.h"

#include <algorithm>
#include <cmath>

namespace bingo {

void GamePowerupModel::updatePowerupMeter(int daubs) {
    const double full = std::max(chargeDaubs_, 0);
    // Rounds to the nearest percent: 5 daubs of 8 are 62.5, so 63. The test for daubs keeps 0 from
    // being divided by 0, and the cap below turns anything above 100 into 100.
    const double percent = daubs > 0 ? std::floor(daubs / full * 100 + 0.5) : 0;
    powerupBarPercent = static_cast<int>(std::min(percent, 100.0));
}

void GamePowerupModel::changePowerup(std::optional<PowerupEnum> kind) {
    const PowerupPtr offered = powerups->getPowerupById(kind);
    // The same offer again tells observers nothing and doesn't look at isFree;
    // updatePowerupFreedom is there for that.
    if (offered == currentPowerup.get()) return;
    // Whoever hears of the offer asks at once whether it is free.
    if (offered) isFree = user->isPowerupAvailable(*offered->id);
    currentPowerup = offered;
}

void GamePowerupModel::updatePowerupFreedom() {
    if (currentPowerup.get()) isFree = user->isPowerupAvailable(*currentPowerup->id);
}

bool GamePowerupModel::usePowerup() {
    const PowerupPtr& offered = currentPowerup;
    if (!offered) return false;
    // A cost of 0 means that this currency isn't taken, not that the power-up is free. With coins
    // at 0 and cash at 3, only cash can pay.
    const bool payable = (offered->coins_cost > 0 && user->canBuyWithCoins(offered->coins_cost))
                         || (offered->cash_cost > 0 && user->canBuyWithCash(offered->cash_cost));
    if (!isFree && !payable) return false;
    powerupMethodUsed_ = isFree ? GamePowerupEnum::POWERUPS : GamePowerupEnum::INVENTORY;
    return true;
}

} // namespace bingo

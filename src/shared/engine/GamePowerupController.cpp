/*
 * Feeds the power-up model with what the server confirms. Bought cards, a switch and a use decide
 * which power-up is offered; daubs and cards for the running round also bring the meter. Before a
 * daub's reading is taken, and whenever the bingos left or the room's state change, canHelp
 * decides whether the meter must be empty instead. A confirmed use ends in a request for whatever
 * it was paid with.
 */
#include "src/shared/engine/GamePowerupController.h"

#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"

#include <algorithm>

namespace bingo {

namespace {
std::optional<PowerupEnum> kindOf(const AbsentText& id) { return getEnum<PowerupEnum>(id.value_or("")); }
} // namespace

void GamePowerupController::postConstruct() {
    const auto offer = [this](const auto& bought) { model->changePowerup(kindOf(bought->powerup)); };
    on(CardConfirmNextEvent::TYPE, offer);
    on(CardConfirmWaitEvent::TYPE, offer);
    // Only this purchase brings a meter reading that is taken over; the other two change just the
    // offer.
    on(CardConfirmPlayEvent::TYPE, [this](const CardConfirmPlayEvent& bought) {
        model->changePowerup(kindOf(bought->powerup));
        update(bought->powerupMeter, bought->canUsePowerup);
    });
    on(SwitchPowerupEvent::TYPE,
       [this](const SwitchPowerupEvent& offered) { model->changePowerup(kindOf(offered.data)); });
    on(DaubItemConfirmEvent::TYPE, &GamePowerupController::onDaub);
    on(BingoCallConfirmEvent::TYPE, &GamePowerupController::emptyIfUseless);
    watch(roomInfo->nbBingoleft, &GamePowerupController::emptyIfUseless);
    watch(roomInfo->roomState, &GamePowerupController::emptyIfUseless);

    const auto used = [this](const auto& use) { onUsed(use.data); };
    on(PowerupBonusConfirmEvent::TYPE, used);
    on(PowerupDaubConfirmEvent::TYPE, used);
    on(PowerupDoubleConfirmEvent::TYPE, used);

    on(ReinitPowerupEvent::TYPE, &GamePowerupController::onPlayLeft);
    on(RestartGameEvent::TYPE, &GamePowerupController::onRestart);
    const auto look = [this] { model->updatePowerupFreedom(); };
    on(UpdatePowerupViewEvent::TYPE, look);
    on(InventoryEvent::POWERUP_UPDATED, look);
}

void GamePowerupController::update(int meter, bool available) {
    model->updatePowerupMeter(meter);
    model->powerupAvailable = available;
}

void GamePowerupController::onDaub(const DaubItemConfirmEvent& daub) {
    // A daub confirmed after the round is decided must not fill the meter again, so its reading is
    // then replaced by an empty one.
    canHelp() ? update(daub->powerupMeter, daub->canUsePowerup) : update(0, false);
}

void GamePowerupController::emptyIfUseless() {
    if (!canHelp()) update(0, false);
}

bool GamePowerupController::canHelp() const {
    // No bingos left decides the round only once the room is locked; a count of 0 in another state
    // leaves the meter alone.
    const bool isRoundDecided = roomInfo->roomState.get() == RoomTagEnum::LOCK && roomInfo->nbBingoleft == 0;
    return !isRoundDecided && !cards->isOver();
}

void GamePowerupController::onPlayLeft() { update(0, false); }

void GamePowerupController::onRestart() {
    // The boosts that onUsed switched on last until this restart. The meter and the offer stay as
    // they are.
    model->doubleXPEnabled = false;
    model->doubleCoinsEnabled = false;
}

void GamePowerupController::onUsed(const PowerupConfirmSD& use) {
    // A refused use leaves the offer, the meter and the boosts untouched.
    if (use.success != ConfirmTypeEnum::OK) return;
    if (use.powerup == PowerupEnum::DOUBLE_XP) model->doubleXPEnabled = true;
    if (use.powerup == PowerupEnum::DOUBLE_COINS) model->doubleCoinsEnabled = true;
    model->changePowerup(kindOf(use.nextPowerup));
    update(0, false);
    // usePowerup settled this before the server answered, and changing the offer above doesn't
    // alter it. If it was never settled, neither request below goes out.
    const auto method = model->powerupMethodUsed();
    if (method == GamePowerupEnum::INVENTORY) dispatch(UserGetDataEvent::INVENTORY, user->userVO);
    if (method != GamePowerupEnum::POWERUPS) return;
    // The servers' new list may be late, and the next one isn't free.
    auto& owned = user->inventory.powerups;
    const auto used = std::ranges::find(owned, use.powerup, &UserPowerupVO::id);
    // Counted down here without waiting for the servers, and never below 0: 2 becomes 1, and 0
    // stays 0.
    if (used != owned.end() && used->count > 0) --used->count;
    user->inventory.powerupUsedAt = platform::Loop::current().now();
    // This controller hears the event too and works out anew whether the offer is free, so it has
    // to follow the change of the count.
    dispatch(InventoryEvent::POWERUP_UPDATED);
    dispatch(UserGetDataEvent::POWERUPS, user->userVO);
}

} // namespace bingo

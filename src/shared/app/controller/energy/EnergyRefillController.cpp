/*
 * Works out how long the next ticket still takes and asks the server for an update when that time
 * is up. Each inventory change leads to updateEnergyTimer(), which starts or stops the clock
 * listener; each tick then recalculates from the server's time instead of counting down, so late
 * ticks add no error. Requests are spaced by a growing pause, which falls back to its start once a
 * look finds time remaining or the tickets full.
 */
#include "src/shared/app/controller/energy/EnergyRefillController.h"

#include "src/shared/event/app/RequestEvents.h"

#include <charconv>
#include <climits>

namespace bingo {

void EnergyRefillController::postConstruct() {
    on(EnergyRefillEvent::INITIALIZE, &EnergyRefillController::initialize);
}

void EnergyRefillController::initialize() {
    off(EnergyRefillEvent::INITIALIZE, &EnergyRefillController::initialize);
    const std::string period = settings->getSettingById(SettingEnum::ENERGY_AUTOREFILL_PERIOD);
    std::uint32_t milliseconds = 0;
    // Text that isn't a number leaves 0, and then a reference in the past is due at once. "300000"
    // becomes 300 seconds.
    std::from_chars(period.data(), period.data() + period.size(), milliseconds);
    refill->autoRefillPeriod = static_cast<int>(milliseconds / 1000);

    if (!mainUser->isBornUser()) updateEnergyTimer();
    // Before the screens, which read the remaining time on the same events.
    for (const auto& change : {InventoryEvent::UPDATED, InventoryEvent::POWERUP_UPDATED})
        on(change, &EnergyRefillController::updateEnergyTimer, Hears::EARLY);
}

void EnergyRefillController::updateEnergyTimer() {
    const InventoryVO& inventory = mainUser->inventory;
    const bool isShort = inventory.energy < inventory.maxEnergy;
    refill->remainingTimer = 0;
    if (isShort) {
        // Cleared first, so a date that can't be parsed doesn't leave the old reference in force.
        refill->autoRefillReference.reset();
        if (const auto date = platform::parseDate(inventory.energy_autorefill_reference))
            refill->autoRefillReference = date->time_since_epoch().count();
        calculateRemainingTime();
    }

    const bool isCounting = refill->remainingTimer > 0;
    if (isShort && !isCounting) {
        requestUpdate();
    } else {
        if (pause_) pause_->stop();
        nextPause_ = FIRST_PAUSE;
    }
    isCounting ? onTimerStarted() : onTimerStopped();
    setRunning(isCounting);
}

void EnergyRefillController::calculateRemainingTime() {
    const auto& since = refill->autoRefillReference;
    // With a period of 300 and a reference 120,500 ms ago, 180 seconds are left. Without a
    // reference it is 0, which leads to a request.
    const Moment left = since ? refill->autoRefillPeriod - (serverTime->calculateNow() - *since) / 1000 : 0;
    refill->remainingTimer = static_cast<int>(std::clamp<Moment>(left, 0, INT_MAX));
}

void EnergyRefillController::onTick() {
    calculateRemainingTime();
    if (refill->remainingTimer > 0) return;
    setRunning(false);
    requestUpdate();
}

void EnergyRefillController::setRunning(bool isRunning) {
    // Repeated calls with the same state end here, so the listener is added once and each event
    // marks a real change.
    if (std::exchange(refill->isTimerRunning, isRunning) == isRunning) return;
    if (isRunning)
        clock->addClockListener(this, &EnergyRefillController::onTick);
    else
        clock->removeClockListener(this, &EnergyRefillController::onTick);
    dispatch(isRunning ? EnergyRefillEvent::TIMER_STARTED : EnergyRefillEvent::TIMER_STOPPED);
}

void EnergyRefillController::requestUpdate() {
    // A request during a pause is only noted, and the timer makes it when the pause ends.
    isUpdateDue_ = pause_ && pause_->running();
    if (isUpdateDue_ || !mainUser->userVO) return;
    pause_ = after(nextPause_, [this] {
        if (isUpdateDue_) requestUpdate();
    });
    // The pauses run 2, 4, 8 and so on to 256, then stay at 300 seconds.
    nextPause_ = std::min(2 * nextPause_, LONGEST_PAUSE);
    dispatch(UserGetDataEvent::UPDATES, mainUser->userVO);
}

} // namespace bingo

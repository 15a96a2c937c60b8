#pragma once

#include "src/shared/app/Players.h"
#include "src/shared/app/Settings.h"
#include "src/shared/framework/BaseController.h"
#include "src/shared/util/TimeUtil.h"

namespace bingo {

/// Counts down to the moment when the server refills the tickets, and asks for them then.
class EnergyRefillController : public BaseController {
public:
    void postConstruct() override;

protected:
    /// Each look at the inventory ends in one of these: time remains, or none. A countdown that runs out
    /// calls neither.
    virtual void onTimerStarted() {}
    virtual void onTimerStopped() {}

    Inject<MainUserModel> mainUser{this};
    Inject<EnergyRefillModel> refill{this};

private:
    static constexpr double FIRST_PAUSE = 2, LONGEST_PAUSE = 300;

    void initialize();
    void updateEnergyTimer();
    void calculateRemainingTime();
    void onTick();
    void setRunning(bool isRunning);
    /// A server that has nothing to give yet is asked ever more rarely.
    void requestUpdate();

    Inject<TimeUtil> clock{this};
    Inject<SettingsModel> settings{this};
    Inject<ServerTimeModel> serverTime{this};

    std::shared_ptr<platform::Timer> pause_;
    double nextPause_ = FIRST_PAUSE;
    bool isUpdateDue_ = false;
};

} // namespace bingo

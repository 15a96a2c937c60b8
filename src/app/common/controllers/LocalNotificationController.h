#pragma once

#include "platform/device/Device.h"
#include "src/app/login/SavedDataEnum.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/NativeApplication.h"
#include "src/shared/app/controller/energy/EnergyRefillController.h"

#include <set>

namespace bingo {

/// Has the device remind the player of full tickets, of the free chip, and of the game after some days away.
class LocalNotificationController final : public BaseController {
public:
    static constexpr const char* SERVICE = "local.notifications";

    explicit LocalNotificationController(std::shared_ptr<platform::DeviceService> service);
    void postConstruct() override;

    struct Reminder {
        const char *code, *body;
    };

private:
    void schedule(const Reminder& reminder, double fireDate, int repeat = 0);
    void cancel(const Reminder& reminder);
    void notifyFreeChip();
    void checkFreeChip();
    void notifyAbsence();
    void allow();
    void block();
    void onNotice(const platform::DeviceNotice& notice);

    Inject<NativeApplication> application{this};
    Inject<platform::Store> store{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<MainUserModel> mainUser{this};

    const std::shared_ptr<platform::DeviceService> service_;
    std::set<std::string> held_; // the codes that this run has scheduled
    bool isEnabled_ = true;
};

/// The ticket timer of a device: its start and stop schedule and cancel the reminder.
class MobileEnergyRefillController final : public EnergyRefillController {
    void onTimerStarted() override;
    void onTimerStopped() override;
};

} // namespace bingo

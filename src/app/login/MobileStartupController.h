#pragma once

#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Brings the device and the servers into a known state before the log-in: the screen, then the checks.
class MobileStartupController final : public BaseController {
public:
    void postConstruct() override;

private:
    void start();
    void checkMaintenance();
    void onMaintenanceOff();
    void onAlertClosed(const DataEvent<AlertAnswer>& answer);

    Inject<MobileAppConfigModel> config{this};
    /// The player reads why it doesn't go on.
    bool isHeldUp_ = false;
};

} // namespace bingo

#pragma once

#include "platform/device/Device.h"
#include "src/app/common/models/NavigationModel.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/Players.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/framework/BaseController.h"

#include <set>

namespace bingo {

/// Tells the player of failures, by a table of alerts, and does what their buttons say. Each failure is
/// logged, also those that the player need not see.
class ErrorManagementController final : public BaseController {
public:
    /// The alert that something couldn't be reached; its button asks to try again.
    static constexpr std::string_view NO_AVAILABLE_CONNECTION =
        "ErrorManagementController.NO_CONNECTION_AVAILABLE";

    void postConstruct() override;

private:
    void show(Alert alert);
    void onDisconnected(const DisconnectionEvent& event);
    void onAlertClosed(const DataEvent<AlertAnswer>& answer);
    void logFailures();
    template <class... Args> void logServerError(std::string_view what, const Args&... args) const;

    void openSupport();
    void resetLogin();
    void confirmReset();
    void forgetGuest();
    void leaveRoom();

    Inject<MainUserModel> mainUser{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<NavigationModel> navigation{this};
    Inject<platform::Device> device{this};

    /// The alerts whose next answer counts.
    std::set<std::string> awaited_;
};

} // namespace bingo

#pragma once

#include "platform/device/Device.h"
#include "src/app/common/models/NavigationModel.h"
#include "src/app/login/CheckMaintenanceEvent.h"
#include "src/net/API.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

struct PingEvent {
    /// Carries the address to ask.
    static constexpr DataType<std::string> SEND{"PingEvent.SEND"};
    static constexpr EventType<Event> SUCCESS{"PingEvent.SUCCESS"};
};

/// Asks whether the game's servers can be reached, and again each time the player wants to try again.
class PingController final : public BaseController {
public:
    void postConstruct() override;

private:
    void ping();

    Inject<platform::Http> http{this};
    /// Empty when nothing is to be asked.
    std::string url_;
};

/// Asks whether this version may still play. An update that must be holds the game up; one that may be is
/// offered in the lobby. A slow answer isn't waited for, and counts when it comes.
class VersionControlController final : public BaseController {
public:
    void postConstruct() override;

private:
    void check();
    void onChecked(const platform::Json& reply);
    void goOn();
    void demandUpdate();
    void offerUpdate();
    void onAlertClosed(const DataEvent<AlertAnswer>& answer);

    Inject<MobileAppConfigModel> config{this};
    Inject<Resource> versions{this, "versionControlResource"};
    Inject<platform::Device> device{this};
    std::string message_;
    std::shared_ptr<platform::Timer> patience_;
    bool hasGoneOn_ = false;
};

/// Tells everybody who asks whether the servers are under maintenance, and the player if they are. The
/// restart that the player may then ask for comes only when the maintenance is over. A slow answer isn't
/// waited for, and one that comes when the player has left the scene is dropped, so that nothing opens in the
/// next.
class MaintenanceController final : public BaseController {
public:
    static constexpr std::string_view ALERT = "maintenanceOn";

    void postConstruct() override;

private:
    /// The servers' answer is dropped if the keeper has ended before.
    void check(const CheckMaintenanceEvent& event, Owner& keeper);
    void showAlert();
    void onAlertClosed(const DataEvent<AlertAnswer>& answer);

    Inject<MobileAppConfigModel> config{this};
    Inject<NavigationModel> navigation{this};
    Inject<Resource> maintenance{this, "maintenanceResource"};
    Owner scene_, run_;
    bool isTold_ = false;
    /// The player wants to restart, but nobody could tell whether the maintenance is over.
    bool isRestartDue_ = false;
};

} // namespace bingo

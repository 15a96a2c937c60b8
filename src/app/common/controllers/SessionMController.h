#pragma once

#include "platform/device/Device.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/Settings.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Tells the rewards service what the player does, opens its portal, and keeps count of the achievements that
/// wait there.
class SessionMController final : public BaseController {
public:
    static constexpr const char* SERVICE = "partner.rewards";
    void postConstruct() override;

private:
    enum class Badge { QUIET, MAY_SHOW };

    void start();
    void logAction(const DataEvent<std::string_view>& action);
    void openPortal();
    void onNotice(const platform::DeviceNotice& notice);
    void update(Badge badge);

    Inject<platform::Device> device{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<SettingsModel> settings{this};
    Inject<SessionMModel> model{this};

    std::shared_ptr<platform::DeviceService> session_;
    bool isActionLogged_ = false, isPortalOpen_ = false;
};

} // namespace bingo

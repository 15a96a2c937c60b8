#pragma once

#include "platform/device/Device.h"
#include "src/logging/RemoteLogging.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/Settings.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Sends the log's lines from info up to the servers, while a setting of theirs allows it.
class RemoteLoggerController final : public BaseController {
public:
    void postConstruct() override;

    /// What goes with every line: `remoteLog->loggingParams().addParameter("user_id", id)`.
    LoggingParams& loggingParams() { return target_->loggingParams; }

private:
    void createTarget();
    void askForSetting();
    void onSetting(const SettingSD& setting);
    void enable(bool on);

    Inject<MobileAppConfigModel> config{this};
    Inject<SettingsModel> settingsModel{this};
    Inject<platform::Http> http{this};
    Inject<platform::Device> device{this};
    std::shared_ptr<RemoteLoggingTarget> target_;
};

} // namespace bingo

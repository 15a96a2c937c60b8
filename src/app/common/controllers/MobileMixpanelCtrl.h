#pragma once

#include "src/app/common/controllers/RemoteLoggerController.h"
#include "src/app/common/models/ScreenModel.h"
#include "src/shared/app/Players.h"

namespace bingo {

/// What kind of device this is.
struct DeviceProfile {
    std::string manufacturer, model, system, version;

    /// An Android device tells it in a file of properties.
    static DeviceProfile of(const platform::Device& device,
                            const std::string& properties = "/system/build.prop");
};

/// Describes device and player before each log-in: to analytics, to the remote log, and in the user agent of
/// every request.
class MobileMixpanelCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    void setUp();
    void onSetting(const SettingSD& setting);

    Inject<platform::Device> device{this};
    Inject<platform::Http> http{this};
    Inject<MixpanelModel> mixpanel{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<MainUserModel> mainUser{this};
    Inject<ScreenModel> screen{this};
    Inject<RemoteLoggerController> remoteLog{this};

    DeviceProfile profile_;
};

} // namespace bingo

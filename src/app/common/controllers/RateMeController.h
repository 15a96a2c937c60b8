#pragma once

#include "platform/device/Device.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/NativeApplication.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Has the device ask the player to rate the game. Every request is answered, also where nobody is asked.
class RateMeController final : public BaseController {
public:
    static constexpr const char* SERVICE = "rating.prompt";
    void postConstruct() override;

private:
    void setUp();
    void show(const DataEvent<int>& level);
    void onNotice(const platform::DeviceNotice& notice);
    void onActive(bool isActive);
    void close();

    Inject<platform::Device> device{this};
    Inject<NativeApplication> application{this};
    Inject<MobileAppConfigModel> config{this};

    std::shared_ptr<platform::DeviceService> service_;
    bool isEnabled_ = false, isShowing_ = false;
};

} // namespace bingo

#pragma once

#include "src/app/login/SavedDataEnum.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/NativeApplication.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/framework/BaseController.h"
#include "src/urbanairship/UrbanAirship.h"

namespace bingo {

/// Decides after each log-in whether the push service is to be started. Some stores want the player asked
/// first.
class PushNotificationController final : public BaseController {
public:
    static constexpr int FAKE_PROMPT_DISPLAY_INTERVAL_HOURS = 48;

    void postConstruct() override;
    void preDestroy() override;

private:
    void evaluate();
    void read();
    void onAlertClosed(const DataEvent<AlertAnswer>& answer);
    void decide(bool isAllowed);

    Inject<platform::Store> store{this};
    Inject<MobileAppConfigModel> config{this};

    double lastFakePromptShownTimestamp_ = 0;
    bool realPromptShownBefore_ = false;
};

/// Starts the push service, and tells it who plays.
class UrbanAirshipController final : public BaseController {
public:
    void postConstruct() override;
    void preDestroy() override;

private:
    void setUp();
    void takeUserId();

    Inject<platform::Device> device{this};
    Inject<NativeApplication> application{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<MainUserModel> mainUser{this};

    std::shared_ptr<urbanairship::UrbanAirship> push_;
    std::string partnerId_;
};

} // namespace bingo

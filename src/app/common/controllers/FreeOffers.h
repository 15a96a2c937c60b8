#pragma once

#include "platform/device/Device.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/NativeApplication.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Settings.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// A partner with whom the player earns coins or cash. The partner credits them on the servers; the game only
/// asks for the balances again.
class FreeOffersController : public BaseController {
protected:
    /// Tells the partner whom to pay, by this call. The servers may not have said how it knows the player.
    void introducePlayer(const char* call);
    void sayNotAvailable();
    /// The same after the sounds were muted for it.
    void refuse();
    void askForInventory();

    Inject<platform::Device> device{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<SettingsModel> settings{this};
    Inject<MainUserModel> mainUser{this};

    std::shared_ptr<platform::DeviceService> sdk_;
    /// What was asked for last, "coins" or "cash".
    std::string currency_;
    /// Otherwise nobody would get the reward, or whoever played before.
    bool isPlayerKnown_ = false;
};

/// The offer wall.
class TapJoyController final : public FreeOffersController {
public:
    static constexpr const char* SERVICE = "partner.offerwall";
    void postConstruct() override;

private:
    void start();
    void onNotice(const platform::DeviceNotice& notice);
    void onConnected();
    void onActive(bool isActive);
    void takePartnerId();
    void show(const char* currency, const std::string& currencyId);

    Inject<NativeApplication> application{this};

    /// There once the service has answered.
    std::shared_ptr<platform::Timer> refresh_;
    bool awaitsFailure_ = false;
};

/// The rewarded videos.
class AdColonyController final : public FreeOffersController {
public:
    static constexpr const char* SERVICE = "partner.video";
    void postConstruct() override;

private:
    struct Zone {
        const char* currency;
        std::string id = {};
        bool isReady = false;
    };

    void start();
    void takePartnerId();
    void askZones();
    void show(const Zone& zone);
    void onStatus(const platform::DeviceNotice& status);

    Zone coins_{"coins"}, cash_{"cash"};
    std::shared_ptr<platform::Timer> poll_;
};

} // namespace bingo

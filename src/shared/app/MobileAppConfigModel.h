#pragma once

#include "platform/core/Bean.h"
#include "platform/data/Record.h"
#include "src/shared/Build.h"

namespace bingo {

/// The texts of config.json under the names that the game has for them. What is missing is empty or 0.
struct AppConfig {
    std::string restURL, qentURL, gameServer, contentURL, socialURL;
    /// Without it the build's own holds.
    std::optional<std::string> role;
    std::string FBappId, fanPageId, storeId, appDownloadURL, storeAppId;
    int absenceOne = 0, absenceTwo = 0, absenceTwoRepeat = 0, time_before_free_zorvik_chip = 0;
    std::string mixpanelToken, mixpanelURL;
    std::string tapjoyAppId, tapjoyAppSecretKey, tapjoyCashCurrencyId, tapjoyCoinsCurrencyId;
    std::string chartboostAppId, chartboostAppSignature, sessionMId;
    std::string adColonyId, adColonyCoinsZoneId, adColonyCashZoneId;

    static constexpr auto table = platform::fields(
        platform::field("gatewayUrl", &AppConfig::restURL), platform::field("qentUrl", &AppConfig::qentURL),
        platform::field("gameServer", &AppConfig::gameServer), platform::field("appId", &AppConfig::FBappId),
        platform::field("socialUrl", &AppConfig::socialURL),
        platform::field("contentUrl", &AppConfig::contentURL), platform::field("role", &AppConfig::role),
        platform::field("fanPageId", &AppConfig::fanPageId), platform::field("storeId", &AppConfig::storeId),
        platform::field("appDownloadUrl", &AppConfig::appDownloadURL),
        platform::field("storeAppId", &AppConfig::storeAppId),
        platform::field("absence_one", &AppConfig::absenceOne),
        platform::field("absence_two", &AppConfig::absenceTwo),
        platform::field("absence_two_repeat", &AppConfig::absenceTwoRepeat),
        platform::field("time_before_free_zorvik_chip", &AppConfig::time_before_free_zorvik_chip),
        platform::field("mixpanelToken", &AppConfig::mixpanelToken),
        platform::field("mixpanelUrl", &AppConfig::mixpanelURL),
        platform::field("tapjoy_app_id", &AppConfig::tapjoyAppId),
        platform::field("tapjoy_app_secret_key", &AppConfig::tapjoyAppSecretKey),
        platform::field("tapjoy_cash_currency_id", &AppConfig::tapjoyCashCurrencyId),
        platform::field("tapjoy_coins_currency_id", &AppConfig::tapjoyCoinsCurrencyId),
        platform::field("chartboost_app_id", &AppConfig::chartboostAppId),
        platform::field("chartboost_app_signature", &AppConfig::chartboostAppSignature),
        platform::field("session_m_id", &AppConfig::sessionMId),
        platform::field("ad_colony_id", &AppConfig::adColonyId),
        platform::field("ad_colony_coins_zone_id", &AppConfig::adColonyCoinsZoneId),
        platform::field("ad_colony_cash_zone_id", &AppConfig::adColonyCashZoneId));
};

/// The environment that the game runs in: config.json, what follows from it, and what the launcher and some
/// services leave here for others.
class MobileAppConfigModel final : public platform::Bean, public AppConfig {
public:
    void initConfig(const platform::Json& json) { readJson(json, static_cast<AppConfig&>(*this)); }

    std::string multiplayerURL() const { return gameServer.empty() ? "" : gameServer + "/"; }
    /// The game server's host: what was stored last, or else the multiplayer service's.
    std::string serverURL() const;
    void setServerURL(std::string host) { serverURL_ = std::move(host); }
    int serverPort = 9339;

    const std::string appVersion{Build::VERSION}, mobileAppId{Build::APPLICATION_ID};
    std::string platform{Build::PLATFORM};

    std::string termsURL, privacyURL, supportURL, creditsURL, fanPageURL;
    /// Where players' pictures lie.
    std::string baseURL = "/";
    /// Whether anything can be bought; known once the store has started.
    std::string inAppBillingStatus;

private:
    std::string serverURL_;
};

} // namespace bingo

#pragma once

#include "platform/core/Bean.h"
#include "src/shared/app/Payload.h"

namespace bingo {

struct SettingSD {
    std::string id, value;
    static constexpr auto table = fields(field("id", &SettingSD::id), field("value", &SettingSD::value));
};

enum class SettingEnum {
    ENERGY_AUTOREFILL_PERIOD,
    FEATURED_ROOM_ID,
    QENT_URL,
    OFFER_ENABLED,
    CDN_URL,
    DISABLED_MIXPANEL_EVENTS,
    HAPPY_HOUR,
    TAPJOY_ENABLED,
    CHARTBOOST_ENABLED,
    ADCOLONY_ENABLED,
    SESSIONM_ENABLED,
    CLIENT_LOGGING_ENABLED,
    ZORVIK_BOARD_EVENT_ID
};
constexpr std::array<std::string_view, 13> enumIds(SettingEnum) {
    return {"energy_autorefill_period",
            "featured_room_id",
            "qent_url",
            "offers_enabled",
            "cdn_url",
            "disabled_mixpanel_events",
            "happy_hour",
            "tapjoy_enabled",
            "chartboost_enabled",
            "adcolony_enabled",
            "sessionm_enabled",
            "client_logging_enabled",
            "active_zorvik_board_event_id"};
}

/// What the server has set. A switch is on only when its text is "true".
class SettingsModel final : public platform::Bean {
public:
    void addSetting(const std::string& id, std::string value) { values_[id] = std::move(value); }
    std::string getSettingById(SettingEnum setting) const;
    void setSettingById(SettingEnum setting, std::string value) {
        addSetting(std::string(idOf(setting)), std::move(value));
    }
    bool isOn(SettingEnum setting) const { return getSettingById(setting) == "true"; }

    bool featuredRoomEnabled() const { return !featuredRoomId().empty(); }
    std::string featuredRoomId() const { return getSettingById(SettingEnum::FEATURED_ROOM_ID); }
    bool tapjoyEnabled() const { return isOn(SettingEnum::TAPJOY_ENABLED); }
    bool chartboostEnabled() const { return isOn(SettingEnum::CHARTBOOST_ENABLED); }
    bool adColonyEnabled() const { return isOn(SettingEnum::ADCOLONY_ENABLED); }
    bool sessionMEnabled() const { return isOn(SettingEnum::SESSIONM_ENABLED); }
    bool offersEnabled() const { return isOn(SettingEnum::OFFER_ENABLED); }
    bool clientLoggingEnabled() const { return isOn(SettingEnum::CLIENT_LOGGING_ENABLED); }
    std::string zorvikBoardEventId() const { return getSettingById(SettingEnum::ZORVIK_BOARD_EVENT_ID); }

    /// Set by the store when a special sale runs.
    bool specialSaleEnabled = false;

private:
    std::map<std::string, std::string> values_;
};

/// A moment in milliseconds since 1970.
using Moment = std::int64_t;

/// The server's time, carried on by our own clock, also while the device sleeps.
class ServerTimeModel final : public platform::Bean {
public:
    void setNow(Moment now);
    /// The device's time until the server has told its own.
    Moment calculateNow() const;

private:
    std::optional<Moment> reference_;
    double savedAt_ = 0;
};

/// The tickets that come by themselves: since when this one grows, how long each takes, and what is left of
/// it.
struct EnergyRefillModel final : platform::Bean {
    std::optional<Moment> autoRefillReference;
    int remainingTimer = 0, autoRefillPeriod = 0; // seconds
    bool isTimerRunning = false;
};

/// What analytics remembers: when something began, and what goes with every event.
class MixpanelModel final : public platform::Bean {
public:
    /// A stretch of time in run-time milliseconds, told in whole seconds.
    struct Stretch {
        std::int64_t began = 0;
        int secondsAt(std::int64_t now) const { return static_cast<int>((now - began + 500) / 1000); }
    };
    Stretch startup, room, restStartup;
    int restLoadingDuration = 0;

    int currentNbCards = 0;
    std::string userAgent;
    /// Without a list, all are disabled.
    std::optional<std::vector<std::string>> disabledEvents{std::in_place};
    Json::Object superProperties;
};

} // namespace bingo

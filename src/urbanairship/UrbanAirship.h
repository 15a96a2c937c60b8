/*
 * Makes the push extension an object that can be asked and listened to. Settings and questions are
 * passed on to the extension with nothing cached here, while notifications and registration
 * results that it reports by itself are dispatched on the public events member.
 */
#pragma once

#include "src/boilerplate/ExtensionProxy.h"

/// Apart, because the game has a PushNotificationEvent too.
namespace bingo::urbanairship {

struct PushNotification {
    // The whole message as it was parsed; alert() looks its text up in here on each call.
    platform::Json payload;

    std::string alert() const { return payload["alert"].text(); }
    std::string toJSON() const { return payload.print(); }
    std::string text() const { return "PushNotification{alert=" + alert() + ", payload=" + toJSON() + "}"; }
};

struct PushNotificationEvent {
    // The text of each type is also the status code that onStatus() waits for, so changing it here
    // alone would silence the event.
    static constexpr platform::EventType<platform::DataEvent<PushNotification>> FOREGROUND_NOTIFICATION{
        "FOREGROUND_NOTIFICATION"},
        RESUMED_FROM_NOTIFICATION{"RESUMED_FROM_NOTIFICATION"};
};

/// Carries the service's words: after a success, the device's push token.
struct RegistrationEvent {
    static constexpr platform::EventType<platform::DataEvent<std::string>> REGISTRATION_SUCCESS{
        "REGISTRATION_SUCCESS"},
        REGISTRATION_FAILED{"REGISTRATION_FAILED"};
};

/// The game's own push extension.
class UrbanAirship final : public platform::Owner {
public:
    static constexpr const char* ID = "com.varno.client.ship";
    // Bits for the constructor's flags, which go to the extension as decimal text: both together
    // are sent as "3".
    static constexpr unsigned AUTO_ALERT = 1, AUTO_BADGE = 2;
    static bool isSupported(const platform::Device& device);

    /// Throws std::runtime_error if the device hasn't got it.
    UrbanAirship(const platform::Device& device, platform::Observable<bool>& isActive, unsigned flags = 0);

    std::optional<PushNotification> pollIncomingNotification() const;
    void setPushEnabled(bool isEnabled) { proxy_->call("setPushEnabled", {isEnabled}); }
    bool getPushEnabled() const { return proxy_->call("getPushEnabled").flag(); }
    void setAlias(const std::string& alias) { proxy_->context->attempt("setAlias", {alias}); }
    std::string getAlias() const { return proxy_->call("getAlias").text(); }
    void setTags(const std::vector<std::string>& tags);
    std::vector<std::string> getTags() const;

    platform::Dispatcher events;

private:
    void onStatus(const platform::DeviceNotice& status);
    std::optional<PushNotification> read(const std::string& text) const;

    const std::shared_ptr<ExtensionProxy> proxy_;
};

} // namespace bingo::urbanairship

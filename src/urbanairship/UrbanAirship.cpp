/*
 * Calls go out to the device's push extension through the proxy, and what it reports comes back as
 * status notices that onStatus() turns into typed events. A notice is recognised by comparing its
 * code with the text of an event type, so those texts belong to the protocol with the extension. A
 * notification arrives in such a notice or by polling, and both ways lead through read().
 */
#include "src/urbanairship/UrbanAirship.h"

namespace bingo::urbanairship {

using namespace platform;

bool UrbanAirship::isSupported(const Device& device) { return ExtensionProxy::isMobile(device); }

UrbanAirship::UrbanAirship(const Device& device, Observable<bool>& isActive, unsigned flags)
    : proxy_(make<ExtensionProxy>(device, ID, std::to_string(flags))) {
    // Only Android is told when the game becomes active or inactive; the first onActivate is sent
    // here and doesn't wait for a change of isActive.
    if (ExtensionProxy::isAndroid(device)) {
        proxy_->call("onActivate");
        watch(isActive,
              [this](bool isNow) { proxy_->context->attempt(isNow ? "onActivate" : "onDeactivate"); });
    }
    on(proxy_->context->events, DeviceNotice::TYPE, &UrbanAirship::onStatus);
}

std::optional<PushNotification> UrbanAirship::pollIncomingNotification() const {
    const std::string text = proxy_->call("pollIncomingNotification").text();
    // Empty text counts as no notification and is kept from the parser.
    return text.empty() ? std::nullopt : read(text);
}

void UrbanAirship::setTags(const std::vector<std::string>& tags) {
    const Json list = Json::List(tags.begin(), tags.end());
    // The list is wrapped in a list of one, so that all tags travel as a single argument.
    proxy_->call("setTags", Json::List(1, list));
}

std::vector<std::string> UrbanAirship::getTags() const {
    std::vector<std::string> tags;
    const Json answer = proxy_->call("getTags");
    for (const Json& tag : answer.items()) tags.push_back(tag.text());
    return tags;
}

void UrbanAirship::onStatus(const DeviceNotice& status) {
    proxy_->logger.debug(status.code, status.text);
    for (const auto& type :
         {PushNotificationEvent::FOREGROUND_NOTIFICATION, PushNotificationEvent::RESUMED_FROM_NOTIFICATION})
        if (status.code == type.text()) {
            proxy_->logger.info("Notification received: {0}", status.text);
            // Text that is no JSON gives no event; read() has logged the error by then.
            if (const auto notification = read(status.text)) events.dispatch(DataEvent(type, *notification));
        }
    for (const auto& type : {RegistrationEvent::REGISTRATION_SUCCESS, RegistrationEvent::REGISTRATION_FAILED})
        if (status.code == type.text()) {
            // The text may be the device's push token, and lines from info up go to the servers.
            proxy_->logger.debug("Registration updated: {0}", status.text);
            events.dispatch(DataEvent(type, status.text));
        }
}

std::optional<PushNotification> UrbanAirship::read(const std::string& text) const {
    const Json payload = Json::parse(text);
    if (payload.exists()) return PushNotification{payload};
    proxy_->logger.error("The notification is no JSON");
    return {};
}

} // namespace bingo::urbanairship

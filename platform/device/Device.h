#pragma once

#include "platform/core/Bean.h"
#include "platform/data/Json.h"

namespace platform {

/// What a device service tells by itself: a code, and a text that is often JSON.
struct DeviceNotice final : Event {
    static constexpr EventType<DeviceNotice> TYPE{"device_notice"};
    DeviceNotice(std::string code, std::string text)
        : Event(TYPE), code(std::move(code)), text(std::move(text)) {}
    const std::string code, text;
};

/// A service of the device or of a partner: billing, push, notifications, ads, rating, analytics, log-in. It
/// has functions, called by name, and sends notices.
class DeviceService final : public std::enable_shared_from_this<DeviceService> {
public:
    /// The other side: does what a function's name says. It may answer with notices too.
    using Functions =
        std::function<Json(DeviceService&, const std::string& function, const Json::List& arguments)>;

    DeviceService(std::string id, std::string type, Functions functions)
        : id(std::move(id)), type(std::move(type)), functions_(std::move(functions)) {}

    Json call(const std::string& function, const Json::List& arguments = {});
    /// The same for a service that the program can do without: if the call fails, that is a log line, and
    /// gives nothing.
    std::optional<Json> attempt(const std::string& function, const Json::List& arguments = {});
    /// For the other side. Listeners hear of it later, never inside a call.
    void notify(const std::string& code, const std::string& text = {});

    const std::string id, type;
    Dispatcher events;

private:
    Functions functions_;
};

/// The device that the program runs on. A desktop has no services of its own; a simulation or a test brings
/// them.
///
///     device->provide("billing", [](DeviceService& billing, const std::string& function, const auto&) {
///         if (function == "buy") billing.notify("BOUGHT", R"({"id": "coins"})");
///         return Json();
///     });
///     billing = device->open("billing"); // nothing where there is no such service
///     on(billing->events, DeviceNotice::TYPE, &Shop::onNotice);
///     billing->call("buy", {"coins"});
class Device final : public Bean {
public:
    Device();

    std::shared_ptr<DeviceService> open(const std::string& id, const std::string& type = {}) const;
    void provide(const std::string& id, DeviceService::Functions functions);

    /// As the system tells them.
    std::string manufacturer, model, system, version, libc;
    /// Shows a page outside the program; false if it can't. The program puts in what does it.
    std::function<bool(const std::string& url)> openLink;

private:
    std::map<std::string, DeviceService::Functions> services_;
};

} // namespace platform

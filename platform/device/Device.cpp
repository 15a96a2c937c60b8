/*
 * Keeps the functions provided under each service id and, on opening, wraps them in a service
 * object that logs calls and passes them on. Notices travel the other way, through the loop to
 * that object's listeners.
 */
#include "platform/device/Device.h"

#include "platform/core/Log.h"

#include <gnu/libc-version.h>
#include <stdexcept>
#include <sys/utsname.h>

namespace platform {

namespace {
const Logger logger("platform::Device");
}

// Arguments and texts stay out of the log: they may hold tokens and receipts.
Json DeviceService::call(const std::string& function, const Json::List& arguments) {
    logger.debug("{0}: {1}", id, function);
    return functions_(*this, function, arguments);
}

// Only a std::runtime_error turns into nothing; other exceptions, such as std::logic_error, still
// reach the caller.
std::optional<Json> DeviceService::attempt(const std::string& function, const Json::List& arguments) {
    try {
        return call(function, arguments);
    } catch (const std::runtime_error& error) {
        logger.warn("{0}: {1} failed: {2}", id, function, error.what());
        return std::nullopt;
    }
}

void DeviceService::notify(const std::string& code, const std::string& text) {
    // The weak pointer keeps a waiting notice from holding the service alive: if the service is
    // gone by then, the notice is dropped.
    Loop::current().post([self = weak_from_this(), notice = DeviceNotice(code, text)] {
        if (const auto service = self.lock()) service->events.dispatch(notice);
    });
}

Device::Device() {
    openLink = [](const std::string& url) {
        logger.info("would open {0}", url);
        return true;
    };
    libc = gnu_get_libc_version();
    utsname names;
    // On failure these four texts stay empty, while openLink and libc are already set.
    if (uname(&names) != 0) return;
    manufacturer = system = names.sysname;
    model = names.machine;
    version = names.release;
}

std::shared_ptr<DeviceService> Device::open(const std::string& id, const std::string& type) const {
    const auto service = services_.find(id);
    // Each call makes a new service with its own listeners and a copy of the functions, so a later
    // provide() doesn't reach services already open.
    if (service != services_.end()) return std::make_shared<DeviceService>(id, type, service->second);
    logger.info("This device has no {0}", id);
    return nullptr;
}

void Device::provide(const std::string& id, DeviceService::Functions functions) {
    services_[id] = std::move(functions);
}

} // namespace platform

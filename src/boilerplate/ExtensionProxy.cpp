/*
 * Opens a device's extension and turns its "LOG" notices into lines of the game's own log. The
 * service is opened first, so a missing extension throws before anything subscribes to it.
 */
#include "src/boilerplate/ExtensionProxy.h"

#include <stdexcept>

namespace bingo {

namespace {
using platform::Level;

std::shared_ptr<platform::DeviceService> open(const platform::Device& device, const std::string& id,
                                              const std::string& type) {
    auto context = device.open(id, type);
    if (!context) throw std::runtime_error("Could not create ExtensionContext instance!");
    return context;
}

/// The extensions' numbers for levels.
Level levelOf(int number) {
    // Each bound is the lowest number of its level: 5 is Info, 8 to 999 are Error, and whatever is
    // below 4 is Debug.
    return number >= 1000 ? Level::Fatal
           : number >= 8  ? Level::Error
           : number >= 6  ? Level::Warn
           : number >= 4  ? Level::Info
                          : Level::Debug;
}
} // namespace

ExtensionProxy::ExtensionProxy(const platform::Device& device, const std::string& id, const std::string& type)
    : context(open(device, id, type)), logger(id) {
    on(context->events, platform::DeviceNotice::TYPE, [this](const platform::DeviceNotice& notice) {
        const auto line = platform::Json::parse(notice.text);
        if (notice.code == "LOG" && line.exists())
            logger.log(levelOf(line["level"].integer()), line["msg"].text());
    });
    // Called after the subscription above, so that notices logged during this call are heard too.
    if (isAndroid(device)) call("finalize");
}

bool ExtensionProxy::isAndroid(const platform::Device& device) {
    // Looks for the word anywhere in the manufacturer's text; upper and lower case matter.
    return device.manufacturer.find("Android") != std::string::npos;
}
bool ExtensionProxy::isIOS(const platform::Device& device) {
    return device.manufacturer.find("iOS") != std::string::npos;
}

} // namespace bingo

#pragma once

#include "platform/core/Log.h"
#include "platform/device/Device.h"

namespace bingo {

/// One of the game's own extensions of a device. It logs under its own id what the extension has to say, in
/// notices with the code "LOG"; other notices are for its user:
///
///     ExtensionProxy push(*device, "com.varno.push");
///     push.call("setTags", {tags});
///     on(push.context->events, platform::DeviceNotice::TYPE, &Push::onNotice);
class ExtensionProxy final : public platform::Owner {
public:
    /// Throws std::runtime_error if the device has no such extension.
    ExtensionProxy(const platform::Device& device, const std::string& id, const std::string& type = {});

    platform::Json call(const std::string& function, const platform::Json::List& arguments = {}) const {
        return context->call(function, arguments);
    }

    static bool isAndroid(const platform::Device& device);
    static bool isIOS(const platform::Device& device);
    static bool isMobile(const platform::Device& device) { return isAndroid(device) || isIOS(device); }

    const std::shared_ptr<platform::DeviceService> context;
    const platform::Logger logger;
};

} // namespace bingo

/*
 * Checks that a proxy calls an extension's functions by name through the device service it is made
 * for, and that the extension's LOG notifications end up as lines of the log.
 */
#include "src/boilerplate/ExtensionProxy.h"
#include "tests/platform/core/Lines.h"

#include <gtest/gtest.h>

using namespace bingo;
using platform::Json;
using platform::Level;

TEST(ExtensionProxy, CallsByNameAndPassesOnWhatTheExtensionLogs) {
    platform::Loop loop;
    Lines lines(Level::Debug, "com.varno.push");
    const auto device = platform::make<platform::Device>();
    device->manufacturer = "Android something";
    // Nobody provides the service yet, so the constructor throws.
    EXPECT_THROW(ExtensionProxy(*device, "com.varno.push"), std::runtime_error);

    std::string called;
    device->provide("com.varno.push",
                    [&](platform::DeviceService& push, const std::string& function, const auto&) {
                        called += function + " ";
                        if (function != "speak") return Json();
                        // Level 6 comes out as warn and 1000 as fatal. Text that is no JSON and a
                        // notification other than LOG give no line and don't disturb the call.
                        push.notify("LOG", R"({"level": 6, "msg": "low"})");
                        push.notify("LOG", "no JSON");
                        push.notify("TAPPED", R"({"level": 8, "msg": "not a line"})");
                        push.notify("LOG", R"({"level": 1000, "msg": "gone"})");
                        return Json(7);
                    });
    const ExtensionProxy push(*device, "com.varno.push");
    EXPECT_EQ(push.call("speak").integer(), 7);
    loop.settle();
    // The test itself calls just speak. The finalize before it comes from the proxy.
    EXPECT_EQ(called, "finalize speak ");
    EXPECT_EQ(lines.text, "warn com.varno.push low\nfatal com.varno.push gone\n");
}

#include "src/boilerplate/ExtensionProxy.h"

#include <gtest/gtest.h>

using namespace bingo;
using platform::Json;
using platform::Level;

namespace {

struct Lines final : platform::LogTarget {
    Lines() : LogTarget({"com.varno.push"}, Level::Debug) {}
    void write(Level level, std::string_view, std::string_view message) override {
        text.append(nameOf(level)).append(" ").append(message).append("\n");
    }
    std::string text;
};

TEST(ExtensionProxy, CallsByNameAndPassesOnWhatTheExtensionLogs) {
    platform::Loop loop;
    const auto lines = std::make_shared<Lines>();
    addLogTarget(lines);
    const auto device = platform::make<platform::Device>();
    device->manufacturer = "Android something";
    EXPECT_THROW(ExtensionProxy(*device, "com.varno.push"), std::runtime_error);

    std::string called;
    device->provide("com.varno.push",
                    [&](platform::DeviceService& push, const std::string& function, const auto&) {
                        called += function + " ";
                        if (function != "speak") return Json();
                        push.notify("LOG", R"({"level": 6, "msg": "low"})");
                        push.notify("LOG", "no JSON");
                        push.notify("TAPPED", R"({"level": 8, "msg": "not a line"})");
                        push.notify("LOG", R"({"level": 1000, "msg": "gone"})");
                        return Json(7);
                    });
    const ExtensionProxy push(*device, "com.varno.push");
    EXPECT_EQ(push.call("speak").integer(), 7);
    loop.settle();
    EXPECT_EQ(called, "finalize speak ");
    EXPECT_EQ(lines->text, "warn low\nfatal gone\n");
    removeLogTarget(*lines);
}

} // namespace

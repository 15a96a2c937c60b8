/*
 * Opens a named service of a device, calls it and hears its notices. A call returns its result, or
 * throws its error, straight to the caller, while notices wait until the loop settles.
 */
#include "platform/device/Device.h"

#include <gtest/gtest.h>

using namespace platform;

TEST(DeviceServices, AreCalledByNameAndAnswerLater) {
    Loop loop;
    const auto device = make<Device>();
    // Nothing has been provided under this name yet, so opening gives an empty result.
    EXPECT_FALSE(device->open("billing"));
    device->provide("billing",
                    [](DeviceService& billing, const std::string& function, const Json::List& ids) {
                        if (function != "buy") throw std::runtime_error(function);
                        billing.notify("BOUGHT", ids[0].text() + billing.type);
                        return Json(true);
                    });

    std::string heard;
    Owner shop;
    // The second argument reaches the provider as the service's type, hence "coins!" in the
    // notice.
    auto billing = device->open("billing", "!");
    shop.on(billing->events, DeviceNotice::TYPE,
            [&](const DeviceNotice& notice) { heard += notice.code + " " + notice.text; });
    EXPECT_TRUE(billing->call("buy", {"coins"}).flag());
    EXPECT_EQ(heard, "");
    loop.settle();
    EXPECT_EQ(heard, "BOUGHT coins!");
    EXPECT_THROW(billing->call("steal"), std::runtime_error);

    billing->call("buy", {"keys"});
    // Closed before the loop delivers, so the pending notice for "keys" is dropped.
    billing.reset();
    loop.settle();
    EXPECT_EQ(heard, "BOUGHT coins!");
}

/*
 * Checks how the advertising extension turns notices from the device into typed events, using a
 * device service that answers at once with made-up notices. What the two listeners hear is
 * gathered in one list, so the order of the events is checked along with their content.
 */
#include "src/app/chartboost/ChartBoostModel.h"

#include <gmock/gmock.h>

using namespace bingo;
using namespace platform;

namespace {

TEST(AirChartBoost, TurnsNoticesIntoAds) {
    Loop loop;
    const auto device = make<Device>();
    // The service must be provided before the extension is made on this device.
    device->provide(AirChartBoost::ID,
                    [](DeviceService& feed, const std::string& function, const Json::List& given) {
                        if (function == "getData") feed.notify("AD_RECEIVED", given.at(0).text());
                        if (function == "getBatchData")
                            feed.notify("AD_BATCH_RECEIVED", R"([{"name": "B"}, {"name": "C"}])");
                        return Json();
                    });
    const auto extension = make<AirChartBoost>(*device);
    std::vector<std::string> told;
    extension->events.listen(AdReceivedEvent::TYPE, [&](const AdReceivedEvent& ad) {
        told.push_back(ad.data ? ChartBoostVO{*ad.data}.assetHash() : "none");
    });
    extension->events.listen(AdBatchReceivedEvent::TYPE, [&](const AdBatchReceivedEvent& batch) {
        for (const ChartBoostAdData& ad : batch.data) told.push_back(ad.appName());
    });

    // The status may be text or a number. The hash is the file's name without its ending, so the
    // dot in "c.d" cuts nothing, and "plain" stays whole. A 404 and unreadable text both give an
    // event without data.
    for (const char* answer :
         {R"({"status": "200", "icons": {"sm": "http://a.b/c.d/icon.png"}})",
          R"({"status": 200, "icons": {"sm": "http://a.b/plain"}})", R"({"status": 404})", "<"})
        extension->getData(answer);
    extension->getBatchData("Default", 2);
    loop.run(0.1);
    EXPECT_THAT(told, testing::ElementsAre("icon", "plain", "none", "none", "B", "C"));
}

} // namespace

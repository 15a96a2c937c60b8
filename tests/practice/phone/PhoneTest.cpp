/*
 * Runs a small counting service on a practice Phone and checks its saved state, the faults it can
 * be ordered to have, and its sheets and banners. Notices gather in heard, and after() runs the
 * loop for a while and hands them over. A restart builds a new Phone on the same folder, so saved
 * state carries over.
 */
#include "practice/phone/Service.h"

#include "platform/touch/Touch.h"
#include "tests/TemporaryFolder.h"
#include "tests/practice/Servers.h"

#include <gtest/gtest.h>

namespace practice::phone {
namespace {

class Counter final : public Service {
    void start() override {
        answer("count", [this](const Arguments&) {
            // A missing "n" reads as 0, so the first call notifies 1. Saving makes the next Phone
            // continue from here.
            kept.member("n") = kept["n"].integer() + 1;
            save();
            notify("COUNTED", kept["n"]);
        });
    }
};
const Installed counter = install<Counter>("counter", "test.counter");

struct PracticePhone : testing::Test {
    std::shared_ptr<platform::DeviceService> restart(const std::string& orders = "{}") {
        // Replaces the running Phone. Orders are given before the device is equipped, and they may
        // leave it without the service, so open() can return null.
        phone.emplace(*stage, isActive, *servers.backEnds, folder.string());
        phone->order(orders);
        const auto device = platform::make<platform::Device>();
        phone->equip(*device);
        const auto service = device->open("test.counter");
        if (service)
            service->events.listen(
                platform::DeviceNotice::TYPE,
                [this](const platform::DeviceNotice& notice) { heard += notice.code + notice.text; });
        return service;
    }
    std::string after(double seconds) {
        loop.run(seconds);
        return std::exchange(heard, "");
    }
    void tap(const char* name) { stage->overlay().find(name)->dispatch(platform::Tap({})); }

    platform::Loop loop;
    Servers servers;
    const TemporaryFolder folder;
    const std::shared_ptr<platform::Stage> stage = platform::make<platform::Stage>(1280, 800);
    platform::Observable<bool> isActive{true};
    std::optional<Phone> phone;
    std::string heard;
};

// The cases build on each other through the saved count. The last one hears 4 after the second
// heard 2, so just one of the two calls between them, the silent one and the one answered NO, was
// counted.
TEST_F(PracticePhone, KeepsItsStateAndFailsOnOrder) {
    for (const auto& [fault, early, late] : {std::array{R"("times": 1)", "COUNTED1", ""},
                                             {R"("delay": 2)", "", "COUNTED2"},
                                             {R"("silent": true)", "", ""},
                                             {R"("notice": "NO", "done": true)", "NO", ""},
                                             {R"("times": 1)", "COUNTED4", ""}}) {
        const auto service = restart(R"({"fault": {"call": "count", )" + std::string(fault) + "}}");
        service->call("count");
        EXPECT_EQ(after(1), early) << fault;
        EXPECT_EQ(after(2), late) << fault;
    }
    EXPECT_FALSE(restart(R"({"without": ["counter"]})"));
    EXPECT_FALSE(restart(R"({"absent": true})"));
    EXPECT_THROW(restart(R"({"compass": {}})"), std::runtime_error);
}

TEST_F(PracticePhone, ShowsOneSheetAtATimeAndABannerForAWhile) {
    restart();
    const auto note = [this](const std::string& button) { heard += button; };
    phone->screen.show({.title = "First", .buttons = {{"ok", "OK"}}}, note);
    // This sheet waits behind the first, and its two seconds don't run until it is shown: nothing
    // comes in five seconds, and "done" only after the tap.
    phone->screen.show({.title = "Video", .seconds = 2}, note);
    EXPECT_EQ(after(5), "");
    tap("ok");
    EXPECT_EQ(after(1), "ok");
    EXPECT_EQ(after(2), "done");

    phone->screen.showBanner("Old", "");
    // Takes the place of the banner before it, so the tap opens this one.
    phone->screen.showBanner("New", "", [this] { heard = "opened"; });
    tap("phone_banner");
    EXPECT_EQ(after(0), "opened");
    phone->screen.showBanner("Unnoticed", "");
    // A banner that nobody taps goes by itself within these ten seconds.
    after(10);
    EXPECT_EQ(stage->overlay().size(), 0u);
}

} // namespace
} // namespace practice::phone

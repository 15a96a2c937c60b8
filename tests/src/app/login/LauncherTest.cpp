/*
 * Writes a config.json into a temporary app folder, lets the launcher read it on its INIT event,
 * and checks the addresses that the config model holds afterwards.
 */
#include "src/app/login/MobileAppLauncher.h"
#include "src/shared/service/rest/ServiceBeans.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace bingo;

namespace {

TEST(Launcher, FindsPortraitsAndPagesOnTheConfiguredContentServer) {
    const TemporaryFolder home;
    // The address has no slash at its end, but the base address is expected with one, so that
    // "pages/" can follow it directly.
    platform::WritableFolder(home / "app")
        .write("config.json", R"({"contentUrl": "https://content.example"})");
    platform::Loop loop;
    platform::Beans beans;
    auto all = serviceBeans();
    all.insert(
        all.end(),
        {{make<AppEventDispatcher>()},
         {make<platform::Http>()},
         {make<platform::Folders>(platform::Folders::Places{home / "app", home / "storage", home / "cache"})},
         {make<MobileAppConfigModel>()},
         {make<MobileAppLauncher>()}});
    beans.addAll(std::move(all));
    // All beans must be in place before this. The loop isn't run afterwards, so the model has to
    // be filled when dispatch returns.
    beans.events().dispatch(Event(MobileAppLauncher::INIT));

    const auto& config = *beans.find<MobileAppConfigModel>();
    EXPECT_EQ(config.baseURL, "https://content.example/");
    for (const std::string& page :
         {config.termsURL, config.privacyURL, config.supportURL, config.creditsURL, config.fanPageURL})
        EXPECT_TRUE(page.starts_with("https://content.example/pages/")) << page;
}

} // namespace

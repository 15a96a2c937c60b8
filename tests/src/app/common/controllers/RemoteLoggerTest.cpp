/*
 * Logs through an ordinary platform::Logger and reads the practice server's journal to see which
 * messages got there. The controller is driven by events: LoggerEvent starts the sending, and the
 * settings that arrive later decide whether it goes on. Every check builds on the state left by
 * the ones before it, so their order matters.
 */
#include "platform/core/Beans.h"
#include "src/app/common/controllers/RemoteLoggerController.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "tests/practice/Servers.h"

#include <gtest/gtest.h>

using namespace bingo;

TEST(RemoteLogger, FollowsTheServersSetting) {
    platform::Loop loop;
    Servers servers;
    platform::Beans beans;
    const auto config = make<MobileAppConfigModel>();
    config->restURL = servers.url() + "/main";
    beans.addAll({{make<AppEventDispatcher>()},
                  {config},
                  {make<SettingsModel>()},
                  {make<platform::Device>()},
                  {make<platform::Http>()},
                  {make<RemoteLoggerController>()}});

    const platform::Logger logger("com.varno.bingo::Test");
    // The journal is emptied first and the loop settled before it is read, so the answer is the
    // first request caused by this one message, or an empty text if there was none.
    const auto arrives = [&](platform::Level level) {
        servers.backEnds->journal.clear();
        logger.log(level, "Hello");
        loop.settle();
        const auto& journal = servers.backEnds->journal;
        return journal.empty() ? "" : journal.front();
    };
    const auto set = [&](const char* id, const char* value) {
        beans.events().dispatch(SettingResponseEvent(SettingSD{id, value}));
    };

    EXPECT_EQ(arrives(platform::Level::Info), "") << "nobody knows yet where to";
    beans.events().dispatch(LoggerEvent());
    EXPECT_EQ(arrives(platform::Level::Debug), "");
    EXPECT_EQ(arrives(platform::Level::Warn), "POST /main/clientlogs/com.varno.bingo::Test/warning 200");
    // Settings that arrive without the switch turn the sending off again, even for errors.
    beans.events().dispatch(SettingsResponseEvent());
    EXPECT_EQ(arrives(platform::Level::Error), "");
    set("client_logging_enabled", "true");
    EXPECT_EQ(arrives(platform::Level::Info), "POST /main/clientlogs/com.varno.bingo::Test/info 200");
    set("happy_hour", "false");
    EXPECT_NE(arrives(platform::Level::Info), "");
    set("client_logging_enabled", "True");
    // The value is compared with its case: "True" is not "true", so the sending stops.
    EXPECT_EQ(arrives(platform::Level::Info), "");
}

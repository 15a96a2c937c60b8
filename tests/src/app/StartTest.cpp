#include "practice/BackEnds.h"
#include "practice/Practice.h"
#include "src/app/Main.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

using namespace bingo;

namespace {

/// The whole game, played by a script against servers that are told what to do first.
struct Start : testing::Test {
    const std::string home = testing::TempDir() + "start";
    std::string files = "build/app";

    void play(std::initializer_list<const char*> script,
              std::function<void(practice::BackEnds&)> prepare = {}) {
        std::filesystem::remove_all(home);
        std::filesystem::create_directories(home);
        for (std::ofstream file(home + "/script"); const char* line : script) file << line << '\n';
        platform::Application application(
            {.offscreen = true, .fastClock = true, .drive = home + "/script", .seed = 1});
        practice::Practice servers({.now = [] { return platform::Loop::current().now(); }, .seed = 1});
        const auto poll = platform::Loop::current().onPoll([&] { return servers.poll(); });
        if (prepare) prepare(*servers.backEnds);
        const auto game = platform::make<Main>(
            application, Surroundings{{files, home + "/data", home + "/cache"},
                                      {"practice.test:80:127.0.0.1:" + std::to_string(servers.port())}});
        EXPECT_EQ(application.run(), 0);
    }
};

TEST_F(Start, GoesThroughTheChecksToTheLobby) {
    play({"until splash", "until init_state", "until MobileStartupEvent.DISPLAY_INTRO_COMPLETE",
          "until lobby_state"});
}

TEST_F(Start, AsksAgainUntilTheServersCanBeReached) {
    play({"until alert", "log error*Ping Error statusCode=503", "tap alert/0", //
          "until DISPLAY_ALERT", "log error*Ping Error statusCode=0", "tap alert/0", "until lobby_state"},
         [](practice::BackEnds& servers) {
             servers.faults = {{.route = "GET /info", .status = 503}, {.route = "GET /info", .delay = 9}};
         });
}

TEST_F(Start, WaitsForTheEndOfMaintenance) {
    play({"until alert", "log error*Maintenance call Error statusCode=404", "tap alert/0", //
          "until DISPLAY_ALERT", "wait 1", "tap alert/0", "until lobby_state"},
         [](practice::BackEnds& servers) {
             servers.maintenance = true;
             servers.faults = {{.route = "/maintenance", .status = 404}};
             platform::Loop::current().timer(1, 1, [&] { servers.maintenance = false; });
         });
}

TEST_F(Start, AsksForUpdates) {
    const char* const store = "until log info*would open https://store.example";
    play({"until lobby_state", "until alert", "tap alert/1", store},
         [](practice::BackEnds& servers) { servers.version = "SUGGESTED_UPGRADE"; });
    play({"until alert", "tap alert/0", store, "wait 3", "until init_state", "until splash"},
         [](practice::BackEnds& servers) { servers.version = "REQUIRED_UPGRADE"; });
    play({"until lobby_state"},
         [](practice::BackEnds& servers) { servers.faults = {{.route = "/version", .unreadable = true}}; });
}

TEST_F(Start, SaysSoWithoutAConfiguration) {
    files = home + "/nothing";
    play({"until alert", "until init_state",
          "log error*Environment properties file doesn't exist config.json"});
}

} // namespace

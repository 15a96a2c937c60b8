#include "practice/BackEnds.h"
#include "practice/Practice.h"
#include "src/app/Main.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

using namespace bingo;

namespace {

/// Plays the game by a script, against servers that are told what to do first, and gives its exit status.
int play(const std::string& script, std::function<void(practice::BackEnds&)> prepare, int width = 1280,
         int height = 800) {
    const std::string home = testing::TempDir() + "start";
    std::filesystem::remove_all(home);
    std::filesystem::create_directories(home);
    std::ofstream(home + "/script") << script;
    platform::Application application({.width = width,
                                       .height = height,
                                       .offscreen = true,
                                       .fastClock = true,
                                       .drive = home + "/script",
                                       .seed = 1});
    practice::Practice servers({.now = [] { return platform::Loop::current().now(); }, .seed = 1});
    const auto poll = platform::Loop::current().onPoll([&] { return servers.poll(); });
    prepare(*servers.backEnds);
    const auto game = platform::make<Main>(
        application, Surroundings{{"build/app", home + "/data", home + "/cache"},
                                  {"practice.test:80:127.0.0.1:" + std::to_string(servers.port())}});
    return application.run();
}

TEST(Start, GoesThroughTheChecksToTheLobby) {
    EXPECT_EQ(play(R"(until splash
until init_state
until MobileStartupEvent.DISPLAY_INTRO_COMPLETE
until lobby_state
)",
                   [](auto&) {}),
              0);
}

TEST(Start, AsksAgainUntilTheServersCanBeReached) {
    EXPECT_EQ(
        play(
            R"(until alert
log error*Ping Error statusCode=503
tap alert/0
until DISPLAY_ALERT
log error*Ping Error statusCode=0
tap alert/0
until lobby_state
)",
            [](practice::BackEnds& servers) {
                servers.faults = {{.route = "GET /info", .status = 503}, {.route = "GET /info", .delay = 9}};
            }),
        0);
}

TEST(Start, WaitsForTheEndOfMaintenance) {
    EXPECT_EQ(play(R"(until alert
log error*Maintenance call Error statusCode=404
tap alert/0
until DISPLAY_ALERT
wait 1
tap alert/0
until lobby_state
)",
                   [](practice::BackEnds& servers) {
                       servers.maintenance = true;
                       servers.faults = {{.route = "/maintenance", .status = 404}};
                       platform::Loop::current().timer(1, 1, [&] { servers.maintenance = false; });
                   }),
              0);
}

TEST(Start, AsksForUpdates) {
    EXPECT_EQ(play(R"(until lobby_state
until alert
log info*Version check complete
tap alert/1
until log info*would open https://store.example
)",
                   [](practice::BackEnds& servers) { servers.version = "SUGGESTED_UPGRADE"; }),
              0);
    EXPECT_EQ(play(R"(until alert
tap alert/0
until log info*would open https://store.example
wait 3
log info*Version check complete
until splash
)",
                   [](practice::BackEnds& servers) { servers.version = "REQUIRED_UPGRADE"; }),
              0);
    EXPECT_EQ(play("until lobby_state",
                   [](practice::BackEnds& servers) {
                       servers.faults = {{.route = "/version", .unreadable = true}};
                   }),
              0);
}

} // namespace

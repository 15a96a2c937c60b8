#pragma once

#include "practice/BackEnds.h"
#include "practice/Practice.h"
#include "src/app/Main.h"
#include "src/shared/app/Players.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace bingo {

/// The whole game on a device of its own, played by scripts on a fast clock, against servers that are told
/// what to do first. What the device and the servers keep lasts from one script to the next.
struct Play : testing::Test {
    const std::string home = testing::TempDir() + "play";
    std::string files = "build/app";

    Play() {
        std::filesystem::remove_all(home);
        std::filesystem::create_directories(home);
    }

    void play(std::initializer_list<const char*> script,
              std::function<void(practice::BackEnds&)> prepare = {}) {
        for (std::ofstream file(home + "/script"); const char* line : script) file << line << '\n';
        platform::Application application(
            {.offscreen = true, .fastClock = true, .drive = home + "/script", .seed = 1});
        practice::Practice servers(
            {.saves = home + "/servers", .now = [] { return platform::Loop::current().now(); }, .seed = 1});
        const auto poll = platform::Loop::current().onPoll([&] { return servers.poll(); });
        FbOpenGraph::baseURL = servers.url() + "/social/";
        if (prepare) prepare(*servers.backEnds);
        const auto game = platform::make<Main>(
            application, Surroundings{{files, home + "/data", home + "/cache"},
                                      {"practice.test:80:127.0.0.1:" + std::to_string(servers.port())}});
        EXPECT_EQ(application.run(), 0);
    }
};

} // namespace bingo

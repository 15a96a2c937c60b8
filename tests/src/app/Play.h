#pragma once

#include "practice/BackEnds.h"
#include "practice/Practice.h"
#include "src/app/Main.h"
#include "src/shared/app/Players.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace bingo {

/// The game on a device of its own, played by scripts on a fast clock against the local servers. What the
/// device and the servers keep lasts from one script to the next.
struct Play : testing::Test {
    const std::string home = testing::TempDir() + "play";
    int width = 1280, height = 800;
    double dpi = 160;

    Play() {
        std::filesystem::remove_all(home);
        std::filesystem::create_directories(home);
    }

    /// Gives the exit status. The servers are told first what to do.
    int play(const std::string& script, const std::function<void(practice::BackEnds&)>& prepare = {}) {
        std::ofstream(home + "/script") << script;
        platform::Application application({.width = width,
                                           .height = height,
                                           .dpi = dpi,
                                           .offscreen = true,
                                           .fastClock = true,
                                           .drive = home + "/script",
                                           .seed = 1});
        practice::Practice servers(
            {.saves = home + "/servers", .now = [] { return platform::Loop::current().now(); }, .seed = 1});
        const auto poll = platform::Loop::current().onPoll([&] { return servers.poll(); });
        FbOpenGraph::baseURL = servers.url() + "/social/";
        if (prepare) prepare(*servers.backEnds);
        const auto game = platform::make<Main>(
            application, Surroundings{{"build/app", home + "/data", home + "/cache"},
                                      {"practice.test:80:127.0.0.1:" + std::to_string(servers.port())}});
        return application.run();
    }
};

} // namespace bingo

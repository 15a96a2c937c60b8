#pragma once

#include "src/app/Main.h"
#include "src/shared/app/Players.h"
#include "tests/TemporaryFolder.h"
#include "tests/practice/Servers.h"

#include <gtest/gtest.h>

#include <fstream>

namespace bingo {

/// The whole game on a device of its own, played by scripts on a fast clock, against servers that are told
/// what to do first. What the device and the servers keep lasts from one script to the next.
struct Play : testing::Test {
    const TemporaryFolder home;
    std::string files = "build/app";

    void play(std::initializer_list<const char*> script,
              std::function<void(practice::BackEnds&)> prepare = {}) {
        for (std::ofstream file(home / "script"); const char* line : script) file << line << '\n';
        platform::Application application(
            {.offscreen = true, .fastClock = true, .drive = home / "script", .seed = 1});
        Servers servers({}, home / "servers");
        FbOpenGraph::baseURL = servers.url() + "/social/";
        if (prepare) prepare(*servers.backEnds);
        const auto game = platform::make<Main>(
            application, Surroundings{{files, home / "data", home / "cache"},
                                      {"practice.test:80:127.0.0.1:" + std::to_string(servers.port())}});
        EXPECT_EQ(application.run(), 0);
    }
};

} // namespace bingo

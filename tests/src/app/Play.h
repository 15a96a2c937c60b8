#pragma once

#include "platform/core/Beans.h"
#include "tests/TemporaryFolder.h"
#include "tests/practice/Servers.h"

#include <gtest/gtest.h>

namespace bingo {

/// The line of a script that leads from the start to a lobby which nothing covers.
constexpr const char* TO_LOBBY = "play tests/scripts/lobby.txt";

/// The whole game on a device of its own, played by scripts on a fast clock, against servers that are told
/// what to do first. What the device and the servers keep lasts from one script to the next.
struct Play : testing::Test {
    const TemporaryFolder home;
    std::string files = "build/app";
    bool isPhone = false;
    /// Prints every log line.
    bool log = false;
    /// So long after the first start, by the clocks of device and servers, the next script begins.
    double hoursLater = 0;
    /// What the practice phone is told before the game starts.
    std::string phoneOrders = "{}";
    /// A test's own commands for its scripts, to look into the running game or to meddle with it.
    std::map<std::string, std::function<void(platform::Beans&, const std::string& arguments)>> commands;

    void play(const std::vector<std::string>& script, std::function<void(practice::BackEnds&)> prepare = {});
};

} // namespace bingo

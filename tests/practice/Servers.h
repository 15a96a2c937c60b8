#pragma once

#include "platform/core/Loop.h"
#include "practice/BackEnds.h"
#include "practice/Practice.h"

/// The local servers, on the clock and in the turns of the test's loop.
struct Servers : practice::Practice {
    /// They serve files from one folder and keep accounts in the other, if there are such.
    explicit Servers(std::filesystem::path content = {}, std::filesystem::path saves = {})
        : Practice({.content = std::move(content),
                    .saves = std::move(saves),
                    .now = [] { return platform::Loop::current().now(); },
                    .wallClock = [] { return platform::Loop::current().wallClock(); },
                    .seed = 1}) {}

private:
    std::shared_ptr<platform::Tie> turns_ = platform::Loop::current().onPoll([this] { return poll(); });
};

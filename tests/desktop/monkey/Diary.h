#pragma once

#include "platform/core/Loop.h"

#include <iostream>

namespace monkey {

/// Whether somebody wants the log, and a picture of a failure.
inline bool isWatched() { return std::getenv("MONKEY_LOG"); }

/// Tells what is done, and when, to who asks for it. The game's log won't do: it is sent to the servers.
template <class... Words> void note(const Words&... words) {
    if (!isWatched()) return;
    ((std::cerr << "monkey " << platform::Loop::current().now()) << ... << (' ' + std::string(words)))
        << '\n';
}

} // namespace monkey

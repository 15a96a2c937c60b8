#pragma once

#include "platform/core/Flow.h"

namespace bingo {

using Sequence = platform::Flow;

/// How long the player is kept waiting for an answer that the game can go on without.
inline constexpr double OPTIONAL_ANSWER_SECONDS = 3;

} // namespace bingo

#pragma once

namespace bingo {

/// How long the player is kept waiting for an answer that the game can go on without.
inline constexpr double OPTIONAL_ANSWER_SECONDS = 3;

} // namespace bingo

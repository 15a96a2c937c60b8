#pragma once

namespace bingo {

/// How long the player is kept waiting for an answer that the game can go on without.
inline constexpr double OPTIONAL_ANSWER_SECONDS = 3;

/// How long a screen waits for fresh balances to tell what came of a purchase.
inline constexpr double BALANCES_SECONDS = 5;

} // namespace bingo

#pragma once

#include <algorithm>
#include <utility>

namespace bingo {

// In seconds. A flow's time limits count those in which the player looks on.

/// How long the player is kept waiting for an answer that the game can go on without.
inline constexpr double OPTIONAL_ANSWER_SECONDS = 3;

/// How long a picture or a prompt that the game can go on without keeps the player.
inline constexpr double OPTIONAL_STEP_SECONDS = 5;

/// How long a screen waits for fresh balances to tell what came of a purchase.
inline constexpr double BALANCES_SECONDS = 5;

/// The pauses before something that didn't come is asked for again: five seconds, then twice as long each
/// time, up to two minutes.
///
///     after(pause_.next(), &Shop::load);
class GrowingPause {
public:
    double next() { return std::exchange(seconds_, std::min(2 * seconds_, LONGEST)); }
    void reset() { seconds_ = SHORTEST; }

private:
    static constexpr double SHORTEST = 5, LONGEST = 120;
    double seconds_ = SHORTEST;
};

} // namespace bingo

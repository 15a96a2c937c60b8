#pragma once

namespace bingo {

class Figure;

/// What bursts over the cards when a doubling begins. Each fills an empty overlay that is as large as a
/// card's grid, plays once, and takes the overlay away.
struct DoubleCoinsAnimationHelper {
    static void animate(Figure& overlay);
};
struct DoubleXPAnimationHelper {
    static void animate(Figure& overlay);
};

} // namespace bingo

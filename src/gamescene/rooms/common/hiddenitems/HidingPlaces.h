#pragma once

#include "src/gamescene/rooms/common/CellPlace.h"

namespace bingo {

/// Where a card's five items lie, from the left column to the right.
using HidingPlaces = std::array<CellPlace, 5>;

/// The topmost cell that the pattern marks in each column; none if it leaves a column out.
std::optional<HidingPlaces> hidingPlacesOf(const Pattern& pattern);

/// Places for so many cards, each from the first shape of another of the room's patterns, chosen by chance.
/// Patterns come again only if there are too few, and those that hide an item under the free cell only if
/// there are no others. Empty if no pattern reaches all five columns.
std::vector<HidingPlaces> shufflePatterns(const std::vector<PatternsPtr>& patterns, std::size_t cards);

} // namespace bingo

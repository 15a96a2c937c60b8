#include "src/gamescene/rooms/common/hiddenitems/HidingPlaces.h"

#include "platform/core/Random.h"

namespace bingo {

namespace {
CellPlace getValidCellIdFromColumn(const Pattern& pattern, int column) {
    CellPlace place{column, 0};
    while (place.isOnCard() && !place.isIn(pattern)) ++place.row;
    return place;
}
} // namespace

std::optional<HidingPlaces> hidingPlacesOf(const Pattern& pattern) {
    HidingPlaces places;
    for (int column = 0; CellPlace & place : places) place = getValidCellIdFromColumn(pattern, column++);
    if (!std::ranges::all_of(places, &CellPlace::isOnCard)) return {};
    return places;
}

std::vector<HidingPlaces> shufflePatterns(const std::vector<PatternsPtr>& patterns, std::size_t cards) {
    std::vector<HidingPlaces> fitting, onFreeCell;
    for (const PatternsPtr& set : patterns) {
        if (!set || set->patterns.empty()) continue;
        if (const auto places = hidingPlacesOf(set->patterns.front()))
            (std::ranges::count(*places, FREE_CELL) ? onFreeCell : fitting).push_back(*places);
    }
    std::vector<HidingPlaces>& choice = fitting.empty() ? onFreeCell : fitting;
    platform::Random::get().shuffle(choice);

    std::vector<HidingPlaces> dealt;
    while (!choice.empty() && dealt.size() < cards) dealt.push_back(choice[dealt.size() % choice.size()]);
    return dealt;
}

} // namespace bingo

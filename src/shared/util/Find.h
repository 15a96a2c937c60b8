#pragma once

#include <algorithm>
#include <functional>

namespace bingo {

/// The first item of a list whose field has this value, or an empty one: `findBy(rooms, &RoomVO::id,
/// "zorvik")`.
template <class List, class Field, class Value>
auto findBy(const List& list, Field field, const Value& value) {
    const auto found = std::find_if(list.begin(), list.end(),
                                    [&](const auto& item) { return std::invoke(field, item) == value; });
    return found == list.end() ? std::decay_t<decltype(*found)>() : *found;
}

/// What a map holds under this key, or an empty value.
template <class Map> typename Map::mapped_type findIn(const Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() ? typename Map::mapped_type() : found->second;
}

} // namespace bingo

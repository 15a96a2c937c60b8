#pragma once

#include "platform/data/Json.h"

#include <array>
#include <optional>
#include <ostream>
#include <string_view>

namespace bingo {

/// An enumeration whose values have texts of their own, as servers and files name them. It says them once:
///
///     enum class Fruit { APPLE, PEAR };
///     constexpr std::array<std::string_view, 2> enumIds(Fruit) { return {"apple", "pear"}; }
template <class E>
concept Enum = std::is_enum_v<E> && requires(E value) {
    enumIds(value);
};

template <Enum E> constexpr std::string_view idOf(E value) {
    return enumIds(value)[static_cast<std::size_t>(value)];
}

/// The value with exactly this id, or none.
template <Enum E> constexpr std::optional<E> getEnum(std::string_view id) {
    constexpr auto ids = enumIds(E{});
    for (std::size_t i = 0; i < ids.size(); ++i)
        if (ids[i] == id) return static_cast<E>(i);
    return std::nullopt;
}

/// All values in the order of their declaration.
template <Enum E> constexpr auto getValues() {
    std::array<E, enumIds(E{}).size()> values{};
    for (std::size_t i = 0; i < values.size(); ++i) values[i] = static_cast<E>(i);
    return values;
}

template <Enum E> std::ostream& operator<<(std::ostream& out, E value) { return out << idOf(value); }

/// A value in a server's record: none for a text that names no value.
template <Enum E> bool readJson(const platform::Json& json, std::optional<E>& value) {
    value = getEnum<E>(json.text());
    return true;
}
template <Enum E> void writeJson(platform::Json& json, E value) { json = idOf(value); }
template <Enum E> void writeJson(platform::Json& json, const std::optional<E>& value) {
    json = value ? platform::Json(idOf(*value)) : platform::Json(nullptr);
}

} // namespace bingo

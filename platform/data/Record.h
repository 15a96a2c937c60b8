#pragma once

#include "platform/data/Json.h"

#include <functional>
#include <tuple>
#include <typeinfo>

namespace platform {

/// One row of a record's table: a key or path, and the member it fills. The member's type says how it is
/// read.
///
///     int, std::uint32_t, double, bool    by Json's rules: 0, not-a-number or false when missing
///     std::string                         empty when missing
///     std::optional<std::string>          none when missing: not the same as empty
///     another record                      must be there, or this record can't be read
///     std::optional of a record or map    none when missing, null, false, 0 or empty
///     std::vector, std::map               empty when missing
///     Json                                as it is
///
/// Other types join in by `bool readJson(const Json&, T&)` and `void writeJson(Json&, const T&)` in their
/// namespace.
template <class R, class M> struct Field {
    std::string_view key;
    M R::*member;
    bool needed;
    std::string_view written;

    /// Another key for serialize().
    constexpr Field writtenAs(std::string_view other) const { return {key, member, needed, other}; }
};

template <class R, class M> constexpr Field<R, M> field(std::string_view key, M R::*member) {
    return {key, member, false, key};
}
/// Without a value here the record can't be read.
template <class R, class M> constexpr Field<R, M> required(std::string_view key, M R::*member) {
    return {key, member, true, key};
}

/// The table of a record, which is a plain struct:
///
///     struct LevelVO {
///         int id = 0;
///         std::optional<std::string> reward_id;
///         static constexpr auto table = fields(field("id", &LevelVO::id),
///                                              field("reward_id", &LevelVO::reward_id));
///     };
template <class... Rows> constexpr auto fields(Rows... rows) { return std::tuple(rows...); }

template <class R>
concept Record = requires {
    R::table;
};

/// Reads a record, or gives nothing and logs why.
template <Record R> std::optional<R> deserialize(const Json& json) {
    std::optional<R> record(std::in_place);
    if (!readJson(json, *record)) record.reset();
    return record;
}
template <Record R> Json serialize(const R& record) {
    Json json;
    writeJson(json, record);
    return json;
}

bool readJson(const Json& json, int& value);
bool readJson(const Json& json, std::uint32_t& value);
bool readJson(const Json& json, double& value);
bool readJson(const Json& json, bool& value);
bool readJson(const Json& json, std::string& value);
bool readJson(const Json& json, std::optional<std::string>& value);
bool readJson(const Json& json, Json& value);
bool readJson(const Json& json, std::vector<Json>& value);

template <class T> bool readJson(const Json& json, std::vector<T>& list) {
    const auto add = [&](const Json& item) { return readJson(item, list.emplace_back()); };
    list.clear();
    for (const Json& item : json.items())
        if (!add(item)) return false;
    for (const auto& [name, item] : json.members())
        if (!add(item)) return false;
    return true;
}

template <class T> bool readJson(const Json& json, std::map<std::string, T>& map) {
    map.clear();
    for (const auto& [name, item] : json.members())
        if (!readJson(item, map[name])) return false;
    return true;
}

template <class T> bool readJson(const Json& json, std::optional<T>& value) {
    value.reset();
    return !json.flag() || readJson(json, value.emplace());
}

/// Logs which key kept a record from being read.
void reportUnreadable(const std::type_info& record, std::string_view key);

template <Record R> bool readJson(const Json& json, R& record) {
    const auto read = [&](const auto& row) {
        const Json& value = json.at(row.key);
        if ((!row.needed || value.exists()) && readJson(value, record.*row.member)) return true;
        reportUnreadable(typeid(R), row.key);
        return false;
    };
    return json.exists() && std::apply([&](const auto&... rows) { return (read(rows) && ...); }, R::table);
}

template <class T>
requires std::is_constructible_v<Json, const T&>
void writeJson(Json& json, const T& value) { json = value; }

template <class T> void writeJson(Json& json, const std::vector<T>& list) {
    Json::List items(list.size());
    for (std::size_t i = 0; i < list.size(); ++i) writeJson(items[i], list[i]);
    json = std::move(items);
}

template <class T> void writeJson(Json& json, const std::map<std::string, T>& map) {
    Json::Object members;
    for (const auto& [name, item] : map) writeJson(members[name], item);
    json = std::move(members);
}

template <class T> void writeJson(Json& json, const std::optional<T>& value) {
    json = nullptr;
    if (value) writeJson(json, *value);
}

template <Record R> void writeJson(Json& json, const R& record) {
    json = Json::Object();
    std::apply([&](const auto&... rows) { (writeJson(json.member(rows.written), record.*rows.member), ...); },
               R::table);
}

} // namespace platform

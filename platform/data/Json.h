#pragma once

#include <concepts>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace platform {

/// A JSON value that may be anything, also missing. Asking it for a type always gives an answer: a number is
/// also its text, a text the number it holds, and what makes no sense is 0, false or nothing.
///
///     const auto reply = Json::parse(body);
///     connect(reply["server"]["address"].text(), reply["server"]["port"].integer());
class Json {
public:
    using List = std::vector<Json>;
    using Object = std::map<std::string, Json, std::less<>>;

    /// Missing. Written as null.
    Json();
    Json(std::nullptr_t);
    template <std::same_as<bool> T> Json(T value) : Json() { setFlag(value); }
    Json(int value);
    Json(std::uint32_t value);
    Json(std::int64_t value);
    /// The same value as the whole number, if it is one.
    Json(double value);
    Json(const char* value);
    Json(std::string_view value);
    Json(std::string value);
    Json(const std::optional<std::string>& value);
    Json(List value);
    Json(Object value);

    ~Json();
    Json(const Json&);
    Json(Json&&) noexcept;
    Json& operator=(const Json&);
    Json& operator=(Json&&) noexcept;

    /// What the text says, or a missing value if it can't be read.
    static Json parse(std::string_view text);
    std::string print() const;

    /// A member by its name or an item by its place; a missing value if there is none.
    const Json& operator[](std::string_view name) const;
    const Json& operator[](std::size_t place) const;
    /// A member of a member: "payload.powerups.amount".
    const Json& at(std::string_view path) const;
    /// The place of a path to write to; the objects on the way are made: `message.member("data.id") = 5`.
    Json& member(std::string_view path);
    /// The items of a list, the members of an object; empty for anything else.
    const List& items() const;
    const Object& members() const;

    /// Whole numbers have no fraction; a list, an object, null and a missing value are empty texts.
    std::string text() const;
    /// Cut towards zero, and to 32 bits.
    int integer() const;
    /// Not-a-number when it holds or means none.
    double number() const;
    /// Everything counts but false, 0, the empty text, null and a missing value.
    bool flag() const;

    /// Neither missing nor null.
    bool exists() const { return value_.index() > 1; }
    bool isNumber() const { return is<std::int64_t>() || is<double>(); }
    bool isText() const { return is<std::string>(); }
    bool isList() const { return is<List>(); }
    bool isObject() const { return is<Object>(); }

    bool operator==(const Json&) const;

private:
    void setFlag(bool value);
    template <class T> bool is() const { return std::holds_alternative<T>(value_); }

    std::variant<std::monostate, std::nullptr_t, bool, std::int64_t, double, std::string, List, Object>
        value_;
};

} // namespace platform

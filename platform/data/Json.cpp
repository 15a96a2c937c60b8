/*
 * Turns text into a tree of values and back, and reads that tree leniently. parse() lets
 * nlohmann's parser report each part to Builder, which stacks the open lists and objects and puts
 * each finished value into the innermost one. print() walks the tree again. Readers don't fail on
 * a wrong type or an absent member: they give an empty container, a shared missing value, 0 or
 * NaN, so lookups can be chained.
 */
#include "platform/data/Json.h"

#include <nlohmann/json.hpp>

#include <charconv>
#include <cmath>

namespace platform {

namespace {

const Json missing;

/// Builds values as the parser meets their parts. Texts nested deeper than anything sensible are refused.
struct Builder final : nlohmann::json_sax<nlohmann::json> {
    static constexpr std::size_t deepest = 100;

    struct Open {
        bool isList;
        Json::List items;
        Json::Object members;
        // The name that the next value gets; it waits here while a nested list or object is built.
        std::string name;
    };
    std::vector<Open> open;
    Json result;

    // The last of equal names wins: {"a":1,"a":2} gives 2.
    bool add(Json value) {
        if (open.empty())
            result = std::move(value);
        else if (open.back().isList)
            open.back().items.push_back(std::move(value));
        else
            open.back().members.insert_or_assign(std::move(open.back().name), std::move(value));
        return true;
    }
    bool begin(bool isList) {
        open.push_back({isList});
        // False makes the parser stop: 100 levels pass, the 101st fails the whole text. This also
        // bounds how deep print() calls itself for parsed values.
        return open.size() <= deepest;
    }
    bool end() {
        Open done = std::move(open.back());
        open.pop_back();
        return add(done.isList ? Json(std::move(done.items)) : Json(std::move(done.members)));
    }

    bool null() override { return add(nullptr); }
    bool boolean(bool value) override { return add(value); }
    bool number_integer(std::int64_t value) override { return add(value); }
    bool number_unsigned(std::uint64_t value) override {
        // From 2^63 on the signed number would be negative, so such a value is kept as a double,
        // which may round it.
        const auto asSigned = static_cast<std::int64_t>(value);
        return add(asSigned < 0 ? Json(static_cast<double>(value)) : Json(asSigned));
    }
    bool number_float(double value, const std::string&) override { return add(value); }
    bool string(std::string& value) override { return add(std::move(value)); }
    bool binary(nlohmann::json::binary_t&) override { return false; }
    bool start_object(std::size_t) override { return begin(false); }
    bool start_array(std::size_t) override { return begin(true); }
    bool key(std::string& name) override {
        open.back().name = std::move(name);
        return true;
    }
    bool end_object() override { return end(); }
    bool end_array() override { return end(); }
    // Only returns false, so broken text makes parse() give Json() instead of throwing.
    bool parse_error(std::size_t, const std::string&, const nlohmann::json::exception&) override {
        return false;
    }
};

/// The text of anything but a list or an object.
template <class T> std::string printed(const T& value) {
    // Bytes that aren't UTF-8 are replaced, where the default would throw; a NaN or infinite
    // number becomes null.
    return nlohmann::json(value).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

double numberIn(const std::string& text) {
    double number = 0;
    const auto end = text.data() + text.size();
    // from_chars() would take "inf" and "nan", which this check of the characters keeps out. It
    // may also stop early, as after the 1 of "1-2", hence the comparison with the end.
    const bool decimal = text.find_first_not_of("0123456789+-.eE") == std::string::npos;
    const auto read = std::from_chars(text.data(), end, number);
    return decimal && read.ec == std::errc() && read.ptr == end ? number : NAN;
}

} // namespace

Json::Json() = default;
Json::Json(std::nullptr_t) : value_(nullptr) {}
Json::Json(int value) : value_(std::int64_t{value}) {}
Json::Json(std::uint32_t value) : value_(std::int64_t{value}) {}
Json::Json(std::int64_t value) : value_(value) {}
Json::Json(const char* value) : value_(std::string(value)) {}
Json::Json(std::string_view value) : value_(std::string(value)) {}
Json::Json(std::string value) : value_(std::move(value)) {}
Json::Json(List value) : value_(std::move(value)) {}
Json::Json(Object value) : value_(std::move(value)) {}

Json::~Json() = default;
Json::Json(const Json&) = default;
Json::Json(Json&&) noexcept = default;
Json& Json::operator=(const Json&) = default;
Json& Json::operator=(Json&&) noexcept = default;
bool Json::operator==(const Json&) const = default;

void Json::setFlag(bool value) { value_ = value; }

Json::Json(double value) : value_(value) {
    // Up to 2^53 a double holds whole numbers exactly, so 3.0 becomes 3 and equals a parsed 3. The
    // range check also keeps infinity from the cast, and NaN already fails the first comparison.
    constexpr double exact = 1LL << 53;
    if (value == std::trunc(value) && std::abs(value) <= exact) value_ = static_cast<std::int64_t>(value);
}

Json::Json(const std::optional<std::string>& value) {
    if (value)
        value_ = *value;
    else
        value_ = nullptr;
}

Json Json::parse(std::string_view text) {
    Builder builder;
    return nlohmann::json::sax_parse(text, &builder) ? std::move(builder.result) : Json();
}

std::string Json::print() const {
    std::string parts;
    if (isObject()) {
        for (const auto& [name, value] : members())
            parts += (parts.empty() ? "" : ",") + printed(name) + ":" + value.print();
        return "{" + parts + "}";
    }
    if (isList()) {
        for (const Json& item : items()) parts += (parts.empty() ? "" : ",") + item.print();
        return "[" + parts + "]";
    }
    if (const auto* flag = std::get_if<bool>(&value_)) return *flag ? "true" : "false";
    if (const auto* whole = std::get_if<std::int64_t>(&value_)) return printed(*whole);
    if (const auto* real = std::get_if<double>(&value_)) return printed(*real);
    if (const auto* text = std::get_if<std::string>(&value_)) return printed(*text);
    return "null";
}

const Json& Json::operator[](std::string_view name) const {
    const auto found = members().find(name);
    return found == members().end() ? missing : found->second;
}

const Json& Json::operator[](std::size_t place) const {
    return place < items().size() ? items()[place] : missing;
}

const Json& Json::at(std::string_view path) const {
    const auto dot = path.find('.');
    // "a.b.c" looks up "a", then "b.c" in what it found. A name that contains a dot can't be
    // reached this way, nor can an item of a list.
    return dot == path.npos ? (*this)[path] : (*this)[path.substr(0, dot)].at(path.substr(dot + 1));
}

Json& Json::member(std::string_view path) {
    // Makes the path as it goes and overwrites what isn't an object: with {"a":5}, member("a.b")
    // loses the 5.
    if (!isObject()) value_ = Object();
    const auto dot = path.find('.');
    Json& first = std::get<Object>(value_)[std::string(path.substr(0, dot))];
    return dot == path.npos ? first : first.member(path.substr(dot + 1));
}

const Json::List& Json::items() const {
    static const List none;
    const auto* list = std::get_if<List>(&value_);
    return list ? *list : none;
}

const Json::Object& Json::members() const {
    static const Object none;
    const auto* object = std::get_if<Object>(&value_);
    return object ? *object : none;
}

// Text comes without quotes, unlike in print(); null, lists and objects give an empty string.
std::string Json::text() const {
    if (const auto* text = std::get_if<std::string>(&value_)) return *text;
    return isNumber() || is<bool>() ? print() : "";
}

int Json::integer() const {
    if (const auto* whole = std::get_if<std::int64_t>(&value_)) return static_cast<int>(*whole);
    const double number = this->number();
    if (!std::isfinite(number)) return 0;
    // fmod() brings a large number into the range of the first cast, and the second wraps as it
    // does for whole numbers: 3000000000.5 gives -1294967296, just as 3000000000 does.
    return static_cast<int>(static_cast<std::int64_t>(std::fmod(number, 4294967296.0)));
}

double Json::number() const {
    if (const auto* whole = std::get_if<std::int64_t>(&value_)) return static_cast<double>(*whole);
    if (const auto* real = std::get_if<double>(&value_)) return *real;
    if (const auto* flag = std::get_if<bool>(&value_)) return *flag;
    if (const auto* text = std::get_if<std::string>(&value_)) return text->empty() ? 0 : numberIn(*text);
    return is<std::nullptr_t>() ? 0 : NAN;
}

bool Json::flag() const {
    if (const auto* text = std::get_if<std::string>(&value_)) return !text->empty();
    // Even empty ones are true; this must come before number(), which gives NaN for them. Texts
    // were settled above by length alone, so "0" and "false" are true as well.
    if (isList() || isObject()) return true;
    const double number = this->number();
    return number != 0 && !std::isnan(number);
}

} // namespace platform

/*
 * Fills plain members from JSON by way of Json's own conversions, so a value that is missing or of
 * another kind becomes a default; of these readers only the one for a list can refuse.
 */
#include "platform/data/Record.h"

#include "platform/core/Log.h"

namespace platform {

bool readJson(const Json& json, int& value) { return value = json.integer(), true; }
// The value passes through a signed int, so -1 is stored as 4294967295.
bool readJson(const Json& json, std::uint32_t& value) {
    return value = static_cast<std::uint32_t>(json.integer()), true;
}
bool readJson(const Json& json, double& value) { return value = json.number(), true; }
bool readJson(const Json& json, bool& value) { return value = json.flag(), true; }
bool readJson(const Json& json, std::string& value) { return value = json.text(), true; }
bool readJson(const Json& json, Json& value) { return value = json, true; }

// An empty text stays a value here; only a missing value or null gives none.
bool readJson(const Json& json, std::optional<std::string>& value) {
    value = json.exists() ? std::optional(json.text()) : std::nullopt;
    return true;
}

// Missing and null pass as an empty list, but an object, a text or a number is refused.
bool readJson(const Json& json, std::vector<Json>& value) {
    value = json.items();
    return json.isList() || !json.exists();
}

void reportUnreadable(const std::type_info& record, std::string_view key) {
    static const Logger logger("platform::Record");
    logger.warn("{0} can't be read: see \"{1}\"", nameOf(record), key);
}

} // namespace platform

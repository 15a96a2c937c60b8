/*
 * Reads the data files and prints JSON, with errors that name the file when it can't be opened or
 * parsed.
 */
#include "practice/Json.h"

#include <fstream>

namespace practice {

Json readJson(const std::filesystem::path& file) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error("Can't read " + file.string());
    try {
        return Json::parse(in);
    } catch (const Json::exception& problem) {
        throw std::runtime_error(file.string() + ": " + problem.what());
    }
}

// By default dump() throws on invalid UTF-8; here such bytes become replacement characters.
std::string print(const Json& json, int indent) {
    return json.dump(indent, ' ', false, Json::error_handler_t::replace);
}

Json readRows(const std::filesystem::path& folder, const std::string& name) {
    return readJson(folder / (name + ".json")).at(name);
}

// A missing kind counts as 0.
int amount(const Json& payload, const char* kind) {
    return payload.contains(kind) ? payload[kind].value("amount", 0) : 0;
}

} // namespace practice

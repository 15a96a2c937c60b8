#pragma once

#include <nlohmann/json.hpp>

#include <filesystem>

namespace practice {

using Json = nlohmann::json;

// Reads a data file. A missing or broken one throws with its name: the data files are part of the program.
Json readJson(const std::filesystem::path& file);

// As text, whatever came from outside: bytes that are no letters are replaced.
std::string print(const Json& json, int indent = -1);

// The rows of a catalogue: rooms.json holds {"rooms": [...]}.
Json readRows(const std::filesystem::path& folder, const std::string& name);

// Numbers that payloads wrap: {"coins": {"amount": 3}}.
int amount(const Json& payload, const char* kind);

} // namespace practice

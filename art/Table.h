#pragma once

#include "art/Recipe.h"

#include <filesystem>

namespace art {

// One picture or sound: its size, and layers that are laid over one another.
struct Row {
    std::string name;
    std::string where; // file and line, for complaints
    std::string text;  // what the table says after the name
    int width = 0, height = 0;
    std::vector<Recipe> layers;
    size_t stamp = 0; // the same for rows that come out the same
};

// One file (with its description) that the game loads.
struct Sheet {
    std::string kind; // atlas, pictures, font, model, sounds, or sheet
    std::string path;
    // shipped with the application, remote (assets of the content server) or web (its other files)
    std::string place;
    std::vector<Row> rows;
};

// Reads the tables and drawings below a folder; a mistake throws std::runtime_error, which names the line.
std::vector<Sheet> readTables(const std::filesystem::path& studio);

std::string contents(const std::filesystem::path& file);

} // namespace art

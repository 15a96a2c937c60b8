#pragma once

#include "art/paint/Colour.h"

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace art {

// One look, or one sound, with what a row says about it: a caption in quotes, colours, and names with values.
class Recipe {
public:
    Recipe(const std::vector<std::string>& tokens, const std::map<std::string, Colour>& colours);

    const std::string look;
    const std::string text;

    bool has(const std::string& name) const;
    std::string word(const std::string& name, const std::string& otherwise = "") const;
    double number(const std::string& name, double otherwise = 0) const;
    std::vector<double> numbers(const std::string& name) const; // "3,4" or "3x4"
    Colour colour(size_t index, const Colour& otherwise) const; // the row's first colour has index 0
    Colour colour(const std::string& name, const Colour& otherwise) const;
    void checkAllUsed() const; // a word that nobody asked for is a slip of the pen

private:
    std::map<std::string, std::string> values_;
    std::vector<Colour> row_;
    std::map<std::string, Colour> colours_;
    mutable std::set<std::string> used_;
};

// One picture or sound: its size, and layers that are laid over one another.
struct Row {
    std::string name;
    std::string where; // file and line, for complaints
    std::string text;  // what the table says after the name
    int width = 0, height = 0;
    std::vector<Recipe> layers;
};

// One file (with its description) that the game loads.
struct Sheet {
    std::string kind; // atlas, pictures, font, sounds, or sheet
    std::string path;
    std::string
        place; // shipped with the application, remote (assets of the content server) or web (its other files)
    std::vector<Row> rows;
    std::string source; // all that the tables say about it, to tell when it changes
};

// Reads all tables of a folder; a mistake in them throws std::runtime_error, which names the line.
std::vector<Sheet> readTables(const std::filesystem::path& folder);

} // namespace art

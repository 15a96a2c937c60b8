#pragma once

#include "art/Library.h"
#include "art/paint/Colour.h"

#include <memory>

namespace art {

// Splits at spaces; a text in quotes is one token and keeps its first quote.
std::vector<std::string> tokens(const std::string& line);

// One look, or one sound, with what a row says about it: a caption in quotes, colours, and names with values.
class Recipe {
public:
    // A look of the library stands for its words, as far as the row doesn't say otherwise.
    Recipe(const std::vector<std::string>& tokens, std::shared_ptr<const Library> library, Values around);

    std::string look, text;
    std::shared_ptr<const Library> library;
    Values around; // what the room, the layout and the repeat say

    bool has(const std::string& name) const;
    std::string word(const std::string& name, const std::string& otherwise = "") const;
    double number(const std::string& name, double otherwise = 0) const;
    std::vector<double> numbers(const std::string& name) const; // "3,4" or "3x4"
    Colour colour(size_t index, const Colour& otherwise) const; // the row's first colour has index 0
    Colour colour(const std::string& name, const Colour& otherwise) const;
    size_t colours() const { return row_.size(); }
    void checkAllUsed() const; // a word that nobody asked for is a slip of the pen

private:
    void read(const std::vector<std::string>& tokens, int depth);
    bool isColour(const std::string& word) const;
    Colour colourOf(const std::string& word) const;

    Values values_;
    std::vector<Colour> row_;
    mutable std::set<std::string> used_;
};

} // namespace art

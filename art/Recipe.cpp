/*
 * Reads a row's tokens into a look, a caption, colours and named values. read() takes in the
 * library's definition of a look first and then lays the row's own words over it, so the later
 * ones win. The getters note every name they are asked for, so checkAllUsed() must come after all
 * of them.
 */
#include "art/Recipe.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace art {

std::vector<std::string> tokens(const std::string& line) {
    std::vector<std::string> result;
    for (size_t i = line.find_first_not_of(" \t"); i < line.size(); i = line.find_first_not_of(" \t", i)) {
        bool quoted = line[i] == '"';
        // A quoted token is searched from one character on, or it would end at its own first
        // quote.
        size_t end = line.find_first_of(quoted ? "\"" : " \t", i + quoted);
        if (quoted && end == std::string::npos) throw std::runtime_error("a quote is never closed");
        end = std::min(end, line.size());
        // The line box "a b" x=2 gives three tokens: box, "a b with its first quote, and x=2.
        result.push_back(line.substr(i, end - i));
        i = end + quoted;
    }
    return result;
}

Recipe::Recipe(const std::vector<std::string>& tokens, std::shared_ptr<const Library> library, Values around)
    : library(std::move(library)), around(std::move(around)) {
    read(tokens, 0);
}

void Recipe::read(const std::vector<std::string>& words, int depth) {
    if (words.empty()) throw std::runtime_error("the row names no look");
    // A definition may start with another look, so one that leads back to itself is stopped by
    // depth.
    if (depth > 8) throw std::runtime_error("the look \"" + words[0] + "\" is made of itself");
    look = words[0];
    // The inner call sets look too, so it ends as the innermost name.
    if (auto defined = library->looks().find(look); defined != library->looks().end())
        read(tokens(filled(defined->second, around, library->colours())), depth + 1);
    // Colours are counted from 0 again at each depth: a definition with red and blue and a row
    // with green give green and blue.
    for (size_t i = 1, colours = 0; i < words.size(); i++) {
        const std::string& word = words[i];
        const size_t equals = word.find('=');
        if (word[0] == '"')
            text = word.substr(1);
        else if (isColour(word)) {
            row_.resize(std::max(row_.size(), colours + 1));
            row_[colours++] = colourOf(word);
        } else
            values_[word.substr(0, equals)] = equals == std::string::npos ? "1" : word.substr(equals + 1);
    }
}

bool Recipe::isColour(const std::string& word) const {
    return word[0] == '#' || library->colours().contains(word);
}

Colour Recipe::colourOf(const std::string& word) const {
    if (!isColour(word)) throw std::runtime_error("\"" + word + "\" is no colour");
    return Colour::hex(word[0] == '#' ? word : library->colours().at(word));
}

bool Recipe::has(const std::string& name) const {
    // The name counts as used even if the row lacks it. used_ is mutable so that the const getters
    // can note this.
    used_.insert(name);
    return values_.contains(name);
}

std::string Recipe::word(const std::string& name, const std::string& otherwise) const {
    return has(name) ? values_.at(name) : otherwise;
}

double Recipe::number(const std::string& name, double otherwise) const {
    return has(name) ? numbers(name).at(0) : otherwise;
}

std::vector<double> Recipe::numbers(const std::string& name) const {
    std::vector<double> result;
    std::string rest = word(name);
    std::replace(rest.begin(), rest.end(), 'x', ',');
    std::istringstream list(rest);
    for (std::string value; std::getline(list, value, ',');) {
        size_t end = 0;
        try {
            result.push_back(std::stod(value, &end));
        } catch (const std::exception&) {
        }
        // end stays 0 if stod() throws, which is why the catch above can be empty. If it falls
        // short of the size, something follows the number, as in "3px". "3x4" has become "3,4" by
        // now and gives 3 and 4.
        if (end == 0 || end != value.size())
            throw std::runtime_error(name + "=" + word(name) + " is no number");
    }
    return result;
}

Colour Recipe::colour(size_t index, const Colour& otherwise) const {
    return index < row_.size() ? row_[index] : otherwise;
}

Colour Recipe::colour(const std::string& name, const Colour& otherwise) const {
    return has(name) ? colourOf(word(name)) : otherwise;
}

void Recipe::checkAllUsed() const {
    for (auto& [name, value] : values_)
        if (!used_.contains(name)) throw std::runtime_error("\"" + look + "\" knows no \"" + name + "\"");
}

} // namespace art

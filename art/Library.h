#pragma once

#include "art/Formula.h"

#include <set>

namespace art {

// What is defined once, for all rows to name.
class Library {
public:
    // Each throws std::runtime_error if the name means something else already.
    void addColour(const std::string& name, const std::string& code);
    void addLook(const std::string& name, const std::string& words);
    void addDrawing(const std::string& name, const std::string& svg);

    const Values& colours() const { return colours_; }
    const Values& looks() const { return looks_; }
    const Values& drawings() const { return drawings_; }

    // A number that changes with the text, and with all that it names here or in the values, however
    // indirectly.
    size_t stamp(const std::string& text, const Values& values) const;

private:
    struct Meaning {
        size_t stamp = 0;
        std::set<std::string> words;
    };
    void add(Values& to, const std::string& name, const std::string& text);

    Values colours_, looks_, drawings_;
    std::map<std::string, Meaning> meanings_;
};

// The names in a text. One that a formula completes, like "goats/goat{n}", ends with its brace.
std::set<std::string> namesIn(const std::string& text);

} // namespace art

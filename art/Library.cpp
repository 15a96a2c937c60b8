/*
 * Stores colours, looks and drawings by name and computes stamps from them. add() notes for each
 * name a stamp of its text and the names found in that text. stamp() then walks from name to name
 * through these notes and the given values until nothing new turns up.
 */
#include "art/Library.h"

#include "art/paint/Colour.h"

#include <stdexcept>

namespace art {
namespace {

size_t stampOf(size_t before, const std::string& text) {
    // The factor makes the order count, so the same texts in another order generally give another
    // stamp.
    return before * 31 + std::hash<std::string>{}(text);
}

} // namespace

std::set<std::string> namesIn(const std::string& text) {
    std::set<std::string> names;
    std::string name;
    bool formula = false;
    // The added blank ends a name that reaches to the end of the text.
    for (const char c : text + " ") {
        if (std::isalpha(c)
            || (!name.empty() && (std::isdigit(c) || c == '_' || (!formula && (c == '-' || c == '/'))))) {
            name += c;
            continue;
        }
        // In "goats/goat{n}" this finds "goats/goat{" and "n". Within braces - and / are
        // operators, so "{a-b}" names a and b, while a-b outside is one name.
        if (!name.empty()) names.insert(c == '{' ? name + c : name);
        name.clear();
        formula = c == '{' || (formula && c != '}');
    }
    return names;
}

void Library::addColour(const std::string& name, const std::string& code) {
    add(colours_, name, Colour::hex(code).code());
}

void Library::addLook(const std::string& name, const std::string& words) { add(looks_, name, words); }

void Library::addDrawing(const std::string& name, const std::string& svg) {
    add(drawings_, name, svg);
    // An icon can also be reached by its name without the folder, so that short name leads on to
    // the full one.
    if (name.starts_with("icons/")) meanings_[name.substr(name.find('/') + 1)].words.insert(name);
}

void Library::add(Values& to, const std::string& name, const std::string& text) {
    // emplace() leaves an existing text alone, so only a different one throws.
    if (to.emplace(name, text).first->second != text)
        throw std::runtime_error("\"" + name + "\" is defined already");
    // A colour, a look and a drawing may share a name; their stamps and words gather in one
    // meaning.
    Meaning& meaning = meanings_[name];
    meaning.stamp = stampOf(meaning.stamp, text);
    meaning.words.merge(namesIn(text));
}

size_t Library::stamp(const std::string& text, const Values& values) const {
    size_t stamp = stampOf(0, text);
    // Each name is followed once, so names that lead back to each other don't loop forever.
    std::set<std::string> seen = namesIn(text);
    std::vector<std::string> open(seen.begin(), seen.end());
    auto follow = [&](const std::set<std::string>& words) {
        for (auto& word : words)
            if (seen.insert(word).second) open.push_back(word);
    };
    while (!open.empty()) {
        std::string word = open.back();
        open.pop_back();
        if (auto value = values.find(word); value != values.end()) {
            stamp = stampOf(stamp, value->second);
            follow(namesIn(value->second));
        }
        const bool begun = word.ends_with('{');
        if (begun) word.pop_back();
        // A name that a formula completes may become any that begins so, and all of those count.
        // The map is sorted, so they stand together from lower_bound() on.
        for (auto at = meanings_.lower_bound(word);
             at != meanings_.end() && (begun ? at->first.starts_with(word) : at->first == word); ++at) {
            stamp = stamp * 31 + at->second.stamp;
            follow(at->second.words);
        }
    }
    return stamp;
}

} // namespace art

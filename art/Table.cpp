#include "art/Table.h"

#include <algorithm>
#include <fstream>
#include <functional>
#include <sstream>
#include <stdexcept>

namespace art {
namespace {

using Values = std::map<std::string, std::string>;

struct Text {
    std::string where, text;
};

struct Section {
    Text heading;
    std::vector<Text> rows;
};

// Splits at spaces; a text in quotes is one token and keeps its first quote.
std::vector<std::string> tokens(const std::string& line) {
    std::vector<std::string> result;
    for (size_t i = line.find_first_not_of(" \t"); i < line.size(); i = line.find_first_not_of(" \t", i)) {
        bool quoted = line[i] == '"';
        size_t end = line.find_first_of(quoted ? "\"" : " \t", i + quoted);
        if (quoted && end == std::string::npos) throw std::runtime_error("a quote is never closed");
        end = std::min(end, line.size());
        result.push_back(line.substr(i, end - i));
        i = end + quoted;
    }
    return result;
}

void replace(std::string& text, const std::string& from, const std::string& to) {
    for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
}

// "{main}" becomes what the room's row says of "main". A name that isn't known is left alone.
std::string filled(std::string text, const Values& values) {
    for (auto& [name, value] : values) replace(text, "{" + name + "}", value);
    return text;
}

// "number_{0..9}" and "elf_{red,blue}" stand for several rows: "$" is then each value, "$t" runs from 0 to 1.
std::vector<std::string> repeated(const std::string& line) {
    size_t open = line.find('{'), close = line.find('}');
    if (open == std::string::npos || open > line.find('"') || close == std::string::npos) return {line};
    std::string inner = line.substr(open + 1, close - open - 1);
    std::vector<std::string> values;
    if (size_t dots = inner.find(".."); dots != std::string::npos) {
        std::string first = inner.substr(0, dots);
        for (int i = std::stoi(first), last = std::stoi(inner.substr(dots + 2)); i <= last; i++) {
            std::string digits = std::to_string(i);
            values.push_back(std::string(first.size() - std::min(first.size(), digits.size()), '0') + digits);
        }
    } else {
        std::istringstream list(inner);
        for (std::string value; std::getline(list, value, ',');) values.push_back(value);
    }
    std::vector<std::string> result;
    for (size_t i = 0; i < values.size(); i++) {
        std::string one = line.substr(0, open) + values[i] + line.substr(close + 1);
        replace(one, "$t", std::to_string(values.size() < 2 ? 0 : double(i) / (values.size() - 1)));
        replace(one, "$", values[i]);
        result.push_back(one);
    }
    return result;
}

template <class Do> void at(const std::string& where, const Do& action) {
    try {
        action();
    } catch (const std::exception& error) {
        throw std::runtime_error(where + ": " + error.what());
    }
}

class Reader {
public:
    void read(const std::filesystem::path& path) {
        std::ifstream file(path);
        std::string line;
        for (int number = 1; std::getline(file, line); number++) {
            size_t start = line.find_first_not_of(" \t");
            if (start == std::string::npos || line[start] == '#') continue;
            Text text{path.filename().string() + ":" + std::to_string(number), line};
            at(text.where, [&] {
                auto parts = tokens(line);
                if (start == 0 && parts[0] == "colour") {
                    colours_[parts.at(1)] = Colour::hex(parts.at(2));
                    colourText_ += line;
                } else if (start == 0 && parts[0] == "room")
                    addRoom(parts);
                else if (start == 0)
                    sections_.push_back({text, {}});
                else if (sections_.empty())
                    throw std::runtime_error("a row before the first heading");
                else
                    sections_.back().rows.push_back(text);
            });
        }
    }

    std::vector<Sheet> sheets() {
        for (auto& section : sections_) at(section.heading.where, [&] { addSection(section); });
        return std::move(sheets_);
    }

private:
    void addRoom(const std::vector<std::string>& parts) {
        Values room{{"room", parts.at(1)}};
        for (size_t i = 2; i < parts.size(); i++) {
            size_t equals = parts[i].find('=');
            if (parts[i][0] == '"')
                room["title"] = parts[i].substr(1);
            else if (equals == std::string::npos)
                throw std::runtime_error("\"" + parts[i] + "\" has no value");
            else
                room[parts[i].substr(0, equals)] = parts[i].substr(equals + 1);
        }
        rooms_.push_back(room);
    }

    // A heading that names {room} or {layout} stands for one file each.
    void addSection(const Section& section) {
        const std::string& heading = section.heading.text;
        std::vector<Values> each{{}};
        if (heading.find("{room}") != std::string::npos) each = rooms_;
        if (heading.find("{layout}") != std::string::npos) {
            std::vector<Values> both;
            for (auto values : each)
                for (const char* layout : {"phone", "tablet"}) {
                    values["layout"] = layout;
                    both.push_back(values);
                }
            each = both;
        }
        for (auto& values : each) {
            auto parts = tokens(filled(heading, values));
            if (parts[0] == "sheet") parts = {"sheet", "web", "sheet"};
            if (parts.size() != 3 || (parts[1] != "shipped" && parts[1] != "remote" && parts[1] != "web"))
                throw std::runtime_error(
                    "a heading is: atlas, pictures, font or sounds; shipped, remote or web; where");
            bool single = parts[0] != "pictures" && parts[0] != "sounds";
            if (single) open(parts[0], parts[1], parts[2]);
            for (auto& row : section.rows)
                at(row.where, [&] {
                    for (auto& line : repeated(filled(row.text, values))) {
                        auto words = tokens(line);
                        if (!single && words[0] != "+") open(parts[0], parts[1], named(parts[2], words[0]));
                        addRow(row.where, line, words, values);
                    }
                });
        }
    }

    static std::string named(std::string path, const std::string& name) {
        replace(path, "*", name);
        return path;
    }

    // Rows for one file may stand in several places.
    void open(const std::string& kind, const std::string& place, const std::string& path) {
        auto known =
            std::find_if(sheets_.begin(), sheets_.end(), [&](auto& sheet) { return sheet.path == path; });
        current_ = known - sheets_.begin();
        if (known == sheets_.end()) sheets_.push_back({kind, path, place, {}, colourText_});
    }

    void addRow(const std::string& where, const std::string& line, std::vector<std::string> words,
                const Values& values) {
        Sheet& sheet = sheets_[current_];
        sheet.source += line + "\n";
        bool layer = words[0] == "+";
        if (layer && sheet.rows.empty()) throw std::runtime_error("a layer without a picture below it");
        if (!layer) {
            for (auto& row : sheet.rows)
                if (row.name == words[0])
                    throw std::runtime_error("\"" + words[0] + "\" is there already: " + row.where);
            size_t rest = line.find_first_not_of(" \t", line.find(words[0]) + words[0].size());
            sheet.rows.push_back(
                {words[0], where, rest == std::string::npos ? "" : line.substr(rest), 0, 0, {}});
        }
        words.erase(words.begin());
        if (!layer && sheet.kind != "sounds") {
            readSize(sheet.rows.back(), words.empty() ? "" : words[0], values);
            words.erase(words.begin());
        }
        if (words.empty()) throw std::runtime_error("the row names no look");
        sheet.rows.back().layers.emplace_back(words, colours_);
    }

    // "352x360", "*x36" for a word as wide as it is, or "352x360/416x424" for phone and tablet.
    static void readSize(Row& row, std::string size, const Values& values) {
        if (size_t slash = size.find('/'); slash != std::string::npos) {
            auto layout = values.find("layout");
            size = layout != values.end() && layout->second == "tablet" ? size.substr(slash + 1)
                                                                        : size.substr(0, slash);
        }
        size_t by = size.find('x');
        if (by == std::string::npos || size.find_first_not_of("*0123456789x") != std::string::npos)
            throw std::runtime_error("\"" + size + "\" is no size");
        row.width = size[0] == '*' ? 0 : std::stoi(size);
        row.height = std::stoi(size.substr(by + 1));
    }

    std::map<std::string, Colour> colours_;
    std::string colourText_;
    std::vector<Values> rooms_;
    std::vector<Section> sections_;
    std::vector<Sheet> sheets_;
    size_t current_ = 0;
};

} // namespace

Recipe::Recipe(const std::vector<std::string>& tokens, const std::map<std::string, Colour>& colours)
    : look(tokens.at(0)), text([&] {
          auto quoted = std::find_if(tokens.begin(), tokens.end(), [](auto& t) { return t[0] == '"'; });
          return quoted == tokens.end() ? "" : quoted->substr(1);
      }()) {
    auto named = [&](const std::string& word) -> std::pair<bool, Colour> {
        if (word[0] == '#') return {true, Colour::hex(word)};
        auto found = colours.find(word);
        return found == colours.end() ? std::pair{false, Colour{}} : std::pair{true, found->second};
    };
    for (size_t i = 1; i < tokens.size(); i++) {
        if (tokens[i][0] == '"') continue;
        size_t equals = tokens[i].find('=');
        std::string name = tokens[i].substr(0, equals);
        std::string value = equals == std::string::npos ? "1" : tokens[i].substr(equals + 1);
        if (auto [known, colour] = named(equals == std::string::npos ? name : value); known) {
            if (equals == std::string::npos) {
                row_.push_back(colour);
                continue;
            }
            colours_[name] = colour;
        }
        values_[name] = value;
    }
}

bool Recipe::has(const std::string& name) const {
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
        if (end == 0 || end != value.size())
            throw std::runtime_error(name + "=" + word(name) + " is no number");
    }
    return result;
}

Colour Recipe::colour(size_t index, const Colour& otherwise) const {
    return index < row_.size() ? row_[index] : otherwise;
}

Colour Recipe::colour(const std::string& name, const Colour& otherwise) const {
    if (!has(name)) return otherwise;
    auto found = colours_.find(name);
    if (found == colours_.end()) throw std::runtime_error("\"" + values_.at(name) + "\" is no colour");
    return found->second;
}

void Recipe::checkAllUsed() const {
    for (auto& [name, value] : values_)
        if (!used_.contains(name)) throw std::runtime_error("\"" + look + "\" knows no \"" + name + "\"");
}

std::vector<Sheet> readTables(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> files;
    for (auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".txt") files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    Reader reader;
    for (auto& file : files) reader.read(file);
    return reader.sheets();
}

} // namespace art

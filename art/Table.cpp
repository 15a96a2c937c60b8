/*
 * Turns the tables and drawings into sheets with finished rows, in two passes. Reader first goes
 * through all files, handing colours, looks and drawings to the library and only storing rooms and
 * sections, so a heading may use a room from a later file. Then sheets() expands each heading into
 * paths and each row into its names, fills in the values of the room and layout, and offers the
 * rows to drafts that are indexed by path. Where several headings offer the same row, the one for
 * the fewest rooms wins.
 */
#include "art/Table.h"

#include <algorithm>
#include <fstream>
#include <regex>
#include <stdexcept>

namespace art {
namespace {

namespace fs = std::filesystem;

struct Line {
    std::string where, text;
};

struct Section {
    Line heading;
    std::vector<std::vector<Line>> rows; // each with its layers
};

// One of the things that a text with repeats stands for.
struct Instance {
    std::string text;
    std::vector<std::string> items; // what each repeat says here
    std::string share = "0";        // how far the last one has got
};

// The search goes on behind the inserted text, so a replacement that contains what is sought is
// not replaced again.
void replace(std::string& text, const std::string& from, const std::string& to) {
    for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
}

// "number_{0..9}" and "elf_{red,blue}_{1..7}" stand for several names.
std::vector<Instance> repeated(const Instance& one) {
    // Opens the first braces and calls itself for those that follow, so the last repeat runs
    // fastest: "elf_{red,blue}_{1..7}" gives 14 names, from elf_red_1 to elf_blue_7. The items
    // gather from left to right, here "red" and "1", while each level overwrites the share, which
    // leaves that of the last repeat.
    const size_t open = one.text.find('{'), close = one.text.find('}');
    if (open == std::string::npos || close == std::string::npos) return {one};
    const auto items = listed(one.text.substr(open + 1, close - open - 1));
    std::vector<Instance> all;
    for (size_t i = 0; i < items.size(); i++) {
        Instance next{one.text.substr(0, open) + items[i] + one.text.substr(close + 1), one.items,
                      shareOf(i, items.size())};
        next.items.push_back(items[i]);
        for (auto& instance : repeated(next)) all.push_back(instance);
    }
    return all;
}

// "352x360/416x424" and "at=10,20/30,40" are one thing on a phone and another on a tablet.
std::string forLayout(const std::string& word, bool tablet) {
    // Both sides must begin with a digit, a minus or a star, so that a path such as "a/b" stays
    // whole. A prefix is kept for either side: "at=10,20/30,40" becomes "at=10,20" or "at=30,40".
    static const std::regex both(R"((\w+=)?([-*\d][^/]*)/([-*\d][^/]*))");
    std::smatch parts;
    if (word.find('/') == std::string::npos || !std::regex_match(word, parts, both)) return word;
    return parts.str(1) + parts.str(tablet ? 3 : 2);
}

// "352x360", or "*x36" for a word as wide as it is.
void readSize(Row& row, const std::string& size) {
    const size_t by = size.find('x');
    if (by == std::string::npos || size.find_first_not_of("*0123456789x.") != std::string::npos)
        throw std::runtime_error("\"" + size + "\" is no size");
    // A width of 0 stands for the star. std::stoi stops at the first character that is no digit,
    // so "352x360" gives 352 and 360, and a fraction is cut off.
    row.width = size[0] == '*' ? 0 : std::stoi(size);
    row.height = std::stoi(size.substr(by + 1));
}

// Puts the place in front of any complaint. The calls are not nested, so a message names one line
// only.
template <class Do> void at(const std::string& where, const Do& action) {
    try {
        action();
    } catch (const std::exception& error) {
        throw std::runtime_error(where + ": " + error.what());
    }
}

class Reader {
public:
    void readDrawing(const fs::path& file, const std::string& name) {
        library_->addDrawing(name, contents(file));
    }

    void readTable(const fs::path& path, const std::string& name) {
        std::ifstream file(path);
        std::string text;
        for (int number = 1; std::getline(file, text); number++) {
            const size_t start = text.find_first_not_of(" \t");
            if (start == std::string::npos || text[start] == '#') continue;
            const Line line{name + ":" + std::to_string(number), text.substr(start)};
            // Indentation decides: text at the very start of a line is a statement or heading, and
            // indented text belongs to the latest heading.
            at(line.where, [&] { start == 0 ? addStatement(line) : addLine(line); });
        }
    }

    std::vector<Sheet> sheets() {
        // To be called once, after all files are read: it adds to the drafts and then moves their
        // sheets away.
        for (auto& section : sections_) addSection(section);
        std::vector<Sheet> all;
        for (auto& [sheet, offers] : drafts_) {
            // Until now the rows held only their names. The offers are sorted by number of rooms,
            // so the first is the most particular: a heading for one room beats one for all of
            // them.
            for (Row& row : sheet.rows) row = offers.at(row.name).begin()->second;
            all.push_back(std::move(sheet));
        }
        return all;
    }

private:
    // A sheet with all rows that are offered for each name, by the number of rooms that their heading is for.
    struct Draft {
        Sheet sheet;
        std::map<std::string, std::map<size_t, Row>> offers;
    };

    // A missing word makes at() throw, which the caller reports with the line. Any unknown first
    // word begins a section, and its heading is checked only in addSection, when all rooms are
    // known.
    void addStatement(const Line& line) {
        const auto words = tokens(line.text);
        if (words[0] == "colour")
            library_->addColour(words.at(1), words.at(2));
        else if (words[0] == "look")
            library_->addLook(words.at(1), afterFirstWord(afterFirstWord(line.text)));
        else if (words[0] == "room")
            addRoom(words);
        else
            sections_.push_back({line, {}});
    }

    void addLine(const Line& line) {
        if (sections_.empty()) throw std::runtime_error("a row before the first heading");
        auto& rows = sections_.back().rows;
        // A line without a plus begins a new row, and one with a plus adds a layer to the row
        // before it. The first line below a heading therefore can't be a layer.
        if (!line.text.starts_with("+ ")) rows.emplace_back();
        if (rows.empty()) throw std::runtime_error("a layer without a picture below it");
        rows.back().push_back(line);
    }

    static std::string afterFirstWord(const std::string& text) {
        // Without a second word both searches give npos, and the minimum turns that into an empty
        // text instead of an exception.
        return text.substr(std::min(text.size(), text.find_first_not_of(" \t", text.find_first_of(" \t"))));
    }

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

    // The room whose id stands in a path; of "vessamors" and "super_vessamors", the longer one.
    Values roomIn(const std::string& path) const {
        Values found;
        for (auto& room : rooms_)
            if (path.find(room.at("room")) != std::string::npos
                && (found.empty() || room.at("room").size() > found.at("room").size()))
                found = room;
        return found;
    }

    // A heading that names {room}, {layout} or a list stands for one file each.
    void addSection(const Section& section) {
        std::vector<std::string> heading;
        std::vector<Instance> paths;
        at(section.heading.where, [&] {
            heading = tokens(section.heading.text);
            // This short heading gets a place and a path, so that it passes the same checks as the
            // others.
            if (heading[0] == "sheet") heading = {"sheet", "web", "sheet"};
            if (heading.size() != 3
                || (heading[1] != "shipped" && heading[1] != "remote" && heading[1] != "web"))
                throw std::runtime_error(
                    "a heading is: atlas, pictures, font, model or sounds; shipped, remote or web; where");
            std::string rooms;
            for (auto& room : rooms_) rooms += room.at("room") + ",";
            // Placeholders become ordinary lists, so repeated() does all the multiplying: with
            // three rooms, "{room}/{layout}/x" gives six paths.
            replace(heading[2], "{room}", "{" + rooms + "}");
            replace(heading[2], "{layout}", "{phone,tablet}");
            paths = repeated({heading[2], {}});
        });
        std::set<std::string> rooms;
        // Counts different rooms, not paths, so the two layouts of one room count once. A path
        // without a room adds an empty id, which makes 1 for a heading that names none. The count
        // ranks the offers.
        for (auto& path : paths) rooms.insert(roomIn(path.text)["room"]);
        for (auto& path : paths) {
            Values values = roomIn(path.text);
            values["layout"] = path.text.find("tablet/") == std::string::npos ? "phone" : "tablet";
            for (auto& lines : section.rows)
                for (Row& row : rowsOf(lines, values, heading[0] != "sounds")) {
                    // A star in the path gives each row a file of its own; without one, all rows
                    // of the section go into the same sheet.
                    std::string file = path.text;
                    replace(file, "*", row.name);
                    at(row.where, [&] { offer({heading[0], file, heading[1], {}}, row, rooms.size()); });
                }
        }
    }

    std::vector<Row> rowsOf(const std::vector<Line>& lines, Values values, bool sized) const {
        // The path has no room but the row asks for one, so the row is made once for each room.
        // The inner call finds "room" among its values and goes no deeper.
        if (!values.contains("room") && tokens(lines[0].text)[0].find("{room}") != std::string::npos) {
            std::vector<Row> ofAllRooms;
            for (Values room : rooms_) {
                // Keys that the room has already are not overwritten, so this adds only what is
                // lacking, such as the layout.
                room.insert(values.begin(), values.end());
                for (Row& row : rowsOf(lines, room, sized)) ofAllRooms.push_back(std::move(row));
            }
            return ofAllRooms;
        }
        std::vector<Instance> names;
        at(lines[0].where, [&] {
            std::string name = tokens(lines[0].text)[0];
            // Values go in before the repeats are opened, since repeated() would take a leftover
            // "{key}" for a list.
            for (auto& [key, value] : values) replace(name, "{" + key + "}", value);
            names = repeated({name, {}});
        });
        std::vector<Row> rows;
        for (auto& name : names) {
            if (!name.items.empty()) values["n"] = name.items.back(), values["t"] = name.share;
            Row& row = rows.emplace_back(name.text, lines[0].where);
            for (auto& line : lines)
                at(line.where, [&] {
                    auto words = wordsOf(afterFirstWord(line.text), name, values);
                    // Only the first line of a picture starts with a size. When there are no
                    // words, readSize throws, so words[0] below exists.
                    if (row.layers.empty() && sized) {
                        readSize(row, words.empty() ? "" : words[0]);
                        row.text = words[0];
                        words.erase(words.begin());
                    } else if (!row.layers.empty())
                        row.text += " +";
                    // The text is put together from finished words, so rows that are written
                    // differently but come out the same agree in offer(). Tokens keep just their
                    // opening quote, hence the closing one is added.
                    for (auto& word : words) row.text += " " + word + (word[0] == '"' ? "\"" : "");
                    row.layers.emplace_back(words, library_, values);
                });
            row.stamp = sized ? library_->stamp(row.text, values) : std::hash<std::string>{}(row.text);
        }
        return rows;
    }

    // What a line says for one name of its repeat, in one room and layout.
    std::vector<std::string> wordsOf(std::string text, const Instance& name, const Values& values) const {
        if (!name.items.empty()) {
            // The bare "$" must come last, as it would eat the start of "$1" and "$t". For
            // elf_red_3, "$1" is red and "$" is 3. With a single repeat "$1" has no meaning of its
            // own: for number_7 it becomes 71.
            if (name.items.size() > 1) replace(text, "$1", name.items[0]);
            replace(text, "$t", name.share);
            replace(text, "$", name.items.back());
        }
        auto words = tokens(filled(text, values, library_->colours()));
        // Quoted words are left alone, so a slash in a title doesn't split it by layout.
        for (auto& word : words)
            if (word[0] != '"')
                word = along(forLayout(word, values.at("layout") == "tablet"), std::stod(name.share));
        return words;
    }

    // Rows for one file may stand in several places, but they must agree.
    void offer(const Sheet& sheet, const Row& row, size_t rooms) {
        // The index is that of the draft which the next line adds; for a known path, emplace
        // changes nothing and gives the old index.
        const auto [known, isNew] = indices_.emplace(sheet.path, drafts_.size());
        if (isNew) drafts_.push_back({sheet, {}});
        Draft& draft = drafts_[known->second];
        if (draft.sheet.place != sheet.place)
            throw std::runtime_error(sheet.path + " is " + draft.sheet.place + " elsewhere");
        if (!draft.offers.contains(row.name)) draft.sheet.rows.emplace_back(row.name);
        // The first offer for a number of rooms stays, and another with the same number must have
        // the same text. Offers for different numbers may differ, because sheets() chooses between
        // them.
        const Row& first = draft.offers[row.name].emplace(rooms, row).first->second;
        if (first.text != row.text)
            throw std::runtime_error("\"" + row.name + "\" is there already: " + first.where);
    }

    const std::shared_ptr<Library> library_ = std::make_shared<Library>();
    std::vector<Values> rooms_;
    std::vector<Section> sections_;
    std::vector<Draft> drafts_;
    std::map<std::string, size_t> indices_;
};

// Those of a folder and of the folders below it, in the order of their names.
std::set<fs::path> filesIn(const fs::path& folder, const std::string& ending) {
    // The set sorts the paths, so the order of sheets and rows doesn't hang on the file system. A
    // missing folder gives no files.
    std::set<fs::path> files;
    if (fs::exists(folder))
        for (auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.path().extension() == ending) files.insert(entry.path().lexically_relative(folder));
    return files;
}

} // namespace

std::string contents(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    // A file that can't be opened gives an empty text, not an exception.
    return {std::istreambuf_iterator<char>(stream), {}};
}

std::vector<Sheet> readTables(const fs::path& studio) {
    Reader reader;
    // A drawing is named by its path below the folder, without the ending: "a/b.svg" becomes
    // "a/b".
    for (auto& file : filesIn(studio / "drawings", ".svg"))
        reader.readDrawing(studio / "drawings" / file, fs::path(file).replace_extension());
    for (auto& file : filesIn(studio / "tables", ".txt")) reader.readTable(studio / "tables" / file, file);
    return reader.sheets();
}

} // namespace art

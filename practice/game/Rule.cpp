#include "practice/game/Rule.h"

#include <algorithm>
#include <string_view>

namespace practice {
namespace {

constexpr int cell(int column, int row) { return column * 5 + row; }

// A shape as it looks on the card, row by row.
Shape picture(std::string_view rows) {
    Shape shape;
    for (int i = 0; i < 25; ++i) shape[cell(i % 5, i / 5)] = rows[i] == '#';
    return shape;
}

const std::vector<Shape> seven = {picture("#####"
                                          "...#."
                                          "..#.."
                                          ".#..."
                                          "#....")};
const std::vector<Shape> cross = {picture("#...#"
                                          ".#.#."
                                          "..#.."
                                          ".#.#."
                                          "#...#")};
const std::vector<Shape> climb = {picture("....#"
                                          "...#."
                                          "..#.."
                                          ".#..."
                                          "#....")};
const std::vector<Shape> columns = {0x1F, 0x1F << 5, 0x1F << 10, 0x1F << 15, 0x1F << 20};
const std::vector<Shape> rows = {0x108421, 0x108421 << 1, 0x108421 << 2, 0x108421 << 3, 0x108421 << 4};

// A chip falls in at the top of the middle column.
Shape drop(Shape pattern) { return pattern.set(cell(2, 0)); }

// A way from the top row to the bottom one: sideways as far as the pattern goes, then down.
Shape path(Shape pattern) {
    int x = 0, from = -1;
    while (x < 5 && !pattern[cell(x, 0)]) ++x;
    if (x == 5) return {};
    Shape path;
    for (int y = 0; y < 5;) {
        const auto open = [&](int column) {
            return column >= 0 && column < 5 && column != from && pattern[cell(column, y)];
        };
        path.set(cell(x, y));
        const int next = open(x - 1) ? x - 1 : open(x + 1) ? x + 1 : x;
        from = next == x ? -1 : x;
        if (next == x && ++y < 5 && !pattern[cell(x, y)]) return {};
        x = next;
    }
    return path;
}

// One hidden thing in each column, under the pattern's topmost cell. One under the free centre counts as
// found.
Shape items(Shape pattern) {
    Shape items;
    for (int x = 0; x < 5; ++x) {
        int y = 0;
        while (y < 5 && !pattern[cell(x, y)]) ++y;
        if (y == 5) return {};
        items.set(cell(x, y));
    }
    return items;
}

// The rooms without a BINGO button. Where no shapes are fixed, they are made from the room's patterns.
struct Theme {
    std::string_view room;
    std::vector<Shape> fixed = {};
    Shape (*make)(Shape pattern) = nullptr;
    bool ownShape = false;
};
const Theme themes[] = {
    {"ombrith"},
    {"sollavy", seven},
    {"ystrel", cross},
    {"super_vessamors", climb},
    {"wintrel", columns},
    {"praxle", rows},
    {"zorvik", {}, drop},
    {"easter", {}, drop},
    {"halloween", {}, path, true},
    {"christmas", {}, items, true},
    {"orvanta", {}, items, true},
    {"hobbanet", {}, items, true},
};

} // namespace

Rule ruleOf(const World& world, const Room& room) {
    const auto found = std::ranges::find(themes, room.id, &Theme::room);
    const Theme theme = found == std::end(themes) ? Theme{} : *found;
    Rule rule{theme.fixed, found == std::end(themes), theme.ownShape};
    if (!theme.fixed.empty()) return rule;
    for (const auto& id : room.patternIds) {
        const auto places = world.patterns.find(id);
        if (places == world.patterns.end() || places->second.empty()) continue;
        if (!theme.make)
            rule.shapes.insert(rule.shapes.end(), places->second.begin(), places->second.end());
        else if (const Shape shape = theme.make(places->second.front()); shape.any())
            rule.shapes.push_back(shape);
    }
    return rule;
}

bool Rule::won(const Card& card) const {
    const Shape covered = card.covered();
    const auto covers = [&](const Shape& shape) { return (covered & shape) == shape; };
    const auto instant = [](const Card::Cell& cell) {
        return cell.daubed && cell.bonus.starts_with("instant_bingo");
    };
    if (std::ranges::any_of(card.cells, instant)) return true;
    return card.goal < 0 ? std::ranges::any_of(shapes, covers) : covers(shapes[card.goal]);
}

} // namespace practice

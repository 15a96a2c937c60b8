#include "practice/game/Rule.h"

#include <gtest/gtest.h>

using namespace practice;

namespace {

// A card as it looks, row by row; '#' is daubed.
Card daubed(const std::string& rows) {
    Card card;
    for (int i = 0; i < 25; ++i) {
        auto& cell = card.cells[i % 5 * 5 + i / 5];
        cell.number = i == 12 ? -1 : i + 1;
        cell.daubed = rows[i] == '#';
    }
    return card;
}

struct Case {
    const char *room, *wins, *misses;
};

constexpr Case cases[] = {
    {"classic_bingo", "..... ..... ##.## ..... .....", "####. ..... #..## ..... ....."},
    {"quazzle", "#...# ..... ..... ..... #...#", "#...# ..... ..... ..... #...."},
    {"ombrith", "..... ..... ...#. ..### ...#.", "..... ..... ...#. ..##. ...#."},
    {"sollavy", "##### ...#. ..... .#... #....", "##### #.... ..... ...#. ....#"},
    {"ystrel", "#...# .#.#. ..... .#.#. #...#", "#...# .#.#. ..... .#.#. ....#"},
    {"super_vessamors", "....# ...#. ..... .#... #....", "#.... .#... ..... ...#. ....#"},
    {"wintrel", "..#.. ..#.. ..... ..#.. ..#..", "##### ..... ..... ..... ....."},
    {"praxle", "..... ##### ..... ..... .....", ".#... .#... .#... .#... .#..."},
    {"zorvik", "..#.. ..#.. .#... .#... .#...", ".#... .#... ##... .#... .#..."},
    {"easter", "..#.. ..#.. ..... ..#.. ..#..", "..#.. ..#.. ..... ..#.. ....."},
    {"halloween", "#.... ##... .#... ..##. ...##", "#.... ##... .#... ..#.. ...##"},
};

} // namespace

TEST(Rule, EachRoomHasItsOwnWayToWin) {
    const World world("practice/data", 1);
    const auto card = [](std::string rows) {
        std::erase(rows, ' ');
        return daubed(rows);
    };
    for (const Case& row : cases) {
        const Rule rule = ruleOf(world, world.rooms.at(row.room));
        EXPECT_TRUE(rule.won(card(row.wins))) << row.room;
        EXPECT_FALSE(rule.won(card(row.misses))) << row.room;
    }
    for (const char* room : {"christmas", "orvanta", "hobbanet"}) {
        const Rule rule = ruleOf(world, world.rooms.at(room));
        ASSERT_FALSE(rule.shapes.empty());
        for (const Shape& shape : rule.shapes) {
            EXPECT_EQ(shape.count(), 5) << "one thing in each column";
            EXPECT_FALSE(shape[12]);
        }
    }
}

TEST(Rule, AnInstantBingoSquareWinsAlone) {
    const World world("practice/data", 1);
    Card card = daubed("#........................");
    card.cells[0].bonus = "instant_bingo_square";
    EXPECT_TRUE(ruleOf(world, world.rooms.at("classic_bingo")).won(card));
}

TEST(Card, HasFiveOfItsFifteenNumbersInEachColumn) {
    World world("practice/data", 1);
    const Card card = deal(world, {{"coins", ""}, {"chest", ""}});
    std::set<int> numbers;
    for (int i = 0; i < 25; ++i) {
        const int number = card.cells[i].number;
        if (i == 12)
            EXPECT_EQ(number, -1);
        else
            EXPECT_TRUE(number > i / 5 * 15 && number <= i / 5 * 15 + 15) << i;
        numbers.insert(number);
    }
    EXPECT_EQ(numbers.size(), 25);
}

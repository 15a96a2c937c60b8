/*
 * Checks which cards win in which room, and how cards are dealt, without a server or clock. Cards
 * drawn as text or dealt at random are given to the Rule that ruleOf() makes for a room. The
 * helpers share the card's layout, in which cells run down one column after another.
 */
#include "practice/game/Rule.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>

using namespace practice;

namespace {

// A card as it looks, row by row; '#' is daubed.
Card daubed(const std::string& rows) {
    Card card;
    for (int i = 0; i < 25; ++i) {
        // The text runs along rows but cells run down columns: i = 1, the second cell of the top
        // row, is cells[5]. The middle, i = 12, is the same in both and is the free cell, numbered
        // -1.
        auto& cell = card.cells[i % 5 * 5 + i / 5];
        cell.number = i == 12 ? -1 : i + 1;
        cell.daubed = rows[i] == '#';
    }
    return card;
}

// Whether covered cells lead from the top of the middle column to the bottom row.
bool hasWayDown(const Shape& covered) {
    // Bits 0, 5, 10, 15 and 20 are the top row, and four further on lie the bottom row. From bit
    // 10 the reached set spreads by one cell until it stops growing. Shifts by 5 change the
    // column, shifts by 1 the row; without the masks, bit 4 at the foot of column 0 would lead to
    // bit 5 at the top of column 1. For zorvik's winning card it goes 10, 11, 12 (the free cell),
    // 7, 8, 9.
    const Shape top(0x108421), bottom(top << 4);
    Shape reached = covered & Shape(1 << 10);
    for (Shape before; before != reached;) {
        before = reached;
        reached |= covered & (reached << 5 | reached >> 5 | (reached & ~bottom) << 1 | (reached & ~top) >> 1);
    }
    return (reached & bottom).any();
}

struct Case {
    const char *room, *wins, *misses;
};

// The free cell counts although it is drawn as a dot: classic_bingo wins with four daubs in the
// middle row. Most misses are near ones, such as quazzle's three corners of four.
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
        // Without any shapes the loop below would check nothing.
        ASSERT_FALSE(rule.shapes.empty());
        for (const Shape& shape : rule.shapes) {
            EXPECT_EQ(shape.count(), 5) << "one thing in each column";
            EXPECT_FALSE(shape[12]);
        }
    }
}

// Without a button, such a card looks stuck if it doesn't win.
TEST(Rule, NineInTenCardsWithAWayDownWinWhereSomethingDrops) {
    World world("practice/data", 1);
    std::vector<int> balls(75);
    std::iota(balls.begin(), balls.end(), 1);
    for (const char* room : {"zorvik", "easter"}) {
        const Rule rule = ruleOf(world, world.rooms.at(room));
        int open = 0, won = 0;
        // Deals until 2000 cards have a way down, however many that takes. The first 40 of the
        // shuffled balls are the draw, and find() gives a negative index for a number that isn't
        // on the card.
        while (open < 2000) {
            Card card = deal(world, {});
            std::ranges::shuffle(balls, world.random);
            for (int i = 0; i < 40; ++i)
                if (const int cell = card.find(balls[i]); cell >= 0) card.cells[cell].daubed = true;
            open += hasWayDown(card.covered());
            won += rule.won(card);
        }
        EXPECT_GT(won, open * 0.9) << room;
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
    // Cell 7 is in column 7 / 5 = 1, so its number must be from 16 to 30. The free cell's -1 is
    // one of the 25 different values.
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

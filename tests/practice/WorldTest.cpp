/*
 * Checks the rules of a World without a server: where a pattern may lie, how an account pays and
 * what a finished round gives. Each test builds its own World, so changes to accounts or patterns
 * don't reach the next.
 */
#include "practice/World.h"

#include "practice/Json.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace practice;

namespace {

int total(const std::map<std::string, int>& counts) {
    int sum = 0;
    for (const auto& [id, count] : counts) sum += count;
    return sum;
}

TEST(World, MovablePatternsFitEverywhere) {
    World world;
    EXPECT_EQ(world.patterns["row"].size(), 5u);
    // Bit x * 5 + y is the cell in column x and row y, and the string starts with bit 24. This one
    // sets bits 24, 19, 14, 9 and 4, the bottom row.
    EXPECT_EQ(world.patterns["row"][4], Shape("1000010000100001000010000"));
    EXPECT_EQ(world.patterns["plus"].size(), 9u);
    EXPECT_EQ(world.patterns["falling_diagonal"], std::vector{Shape("1000001000001000001000001")});
}

TEST(World, OtherTagsLeaveAPatternWhereItIs) {
    const TemporaryFolder home;
    copy("practice/data", home / "data");
    Json patterns = readRows(home / "data", "patterns");
    for (Json& pattern : patterns) pattern["tags"] = Json::array({"new"});
    // The temporary stream is closed when this statement ends, so the World built next reads a
    // complete file.
    std::ofstream(home / "data" / "patterns.json") << Json{{"patterns", patterns}};
    EXPECT_EQ(World(home / "data").patterns["row"].size(), 1u);
}

TEST(World, PaysAllOrNothing) {
    World world;
    Account& player = world.join("token");
    // The energy would do but the cash wouldn't, so neither is taken.
    EXPECT_FALSE(world.pay(player, {.energy = 3, .cash = 5}));
    EXPECT_EQ(player.energy, 12);
    EXPECT_TRUE(world.pay(player, {.energy = 12, .cash = 2}));
    EXPECT_EQ(player.energy, 0);
    EXPECT_EQ(player.cash, 0);
    EXPECT_EQ(world.byToken("token"), &player);
    EXPECT_EQ(world.byToken(""), nullptr);
}

TEST(World, RoundRaisesLevelsAndFillsTheMeter) {
    World world;
    world.resultUrl = "http://host/results/";
    Account& player = world.join("token");
    const int coins = player.coins, powerups = total(player.powerups);
    world.pay(player, {.energy = 5});

    // This much experience lifts a new player over two levels at once, so the rewards of both
    // levels are due.
    const Round round{"classic_bingo",
                      2,
                      {1, 3},
                      {.experience = world.levels[2].experience, .coins = 100, .randomPowerups = 2}};
    EXPECT_EQ(world.finish(player, round), "http://host/results/1");

    EXPECT_EQ(player.level, 3);
    EXPECT_EQ(player.energy, player.maxEnergy);
    EXPECT_EQ(player.coins, coins + 100 + world.rewards["level_2"].coins + world.rewards["level_3"].coins);
    EXPECT_EQ(total(player.powerups), powerups + 2);
    EXPECT_EQ(player.meters["classic_bingo"], 2);
    EXPECT_EQ(player.places, (std::array{1, 0, 1, 0}));
    EXPECT_EQ(world.results["1"].newLevel, 3);
}

} // namespace

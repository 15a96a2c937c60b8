/*
 * Checks the data files of the practice back ends against each other and against what the game
 * needs. Some tests read the rows as they are and follow their ids, others go through a World and
 * its rooms, rewards and patterns. Failures carry the id in question, so a wrong row can be found
 * from the message.
 */
#include "practice/BackEnds.h"
#include "practice/Json.h"
#include "practice/World.h"

#include <gtest/gtest.h>

#include <set>

using namespace practice;

namespace {

// Relative, so the tests must be started in the folder that holds practice.
const std::filesystem::path data = "practice/data";

std::set<std::string> ids(const char* list) {
    std::set<std::string> found;
    for (const Json& row : readRows(data, list))
        EXPECT_TRUE(found.insert(row["id"]).second) << row["id"] << " twice";
    return found;
}

// What names something in another file, or ids that the game makes up itself, must be there.
TEST(Data, EveryReferenceLeadsSomewhere) {
    const auto rewards = ids("rewards"), patterns = ids("patterns"), items = ids("collection_items"),
               bundles = ids("goods_bundles"), rooms = ids("rooms");
    const auto expect = [](const std::set<std::string>& known, const Json& id) {
        EXPECT_TRUE(known.contains(id)) << id << " is missing";
    };
    for (const Json& room : readRows(data, "rooms")) {
        const std::string id = room["id"];
        for (const Json& pattern : room["pattern_ids"]) expect(patterns, pattern);
        for (const char* list : {"bingo_reward_ids", "chest_reward_ids", "collection_completion_reward_ids"})
            for (const Json& reward : room[list]) expect(rewards, reward);
        expect(rewards, room["daub_reward_id"]);
        for (const Json& square : room["special_squares"]) expect(rewards, square["reward_id"]);
        for (const char* value : {"under", "65", "70", "75", "80", "85", "90", "95", "100", "over"})
            expect(rewards, room["spindlex_reward_ids"][value]);
        for (const Json& item : room["collection_item_ids"]) expect(items, item);
        // These ids stand in no row of the room but are put together from its id, as in
        // "tullix_collection_completion_coins_1". A new room needs all six.
        for (const char* suite : {"coins", "cash", "spindlex"})
            for (const char* time : {"_1", "_2"})
                expect(rewards, id + "_collection_completion_" + suite + time);
        expect(bundles, "sx_play_again_" + id);
        EXPECT_GE(room["card_energy_costs"].size(), 6u);
    }
    int number = 0;
    for (const Json& level : readRows(data, "levels")) {
        // Levels must stand in order and count from 1 without a gap.
        EXPECT_EQ(level["id"], ++number);
        expect(rewards, level["reward_id"]);
    }
    // Each event needs 27 rewards, its prefix followed by "1_1" to "3_9".
    for (const Json& event : readRows(data, "zorvik_board_special_events"))
        for (const char* tier : {"1_", "2_", "3_"})
            for (int slot = 1; slot <= 9; ++slot)
                expect(rewards, event["reward_prefix"].get<std::string>() + tier + std::to_string(slot));

    std::map<std::string, int> suites;
    for (const Json& item : readRows(data, "collection_items"))
        ++suites[item["room_id"].get<std::string>() + item["suite"].get<std::string>()];
    // Rooms and suites are counted as pairs, so each room must have its three suites, and below,
    // each suite its five items.
    EXPECT_EQ(suites.size(), rooms.size() * 3);
    for (const auto& [suite, size] : suites) EXPECT_EQ(size, 5) << suite;
    for (const Json& bundle : readRows(data, "goods_bundles"))
        if (bundle["payload"].contains("collection_items"))
            for (const auto& [id, count] : bundle["payload"]["collection_items"]["collection_items"].items())
                expect(items, id);
}

// The game has no picture for any other square, and shows the first four places' tickets.
TEST(Data, RoomsPayOnlyWhatTheGameShows) {
    World world;
    const std::set<std::string> shown = {"coins", "chest", "keys", "energy", "cash"};
    for (const auto& [id, room] : world.rooms) {
        SCOPED_TRACE(id);
        for (const Room::Square& square : room.squares)
            EXPECT_TRUE(shown.contains(square.type)) << square.type;
        EXPECT_EQ(std::ranges::count(room.squares, "keys", &Room::Square::type), 1);
        // Four places must exist, since at() throws on a shorter list.
        for (std::size_t place = 0; place < 4; ++place)
            EXPECT_GT(world.rewards.at(room.bingoRewardIds.at(place)).energy, 0);
    }
}

// At four cards a round, with a bingo among them that comes late, and without power-ups.
TEST(Data, AllRoomsOpenWithinFiveHours) {
    World world;
    const Json rooms = readRows(data, "rooms");
    double seconds = 0;
    int experience = 0;
    // Each turn is one round in the newest open room. The rooms must stand in the order in which
    // they open, and rounds must pay some experience, or the loop would not end.
    for (std::size_t open = 0; open + 1 < rooms.size();) {
        const Json& room = rooms[open];
        // A round is taken as 50 seconds and 35 balls. With a ball every 4000 milliseconds that is
        // 50 + 140 = 190 seconds.
        seconds += 50 + 35 * room["ball_draw_interval"].get<double>() / 1000;
        // Counts 45 daubs and the reward of the last place, which is what a late bingo gets.
        experience += 45 * world.rewards[room["daub_reward_id"]].experience
                      + world.rewards[room["bingo_reward_ids"].back()].experience;
        // Levels count from 1 and the list from 0. The experience is a running total that is never
        // reset, and one round opens one room at most.
        if (experience >= world.levels.at(rooms[open + 1]["unlock_level"].get<std::size_t>() - 1).experience)
            ++open;
    }
    EXPECT_LT(seconds, 5 * 60 * 60);
}

TEST(Data, EachDayFeaturesAnotherRoom) {
    World world;
    double day = 0;
    // The clock reads day by reference, so changing day below moves the time of the world and of
    // all servers on it.
    world.now = [&] { return day * 24 * 60 * 60; };
    std::set<std::string> featured;
    const auto rooms = ids("rooms").size();
    for (; day < static_cast<double>(rooms); ++day) // and each a new start
        featured.insert(BackEnds(world, {}).setting("featured_room_id"));
    // As many different rooms as days means that each had exactly one day, also without anything
    // carried over between starts.
    EXPECT_EQ(featured.size(), rooms);

    BackEnds servers(world, {});
    servers.order(R"({"settings": {"featured_room_id": "tullix"}})");
    // The order holds for the rest of its day: 0.9 is still within it, and 1.1 is the next day.
    day += 0.9;
    EXPECT_EQ(servers.setting("featured_room_id"), "tullix");
    day += 0.2;
    EXPECT_NE(servers.setting("featured_room_id"), "tullix");
}

// A picture's file name is its id in the game: no two pictures may share one.
TEST(Data, PicturesHaveNamesOfTheirOwn) {
    std::map<std::string, std::string> addresses;
    const auto check = [&](const std::string& address) {
        // emplace() keeps an address that is already there, so the same picture may be used twice,
        // but "a/x.png" and "b/x.png" clash.
        const auto known = addresses.emplace(address.substr(address.rfind('/') + 1), address).first;
        EXPECT_EQ(known->second, address);
    };
    for (const Json& ad : readRows(data, "ads")) check(ad["medium"]["content"]);
    std::set<std::string> scopes;
    for (const Json& sale : readRows(data, "sales")) {
        scopes.insert(sale["scope"]);
        for (const Json& medium : sale["media"]) check(medium["content"]);
    }
    EXPECT_EQ(scopes, (std::set<std::string>{"daily_reward", "end_of_round", "lobby", "lobby_offer", "store",
                                             "store_discount", "timed_end_of_round"}));
}

// Cards without a bingo button follow a shape from its top row down; the hidden items need one cell a column.
TEST(Data, PathsCanBeWalked) {
    World world;
    for (const char* id : {"zorvik", "easter", "halloween"})
        for (const std::string& pattern : world.rooms[id].patternIds) {
            // A shape has 25 cells, column by column: x * 5 + y is column x, row y.
            const Shape shape = world.patterns[pattern].at(0);
            int x = 0, y = 0, steps = 0;
            while (std::string(id) == "halloween" ? !shape[x * 5] : x < 2) ++x;
            EXPECT_TRUE(shape[x * 5]) << pattern;
            for (char way = 'v'; y < 5 && steps < 25; ++steps) {
                // Goes sideways as long as there is a cell and never straight back, and otherwise
                // down. From the last row a step down leaves the shape, which makes y 5.
                if (way != '>' && x > 0 && shape[(x - 1) * 5 + y])
                    way = '<', --x;
                else if (way != '<' && x < 4 && shape[(x + 1) * 5 + y])
                    way = '>', ++x;
                else if (y == 4 || shape[x * 5 + y + 1])
                    way = 'v', ++y;
                else
                    break;
            }
            EXPECT_EQ(y, 5) << pattern;
            // Each step leaves one cell, the last one included, so a straight column of five takes
            // five steps. Cells on a side branch would be left over and make the count larger.
            EXPECT_EQ(steps, int(shape.count())) << pattern;
        }
    for (const char* id : {"christmas", "orvanta", "hobbanet"})
        for (const std::string& pattern : world.rooms[id].patternIds) {
            const Shape shape = world.patterns[pattern].at(0);
            EXPECT_EQ(shape.count(), 5u) << pattern;
            // Cell 12 is 2 * 5 + 2, the middle of the card.
            EXPECT_FALSE(shape[12]) << pattern;
            // Shifts the column down to the lowest five bits and masks them with 31. Five cells in
            // all and none of the five columns empty means exactly one in each.
            for (int x = 0; x < 5; ++x) EXPECT_TRUE((shape >> (x * 5) & Shape(31)).any()) << pattern;
        }
}

} // namespace

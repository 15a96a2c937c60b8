/*
 * Compares the client's idea of a winning card with the practice server's, room by room. The
 * client's own functions give the cells with which a card calls bingo, shapeOf() turns them into
 * the server's form, and accepted() reads what the server's rule allows. The two lists must match
 * one for one in any order, since a call that the server refuses cannot be made again.
 */
#include "gallery/Game.h"
#include "practice/game/Rule.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/hiddenitems/HidingPlaces.h"
#include "src/gamescene/rooms/common/race/Track.h"
#include "src/gamescene/rooms/halloween/Path.h"
#include "tests/src/gamescene/rooms/CardsInPlay.h"

using namespace bingo;
using practice::Shape;
using testing::UnorderedElementsAreArray;

namespace {

Shape shapeOf(std::span<const CellPlace> places) {
    Shape shape;
    // Server shapes are numbered by slot(), unlike the client's patterns, which patternOf() fills
    // by index(). The two must not be mixed.
    for (const CellPlace place : places) shape.set(static_cast<std::size_t>(place.slot()));
    return shape;
}

/// The cells with which a card of this pattern calls bingo, if the room can use it.
std::optional<Shape> goalOf(std::string_view room, const Pattern& pattern) {
    if (room == "halloween") {
        if (const auto path = constructPattern(pattern)) return shapeOf(path->cells);
    } else if (const auto places = hidingPlacesOf(pattern)) {
        return shapeOf(*places);
    }
    return std::nullopt;
}

/// The game calls bingo by itself and only once, so the local server has to accept just what it calls with.
struct LocalRules : testing::Test {
    // The rule is worked out anew at each call, so changes that a test makes to the world take
    // effect.
    std::vector<Shape> accepted(const char* room) const { return ruleOf(world, world.rooms.at(room)).shapes; }

    // Each test has a world of its own and may alter its rooms and patterns.
    practice::World world{"practice/data", 1};
};

TEST_F(LocalRules, ARaceIsWonOnItsTracks) {
    for (const auto& [room, course, lanes] : {std::tuple{"praxle", ALONG_THE_ROWS, 5},
                                              {"wintrel", DOWN_THE_COLUMNS, 5},
                                              {"super_vessamors", UP_THE_DIAGONAL, 1}}) {
        std::vector<Shape> tracks;
        for (int lane = 0; lane < lanes; ++lane) tracks.push_back(shapeOf(course.cellsPositions(lane)));
        EXPECT_THAT(accepted(room), UnorderedElementsAreArray(tracks)) << room;
    }
}

TEST_F(LocalRules, EachCardThatCanBeBoughtGetsAGoalOfItsOwnThatTheServerAccepts) {
    BingoPatternModel catalogue;
    for (BingoPatternsVO& set : extractPatternsFromData(gallery::Game::catalogue("patterns")))
        catalogue.addPatterns(std::move(set));
    for (const char* room : {"halloween", "christmas", "orvanta", "hobbanet"}) {
        std::vector<Shape> goals;
        // Only the first pattern of each set gives a goal. One that the room cannot use is not
        // skipped but becomes an empty shape, so it still needs a partner in the server's list.
        for (const std::string& id : world.rooms.at(room).patternIds)
            goals.push_back(
                goalOf(room, catalogue.getPatternsVOByID(id)->patterns.front()).value_or(Shape()));
        EXPECT_GE(goals.size(), 6u) << room;
        EXPECT_THAT(accepted(room), UnorderedElementsAreArray(goals)) << room;
    }
}

TEST_F(LocalRules, BothSidesReadOddPatternsAlike) {
    for (const char* room : {"halloween", "christmas"})
        for (const char* rows : {"..#.# ..#.# ##### #.... #....", ".#... .#... .#... .#... .###.",
                                 "..#.. ..#.. ..... ..#.. ..#..", "#.... .#... ..#.. ...#. ....#"}) {
            // Replaces both the pattern and the room's list, leaving the server just this one
            // shape. In the christmas room the first drawing hides items in rows 2, 2, 0, 2 and 0,
            // while the third fills only column 2 and must leave the server with nothing to
            // accept.
            world.patterns["odd"] = {shapeOf(placesOf(rows))};
            world.rooms.at(room).patternIds = {"odd"};
            const auto goal = goalOf(room, patternOf(rows));
            EXPECT_EQ(accepted(room), goal ? std::vector{*goal} : std::vector<Shape>())
                << room << " " << rows;
        }
}

TEST(ThemeOfARoom, IsNotMadeUpForAnUnknownOne) { EXPECT_THROW(themeOf("nowhere"), std::invalid_argument); }

} // namespace

/*
 * Checks the rooms in which a figure travels over confirmed cells, from the pattern that becomes a
 * path to the bingo at its end. Patterns are tested without a screen; the other tests enter a room
 * through CardsInPlay, confirm cells of card 7, let time pass and read where the figure stands.
 * Bingo calls gather in calls, and answer plays the server's part. Cards 7 and 3 are both in play,
 * so one can show that the other is left alone.
 */
#include "platform/display/Particles.h"
#include "src/gamescene/rooms/common/background/SnowBackgroundSkin.h"
#include "src/gamescene/rooms/common/race/RaceCard.h"
#include "src/gamescene/rooms/halloween/HalloweenCard.h"
#include "src/shared/event/app/RequestEvents.h"
#include "tests/src/gamescene/rooms/CardsInPlay.h"

#include <set>

using namespace bingo;
using namespace platform;

namespace {

// The five groups are rows from the top, and the characters in a group are columns from the left.
// BEND leads from column 2 over the centre to column 4 and down to (4, 4). DEAD_END lacks the
// centre, so it is no path.
constexpr auto BEND = "..#.. ..#.. ..### ....# ....#", LEFT_EDGE = "#.... #.... #.... #.... #....",
               DEAD_END = "..#.. ..#.. ..... ..#.. ..#..";

// The walk starts at the leftmost marked cell of the top row. In the second pattern it could go
// left or right at (2, 2) and takes (1, 2). Marked cells it can't reach, such as (0, 2) in the
// third, are ignored. A pattern with an empty top row, or with a gap before the bottom row, gives
// no path.
TEST(Path, GoesLeftBeforeRightBeforeDownAndNeverBack) {
    for (const auto& [shape, expected] : {
             std::pair{BEND, "20 21 22 32 42 43 44 "},
             {"..#.# ..#.# ##### #.... #....", "20 21 22 12 02 03 04 "},
             {"...## ....# #...# ....# ....#", "30 40 41 42 43 44 "},
             {".#... .#... .#... .#... .###.", "10 11 12 13 14 24 34 "},
             {DEAD_END, ""},
             {"..... ..#.. ..#.. ..#.. ..#..", ""},
         }) {
        std::string walked;
        // A refused pattern becomes an empty Path here and so an empty string, which the table can
        // compare like the others.
        for (const auto [column, row] : constructPattern(patternOf(shape)).value_or(Path{}).cells)
            walked += std::to_string(column) + std::to_string(row) + " ";
        EXPECT_EQ(walked, expected);
    }
}

TEST(Path, KnowsItsBendsAndTheCellBeforeTheCentre) {
    using enum Path::Border;
    // The path runs (3, 0), (3, 1), (2, 1), (1, 1), (1, 2), (1, 3), (2, 3), (3, 3), (3, 4), so it
    // holds both kinds of turn to each side. It goes round the centre, which therefore has neither
    // a border nor a cell before it.
    const Path path = *constructPattern(patternOf("...#. .###. .#... .###. ...#."));
    std::vector<Path::Border> borders;
    for (const CellPlace place : path.cells) borders.push_back(*path.borderOf(place));
    EXPECT_THAT(borders, ElementsAre(DOWN, TURN_LEFT_HORIZONTAL, LEFT, TURN_LEFT_DOWN, DOWN,
                                     TURN_RIGHT_HORIZONTAL, RIGHT, TURN_RIGHT_DOWN, DOWN));
    EXPECT_FALSE(path.borderOf(FREE_CELL) || path.cellBeforeCenterCell());
    EXPECT_EQ(constructPattern(patternOf(BEND))->cellBeforeCenterCell(), CellPlace(2, 1));
}

struct Races : CardsInPlay {
    template <class Card = RaceCard> Card& card(int id = 7) const {
        return *model<BaseCardContainerSkin>().card<Card>(id);
    }
    // Looks on card 7, and the figure must exist there because the result of find is dereferenced.
    Point placeOf(const std::string& name) const {
        const DisplayObject& token = *card<BaseCard>().find(name);
        return {token.x(), token.y()};
    }
};

TEST_F(Races, ARunnerWaitsAtAGapAndThenRunsOverAllThatIsClear) {
    enter("praxle");
    // Columns 1 and 3 of row 2 are clear and the centre is free, but column 0 is missing, so the
    // runner can't leave.
    confirm({{1, 2}, {3, 2}});
    wait(1);
    EXPECT_EQ(card().position(2), AT_THE_START);
    EXPECT_FALSE(card().cell(FREE_CELL).find("square_2")->alpha()) << "the centre opens without him";

    confirm({{0, 2}});
    // The position jumps to 3 at once, over columns 0, 1, the free 2 and 3, while the picture
    // follows later. The call in the next step likewise comes before the picture arrives.
    EXPECT_EQ(card().position(2), 3);
    EXPECT_EQ(placeOf("praxler_green").x, 0) << "he sets off half a second later";
    confirm({{4, 2}});
    EXPECT_THAT(calls, ElementsAre(7));
    wait(1.5);
    EXPECT_EQ(placeOf("praxler_green").x, 902);
    EXPECT_NEAR(card().find("speedline_green")->width(), 902, 0.01);
    EXPECT_EQ(card(3).position(2), AT_THE_START);
}

TEST_F(Races, TheFirstRatToArriveCallsAndItsColumnGlowsFromTheBottom) {
    enter("wintrel");
    card().setEnabled(true);
    // These rats run upwards. Column 1 lacks its lowest cell, so its four confirmed cells are of
    // no use yet, while column 3 is clear from row 4 to row 1 and lacks just the top.
    confirm({{1, 0}, {1, 1}, {1, 2}, {1, 3}, {3, 4}, {3, 3}, {3, 2}, {3, 1}});
    confirm({{3, 0}});
    // This clears the second column before any time has passed, and still there is a single call,
    // for the column that was complete first.
    confirm({{1, 4}});
    wait(1.5);
    EXPECT_THAT(calls, ElementsAre(7));
    EXPECT_EQ(placeOf("rat_yellow").y, 912);
    EXPECT_EQ(placeOf("rat_blue").y, 630);

    // An answer for another card's id must leave this one enabled; the answer for 7 disables it.
    answer(99, OK);
    EXPECT_TRUE(card().enabled());
    answer(7, OK);
    // Early enough to catch the glow on its way: row 4 is lit and row 0 is not yet.
    wait(1.15);
    const auto glows = [this](CellPlace place) { return card().cell(place).find("caseGlow")->alpha() > 0; };
    EXPECT_TRUE(glows({3, 4}) && !glows({3, 0}) && !glows({1, 4}) && !card().enabled());
}

TEST_F(Races, TheClimbersBingoWaitsForHisLastClimbAndARefusalShowsOnlyTheCross) {
    for (const ConfirmTypeEnum success : {OK, NOK}) {
        enter("super_vessamors");
        // The climber needs a confirmed cell in each row, from the bottom up. Rows 3, 1 and 0 are
        // done and the centre serves row 2, but row 4 is missing, so he isn't even seen. The
        // second cell in row 0 brings nothing more.
        confirm({{1, 3}, {3, 1}, {4, 0}, {0, 0}});
        wait(1);
        EXPECT_FALSE(sees("climber"));
        confirm({{0, 4}});
        // The answer arrives before he has climbed at all. After 1.4 s its result is still held
        // back, and after 2.6 s he is at the top and it shows.
        answer(7, success);
        wait(1.4);
        EXPECT_FALSE(sees("reward_center"));
        wait(1.2);
        EXPECT_EQ(placeOf("climber"), Point(916, 271));
        EXPECT_THAT(seen({"bingo_txt", "bingo_invalid_x", "bingo_valid", "bingo_invalid"}),
                    ElementsAre(success == OK ? "bingo_txt" : "bingo_invalid_x"));
        // A further daub after the call must not call again.
        confirm({{2, 0}});
        EXPECT_THAT(calls, ElementsAre(7));
    }
}

TEST_F(Races, TheZombieFollowsTwoCellsBehindAndTheBingoWaitsForTheEscape) {
    for (const double lateness : {0, 3}) {
        enter("halloween", {{BEND}});
        card<BaseCard>().setEnabled(true);
        // On the path of BEND (2, 1) is still missing, so the confirmed (3, 2) can't be reached
        // and the figure stops at (2, 0).
        confirm({{2, 0}, {3, 2}});
        wait(1);
        EXPECT_EQ(placeOf("vinsa"), BaseCard::centreOf({2, 0}));
        EXPECT_TRUE(sees("card_7/zombie_start"));

        // Closing the gap carries him over (2, 1) and the free centre to (3, 2), the fourth cell.
        // Two cells behind that is (2, 1), where the zombie now stands.
        confirm({{2, 1}});
        wait(1.6);
        EXPECT_EQ(placeOf("vinsa"), BaseCard::centreOf({3, 2}));
        EXPECT_EQ(placeOf("zombie"), BaseCard::centreOf({2, 1}));
        EXPECT_FALSE(sees("card_7/square_ghost") || sees("card_7/zombie_start"));

        // The last three come in reverse, so the way is complete with (4, 2), and that one daub
        // starts the call.
        confirm({{4, 4}, {4, 3}, {4, 2}});
        EXPECT_THAT(calls, ElementsAre(7));
        EXPECT_FALSE(card<BaseCard>().enabled());
        wait(lateness);
        answer(99, OK);
        answer(7, OK);
        wait(1.2);
        // An answer at once has to wait for the escape to end; one that is 3 s late finds it over
        // and is shown within 1.2 s.
        EXPECT_EQ(sees("zombingo"), lateness > 0);
        wait(2);
        EXPECT_TRUE(sees("zombingo"));
        // Row 5 lies below the card: he has left it, and the zombie stays two cells behind at (4,
        // 3).
        EXPECT_EQ(placeOf("vinsa"), BaseCard::centreOf({4, 5}));
        EXPECT_EQ(placeOf("zombie"), BaseCard::centreOf({4, 3}));
    }
}

TEST_F(Races, AfterItsCallOnlyARacesCardShowsExperienceAndEachBingoIsCountedOnce) {
    for (const auto& [room, showsExperience] :
         {std::pair{"wintrel", true}, {"halloween", false}, {"christmas", false}}) {
        SCOPED_TRACE(room);
        // The same nine daubs win in each of the three rooms: they fill column 0 for the rat and
        // follow the whole pattern where there is a path.
        enter(room, {{"#.... #.... #.... #.... #####"}});
        hear(SessionMEvent::LOG_ACTION);
        confirm({{0, 0}, {0, 1}, {0, 2}, {0, 3}, {0, 4}, {1, 4}, {2, 4}, {3, 4}, {4, 4}});
        EXPECT_THAT(calls, ElementsAre(7));
        answer(7, OK);
        wait(5);
        EXPECT_EQ(since().size(), 1u);
        // A daub after the bingo, on a cell that took no part in it.
        confirm({{4, 0}});
        EXPECT_EQ(sees("xp_plus"), showsExperience);
    }
}

TEST_F(Races, EveryCardGetsAPathIfTheRoomHasOne) {
    // A set, so two cards with the same start give one entry. The call at(0) throws if a card has
    // no path.
    const auto starts = [this] {
        return std::set{card<HalloweenCard>(7).path().cells.at(0).column,
                        card<HalloweenCard>(3).path().cells.at(0).column};
    };
    // The dead end is passed over and the two usable patterns are shared out, one to each card. In
    // the next round just one is usable, and both cards get it.
    enter("halloween", {{BEND}, {DEAD_END}, {LEFT_EDGE}});
    EXPECT_THAT(starts(), ElementsAre(0, 2));
    enter("halloween", {{DEAD_END}, {LEFT_EDGE}});
    EXPECT_THAT(starts(), ElementsAre(0));
    EXPECT_EQ(placeOf("zombie"), BaseCard::centreOf({1, -1}));

    enter("halloween", {{DEAD_END}});
    // The marked cells of the dead end are all confirmed, but without a path there is neither a
    // figure nor a call.
    confirm({{2, 0}, {2, 1}, {2, 3}, {2, 4}});
    EXPECT_THAT(calls, IsEmpty());
    EXPECT_FALSE(sees("vinsa"));
}

TEST_F(Races, SnowFallsAsThickAsTheScreenIsWide) {
    enter("super_vessamors");
    const auto background = make<SnowBackgroundSkin>();
    model<Skeleton>().gameSceneContainer->add(background->view);
    game->beans.addAll({background, make<GameSceneBackgroundMediator>()});
    wait(1);
    const auto& snow = the<Particles>("snow");
    EXPECT_GT(snow.size(), 0u);
    EXPECT_EQ(snow.settings.count.value, 1024);
    EXPECT_LT(snow.y(), 0);
}

TEST_F(Races, MetersShowTheirStepsAndAreEmptyAfterAnyOfThem) {
    const struct {
        const char* room;
        std::vector<std::string> pictures, at25, at100;
    } meters[] = {
        {"praxle", {"praxler", "explosion", "reflet_sol"}, {"praxler"}, {"praxler"}},
        {"wintrel", {"blue_06", "green_01", "fx_halo"}, {"blue_06"}, {"blue_06", "green_01"}},
        {"super_vessamors", {"goat01", "goat02", "goat03", "goat04", "goat07"}, {"goat02"}, {"goat03"}},
        {"halloween",
         {"climber", "zombie_brolt", "smoke_minigame"},
         {"climber"},
         {"zombie_brolt", "smoke_minigame"}},
    };
    for (const auto& [room, pictures, at25, at100] : meters) {
        SCOPED_TRACE(room);
        enter(room, {{BEND}}, PHONE);
        // The second 25 shows that the full meter left nothing behind which a small charge would
        // bring to light again.
        for (const int percent : {25, 100, 25}) {
            charge(percent);
            EXPECT_EQ(seen(pictures), percent == 25 ? at25 : at100);
            charge(0);
            EXPECT_THAT(seen(pictures), IsEmpty());
        }
    }
}

} // namespace

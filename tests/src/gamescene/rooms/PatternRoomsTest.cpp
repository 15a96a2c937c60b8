/*
 * Checks the rooms where a card wins by completing a pattern, and those where a token then drops
 * along it. Tests write daubs into the records with mark(), and the card is tested only when a
 * message such as confirm() or an automatic daub follows, so that order matters. Bingo calls
 * gather in the list inherited from CardsInPlay until the next deal. The later tests follow
 * pictures through time: the token, friends' marks, the power-up meters and the popup's
 * demonstration.
 */
#include "platform/app/Survey.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/zorvik/DropCard.h"
#include "src/shared/event/app/RoundEvents.h"
#include "tests/src/gamescene/rooms/CardsInPlay.h"

using namespace bingo;
using namespace platform;

namespace {

constexpr auto SEVEN = "##### ...#. ..... .#... #....", CROSS = "#...# .#.#. ..... .#.#. #...#",
               STRAIGHT = "..#.. ..#.. ..#.. ..#.. ..#..", BENT = "..#.. ..#.. .##.. .#... .#...",
               FAR_LEFT = "###.. #.... #.... #.... #....";

// Each step is written as column and row, with T where the path turns or ends. BENT goes down
// column 2 to row 2, turns into column 1 and ends in row 4. A path that leaves the top centre
// sideways lists that cell twice.
TEST(DropPath, FollowsThePatternFromTheTopCentre) {
    for (const auto& [shape, expected] : {
             std::pair{STRAIGHT, "20 21 22 23 24T "},
             {BENT, "20 21 22T 12T 13 14T "},
             {FAR_LEFT, "20T 20 10 00T 01 02 03 04T "},
             {"..##. ...## ....# ....# ....#", "20T 20 30T 31T 41T 42 43 44T "},
             {"..#.. .###. .#.#. .#.#. #####", "20 21T 11T 12 13 14T "}, // left first, never along the bottom
             {"..#.. ..#.. ..... ..#.. ..#..", "20 21T "},               // a dead end
         }) {
        std::string walked;
        for (const auto& [place, turns] : createValidPath(patternOf(shape)))
            walked += std::to_string(place.column) + std::to_string(place.row) + (turns ? "T " : " ");
        EXPECT_EQ(walked, expected);
    }
}

struct PatternRooms : CardsInPlay {
    /// As the round does before the room hears of it.
    void mark(int card, std::string_view shape) {
        // Marks add to those already on the card. The free cell stays unmarked, so a room has to
        // count it without a daub.
        for (const CellPlace place : placesOf(shape)) record(card, place).daubValid = place != FREE_CELL;
    }
    // The message names the card and the result but no cell, so the room has to find the completed
    // pattern in the records.
    void confirm(int card, ConfirmTypeEnum answer = OK) {
        send(DaubItemConfirmEvent(DaubItemConfirmSD{.success = answer, .cardId = card}));
    }
    DisplayObject& token() const { return *the<Container>("card_7").find("token"); }
};

TEST_F(PatternRooms, AFixedShapeCallsWhenItsLastCellIsConfirmedWhicheverThatIs) {
    for (const auto& [room, shape] : {std::pair{"sollavy", SEVEN}, {"ystrel", CROSS}}) {
        enter(room);
        for (const CellPlace last : placesOf(shape)) {
            deal();
            // Marks the whole card except one cell of the shape and the free cell, so the missing
            // cell alone can hold back the call.
            for (const CellPlace place : ALL_CELLS)
                record(7, place).daubValid = place != last && place != FREE_CELL;
            confirm(7);
            EXPECT_THAT(calls, IsEmpty()) << room << last.slot();
            mark(3, shape);
            confirm(3);
            EXPECT_THAT(calls, ElementsAre(3)) << room;
        }
    }
}

TEST_F(PatternRooms, ACardIsTestedAfterEachKindOfDaubAndCallsOnce) {
    enter("sollavy");
    mark(7, SEVEN);
    // None of these three may call: the first daub is refused, card 3 has no marks, and card 99
    // does not exist.
    confirm(7, NOK);
    confirm(3);
    confirm(99);
    EXPECT_THAT(calls, IsEmpty());
    confirm(7);
    answer(7, NOK);
    // Card 7 is still complete, but it has called once, and not even a refused answer lets it call
    // again.
    confirm(7);
    game->say(AutoDaubEvent::TYPE);
    wait(1);
    EXPECT_THAT(calls, ElementsAre(7));
    EXPECT_TRUE(sees("card_7/bingo_invalid_x") && sees("card_7/cell_2_2/door_Card"));

    deal();
    mark(7, SEVEN), mark(3, SEVEN);
    game->say(AutoDaubEvent::TYPE);
    EXPECT_THAT(calls, ElementsAre(7, 3));

    deal();
    mark(7, SEVEN), mark(3, SEVEN);
    PowerupConfirmSD friends;
    // Card 3 is named twice and must call once. Card 7 is complete as well, but the message does
    // not name it, so it stays silent.
    friends.items = {{3, {0, 0}, {}}, {99, {0, 0}, {}}, {3, {1, 0}, {}}};
    send(PowerupDaubConfirmEvent(friends));
    EXPECT_THAT(calls, ElementsAre(3));
}

TEST_F(PatternRooms, AnyPatternCountsInEachOfItsPlacesButNotTurned) {
    enter("ombrith", {{"..... ..... ##### ..... ....."},
                      {"##... ..... ..... ..... .....", "..... ..... ..... ..... ...##"}});
    // A column is the first pattern turned by a quarter, which must not count.
    mark(7, STRAIGHT);
    confirm(7);
    EXPECT_THAT(calls, IsEmpty());
    mark(7, "..... ..... ##### ..... .....");
    mark(3, "..... ..... ..... ..... ...##");
    game->say(AutoDaubEvent::TYPE);
    EXPECT_THAT(calls, ElementsAre(7, 3));
}

TEST_F(PatternRooms, ADropNeedsTheTopCentreTheBottomRowAndAPatternInItsFirstPlace) {
    // The first shape never reaches the bottom row and the second misses the top centre. The third
    // has both, but stands second in its set.
    constexpr auto noWayOut = "..#.. ..#.. ..... ..... .....", noWayIn = "..... ..... ..... ....# ....#",
                   secondPlace = "..### ....# ..... ..... #....";
    enter("zorvik", {{noWayOut}, {noWayIn}, {STRAIGHT, secondPlace}});
    for (const char* shape : {noWayOut, noWayIn, secondPlace}) {
        deal();
        mark(7, shape);
        confirm(7);
        EXPECT_THAT(calls, IsEmpty()) << shape;
    }
    // No path is complete at this point, so there is none for the token to follow when the bingo
    // is granted.
    EXPECT_THAT([&] { answer(7, OK); },
                testing::ThrowsMessage<std::logic_error>(testing::StartsWith("ZorvikCard.showValidBingo")));
}

TEST_F(PatternRooms, TheTokenTakesTheShortestWayAlsoIfItsIntroStillPlays) {
    const struct {
        const char *room, *picture;
        double turn, landing, bottom;
    } rooms[] = {{"zorvik", "card_7/zorvik", 0.8, 1.15, 944},
                 {"easter", "card_7/big_golden_egg", 1.2, 1.55, 1066}};
    for (const auto& [room, picture, turn, landing, bottom] : rooms) {
        enter(room, {{FAR_LEFT}, {BENT}});
        wait(0.3);
        // Both patterns are complete. BENT needs five moves and FAR_LEFT six, so the token has to
        // end in column 1, at x 336.
        mark(7, FAR_LEFT), mark(7, BENT);
        confirm(7);
        answer(7, OK);
        // The waits add up from the answer. For zorvik the token is still at the top after 0.4
        // seconds, in the row of the turn at 0.85 and at the bottom at 1.2, and the picture shows
        // by 2.2.
        wait(0.4);
        EXPECT_EQ(token().y(), 128) << room;
        wait(turn - 0.4 + 0.05);
        EXPECT_EQ(token().y(), 608) << room;
        wait(landing - turn);
        EXPECT_EQ(token().x(), 336) << room;
        EXPECT_EQ(token().y(), bottom) << room;
        EXPECT_FALSE(sees(picture));
        wait(1);
        EXPECT_TRUE(sees(picture));
    }
}

TEST_F(PatternRooms, AFriendsMarkStaysOnlyWhereTheCellShowsNothingOfItsOwn) {
    const struct {
        const char *room, *inCorner;
        bool staysElsewhere, staysInCorner;
    } rooms[] = {{"sollavy", "dollarCase", true, false},
                 {"ystrel", "case_X", true, false},
                 {"ombrith", "daub", true, true},
                 {"zorvik", nullptr, false, false},
                 {"easter", nullptr, false, false}};
    for (const auto& [room, inCorner, staysElsewhere, staysInCorner] : rooms) {
        enter(room);
        // The corner belongs to the fixed shapes of sollavy and ystrel, which show a picture of
        // their own there. The cell below it does not.
        for (const CellPlace place : {CellPlace{0, 0}, {0, 1}}) {
            record(7, place).daubValid = true;
            record(7, place).specialSquare = std::make_shared<SpecialSquareVO>("friends_daub", nullptr);
        }
        wait(1.3);
        EXPECT_EQ(sees("card_7/cell_0_0/daub_kuvo"), staysInCorner) << room;
        EXPECT_EQ(sees("card_7/cell_0_1/daub_kuvo"), staysElsewhere) << room;
        EXPECT_TRUE(inCorner ? sees("card_7/cell_0_0/" + std::string(inCorner)) : !sees("card_7/cell_0_0/1"))
            << room;
    }
}

TEST_F(PatternRooms, MetersShowEachStepAndAreEmptyAgainAfterEachUse) {
    const std::pair<const char*, const char*> rooms[] = {
        {"ystrel", "X"}, {"zorvik", "case_win"}, {"easter", "bird"}, {"sollavy", "minigame_door"}};
    for (const auto& [room, item] : rooms) {
        enter(room);
        const auto shownAt = [&](int percent, double seconds = 2.5) {
            model<GamePowerupModel>().powerupBarPercent = percent;
            wait(seconds);
            int shown = 0;
            for (const Found& found : named(survey(*the("powerUpAnimation").stage()), item))
                shown += found.seen && found.object->height() > 1;
            // The items of sollavy are doors that disappear as the meter fills, so there the
            // missing ones of four are counted.
            return std::string_view(room) == "sollavy" ? 4 - shown : shown;
        };
        for (int round = 0; round < 2; ++round) {
            EXPECT_EQ(shownAt(25), 1) << room;
            EXPECT_EQ(shownAt(75), 3) << room;
            // The full meter is used after only 0.1 seconds, so it has to empty properly even when
            // its filling is cut short.
            shownAt(100, 0.1);
            EXPECT_EQ(shownAt(0), 0) << room;
            EXPECT_FALSE(sees("powerUpAnimation/explosion") || sees("powerUpAnimation/glow")) << room;
        }
        shownAt(25);
        if (std::string_view(room) == "easter") continue; // its return begins from a full basket
        // Just after the drop from 25 to 0 the one step reached must still show. A return that
        // began from a full meter would show more.
        EXPECT_EQ(shownAt(0, 0.05), 1) << room << " shows steps that were never reached";
    }
}

TEST_F(PatternRooms, APopupsDemonstrationBeginsAnewFromAnEmptyCard) {
    const struct {
        const char *room, *picture;
        double shown, cycle;
    } rooms[] = {{"sollavy", "demo_2_2/dollarCase", 7, 9},
                 {"ystrel", "demo_2_2/case_X", 7, 9.5},
                 {"zorvik", "zorvik", 8, 10},
                 {"ombrith", "blank_key", 2, 3.5}};
    for (const auto& [room, picture, shown, cycle] : rooms) {
        game = &gallery::Game::inRoom(open(PHONE), room);
        game->beans.addAll(
            {themeOf(room).enterRoomPopup(game->beans).front(), make<EnterRoomPopupMediator>()});
        game->open(popupPlugin);
        send(EnterRoomEvent());
        for (int run = 0; run < 2; ++run) {
            // The three waits add up to one cycle, so the second run looks at the same moments
            // again. For zorvik the picture is missing at 0.5, there at 8, and missing again at
            // 10.5.
            wait(0.5);
            EXPECT_FALSE(sees(picture)) << room;
            wait(shown - 0.5);
            EXPECT_TRUE(sees(picture)) << room;
            wait(cycle - shown);
        }
    }
}

} // namespace

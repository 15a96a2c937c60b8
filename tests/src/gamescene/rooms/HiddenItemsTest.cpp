/*
 * Checks the rooms where five items lie hidden under a card, one in each column, and where finding
 * the fifth calls bingo. The first tests look at how shuffled patterns become hiding places; the
 * others play cards of three rooms, mark cells through the records, answer the calls themselves
 * and compare pictures, events and sounds at set times. Since the default pattern is the top row,
 * an item lies in row 0 of each column unless a test passes another shape.
 */
#include "gallery/Round.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/christmas/ChristmasCard.h"
#include "src/gamescene/rooms/hobbanet/HobbanetCard.h"
#include "src/gamescene/rooms/orvanta/OrvantaCard.h"
#include "src/shared/engine/LeaderBoardModel.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/soundsystem/SoundStage.h"
#include "tests/src/gamescene/rooms/CardsInPlay.h"

#include <set>

using namespace bingo;
using namespace platform;
using namespace AssetEnum;
using namespace testing;

namespace {

// GAP has no cell in column 3 and so cannot hide five items. The other four shapes have a cell in
// each column.
constexpr auto TOP = "##### ..... ..... ..... .....", ZIGZAG = "#.... .#... ...#. #.#.. ##.##",
               BOTTOM = "..... ..... ..... ..... #####", MIDDLE = "..... ..... ##### ..... .....",
               GAP = "###.# ..... ..... ..... .....";

/// For each card, the rows of its five items. A null shape is one that the catalogue lacks.
std::vector<std::string> rowsDealt(const std::vector<const char*>& shapes, std::size_t cards) {
    std::vector<PatternsPtr> patterns;
    for (const char* shape : shapes)
        patterns.push_back(shape ? std::make_shared<BingoPatternsVO>("", std::vector{patternOf(shape)})
                                 : nullptr);
    std::vector<std::string> all;
    for (const HidingPlaces& places : shufflePatterns(patterns, cards)) {
        // Each card becomes a string with one digit per column, the row of its item, so "01324"
        // means row 0 in column 0, row 1 in column 1, and so on.
        all.emplace_back();
        for (const CellPlace place : places) all.back() += std::to_string(place.row);
    }
    return all;
}

// The topmost cells of ZIGZAG are in rows 0, 1, 3, 2 and 4. Four cards share the two patterns
// ZIGZAG and TOP, each used twice, while MIDDLE is passed over because its item in column 2 would
// lie under the free cell.
TEST(HidingPlaces, AreTheTopmostCellsOfPatternsThatFit) {
    EXPECT_THAT(rowsDealt({ZIGZAG, MIDDLE, GAP, nullptr, TOP}, 4),
                UnorderedElementsAre("01324", "00000", "01324", "00000"));
    // MIDDLE is taken after all when nothing else fits, and then serves both cards.
    EXPECT_THAT(rowsDealt({GAP, MIDDLE}, 2), ElementsAre("22222", "22222"));
    EXPECT_THAT(rowsDealt({GAP}, 2), IsEmpty());
}

TEST(HidingPlaces, DifferFromCardToCardAndFromRoundToRound) {
    std::set<std::vector<std::string>> deals;
    // The three shapes give different strings, so two cards that must differ can be dealt in 3 * 2
    // = 6 ordered ways. With 200 rounds each way turns up practically for certain, and a repeated
    // pattern would add a seventh.
    for (int round = 0; round < 200; ++round) deals.insert(rowsDealt({TOP, ZIGZAG, BOTTOM}, 2));
    EXPECT_EQ(deals.size(), 3u * 2);
}

/// The same with the room's sounds.
struct HiddenItems : CardsInPlay {
    void enter(const char* room, const char* hiding = TOP) {
        CardsInPlay::enter(room, {{hiding}});
        game->beans.addAll({make<LeaderBoardModel>(), themeOf(room).sounds(game->beans).front()});
        Loop::current().settle();
    }
    // Marks cells of one row on card 7 in a single go. The base method then gets an empty list,
    // just for its wait.
    void confirm(std::initializer_list<int> columns, int row = 0) {
        for (const int column : columns) record(7, {column, row}).daubValid = true;
        CardsInPlay::confirm({});
    }
    bool plays(const std::string& id) const { return model<SoundStage>().getSound(id)->isPlaying(); }
};

TEST_F(HiddenItems, TheFifthFindCallsOnceAndTheBingoWaitsForItsReveal) {
    for (const auto& [room, reveal, bingo] : {std::tuple{"christmas", 1.11, "fond_bingo"},
                                              {"orvanta", 1.4, "fond_bingo"},
                                              {"hobbanet", 1.2, "valid_bingo_door"}}) {
        SCOPED_TRACE(room);
        enter(room);
        game->say(ShowUnfrozenCardEvent::TYPE);
        confirm({0, 1, 2, 3});
        // Column 4 has its item in row 0, so this daub in row 1 finds nothing and four finds are
        // not enough to call.
        confirm({4}, 1);
        wait(2);
        EXPECT_THAT(calls, IsEmpty());
        confirm({4});
        EXPECT_THAT(calls, ElementsAre(7));
        answer(7, OK);
        // The bingo is looked for on both sides of its start. In the christmas room it must be
        // hidden 1.01 seconds after the answer and visible at 1.61.
        wait(reveal - 0.1);
        EXPECT_FALSE(sees(bingo));
        wait(0.6);
        EXPECT_TRUE(sees(bingo));
        // Holds only if the cell of card 7 is out of reach while the same cell of card 3 can still
        // be reached.
        EXPECT_FALSE(reaches("card_7/cell_0_2") || !reaches("card_3/cell_0_2"));
        confirm({0}, 1);
        EXPECT_THAT(calls, ElementsAre(7));
    }
}

TEST_F(HiddenItems, RevealsThatOverlapStartOneBingoAndALateAnswerStartsItAtOnce) {
    for (const bool isLate : {false, true}) {
        enter("orvanta");
        hear(OrvantaCardEvent::BEE_FLYING);
        confirm({0, 1, 2, 3});
        confirm({4});
        // Two seconds are enough for the reveals to end, so a late answer has nothing to wait for
        // and the bee must fly within 0.4 seconds. An early answer comes while the reveals still
        // overlap, and the longer wait would show a second start.
        if (isLate) wait(2);
        answer(7, OK);
        wait(isLate ? 0.4 : 4);
        EXPECT_THAT(since(), SizeIs(1));
        wait(1.5);
        EXPECT_EQ(the("bee").x(), 724);
    }
}

TEST_F(HiddenItems, ARefusedCardShowsOnlyTheCrossAndAnUnknownOneNothing) {
    enter("christmas");
    confirm({0, 1, 2, 3, 4});
    // Only cards 7 and 3 are dealt, so neither of these answers belongs to a card and no sign may
    // appear.
    answer(0, OK);
    answer(99, NOK);
    wait(3);
    const std::vector<std::string> signs{"fond_bingo", "bingo_invalid", "bingo_invalid_x"};
    EXPECT_THAT(seen(signs), IsEmpty());
    answer(7, NOK);
    wait(3);
    EXPECT_THAT(seen(signs), ElementsAre("bingo_invalid_x"));
    EXPECT_THAT(calls, ElementsAre(7));
}

TEST_F(HiddenItems, AnItemUnderTheFreeCellIsFoundAndACardWithoutItemsNeverCalls) {
    enter("hobbanet", MIDDLE);
    // The items lie in row 2, where column 2 is the free cell. Four daubs therefore complete the
    // card.
    confirm({0, 1, 3, 4}, 2);
    EXPECT_THAT(calls, ElementsAre(7));
    enter("hobbanet", GAP);
    confirm({0, 1, 2, 3, 4});
    EXPECT_THAT(calls, IsEmpty());
}

TEST_F(HiddenItems, AFoundElfLeavesItsDoorAndDancesAgainWithTheNext) {
    enter("christmas");
    hear(ChristmasCardEvent::ELF_FOUND);
    confirm({1}, 3);
    EXPECT_THAT(since(), IsEmpty());
    confirm({1});
    // Either of the two sounds may be chosen, but exactly one has to play.
    EXPECT_TRUE(plays(SFX_CHRISTMAS_FIND_ELF_1) != plays(SFX_CHRISTMAS_FIND_ELF_2));
    wait(3);
    EXPECT_THAT(seen({"card_7/elf_blue_01", "elf_blue_04", "elf_blue_06", "elf_blue_07",
                      "card_7/cell_1_0/door_calendar"}),
                ElementsAre("elf_blue_07"));
    // The second find brings out the purple elf, and the blue one leaves its resting picture
    // elf_blue_07 to dance along.
    confirm({4});
    wait(1.1);
    EXPECT_THAT(seen({"elf_blue_05", "elf_blue_07", "elf_purple_05", "elf_red_05"}),
                ElementsAre("elf_blue_05", "elf_purple_05"));
}

TEST_F(HiddenItems, ALetterIsHeardAsItIsFoundPopsOutAndDropsIn) {
    enter("orvanta");
    hear(OrvantaCardEvent::LETTER_APPEAR, OrvantaCardEvent::LETTER_APPEAR_AT_BOTTOM);
    confirm({2});
    EXPECT_THAT(since(), ElementsAre("OrvantaEvent.LETTER_APPEAR"));
    wait(1.1);
    EXPECT_THAT(since(), ElementsAre("OrvantaEvent.LETTER_APPEAR", "OrvantaEvent.LETTER_APPEAR_AT_BOTTOM"));
    send(DaubItemConfirmEvent(DaubItemConfirmSD{.success = NOK}));
    EXPECT_TRUE(plays(SFX_ORVANTA_BOTTOM_LETTER) && plays(SFX_ORVANTA_SQUARE_SLIDING));
}

TEST_F(HiddenItems, ABarLightsItsLetterAndTheVaultsBingoIsHeardWhenItOpens) {
    enter("hobbanet");
    hear(HobbanetCardEvent::SAFE_BAR_SLIDING, HobbanetCardEvent::SMALL_WHEEL_TURNING,
         HobbanetCardEvent::LETTER_LIGHT_UP);
    confirm({3});
    wait(2);
    EXPECT_THAT(since(), ElementsAre(EndsWith("SLIDING"), EndsWith("TURNING"), EndsWith("LIGHT_UP")));
    EXPECT_THAT(seen({"light_green", "light_yellow"}), ElementsAre("light_yellow"));

    confirm({0, 1, 2, 4});
    // Lets the reveals finish first, so that the times below count from the answer alone: silence
    // at 1.2 seconds, voice and effect at 1.4.
    wait(2);
    answer(7, OK);
    wait(1.2);
    EXPECT_FALSE(plays(VOICE_BINGO) || plays(SFX_VALID_BINGO));
    wait(0.2);
    EXPECT_TRUE(plays(VOICE_BINGO) && plays(SFX_VALID_BINGO));
}

TEST_F(HiddenItems, TheMetersFillAndEmptyAgainAndAgain) {
    const struct {
        const char* room;
        std::vector<std::string> empty, half, full;
    } meters[] = {
        {"christmas",
         {},
         {"red_ball_B", "purple_ball_B"},
         {"red_ball_B", "purple_ball_B", "blue_ball_B", "star_B", "light_line_1_glow"}},
        {"orvanta", {"card_empty"}, {"card_c", "card_a", "card_empty"}, {"card_c", "card_a", "card_car"}},
        {"hobbanet", {"closed_message"}, {"greenGlow", "closed_message"}, {}},
    };
    // seen() keeps this order, so the expected lists above have to follow it. Names that are in
    // none of those lists, such as "glow" or "reflet", have to be out of sight at each of the
    // three levels.
    const std::vector<std::string> all{"red_ball_B",
                                       "purple_ball_B",
                                       "blue_ball_B",
                                       "star_B",
                                       "light_line_1_glow",
                                       "light_multicolor_B",
                                       "card_c",
                                       "card_a",
                                       "card_car",
                                       "card_empty",
                                       "greenGlow",
                                       "closed_message",
                                       "glow",
                                       "card_glow",
                                       "cercle",
                                       "etoile",
                                       "reflet",
                                       "fullReflet"};
    for (const auto& [room, empty, half, full] : meters) {
        game = &gallery::roundIn(open(PHONE), room);
        // The second pass starts from a meter that has been full and emptied, and would show what
        // the first one left behind.
        for (int round = 0; round < 2; ++round) {
            charge(50, 2);
            EXPECT_EQ(seen(all), half) << room;
            charge(100, 3);
            EXPECT_EQ(seen(all), full) << room;
            charge(0, 3);
            EXPECT_EQ(seen(all), empty) << room;
        }
    }
}

} // namespace

#include "gallery/Round.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/christmas/ChristmasCard.h"
#include "src/gamescene/rooms/common/card/BaseCardContainerSkin.h"
#include "src/gamescene/rooms/hobbanet/HobbanetCard.h"
#include "src/gamescene/rooms/orvanta/OrvantaCard.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/engine/LeaderBoardModel.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/soundsystem/SoundStage.h"
#include "tests/src/app/Screen.h"

#include <set>

using namespace bingo;
using namespace platform;
using namespace AssetEnum;
using namespace testing;
using enum ConfirmTypeEnum;

namespace {

/// A pattern from its 25 cells, row by row.
PatternsPtr pattern(std::string cells) {
    std::erase(cells, ' ');
    std::ranges::reverse(cells);
    return std::make_shared<BingoPatternsVO>("",
                                             std::vector{Pattern(Pattern::Cells(cells, 0, 25, '.', 'x'))});
}
const PatternsPtr TOP = pattern("xxxxx ..... ..... ..... ....."),
                  ZIGZAG = pattern("x.... .x... ...x. x.x.. xx.xx"),
                  BOTTOM = pattern("..... ..... ..... ..... xxxxx"),
                  MIDDLE = pattern("..... ..... xxxxx ..... ....."),
                  GAP = pattern("xxx.x ..... ..... ..... .....");

/// For each card, the rows of its five items.
std::vector<std::string> rowsDealt(const std::vector<PatternsPtr>& patterns, std::size_t cards) {
    std::vector<std::string> all;
    for (const HidingPlaces& places : shufflePatterns(patterns, cards)) {
        all.emplace_back();
        for (const CellPlace place : places) all.back() += std::to_string(place.row);
    }
    return all;
}

TEST(HidingPlaces, AreTheTopmostCellsOfPatternsThatFit) {
    EXPECT_THAT(rowsDealt({ZIGZAG, MIDDLE, GAP, nullptr, TOP}, 4),
                UnorderedElementsAre("01324", "00000", "01324", "00000"));
    EXPECT_THAT(rowsDealt({GAP, MIDDLE}, 2), ElementsAre("22222", "22222"));
    EXPECT_THAT(rowsDealt({GAP}, 2), IsEmpty());
}

TEST(HidingPlaces, DifferFromCardToCardAndFromRoundToRound) {
    std::set<std::vector<std::string>> deals;
    for (int round = 0; round < 200; ++round) deals.insert(rowsDealt({TOP, ZIGZAG, BOTTOM}, 2));
    EXPECT_EQ(deals.size(), 3u * 2);
}

/// A room with one card. Outside of a round, its bingo call is turned back.
struct HiddenItems : Screen {
    static constexpr int ID = 7;

    void enter(const char* room, PatternsPtr hiding = TOP) {
        game = &gallery::roundIn(open(TABLET), room);
        RoomVO changed = *model<RoomInfoModel>().roomVO.get();
        changed.patternsVO = {hiding};
        model<RoomInfoModel>().roomVO = std::make_shared<RoomVO>(changed);
        const auto skin = cardContainerSkin(false);
        model<ISkeleton>().gameSceneContainer->add(skin->view);
        game->beans.addAll({make<CardModel>(), make<LeaderBoardModel>(), make<CardAnimator>(), skin,
                            themeOf(room).getRoomSoundsBeans(game->beans).front(),
                            themeOf(room).getMediatorBeans(game->beans).front()});
        Loop::current().settle();
        model<CardModel>().init({{.id = ID}});
        game->say(BuildCardEvent::TYPE);
        skin->show();
        calls = 0;
        game->beans.events().listen(InvalidStateErrorEvent::TYPE, [this] { ++calls; });
    }
    static void wait(double seconds) { Loop::current().run(seconds); }
    /// Until just after the daubs have landed.
    void confirm(std::initializer_list<int> columns, int row = 0) {
        for (const int column : columns) model<CardModel>().getCell(ID, {column, row})->daubValid = true;
        wait(1.0 / 3);
    }
    void answer(ConfirmTypeEnum success, int id = ID) {
        game->beans.events().dispatch(
            BingoCallConfirmEvent(BingoCallConfirmSD{.success = success, .cardId = id}));
    }
    void charge(int percent, double seconds) {
        model<GamePowerupModel>().powerupBarPercent = percent;
        wait(seconds);
    }
    std::vector<std::string> seen(std::vector<std::string> names) const {
        std::erase_if(names, [this](const auto& name) { return !sees(name); });
        return names;
    }
    bool plays(const std::string& id) const { return model<SoundStage>().getSound(id)->isPlaying(); }

    int calls = 0;
};

TEST_F(HiddenItems, TheFifthFindCallsOnceAndTheBingoWaitsForItsReveal) {
    for (const auto& [room, reveal, bingo] : {std::tuple{"christmas", 1.11, "fond_bingo"},
                                              {"orvanta", 1.4, "fond_bingo"},
                                              {"hobbanet", 1.2, "valid_bingo_door"}}) {
        SCOPED_TRACE(room);
        enter(room);
        confirm({0, 1, 2, 3});
        confirm({4}, 1);
        wait(2);
        EXPECT_EQ(calls, 0);
        confirm({4});
        EXPECT_EQ(calls, 1);
        answer(OK);
        wait(reveal - 0.1);
        EXPECT_FALSE(sees(bingo));
        wait(0.6);
        EXPECT_TRUE(sees(bingo));
        confirm({0}, 1);
        EXPECT_EQ(calls, 1);
    }
}

TEST_F(HiddenItems, RevealsThatOverlapStartOneBingoAndALateAnswerStartsItAtOnce) {
    for (const bool isLate : {false, true}) {
        enter("orvanta");
        hear(OrvantaCardEvent::BEE_FLYING);
        confirm({0, 1, 2, 3});
        confirm({4});
        if (isLate) wait(2);
        answer(OK);
        wait(isLate ? 0.4 : 4);
        EXPECT_THAT(since(), SizeIs(1));
        wait(1.5);
        EXPECT_EQ(the("bee").x(), 724);
    }
}

TEST_F(HiddenItems, ARefusedCardShowsOnlyTheCrossAndAnUnknownOneNothing) {
    enter("christmas");
    confirm({0, 1, 2, 3, 4});
    answer(OK, 0);
    answer(NOK, 99);
    wait(3);
    const std::vector<std::string> signs{"fond_bingo", "bingo_invalid", "bingo_invalid_x"};
    EXPECT_THAT(seen(signs), IsEmpty());
    answer(NOK);
    wait(3);
    EXPECT_THAT(seen(signs), ElementsAre("bingo_invalid_x"));
    EXPECT_EQ(calls, 1);
}

TEST_F(HiddenItems, AnItemUnderTheFreeCellIsFoundAndACardWithoutItemsNeverCalls) {
    enter("hobbanet", MIDDLE);
    confirm({0, 1, 3, 4}, 2);
    EXPECT_EQ(calls, 1);
    enter("hobbanet", GAP);
    confirm({0, 1, 2, 3, 4});
    EXPECT_EQ(calls, 0);
}

TEST_F(HiddenItems, AFoundElfLeavesItsDoorAndDancesAgainWithTheNext) {
    enter("christmas");
    hear(ChristmasCardEvent::ELF_FOUND);
    confirm({1}, 3);
    EXPECT_THAT(since(), IsEmpty());
    confirm({1});
    EXPECT_TRUE(plays(SFX_CHRISTMAS_FIND_ELF_1) != plays(SFX_CHRISTMAS_FIND_ELF_2));
    wait(3);
    EXPECT_THAT(seen({"elf_blue_01", "elf_blue_04", "elf_blue_06", "elf_blue_07", "cell_1_0/door_calendar"}),
                ElementsAre("elf_blue_07"));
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
    game->beans.events().dispatch(DaubItemConfirmEvent(DaubItemConfirmSD{.success = NOK}));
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
    wait(2);
    answer(OK);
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

/*
 * Checks the winning shapes of a card, first through winningShapeOf alone and then through what
 * the player sees. The fixture puts one card both into CardModel and into its own hands, so a test
 * changes the daubs directly and the view reads them from the same object. A server answer is
 * dispatched as an event, the loop is run for some seconds, and pictures are then looked up by
 * path. The popup test works the same way, but on the demo card of the room's introduction.
 */
#include "gallery/Round.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/gamescene/rooms/quazzle/QuazzleCard.h"
#include "src/gamescene/rooms/quazzle/QuazzleEnterRoomPopup.h"
#include "src/gamescene/rooms/quazzle/WinningShapes.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "tests/src/app/Screen.h"

using namespace bingo;
using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Slots = std::vector<int>;

// Gives each cell the number slot + 1, so slot 0 carries 1 and slot 24 carries 25. The free cell,
// slot 12, gets -1 instead of 13. No cell is confirmed yet.
CardPtr emptyCard() {
    const auto card = std::make_shared<CardVO>(CardVO{0, {}});
    for (const CellPlace place : ALL_CELLS)
        card->cells[place.slot()] = std::make_shared<CardItemVO>(
            0, place == FREE_CELL ? -1 : place.slot() + 1, PositionSD{place.column, place.row}, nullptr);
    return card;
}

// Sets the flag on the shared items and dispatches nothing, so the view has to find the change by
// itself or at the next answer.
void confirm(CardVO& card, const Slots& slots) {
    for (const int slot : slots) card.cells[slot]->daubValid = true;
}

// Slot 12 needs no confirmation: 2, 7, 17 and 22 are enough for 2, 7, 12, 17, 22, while four of a
// line without the free cell win nothing. Where several shapes are covered, the later one in the
// table wins. With 0, 20, 4, 9, 14, 19, 24 both the corners and a line are complete, and the line
// is returned.
TEST(WinningShape, IsTheLastOfTheTableThatIsCovered) {
    const struct {
        Slots confirmed, winner;
    } cases[] = {
        {{0, 5, 10, 15}, {}},
        {{24, 20, 4, 0}, {0, 4, 20, 24}},
        {{2, 7, 17, 22}, {2, 7, 12, 17, 22}},
        {{0, 20, 4, 9, 14, 19, 24}, {4, 9, 14, 19, 24}},
        {{0, 1, 2, 3, 4, 5, 10, 15, 20}, {0, 1, 2, 3, 4}},
        {{0, 6, 18, 20, 21, 22, 23, 24}, {0, 6, 12, 18, 24}},
        {{0, 6, 18, 24, 4, 8, 16, 20}, {4, 8, 12, 16, 20}},
    };
    for (const auto& [confirmed, winner] : cases) {
        const CardPtr card = emptyCard();
        confirm(*card, confirmed);
        Slots found;
        // The slots come in the order of the shape, not of confirmation: 24, 20, 4, 0 is found as
        // 0, 4, 20, 24.
        for (const CellPlace place : winningShapeOf(*card)) found.push_back(place.slot());
        EXPECT_EQ(found, winner);
    }
}

struct Quazzle : Screen {
    void SetUp() override {
        game = &gallery::roundIn(open(TABLET), "quazzle");
        // The card has to be in the model before BuildCardEvent is said, since the mediator builds
        // its view from there.
        game->need<CardModel>().cards.add(card);
        const auto skin = cardContainerSkin(false);
        model<Skeleton>().gameSceneContainer->add(skin->view);
        game->beans.addAll({make<CardAnimator>(), skin, make<QuazzleCardContainerMediator>()});
        game->say(BuildCardEvent::TYPE);
        game->say(EnterGameEvent::TYPE);
        hear(SessionMEvent::LOG_ACTION);
    }
    static void wait(double seconds) { Loop::current().run(seconds); }
    void answer(ConfirmTypeEnum success, int cardId = 0) {
        game->beans.events().dispatch(BingoCallConfirmEvent(success, cardId));
    }
    /// Where, of 25, that picture is seen.
    Slots showing(std::string_view picture) const {
        Slots slots;
        // The slot is counted for unseen marks too, so the result holds positions and not just a
        // number of hits.
        for (int slot = 0; const char mark : marks(picture)) {
            if (mark == 'x') slots.push_back(slot);
            ++slot;
        }
        return slots;
    }

    // A number that has faded to opacity 0 counts as gone even while it is still a child of the
    // cell.
    bool showsANumber(std::string_view cell) const {
        return std::ranges::any_of(the<Container>(cell).children(), [](const auto& child) {
            return dynamic_cast<DigitsDisplay*>(child.get()) && child->visible() && child->alpha() > 0;
        });
    }

    // GoogleTest makes a new fixture for each test, so daubs confirmed in one don't reach the
    // next.
    const CardPtr card = emptyCard();
};

TEST_F(Quazzle, AStampTakesThePlaceOfAConfirmedNumberAndOfAFriendsMark) {
    EXPECT_TRUE(sees("cell_2_2/daub_quazzle"));
    tap("cell_0_0");
    EXPECT_TRUE(sees("cell_0_0/daub") && showsANumber("cell_0_0"));
    EXPECT_FALSE(sees("cell_0_0/daub_quazzle"));

    confirm(*card, {0, 1});
    // Slot 1 is both confirmed and marked by a friend. The friend's mark is still there after 0.7
    // s and has given way to the stamp after 1.3 s.
    card->cells[1]->specialSquare =
        std::make_shared<SpecialSquareVO>(SpecialSquareVO{"friends_daub", nullptr});
    wait(0.7);
    EXPECT_TRUE(sees("cell_0_1/daub_kuvo"));
    wait(0.6);
    EXPECT_FALSE(sees("cell_0_0/daub") || showsANumber("cell_0_0"));
    EXPECT_FALSE(sees("cell_0_1/daub_kuvo"));
    EXPECT_TRUE(sees("cell_0_0/daub_quazzle") && sees("cell_0_1/daub_quazzle"));
}

TEST_F(Quazzle, TheShapeLightsUpCellByCellBeforeTheColourAndTheLetters) {
    // With the free cell these four make a diagonal. Its glows have not begun at 0.95 s, three are
    // lit at 1.25 s and five at 2.1 s, when the colour has reached the 25 cells but the letters
    // have not begun.
    confirm(*card, {4, 8, 16, 20});
    answer(ConfirmTypeEnum::OK);
    wait(0.95);
    EXPECT_THAT(showing("caseGlow"), IsEmpty());
    wait(0.3);
    EXPECT_THAT(showing("caseGlow"), ElementsAre(4, 8, 12));
    EXPECT_FALSE(sees("bingo_valid"));
    wait(0.85);
    EXPECT_THAT(showing("caseGlow"), ElementsAre(4, 8, 12, 16, 20));
    EXPECT_EQ(showing("bingo_valid").size(), 25);
    EXPECT_FALSE(sees("bingo_b"));
    EXPECT_TRUE(soonSees("bingo_ex"));
    EXPECT_THAT(since(), IsEmpty()) << "the rewards portal isn't told";
}

TEST_F(Quazzle, ABingoWithoutAShapeIsShownAtOnceAndAnUnknownCardsNotAtAll) {
    // The card in play has id 0. The unknown id goes first, because after the valid answer a
    // picture could no longer be blamed on it.
    answer(ConfirmTypeEnum::OK, 7);
    EXPECT_FALSE(soonSees("bingo_valid"));
    answer(ConfirmTypeEnum::OK);
    wait(1.5);
    EXPECT_TRUE(sees("bingo_ex"));
    EXPECT_THAT(showing("caseGlow"), IsEmpty());
}

TEST_F(Quazzle, ARefusedCallLightsNothing) {
    // A full line is confirmed, so the missing glow is due to the refusal and not to a missing
    // shape.
    confirm(*card, {0, 1, 2, 3, 4});
    answer(ConfirmTypeEnum::NOK);
    wait(2);
    EXPECT_TRUE(sees("bingo_invalid_x"));
    EXPECT_THAT(showing("caseGlow"), IsEmpty());
}

TEST_F(Quazzle, ThePopupGoesThroughRowsColumnsCornersAndDiagonalsAndBeginsAgain) {
    game->open(popupPlugin);
    game->beans.addAll({make<QuazzleEnterRoomPopupSkin>(), make<EnterRoomPopupMediator>()});
    game->beans.events().dispatch(EnterRoomEvent());
    const auto after = [this](int shapes) {
        wait(0.7 * shapes);
        return showing("enterRoomPopup/daub_quazzle"); // row by row
    };
    // Puts the looks 0.3 s into a step of 0.7 s, away from the moment at which the shape changes.
    wait(0.3);
    EXPECT_THAT(after(0), ElementsAre(0, 1, 2, 3, 4, 12));
    EXPECT_THAT(after(5), ElementsAre(0, 5, 10, 12, 15, 20));
    EXPECT_THAT(after(5), ElementsAre(0, 4, 12, 20, 24));
    // Two steps on from the corners is the second diagonal, the last of 5 + 5 + 1 + 2 = 13 shapes,
    // so one more step is the first row again. Slot 12 is in each result because the free cell
    // stays stamped.
    EXPECT_THAT(after(2), ElementsAre(4, 8, 12, 16, 20));
    EXPECT_THAT(after(1), ElementsAre(0, 1, 2, 3, 4, 12));
    EXPECT_FALSE(showsANumber("demo_0_0"));
    // Column 0, row 4 lies outside the first row, so its number is not covered by a stamp.
    EXPECT_TRUE(showsANumber("demo_0_4"));
}

} // namespace

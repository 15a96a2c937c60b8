/*
 * Plays bingo cards on an offscreen stage and checks what they show and say. Board builds the
 * application, the room and the card skin, and collects the names of six view events as text. A
 * test deals cards, taps cells or changes their records, lets the loop run for a stated time, and
 * then compares the heard events and the seen pictures with expected strings. Animations move
 * while the loop runs, so the seconds between steps are part of what is checked. The last test
 * needs no stage and runs the pattern validator on a hand-made card.
 */
#include "gallery/Cards.h"
#include "platform/app/Application.h"
#include "platform/app/Survey.h"
#include "platform/core/Mistakes.h"
#include "src/gamescene/rooms/common/card/CardContainerViewEvent.h"
#include "src/gamescene/rooms/common/utils/AutoBingoValidator.h"

#include <gtest/gtest.h>

using namespace bingo;
using namespace platform;

namespace {

/// The card board on a screen, with what it says.
struct Board {
    // The two screens differ in density as well as height: 720 at 320 dpi for a phone, 800 at 160
    // dpi for a tablet. The listeners use skin, which is ready by then because members are built
    // before the constructor's body runs.
    explicit Board(bool isPhone = false)
        : application({.height = isPhone ? 720 : 800, .dpi = isPhone ? 320.0 : 160.0, .offscreen = true}) {
        using View = CardContainerViewEvent;
        // Events are noted in the order they arrive, each name followed by a space. That is why
        // expected strings end in a space and why silence is the empty string.
        for (const EventKind& kind :
             std::initializer_list<EventKind>{View::CELL_DAUB, View::CELL_UNDAUB, View::CELL_DAUB_VALIDATED,
                                              View::CALL_BINGO, View::ARROW_CLICKED, View::START_SHOW_CARD})
            skin.on(skin.view->events(), EventType<Event>(kind.text()),
                    [this](const Event& event) { said_.append(event.type()).append(" "); });
    }
    // A test that uses Board also fails if anything was recorded as a mistake by the time it ends.
    ~Board() { EXPECT_EQ(mistakes(), std::vector<std::string>{}); }

    /// What it has said since the last time, after some more seconds.
    std::string said(double seconds = 0) {
        // The loop runs before the text is taken, so events from these seconds belong to this
        // answer. The exchange leaves an empty string for the next call.
        run(seconds);
        return std::exchange(said_, {});
    }
    void run(double seconds) { Loop::current().run(seconds); }

    void tap(const DisplayObject& object) { stroke(object.bounds().center(), 0); }
    void stroke(Point from, double down) {
        // The finger comes down 0.1 seconds before now by its time stamp, though the loop doesn't
        // run in between. A stroke of 200 therefore counts as 200 in a tenth of a second, and a
        // tap sends no move at all.
        const double now = Loop::current().now();
        application.touches().down(1, from, now - 0.1);
        if (down != 0) application.touches().move(1, {from.x, from.y + down}, now);
        application.touches().up(1, {from.x, from.y + down}, now);
    }

    BaseCardCell& cell(int slot, int card = 0) const { return skin.card(card)->cell(slot); }
    DisplayObject& part(std::string_view name) const { return *skin.view->find(name); }
    /// The pictures that are seen in something, from the bottom up.
    std::string seenIn(const DisplayObject& holder) {
        // Order matters to the callers: "daub coin " means that the coin lies over the daub.
        // Objects that aren't images, such as text fields, are left out, so a cell with a bare
        // number gives the empty string.
        std::string names;
        for (const Found& found : survey(application.stage()))
            if (found.seen && found.object->isIn(holder) && dynamic_cast<Image*>(found.object))
                names.append(found.object->name()).append(" ");
        return names;
    }
    // Hidden objects of that name don't count. The name may be a path such as
    // "card_1/bingo_valid", which limits the count to one card.
    int count(const std::string& name) {
        const auto all = named(survey(application.stage()), name);
        return static_cast<int>(std::ranges::count(all, true, &Found::seen));
    }

    // The order of these three members matters: cards needs the application's stage, and skin
    // refers into cards.
    Application application;
    gallery::Cards cards{gallery::Game::inRoom(application.stage(), "classic_bingo")};
    BaseCardContainerSkin& skin = *cards.skin;

private:
    std::string said_;
};

TEST(Cell, ShowsADaubAtOnceAndValidatesItWhenItIsShownAndConfirmed) {
    Board board;
    board.cards.deal(1);

    // Confirmed while the daub still lands. Further taps do nothing.
    board.tap(board.cell(0));
    // The tap is 0.1 seconds old when the record is confirmed. At 0.2 seconds just the daub has
    // been said, and the validation follows by 0.4, so it waits for the landing.
    board.run(0.1);
    board.tap(board.cell(0));
    board.cards.record(0, 0).daubValid = true;
    EXPECT_EQ(board.said(0.1), "CELL_DAUB ");
    EXPECT_EQ(board.said(0.2), "CELL_DAUB_VALIDATED ");
    board.tap(board.cell(0));
    // Once validated, a cell ignores both a tap and a withdrawn confirmation.
    board.cards.record(0, 0).daubValid = false;
    EXPECT_EQ(board.said(1), "");
    EXPECT_EQ(board.seenIn(board.cell(0)), "daub ");

    // Confirmed later.
    board.tap(board.cell(1));
    EXPECT_EQ(board.said(1), "CELL_DAUB ");
    // This daub landed long ago, so the validation is said without any time passing.
    board.cards.record(0, 1).daubValid = true;
    EXPECT_EQ(board.said(), "CELL_DAUB_VALIDATED ");

    // Taken back, and confirmed all the same.
    board.tap(board.cell(2));
    // After 0.4 seconds the first daub has landed, so the second tap counts as taking it back. At
    // 0.1 seconds, as with slot 0 above, it would have been ignored.
    board.run(0.4);
    board.tap(board.cell(2));
    EXPECT_EQ(board.said(0.4), "CELL_DAUB CELL_UNDAUB ");
    EXPECT_EQ(board.seenIn(board.cell(2)), "");
    EXPECT_EQ(board.count("cell_0_2/15"), 1); // the dark number alone
    // The cell has no daub now, so one has to land again first. That is why nothing is said for
    // 0.2 seconds and the validation comes within the next 0.2.
    board.cards.record(0, 2).daubValid = true;
    EXPECT_EQ(board.said(0.2), "");
    EXPECT_EQ(board.said(0.2), "CELL_DAUB_VALIDATED ");
    EXPECT_EQ(board.seenIn(board.cell(2)), "daub ");

    // Slot 12 is the middle of the 25. Neither a tap nor a confirmation makes it say anything, and
    // it keeps its own picture.
    board.tap(board.cell(12));
    board.cards.record(0, 12).daubValid = true;
    EXPECT_EQ(board.said(1), "");
    EXPECT_EQ(board.seenIn(board.cell(12)), "daub_kuvo ");
}

// The table gives three moments for each square: after the reveal, 0.7 seconds after the
// confirmation while the reward is being collected, and one second later. Cash and energy keep
// their blank icon under the daub, while coins, locks and keys leave the daub alone.
TEST(Cell, RevealsItsRewardInTurnAndCollectsCoinsLocksAndKeys) {
    const struct {
        int slot;
        const char* square;
        std::string revealed, collected, left;
    } cases[] = {
        {1, "coins", "blank_coin ", "daub coin ", "daub "},
        {3, "chest_square", "lock_blank ", "daub lock ", "daub "},
        {5, "keys", "blank_key ", "daub key ", "daub "},
        {7, "cash", "icon_cash_blank ", "icon_cash_blank daub ", "icon_cash_blank daub "},
        {9, "instant_bingo", "", "daub ", "daub "},
        {11, "energy", "icon_ticket_blank ", "icon_ticket_blank daub ", "icon_ticket_blank daub "},
    };
    Board board;
    std::map<int, std::string> squares;
    for (const auto& each : cases) squares[each.slot] = each.square;
    board.cards.deal(2, squares);
    // This cell is confirmed before its card is shown, so its validation is said during the show,
    // without a tap.
    board.cards.record(1, 1).daubValid = true;
    board.skin.showCards();
    EXPECT_EQ(board.said(0.8), "START_SHOW_CARD CELL_DAUB_VALIDATED ");
    // At 0.8 seconds the lock of slot 3 is there and the key of slot 5 isn't, which is how the
    // test sees that rewards appear in turn.
    EXPECT_EQ(board.count("lock_blank"), 1);
    EXPECT_EQ(board.count("blank_key"), 0);
    // The second card starts its show later than the first, so its event falls into these four
    // seconds.
    EXPECT_EQ(board.said(4), "START_SHOW_CARD ");
    EXPECT_EQ(board.seenIn(board.cell(1, 1)), "daub ");

    for (const auto& each : cases) {
        const BaseCardCell& cell = board.cell(each.slot);
        EXPECT_EQ(board.seenIn(cell), each.revealed);
        board.cards.record(0, each.slot).daubValid = true;
        board.run(0.7);
        EXPECT_EQ(board.seenIn(cell), each.collected);
        board.run(1);
        EXPECT_EQ(board.seenIn(cell), each.left);
    }
}

TEST(Cell, KeepsWhatAPowerUpLeaves) {
    struct Bare final : RegularCardCell {
        // Just the cells in column 0 keep a free daub, which lets one card show both outcomes:
        // slot 0 is left with its picture and slot 5 with nothing.
        bool keepsFreeDaub() const override { return cellData().gridPos.x == 0; }
    };
    struct BareCard final : BaseCard {
        // The cell class has to be in place by the time the base class initializes.
        void initialize() override { setCellClass<Bare>(), BaseCard::initialize(); }
    };
    Board board;
    // This must come before the deal, so that the dealt card is a BareCard.
    board.skin.setCardClass<BareCard>();
    board.cards.deal(1);
    const std::tuple<int, const char*, const char*> cases[] = {
        {0, "friends_daub", "daub_kuvo "},
        {5, "double_friends_daub", ""},
        {6, "coins_square", "blank_coin "},
        {7, "chest_square", "lock_blank "},
        {8, "instant_bingo_square", "instant_bingo "},
        {9, "instant_bingo_square", "instant_bingo "},
    };
    for (const auto& [slot, square, left] : cases) {
        board.cards.put(0, slot, square);
        board.run(2);
        EXPECT_EQ(board.seenIn(board.cell(slot)), left) << square;
    }
    // The flower goes on turning and changing colour after it has landed. Two looks half a second
    // apart must differ in both.
    const DisplayObject& flower = *board.cell(8).find("instant_bingo");
    const std::pair before{flower.rotation(), flower.tint()};
    board.run(0.5);
    EXPECT_NE(flower.rotation(), before.first);
    EXPECT_NE(flower.tint(), before.second);

    // Daubed before the coin has landed, and replaced by new cards while a lock lands.
    board.cards.put(0, 10, "coins_square");
    board.cards.record(0, 10).daubValid = true;
    board.run(2);
    EXPECT_EQ(board.seenIn(board.cell(10)), "daub ");
    board.cards.put(0, 11, "chest_square");
    // Half a second is too short for the lock to finish landing. The new deal then takes its cell
    // away, and nothing of it may turn up later.
    board.run(0.5);
    board.cards.deal(1);
    board.run(2);
    EXPECT_EQ(board.count("lock_blank"), 0);
}

// Finished animations are kept for another use, but one that is still playing is never taken over.
// The test tells them apart by the address of the picture.
TEST(CardAnimator, PlaysAnAnimationAgainFromItsStartOrMakesAnother) {
    Board board;
    board.cards.deal(1);
    CardAnimator animator;
    // Without a texture atlas there is nothing to draw, and the animator throws.
    EXPECT_THROW(animator.collectCash(board.cell(0)), std::logic_error);
    animator.textureAtlas = board.skin.textureAtlas;
    for (const auto& [collect, icon] : {std::pair{&CardAnimator::collectCoin, "coin"},
                                        {&CardAnimator::collectCash, "icon_cash"},
                                        {&CardAnimator::collectEnergy, "icon_ticket"}}) {
        // Plays on a cell for 0.1 seconds, then returns the picture with its place and height
        // within that cell. Measuring against the cell makes different slots comparable, and
        // rounding absorbs small differences in time.
        const auto playOn = [&](int slot) {
            (animator.*collect)(board.cell(slot));
            board.run(0.1);
            const DisplayObject* picture = board.cell(slot).find(icon);
            const Rect place = picture->bounds(&board.cell(slot));
            return std::tuple{picture, std::round(place.y), std::round(place.height)};
        };
        const auto first = playOn(0);
        // The animation on slot 0 is only 0.1 seconds old here, so slot 1 must get another
        // picture.
        EXPECT_NE(std::get<0>(playOn(1)), std::get<0>(first));
        board.run(1);
        EXPECT_EQ(board.seenIn(board.cell(0)), "");
        // Both have ended by now. The same picture at the same place and height means that it was
        // used again and began from its start.
        EXPECT_EQ(playOn(2), first) << icon;
        board.run(1);
    }
}

TEST(Card, CallsBingoOnceAndShowsTheAnswer) {
    Board board;
    board.cards.deal(2);
    const DisplayObject& button = *board.skin.card(1)->find("bingoBtn_on");
    // Frozen cards ignore the bingo button as well as the cells, and the button is darkened to
    // show it.
    board.skin.freezeCards();
    board.tap(button);
    board.tap(board.cell(0));
    EXPECT_EQ(board.said(), "");
    EXPECT_EQ(button.tint(), 0x666666u);
    board.skin.unfreezeCards();
    EXPECT_EQ(button.tint(), 0xFFFFFFu);
    board.tap(button);
    // The second tap on the button and the daub on the same card stay silent: a card that has
    // called waits for its answer.
    board.tap(button);
    board.tap(board.cell(0, 1));
    EXPECT_EQ(board.said(), "CALL_BINGO ");

    // Two cards are dealt, so there is no card 7, and the call must have no effect.
    board.skin.showValidBingoCalled(7);
    board.skin.showValidBingoCalled(1);
    board.skin.showInvalidBingoCalled(0);
    board.run(0.25);
    EXPECT_EQ(board.count("card_1/bingo_valid"), 5);
    EXPECT_EQ(board.count("bingo_b"), 0);
    board.run(1);
    // 50 is 25 tiles on each of the two cards. A quarter of a second after the answer just 5 stood
    // on card 1, so the tiles come in gradually.
    EXPECT_EQ(board.count("card_1/bingo_valid") + board.count("card_0/bingo_invalid"), 50);
    EXPECT_EQ(board.part("bingo_ex").x(), 892);
    EXPECT_NEAR(board.part("bingo_invalid_x").bounds(board.skin.card(0)).width, 752, 0.01);
    // An invalid call closes card 0 too: its cells no longer take daubs.
    board.tap(board.cell(0));
    EXPECT_EQ(board.said(), "");
}

TEST(Board, FloatsOneLabelAndBurstsForADoubling) {
    Board board;
    board.cards.deal(2);
    board.skin.createXPAnim(120);
    board.skin.displayRewardXP(0, {0, 0});
    board.run(0.2);
    // There is no card 9, so this changes nothing. The next call moves the label from card 0 to
    // card 1, though it is still floating.
    board.skin.displayRewardXP(9, {0, 0});
    board.skin.displayRewardXP(1, {1, 2});
    const DisplayObject& label = board.part("xp+120");
    EXPECT_EQ(board.seenIn(label), "xp_plus xp_1 xp_2 xp_0 xp_xp ");
    EXPECT_EQ(label.parent(), board.skin.card(1));
    board.run(1.1);
    // The label ends at y 524 - 170 = 354, wholly faded. It stays on the card, so its place can
    // still be read.
    EXPECT_EQ((Point{label.x(), label.y()}), (Point{240, 524 - 170}));
    EXPECT_EQ(label.alpha(), 0);

    // The size of the view is noted before the effects start, to prove at the end that they have
    // removed their parts.
    const std::size_t parts = board.skin.view->size();
    board.skin.showDoubleCoinsAnimation();
    board.skin.showDoubleXPAnimation();
    board.run(0.6);
    EXPECT_EQ(board.count("label_coins") + board.count("effect_star"), 2);
    // A cell can still be daubed while the effects play over the board.
    board.tap(board.cell(24));
    EXPECT_EQ(board.said(0.8), "CELL_DAUB ");
    EXPECT_EQ(board.skin.view->size(), parts);
}

// Checks the last card of each deal in the view's own units. One card is 1056 wide, two are 792
// each, and from three on each is 528. With three, the last one opens the second row at x 264, and
// with four it stands beside that at 264 + 528 = 792.
TEST(Board, ShowsAllCardsOnATablet) {
    const struct {
        int cards;
        Rect last;
    } cases[] = {{1, {264, 0, 1056, 1232}}, {2, {792, 154, 792, 924}}, {3, {264, 616, 528, 616}},
                 {4, {792, 616, 528, 616}}, {5, {528, 616, 528, 616}}, {6, {1056, 616, 528, 616}}};
    Board board;
    for (const auto& [cards, last] : cases) {
        board.cards.deal(cards);
        const Rect place = board.skin.cards().back()->bounds(board.skin.view.get());
        for (const auto side : {&Rect::x, &Rect::y, &Rect::width, &Rect::height})
            EXPECT_NEAR(place.*side, last.*side, 0.01) << cards;
        EXPECT_EQ(board.count("card"), cards);
    }
}

TEST(Board, HasTwoPagesOnAPhoneAndHintsAtTheHiddenOne) {
    Board board(true);
    // Gives 1 for the first page, 2 for the second, 3 if both can be seen and 0 for neither.
    const auto shown = [&] {
        board.run(0.4);
        return board.count("card_0/card") + 2 * board.count("card_2/card");
    };
    // Hints at the number in a card's first cell and tells whether the arrow glows 0.3 seconds
    // later.
    const auto hints = [&](int card) {
        board.skin.showHint(board.cards.record(card, 0).number);
        board.run(0.3);
        return board.count("scroll_button_glow") == 1;
    };
    const Point middle = board.skin.view->toStage({400, 500});

    // Two cards fit on one page, so there is no arrow and a stroke says nothing.
    board.cards.deal(2);
    board.stroke(middle, -200);
    EXPECT_EQ(board.count("scroll_button"), 0);
    EXPECT_EQ(board.said(), "");

    board.cards.deal(3);
    board.skin.freezeCards();
    // Card 2 is on the hidden page, yet the arrow stays dark because the cards are frozen. Strokes
    // still turn the page.
    EXPECT_FALSE(hints(2));
    board.stroke(middle, -200);
    EXPECT_EQ(shown(), 2);
    board.stroke(middle, -200);
    EXPECT_EQ(shown(), 2);
    board.skin.unfreezeCards();
    EXPECT_TRUE(hints(0));
    board.stroke(middle, 200);
    EXPECT_EQ(shown(), 1);
    // No ball is numbered 76, so no card can have it. The glow from the hint at card 0 must also
    // have gone with the turn of the page.
    board.skin.showHint(76);
    EXPECT_EQ(board.count("scroll_button_glow"), 0);
    EXPECT_TRUE(hints(2));
    board.tap(board.part("scroll_button"));
    EXPECT_EQ(shown(), 2);
    EXPECT_EQ(board.part("scroll_button").rotation(), 180);
    EXPECT_EQ(board.count("scroll_button_glow"), 0);
    // Three strokes and one tap make four events. The second stroke up is among them, though there
    // was no further page.
    EXPECT_EQ(board.said(), "ARROW_CLICKED ARROW_CLICKED ARROW_CLICKED ARROW_CLICKED ");

    // A new deal goes back to the first page, though the second was open.
    board.cards.deal(4);
    EXPECT_EQ(shown(), 1);
    board.skin.hideCards();
    EXPECT_EQ(board.seenIn(*board.skin.view), "");
}

// Covers cells step by step and reads back the ids of the covered sets. They come in the order
// given to the validator, not the order in which the catalogue was filled.
TEST(AutoBingoValidator, GivesTheCoveredPatternsInTheRoomsOrder) {
    BingoPatternModel catalogue;
    const auto add = [&](const char* id, std::initializer_list<unsigned long> rowByRow) {
        BingoPatternsVO set{id, {}};
        for (const auto cells : rowByRow) set.patterns.emplace_back(Pattern::Cells(cells));
        catalogue.addPatterns(set);
    };
    add("middle_column", {0b00100'00100'00100'00100'00100});
    add("middle_row", {0b00000'00000'11111'00000'00000});
    // This set has two patterns. Slots 10 and 11 cover the second one but not the first, and the
    // set isn't reported below, so one covered pattern doesn't suffice.
    add("pair", {0b00011, 0b00100'00100});
    add("top", {0b00100});
    // An id that the catalogue doesn't have is passed over.
    const AutoBingoValidator validator({"top", "unknown", "pair", "middle_row", "middle_column"}, catalogue);

    CardVO card{0, {}};
    // Slot 12 gets the number -1, which makes it the free cell. It counts as covered without being
    // confirmed.
    for (int slot = 0; CardItemPtr & cell : card.cells)
        cell = std::make_shared<CardItemVO>(0, slot++ == 12 ? -1 : 1, PositionSD{});
    // Confirmations add up from call to call, since they stay on the card.
    const auto coveredAfter = [&](std::initializer_list<std::size_t> slots) {
        for (const auto slot : slots) card.cells[slot]->daubValid = true;
        std::string ids;
        for (const PatternsPtr& set : validator.getValidPatterns(card)) ids += set->id + " ";
        return ids;
    };
    EXPECT_EQ(coveredAfter({11, 13, 14}), "");
    // Slots run down the columns, so 10 to 14 are the middle one. Slot 10 was the last missing: it
    // completes the column and is also the single cell of "top".
    EXPECT_EQ(coveredAfter({10}), "top middle_column ");
}

} // namespace

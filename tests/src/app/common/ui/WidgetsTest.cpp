/*
 * Checks the small widgets one at a time, on plain coloured textures whose sizes make the expected
 * numbers easy to work out. Where time matters, a Loop is run by hand for an exact span; where
 * fingers matter, Touches feeds a Stage. The Entry fixture at the end opens the text input and
 * types into it, since both of its tests begin from there.
 */
#include "platform/display/Stage.h"
#include "platform/touch/Touches.h"
#include "src/app/common/ui/BingoPatternViewer.h"
#include "src/app/common/ui/CountDownDisplay.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Scroller.h"
#include "src/app/common/ui/SpriteUtils.h"
#include "src/app/common/ui/TextInputOverlay.h"

#include <gtest/gtest.h>

using namespace bingo;
using namespace platform;

namespace {

/// Digits 10 wide and 20 high; a 1 is 5 wide.
Digits tenDigits() {
    Digits all;
    for (std::size_t i = 0; i < all.size(); ++i) all[i] = Texture::ofColor(i == 1 ? 5 : 10, 20, 0xFFFFFF);
    return all;
}

// The position is the left edge, the right edge or the middle, depending on the alignment. A
// height of 40 doubles the digits: 211 is 20 + 10 + 10 = 40 wide, and 7 filled up to three digits
// is 60 wide, so aligned right at 100 it starts at 40.
TEST(DigitsDisplay, StandsBesideItsPosition) {
    const struct {
        HAlign align;
        int value;
        bool fill;
        Rect covers;
    } rows[] = {
        {HAlign::Left, 0, false, {100, 50, 20, 40}},   {HAlign::Left, 211, false, {100, 50, 40, 40}},
        {HAlign::Right, 7, false, {80, 50, 20, 40}},   {HAlign::Right, 7, true, {40, 50, 60, 40}},
        {HAlign::Center, 42, false, {80, 50, 40, 40}},
    };
    for (const auto& row : rows) {
        const auto number = make<DigitsDisplay>(tenDigits(), 3, row.align, row.value);
        number->setFillDigits(row.fill);
        number->setHeight(40);
        number->setPosition(100, 50);
        Stage stage(200, 200);
        stage.add(number);
        EXPECT_EQ(number->bounds(), row.covers) << row.value;
        EXPECT_NE(stage.hit(row.covers.center()), number.get()) << "a price leaves its button alive";
    }
}

TEST(DigitsDisplay, DrawsLongNumbersSmallerInsteadOfCuttingThem) {
    // There is room for two digits of full width, 20. 125 would need 5 + 10 + 10 = 25 and is
    // squeezed to 20, while its height stays.
    const auto number = make<DigitsDisplay>(tenDigits(), 2, HAlign::Left, 125);
    EXPECT_EQ(number->name(), "125");
    EXPECT_EQ(number->width(), 20);
    EXPECT_EQ(number->height(), 20);
    number->setValue(123456789012);
    EXPECT_EQ(number->width(), 20);
    // Three narrow figures need 15 and fit, so the limit is one of width, not of the number of
    // digits.
    number->setValue(111);
    EXPECT_EQ(number->width(), 15);
    number->setValue(25);
    // With the gap the number needs 10 + 4 + 10 = 24, so spacing counts towards the limit too.
    number->setLetterSpacing(4);
    EXPECT_EQ(number->width(), 20);
    // Setting the width scales the height along with it: twice 20 gives 40 for both.
    number->setWidth(40);
    EXPECT_EQ(number->height(), 40);
}

TEST(CountDownDisplay, WarnsInTheLastHour) {
    const auto left = make<CountDownDisplay>(30, "", 20);
    // Joins the texts of all children in order. The cast to a reference throws if a child is not a
    // TextField.
    const auto text = [&](int seconds) {
        left->setTime(seconds);
        std::string all;
        for (const auto& field : left->children()) all += dynamic_cast<TextField&>(*field).text();
        return all + (left->tint() == 0xFF0000 ? " red" : "");
    };
    const double width = left->width();
    EXPECT_EQ(text(3600), "01:00:00");
    EXPECT_EQ(text(3599), "00:59:59 red");
    // 12 * 3600 + 34 * 60 + 56 = 45296.
    EXPECT_EQ(text(45296), "12:34:56");
    // The width does not depend on the figures shown, so the display doesn't jitter as it counts.
    EXPECT_EQ(left->width(), width);
    EXPECT_EQ(text(360000), "100:00:00");
    // Time that has run out, even below zero, stays at zero and red.
    for (const int none : {0, -5}) EXPECT_EQ(text(none), "00:00:00 red");
}

TextureAtlas patternArt() {
    return {Texture::ofColor(120, 104, 0), R"(<TextureAtlas>
        <SubTexture name="pattern_grid" x="0" y="0" width="104" height="104"/>
        <SubTexture name="pattern_cell" x="104" y="0" width="16" height="16"/></TextureAtlas>)"};
}

TEST(BingoPatternViewer, ShowsOnePatternAfterTheOther) {
    Loop loop;
    const auto viewer = make<BingoPatternViewer>(patternArt(), BingoPatternViewer::Look{.seconds = 0.6});
    // Child 0 is the grid and the 25 cells follow. In the art the first cell starts at 4 and the
    // last at 4 + 4 * 20 = 84 of 104, and these shares are stretched over the grid's size on the
    // screen.
    EXPECT_NEAR(viewer->children()[1]->x(), 40 + 4 / 104.0 * 283, 1e-9);
    EXPECT_NEAR(viewer->children()[25]->y(), 39 + 84 / 104.0 * 284, 1e-9);
    // Packs the visible cells into a number, cell i as bit i, so it can be compared with the
    // pattern itself: 9 means cells 0 and 3.
    const auto shown = [&] {
        Pattern::Cells cells;
        for (std::size_t i = 0; i < 25; ++i) cells[i] = viewer->children()[i + 1]->visible();
        return cells.to_ulong();
    };
    viewer->setActiveBingoPatterns({1, 2, 4});
    EXPECT_EQ(shown(), 1);
    // After the third pattern the first one comes round again.
    for (const unsigned long next : {2, 4, 1, 2}) {
        loop.run(0.6);
        EXPECT_EQ(shown(), next);
    }
    viewer->setActiveBingoPatterns({9});
    EXPECT_EQ(shown(), 9);
    viewer->setActiveBingoPatterns({});
    // An empty list hides the cells, and no timer left from before may bring one back.
    loop.run(1);
    EXPECT_EQ(shown(), 0);
}

TEST(PopupBackground, LetsTouchesThroughAndShowsOneColumnOfItsPicture) {
    const auto frame = make<PopupBackground>(1800, 1040, Texture::ofColor(40, 60, 0),
                                             Texture::ofColor(60, 60, 0), Texture::ofColor(9, 9, 0));
    EXPECT_EQ(frame->naturalBounds(), (Rect{0, 0, 1800, 1040}));
    EXPECT_FALSE(frame->hitFromOutside({900, 500}));
    const auto& fill = dynamic_cast<const Image&>(*frame->children()[0]);
    // The fill keeps 20 from each edge: 1800 - 40 = 1760 and 1040 - 40 = 1000.
    EXPECT_EQ(fill.bounds(frame.get()), (Rect{20, 20, 1760, 1000}));
    // All four corners read the picture at the same x, so a single column is stretched across the
    // whole width.
    for (const Point& corner : fill.corners()) EXPECT_EQ(corner.x, 0.5);
}

TEST(Scroller, HasNoMomentumAndFollowsWhatIsAdded) {
    Loop loop;
    Stage stage(400, 400);
    Touches touches(stage, 160);
    const auto list = stage.add<Scroller>(200, 200);
    // Six rows of 100 in a window of 200 leave 400 to scroll.
    for (int i = 0; i < 6; ++i) list->items().add<Quad>(200, 100, 0);
    const auto drag = [&](double by) {
        touches.down(0, {100, 100});
        loop.step(0.01);
        touches.move(0, {100, 100 + by});
        touches.up(0, {100, 100 + by});
    };
    drag(-90);
    loop.run(1);
    EXPECT_EQ(list->position(), 90);
    drag(190);
    // From 90 a drag of 190 would lead to -100; beyond the edge the list follows at half the
    // distance, so -50. It then glides back to 0.
    EXPECT_EQ(list->position(), -50);
    loop.run(1.6);
    EXPECT_EQ(list->position(), 0);
    list->setFeel({.flings = false, .stretches = false});
    drag(190);
    // Without stretching, the same drag stops at the edge.
    EXPECT_EQ(list->position(), 0);
    list->scrollToBottom();
    loop.run(1.6);
    EXPECT_EQ(list->position(), 400);

    const auto chat = stage.add<Scroller>(200, 200);
    const auto mark = make<Quad>(5, 5, 0);
    chat->setBar(mark);
    chat->items().add<Quad>(200, 600, 0);
    touches.down(0, {100, 100});
    // The first move is purely sideways and must not cost the list the touch; the 20 upwards that
    // follow still scroll it.
    touches.move(0, {150, 100});
    touches.move(0, {150, 80});
    EXPECT_EQ(chat->position(), 20) << "a drag may start sideways";
    touches.up(0, {150, 80});
    chat->scrollToBottom();
    loop.run(0.5);
    EXPECT_EQ(mark->alpha(), 0) << "a new line shows no bar";

    const auto bar = make<ScrollBar>(Texture::ofColor(10, 10, 0), Texture::ofColor(10, 5, 0));
    list->setBar(bar, true);
    list->jump(200);
    // The window shows 200 of 600, so the bar is a third of 200 high, and at position 200 it has
    // moved down by a third as well.
    EXPECT_NEAR(bar->y(), 200 / 3.0, 1e-9);
    EXPECT_NEAR(bar->height(), 200 / 3.0, 1e-9);
}

struct Entry : testing::Test {
    Loop loop;
    Stage stage{1000, 500};
    Touches touches{stage, 160};
    std::shared_ptr<TextInputOverlay> entry = stage.overlay().add<TextInputOverlay>();
    std::string said;

    Entry() {
        // The text is appended, so a second ENTER would show up as a doubled word.
        entry->on(entry->events(), TextInputOverlay::ENTER, [this] { said += entry->text(); });
        entry->open();
        loop.run(0.3);
        Keyboard::get().type("hello");
    }
    void expectClosed() {
        // The overlay needs this long to close. After that Enter finds no taker, and the text is
        // still there to be read.
        loop.run(0.3);
        EXPECT_FALSE(entry->visible());
        EXPECT_FALSE(Keyboard::get().press(Key::Enter));
        EXPECT_EQ(entry->text(), "hello");
    }
};

TEST_F(Entry, EndsWithEnter) {
    // The overlay takes touches across the whole width of the stage while it is open.
    EXPECT_EQ(stage.hit({500, 400})->width(), 1000);
    Keyboard::get().press(Key::Enter);
    EXPECT_EQ(said, "hello");
    expectClosed();
}

TEST_F(Entry, IsLeftWithoutSayingAnything) {
    // As if the player had put the keyboard away: the overlay begins to close.
    Keyboard::get().open = false;
    // Opened again on its way out, it stays.
    loop.run(0.1);
    entry->open();
    loop.run(0.3);
    EXPECT_TRUE(entry->visible());
    // A touch outside the text closes the overlay as well, without ENTER being sent.
    touches.down(0, {500, 400});
    touches.up(0, {500, 400});
    expectClosed();
    EXPECT_EQ(said, "");
}

} // namespace

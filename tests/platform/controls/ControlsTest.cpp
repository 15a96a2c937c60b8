/*
 * Drives the button, the scroll axis, the scrolling list and the text input by hand, and checks
 * their state after each move. A fixture holds a loop, a stage and a finger; touches go through
 * the stage to the control under them, and time passes only when the test steps or runs the loop.
 * ScrollAxis is tested alone, with the times passed in. The order of steps matters within a test,
 * since position, text and counts carry over from one part to the next.
 */
#include "platform/controls/Button.h"
#include "platform/controls/ScrollContainer.h"
#include "platform/controls/TextInput.h"
#include "platform/touch/Touches.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

/// A stage under a finger, on a clock driven by hand.
class Controls : public testing::Test {
protected:
    /// The finger goes down at the first place, past the others, and stays down.
    void drag(std::initializer_list<Point> way) {
        // The loop below begins with the first place again, so even a drag of one place lasts 0.03
        // s and includes a move that goes nowhere.
        fingers.down(1, *way.begin());
        for (const Point& place : way) {
            loop.step(0.03);
            fingers.move(1, place);
        }
    }
    void lift(Point place) { fingers.up(1, place); }

    // Declared first, so that it is there before the stage and the finger and outlives both.
    Loop loop;
    std::shared_ptr<Stage> stage = make<Stage>(400, 400);
    Touches fingers{*stage, 160};
};

TEST_F(Controls, AHeldButtonIsLockedWithItsScreen) {
    const auto screen = stage->add<Container>();
    const auto button = screen->add<Button>(Texture::ofColor(100, 50, 0xFFFFFF));
    // The listener sits on the stage, which the button's events reach through its parents.
    button->on(stage->events(), Button::TRIGGERED, [] { ADD_FAILURE(); });
    drag({{20, 20}});
    ASSERT_TRUE(button->pressed());
    // The screen is locked while the finger is down. The lift must still release the button, but
    // not trigger it.
    screen->setTouchable(false);
    lift({20, 20});
    EXPECT_FALSE(button->pressed());
}

TEST_F(Controls, ButtonTriggersWhereTheFingerIsMeantFor) {
    const Texture up = Texture::ofColor(100, 50, 0xFFFFFF), down = Texture::ofColor(100, 50, 0x888888);
    const auto button = stage->add<Button>(up, down);
    button->setPosition(100, 100);
    const auto label = button->add<Quad>(20, 20, 0);
    label->setPosition(40, 15);
    int triggered = 0, tapped = 0;
    button->on(stage->events(), Button::TRIGGERED, [&] { ++triggered; });
    button->on(stage->events(), Tap::TYPE, [&] { ++tapped; });

    // The button covers 100 to 200 across and 100 to 150 down, and its label 140 to 160 and 115 to
    // 135. So near lies 10 beyond the right edge, which is forgiven, and far lies 100 beyond,
    // which is not.
    const Point inside{120, 110}, onLabel{150, 125}, near{210, 110}, far{300, 110};
    const struct {
        const char* what;
        std::vector<Point> way;
        bool pressed, triggers;
    } rows[] = {
        {"a tap", {inside}, true, true},
        {"a tap on the label", {onLabel}, true, true},
        {"a finger that strays a little", {inside, near}, true, true},
        {"one that leaves", {inside, far}, false, false},
        {"one that leaves and returns", {inside, far, inside}, true, true},
        {"one that began elsewhere", {far, inside}, false, false},
    };
    for (const auto& row : rows) {
        triggered = 0;
        fingers.down(1, row.way.front());
        for (const Point& place : row.way) fingers.move(1, place);
        EXPECT_EQ(button->pressed(), row.pressed) << row.what;
        // The first child is the button's own picture; the label was added after it.
        const auto& picture = static_cast<const Image&>(*button->children().front());
        EXPECT_EQ(picture.texture(), row.pressed ? down : up) << row.what;
        lift(row.way.back());
        // The bool counts as 1 or 0, so a row that triggers has to do so exactly once.
        EXPECT_EQ(triggered, row.triggers) << row.what;
        EXPECT_FALSE(button->pressed());
    }
    EXPECT_EQ(tapped, 0) << "a tap on a button is the button's alone";

    // The finger is on the label when the label goes, so its lift triggers nothing. The one
    // trigger comes from the second touch.
    triggered = 0;
    fingers.down(1, onLabel);
    label->removeFromParent();
    lift(onLabel);
    fingers.down(1, inside);
    lift(inside);
    EXPECT_EQ(triggered, 1) << "a touch that was lost with its label doesn't hinder the next";

    // Three touches that mustn't trigger: one whose button is disabled before the lift, one on the
    // disabled button, and one that is cancelled on the enabled button.
    triggered = 0;
    fingers.down(1, inside);
    button->setEnabled(false);
    lift(inside);
    fingers.down(1, inside);
    fingers.cancel();
    button->setEnabled(true);
    fingers.down(1, inside);
    fingers.cancel();
    EXPECT_EQ(triggered, 0);

    // Each setOnce allows a single trigger: of two taps only the first counts, and arming again
    // allows one more, which makes 2 in all.
    for (const int armed : {1, 2}) {
        button->setOnce();
        for (int tap = 0; tap < 2; ++tap) fingers.down(1, inside), lift(inside);
        EXPECT_EQ(triggered, armed);
    }
}

TEST(ScrollAxis, FollowsFlingsAndComesBack) {
    ScrollAxis axis;
    axis.setEnd(1000);
    axis.grab(500, 0);
    // The finger moves 100 towards the start while the list is already there, so half of that, 50,
    // is given. The release comes 0.9 s later, too late for a fling.
    axis.drag(600, 0.1);
    EXPECT_EQ(axis.position(), -50) << "beyond its range it follows at half the distance";
    axis.release(1);
    axis.step(2);
    EXPECT_EQ(axis.position(), 0);

    // 1000 units a second run on for 500, however long the frames are.
    for (const double frame : {0.001, 0.1, 10.0}) {
        axis.jump(0);
        axis.grab(500, 0);
        // Ten moves of 20 in 0.02 s each: the position is 200 at a speed of 1000, and running on
        // for 500 ends at 700.
        for (int i = 1; i <= 10; ++i) axis.drag(500 - 20 * i, 0.02 * i);
        axis.release(0.2);
        // The same 9 s are passed in thousands of small steps or in a single one of 10 s, and the
        // result must not depend on it.
        for (double at = 0; at < 9; at += frame) axis.step(frame);
        EXPECT_NEAR(axis.position(), 700, 1);
        EXPECT_FALSE(axis.moving());
    }

    // The drag brings 900 to 950 at a speed of 1000. The fling would reach 1450, but the end is at
    // 1000, so it goes a little past and comes back to exactly 1000.
    axis.jump(900);
    axis.grab(500, 0);
    axis.drag(450, 0.05);
    axis.release(0.05);
    double furthest = 0;
    while (axis.moving()) {
        axis.step(0.01);
        furthest = std::max(furthest, axis.position());
    }
    EXPECT_GT(furthest, 1010) << "a fling runs a little over the end";
    EXPECT_LT(furthest, 1100);
    EXPECT_EQ(axis.position(), 1000);

    axis.grab(500, 0);
    axis.drag(600, 0.05);
    axis.release(1);
    axis.step(1);
    EXPECT_NEAR(axis.position(), 900, 60) << "a finger that rests before it lifts flings next to nothing";
}

class List : public Controls {
protected:
    List() {
        // The gaps are 5 between items, 10 before the first and 20 after the last.
        list->setGaps(5, 10, 20);
        // The test keeps its own pointers, so that a row can still be asked or named after it has
        // left the list.
        for (int i = 0; i < 300; ++i) rows.push_back(list->items().add<Quad>(100.0, 45.0, 0xFFFFFFu));
    }
    std::shared_ptr<ScrollContainer> list = stage->add<ScrollContainer>(200, 200);
    std::vector<std::shared_ptr<Quad>> rows;
};

TEST_F(List, ArrangesJumpsAndGlides) {
    // 300 rows of 45 with a gap of 5 each, less the gap after the last, plus both outer gaps; the
    // 200 that are in view don't need scrolling.
    EXPECT_EQ(list->end(), 10 + 300 * 50 - 5 + 20 - 200);
    EXPECT_EQ(rows[2]->y(), 110);

    rows[1]->setHeight(145);
    list->arrange();
    // Adding a row that is already in the list moves it to the end.
    list->items().add(rows[0]);
    list->items().remove(*rows[3]);
    // Row 1 now takes 10 to 155 and row 2 160 to 205, so row 4 starts at 210. Its position is 200,
    // because the gap of 10 stays visible above it.
    EXPECT_EQ(list->positionOf(*rows[4]), 200);
    EXPECT_EQ(list->positionOf(*rows[0]), list->end()) << "the last can't come to the top";

    list->glide(list->positionOf(*rows[4]), 1);
    loop.run(0.5);
    // The glide isn't even: at half its time it is already within 10 of its goal.
    EXPECT_NEAR(list->position(), 200, 10);
    loop.run(0.6);
    EXPECT_EQ(rows[4]->bounds().y, 10);
    list->jump(-200);
    loop.run(1);
    EXPECT_EQ(list->position(), -200) << "it waits there to glide in";

    list->jump(list->end());
    // Nine rows remain, one of 145 and eight of 45. With the gaps that makes 575, so the end comes
    // down to 375.
    for (int i = 10; i < 300; ++i) list->items().remove(*rows[i]);
    loop.run(1);
    EXPECT_EQ(list->position(), list->end()) << "it follows when its end comes nearer";
}

TEST_F(List, DragTapsNothingAndTapDragsNothing) {
    int taps = 0;
    for (const auto& row : rows) row->on(row->events(), Tap::TYPE, [&] { ++taps; });
    // A move of 8 is still a tap and leaves the list where it is.
    drag({{50, 100}, {50, 92}});
    EXPECT_EQ(list->position(), 0);
    lift({50, 92});
    EXPECT_EQ(taps, 1);

    drag({{50, 100}, {50, 88}, {50, 70}, {50, 40}});
    // Once it counts as a drag, the whole way from 100 to 40 is followed, including the part
    // before it was recognised.
    EXPECT_EQ(list->position(), 60);
    lift({50, 40});
    loop.run(0.1);
    EXPECT_GT(list->position(), 80);
    const double stopped = list->position();
    // The touch goes down while the list still runs, and must stop it on the spot.
    drag({{50, 100}});
    lift({50, 100});
    loop.run(0.1);
    EXPECT_EQ(list->position(), stopped);
    EXPECT_EQ(taps, 1) << "neither the drag nor the touch that stops the run is a tap";

    fingers.down(1, {50, 100});
    list->items().remove(static_cast<const DisplayObject&>(*stage->hit({50, 100})));
    lift({50, 100});
    drag({{50, 100}, {50, 120}});
    EXPECT_LT(list->position(), stopped) << "it scrolls after the item under the finger went";
    lift({50, 120});
    loop.run(2);
    // The drag before has moved the list, so it is put back for the next comparison.
    list->jump(stopped);

    // The first move goes 40 across and only 10 up, which settles the direction; the 70 up that
    // follow no longer count.
    drag({{50, 100}, {90, 90}, {150, 20}});
    EXPECT_EQ(list->position(), stopped) << "a stroke across is not for the list";
    lift({150, 20});
}

TEST_F(List, FollowsTheFingerThoughItShouldGlide) {
    drag({{50, 100}});
    list->glide(list->end(), 0.3);
    loop.run(0.1);
    fingers.move(1, {50, 70});
    for (const double finger : {70.0, 60.0}) {
        fingers.move(1, {50, finger});
        list->glide(list->end(), 0.3);
        loop.run(0.1);
        // The finger went down at 100 with the list at 0, so the position is 30 and then 40,
        // whatever the glide asks for in between.
        EXPECT_EQ(list->position(), 100 - finger);
    }
}

TEST_F(List, BarShowsThePartThatIsSeen) {
    // Eight rows of 45, seven gaps of 5 and 5 at the bottom make 400, of which 200 are in view. So
    // the bar is 100 long, and starts at 100 when the list is at its end.
    for (int i = 8; i < 300; ++i) list->items().remove(*rows[i]);
    list->setGaps(5, 0, 5);
    const auto bar = make<Quad>(10, 10, 0u);
    list->setBar(bar);
    loop.run(0.1);
    EXPECT_EQ(bar->bounds(), (Rect{190, 0, 10, 100})) << "half is seen";
    EXPECT_EQ(bar->alpha(), 0);
    list->glide(list->end(), 0.5);
    loop.run(0.4);
    EXPECT_EQ(bar->alpha(), 1);
    loop.run(1);
    EXPECT_EQ(bar->bounds().y, 100);
    EXPECT_EQ(bar->alpha(), 0);
}

TEST_F(Controls, TextInputTakesWhatIsTyped) {
    auto& keyboard = Keyboard::get();
    const auto entry = stage->add<TextInput>(100, 30, TextStyle{.size = 20, .hAlign = HAlign::Left});
    int submitted = 0, changed = 0;
    entry->on(entry->events(), TextInput::SUBMITTED, [&] { ++submitted; });
    entry->on(entry->events(), TextInput::CHANGED, [&] { ++changed; });
    EXPECT_FALSE(keyboard.type("nobody listens"));
    EXPECT_EQ(entry->text(), "");

    fingers.down(1, {90, 15});
    lift({90, 15});
    EXPECT_TRUE(keyboard.open);
    // Each step goes on with the text and the cursor that the one before has left. A line break in
    // typed text is dropped and submits nothing; only Enter does.
    const struct {
        const char* what;
        std::function<void()> act;
        const char* text;
    } steps[] = {
        {"type", [&] { keyboard.type("né\n"); }, "né"},
        {"insert", [&] { keyboard.press(Key::Left), keyboard.type("o"); }, "noé"},
        {"delete", [&] { keyboard.press(Key::Delete), keyboard.press(Key::Delete); }, "no"},
        {"delete before", [&] { keyboard.press(Key::Backspace); }, "n"},
        {"at the start", [&] { keyboard.press(Key::Home), keyboard.press(Key::Backspace); }, "n"},
        {"at the end", [&] { keyboard.press(Key::End), keyboard.type("ever"); }, "never"},
        {"replace all", [&] { keyboard.press(Key::SelectAll), keyboard.type("all"); }, "all"},
        {"a tap sets the place",
         [&] {
             // A tap at the left edge puts the cursor before the first letter, so "all" becomes
             // "ball".
             fingers.down(1, {1, 15}), lift({1, 15}), keyboard.type("b");
         },
         "ball"},
        {"submit", [&] { keyboard.press(Key::Enter); }, "ball"},
        {"from right to left",
         [&] {
             // Right moves the cursor back by one letter in such text, so the third letter lands
             // between the first two. The left edge is the end of the text, where the fourth goes.
             keyboard.press(Key::SelectAll), keyboard.type("אב"), keyboard.press(Key::Right);
             keyboard.type("ג"), fingers.down(1, {1, 15}), lift({1, 15}), keyboard.type("ד");
         },
         "אגבד"},
        {"no more than the longest", [&] { entry->setLongest(6), keyboard.type("漢字漢"); }, "אגבד漢字"},
    };
    for (const auto& step : steps) {
        step.act();
        EXPECT_EQ(entry->text(), step.text) << step.what;
    }
    EXPECT_EQ(submitted, 1);
    // Steps that leave the text alone don't count: the second Delete, Backspace at the start, and
    // Enter. The step from right to left counts three times, for its three pieces of text.
    EXPECT_EQ(changed, 11);

    entry->removeFromParent();
    entry->leave();
    EXPECT_FALSE(keyboard.open);
    EXPECT_FALSE(keyboard.type("x"));
}

} // namespace
} // namespace platform

/*
 * Feeds finger movements into a small stage and compares what its objects hear with an expected
 * string. Each listener appends its letter, the phase and the count of taps to one shared text, so
 * the string also fixes the order, from the button outwards to the panel. Time passes only where a
 * test steps the loop, which makes slow and fast strokes repeatable.
 */
#include "platform/display/Image.h"
#include "platform/touch/Touches.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace platform;

namespace {

/// A stage of 300 by 300 at 100 dpi: a panel over all of it that swipes sideways, in it a button of 50 by 50
/// at 100, 100. What they hear is written down by their first letters.
struct Touched : testing::Test, Owner {
    Loop loop;
    std::shared_ptr<Stage> stage = make<Stage>(300, 300);
    Touches touches{*stage, 100};
    std::shared_ptr<Container> panel = stage->add<Container>();
    std::shared_ptr<Quad> ground = panel->add<Quad>(300, 300, 0);
    std::shared_ptr<Quad> button = panel->add<Quad>(50, 50, 0);
    std::string heard;

    Touched() {
        button->setPosition(100, 100);
        write(*button, "b");
        write(*panel, "p");
        on(button->events(), Tap::TYPE, [this] { heard += "Tap "; });
        on(panel->events(), Tap::TYPE, [this] { heard += "PanelTap "; });
        on(panel->events(), Swipe::HORIZONTAL,
           [this](const Swipe& swipe) { heard += "Swipe" + std::to_string(std::lround(swipe.way.x)) + " "; });
    }
    // The listeners write to heard, so they have to be gone before the members are.
    ~Touched() override { endTies(); }

    void write(DisplayObject& object, std::string letter) {
        on(object.events(), Touch::TYPE, [this, letter](const Touch& touch) {
            // The phase is the index into these letters, so they must follow the order of its
            // values. A count is written only from the second tap on: "bB2".
            heard += letter + "BMEC"[touch.phase] + (touch.taps > 1 ? std::to_string(touch.taps) : "") + " ";
        });
    }
    /// Goes through places in equal times and lifts the finger at the last.
    void stroke(std::vector<Point> places, double seconds) {
        const double each = seconds / static_cast<double>(places.size());
        touches.down(7, places.front());
        for (const Point& place : places) {
            // Time passes before each move, and the first move goes to where the finger already
            // is. That makes a rest at the start but is not heard as a movement.
            loop.step(each);
            touches.move(7, place);
        }
        touches.up(7, places.back());
    }
    std::string after(std::vector<Point> places, double seconds) {
        heard.clear();
        stroke(std::move(places), seconds);
        // Lets enough time pass that the next stroke doesn't count as a second tap.
        loop.step(1);
        return heard;
    }
};

TEST_F(Touched, GesturesAreToldApartByWayAndTime) {
    const Point start{120, 120};
    const struct {
        const char* what;
        std::vector<Point> places;
        double seconds;
        const char* heard;
    } cases[] = {
        {"tap", {start}, 0.1, "bB pB bE pE Tap "},
        {"long and shaky tap", {start, {125, 125}}, 2, "bB pB bM pM bE pE Tap "},
        {"beside the button", {{20, 20}}, 0.1, "pB pE PanelTap "},
        {"moved away and back", {start, {135, 120}, start}, 3, "bB pB bM pM bM pM bE pE "},
        {"swipe", {start, {150, 130}, {180, 130}}, 0.2, "bB pB bM pM bC Swipe30 pM pE "},
        {"swipe after a rest", {start, start, start, {150, 120}}, 2, "bB pB bM pM bC Swipe30 pE "},
        {"slow drag", {start, {135, 120}, {150, 120}}, 3, "bB pB bM pM bM pM bE pE "},
        {"stroke that nobody wants", {start, {120, 170}}, 0.2, "bB pB bM pM bE pE "},
    };
    // A shake of 5 by 5 still taps, but 15 to one side does not, even if the finger returns. The
    // last piece of the way decides on a swipe: 30 within half a second is one after a rest of 1.5
    // seconds, while two pieces of 15 in a second each are not. Swipe30 is 150 - 120, and the
    // button is cancelled just before it.
    for (const auto& [what, places, seconds, expected] : cases)
        EXPECT_EQ(after(places, seconds), expected) << what;
}

TEST_F(Touched, CloseTapsAreCounted) {
    heard.clear();
    // No time passes between the strokes. The second begins 0.1 seconds after the first did and
    // counts as 2; the third begins 0.4 after the second and counts as 1 again, although the
    // finger was hardly off.
    for (int i = 0; i < 3; ++i) stroke({{120, 120}}, i < 1 ? 0.1 : 0.4);
    EXPECT_EQ(heard, "bB pB bE pE Tap bB2 pB2 bE2 pE2 Tap bB pB bE pE Tap ");
}

TEST_F(Touched, AListThatScrollsTakesTheTouch) {
    const auto list = make<Container>();
    stage->add(list);
    list->add(panel);
    write(*list, "l");
    on(list->events(), Touch::TYPE, [&](const Touch& touch) {
        if (touch.phase == Touch::Moved) {
            EXPECT_TRUE(touch.claim(*list));
            EXPECT_FALSE(touch.claim(*stage));
        }
    });
    // The first real move is still heard by all three, as the list claims the touch only once it
    // hears it. Then the inner two are cancelled, and the wide step sideways makes no swipe. The
    // list may claim again at each move, but the stage can't take the touch from it.
    EXPECT_EQ(after({{120, 120}, {120, 124}, {180, 120}}, 0.1), "bB pB lB bM pM lM bC pC lM lE ");
}

TEST_F(Touched, NothingReachesWhatIsGoneOrOff) {
    const auto tapWhere = [this](auto change) {
        heard.clear();
        touches.down(1, {120, 120});
        change();
        touches.up(1, {120, 120});
        loop.step(1);
        return heard;
    };
    // The touch under way still ends as usual, only the taps are left out.
    EXPECT_EQ(tapWhere([&] { panel->setTouchable(false); }), "bB pB bE pE ");
    panel->setTouchable(true);
    EXPECT_EQ(tapWhere([&] { button->removeFromParent(); }), "bB pB bC ");
    panel->add(button);
    EXPECT_EQ(tapWhere([&] { touches.cancel(); }), "bB pB bC pC ");
    // Here the button is destroyed when the change returns, so not even its cancel is heard,
    // unlike above, where the fixture still held it. This case has to come last, since button is
    // null from here on.
    EXPECT_EQ(tapWhere([&] {
                  const auto gone = std::exchange(button, nullptr);
                  panel->remove(*gone);
              }),
              "bB pB ");
}

struct Skin final : Container {
    explicit Skin(int& taps) : taps(taps) {}
    void tapped() { ++taps; }
    // Refers to a counter of the test, which must outlive the skin.
    int& taps;
};

TEST_F(Touched, ATapEndsWithItsOwnerAlsoFromInside) {
    int taps = 0;
    auto skin = make<Skin>(taps);
    skin->on(button->events(), Tap::TYPE, &Skin::tapped);
    skin->on(button->events(), Tap::TYPE, &Skin::tapped); // counts once
    stroke({{120, 120}}, 0.1);
    skin->off(button->events(), Tap::TYPE, &Skin::tapped);
    stroke({{120, 120}}, 0.1);
    EXPECT_EQ(taps, 1);
    // This listener frees the skin in the middle of a tap and has to run before the skin's own, or
    // taps would reach 2. In the second stroke skin is already empty and the reset does nothing.
    on(
        button->events(), Tap::TYPE, [&] { skin.reset(); }, 1);
    skin->on(button->events(), Tap::TYPE, &Skin::tapped);
    stroke({{120, 120}}, 0.1);
    stroke({{120, 120}}, 0.1);
    EXPECT_EQ(taps, 1);
}

TEST_F(Touched, FingersAreApart) {
    std::vector<int> ids;
    on(panel->events(), Touch::TYPE, [&](const Touch& touch) { ids.push_back(touch.id); });
    touches.down(31, {20, 20});
    touches.down(44, {120, 120});
    touches.up(31, {20, 20});
    touches.down(50, {20, 200});
    touches.move(44, {121, 120});
    // The numbers of the device are replaced by the lowest free ones: 31 becomes 1 and 44 becomes
    // 2, and once 31 is lifted, 50 gets the 1.
    EXPECT_EQ(ids, (std::vector{1, 2, 1, 1, 2}));
}

} // namespace

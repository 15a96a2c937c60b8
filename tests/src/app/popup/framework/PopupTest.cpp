#include "platform/core/Beans.h"
#include "platform/display/Stage.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/shared/event/app/NavigationEvents.h"

#include <gtest/gtest.h>

using namespace bingo;
using enum PopupStrategyEnum;

namespace {

struct Note final : BasePopupView {
    explicit Note(char letter) { view->setName({letter}); }
    void initialize() override {}
    void hide() override { hidesAtOnce ? dispatchPopupHidden() : BasePopupView::hide(); }
    bool hidesAtOnce = false;
};

struct Popups : testing::Test {
    platform::Loop loop;
    platform::Beans beans;
    std::shared_ptr<platform::Stage> stage = make<platform::Stage>(1280, 800);
    std::shared_ptr<Skeleton> skeleton = make<Skeleton>();
    std::shared_ptr<Note> a = make<Note>('A'), b = make<Note>('B'), c = make<Note>('C');
    int added = 0;

    Popups() {
        skeleton->createSkeleton(*stage);
        beans.addAll(
            {{make<AppEventDispatcher>()}, {skeleton}, {make<ScreenModel>()}, {make<PopupMediator>()}, {a}});
        a->on(beans.events(), PopupEvent::POPUP_ADDED, [this] { ++added; });
    }
    void say(const PopupEvent::Type& type, const std::shared_ptr<Note>& note) {
        beans.events().dispatch(PopupEvent(type, *note));
    }
    void add(const std::shared_ptr<Note>& note, PopupStrategyEnum strategy) {
        note->strategy = strategy;
        say(PopupEvent::ADD_POPUP, note);
    }
    void close(const std::shared_ptr<Note>& note) { say(PopupEvent::CLOSE_POPUP, note); }

    /// The popups that are seen after a while, over a veil or without.
    std::string seen(double seconds = 1) {
        loop.run(seconds);
        std::string all = skeleton->popupsContainer->find("popupOverlay") ? "veil" : "";
        for (const auto& note : {a, b, c})
            if (note->view->stage() && note->view->visible()) all.append(" ").append(note->view->name());
        return all;
    }
};

TEST_F(Popups, WaitInTheirLine) {
    add(a, QUEUE), add(b, QUEUE), add(c, QUEUE);
    EXPECT_EQ(seen(), "veil A");
    close(a);
    EXPECT_EQ(seen(0.2), "veil A") << "it fades";
    EXPECT_EQ(seen(), "veil B");
    add(c, TOP); // moves from the end of the line to its head
    EXPECT_EQ(seen(), "veil C");
    close(c), close(c); // a double tap
    EXPECT_EQ(seen(), "veil B");
    add(b, TOP);
    EXPECT_EQ(seen(), "veil B");
    EXPECT_EQ(added, 5);
    close(b);
    EXPECT_EQ(seen(0.5), "veil");
    EXPECT_EQ(seen(), "");
}

TEST_F(Popups, CoverEachOther) {
    add(a, TOP);
    for (const bool atOnce : {true, false}) {
        a->hidesAtOnce = b->hidesAtOnce = atOnce;
        EXPECT_EQ(seen(), "veil A");
        add(b, TOP);
        EXPECT_EQ(seen(), "veil B");
        close(b);
    }
    EXPECT_EQ(seen(), "veil A");
    EXPECT_EQ(a->view->alpha(), 1);

    add(b, TOP), add(c, TOP);
    EXPECT_EQ(seen(), "veil C");
    close(b);
    EXPECT_EQ(seen(), "veil C") << "what is covered goes without a trace";
    close(c);
    EXPECT_EQ(seen(), "veil A");
    close(a);
    EXPECT_EQ(seen(0.4), "veil");
    add(b, QUEUE);
    EXPECT_EQ(seen(), "veil B") << "the veil comes back";
}

/// An ad that the player leaves for the store takes itself out while it hides.
TEST_F(Popups, MayLeaveTheirLineWhileTheyHide) {
    a->on(a->view->events(), PopupViewEvent::POPUP_HIDDEN,
          [this] { say(PopupEvent::REMOVE_POPUP_IN_STACK, a); });
    add(a, QUEUE);
    EXPECT_EQ(seen(), "veil A");
    add(b, TOP);
    EXPECT_EQ(seen(), "veil B");
    close(b);
    EXPECT_EQ(seen(), "");

    add(a, QUEUE), add(c, QUEUE);
    seen();
    close(a);
    say(PopupEvent::REMOVE_POPUP_IN_STACK, c); // the one that would follow
    add(b, QUEUE);
    EXPECT_EQ(seen(), "veil B");
}

TEST_F(Popups, AreClearedAtOnce) {
    add(a, QUEUE), add(b, QUEUE);
    seen();
    close(a);
    beans.events().dispatch(DataEvent<std::string>(PopupStackEvent::CLEAR_STACK, "PopupStackEnum.TOP"));
    EXPECT_EQ(seen(0.1), "veil");
    EXPECT_EQ(seen(), "");
    add(b, QUEUE), add(a, QUEUE);
    EXPECT_EQ(seen(), "veil B");
    close(b);
    EXPECT_EQ(seen(), "veil A") << "it isn't still closing";

    beans.events().dispatch(Event(PopupStackEvent::REMOVE_ALL_STACKS));
    add(b, TOP);
    EXPECT_EQ(seen(), "");
}

TEST_F(Popups, NeverLeaveAnEmptyVeil) {
    const struct {
        const char* what;
        std::function<void()> happens;
        const char* seen;
    } rows[] = {
        {"one is queued while the last closes", [&] { close(a), add(b, QUEUE); }, "veil B"},
        {"the next is removed while the last closes",
         [&] { add(b, TOP), seen(), close(b), say(PopupEvent::REMOVE_POPUP_IN_STACK, a); }, ""},
        {"the shown one is removed", [&] { add(b, QUEUE), say(PopupEvent::REMOVE_POPUP_IN_STACK, a); },
         "veil B"},
        {"its scene goes while it closes", [&] { close(a), beans.remove(*a); }, ""},
        {"its scene goes", [&] { add(b, QUEUE), beans.remove(*a); }, "veil B"},
    };
    for (const auto& row : rows) {
        beans.events().dispatch(Event(PopupStackEvent::CLEAR_ALL_STACKS));
        beans.add(a);
        add(a, TOP), seen();
        row.happens();
        EXPECT_EQ(seen(), row.seen) << row.what;
    }
}

TEST_F(Popups, TakeNoTouchesWhileTheyHideAndAlwaysSayThatTheyHave) {
    int hidden = 0;
    b->on(b->view->events(), PopupViewEvent::POPUP_HIDDEN, [&] { ++hidden; });
    add(a, TOP);
    close(b); // it was never added
    EXPECT_EQ(seen(), "veil A");
    EXPECT_EQ(hidden, 1);
    add(b, TOP);
    EXPECT_FALSE(a->view->touchable());
    seen(), close(b);
    EXPECT_FALSE(b->view->touchable());
    EXPECT_EQ(seen(), "veil A");
    EXPECT_TRUE(a->view->touchable());
}

} // namespace

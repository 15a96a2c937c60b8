/*
 * Checks what happens when owners, beans and observed items go away in different orders. Clock and
 * Hall are small beans, Hall needing a Clock by injection, and the fixture holds the loop and the
 * bean container. The tests drop the shared pointers they hold to end a life at a chosen moment,
 * then try what is left.
 */
#include "platform/core/Beans.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

constexpr EventType<Event> FIRST{"first"}, SECOND{"second"};

struct Clock final : Bean {
    void tick() { ++ticks; }
    int ticks = 0;
};

// Opens the inherited flow() to the tests. The injected clock is tied to this bean, so a Hall can
// join the container only when a Clock is there.
struct Hall final : Bean {
    using Bean::flow;
    Inject<Clock> clock{this};
};

struct Lifetimes : testing::Test {
    Loop loop;
    Beans beans;
};

TEST_F(Lifetimes, AStoppedTimerStaysItsOwners) {
    auto clock = make<Clock>();
    const auto timer = clock->every(1, &Clock::tick);
    timer->stop();
    for (int i = 0; i < 50; ++i) clock->after(0, [] {}), loop.step(0); // the owner sweeps its ties
    timer->start();
    loop.run(1);
    EXPECT_EQ(clock->ticks, 1);

    // Destroys the clock while the test still holds its timer, which from then on cannot be
    // started.
    clock.reset();
    EXPECT_FALSE(timer->running());
    timer->start();
    EXPECT_FALSE(timer->running());
}

TEST_F(Lifetimes, ADependencyServesUntilItIsDestroyed) {
    auto clock = make<Clock>();
    const auto hall = make<Hall>();
    beans.addAll({clock, hall});
    // Removing the clock from the container does not cut the injection; its destruction does, and
    // then access throws instead of reaching a dead object.
    beans.remove(*clock);
    hall->clock->tick();
    clock.reset();
    EXPECT_FALSE(hall->clock);
    EXPECT_THROW(hall->clock->tick(), std::logic_error);
}

TEST_F(Lifetimes, ABeanThatLacksSomethingStaysOutside) {
    const auto hall = make<Hall>();
    EXPECT_THROW(beans.add(hall), std::logic_error);
    // A refused bean leaves no trace, so the same object can be added once its Clock is present.
    EXPECT_FALSE(beans.holds(*hall));
    beans.add(make<Clock>());
    beans.add(hall);
    EXPECT_TRUE(hall->clock);
}

TEST_F(Lifetimes, AnItemMayOutliveItsList) {
    struct Item {
        Observable<int> count;
        void eachChange(const std::function<void(Observable<int>&)>& visit) { visit(count); }
    };
    const auto item = std::make_shared<Item>();
    // The list is a temporary that dies at the end of this line, and must take its listeners off
    // the item that lives on.
    ObservableItems<Item>().add(item);
    EXPECT_TRUE(item->count.changed.empty());
}

// Hall and Clock are both beans, so these calls compile; the mismatch is found at run time, when
// the method is handed over and not when it would be called.
TEST_F(Lifetimes, NobodyIsCalledByAnothersMethod) {
    const auto hall = make<Hall>();
    beans.addAll({make<Clock>(), hall});
    Observable<int> value;
    EXPECT_THROW(hall->on(beans.events(), FIRST, &Clock::tick), std::logic_error);
    EXPECT_THROW(hall->watch(value, &Clock::tick), std::logic_error);
    EXPECT_THROW(hall->after(1, &Clock::tick), std::logic_error);
    EXPECT_THROW(hall->flow().call(&Clock::tick), std::logic_error);
}

TEST_F(Lifetimes, ATimeLimitStartsWithItsOwnWait) {
    const auto hall = make<Hall>();
    beans.addAll({make<Clock>(), hall});
    bool isLate = false;
    // The limit belongs to the wait for SECOND and starts with it, after FIRST at 5 seconds: 1.5
    // seconds later it still holds, after 2.5 it is over.
    hall->flow().waitFor(FIRST).waitFor(SECOND).orElseAfter(2, [&] { isLate = true; }).start();
    loop.run(5);
    beans.events().dispatch(Event(FIRST));
    loop.run(1.5);
    EXPECT_FALSE(isLate);
    loop.run(1);
    EXPECT_TRUE(isLate);
}

} // namespace

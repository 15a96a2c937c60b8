/*
 * Runs a loop for set times and counts the ticks that each listener of a clock gets, with the
 * elapsed milliseconds they carry.
 */
#include "src/shared/util/TimeUtil.h"

#include <gtest/gtest.h>

using namespace bingo;

namespace {

struct Watch final : platform::Owner {
    void tick(int elapsed) { last = elapsed, ++ticks; }
    int ticks = 0, last = 0;
};

TEST(TimeUtil, BeatsWhileSomebodyListens) {
    platform::Loop loop;
    const auto clock = platform::make<TimeUtil>();
    auto first = platform::make<Watch>();
    const auto second = platform::make<Watch>();
    loop.run(0.5);
    clock->addClockListener(first.get(), &Watch::tick);
    // Adding the same owner and method again must not double the ticks: 1.2 seconds later the
    // count is 1.
    clock->addClockListener(first.get(), &Watch::tick);
    loop.run(1.2);
    clock->addClockListener(second.get(), &Watch::tick);
    EXPECT_EQ(first->ticks, 1);
    EXPECT_NEAR(first->last, 1000, 34);
    loop.run(1);
    EXPECT_EQ(first->ticks, 2);
    EXPECT_EQ(second->ticks, 1);

    clock->removeClockListener(second.get(), &Watch::tick);
    first.reset();
    // The second listener is removed and the first one's owner is gone, so this half second must
    // not count towards the next tick.
    loop.run(0.5);
    clock->addClockListener(second.get(), &Watch::tick); // the seconds count from here
    loop.run(0.9);
    EXPECT_EQ(second->ticks, 1);
    loop.run(0.2);
    EXPECT_EQ(second->ticks, 2);
    EXPECT_NEAR(second->last, 1000, 34);
}

} // namespace

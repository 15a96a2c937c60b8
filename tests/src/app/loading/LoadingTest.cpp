/*
 * Drives the loading curtain and the busy icon by events on a 1280 by 800 stage. The fixture adds
 * up the names of the events it listens to while the loop runs, so a test checks both what was
 * announced and when. Hit tests at chosen points tell whether touches are kept off, and the width
 * of the bar tells the progress.
 */
#include "gallery/Game.h"
#include "src/app/busy/BusyIconMediator.h"
#include "src/app/loading/LoadingMediator.h"

#include <gtest/gtest.h>

using namespace bingo;

namespace {

struct Waiting : testing::Test {
    platform::Loop loop;
    std::shared_ptr<platform::Stage> stage = make<platform::Stage>(1280, 800);
    gallery::Game& game = gallery::Game::on(*stage);
    std::string told;

    void hear(const EventType<Event>& type) {
        game.beans.events().listen(type, [this, type] { told += type.text(); });
    }
    // Empties the record while returning it, so each call tells only what came since the last one.
    std::string after(double seconds) {
        loop.run(seconds);
        return std::exchange(told, {});
    }
};

TEST_F(Waiting, TheCurtainTellsWhenItHasComeAndGone) {
    hear(AppEvent::LOADING_SHOWN);
    hear(AppEvent::LOADING_HIDDEN);
    game.open(loadingPlugin);
    for (int logIn = 0; logIn < 2; ++logIn) {
        game.say(AppEvent::SHOW_LOADING);
        EXPECT_EQ(after(0.25), "");
        EXPECT_EQ(after(0.1), "AppEvent.LOADING_SHOWN");
        EXPECT_FALSE(stage->hit({640, 400})) << "touches pass through it";

        const auto& fill = *stage->find("preloader_pattern");
        const double full = stage->find("barContainer_pattern")->width();
        game.say(AppEvent::DATA_LOADING_PROGRESS, 0.5);
        after(0.1);
        EXPECT_NEAR(fill.width(), full / 2, 1);
        // Both kinds of progress count: with half the data the bar was half full, and 0.75 of the
        // assets brings it to two thirds, not three quarters.
        game.say(AppEvent::ASSET_LOADING_PROGRESS, 0.75);
        after(0.1);
        EXPECT_NEAR(fill.width(), full * 2 / 3, 1);

        game.say(AppEvent::HIDE_LOADING);
        EXPECT_EQ(after(0.35), "AppEvent.LOADING_HIDDEN");
        EXPECT_NEAR(fill.width(), full, 1);
        game.say(AppEvent::INIT_LOADING);
        loop.settle();
    }
}

TEST_F(Waiting, TheBusyIconKeepsFingersOffAllThatLiesBelow) {
    game.open(busyIconPlugin);
    const auto seen = [&] { return stage->hit({1, 1}) && stage->hit({1279, 799}) && stage->hit({640, 400}); };
    EXPECT_FALSE(seen());
    game.say(AppEvent::OPEN_BUSY_ICON);
    // Opened twice but closed once below: requests aren't counted, so one close must be enough.
    game.say(AppEvent::OPEN_BUSY_ICON);
    EXPECT_TRUE(seen());
    loop.run(1);
    game.say(AppEvent::CLOSE_BUSY_ICON);
    loop.run(0.15);
    EXPECT_TRUE(seen());
    loop.run(0.1);
    EXPECT_FALSE(seen());

    game.say(AppEvent::OPEN_BUSY_ICON);
    game.say(AppEvent::CLOSE_BUSY_ICON);
    loop.run(0.3);
    EXPECT_FALSE(seen());
}

} // namespace

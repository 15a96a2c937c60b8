/*
 * Checks that links which arrive while nobody listens are kept in order and delivered once a
 * listener is there.
 */
#include "src/shared/app/NativeApplication.h"

#include <gtest/gtest.h>

using namespace platform;

TEST(AppLinks, WaitUntilSomebodyListens) {
    Loop loop;
    Stage stage(1, 1);
    Observable<bool> active;
    bingo::NativeApplication application(stage, active);
    Owner lobby;
    std::string heard;
    const auto listen = [&] { application.onInvoke(lobby, [&](const std::string& link) { heard += link; }); };

    application.invoke("a");
    listen();
    loop.step(0);
    application.invoke("b");
    // Ends the listener's ties, so c has to wait for the second listen().
    lobby.endTies();
    application.invoke("c");
    EXPECT_EQ(heard, "ab");
    listen();
    loop.step(0);
    EXPECT_EQ(heard, "abc");
}

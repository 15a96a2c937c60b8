#include "tests/src/app/Play.h"

using namespace bingo;

namespace {

using Start = Play;

TEST_F(Start, ANewcomerPlaysAsAGuestAndIsRemembered) {
    EXPECT_EQ(play(R"(until splash
until init_state
until guest_btn
tap terms_label
until log info*would open*_tos
tap guest_btn
until log info*APP-SERVICE DATA END
until log info*MAIN_USER-SERVICE] complete
until lobby_state
)"),
              0);
    EXPECT_EQ(play(R"(until log info*Auto-logging as Guest
until log info*MAIN_USER-SERVICE] complete
until lobby_state
)"),
              0);
}

TEST_F(Start, AFailedLoadLeadsBackToTheLogIn) {
    EXPECT_EQ(play(R"(until guest_btn
tap guest_btn
until alert
tap alert/0
until guest_btn
tap guest_btn
until lobby_state
)",
                   [](practice::BackEnds& servers) {
                       servers.faults = {{.route = "/levels", .unreadable = true}};
                   }),
              0);
}

TEST_F(Start, AsksAgainUntilTheServersCanBeReached) {
    EXPECT_EQ(
        play(
            R"(until alert
log error*Ping Error statusCode=503
tap alert/0
until DISPLAY_ALERT
log error*Ping Error statusCode=0
tap alert/0
until guest_btn
)",
            [](practice::BackEnds& servers) {
                servers.faults = {{.route = "GET /info", .status = 503}, {.route = "GET /info", .delay = 9}};
            }),
        0);
}

TEST_F(Start, WaitsForTheEndOfMaintenance) {
    EXPECT_EQ(play(R"(until alert
log error*Maintenance call Error statusCode=404
tap alert/0
until DISPLAY_ALERT
wait 1
tap alert/0
until guest_btn
)",
                   [](practice::BackEnds& servers) {
                       servers.maintenance = true;
                       servers.faults = {{.route = "/maintenance", .status = 404}};
                       platform::Loop::current().timer(1, 1, [&] { servers.maintenance = false; });
                   }),
              0);
}

TEST_F(Start, AsksForUpdates) {
    EXPECT_EQ(play(R"(until guest_btn
tap guest_btn
until lobby_state
until alert
log info*Version check complete
tap alert/1
until log info*would open https://store.example
)",
                   [](practice::BackEnds& servers) { servers.version = "SUGGESTED_UPGRADE"; }),
              0);
    EXPECT_EQ(play(R"(until alert
tap alert/0
until log info*would open https://store.example
wait 3
log info*Version check complete
until splash
)",
                   [](practice::BackEnds& servers) { servers.version = "REQUIRED_UPGRADE"; }),
              0);
    EXPECT_EQ(play("until lobby_state",
                   [](practice::BackEnds& servers) {
                       servers.faults = {{.route = "/version", .unreadable = true}};
                   }),
              0);
}

} // namespace

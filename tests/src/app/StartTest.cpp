/*
 * Plays the way from the start of the program to the lobby, with servers that are well, slow,
 * broken, under maintenance or ask for an update. A script taps through the screens and waits for
 * log lines or objects, while a callback sets the servers' state before the game's first request.
 * Where a test plays twice, the second run finds what the first left in the home folder and at the
 * servers.
 */
#include "src/shared/app/Players.h"
#include "src/shared/event/app/RequestEvents.h"
#include "tests/src/app/Play.h"

#include <fstream>

using namespace bingo;

namespace {

using Start = Play;

TEST_F(Start, ANewcomerPlaysAsAGuestAndIsRemembered) {
    play({"until splash", "until init_state", "until guest_btn", //
          "tap terms_label", "until log info*would open*_tos", "tap guest_btn",
          "until log info*APP-SERVICE DATA END", "until log info*MAIN_USER-SERVICE] complete",
          "until lobby_state"});
    // The second start taps no button: the guest comes from what the first run saved.
    play({"until log info*Auto-logging as Guest", "until log info*MAIN_USER-SERVICE] complete",
          "until lobby_state"});
}

TEST_F(Start, MeetsTheLocalServersWhateverTheConfigurationNames) {
    files = home / "app";
    std::filesystem::create_directory(files);
    // The target is made absolute because a relative one would be looked up from the folder that
    // holds the link.
    std::filesystem::create_directory_symlink(std::filesystem::absolute("build/app/assets"),
                                              files + "/assets");
    // The stream is a temporary, closed at the end of the statement and thus before the game reads
    // the file. The addresses in it lead to no practice server, so reaching the lobby proves that
    // they were replaced.
    std::ofstream(files + "/config.json") << R"({
        "gatewayUrl": "http://127.0.0.1:1/main", "qentUrl": "http://127.0.0.1:1/second",
        "gameServer": "http://127.0.0.2:1", "contentUrl": "http://127.0.0.1:1",
        "role": "somebody", "storeId": "gplay", "appId": "7"})";
    play({TO_LOBBY});
}

TEST_F(Start, LeavesAloneWhatElseLiesInItsFolders) {
    // The files are written into the game's own cache and data folders before it starts, under
    // names that it doesn't use itself.
    const platform::WritableFolder folder(home.string());
    for (const char* file : {"cache/photos/holiday", "data/assets/common/mine"}) folder.write(file, "mine");
    play({"until guest_btn"});
    for (const char* file : {"cache/photos/holiday", "data/assets/common/mine"})
        EXPECT_TRUE(folder.has(file));
}

TEST_F(Start, ScriptsReachTheLobbyAndTheServers) {
    play({R"(servers {"player": {"level": 60}})", TO_LOBBY});
    // The level was set in the first run; here it is read before the second script begins, so it
    // must come from what the servers saved.
    play({TO_LOBBY}, [](practice::BackEnds& servers) { EXPECT_EQ(servers.world.byId("100001")->level, 60); });
}

TEST_F(Start, BalancesThatDidNotComeAreAskedForAgain) {
    commands["refresh"] = [](platform::Beans& beans, auto) {
        beans.events().dispatch(DataEvent(UserGetDataEvent::INVENTORY, beans.find<MainUserModel>()->userVO));
    };
    // The command asks once and is refused. The new coins can appear only if the game repeats the
    // request by itself until the four refusals are used up.
    play({TO_LOBBY, R"(servers {"player": {"coins": 4321}})",
          R"(servers {"fault": {"route": "GET /main/users/", "times": 4, "status": 429}})", "refresh",
          "until CoinBar/4321 90"});
}

TEST_F(Start, AFailedLoadIsTriedAgain) {
    // The first answer about levels can't be read; after the tap on the alert, the next one leads
    // on to the lobby.
    play({"until guest_btn", "tap guest_btn", "until alert", "tap alert/0", "until lobby_state"},
         [](practice::BackEnds& servers) { servers.faults = {{.route = "/levels", .unreadable = true}}; });
}

TEST_F(Start, AsksAgainUntilTheServersCanBeReached) {
    play({"until alert", "log error*Ping Error statusCode=503", "tap alert/0", //
          "until DISPLAY_ALERT", "log error*Ping Error statusCode=0", "tap alert/0", "until guest_btn"},
         [](practice::BackEnds& servers) {
             // The two faults are spent one after the other: the first request gets 503, the
             // second waits too long and is logged with status 0, and the third is answered.
             servers.faults = {{.route = "GET /info", .status = 503}, {.route = "GET /info", .delay = 9}};
         });
}

TEST_F(Start, WaitsForTheEndOfMaintenance) {
    play({"until alert", "log error*Maintenance call Error statusCode=404", "tap alert/0", //
          "until DISPLAY_ALERT", "wait 1", "tap alert/0", "until guest_btn"},
         [](practice::BackEnds& servers) {
             // The first question about maintenance fails with 404, which is an error and not a
             // notice. Asked again, the game learns of the maintenance, and a later tap gets
             // through once the timer has ended it.
             servers.maintenance = true;
             servers.faults = {{.route = "/maintenance", .status = 404}};
             platform::Loop::current().timer(1, 1, [&] { servers.maintenance = false; });
         });
}

TEST_F(Start, AsksForUpdates) {
    const char* const store = "until log info*would open https://store.example";
    // A required update leads to the shop and then back to the alert. A suggested one lets the
    // player into the lobby first, and an answer that can't be read keeps nobody out.
    play({"until alert", "tap alert/0", store, "wait 3", "until init_state", "until splash", "until alert 0"},
         [](practice::BackEnds& servers) { servers.version = "REQUIRED_UPGRADE"; });
    play({"until guest_btn", "tap guest_btn", "until lobby_state", "until alert", "tap alert/1", store},
         [](practice::BackEnds& servers) { servers.version = "SUGGESTED_UPGRADE"; });
    play({"until lobby_state"},
         [](practice::BackEnds& servers) { servers.faults = {{.route = "/version", .unreadable = true}}; });
}

TEST_F(Start, AnUpdateThatIsDemandedLateHoldsTheGameUpAllTheSame) {
    play({"until guest_btn", "until alert", "tap alert/0", "until log info*would open https://store.example",
          "wait 3", "until alert 0"},
         [](practice::BackEnds& servers) {
             servers.version = "REQUIRED_UPGRADE";
             // The delay lets the login button appear before the demand arrives, so the alert must
             // come over a game that is already under way.
             servers.faults = {{.route = "/version", .delay = 8}};
         });
}

TEST_F(Start, SaysSoWithoutAConfiguration) {
    // This folder is never created, so neither the configuration nor pictures and sounds can be
    // found, and still an alert must show.
    files = home / "nothing";
    play({"until alert", "until init_state",
          "log error*Environment properties file doesn't exist config.json", "mistake has no texture",
          "mistake has no sound"});
}

} // namespace

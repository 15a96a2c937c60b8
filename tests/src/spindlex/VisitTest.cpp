/*
 * Plays whole visits to the prize wheel as scripts, from the lobby into a room, through spins and
 * claims, and back. A script is a list of text commands that run in order: they set up the
 * servers, tap, wait for events and look for log lines. A fault has to be set before the step
 * whose request it should hit. The visits meet lost, cut and refused answers, damaged files and
 * maintenance.
 */
#include "src/shared/app/Collections.h"
#include "src/shared/app/Players.h"
#include "tests/src/app/Play.h"

#include <filesystem>

namespace bingo {
namespace {

namespace fs = std::filesystem;

constexpr const char *FULL_METER = R"(servers {"player": {"meters": {"classic_bingo": 8}, "cash": 4}})",
                     *INTO_ROOM = "room classic_bingo", *TO_WHEEL = "until spindlex_state 200 by wheel",
                     *RESULT = "until SpindlexScreenViewEvent.VIEW_SHOWN";

const std::string MAINTENANCE = R"(servers {"maintenance": true})";

// LOST is for a request that the servers carried out although its answer didn't arrive; CUT comes
// with a 503 status instead.
constexpr const char *CUT = R"("cut": true, "status": 503)", *LOST = R"("cut": true, "done": true)";

// The second argument is pasted in as it is, so it has to consist of complete JSON members.
std::string fault(const std::string& route, const std::string& how) {
    return R"(servers {"fault": {"route": ")" + route + "\", " + how + "}}";
}

using Visit = Play;

TEST_F(Visit, LeadsFromTheRoomToPrizesAndBack) {
    // 40 and 30 make 70, whose claim first gets a null body and goes through after alert/1, for
    // 500 coins. The next turn stops at 95 and is collected at once, for 5 cash. Although the
    // progressions request is cut then, the player must still get back to the room.
    play({FULL_METER,
          R"(servers {"spins": [40, 30, 95, 50]})",
          TO_LOBBY,
          INTO_ROOM,
          TO_WHEEL,
          R"(servers {"cut_links": true})", // of the room that is left
          "until AppEvent.LOADING_HIDDEN",
          "swipe 620,260 620,790",
          RESULT,
          "tap playAgain",
          "until click_btn",
          fault("/spindlex_reward", R"("status": 200, "body": "null")"),
          "tap click_btn",
          "until alert/1",
          "wait 1",
          "tap alert/1",
          RESULT,
          "log Claimed spindlex reward*coins*500",
          "tap playAgain",
          "until click_btn",
          "tap click_btn",
          RESULT,
          fault("/spindlex_progressions/classic_bingo", CUT),
          "tap collect",
          "until game_state",
          "log Claimed spindlex reward*cash*5",
          "until AppEvent.LOADING_HIDDEN"});
}

TEST_F(Visit, GrantsAndChargesOnceWhenAnswersAreLost) {
    commands["has-two-items-and-no-cash"] = [](platform::Beans& beans, auto) {
        int items = 0;
        // The turns score 40 + 25 = 65 and 85, worth one item each. Summing quantities shows it if
        // the repeated claim granted the same item twice.
        for (const auto& item : beans.find<CollectionModel>()->collectionItemList) items += item->quantity;
        EXPECT_EQ(items, 2);
        EXPECT_EQ(beans.find<MainUserModel>()->inventory.cash, 0);
    };
    play({FULL_METER, R"(servers {"spins": [40, 25, 85, 50]})", TO_LOBBY, INTO_ROOM, TO_WHEEL,
          "until AppEvent.LOADING_HIDDEN", "until SpindlexScreenViewEvent.VIEW_SHOWN by click_btn",
          "tap playAgain", fault("/spindlex_reward", LOST),
          "until SpindlexScreenViewEvent.VIEW_SHOWN by click_btn alert/1",
          fault("/spindlex_spin_purchases", LOST), "until SpindlexScreenViewEvent.VIEW_HIDDEN by playAgain",
          "until SpindlexScreenViewEvent.VIEW_SHOWN by click_btn", "tap collect",
          "until CollectionsEvent.SHOW_COLLECTIONS", "wait 1", "has-two-items-and-no-cash"});
}

TEST_F(Visit, GivesNoPrizeThatTheServersRefuse) {
    const std::string refused = fault("/spindlex_reward", R"("status": 404)");
    // Two faults wait for the last claim, a cut and a 404. Each uses up one attempt, so alert/1 is
    // tapped twice before the keys come.
    play({FULL_METER, R"(servers {"spins": [70, 5]})", TO_LOBBY, INTO_ROOM, TO_WHEEL,
          "until AppEvent.LOADING_HIDDEN", "until SpindlexScreenViewEvent.VIEW_SHOWN by click_btn",
          // These coins come from elsewhere.
          R"(servers {"player": {"coins": 9000}})", refused, "tap collect", "until alert/0",
          "until game_state by alert/0", "until AppEvent.LOADING_HIDDEN",
          // The turn is still there.
          TO_WHEEL, "until AppEvent.LOADING_HIDDEN", "until SpindlexScreenViewEvent.VIEW_SHOWN by click_btn",
          "tap playAgain", fault("/spindlex_reward", CUT), refused, "until alert/1 by click_btn", "wait 1",
          "tap alert/1", "wait 1", "tap alert/1", RESULT, "log Claimed spindlex reward*keys*3*"});
}

TEST_F(Visit, ThatCannotBeginEndsWithAnAlert) {
    // The program's files, with a model of the test's own.
    files = home / "app";
    for (const auto& entry : fs::recursive_directory_iterator("build/app")) {
        const fs::path same = files / entry.path().lexically_relative("build/app");
        fs::create_directories(same.parent_path());
        // Folders are real and files are links, so the model can be taken away without touching
        // the build.
        if (!entry.is_directory()) fs::create_symlink(fs::absolute(entry), same);
    }
    const fs::path model = files + "/assets/spindlex/spindlex.glb";
    commands["remove-model"] = [&](auto&, auto) { fs::remove(model); };
    // Needs remove-model to have run before: copy_file fails if the target exists, and resizing
    // through the link would cut the build's own model.
    commands["cut-model"] = [&](auto&, auto) {
        fs::copy_file("build/app/assets/spindlex/spindlex.glb", model);
        fs::resize_file(model, fs::file_size(model) / 2);
    };

    std::vector<std::string> script{TO_LOBBY};
    // Each round starts and ends in the lobby, so all of them can follow one another in one
    // script.
    for (const std::string& trouble : {fault("/spindlex_spin", CUT), fault("/maintenance", CUT), MAINTENANCE,
                                       std::string("remove-model"), std::string("cut-model")})
        script.insert(script.end(), {FULL_METER, INTO_ROOM, "until game_state", trouble, TO_WHEEL,
                                     "until alert/0", R"(servers {"maintenance": false})",
                                     "until lobby_state by alert/0", "until AppEvent.ACTIVE_LOBBY"});
    play(script);
}

TEST_F(Visit, EndsWithARestartIfTheStoreFindsMaintenance) {
    // With the cash at 0, playAgain leads to the store instead of a purchase, and maintenance
    // begins just before that tap.
    play({FULL_METER, R"(servers {"spins": [40, 30]})", TO_LOBBY, INTO_ROOM, TO_WHEEL,
          "until AppEvent.LOADING_HIDDEN", R"(servers {"player": {"cash": 0}})", "tap click_btn", RESULT,
          "tap playAgain", "until click_btn", "tap click_btn", RESULT, MAINTENANCE, "tap playAgain",
          "until alert/0", R"(servers {"maintenance": false})", "until AppEvent.SPINDLEX_CLEARED by alert/0",
          "until lobby_state by guest_btn"});
}

} // namespace
} // namespace bingo

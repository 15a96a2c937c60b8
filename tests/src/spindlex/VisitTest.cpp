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

std::string fault(const std::string& route, const std::string& how = R"("status": 503)") {
    return R"(servers {"fault": {"route": ")" + route + "\", " + how + "}}";
}

using Visit = Play;

TEST_F(Visit, LeadsFromTheRoomToPrizesAndBack) {
    play({FULL_METER,
          R"(servers {"spins": [40, 30, 95, 50]})",
          TO_LOBBY,
          INTO_ROOM,
          TO_WHEEL,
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
          fault("/spindlex_progressions/classic_bingo"),
          "tap collect",
          "until game_state",
          "log Claimed spindlex reward*cash*5",
          "until AppEvent.LOADING_HIDDEN"});
}

TEST_F(Visit, GrantsAndChargesOnceWhenAnswersAreLost) {
    const std::string lost = R"("status": 503, "done": true)";
    commands["has-two-items-and-no-cash"] = [](platform::Beans& beans, auto) {
        int items = 0;
        for (const auto& item : beans.find<CollectionModel>()->collectionItemList) items += item->quantity;
        EXPECT_EQ(items, 2);
        EXPECT_EQ(beans.find<MainUserModel>()->inventory.cash, 0);
    };
    play({FULL_METER, R"(servers {"spins": [40, 25, 85, 50]})", TO_LOBBY, INTO_ROOM, TO_WHEEL,
          "until AppEvent.LOADING_HIDDEN", "until SpindlexScreenViewEvent.VIEW_SHOWN by click_btn",
          "tap playAgain", fault("/spindlex_reward", lost),
          "until SpindlexScreenViewEvent.VIEW_SHOWN by click_btn alert/1",
          fault("/spindlex_spin_purchases", lost),
          "until SpindlexScreenViewEvent.VIEW_HIDDEN by playAgain alert/0",
          "until SpindlexScreenViewEvent.VIEW_SHOWN by click_btn", "tap collect",
          "until CollectionsEvent.SHOW_COLLECTIONS", "wait 1", "has-two-items-and-no-cash"});
}

TEST_F(Visit, ThatCannotBeginEndsWithAnAlert) {
    // The program's files, with a model of the test's own.
    files = home / "app";
    for (const auto& entry : fs::recursive_directory_iterator("build/app")) {
        const fs::path same = files / entry.path().lexically_relative("build/app");
        fs::create_directories(same.parent_path());
        if (!entry.is_directory()) fs::create_symlink(fs::absolute(entry), same);
    }
    const fs::path model = files + "/assets/spindlex/spindlex.glb";
    fs::remove(model);
    commands["cut-model"] = [&](auto&, auto) {
        fs::copy_file("build/app/assets/spindlex/spindlex.glb", model);
        fs::resize_file(model, fs::file_size(model) / 2);
    };

    std::vector<std::string> script{TO_LOBBY};
    for (const std::string& trouble :
         {fault("/spindlex_spin"), std::string("# no model"), std::string("cut-model"), MAINTENANCE})
        script.insert(script.end(),
                      {FULL_METER, INTO_ROOM, "until game_state", trouble, TO_WHEEL, "until alert/0",
                       "until lobby_state by alert/0", "until AppEvent.ACTIVE_LOBBY"});
    play(script);
}

TEST_F(Visit, EndsWithARestartIfTheStoreFindsMaintenance) {
    play({FULL_METER, R"(servers {"spins": [40, 30]})", TO_LOBBY, INTO_ROOM, TO_WHEEL,
          "until AppEvent.LOADING_HIDDEN", R"(servers {"player": {"cash": 0}})", "tap click_btn", RESULT,
          "tap playAgain", "until click_btn", "tap click_btn", RESULT, MAINTENANCE, "tap playAgain",
          "until alert/0", R"(servers {"maintenance": false})", "until AppEvent.SPINDLEX_CLEARED by alert/0",
          "until lobby_state by guest_btn"});
}

} // namespace
} // namespace bingo

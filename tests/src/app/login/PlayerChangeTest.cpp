/*
 * Plays scripted sessions of the whole game, in which one account follows another on the same
 * device. The steps tap, wait for something to appear and change the servers, while commands added
 * by the test look into the game's models and the tracked events. What belonged to the earlier
 * player must be gone, and what belongs to a guest must still be there.
 */
#include "src/shared/app/Extras.h"
#include "tests/src/app/Play.h"

using namespace bingo;

namespace {

using ChangeOfAccount = Play;

/// Nora plays in a room for experts, and sends Leo a gift. Some answers for Ada, who comes next, fail.
TEST_F(ChangeOfAccount, LeavesNothingOfTheLastPlayer) {
    // Set by the callback given to play() below. The analytics command uses it without a check, so
    // it may only run once the callback has been called.
    practice::BackEnds* servers = nullptr;
    commands["letters"] = [](platform::Beans& beans, const std::string& expected) {
        const auto& meters = *beans.find<SpindlexProgressionModel>();
        EXPECT_EQ(std::to_string(meters.getProgressionByRoomId("hobbanet")), expected);
    };
    // Takes the tracked events away while checking them, so the second check sees only what came
    // after the first and isn't misled by Nora's events.
    commands["named-in-analytics"] = [&](auto&, const std::string& expected) {
        bool isNamed = false;
        for (const std::string& event : std::exchange(servers->tracked, {}))
            isNamed |= event.find("partner-") != event.npos;
        EXPECT_EQ(isNamed ? "yes" : "no", expected);
    };
    // 99 failures outlast the session. Ada's progress therefore can't come from the server and
    // overwrite Nora's 4 letters: the expected 0 appears only if the game cleared them itself.
    const auto fail = [](const std::string& route) {
        return R"(servers {"fault": {"status": 503, "times": 99, "route": ")" + route + "\"}}";
    };
    play({"person 900000000000001",
          "until btn_connect",
          "tap btn_connect",
          TO_LOBBY,
          R"(servers {"player": {"meters": {"hobbanet": 4}}})",
          "room hobbanet",
          "until lobbyBtn by settings",
          "until AppEvent.ACTIVE_LOBBY by lobbyBtn",
          "letters 4",
          "until friend/gift_box by friendBarBtnImg",
          "until prize by friend#1",
          "until FriendBarEvent.HIDE by closeLabel",
          "until btn_fb by gear",
          "until btn_connect by btn_fb",
          "named-in-analytics yes",
          fail("/summary"),
          fail("/spindlex_progressions"),
          "person 900000000000003",
          "tap btn_connect",
          TO_LOBBY,
          "letters 0",
          "named-in-analytics no",
          "until play_label",
          "until friend/gift_box#5 by friendBarBtnImg", // all five in sight
          "until FriendBarEvent.HIDE by closeLabel",
          "until free_coins_earn by CoinBar/slot_right",
          "until alert by free_coins_earn",
          "dismiss alert/0",
          "until alert by free_coins_check"},
         [&](practice::BackEnds& backEnds) { servers = &backEnds; });
}

TEST_F(ChangeOfAccount, AGuestWhoConnectsKeepsTheAccountWhereAMembersSessionHasEnded) {
    play({"person 900000000000001", "until btn_connect", "tap btn_connect", TO_LOBBY});
    // First Nora's saved session is refused, and the player goes on as a guest. Then the guest's
    // attempt to connect fails at the log-in, and is repeated from the choice.
    play({R"(servers {"fault": {"route": "/login", "status": 403}})", "until alert/0", "tap alert/0",
          "wait 2", "tap guest_btn", "until AppEvent.ACTIVE_LOBBY 30 by collect_btn alert/0",
          "dismiss closeBtn alert/0", "person 900000000000009",
          R"(servers {"fault": {"route": "/login", "status": 400}})", "until btn_fb by gear",
          "until alert/0 by btn_fb", "tap alert/0", "wait 2", "tap btn_connect",
          "until AppEvent.ACTIVE_LOBBY 30 by collect_btn alert/0"});
    // A last short run gives access to the servers' world: the account must be attached to the
    // first guest, and the second try must not have made another player.
    play({"quit"}, [](practice::BackEnds& servers) {
        EXPECT_EQ(servers.world.byId("100001")->facebookId, "900000000000009");
        EXPECT_FALSE(servers.world.byId("100002"));
    });
}

} // namespace

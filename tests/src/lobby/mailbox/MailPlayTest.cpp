#include "src/lobby/mailbox/MailboxModel.h"
#include "src/shared/app/Players.h"
#include "tests/src/app/Play.h"

using namespace bingo;

namespace {

struct MailPlay : Play {
    MailPlay() {
        commands["mails"] = [](platform::Beans& beans, const std::string& count) {
            EXPECT_EQ(std::to_string(beans.find<MailboxModel>()->numMailboxItems.get()), count);
        };
    }
    static constexpr const char* OPEN = "tap mailboxBtnImg";
};

TEST_F(MailPlay, ANewcomerClaimsALinkOnce) {
    play({TO_LOBBY, "link bingo://open/rewardable_links/welcome",
          "link bingo://open/rewardable_links/fans_2000", "log a second reward with id fans_2000",
          "until claim_label", "wait 1", "tap reward_btn", "until CoinBar/2250", "wait 1", //
          "link bingo://open/rewardable_links/unknown", "until log id unknown not validated!",
          R"(servers {"fault": {"route": "message_claims", "status": 409}})",
          "link bingo://open/rewardable_links/welcome", "until s2", "dismiss reward_btn alert/0", OPEN,
          "until MailboxEvent.OPEN", "until CoinBar/2250 0"});
}

TEST_F(MailPlay, ALinkWhoseArtFailedComesWithTheNextMessages) {
    play({TO_LOBBY, R"(servers {"fault": {"route": "rewardable_linksAtlas.png", "times": 2, "status": 404}})",
          "link bingo://open/rewardable_links/welcome", "until RewardableEvent.REWARDABLE_UPDATED",
          "dismiss alert/0", OPEN, "until CoinBar/2250 by closeBtn reward_btn"});
}

TEST_F(MailPlay, GiftsAreCollectedAndTheNextPlayerSeesOnlyHerOwn) {
    commands["knows_no_friends"] = [](platform::Beans& beans, const std::string&) {
        EXPECT_FALSE(beans.find<MainUserModel>()->canGetFbFriends());
    };
    play({"person 900000000000001",
          "until btn_connect",
          "wait 1",
          "tap btn_connect",
          TO_LOBBY,
          "mails 3", // two gifts and another game
          OPEN,
          "until gift",
          "wait 1",
          "tap gift/mail_btn",
          "until InventoryEvent_updated",
          "until message/delete",
          "tap gift/mail_btn",
          "until message/delete",
          "mails 1", //
          "tap promotion/mail_btn",
          "log would open*/pages/other_games",
          "mails 0",
          "tap closeBtn",
          "wait 1", //
          OPEN,
          "until vinsamail",
          "log onAdReceived : Penguin Post",
          "dismiss closeBtn", //
          "tap gear",
          "wait 1",
          "tap btn_fb",
          "until guest_btn",
          TO_LOBBY,
          "knows_no_friends",
          "mails 1", //
          OPEN,
          "until fbmail",
          "mails 2"});
}

TEST_F(MailPlay, ANewcomersGiftsWaitWhateverRoomIsVisited) {
    const std::string settings = "until lobbyBtn by settings";
    const std::string back = "until AppEvent.ACTIVE_LOBBY by lobbyBtn";
    play({"person 900000000000009", "until btn_connect", "wait 1", "tap btn_connect", TO_LOBBY,
          "until messages/03", "room classic_bingo",
          R"(servers {"fault": {"route": "/incoming_messages", "times": 99, "status": 503}})",
          "until AppEvent.LOADING_HIDDEN", settings, back, "until messages/03 1"});
    // Who taps a room before the lobby is ready gets the mail afterwards.
    play({"until AppEvent.HIDE_LOADING", "room classic_bingo", "until AppEvent.LOADING_HIDDEN", settings,
          back, "until messages"});
}

TEST_F(MailPlay, TheEntryShowsTheBoardFirstAndThenAllThatWaitedInOrder) {
    play({R"(servers {"daily_chip": true, "player": {"experience": 5}})",
          "link bingo://open/rewardable_links/welcome",
          "until dropDailyChip_btn by guest_btn collect_btn",
          "wait 1",
          "tap dropDailyChip_btn",
          "wait 5",
          "tap middle",
          "until skip",
          "tap skip", //
          "until claim_label",
          "wait 1",
          "tap reward_btn", //
          "until offer20tickets",
          "wait 1",
          "tap closeBtn", //
          "until save_now",
          "wait 1",
          "tap closeBtn", //
          "until ad_btn",
          "wait 1",
          "tap closeBtn",
          "wait 1",
          OPEN,
          "until fbmail"});
}

TEST_F(MailPlay, TheMailboxOpensWhateverBecomesOfTheCrossPromotion) {
    std::vector<std::string> script = {TO_LOBBY};
    const auto open = [&](std::string orders, std::string mails) {
        script.insert(script.end(), {orders, OPEN, "until MailboxEvent.OPEN 5", "mails " + mails, "wait 1",
                                     "tap closeBtn", "wait 1"});
    };
    for (const std::string fault :
         {R"("silent": true)", R"("throws": true)", R"("notice": "AD_CALL_FAILED", "text": "No")",
          R"("notice": "AD_RECEIVED", "text": "{")"})
        open(R"(phone {"fault": {"call": "getData", )" + fault + "}}", "1");
    open(R"(servers {"fault": {"route": "fruit-tumble", "times": 2, "status": 404}})", "2");
    open(R"(phone {"fault": {"call": "getData", "notice": "AD_RECEIVED", "text": "{\"status\": 404}"}})",
         "2");
    script.insert(script.end(),
                  {R"(phone {"fault": {"call": "showedAdData", "throws": true}})", OPEN, "until promotion",
                   "wait 1", "tap promotion/mail_btn", "log showedAdData failed", "mails 1"});
    play(script);
}

} // namespace

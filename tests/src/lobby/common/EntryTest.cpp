/*
 * Plays whole sessions as scripts against practice servers, from the start screens into the lobby
 * and on through rooms and restarts, with answers that are late, missing or changed on the way.
 * The steps of a script run in order, and an "until" step waits for what it names. A "servers"
 * step changes the answers in mid-session, while a function passed to play() gets hold of the
 * servers themselves. Tests add steps of their own through commands, whose function gets the text
 * after the step's name.
 */
#include "src/app/common/views/Skeleton.h"
#include "src/lobby/mailbox/MailboxEvents.h"
#include "src/lobby/offers/OffersEvents.h"
#include "src/lobby/starterpack/StarterPackEvents.h"
#include "src/lobby/welcome/WelcomeEvents.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "tests/src/app/LostArt.h"
#include "tests/src/app/Play.h"

using namespace bingo;

namespace {

using LobbyEntry = Play;
using practice::BackEnds;

TEST_F(LobbyEntry, LeadsIntoARoomAndBackWithFreshData) {
    // Player and settings change while the room is open, so P_gold and the ribbon on tullix have
    // to come from data fetched on the way back. The swipe turns the ring to tullix.
    play({TO_LOBBY, "tap classic_bingo", "until game_state", "dismiss closeBtn",
          R"(servers {"player": {"level": 2, "meters": {"classic_bingo": 2}}})",
          R"(servers {"settings": {"featured_room_id": "tullix"}})", //
          "tap settings", "wait 1", "tap lobbyBtn", "until AppEvent.ACTIVE_LOBBY", "until P_gold",
          "swipe 900,400 400,400", "until tullix/light_A", "until tullix/ribbon_feat 0", "until play_label"});
}

TEST_F(LobbyEntry, StaysOpenForDaysAndIsRenewedOnceAnHourWhileItIsInSight) {
    // Filled by the function passed to play() below, so "renewals" works inside that script alone.
    BackEnds* servers = nullptr;
    // A renewal asks for the daily reward, as the start does, hence the minus one. Answers other
    // than 200 don't count.
    commands["renewals"] = [&](platform::Beans&, const std::string& count) {
        const auto isOne = [](const std::string& request) { return request.ends_with("daily_reward 200"); };
        EXPECT_EQ(std::to_string(std::ranges::count_if(servers->journal, isOne) - 1), count);
    };
    const char* const box = "until prize 10 by friend#1";
    // 90000 seconds are 25 hours, yet one long sleep makes one renewal, not 25, and the friend can
    // be given something again. 4000 seconds, over an hour, bring none in the background or in a
    // room; the second comes with the foreground and the third with the return to the lobby.
    play({"person 900000000000009",
          "until AppEvent.ACTIVE_LOBBY by btn_connect collect_btn",
          "dismiss closeBtn",
          "until friend/gift_box by friendBarBtnImg",
          "wait 1",
          box,
          "wait 3",
          R"(servers {"daily_chip": true})",
          "sleep 90000",
          "until free_chip 10",
          box,
          "renewals 1",
          "background",
          "sleep 4000",
          "wait 60",
          "renewals 1",
          "foreground",
          "wait 1",
          "renewals 2",
          "room classic_bingo",
          "until game_state",
          "sleep 4000",
          "wait 10",
          "renewals 2",
          "until lobbyBtn by settings",
          "until AppEvent.ACTIVE_LOBBY by lobbyBtn",
          "renewals 3"},
         [&](BackEnds& all) { servers = &all; });
}

TEST_F(LobbyEntry, DoesNotWaitForWhatIsOptionalAndTakesItLate) {
    play({"until guest_btn", "tap guest_btn", "until lobby_state 17", TO_LOBBY, "until P_gold"},
         [](BackEnds& servers) {
             servers.control({{"player", {{"meters", {{"classic_bingo", 2}}}}}});
             // These answers are 16 seconds late. The script still reaches the lobby, and P_gold
             // at its end shows that late progress is taken.
             for (const char* route : {"/version", "/sales", "/summary", "/ads", "/spindlex_progressions",
                                       "/disabled_mixpanel_events"})
                 servers.faults.push_back({.route = route, .delay = 16});
         });
}

TEST_F(LobbyEntry, ASlowMaintenanceCheckHoldsNoStoreAndOpensNoneInTheNextScene) {
    commands["no-store"] = [](platform::Beans& beans, auto) {
        EXPECT_FALSE(beans.find<Skeleton>()->popupsContainer->find("tickets_10"));
    };
    // Set anew before each tap on the store. The first store must open without waiting out the 9
    // seconds. After the second tap a room is entered, and "wait 9" lets the late answer arrive
    // before "no-store" looks.
    const std::string slow = R"(servers {"fault": {"route": "/maintenance", "delay": 9}})";
    play({TO_LOBBY, slow, "tap storeBtnImg", "until tickets_10 4", "dismiss closeBtn", //
          slow, "tap storeBtnImg", "room classic_bingo", "until AppEvent.LOADING_HIDDEN", "wait 9",
          "no-store"});
}

TEST_F(LobbyEntry, WhatLoadsForLongIsThereAMomentLater) {
    // Closing the notice doesn't give up the load: a later tap on the same button opens the
    // screen. The board's art, for one, is 8 seconds late, and the script waits 3 more after the
    // notice before it taps again.
    play({R"(servers {"fault": {"route": "gameGuideAtlas.png", "delay": 12}})",
          R"(servers {"fault": {"route": "daily_zorvikAtlas.png", "delay": 8}})", TO_LOBBY, //
          "tap announcement", "background", "wait 4", "foreground", "until STILL_LOADING 5.1", "tap alert/0",
          "wait 1", "tap announcement", "until GameGuideEvent.OPEN 3", "dismiss closeBtn", //
          "tap board", "until STILL_LOADING 5.1", "tap alert/0", "wait 3", "tap board", "until skip 4"});
    // The offer that greets who has played before.
    play({R"(servers {"fault": {"route": "/media/offers", "delay": 15}})",
          R"(servers {"daily_chip": false, "player": {"level": 3, "spins": 0}})",
          "until AppEvent.ACTIVE_LOBBY", "wait 1", "tap announcement", "until STILL_LOADING 8", "tap alert/0",
          "dismiss closeBtn", "tap announcement", "until OffersPackEvent.OPEN 6"});
}

TEST_F(LobbyEntry, EachFailureIsSkippedOrToldAndTriedAgain) {
    play({"until guest_btn", "tap guest_btn",                        //
          "until alert", "log info*get datas failed", "tap alert/0", // a catalogue
          "until DISPLAY_ALERT", "tap alert/0",                      // the power-ups
          "until File2LoadEvent/FAILED", "tap alert/0",              // the art
          TO_LOBBY, "until play_label"},
         [](BackEnds& servers) {
             // The first two are skipped without a word. The others raise alerts, and the next
             // request has to succeed, because one tap on each alert is enough to go on.
             for (const char* route :
                  {"/summary", "/disabled_mixpanel_events", "/patterns", "100001/powerups"})
                 servers.faults.push_back({.route = route, .status = 404});
             servers.faults.push_back({.route = "facebookrewardAtlas.png", .times = 2, .status = 404});
         });
}

TEST_F(LobbyEntry, NoScreenWhoseArtFailsHoldsItUp) {
    // Stands first in both scripts, so that the art is lost before the lobby asks for it. The
    // first script ends by giving the player experience, which makes the second that of a
    // returning player.
    commands["lose-art"] = [](platform::Beans& beans, auto) {
        for (const auto& init : {AppEvent::INIT_HEADER, HardCurrencyPluginEvent::INIT_HARD_CURRENCY,
                                 SoftCurrencyPluginEvent::INIT_SOFT_CURRENCY,
                                 WelcomePluginEvent::INIT_WELCOME, OffersPluginEvent::INIT_OFFERS,
                                 StarterPackPluginEvent::INIT_STARTER_PACK, MailboxPluginEvent::INIT_MAILBOX})
            loseBundle(beans, init.text());
    };
    // The first three are tried again, the welcome is left out, and the mailbox opens when it is asked again.
    play({"lose-art", "until AppEvent.ACTIVE_LOBBY by guest_btn alert/0", "until CoinBar/1750", "wait 1",
          "tap mailboxBtnImg", "until File2LoadEvent/FAILED", "wait 1", "tap mailboxBtnImg", "until fbmail",
          "dismiss closeBtn", "tap KeyBar/slot_right", "until keys_5", "dismiss closeBtn",
          "tap CashBar/slot_right", "until cash55", R"(servers {"player": {"experience": 5}})"});
    // Who has played before gets the ad that waits behind the offer and the starter pack.
    play({"lose-art", "until AppEvent.ACTIVE_LOBBY by alert/0", "until ad_btn", "dismiss closeBtn",
          "tap mailboxBtnImg", "until File2LoadEvent/FAILED"});
}

TEST_F(LobbyEntry, AnAdWithoutItsPictureMakesWayForTheNextWithoutAWord) {
    // Nine failures keep the picture away even if it is asked for again. The button must then show
    // another ad, which leads to the offer.
    play(
        {R"(servers {"player": {"level": 3}, "fault": {"route": "/buttons/tickets", "status": 404, "times": 9}})",
         "until AppEvent.ACTIVE_LOBBY by guest_btn collect_btn", "dismiss closeBtn", "tap announcement/ad",
         "until offer_close"});
}

TEST_F(LobbyEntry, AFriendsGiftWhoseAnswerIsLostStillReachesTheBalances) {
    // The servers carry the gift out but cut the answer, so the new balances can't come from the
    // reply and have to be fetched.
    play({"until btn_connect", "person 900000000000001", "tap btn_connect", TO_LOBBY, "tap friendBarBtnImg",
          "wait 1.5", R"(servers {"fault": {"route": "/outgoing_messages", "cut": true, "done": true}})",
          "tap friend#1", "until events/input/user_powerups_response_event 20"});
}

TEST_F(LobbyEntry, AFriendsPictureThatFailedIsAskedForAgainWithTheFriendBar) {
    // The lobby opens without the picture, and the last step waits for a new request for it once
    // the friend bar is opened.
    play({R"(servers {"fault": {"route": "/picture", "times": 6, "status": 503}})", "person 900000000000001",
          "until AppEvent.ACTIVE_LOBBY by btn_connect", "dismiss closeBtn",
          "until http://practice.test/social/v2.2/900000000000002/picture?return_ssl_resources=1 "
          "by friendBarBtnImg"});
}

TEST_F(LobbyEntry, FriendsGiveGiftsAndMaintenanceHoldsTheRestartBack) {
    // One check reports maintenance and the next one fails; both leave the lobby at state 0 until
    // the alert is tapped to try again. The third lets the start go on. The empty gift box at the
    // end shows that the gift from before the restart is still known.
    play({"until btn_connect",
          "person 900000000000001",
          "tap btn_connect",
          TO_LOBBY,
          "tap friendBarBtnImg",
          "wait 1.5",
          "tap friend#1",
          "until prize",
          "until InventoryEvent_updated",
          "tap closeLabel",
          "wait 1",
          R"(servers {"maintenance": true})",
          "tap friendBarBtnImg",
          "until alert",
          "tap alert/0",
          "until DISPLAY_ALERT",
          "until lobby_state 0",
          R"(servers {"maintenance": false, "fault": {"route": "maintenance", "status": 404}})",
          "tap alert/0",
          "until log error*Maintenance call Error",
          "wait 1",
          "until lobby_state 0",
          "tap alert/0",
          "until init_state",
          TO_LOBBY,
          "tap friendBarBtnImg",
          "until friend/gift_box_empty"});
}

} // namespace

/*
 * Runs the controllers that load and keep the game's data together with their models against local
 * servers, and checks what remains after failures, delays, retries and logouts. after() dispatches
 * an event, lets the loop settle and returns the words that listeners have added to heard. A test
 * spoils coming answers through practice.backEnds->faults, changes the server side through
 * account, and counts requests in the journal with asked(). DoubtCtrl, which asks again for what
 * is uncertain, is added just by the tests that need it. Delayed answers and retries need the
 * loop's clock to be moved on as well.
 */
#include "src/shared/app/controller/facebook/FriendsCtrl.h"
#include "src/shared/app/controller/message/MessageCtrl.h"
#include "src/shared/app/controller/spindlex/SpindlexCtrl.h"
#include "src/shared/app/controller/startup/StartupAppServicesCtrl.h"
#include "src/shared/app/controller/user/DoubtCtrl.h"
#include "src/shared/app/controller/user/MainUserCtrl.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/service/facebook/SimulatorFBService.h"
#include "tests/src/shared/service/rest/RestPlay.h"

#include <algorithm>

namespace {

// The first is the network id of the player whose id in the game is the second. The third is the
// person whom the tests sign in to the network.
const std::string nora = "900000000000001", norasPlayer = "500001", mia = "900000000000009";

/// A signed-in guest, and all that loads and keeps the game's data, against the real local servers.
struct Data : RestPlay {
    std::shared_ptr<MobileAppConfigModel> config = make<MobileAppConfigModel>();
    std::shared_ptr<MainUserModel> mainUser = make<MainUserModel>();
    std::shared_ptr<StartupAppServicesCtrl> catalogues = make<StartupAppServicesCtrl>();
    std::string heard;

    Data() {
        config->storeId = "gplay";
        config->FBappId = "123";
        mainUser->userVO = UserVO::createUser(id, {}, true);
        mainUser->isGuestAccount = true;
        config->socialURL = practice.url() + "/social";
        beans.addAll({{config},
                      {mainUser},
                      {make<platform::Device>()},
                      {make<BingoPatternModel>()},
                      {make<RoomModel>()},
                      {make<UserModel>()},
                      {make<FriendModel>()},
                      {make<RewardModel>()},
                      {make<LevelModel>()},
                      {make<PowerupModel>()},
                      {make<GoodBundlesModel>()},
                      {make<AdsModel>()},
                      {make<SettingsModel>()},
                      {make<ServerTimeModel>()},
                      {make<PostalMessageModel>()},
                      {make<RewardableLinkModel>()},
                      {make<SimulatorFBService>()},
                      {make<SettingsCtrl>()},
                      {catalogues},
                      {make<AnnouncementController>()},
                      {make<MainUserCtrl>()},
                      {make<SpindlexProgressionModel>()},
                      {make<SpindlexProgressionCtrl>()},
                      {make<StartupMainUserCtrl>()},
                      {make<FBServiceCtrl>()},
                      {make<FriendsCtrl>()},
                      {make<GiftServiceCtrl>()},
                      {make<MessageCtrl>()}});
        // Both events add the same word, so heard doesn't tell which of the two loads has
        // completed.
        for (const auto& type : {StartupEvent::STARTUP_REST_SERVICES_COMPLETE,
                                 StartupEvent::STARTUP_RETRIEVE_MAIN_USER_DATA_COMPLETE})
            on(beans.events(), type, [this] { heard += "complete "; });
        on(beans.events(), InitFailedEvent::TYPE, [this] { heard += "failed "; });
        // The type is captured by value, because the loop variable is gone by the time the event
        // comes.
        for (const auto& type : {FriendDataEvent::COMPLETE, FbGetEvent::FRIENDS_INFOS_COMPLETE})
            on(beans.events(), type, [this, type] { heard.append(type.text()).append(" "); });
    }
    template <class T> T& the() { return *beans.find<T>(); }
    template <class E, class... Args> std::string after(const EventType<E>& type, Args&&... args) {
        return after(E(type, std::forward<Args>(args)...));
    }
    // Clears heard first, so the result covers this event alone. The clock isn't moved on here:
    // whatever comes later is still added to heard, and a test reads it there.
    std::string after(const Event& event) {
        heard.clear();
        dispatcher->dispatchEvent(event);
        loop.settle();
        return heard;
    }
    // Counts over the whole journal since the test began, by substring. A route that ends in a
    // space matches the end of the path and leaves out longer paths.
    auto asked(const std::string& route) {
        return std::ranges::count_if(practice.backEnds->journal,
                                     [&](const std::string& line) { return line.find(route) != line.npos; });
    }
    // Signing in alone isn't enough for the friends: the permissions have to be fetched too, since
    // they decide whether friends may be asked for.
    void logIntoNetwork(const std::string& person) {
        account->facebookId = person;
        after(FBLoginEvent(practice.backEnds->socialToken(person)));
        after(FBUserPermissionsEvent());
    }
};

TEST_F(Data, AllCataloguesComeAtOnceAndAreLinked) {
    practice.backEnds->featuredSince = practice.world.date();
    EXPECT_EQ(after(StartupEvent::STARTUP_REST_SERVICES_BEGIN), "complete ");
    const auto& rooms = the<RoomModel>().rooms;
    ASSERT_EQ(rooms.size(), getValues<RoomEnum>().size());
    // Rooms are kept by their index, and each must be linked to its rewards and patterns, which
    // come from other catalogues.
    EXPECT_TRUE(std::ranges::is_sorted(rooms, {}, [](const RoomPtr& room) { return room->index; }));
    for (const RoomPtr& room : rooms) {
        EXPECT_TRUE(room->daubRewardVO && !room->bingoRewardVO.empty() && room->bingoRewardVO[0]) << room->id;
        EXPECT_TRUE(!room->patternsVO.empty() && room->patternsVO[0]) << room->id;
        EXPECT_EQ(room->featured, room->id == "zorvik");
    }
    EXPECT_TRUE(the<LevelModel>().getLevelById(2)->rewardVO);
    EXPECT_TRUE(the<PowerupModel>().getPowerupById(PowerupEnum::DOUBLE_XP)->enabled);
    EXPECT_FALSE(the<GoodBundlesModel>().getAllStoreTickets().empty());
    EXPECT_FALSE(the<AdsModel>().getAdByPosition(AdPositionEnum::EL_FEATURED_ROOM).empty());
    EXPECT_NEAR(static_cast<double>(the<ServerTimeModel>().calculateNow()) / 1000, practice.world.date(), 1);
    // A second begin completes from what is already loaded, without a new request.
    EXPECT_EQ(after(StartupEvent::STARTUP_REST_SERVICES_BEGIN), "complete ");
    EXPECT_EQ(asked("/levels"), 1) << "once per run";

    // A changed setting takes effect when it is fetched again, and the mark moves from one room to
    // the other.
    practice.backEnds->settings["featured_room_id"] = "pemmock";
    after(SettingEvent(SettingEnum::FEATURED_ROOM_ID, config->storeId));
    EXPECT_TRUE(the<RoomModel>().getRoomById("pemmock")->featured);
    EXPECT_FALSE(the<RoomModel>().getRoomById("zorvik")->featured);
}

TEST_F(Data, ASecondTryAsksForWhatIsMissing) {
    // One unreadable answer and one 404 fail the start. The next try repeats these two requests
    // and leaves the levels alone, and the rooms aren't doubled by it.
    practice.backEnds->faults = {{.route = "/rooms", .unreadable = true}, {.route = "/ads", .status = 404}};
    EXPECT_EQ(after(StartupEvent::STARTUP_REST_SERVICES_BEGIN), "failed ");
    EXPECT_EQ(after(StartupEvent::STARTUP_REST_SERVICES_BEGIN), "complete ");
    EXPECT_EQ(asked("/rooms"), 2);
    EXPECT_EQ(asked("/levels"), 1);
    EXPECT_EQ(the<RoomModel>().rooms.size(), getValues<RoomEnum>().size());
}

TEST_F(Data, NothingStartsWithoutTheSettings) {
    // The settings are needed by the start as a whole, so their loss alone makes it fail.
    practice.backEnds->faults = {{.route = "/settings", .status = 404}};
    EXPECT_EQ(after(StartupEvent::STARTUP_REST_SERVICES_BEGIN), "failed ");
    EXPECT_EQ(after(StartupEvent::STARTUP_REST_SERVICES_BEGIN), "complete ");
    EXPECT_NE(the<SettingsModel>().getSettingById(SettingEnum::ENERGY_AUTOREFILL_PERIOD), "");
}

TEST_F(Data, RoomsAndAdsForOthersAreLeftOut) {
    // Kept are tullix and pemmock, ordered by index. A disabled room stays in the list without
    // being enabled, while a hidden one, an unknown id and a room without availability are left
    // out.
    after(RoomsResponseEvent(Json::parse(R"({"rooms": [
        {"id": "tullix", "availability": "active", "index": 3}, {"id": "dravel", "availability": "hidden"},
        {"id": "pemmock", "availability": "disabled", "index": 1}, {"id": "moon", "availability": "active"},
        {"id": "ystrel", "index": 2}]})")));
    const auto& rooms = the<RoomModel>().rooms;
    ASSERT_EQ(rooms.size(), 2u);
    EXPECT_EQ(rooms[0]->id, "pemmock");
    EXPECT_FALSE(rooms[0]->enabled());

    // The store's id is found in the ad's name without regard to case, so gplay matches
    // Sale_GPlay. An ad naming another store is dropped.
    after(AdsResponseEvent(AdSD{.id = "1", .name = "Sale_GPlay"}, AdSD{.id = "2", .name = "Sale_amazon"}));
    EXPECT_TRUE(the<AdsModel>().getAdById("1"));
    EXPECT_FALSE(the<AdsModel>().getAdById("2"));
}

TEST_F(Data, ThePlayersDataComesAfterEachLogIn) {
    after(StartupEvent::STARTUP_REST_SERVICES_BEGIN);
    EXPECT_EQ(after(StartupEvent::STARTUP_RETRIEVE_MAIN_USER_DATA), "complete ");
    EXPECT_TRUE(mainUser->isBornUser());
    EXPECT_TRUE(mainUser->dailyFirstConnection);
    EXPECT_EQ(mainUser->inventory.nextLevelVO->id, 2);
    EXPECT_EQ(mainUser->userVO->stats.level, 1);
    after(UserDailyRewardEvent(id));
    EXPECT_EQ(mainUser->inventory.spins, 1) << "though the servers gave it later than the balances";

    account->coins = 77;
    // The connection may fail without harm, but unreadable power-ups fail the load. The next lines
    // show that the connection alone doesn't stop it.
    practice.backEnds->faults = {{.route = "/connection", .status = 404},
                                 {.route = "/powerups", .unreadable = true}};
    EXPECT_EQ(after(StartupEvent::STARTUP_RETRIEVE_MAIN_USER_DATA), "failed ") << "without power-ups";
    practice.backEnds->faults = {{.route = "/connection", .status = 404}};
    EXPECT_EQ(after(StartupEvent::STARTUP_RETRIEVE_MAIN_USER_DATA), "complete ");
    EXPECT_EQ(mainUser->inventory.coins, 77);

    after(UserPowerupsResponseEvent(UserPowerupVO{PowerupEnum::DOUBLE_XP, 3}, UserPowerupVO{{}, 4}));
    EXPECT_EQ(mainUser->inventory.totalPowerups(), 3) << "a kind that the game doesn't know counts nowhere";
}

TEST_F(Data, ThePlayersOwnDataIsAskedForUntilItComesButNotThatOfStrangers) {
    beans.addAll({{make<DoubtCtrl>()}});
    // Both routes would fail twice. The player's own power-ups are asked for a third time and
    // arrive, while the messages for a stranger aren't asked for again.
    practice.backEnds->faults = {{.route = "/powerups", .times = 2, .status = 404},
                                 {.route = "/outgoing_messages/", .times = 2, .status = 404}};
    after(UserPowerupsEvent(id));
    after(UserGetOutgoingMessagesForFriendEvent(id, "stranger"));
    after(StateEvent(StartupEvent::COMPLETE));
    // The loop must settle after each stretch, so that an answer is handled and the next wait can
    // begin.
    for (int i = 0; i < 4; ++i) loop.run(5), loop.settle();
    EXPECT_EQ(asked("/powerups"), 3);
    EXPECT_EQ(asked("/outgoing_messages/"), 1);
}

TEST_F(Data, TheServersAreAskedEverMoreRarelyAndNotForWhoHasLeft) {
    beans.addAll({{make<DoubtCtrl>()}});
    practice.backEnds->faults = {{.route = "/summary", .times = 99, .status = 404}};
    // Goes on second by second, so that a retry is sent close to its time and the following wait
    // is counted from there.
    const auto pass = [this](double seconds) {
        for (double second = 0; second < seconds; ++second) loop.run(1), loop.settle();
    };
    after(UserSummaryEvent(id));
    // Ten seconds pass per round, so the counts stand for 10, 20, 30 and 40 seconds after the
    // first question.
    for (const int times : {2, 3, 3, 4}) { // after 5, 15 and 35 seconds
        pass(10);
        EXPECT_EQ(asked("/summary"), times);
    }
    // The waits double from 5 to 80 seconds and then stay at 120. After the question at 35 seconds
    // come those at 75, 155, 275, 395, 515 and 635, which makes ten by second 640.
    pass(600);
    EXPECT_EQ(asked("/summary"), 10) << "at last every two minutes";
    after(AppEvent::LOG_IN_OUT);
    // After a logout the retries must stop, although the servers would still refuse.
    pass(600);
    EXPECT_EQ(asked("/summary"), 10);
}

TEST_F(Data, WhatTheServersDoAfterALogOutIsFoundOut) {
    beans.addAll({{make<DoubtCtrl>()}});
    // The purchase is still on its way at the logout and takes 3 seconds. Its result can't be
    // known earlier, so nothing is asked at 2.4 seconds, and at 4.8 the items have been asked for
    // once.
    practice.backEnds->faults = {{.route = "/goods_bundle_purchases", .delay = 3}};
    after(UserCollectionBundlePurchaseEvent(id, "none", "cash"));
    after(AppEvent::LOG_IN_OUT);
    after(StateEvent(StartupEvent::COMPLETE)); // the same player is back in the lobby
    for (const int times : {0, 1}) {
        for (int i = 0; i < 2; ++i) loop.run(1.2), loop.settle();
        EXPECT_EQ(asked("/collection_items"), times);
    }
}

TEST_F(Data, WhatAnotherPlayerLeftBehindIsNotAskedFor) {
    beans.addAll({{make<DoubtCtrl>()}});
    practice.backEnds->faults = {{.route = "/daily_reward", .delay = 3, .cut = true}};
    after(UserDailyRewardEvent(id));
    after(AppEvent::LOG_IN_OUT);
    // Another player is in the lobby when the cut answer comes. The doubt belonged to the former
    // one, so the count stays at the first request.
    mainUser->userVO = UserVO::createUser("another", {}, true);
    after(StateEvent(StartupEvent::COMPLETE));
    for (int i = 0; i < 4; ++i) loop.run(3), loop.settle();
    EXPECT_EQ(asked("/daily_reward"), 1);
}

TEST_F(Data, WhatWasAskedForEarlierReplacesNoNewerFigures) {
    after(StartupEvent::STARTUP_REST_SERVICES_BEGIN);
    after(StartupEvent::STARTUP_RETRIEVE_MAIN_USER_DATA);
    const std::string room = the<RoomModel>().currentSelectedRoom()->id;
    // The update is asked for first and answered last. Coins and meter change on the servers
    // meanwhile and are fetched by newer questions, so the late answer must not put the old
    // figures back.
    practice.backEnds->faults = {{.route = "/update", .delay = 3}};
    after(UserGetDataEvent::UPDATES, mainUser->userVO);
    account->coins = 77;
    account->meters[room] = 8;
    loop.run(1);
    after(UserGetDataEvent::INVENTORY, mainUser->userVO);
    after(UserGetDataEvent::SPINDLEX_ROOM_PROGRESSION, mainUser->userVO);
    loop.run(3), loop.settle();
    EXPECT_EQ(mainUser->inventory.coins, 77);
    EXPECT_EQ(the<SpindlexProgressionModel>().getProgressionByRoomId(room), 8);

    // Sends a question about the balances that takes 3 seconds, dispatches the change after one
    // second and sets the spins by hand. What is returned tells whether the late answer has
    // overwritten them.
    const auto spinsWhen = [this](const Event& change, int spins) {
        practice.backEnds->faults = {{.route = "GET /main/users/" + id + " ", .delay = 3}};
        after(UserInventoryEvent(id));
        loop.run(1);
        after(change);
        mainUser->inventory.spins = spins;
        loop.run(3), loop.settle();
        return mainUser->inventory.spins;
    };
    EXPECT_EQ(spinsWhen(DataEvent(TransactionEvent::SUCCESS, SaleItemPtr()), 1), 1) << "a chip is bought";
    account->spins = 1;
    // The servers still say 1 here, but the chip was dropped after the question was sent, so the 0
    // must stay.
    EXPECT_EQ(spinsWhen(DataEvent(ZorvikBoardRequestEvent::REQUEST_DROP_CHIP_SUCCESS, Json()), 0), 0);
}

/// Somebody who buys tickets for cash.
struct Buyer : Data {
    // The balances are fetched once, so that the game knows of the 100 before the first purchase.
    Buyer() {
        beans.addAll({{make<DoubtCtrl>()}});
        on(beans.events(), AppNativeDialogEvent::DISPLAY_ALERT, [this] { heard += "alert "; });
        account->cash = 100;
        after(UserInventoryEvent(id));
    }
    // Buys ten tickets, which cost 10 cash. The result is empty if no alert was shown, which alone
    // doesn't prove a sale, so the tests compare the cash as well.
    std::string buy() {
        after(UserStoreBundlePurchaseEvent(id, "tickets_10", "cash"));
        loop.run(0.1), loop.settle();
        return heard;
    }

    // The space at the end keeps longer paths under the same user out of the match.
    const std::string balances = "GET /main/users/" + id + " ";
};

TEST_F(Buyer, LearnsInASecondWhatCameOfALostPurchase) {
    // Six refusals, at 0, 5, 15, 35, 75 and 155 seconds, put the next question at 275. A lost
    // purchase must not wait that long: about a second later the 90 are known.
    practice.backEnds->faults = {{.route = balances, .times = 6, .status = 404}};
    after(UserInventoryEvent(id));
    for (int i = 0; i < 200; ++i) loop.run(1), loop.settle(); // the next question is far away
    practice.backEnds->faults = {{.route = "purchases", .cut = true}};
    buy();
    loop.run(1.1), loop.settle();
    EXPECT_EQ(mainUser->inventory.cash, 90);

    // The answer to the earlier question arrives after the purchase with the balance from before
    // it. It must not settle the doubt, so a newer question has to bring the 80.
    practice.backEnds->faults = {{.route = "purchases", .cut = true}, {.route = balances, .delay = 0.5}};
    after(UserInventoryEvent(id)); // its answer knows nothing of the purchase
    buy();
    for (int i = 0; i < 2; ++i) loop.run(0.6), loop.settle();
    EXPECT_EQ(mainUser->inventory.cash, 80);
}

TEST_F(Buyer, IsSoldNothingWhileAPurchaseIsInDoubt) {
    // In the first round the answer is merely cut off, in the second the purchase also has the
    // status 500. The balances can't be read for two questions, so the doubt lasts.
    for (const int undone : {0, 500}) {
        after(UserInventoryEvent(id));
        const int cash = account->cash;
        practice.backEnds->faults = {{.route = "purchases", .status = undone, .cut = true},
                                     {.route = balances, .times = 2, .status = 404}};
        EXPECT_EQ(buy(), "");
        loop.run(1.1), loop.settle();
        // This purchase is refused with an alert. Three calls of buy() take 10 from the account,
        // not 30.
        EXPECT_EQ(buy(), "alert ");
        EXPECT_EQ(buy(), "");
        EXPECT_EQ(account->cash, cash - 10) << "it is paid once";
    }
}

TEST_F(Buyer, IsSoldMoreOnceTheBalancesAreKnownWhateverElseIsnt) {
    // The collection items keep failing, but the balances are enough to clear the doubt. The
    // second purchase is carried out, and 90 becomes 80.
    practice.backEnds->faults = {{.route = "purchases", .cut = true},
                                 {.route = "/collection_items", .times = 99, .status = 503}};
    buy();
    loop.run(1.1), loop.settle();
    EXPECT_EQ(mainUser->inventory.cash, 90);
    EXPECT_EQ(buy(), "");
    EXPECT_EQ(account->cash, 80);
}

TEST_F(Buyer, IsSoldNothingWhileTheBalancesDontShowThePurchaseBefore) {
    // The purchase itself succeeds, but the balances that show it take 3 seconds.
    practice.backEnds->faults = {{.route = balances, .delay = 3}};
    buy();
    loop.run(5), loop.settle();
    // This one gets no answer at first and ends in an alert within the next seconds. The account
    // still has 90, so nothing was sold, and with the 90 known the game sells again.
    buy();
    EXPECT_EQ(heard, "");
    for (int i = 0; i < 4; ++i) loop.run(1), loop.settle();
    EXPECT_EQ(heard, "alert ");
    EXPECT_EQ(mainUser->inventory.cash, 90);
    EXPECT_EQ(account->cash, 90);
    buy();
    EXPECT_EQ(account->cash, 80);
}

TEST_F(Data, FriendsAreThoseWhoPlayAndSomeMore) {
    const std::string complete = "user/get/friends_datas_complete ";
    // Without a network login there is nothing to load, yet the completion isn't told during the
    // call itself. It comes with the next turn of the loop, and no list is set.
    EXPECT_EQ(after(FriendDataEvent::RETRIEVE), "") << "who asks may not listen yet";
    loop.run(0.1);
    EXPECT_EQ(heard, complete);
    EXPECT_FALSE(the<FriendModel>().friendList());

    logIntoNetwork(mia);
    EXPECT_EQ(after(FriendDataEvent::RETRIEVE), "app/mainUser/get_friends_infos_complete " + complete);
    const auto& friends = *the<FriendModel>().friendList();
    // The 8 who play come first, followed by 10 who can merely be invited and have no bingos.
    EXPECT_EQ(the<FriendModel>().numAppFriends(), 8);
    EXPECT_EQ(friends.size(), 18u);
    EXPECT_EQ(friends[0]->firstname.get(), "Nora");
    EXPECT_EQ(friends[17]->stats.total_bingos.get(), 0);
}

TEST_F(Data, FriendsAreAskedForUntilTheyAreThereAndInAnyScene) {
    beans.addAll({{make<DoubtCtrl>()}});
    logIntoNetwork(mia);
    after(StateEvent(StartupEvent::COMPLETE));
    // Moves on from the lobby to a room, so the retries must work there too.
    after(JoinRoomConfirmEvent());
    for (const char* route : {"/friends_leaderboard", "/me/friends", "/me/invitable_friends"})
        for (const practice::Fault& fault : {practice::Fault{.route = route, .times = 2, .status = 503},
                                             {.route = route, .status = 403},
                                             {.route = route, .delay = 20},
                                             {.route = route, .unreadable = true}}) {
            // Clears what the case before has loaded, which would otherwise let this one pass
            // without a single answer.
            the<UserModel>().forgetPlayer();
            the<FriendModel>().setFriendList({});
            practice.backEnds->faults = {fault};
            after(FriendDataEvent::RETRIEVE);
            for (int i = 0; i < 5; ++i) loop.run(5), loop.settle();
            const auto& friends = *the<FriendModel>().friendList();
            EXPECT_EQ(friends.size(), 18u) << route;
            EXPECT_EQ(friends[0]->firstname.get(), "Nora") << route;
        }
}

TEST_F(Data, FriendsStayInTheirPlacesUnlessAnotherHasBegunToPlay) {
    logIntoNetwork(mia);
    after(FriendDataEvent::RETRIEVE);
    // A copy of the list, but its entries point to the shared records. The new bingos are
    // therefore seen through it, and comparing it with the current list shows that nobody changed
    // places.
    const auto friends = *the<FriendModel>().friendList();
    practice.world.accounts.at(norasPlayer).bingos = 500;
    EXPECT_EQ(after(FriendDataEvent::RENEW), "");
    EXPECT_EQ(friends[0]->stats.total_bingos, 500);
    EXPECT_EQ(*the<FriendModel>().friendList(), friends);
    // Somebody from the end of the list, who could so far be invited, now has an account. The next
    // renewal counts 9 players instead of 8.
    practice.world.join("new").facebookId = *friends[17]->facebookId;
    after(FriendDataEvent::RENEW);
    EXPECT_EQ(the<FriendModel>().numAppFriends(), 9);
}

TEST_F(Data, FriendsWhomTheGameKnewAlreadyAreBroughtUpToDate) {
    logIntoNetwork(mia);
    auto& users = the<UserModel>();
    // A player met in a room before, of whom just the id was known. The friends' data must go into
    // this same record, since others may hold it.
    const UserPtr guest = users.meet(norasPlayer, "", {});
    // This record has an id made from the names. Once the person proves to be a player, it must no
    // longer be found under that id, and the network id leads to the player's record.
    const UserPtr invitable = UserVO::createNonAppFriendUser(
        Json::parse(R"({"id": "900000000000002", "first_name": "Leo", "last_name": "Marchetti"})"));
    users.add(invitable);
    after(FriendDataEvent::RETRIEVE);
    const auto& friends = *the<FriendModel>().friendList();
    EXPECT_EQ(friends[0], guest) << "one record for each player";
    EXPECT_EQ(guest->firstname.get() + " " + *guest->facebookId, "Nora " + nora);
    EXPECT_FALSE(guest->isGuest);
    EXPECT_TRUE(guest->picURL.get().find(nora) != std::string::npos);
    EXPECT_EQ(guest->stats.total_bingos, 240);
    EXPECT_FALSE(users.getUserById(invitable->id));
    EXPECT_EQ(users.getUserByFacebookId("900000000000002"), friends[1]);
}

TEST_F(Data, FriendsWhoseNamesDontTellThemApartHaveIdsOfTheirOwn) {
    logIntoNetwork(mia);
    // Takes the id leoking before the friends arrive, so the invitable friend of that name can't
    // have it.
    the<UserModel>().meet("leoking", "1", {});
    practice.backEnds->faults = {{.route = "/invitable_friends", .body = R"({"data": [
        {"id": "2", "first_name": "Ben", "last_name": "Carter"}, {"id": "3", "first_name": "Иван"},
        {"id": "4", "first_name": "Олена"}, {"id": "5", "first_name": "Ann"}, {"id": "6", "first_name": "Ann"},
        {"id": "7", "first_name": "Leo", "last_name": "King"}]})"}};
    after(FriendDataEvent::RETRIEVE);
    // Names that yield an id of their own keep it. Names without Latin letters give way to the
    // network id, and where two share a name, or a player has it already, the network id is
    // appended: both Anns get it, not just the second.
    const std::pair<const char*, const char*> ids[] = {{"1", "leoking"}, {"2", "bencarter"}, {"3", "3"},
                                                       {"4", "4"},       {"5", "ann5"},      {"6", "ann6"},
                                                       {"7", "leoking7"}};
    for (const auto& [networkId, id] : ids) {
        const UserPtr person = the<UserModel>().getUserByFacebookId(networkId);
        // Comparing with "nobody" makes a missing record fail the check instead of dereferencing
        // null.
        EXPECT_EQ(person ? person->id : "nobody", id);
    }
}

TEST_F(Data, AnIdThatAPlayerClaimsGivesNoOrdersToTheNetwork) {
    logIntoNetwork(mia);
    mainUser->isGuestAccount = false;
    // The network id in the leaderboard is text that could be read as another path. It must be
    // encoded as one part: the plain path is never asked for, and the encoded one is asked for
    // once.
    practice.backEnds->faults = {
        {.route = "/friends_leaderboard",
         .body = R"({"friends_leaderboard": [{"id": "7", "fb_id": "me/feed?method=post&x="}]})"}};
    after(FriendDataEvent::RETRIEVE);
    EXPECT_EQ(asked("/social/v2.2/me/feed"), 0);
    EXPECT_EQ(asked("/social/v2.2/me%2Ffeed%3Fmethod%3Dpost%26x%3D "), 1);
}

TEST_F(Data, LateAnswersOfTheNetworkDontReachTheNextPlayer) {
    after(StateEvent(StartupEvent::COMPLETE));
    logIntoNetwork(mia);
    // The friends come after 2 seconds, while the scene is being cleared, and the permissions
    // after 8, when the player has already logged out. The runs of 4 and 6 seconds cover both.
    practice.backEnds->faults = {{.route = "/invitable_friends", .delay = 2},
                                 {.route = "/permissions", .delay = 8}};
    after(FriendDataEvent::RETRIEVE);
    after(FBUserPermissionsEvent());
    after(RestartApplicationEvent());
    loop.run(4), loop.settle(); // the scene is being cleared
    after(AppEvent::LOG_IN_OUT);
    // Takes away the permissions from the earlier login, so that any found at the end could come
    // only from the late answer.
    mainUser->setFbPermissions({});
    loop.run(6), loop.settle();
    EXPECT_FALSE(the<FriendModel>().friendList());
    EXPECT_FALSE(mainUser->canGetFbFriends());
}

TEST_F(Data, EachFriendGivesABonusOnceADay) {
    after(StartupEvent::STARTUP_REST_SERVICES_BEGIN);
    logIntoNetwork(mia);
    after(FriendDataEvent::RETRIEVE);
    after(StateEvent(StartupEvent::COMPLETE));
    std::string counted;
    on(beans.events(), MixPanelEvent::TRACK_COLLECT_FRIEND_BAR,
       [&](const DataEvent<Json>& facts) { counted = facts.data.print(); });
    on(beans.events(), SessionMEvent::LOG_ACTION, [&] { heard += "counted "; });
    // A reference into the user's record, so the checks below see what the controllers write
    // there. The record must not be replaced meanwhile.
    GiftVO& gifting = the<UserModel>().getUserById(norasPlayer)->gifting;
    const auto ask = [&] { after(UserGetOutgoingMessagesForFriendEvent(id, norasPlayer)); };

    ask();
    EXPECT_EQ(gifting.sendState, GiftSendStateEnum::AVAILABLE);
    // The answer of the network's invitation window: a request number means that it was sent. The
    // bonus is then granted and counted once.
    FBInviteAnswer answer{.sent = {.to = nora, .data = "friend_bar_gift"}};
    answer.result.member("request") = "5";
    EXPECT_EQ(after(FBFriendInviteResponseEvent(answer)), "counted ");
    EXPECT_GT(gifting.giftAmount, 0);
    const GiftObject gift{gifting.giftAmount, gifting.giftCurrency};
    EXPECT_EQ(counted, R"({"fbRequestSent":"Sent","isAppFriend":true,"reward":")" + gift.text() + "\"}");
    // The answer closes the gift for the day, and asking the servers again confirms it. After 24
    // hours it is open once more.
    EXPECT_FALSE(gifting.canBeGifted);
    ask();
    EXPECT_EQ(gifting.sendState, GiftSendStateEnum::NOT_AVAILABLE);
    EXPECT_FALSE(gifting.canBeGifted);
    loop.step(24 * 60 * 60);
    ask();
    EXPECT_EQ(gifting.sendState, GiftSendStateEnum::AVAILABLE);
    EXPECT_TRUE(gifting.canBeGifted);
}

TEST_F(Data, AGiftInDoubtIsAskedFor) {
    beans.addAll({{make<DoubtCtrl>()}});
    // The answer to the sent gift is cut off, so whether the servers took it is unknown. Within a
    // second they are asked once with a GET.
    practice.backEnds->faults = {{.route = "/outgoing_messages", .cut = true}};
    after(UserSendOutgoingMessageEvent(id, norasPlayer, MessageTypeEnum::FRIEND_BAR_GIFT,
                                       MessageStatus::NOT_SHOWN));
    loop.run(1), loop.settle();
    EXPECT_EQ(asked("GET /main/users/" + id + "/outgoing_messages/"), 1);
}

TEST_F(Data, TheMailboxGivesAndGivesBack) {
    // Two equal gifts, one from a player who later turns out to be a friend and one from an
    // unknown sender.
    account->inbox = {{.id = "1",
                       .from = norasPlayer,
                       .type = "mailbox_gift",
                       .status = "unread",
                       .rewardId = "mailbox_gift",
                       .date = practice.world.date()},
                      {.id = "2",
                       .from = "stranger",
                       .type = "mailbox_gift",
                       .status = "unread",
                       .rewardId = "mailbox_gift",
                       .date = practice.world.date()}};
    after(MessageEvent::GET);
    the<UserModel>().meet(norasPlayer, "", {}); // she connected later
    // Having met her by her game id isn't enough, as she is shown only after the network has made
    // her known.
    after(MessageEvent::GET);
    EXPECT_EQ(the<PostalMessageModel>().messageList.size(), 0u) << "of nobody the game knows";
    logIntoNetwork(mia);
    after(FriendDataEvent::RETRIEVE);
    after(MessageEvent::GET);
    // Asking twice must not double the list. The three are her gift and two messages of the day,
    // and the stranger's stays out.
    after(MessageEvent::GET);
    ASSERT_EQ(the<PostalMessageModel>().messageList.size(), 3u) << "with the two of every day";

    const int coins = account->coins;
    // Takes the gift and sends one back. The coins in the game must agree with those on the
    // servers afterwards.
    after(MessageEvent::GIVE_BACK, "1");
    const auto message = the<PostalMessageModel>().getMessageById("1");
    EXPECT_GT(message->incomingGiftAmount, 0);
    EXPECT_EQ(account->outbox.at(0).to, norasPlayer);
    EXPECT_EQ(account->outbox.at(0).status, "Canceled") << "there is no window of the network here";
    EXPECT_EQ(mainUser->inventory.coins, account->coins);
    EXPECT_GE(account->coins, coins);
    after(MessageEvent::DELETE, "1");
    EXPECT_FALSE(the<PostalMessageModel>().getMessageById("1"));
}

TEST_F(Data, MetersAreAskedForOnceAndFollowAPurchase) {
    after(StartupEvent::STARTUP_REST_SERVICES_BEGIN);
    const std::string room = the<RoomModel>().currentSelectedRoom()->id;
    const auto& meters = the<SpindlexProgressionModel>();
    // Set before the player's data is loaded, so the load must bring the 3 with a single question.
    account->meters[room] = 3;
    account->coins = account->cash = 100000;
    on(beans.events(), SpindlexEvent::PROGRESS_UPDATED, [this] { heard += "meter "; });

    after(StartupEvent::STARTUP_RETRIEVE_MAIN_USER_DATA);
    EXPECT_EQ(asked("/spindlex_progressions"), 1);
    EXPECT_EQ(meters.getProgressionByRoomId(room), 3);

    // The purchase is carried out but answered with null, so the meter's rise from 3 to 8 can't be
    // read from that answer.
    practice.backEnds->faults = {{.route = "/purchases", .body = "null"}};
    EXPECT_EQ(after(SpindlexEvent::PURCHASES), "meter ");
    EXPECT_EQ(meters.getProgressionByRoomId(room), 8);
    // The sum is compared, so the check holds whether coins or cash paid for it.
    EXPECT_EQ(mainUser->inventory.coins + mainUser->inventory.cash, account->coins + account->cash);

    // An update may also lower the meter, as the servers' figure replaces the local one.
    account->meters[room] = 5;
    EXPECT_EQ(after(UserGetDataEvent::UPDATES, mainUser->userVO), "meter ");
    EXPECT_EQ(meters.getProgressionByRoomId(room), 5);
}

TEST_F(Data, AListFromBeforeAPowerupWasUsedIsDropped) {
    after(StartupEvent::STARTUP_REST_SERVICES_BEGIN);
    InventoryVO& inventory = mainUser->inventory;
    // Lets the given seconds pass one at a time, handling answers in between, and returns the
    // total that is then known.
    const auto listsAfter = [&](int seconds) {
        for (; seconds > 0; --seconds, loop.run(1)) loop.settle();
        return inventory.totalPowerups();
    };
    account->powerups = {{"double_xp", 3}};
    // The first list is asked for at 0 and comes at 3 seconds, the second is asked for at 1 and
    // comes at 9.
    practice.backEnds->faults = {{.route = "/powerups", .delay = 3}, {.route = "/powerups", .delay = 8}};
    after(UserGetDataEvent::POWERUPS, mainUser->userVO);
    EXPECT_EQ(listsAfter(1), 0);

    inventory.powerups = {{PowerupEnum::DOUBLE_XP, 2, {}}};
    // The moment of use decides which lists are too old. The first was asked for before it and
    // still counts 3, so at second 6 the 2 set by hand remain. The second was asked for no earlier
    // and brings the 1.
    inventory.powerupUsedAt = loop.now();
    account->powerups = {{"double_xp", 1}};
    after(UserGetDataEvent::POWERUPS, mainUser->userVO);
    EXPECT_EQ(listsAfter(5), 2);
    EXPECT_EQ(listsAfter(5), 1);
}

TEST_F(Data, ATurnOfTheWheelIsDrawnClaimedAndBoughtAgain) {
    after(StartupEvent::STARTUP_REST_SERVICES_BEGIN);
    const RoomPtr room = the<RoomModel>().currentSelectedRoom();
    beans.addAll({make<SpindlexModel>(), make<SpindlexCtrl>()});
    after(StateEvent(StartupEvent::COMPLETE));
    after(JoinRoomConfirmEvent());
    after(EnterSpindlexEvent());
    account->meters[room->id] = 8;
    account->coins = account->cash = 100000;
    // Spins are drawn in pairs: 40 and 25 for the first turn, 70 and 50 for the one that is
    // bought.
    practice.backEnds->nextSpins = {40, 25, 70, 50};
    on(beans.events(), SpindlexEvent::SPIN_VALUES_UPDATED, [this] { heard += "values "; });
    on(beans.events(), SpindlexClaimRewardResponseEvent::TYPE, [this] { heard += "claimed "; });

    EXPECT_EQ(after(UserGetDataEvent::SPINDLEX_SPIN, mainUser->userVO), "values ");
    EXPECT_EQ(the<SpindlexModel>().spinResults, (std::vector{40, 25}));
    // The reward is found under the sum of the two numbers, 40 and 25 making 65. It is claimed
    // before the next turn is bought.
    EXPECT_EQ(after(SpindlexEvent::CLAIM_REWARD,
                    SpindlexClaim{mainUser->userVO, room->spindlexRewardIds.at("65"), 65, true}),
              "claimed ");
    EXPECT_EQ(after(SpindlexEvent::PURCHASES_ANOTHER_SPIN, mainUser->userVO), "values ");
    EXPECT_EQ(the<SpindlexModel>().spinResults, (std::vector{70, 50}));
}

TEST(Gifts, AreTheFirstThingThatIsThere) {
    // Coins come before power-ups when both are there. In the name of a power-up the first letter
    // is raised and just the first underscore becomes a space, so the second one in
    // instant_bingo_square remains.
    const struct {
        GlobalPuchasedPayloadSD payload;
        const char* text;
    } rows[] = {
        {{.coins = 50, .random_powerups = PayloadPowerupSD{{{"double_xp", 1}}}}, "50 Coins"},
        {{.random_powerups = PayloadPowerupSD{{{"double_xp", 2}}}}, "2 Double xp"},
        {{.random_powerups = PayloadPowerupSD{{{"instant_bingo_square", 1}}}}, "1 Instant bingo_square"},
        {{.energy = 5}, "5 Energy"},
        {{}, ""},
    };
    for (const auto& row : rows) EXPECT_EQ(GiftObject::of(row.payload).text(), row.text);
    EXPECT_EQ(GiftObject::of({}).text(), "");
}

} // namespace

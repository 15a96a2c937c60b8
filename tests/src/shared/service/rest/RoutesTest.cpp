/*
 * Sends a request of every route to the practice back ends and checks the answer that returns as
 * an event. ask() sets up a listener, lets send() dispatch the request and settle the loop, and
 * returns the data that the answer carried. send() also notes each request's kind in asked, so
 * that the long test can demand at its end that no route was left out. That test walks through the
 * lobby, a room and the prize wheel, because some requests are open only there. The last test
 * examines the table alone, without a server.
 */
#include "tests/src/shared/service/rest/RestPlay.h"

#include "src/shared/app/Collections.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"

#include <set>

namespace {

struct Routes : RestPlay {
    /// What an answer carries, after its request has gone to the server and back.
    template <class E> auto ask(const OutputRestEvent& request, const EventType<E>& type) {
        // Events without data are only counted, and ask() then returns nothing.
        if constexpr (requires { &E::data; }) {
            // The const has to go, since the value is made empty here and assigned when the answer
            // comes.
            std::remove_const_t<decltype(E::data)> data;
            // Holds a reference to the local data. That is sound only because send() ends the ties
            // before ask() returns.
            on(beans.events(), type, [&](const E& answer) {
                ++answers;
                data = answer.data;
            });
            send(request);
            return data;
        } else {
            on(beans.events(), type, [&] { ++answers; });
            send(request);
        }
    }
    void send(const OutputRestEvent& request) {
        // Stays as it is when neither an answer nor an error arrives, which tells silence from a
        // refusal in the message below.
        std::string failure = "nothing came";
        on(beans.events(), RestServiceErrorEvent::NO_ANSWER, [&](const RestServiceErrorEvent& error) {
            failure = std::to_string(error.faultEvent.status) + " " + error.faultEvent.error;
        });
        answers = 0;
        dispatcher->dispatchEvent(request);
        loop.settle();
        // Must follow the settling, or the answer would go unheard. It also keeps old listeners
        // from counting the next answer to the same type a second time.
        endTies();
        asked.insert(request.kind().id());
        // Exactly one: a failure leaves 0, and an answer delivered twice would give 2.
        EXPECT_EQ(answers, 1) << request << ": " << failure;
    }
    int answers = 0;
    std::set<std::uint64_t> asked;
};

TEST_F(Routes, AreOpenBeforeLogInWhereTheStartNeedsThem) {
    // Without the secret, the settings and the multiplayer configuration must still arrive. The
    // server's time can't be asked for, and the exception comes straight out of the dispatch.
    beans.find<OAuth>()->consumerSecret.clear();
    ask(SettingsEvent("gplay"), SettingsResponseEvent::TYPE);
    ask(MultiConfigEvent(), MultiConfigResponseEvent::TYPE);
    EXPECT_THROW(dispatcher->dispatchEvent(ServerTimeEvent()), std::logic_error);
}

TEST_F(Routes, BringTheirAnswers) {
    ASSERT_TRUE(account);
    // Enough for all the purchases below. The inventory is asked for before anything is bought, so
    // it must still show the full 10000 coins.
    account->coins = account->cash = 10000;
    // Set on the server beforehand, as the request for this single setting expects the value back.
    practice.backEnds->settings["happy_hour"] = "true";
    const std::string store = "gplay", room = "classic_bingo";
    const std::size_t rooms = practice.world.rooms.size(), itemsInRoom = 15;

    EXPECT_TRUE(ask(ServerTimeEvent(), ServerTimeResponseEvent::TYPE)["utc_now"].text().ends_with("Z"));
    EXPECT_GT(ask(SettingsEvent(store), SettingsResponseEvent::TYPE).size(), 10u);
    EXPECT_EQ(ask(SettingEvent(SettingEnum::HAPPY_HOUR, store), SettingResponseEvent::TYPE).value, "true");
    EXPECT_FALSE(ask(PatternsEvent(), PatternsResponseEvent::TYPE)["patterns"].items().empty());
    EXPECT_FALSE(ask(RewardsEvent(), RewardsResponseEvent::TYPE).at(0).id.empty());
    EXPECT_EQ(ask(RoomsEvent(store), RoomsResponseEvent::TYPE)["rooms"].items().size(), rooms);
    EXPECT_FALSE(ask(BotsEvent(), BotsResponseEvent::TYPE).at(0).firstName.empty());
    EXPECT_EQ(ask(LevelsEvent(), LevelsResponseEvent::TYPE).at(1).id, 2);
    EXPECT_TRUE(ask(PowerupsEvent(), PowerupsResponseEvent::TYPE).at(0).id);
    // Kept for the purchases further down, which need the ids of the first two bundles. The 10
    // energy promised here is what buying the first one has to bring.
    const auto bundles = ask(GoodBundlesEvent(), GoodBundlesResponseEvent::TYPE);
    EXPECT_EQ(bundles.at(0).payload.energy->amount, 10);
    const Json items = ask(CollectionEvent(), CollectionResponseEvent::TYPE)["collection_items"];
    EXPECT_EQ(items.items().size(), rooms * itemsInRoom);
    EXPECT_FALSE(ask(EndOfRoundOffersEvent(store), EndOfRoundOffersResponseEvent::TYPE).empty());
    EXPECT_EQ(
        ask(ZorvikBoardSpecialEventsEvent("cash_event"), ZorvikBoardSpecialEventsResponseEvent::TYPE).id,
        "cash_event");
    EXPECT_TRUE(ask(AdsEvent("123"), AdsResponseEvent::TYPE).at(0).position);
    EXPECT_FALSE(ask(AppInfoEvent(), AppInfoResponseEvent::TYPE).version.empty());

    EXPECT_EQ(ask(UserInventoryEvent(id), UserInventoryResponseEvent::TYPE).coins, 10000);
    const auto update = ask(UserUpdateEvent(id), UserUpdateResponseEvent::TYPE);
    EXPECT_EQ(update.inventorySD.id, id);
    EXPECT_EQ(update.spindlexSD.size(), rooms);
    ask(UserDailyRewardEvent(id), UserDailyRewardResponseEvent::TYPE);
    // Changed on the server's own account, so the total in the summary is known.
    account->spent = 2.5;
    EXPECT_EQ(ask(UserSummaryEvent(id), UserSummaryResponseEvent::TYPE).total_spent, 2.5);
    EXPECT_EQ(ask(UserPowerupsEvent(id), UserPowerupsResponseEvent::TYPE).size(), 4u);
    EXPECT_EQ(ask(UserStatsEvent(id), UserStatsResponseEvent::TYPE).user_id, id);
    EXPECT_TRUE(
        ask(UserDailyConnectionEvent(id), UserDailyConnectionResponseEvent::TYPE).dailyFirstConnection);
    ask(UserDailyConnectionEvent(id), UserDailyConnectionResponseEvent::TYPE);
    // By the third request the day's first connection is over, so the flag that was true at first
    // must be false.
    EXPECT_FALSE(
        ask(UserDailyConnectionEvent(id), UserDailyConnectionResponseEvent::TYPE).dailyFirstConnection);
    // The player is looked up by this id below, and the search has to lead back to the same
    // account.
    account->facebookId = "900000000000009";
    EXPECT_EQ(ask(UserAppFriendEvent(id, SortAppFriendEnum::BINGOS), UserAppFriendResponseEvent::TYPE).size(),
              8u);
    EXPECT_EQ(ask(UserIdEvent(account->facebookId), UserIdResponseEvent::TYPE).user.id, id);
    ask(QentUpdateUserToken(id, "guest"), QentUserLoginResponseEvent::TYPE);

    // Plays a round on the server's side and gives the address of its result. The 7 coins, the one
    // bingo and the one chest put in here are what the next answers must show.
    const std::string url = practice.world.finish(*account, {room, 1, {1}, {.coins = 7, .chests = 1}});
    const auto result = ask(UserResultEvent(url), UserResultResponseEvent::TYPE);
    EXPECT_EQ(result.coins, 7);
    EXPECT_EQ(result.bingos.size(), 1u);
    // The result's datetime goes into this request, so the result has to be read before the chest
    // is opened.
    const auto locks = ask(UserChestOpeningEvent(id, result.datetime, ChestOpeningTypeEnum::KEYS_ONLY),
                           UserChestOpeningResponseEvent::TYPE);
    EXPECT_EQ(locks.source, ChestOpeningTypeEnum::KEYS_ONLY);
    EXPECT_EQ(locks.chest_contents.size(), 1u);
    const auto bought = ask(UserStoreBundlePurchaseEvent(id, bundles.at(0).id, StoreBundleSourceEnum::CASH),
                            UserStoreBundlePurchaseResponseEvent::TYPE);
    EXPECT_EQ(bought.reified_payload.energy, 10);
    EXPECT_EQ(bought.source, StoreBundleSourceEnum::CASH);
    EXPECT_EQ(ask(UserCollectionBundlePurchaseEvent(id, bundles.at(1).id, "cash"),
                  UserCollectionBundlePurchaseResponseEvent::TYPE)
                  .goods_bundle_id,
              bundles.at(1).id);
    EXPECT_EQ(ask(UserZorvikBoardDropChipEvent(id, "left", 1, "cash_event"),
                  UserZorvikBoardDropChipResponseEvent::TYPE)
                  .position,
              "left");
    ask(UserCardPurchaseEvent(), UserCardPurchaseResponseEvent::TYPE);

    // Gives the player each item of the coins suite in this room, five in all. The claim below
    // needs the complete suite.
    for (const Json& item : items.items())
        if (item["room_id"] == room && item["suite"] == "coins") account->items[item["id"].text()] = 1;
    EXPECT_EQ(ask(UserCollectionItemsEvent(id), UserCollectionItemsResultEvent::TYPE)["collection_items"]
                  .members()
                  .size(),
              5u);
    EXPECT_EQ(ask(UserCollectionRewardClaimEvent(id, room, CollectionSuiteEnum::COINS),
                  UserCollectionRewardClaimResponseEvent::TYPE)
                  .at("completions.coins"),
              1);
    EXPECT_EQ(ask(UserCollectionCompletionsEvent(id),
                  UserCollectionCompletionsResultEvent::TYPE)["collection_completions"]
                  .items()
                  .size(),
              rooms);

    // The message has to be unread, or the reader would leave it out and mail.at(0) would throw.
    // Its id then goes into the claim.
    account->inbox = {{.id = "m1",
                       .from = "500001",
                       .type = "mailbox_gift",
                       .status = "unread",
                       .rewardId = "mailbox_gift"}};
    const auto mail = ask(UserIncomingMessagesEvent(id), UserIncomingMessagesResponseEvent::TYPE);
    EXPECT_EQ(mail.at(0).type, MessageTypeEnum::MAILBOX_GIFT);
    EXPECT_TRUE(
        ask(UserIncomingMessageClaimsEvent(id, mail.at(0).id), UserIncomingMessageClaimsResponseEvent::TYPE)
            .reified_payload);

    EXPECT_EQ(ask(UserSpindlexProgressionsEvent(id), UserSpindlexProgressionsResponseEvent::TYPE).size(),
              rooms);
    ask(UserSpindlexPurchases(id, room), UserSpindlexPurchasesResponseEvent::TYPE);
    EXPECT_EQ(ask(UserSpindlexRoomProgressionEvent(id, room), UserSpindlexRoomProgressionResponseEvent::TYPE)
                  .progress,
              8);

    EXPECT_EQ(ask(MultiConfigEvent(), MultiConfigResponseEvent::TYPE).at(0).port, practice.world.gamePort);
    EXPECT_EQ(ask(MultiRoomInfosEvent(room), MultiRoomInfosResponseEvent::TYPE).roomTypeId, room);
    EXPECT_FALSE(ask(MultiInfoEvent(), MultiInfoResponseEvent::TYPE).version.empty());

    // In the lobby.
    dispatcher->dispatchEvent(StateEvent(StartupEvent::COMPLETE));
    ask(UserTutorialCompletionEvent(id), UserTutorialCompletionResponseEvent::TYPE);
    EXPECT_EQ(ask(UsersEvent(), UsersResponseEvent::TYPE).at(0).id, id);
    EXPECT_TRUE(ask(UserSendOutgoingMessageEvent(id, "500001", MessageTypeEnum::FRIEND_BAR_GIFT,
                                                 MessageStatus::NOT_SHOWN),
                    UserSendOutgoingMessageResponseEvent::TYPE)
                    .reified_payload);
    // Finds the one gift that was sent to this friend just before, so the two requests can't
    // change places.
    EXPECT_EQ(ask(UserGetOutgoingMessagesForFriendEvent(id, "500001"),
                  UserGetOutgoingMessagesForFriendResponseEvent::TYPE)
                  .outgoing_messages.size(),
              1u);

    // In a room, with cards in the round.
    for (const auto& event : std::initializer_list<std::shared_ptr<Event>>{
             std::make_shared<JoinRoomConfirmEvent>(), std::make_shared<ToBuyCardWaitEvent>(),
             std::make_shared<CardConfirmWaitEvent>(), std::make_shared<StartEvent>()})
        dispatcher->dispatchEvent(*event);
    EXPECT_EQ(ask(BotInfoEvent("bot_01"), BotInfoResponseEvent::TYPE).id, "bot_01");

    // At the prize wheel.
    dispatcher->dispatchEvent(EnterSpindlexEvent());
    // Fixes what the wheel shows. The first spin takes 45 and 30, which puts 30 at index 1, and
    // the further spin takes 70 and 5, which puts 70 at index 0.
    practice.backEnds->nextSpins = {45, 30, 70, 5};
    EXPECT_EQ(ask(UserSpindlexSpinEvent(id, room), UserSpindlexSpinResponseEvent::TYPE).spindlex_spins.at(1),
              30);
    // The first spin's 45 and 30 add up to 75, and the reward is looked up under that sum. The
    // claim names both the sum and the reward.
    const std::string prize = practice.world.rooms.at(room).wheelRewardIds.at("75");
    EXPECT_EQ(ask(UserSpindlexClaimRewardEvent(id, prize, 75, true, room, ""),
                  SpindlexClaimRewardResponseEvent::TYPE)
                  .reward_id,
              prize);
    EXPECT_EQ(ask(UserSpindlexPurchasesAnotherSpinEvent(id, room),
                  UserSpindlexPurchasesAnotherSpinResponseEvent::TYPE)
                  .spindlex_spins.at(0),
              70);

    // A route added to the table fails here until this test asks for it too. Requests made in the
    // other tests don't count, as each test has its own asked.
    for (const Route& route : routes)
        EXPECT_TRUE(asked.contains(route.exchange.request.id())) << route.action;
}

TEST(LostAnswers, CanComeInAnyScene) {
    // A kind with any narrower mask is open only in some states of the game.
    const auto isBarred = [](const EventKind& kind) { return kind.mask() != EVERYWHERE_GATE; };
    for (const Route& route : routes)
        for (const Question question : route.whenLost.questions) {
            // Stands in for a request whose answer never came. It carries a value for each of the
            // ids that a question may want to take over from it.
            const OutputRestEvent lost(route.exchange.request,
                                       {{"room_id", "1"}, {"roomId", "1"}, {"to_user_id", "1"}});
            const auto asked = question("1", {RestServiceErrorEvent::NO_ANSWER, route.action, lost});
            // A question may find nothing to ask for this request.
            if (!asked) continue;
            EXPECT_FALSE(isBarred(asked->kind())) << route.action;
            // The answer has to be open everywhere as well, not just the request: the player may
            // have gone to another scene by the time it comes. The route is used unchecked, so
            // whatever a question asks must have one.
            EXPECT_FALSE(isBarred(routeOf(asked->kind())->exchange.answer)) << route.action;
        }
}

} // namespace

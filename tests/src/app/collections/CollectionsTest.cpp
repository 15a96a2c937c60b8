/*
 * Tests the pages of the collections: turning them, buying items, completing a suite and claiming
 * its reward. Most tests open the gallery's screen, play the server themselves by dispatching
 * answers or errors, and compare the noted events, the sounds and what is seen. The last one plays
 * the whole game against practice servers, to check that purchases, refreshes and a change of
 * player agree on the same counts.
 */
#include "gallery/Prizes.h"
#include "src/app/login/CheckMaintenanceEvent.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/soundsystem/SoundStage.h"
#include "tests/src/app/Play.h"
#include "tests/src/app/Shopping.h"

namespace bingo {
namespace {

struct Collections : Shopping {
    void SetUp() override {
        collector.emplace(open(PHONE));
        game = &collector->game;
        // The order of this list doesn't matter; since() gives events in the order in which they
        // came.
        hear(CollectionItemsEvent::SUITE_COMPLETE, CollectionItemsEvent::SUITE_CLAIMED,
             AppEvent::CLOSE_COLLECTIONS, AppEvent::OPEN_HARD_CURRENCY_CASH,
             AppEvent::OPEN_HARD_CURRENCY_COINS, UserCollectionBundlePurchaseEvent::TYPE,
             UserCollectionRewardClaimEvent::TYPE);
    }
    void show(const std::vector<std::string>& wonItems = {}) {
        collector->showCollections(wonItems);
        wait(0.5);
    }
    void turn(const char* arrow) {
        tap(arrow);
        // Settling lets the turn finish before the next look or tap.
        platform::Loop::current().settle();
    }
    bool plays(const std::string& sound) const {
        return model<SoundStage>().getSound("assets.sfx." + sound)->isPlaying();
    }
    // Stands for the server: the game gets the answer as an event, whether or not it has asked.
    template <class Answer, class Data> void answer(Data data) {
        game->beans.events().dispatch(Answer(std::move(data)));
    }

    std::optional<gallery::Collector> collector;
};

TEST_F(Collections, PagesGoRoundAndShowWhatTheRoomAllows) {
    auto& rooms = model<RoomModel>().rooms;
    // Going back from the first room leads to the last, locked until 118, and then to the one
    // before, which is open in spite of its level of 99 because it is featured. Three pages
    // forward from there pass the last and the first room and reach this disabled one, which is
    // announced as coming soon. The next is the room of level 17.
    rooms[1]->availability = "disabled";
    rooms[2]->unlockLevel = 17;
    rooms.back()->unlockLevel = 118;
    rooms.end()[-2]->unlockLevel = 99;
    model<SettingsModel>().setSettingById(SettingEnum::FEATURED_ROOM_ID, rooms.end()[-2]->id);
    show();
    EXPECT_TRUE(sees("classic_bingo_crown/104") && sees("classic_bingo_bellhop-bell/blue_locks"));
    turn("previous_page");
    EXPECT_TRUE(sees("lock_icon") && sees("118"));
    EXPECT_FALSE(sees("label_collect"));
    turn("previous_page");
    EXPECT_TRUE(sees("label_collect")) << "the featured room";
    for (int page = 0; page < 3; ++page) turn("next_page");
    EXPECT_TRUE(sees("coming_soon_clip"));
    turn("next_page");
    EXPECT_TRUE(sees("label_collect")) << "a room of the player's level";
    EXPECT_FALSE(sees("notification") || sees("btn_claim_enabled"));
    EXPECT_THAT(since(), IsEmpty()) << "a suite that was complete before is not celebrated";
    // Turning pages must not change the room that the player has chosen.
    EXPECT_EQ(model<RoomModel>().currentSelectedRoomIndex(), 0);
}

TEST_F(Collections, WonItemsAndCompletedSuitesAreCelebrated) {
    // Two items are won, but just one suite is completed by them, so one event is expected.
    show({"classic_bingo_top-hat", "tullix_wrench"});
    EXPECT_TRUE(plays("SuiteComplete") && !plays("SuiteClaimed"));
    EXPECT_TRUE(sees("classic_bingo_top-hat/gain_effect"));
    EXPECT_THAT(since(), ElementsAre(CollectionItemsEvent::SUITE_COMPLETE.text()));

    // Too little for either item: the taps send no purchase but open the shop for the currency
    // that is short. With 2 cash, below, the first item can be bought.
    collector->inventory.cash = 1, collector->inventory.coins = 749;
    tap("classic_bingo_glasses/btn_cash_coin");
    tap("classic_bingo_top-hat/btn_cash_coin");
    EXPECT_THAT(since(), ElementsAre(AppEvent::OPEN_HARD_CURRENCY_CASH.text(),
                                     AppEvent::OPEN_HARD_CURRENCY_COINS.text()));

    collector->inventory.cash = 2;
    tap("classic_bingo_glasses/btn_cash_coin");
    // While the purchase is on its way the page can't be left.
    EXPECT_FALSE(reaches("closeBtn"));
    // The answer also names an item that the game doesn't know, which must not disturb the one it
    // does.
    answer<UserCollectionBundlePurchaseResponseEvent>(UserStoreBundlePurchaseSD{
        .reified_payload = {.collectionItems = {{{"classic_bingo_glasses", 1}, {"unknown", 1}}}}});
    EXPECT_THAT(since(), ElementsAre(UserCollectionBundlePurchaseEvent::TYPE.text(),
                                     CollectionItemsEvent::SUITE_COMPLETE.text()));
    wait(0.2);
    EXPECT_TRUE(reaches("cash_reward/btn_claim_enabled") && sees("classic_bingo_glasses/gain_effect"));
}

TEST_F(Collections, AClaimCountsWhenItIsConfirmed) {
    show();
    tap("coins_reward/btn_claim_enabled");
    using Error = RestServiceErrorEvent;
    // Errors of another request, here the one for the list of items, must not free the page while
    // the claim is open.
    for (const auto& error : {Error::REST_ERROR, Error::NO_ANSWER})
        game->say(error, "", UserCollectionItemsEvent("7"));
    EXPECT_FALSE(reaches("closeBtn")) << "another tap would claim it again";
    // Now the claim itself stays unanswered. The page is held a while longer, since the server may
    // have carried it out, and then offers the unchanged reward again.
    game->say(Error::NO_ANSWER, "", UserCollectionRewardClaimEvent("7", "classic_bingo", "coins"));
    EXPECT_FALSE(reaches("closeBtn")) << "it may be claimed";
    wait(5);
    EXPECT_TRUE(sees("coins_reward/5000") && reaches("closeBtn"));
    tap("coins_reward/btn_claim_enabled");
    // Drops the events so far, so that the check below sees just those that follow the answer.
    since();
    answer<UserCollectionRewardClaimResponseEvent>(Json::parse(R"({"room_id": "classic_bingo",
        "completions": {"coins": 1}, "collection_items": {"classic_bingo_top-hat": 1}})"));
    EXPECT_TRUE(plays("SuiteClaimed") && !plays("SuiteComplete"));
    tap("coins_reward/btn_claim_enabled"); // it is still there, but the suite is not
    // The second tap on the button adds no claim event to the list.
    EXPECT_THAT(since(), ElementsAre(CollectionItemsEvent::SUITE_CLAIMED.text()));
    EXPECT_TRUE(sees("coins_reward/5000"));
    wait(2);
    // After the first claim the next reward is half as high, 2500 for 5000, and the item's slot is
    // empty again.
    EXPECT_TRUE(sees("coins_reward/2500") && sees("classic_bingo_top-hat/nbSlotLeft"));
    EXPECT_FALSE(sees("btn_claim_enabled"));
}

TEST_F(Collections, DuringMaintenanceTheyCloseUnseen) {
    game->beans.events().listen(
        CheckMaintenanceEvent::TYPE,
        [](const CheckMaintenanceEvent& check) {
            // Takes the part of the check for maintenance: the way that would open the page is
            // removed, and the other one is taken at once.
            check.answer->maintenanceOff = nullptr;
            check.answer->otherwise();
        },
        1);
    show();
    EXPECT_FALSE(sees("label_collect"));
    EXPECT_THAT(since(), ElementsAre(AppEvent::CLOSE_COLLECTIONS.text()));
}

using CollectionsPlay = Play;

TEST_F(CollectionsPlay, AnItemIsBoughtASuiteClaimedAndTheNextPlayerHasNeither) {
    commands["expect"] = [](platform::Beans& beans, const std::string& expected) {
        auto& model = *beans.find<CollectionModel>();
        int owned = 0;
        // Adds up quantities, not kinds: 2 + 1 + 1 + 1 makes the 5 items of the script's start,
        // though they are four different ones.
        for (const CollectionItemPtr& item : model.collectionItemList) owned += item->quantity;
        EXPECT_EQ(std::to_string(owned) + " items " + std::to_string(model.claimsIn("classic_bingo").coins)
                      + " claims",
                  expected);
    };
    commands["refresh"] = [](platform::Beans& beans, auto) {
        beans.events().dispatch(
            DataEvent(UserGetDataEvent::COLLECTION_ITEMS, beans.find<MainUserModel>()->userVO));
    };
    // The purchase is answered after two seconds, and the refresh in between already lists the
    // item, so 5 must become 6 and not 7. The claim then takes one of each of the five kinds,
    // which leaves 1, and adds 5000 to 1000 coins. After the login of another person both counts
    // must be 0.
    play(
        {R"(servers {"player": {"items": {"classic_bingo_admission-tickets": 2, "classic_bingo_game-die": 1, )"
         R"("classic_bingo_crystal-ball": 1, "classic_bingo_bellhop-bell": 1}}})",
         TO_LOBBY, "expect 5 items 0 claims",
         // A neighbour's pictures keep nobody, and the page's own follow.
         R"(servers {"fault": {"route": "collection_super_vessamorsAtlas.png", "times": 9, "status": 404}})",
         R"(servers {"fault": {"route": "collection_classic_bingoAtlas.png", "delay": 8}})",
         "tap collectionBtnImg", "until label_collect 6", "until room_logo",
         "wait 1", //
         R"(servers {"fault": {"route": "goods_bundle_purchases", "delay": 2}})",
         "tap classic_bingo_top-hat/btn_cash_coin", "wait 1",
         "refresh", // which has the item already
         "until CoinBar/1000", "wait 1", "expect 6 items 0 claims", "tap btn_claim_enabled",
         "until CoinBar/6000",
         "expect 1 items 1 claims", //
         "person 900000000000001", "tap gear", "wait 1", "tap btn_fb",
         "until init_state", //
         "expect 0 items 0 claims"});
}

} // namespace
} // namespace bingo

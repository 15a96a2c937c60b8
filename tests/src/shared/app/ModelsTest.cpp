/*
 * Checks the game's data models one by one, without servers: how loosely they read JSON and how
 * they look up, order and limit what they hold. Most tests fill a model by hand or through read()
 * and then ask it at the edges, such as an unknown id, an empty list, a duplicate or a number near
 * the limit of int. The models are independent of one another here, but within a test the calls
 * build on the state left by those before.
 */
#include "platform/core/Loop.h"
#include "src/shared/app/Ads.h"
#include "src/shared/app/Collections.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/Messages.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/Sales.h"
#include "src/shared/app/Settings.h"

#include <gtest/gtest.h>

#include <climits>

using namespace bingo;

namespace {

// value() throws if the JSON can't be read as R, which fails the calling test.
template <class R> R read(std::string_view json) {
    return platform::deserialize<R>(Json::parse(json)).value();
}

TEST(Payloads, TakeBothFormsAndWhatIsTrueLike) {
    // An amount may come as an object, but other values are judged by whether they count as true:
    // 0 leaves cash out, while 7 makes keys present with amount 0. The powerups may be wrapped in
    // a second object or stand directly, and the unknown kind "odd" does no harm.
    const auto payload = read<GlobalPayloadSD>(
        R"({"coins": {"amount": 500}, "cash": 0, "keys": 7, "powerups": {"powerups": {"double_xp": 2, "odd": 9}},
            "collection_items": {"collection_items": {"hat": 3}}})");
    EXPECT_EQ(payload.coins->amount, 500);
    EXPECT_FALSE(payload.cash);
    EXPECT_EQ(payload.keys->amount, 0);
    EXPECT_EQ(payload.powerups->of(PowerupEnum::DOUBLE_XP), 2);
    EXPECT_EQ(payload.collection_items->amountByIdDico.at("hat"), 3);
    EXPECT_EQ(read<GlobalPayloadSD>(R"({"powerups": {"double_xp": 2}})").powerups->of(PowerupEnum::DOUBLE_XP),
              2);
}

TEST(Players, TellANewcomerByTheBalances) {
    MainUserModel player;
    EXPECT_EQ(player.customerType(), CustomerTypeEnum::INEXPERIENCED_USER);
    InventoryVO& owned = player.inventory;
    // Together with the ten coin bonuses below, this is the state by which a newcomer is
    // recognized. Once the welcome currency is collected the same balances no longer count.
    owned.currentLevelId = 1, owned.energy = owned.maxEnergy = 12, owned.cash = 2, owned.coins = 1750,
    owned.keys = 5;
    owned.powerups = {{PowerupEnum::COIN_BONUS, 10, {}}};
    EXPECT_TRUE(player.isBornUser());
    EXPECT_TRUE(player.canBuyWithCoins(1750));
    EXPECT_FALSE(player.canBuyWithCoins(1751));
    player.welcomeCurrencyCollected = true;
    EXPECT_FALSE(player.isBornUser());
    // Two entries of two billion exceed what an int can hold, so the total must not wrap round to
    // a negative number.
    owned.powerups = {{PowerupEnum::DOUBLE_XP, 0, {}},
                      {PowerupEnum::DOUBLE_XP, 3, {}},
                      {PowerupEnum::COIN_BONUS, 2'000'000'000, {}},
                      {PowerupEnum::COIN_BONUS, 2'000'000'000, {}}};
    EXPECT_GT(owned.totalPowerups(), 2'000'000'000);
    // Availability isn't taken from the sum. The first entry of this kind holds 0, and the answer
    // is no although the count over both entries is 3.
    EXPECT_FALSE(player.isPowerupAvailable(PowerupEnum::DOUBLE_XP));
    EXPECT_EQ(owned.getPowerupsCountOfType(PowerupEnum::DOUBLE_XP), 3);
    // Any amount spent, however small, makes a paying customer.
    player.totalSpent = 0.01;
    EXPECT_EQ(player.customerType(), CustomerTypeEnum::PAYING_USER);
    player.setFbPermissions(Json::parse(R"([{"permission": "user_friends", "status": "granted"}])"));
    EXPECT_TRUE(player.canGetFbFriends());
}

TEST(Players, AreMadeOfWhatIsKnown) {
    // The text "null" counts as no network id, so this is a guest, named by the first four
    // characters of the id.
    const auto guest = UserVO::createUser("abcdef", "null", true);
    EXPECT_TRUE(guest->isGuest);
    EXPECT_EQ(guest->firstname.get(), "Guestabcd");
    EXPECT_TRUE(guest->picURL.get().starts_with("/media/image/guest/icon_guest"));
    const auto human = UserVO::createUser("abcdef", "77", true, {.socialURL = "https://social.example"});
    EXPECT_EQ(human->firstname.get(), "Player");
    EXPECT_TRUE(human->picURL.get().starts_with("https://social.example/v2.2/77/picture"));
    // Slash, question mark, ampersand and equals sign are encoded, so an odd id stays one part of
    // the path and adds no parameters.
    EXPECT_EQ(FbOpenGraph::getFBPicURL("", "me/feed?method=post&x="),
              "/v2.2/me%2Ffeed%3Fmethod%3Dpost%26x%3D/picture?return_ssl_resources=1");
    // The id is made from the names in lower case with everything but plain letters dropped: Zoé
    // gives zo and O'Neil gives oneil.
    const auto invitable = UserVO::createNonAppFriendUser(Json::parse(
        R"({"id": 5, "first_name": "Zoé", "last_name": "O'Neil", "picture": {"data": {"url": "p"}}})"));
    EXPECT_EQ(invitable->id, "zooneil");
    EXPECT_EQ(invitable->picURL.get(), "p");

    UserModel players;
    // Both records have the id abcdef, and the one that was added first is kept.
    players.add(guest);
    players.add(human);
    EXPECT_EQ(players.getUserById("abcdef"), guest);
    FriendModel friends;
    EXPECT_EQ(friends.numAppFriends(), 0);
    human->stats.total_bingos = 7;
    // The friend who plays is moved ahead of the one who can merely be invited, and is the one
    // counted.
    friends.setFriendList({invitable, human});
    EXPECT_EQ(friends.friendList()->front(), human);
    EXPECT_EQ(friends.numAppFriends(), 1);
}

TEST(Levels, AreFoundByPlace) {
    LevelModel levels;
    EXPECT_FALSE(levels.getNextLevelById(0));
    for (const int id : {3, 1, 2}) levels.addLevel({.id = id});
    const auto idAt = [](const LevelPtr& level) { return level ? level->id : 0; };
    // An id outside 1 to 3 finds no level. The next level after the last is the last again, also
    // when asked from 4, and 0 leads to the first while -1 leads nowhere. A 0 in the results
    // stands for none.
    const struct {
        int asked, level, next;
    } rows[] = {{-1, 0, 0}, {0, 0, 1}, {1, 1, 2}, {3, 3, 3}, {4, 0, 3}};
    for (const auto& row : rows) {
        EXPECT_EQ(idAt(levels.getLevelById(row.asked)), row.level);
        EXPECT_EQ(idAt(levels.getNextLevelById(row.asked)), row.next);
    }
}

TEST(Rooms, StayWhateverLiesBesideThem) {
    // A reward list of the wrong type and a null among the squares are passed over, and the rest
    // of the room is still read.
    const auto room = read<RoomVO>(R"({"id": "r", "collection_completion_reward_ids": {"coins": 5},
                                       "special_squares": [null, {"type": "coins"}]})");
    EXPECT_EQ(room.id, "r");
    ASSERT_EQ(room.specialSquaresObjects.size(), 1u);
    EXPECT_EQ(room.specialSquaresObjects[0].type, "coins");
}

TEST(Rooms, AreSelectedInACircle) {
    RoomModel rooms;
    // Selecting in an empty model must leave no room selected, whatever the index.
    rooms.selectRoom(-1);
    EXPECT_FALSE(rooms.currentSelectedRoom());
    rooms.selectRoom(0);
    for (const int level : {4, 5, 6})
        rooms.addRoom(read<RoomVO>(R"({"id": "r)" + std::to_string(level) + R"(", "unlock_level": )"
                                   + std::to_string(level) + R"(, "availability": "active"})"));
    int told = 0;
    const auto tie = rooms.selectionChanged.add([&] { ++told; });
    // This is no remainder: 25 with three rooms would give 1, but an index past the end goes to
    // the first room and one below 0 to the last.
    for (const auto& [asked, is] : {std::pair{3, 0}, {25, 0}, {-7, 2}, {1, 1}, {1, 1}}) {
        rooms.selectRoom(asked);
        EXPECT_EQ(rooms.currentSelectedRoomIndex(), is);
    }
    // Selecting the same room again is told as well, hence five notices for five calls.
    EXPECT_EQ(told, 5);
    // There are rooms at levels 4, 5 and 6, so one end of the range isn't included.
    EXPECT_EQ(rooms.getRangeRoomByLevels(4, 6).size(), 2u);
    // Featuring r6 must take the mark from r5, as one room at a time has it.
    rooms.setFeaturedRoom("r5");
    rooms.setFeaturedRoom("r6");
    EXPECT_FALSE(rooms.rooms[1]->featured);
    EXPECT_TRUE(rooms.rooms[2]->featured);
}

TEST(Patterns, CountCellsBothWays) {
    // The grid holds just a top row. Cells are numbered from 0 to 24, along the rows in one form
    // and down the columns in the other, so cell 1 of the first becomes cell 5 of the second.
    BingoPatternsVO top{"top", {Pattern(Json::parse("[[1,1,1,1,1]]"))}};
    const auto cells = [](const Pattern::Cells& shape) {
        std::string set;
        for (std::size_t i = 0; i < 25; ++i)
            if (shape[i]) set += std::to_string(i) + " ";
        return set;
    };
    EXPECT_EQ(cells(top.patternsAsArray()[0]), "0 1 2 3 4 ");
    EXPECT_EQ(cells(top.patternsAsVerticalArray()[0]), "0 5 10 15 20 ");
    EXPECT_EQ(top.patternsVerticalLength(), 5);
}

TEST(ServerTime, GoesOnWithOurClock) {
    platform::Loop loop;
    ServerTimeModel time;
    time.setNow(1'000'000);
    loop.step(3.5);
    EXPECT_EQ(time.calculateNow(), 1'003'500);
    // Time in which the loop stood still counts too, so 10 more seconds are added to the 3.5.
    loop.standStill(10);
    EXPECT_EQ(time.calculateNow(), 1'013'500);
    MixpanelModel::Stretch stretch{1000};
    // From 1000 to 3499 are 2.499 seconds, which give 2. At 2.5 it is rounded up to 3.
    EXPECT_EQ(stretch.secondsAt(3499), 2);
    EXPECT_EQ(stretch.secondsAt(3500), 3);
}

TEST(Goods, MakeTheStoresRows) {
    const auto bundle = [](std::string id, int coins, int tickets) {
        return GoodBundleVO{.id = id, .coins_cost = coins, .payload = {.energy = PayloadSD{tickets}}};
    };
    // The rows come out by rising cost, and special is what a bundle gives beyond the rate of the
    // cheapest. That rate is a whole number: 25 coins for 10 tickets make 2, so the first bundle
    // should give 12 and is 2 short, and 100 coins should give 50, so 60 is 10 more. A rate of 0,
    // a bundle without tickets and INT_MIN divided by -1 can't be computed and give 0.
    const struct {
        std::vector<GoodBundleVO> bundles;
        std::vector<int> special;
    } rows[] = {{{bundle("c", 900, 150), bundle("a", 100, 10), bundle("b", 500, 60)}, {0, 10, 60}},
                {{bundle("a", 25, 10), bundle("b", 100, 60)}, {-2, 10}},
                {{bundle("a", 5, 10)}, {0}},
                {{bundle("a", 5, 0)}, {0}},
                {{bundle("a", INT_MIN, -1)}, {0}},
                {{}, {}}};
    for (const auto& row : rows) {
        GoodBundlesModel goods;
        for (const auto& one : row.bundles) goods.registerGoodBundle(one);
        std::vector<int> special;
        for (const StoreRowVO& ticket : goods.getAllStoreTickets()) special.push_back(ticket.special);
        EXPECT_EQ(special, row.special);
    }
    // With both costs given, cash decides the price and the currency.
    const auto both =
        read<GoodBundleVO>(R"({"id": "x", "cash_cost": 50, "coins_cost": 4000, "payload": {}})");
    EXPECT_EQ(both.price(), 50);
    EXPECT_EQ(both.currency(), StoreBundleSourceEnum::CASH);
}

TEST(Sales, AreFoundByScopeAndLabel) {
    const auto list = std::make_shared<SaleList>();
    list->init(Json::parse(R"({"sales": [
        {"label": "default_packs", "scope": "store", "items": [{"label": "a.b.c", "price": "1234.5", "payload": "oops"}]},
        {"label": "late", "scope": "end_of_round", "items": [{"label": "a.b.c", "links": {"self": "u"}}]}]})"));
    SaleModel sales;
    EXPECT_FALSE(sales.getSaleItemByLabel("a.b.c"));
    sales.setSaleList(list);
    // This item has neither price nor payload of its own, so the formatted price is empty.
    const SaleItemPtr item = sales.getSaleItemsByScope("end_of_round")->front();
    EXPECT_EQ(item->url, "u");
    EXPECT_EQ(item->getFormattedPrice(), "");
    // The scope is found by label, not by the object. The same label stands in the store sale,
    // which comes first, so that scope is returned although the item was taken from the other.
    EXPECT_EQ(sales.getScopeBySaleItem(*item), "store");
    EXPECT_EQ(sales.getSaleItemByLabel("a.b.c")->getFormattedPrice(), "$USD 1,234.50");
    // A payload that is a mere text counts as none.
    EXPECT_FALSE(sales.getSaleItemByLabel("a.b.c")->jsonPayload().exists());
    EXPECT_EQ(sales.getSaleItemsByScope("daily_reward"), nullptr);
    EXPECT_EQ(list->getLabelSet().size(), 1u);
}

TEST(Offers, AreShownOnce) {
    EndOfRoundOffersModel offers;
    // Registered offers aren't offered at once. They become available with resetAvailableOffers().
    for (const char* id : {"some cash", "some cash", "some keys"})
        offers.registerOffer({.id = id, .isTimed = true});
    offers.registerOffer({.id = "some cash"});
    EXPECT_FALSE(offers.getRandomOffer(true));
    offers.resetAvailableOffers();
    EXPECT_EQ(offers.getOfferByCurrency(CurrencyEnum::CASH, true)->id, "some cash");
    // No offer matches energy, so another one that is still available is given instead of nothing.
    EXPECT_EQ(offers.getOfferByCurrency(CurrencyEnum::ENERGY, true)->id, "some keys");
    offers.removeOfferById("some cash");
    // After the removal the untimed offers have nothing left, while the timed ones still yield the
    // same id.
    EXPECT_FALSE(offers.getOfferByCurrency(CurrencyEnum::CASH, false));
    EXPECT_EQ(offers.getOfferByCurrency(CurrencyEnum::CASH, true)->id, "some cash");
}

TEST(Collections, KeepTheLastFourRooms) {
    CollectionModel collection;
    EXPECT_FALSE(collection.getCollectionItemById("x"));
    std::vector<CollectionItemPtr> items;
    // The items are added as 3, 1, 2, and a room's suite must list them by suite_index.
    for (const int place : {3, 1, 2}) {
        items.push_back(std::make_shared<CollectionItemVO>());
        ASSERT_TRUE(platform::readJson(
            Json(Json::Object{{"id", place}, {"room_id", "a"}, {"suite", "cash"}, {"suite_index", place}}),
            *items.back()));
    }
    collection.collectionItemList.reset(items);
    const auto first = collection.getCollectionItemByRoomId("a");
    EXPECT_EQ(first->cash.front()->suiteIndex, 1);
    // Asking for a room again makes it the latest. When e comes as the fifth, b is dropped and not
    // a, which was asked for just before. The four rooms f to i then push a out, and it is built
    // anew.
    for (const char* room : {"b", "c", "d", "a", "e"}) collection.getCollectionItemByRoomId(room);
    EXPECT_EQ(collection.getCollectionItemByRoomId("a"), first);
    for (const char* room : {"f", "g", "h", "i"}) collection.getCollectionItemByRoomId(room);
    EXPECT_NE(collection.getCollectionItemByRoomId("a"), first);

    int told = 0;
    const auto tie = collection.collectionItemList.changed.add([&](const auto&) { ++told; });
    // The list reports a change three times for these three calls, although "nothing" is no item's
    // id. The quantity stops at 0 when 3 are taken from none.
    collection.setCollectionItemChestUnlock("2", 1, true);
    collection.decrementCollectionItemQuantity("2", 3);
    collection.setCollectionItemQuantity("nothing", 1);
    EXPECT_EQ(collection.getCollectionItemById("2")->quantity, 0);
    EXPECT_EQ(told, 3);
    // The second addition would overflow, so the quantity stays at INT_MAX.
    for (int twice = 0; twice < 2; ++twice) collection.incrementCollectionItemQuantity("2", INT_MAX);
    EXPECT_EQ(collection.getCollectionItemById("2")->quantity, INT_MAX);
}

TEST(Ads, AreFoundByWhatTheyDo) {
    AdsModel ads;
    ads.addAd(std::make_shared<AdVO>("1", "n", getEnum<AdPositionEnum>("Popup"), "Cash", "http://x/y/z.png"));
    ads.addAd(std::make_shared<AdVO>("1", "n", getEnum<AdPositionEnum>("nowhere"), "", "plain"));
    // Two ads share the id, and the first one is returned. The hash is the last part of the
    // picture's address.
    EXPECT_EQ(ads.getAdById("1")->hash, "z.png");
    // Actions are stored in lower case and the question isn't converted, so Cash finds nothing. An
    // empty question doesn't match the ad with an empty action.
    EXPECT_EQ(ads.getAdByAction("cash").size(), 1u);
    EXPECT_TRUE(ads.getAdByAction("Cash").empty());
    EXPECT_TRUE(ads.getAdByAction("").empty());
    EXPECT_EQ(ads.getAdByPosition(AdPositionEnum::POPUP).size(), 1u);
}

} // namespace

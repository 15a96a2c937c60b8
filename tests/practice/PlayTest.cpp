#include "tests/TemporaryFolder.h"
#include "tests/practice/Client.h"

#include <gtest/gtest.h>

using namespace practice;

namespace {

struct Play : testing::Test {
    double time = 0;
    Practice practice{{.now = [this] { return time; }, .seed = 1}};
    Client client{practice};
    World& world = practice.world;
    BackEnds& home = *practice.backEnds;

    // A finished round in the classic room.
    std::string finishRound(Account& player, Loot loot) {
        return world.finish(player, {"classic_bingo", 1, {1}, loot});
    }
};

TEST_F(Play, AnswersWhatTheStartNeeds) {
    world.gamePort = 9339;
    client.joinAsGuest();
    EXPECT_EQ(client.post(client.user() + "/daily_reward").status, 200);
    const struct {
        const char *path, *key;
    } lists[] = {
        {"/multi/config", "serverInfos"},
        {"/main/now", "utc_now"},
        {"/main/patterns", "patterns"},
        {"/main/collection_items", "collection_items"},
        {"/main/stores/gplay/rooms", "rooms"},
        {"/main/bots", "bots"},
        {"/main/rewards", "rewards"},
        {"/main/levels", "levels"},
        {"/main/powerups", "powerups"},
        {"/main/goods_bundles", "goods_bundles"},
        {"/second/applications/123/ads", "ads"},
        {"/main/stores/gplay/settings", "settings"},
        {"/main/stores/gplay/end_round_offers_goods", "goods_bundles"},
        {"/second/applications/123/stores/gplay/sales?scope=store&scope=lobby", "sales"},
        {"/main/zorvik_board_special_events", "zorvik_board_special_events"},
        {"/main/zorvik_board_special_events/cash_event", "reward_prefix"},
        {"/main/stores/gplay/settings/featured_room_id", "value"},
        {"/multi/rooms/zorvik", "roomTypeId"},
        {"/main/bots/bot_01", "first_name"},
        {"/main/info", "version"},
        {"/main/users", "users"},
    };
    for (const auto& list : lists) EXPECT_FALSE(client.get(list.path).json()[list.key].empty()) << list.path;
    EXPECT_TRUE(client.get("/main/card_purchases").json()["card_purchases"].is_array());
    EXPECT_EQ(client.get("/second/applications/123/stores/gplay/sales?scope=store&scope=lobby")
                  .json()["sales"]
                  .size(),
              2u);

    const Json inventory = client.get(client.user()).json();
    for (const auto& [key, value] : std::map<std::string, int>{{"level", 1},
                                                               {"energy", 12},
                                                               {"max_energy", 12},
                                                               {"cash", 2},
                                                               {"coins", 1750},
                                                               {"keys", 5},
                                                               {"spins", 1}})
        EXPECT_EQ(inventory[key], value) << key;
    int powerups = 0;
    const Json owned = client.get(client.user() + "/powerups").json()["powerups"];
    for (const Json& row : owned) powerups += row["count"].get<int>();
    EXPECT_EQ(powerups, 10);
    EXPECT_EQ(client.get(client.user() + "/connection").json()["day_nb"], 1);
    EXPECT_EQ(client.get(client.user() + "/connection").json()["day_nb"], 2);
    EXPECT_EQ(client.get(client.user() + "/spindlex_progressions").json()["spindlex_progressions"].size(),
              world.rooms.size());
    for (const char* path :
         {"/summary", "/stats", "/collection_items", "/collection_completions", "/incoming_messages"})
        EXPECT_EQ(client.get(client.user() + path).status, 200) << path;
}

TEST_F(Play, LogsMembersOfTheNetworkIn) {
    const std::string nora = "900000000000001", hugo = "900000000000022";
    const auto logIn = [&](const std::string& user, const std::string& token) {
        return client.post("/main/users/" + user + "/login", {{"oauth_token", token}});
    };
    const std::string noras = home.socialToken(nora), hugos = home.socialToken(hugo);
    Got got = logIn(nora, noras); // plays already
    EXPECT_EQ(got.status, 301);
    EXPECT_EQ(got.json()["user_id"], "500001");

    Account& guest = client.joinAsGuest();
    got = logIn(guest.id, noras); // wants to keep the guest's account, but has one
    EXPECT_EQ(got.status, 409);
    EXPECT_EQ(got.json()["conflicting_user_id"], "500001");
    EXPECT_EQ(logIn(guest.id, hugos).status, 200); // keeps it
    EXPECT_EQ(logIn(hugo, hugos).json()["user_id"], guest.id);
    EXPECT_EQ(logIn("500002", hugos).status, 409);
    EXPECT_EQ(logIn(guest.id, "wrong").status, 403);
    EXPECT_EQ(logIn(guest.id, "").status, 403);
    EXPECT_EQ(logIn("7", "guest-token").status, 403);

    client.token = hugos;
    const Json friends =
        client.get(client.user() + "/friends_leaderboard?sort=total_bingos").json()["friends_leaderboard"];
    ASSERT_EQ(friends.size(), 8u);
    EXPECT_EQ(friends[0]["fb_id"], nora);
}

TEST_F(Play, LogInPageLeadsBackWithACode) {
    const auto get = [&](const std::string& path) {
        return client.send("GET /social/v2.2/" + path + " HTTP/1.1\r\n" + client.host() + "\r\n");
    };
    const std::string page = "dialog/oauth?state=s1&redirect_uri=";
    EXPECT_NE(get(page + "http://127.0.0.1:99/back").text.find("Nora Field"), std::string::npos);
    EXPECT_EQ(get(page + "http://evil.example/").status, 400);
    EXPECT_EQ(get(page + "http://127.0.0.1:99/back&person=900000000000001").status, 302);
    ASSERT_EQ(home.socialCodes.size(), 1u);
    const std::string code = home.socialCodes.begin()->first;
    const std::string token = get("oauth/access_token?code=" + code).json()["access_token"];
    EXPECT_EQ(get("oauth/access_token?code=" + code).status, 400);
    EXPECT_EQ(get("me?access_token=" + token).json()["first_name"], "Nora");
    EXPECT_EQ(get("me/friends?access_token=" + token).json()["data"].size(), 7u);
    EXPECT_EQ(get("me/invitable_friends?access_token=" + token).json()["data"].size(), 14u);
    EXPECT_EQ(get("me?access_token=no").status, 401);
}

TEST_F(Play, BundlesCostWhatTheySay) {
    Account& player = client.joinAsGuest();
    const auto buy = [&](const std::string& bundle, const std::string& source) {
        return client.post(client.user() + "/goods_bundle_purchases",
                           {{"goods_bundle_id", bundle}, {"source", source}});
    };
    const Json powerups = buy("powerups_3", "coins").json()["reified_payload"]["random_powerups"];
    int count = 0;
    for (const auto& [id, number] : powerups.items()) count += number.get<int>();
    EXPECT_EQ(count, 3);
    EXPECT_EQ(player.coins, 850);
    EXPECT_EQ(buy("powerups_3", "coins").status, 409);
    EXPECT_EQ(buy("tickets_10", "cash").status, 409);
    EXPECT_EQ(buy("nothing", "cash").status, 404);
    EXPECT_EQ(player.coins, 850);
    EXPECT_EQ(player.energy, 12);

    for (const char* item : {"admission-tickets", "top-hat", "game-die", "crystal-ball"})
        ++player.items[std::string("classic_bingo_") + item];
    const Fields suite = {{"room_id", "classic_bingo"}, {"suite", "coins"}};
    EXPECT_EQ(client.post(client.user() + "/collection_completions", suite).status, 409);
    ++player.items["classic_bingo_bellhop-bell"];
    EXPECT_EQ(client.post(client.user() + "/collection_completions", suite).json()["completions"]["coins"],
              1);
    EXPECT_EQ(player.coins, 5850);
    EXPECT_EQ(player.items["classic_bingo_top-hat"], 0);
}

TEST_F(Play, MoneyCountsOnce) {
    Account& player = client.joinAsGuest();
    const auto order = [&](const std::string& id, const std::string& nonce) {
        const Json purchase = {{"orderId", id}, {"productId", "cash55"}, {"developerPayload", nonce}};
        return client
            .post(client.user() + "/google_orders",
                  {{"inapp_purchase_data", purchase.dump()}, {"inapp_data_signature", "s"}})
            .status;
    };
    const std::string path = "/second/applications/123/users/" + client.id + "/nonce";
    const std::string nonce = client.post(path).json()["nonce"];
    EXPECT_EQ(client.post(path).status, 409);
    EXPECT_EQ(order("1", "stolen"), 403);
    EXPECT_EQ(order("1", nonce), 200);
    EXPECT_EQ(order("1", nonce), 200);
    EXPECT_EQ(order("2", nonce), 403);
    EXPECT_EQ(player.cash, 57);
    EXPECT_DOUBLE_EQ(client.get(client.user() + "/summary").json()["total_spent"], 4.99);
}

TEST_F(Play, LocksOpenWithKeysAndCoins) {
    Account& player = client.joinAsGuest();
    const std::string address = finishRound(player, {.coins = 100, .chests = 7});
    const Json result = client.get(address.substr(practice.url().size())).json();
    EXPECT_EQ(result["chests"], 7);
    EXPECT_EQ(result["bingos"].size(), 1u);
    home.nextLocks = {0, 1, 2, 3};
    const auto open = [&](const char* source) {
        return client.post(client.user() + "/chest_openings",
                           {{"game_result_datetime", result["datetime"]}, {"source", source}});
    };
    const Json locks = open("keys_only").json()["chest_contents"];
    ASSERT_EQ(locks.size(), 5u);
    EXPECT_EQ(locks[0]["coins"], 250);
    EXPECT_EQ(locks[1]["energy"], 2);
    EXPECT_EQ(locks[2]["random_powerups"].size(), 1u);
    EXPECT_EQ(locks[3]["random_collection_items"].size(), 1u);
    EXPECT_EQ(player.keys, 0);
    EXPECT_EQ(open("keys_only").status, 409);
    const int coins = player.coins;
    home.nextLocks = {1, 1};
    EXPECT_EQ(open("keys_and_coins").json()["coins_cost"], 500);
    EXPECT_EQ(player.coins, coins - 500);
    EXPECT_EQ(open("keys_and_coins").status, 409);
}

TEST_F(Play, AFullMeterTurnsTheWheelOnce) {
    Account& player = client.joinAsGuest();
    const Fields room = {{"room_id", "classic_bingo"}};
    EXPECT_EQ(client.post(client.user() + "/spindlex_spin", room).status, 409);
    player.meters["classic_bingo"] = 7;
    EXPECT_EQ(client.post(client.user() + "/spindlex_progressions/classic_bingo/purchases").status, 200);
    EXPECT_EQ(player.cash, 1);
    home.nextSpins = {40, 25};
    EXPECT_EQ(client.post(client.user() + "/spindlex_spin", room).json()["spindlex_spins"], Json({40, 25}));
    const auto claim = [&](const char* reward, const char* score) {
        return client
            .post(client.user() + "/spindlex_reward", {{"reward_id", reward},
                                                       {"score", score},
                                                       {"used_2nd_spin", "true"},
                                                       {"room_id", "classic_bingo"},
                                                       {"collection_item_id", "classic_bingo_crown"}})
            .status;
    };
    EXPECT_EQ(claim("spindlex_1_100", "100"), 403);
    EXPECT_EQ(claim("spindlex_1_65", "65"), 200);
    EXPECT_EQ(claim("spindlex_1_65", "65"), 404);
    EXPECT_EQ(player.items["classic_bingo_crown"], 1);
    EXPECT_EQ(client.post(client.user() + "/spindlex_spin", room).status, 409);
    EXPECT_EQ(client.post(client.user() + "/spindlex_spin_purchases", room).status, 409);
}

TEST_F(Play, AnOpenTurnWaitsInItsRoomBehindAFullMeter) {
    Account& player = client.joinAsGuest();
    player.meters = {{"classic_bingo", 8}, {"tullix", 8}, {"pemmock", 7}};
    home.nextSpins = {40, 25, 70, 5};
    const std::map<std::string, Json> turns = {{"classic_bingo", {40, 25}}, {"tullix", {70, 5}}};
    const auto ask = [&](const std::string& room, const char* route) {
        return client.post(client.user() + route, {{"room_id", room}}).json()["spindlex_spins"];
    };
    for (const auto& [room, spins] : turns) EXPECT_EQ(ask(room, "/spindlex_spin"), spins);

    player.energy = 0;
    const Json update = client.post(client.user() + "/update").json();
    for (const Json& meter : update["spindlex_progressions"])
        EXPECT_EQ(meter["progress"], turns.contains(meter["room_id"]) ? 8 : 0) << meter["room_id"];
    const int cash = player.cash;
    for (const auto& [room, spins] : turns) {
        client.post(client.user() + "/spindlex_progressions/" + room + "/purchases");
        EXPECT_EQ(ask(room, "/spindlex_spin_purchases"), spins);
        EXPECT_EQ(ask(room, "/spindlex_spin"), spins);
    }
    EXPECT_EQ(player.cash, cash);
}

TEST_F(Play, OneFreeChipADay) {
    Account& player = client.joinAsGuest();
    const Fields drop = {{"position", "middle"}, {"tier", "1"}, {"event_id", "default_event"}};
    const std::string path = client.user() + "/zorvik_board_drop_chip";
    for (int day = 0; day < 2; ++day, time += 24 * 3600) {
        client.post(client.user() + "/daily_reward");
        client.post(client.user() + "/daily_reward");
        home.nextSlots = {5};
        EXPECT_EQ(client.post(path, drop).json()["reward_id"], "zorvik_default_1_5");
        EXPECT_EQ(client.post(path, drop).status, 409);
    }
    EXPECT_EQ(player.cash, 2 + 2 * 10);
    player.spins = 1; // a bought one
    for (int chip = 0; chip < 2; ++chip) {
        client.post(client.user() + "/daily_reward");
        EXPECT_EQ(client.post(path, drop).status, 200);
    }
}

TEST_F(Play, GiftsAndLinksReachTheMailbox) {
    Account& player = client.joinAsGuest();
    Account& other = world.join("other");
    const Fields gift = {{"to_user_id", other.id}, {"type", "friend_bar_gift"}, {"status", "Sent"}};
    EXPECT_EQ(client.post(client.user() + "/outgoing_messages", gift).json()["sender_rewarded"], true);
    EXPECT_EQ(client.post(client.user() + "/outgoing_messages", gift).status, 409);
    EXPECT_EQ(client.get(client.user() + "/outgoing_messages/" + other.id).json()["outgoing_messages"].size(),
              1u);
    EXPECT_EQ(other.inbox.size(), 1u);

    for (const char* link : {"welcome", "welcome", "last_summer"})
        client.post(client.user() + "/rewardable_links/" + link);
    const Json mail = client.get(client.user() + "/incoming_messages").json()["incoming_messages"];
    ASSERT_EQ(mail.size(), 3u);
    EXPECT_EQ(mail[0]["link_payload"]["coins"]["amount"], 500);
    EXPECT_EQ(mail[1]["error"], "Failed to create rewardable link visit");
    EXPECT_EQ(mail[2]["type"], "rewardable_link_failure");
    const int coins = player.coins;
    const auto claim = [&] {
        return client.post(client.user() + "/incoming_message_claims", {{"message_id", mail[0]["id"]}})
            .status;
    };
    EXPECT_EQ(claim(), 200);
    EXPECT_EQ(claim(), 404);
    EXPECT_EQ(player.coins, coins + 500);
}

TEST_F(Play, TicketsComeBackInTime) {
    Account& player = client.joinAsGuest();
    player.meters = {{"zorvik", 8}, {"easter", 3}};
    world.pay(player, {.energy = 5});
    time += 1700;
    EXPECT_EQ(client.post(client.user() + "/update").json()["user"]["energy"], 7);
    time += 101;
    EXPECT_EQ(client.post(client.user() + "/update").json()["user"]["energy"], 12);
    EXPECT_EQ(player.meters["easter"], 0);
    EXPECT_EQ(player.meters["zorvik"], 8);
}

TEST(Orders, ForThePlayerWaitForTheLogIn) {
    Practice practice;
    practice.backEnds->order(R"({"player": {"level": 60}})");
    Client client(practice);
    const Account& player = client.joinAsGuest();
    EXPECT_EQ(player.level, 60);
    EXPECT_EQ(player.experience, practice.world.levels[59].experience);
    for (const char* wrong : {R"({"player": {"id": "nobody"}})", "{"})
        EXPECT_THROW(practice.backEnds->order(wrong), std::runtime_error);
}

TEST(Accounts, OutliveTheProgram) {
    const TemporaryFolder home;
    const auto folder = home / "saves";
    std::string id;
    {
        Practice practice({.saves = folder});
        Client client(practice);
        client.joinAsGuest().coins = 42;
        id = client.id;
        client.post("/second/guest_user_registrations", {{"auth_token", "\xff"}});
    }
    const auto rights = std::filesystem::status(folder / "accounts.json").permissions();
    EXPECT_EQ(rights, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
    {
        Practice practice({.saves = folder});
        Client client(practice);
        client.id = id, client.token = "guest-token";
        EXPECT_EQ(client.get(client.user()).json()["coins"], 42);
    }
}

TEST(Accounts, AreOnTheDiskWhenTheyAreConfirmed) {
    const TemporaryFolder home;
    Practice first({.saves = home / "first"});
    EXPECT_THROW(Practice({.saves = home / "first"}), std::runtime_error) << "a second copy";
    Client client(first);
    Account& player = client.joinAsGuest();
    first.world.finish(player, {.roomId = "classic_bingo", .loot = {.chests = 2}});
    const int keys = player.keys = 1;
    const Fields round = {{"game_result_datetime", first.world.results.at("1").date}, {"source", "keys"}};
    ASSERT_EQ(client.post(client.user() + "/chest_openings", round).json()["keys_cost"], keys);

    std::filesystem::copy(home / "first", home / "after a crash");
    Practice second({.saves = home / "after a crash"});
    ASSERT_TRUE(second.world.byId(player.id));
    EXPECT_EQ(second.world.byId(player.id)->keys, player.keys);
    second.world.byId(player.id)->keys = 5;
    Client again(second);
    again.id = client.id, again.token = client.token;
    EXPECT_EQ(again.post(again.user() + "/chest_openings", round).json()["keys_cost"], 1) << "the other lock";
}

TEST(Accounts, StayAsTheyWereWhenTheDiskRefuses) {
    const TemporaryFolder home;
    Practice practice({.saves = home});
    Client client(practice);
    const Account& player = client.joinAsGuest();
    const int cash = player.cash;
    const auto accounts = practice.world.accounts.size();
    const std::string nonce =
        client.post("/second/applications/123/users/" + client.id + "/nonce").json()["nonce"];
    const Json paid = {{"orderId", "1"}, {"productId", "cash55"}, {"developerPayload", nonce}};
    const auto order = [&] {
        client.signings = 100; // the very same request each time
        return client.post(client.user() + "/google_orders",
                           {{"inapp_purchase_data", paid.dump()}, {"inapp_data_signature", "s"}});
    };

    remove(home / "accounts.json");
    create_directory(home / "accounts.json");
    EXPECT_EQ(order().status, 500);
    EXPECT_EQ(client.get(client.user()).json()["cash"], cash);
    EXPECT_EQ(client.post("/second/guest_user_registrations", {{"auth_token", "another"}}).status, 500);
    EXPECT_EQ(practice.world.accounts.size(), accounts);

    remove(home / "accounts.json");
    EXPECT_EQ(order().status, 200);
    EXPECT_EQ(player.cash, cash + 55);
}

TEST(Accounts, KeepTheirOpenTurnAlsoFromAnOlderFile) {
    const TemporaryFolder home;
    const platform::WritableFolder saves(home / "saves");
    saves.write("accounts.json", R"([{"id": "7", "token": "t", "meters": {"tullix": 0},
                                      "wheelRoom": "tullix", "wheelSpins": [40, 25]}])");
    for (int start = 0; start < 2; ++start) {
        Practice practice({.saves = saves.path()});
        Client client(practice);
        client.id = "7", client.token = "t";
        const std::string meter = client.user() + "/spindlex_progressions/tullix";
        EXPECT_EQ(client.get(meter).json()["progress"], 8);
        EXPECT_EQ(client.post(client.user() + "/spindlex_spin", {{"room_id", "tullix"}}).json(),
                  Json({{"spindlex_spins", {40, 25}}}));
    }
}

TEST(Accounts, WaitForNoDateOfAClockThatWasAhead) {
    const TemporaryFolder home;
    platform::WritableFolder(home / "saves").write("accounts.json", R"([{"id": "7", "token": "t",
        "energy": 1, "maxEnergy": 12, "refillSince": 9e9, "lastChip": 9e9,
        "outbox": [{"to": "8", "type": "friend_bar_gift", "date": 9e9}]}])");
    double time = 0;
    Practice practice({.saves = home / "saves", .now = [&] { return time; }});
    Client client(practice);
    client.id = "7", client.token = "t";
    time += 24 * 3600;
    client.post(client.user() + "/daily_reward");
    const Json balances = client.post(client.user() + "/update").json()["user"];
    EXPECT_EQ(balances["spins"], 1);
    EXPECT_EQ(balances["energy"], 12);
    const Fields gift = {{"to_user_id", "8"}, {"type", "friend_bar_gift"}, {"status", "Sent"}};
    EXPECT_EQ(client.post(client.user() + "/outgoing_messages", gift).status, 200);
}

TEST(Accounts, ThatCantBeReadArePutAside) {
    const TemporaryFolder home;
    const platform::WritableFolder saves(home / "saves");
    int number = 0;
    for (const char* broken : {"", R"([{"id": "7", "coi)", R"([{"id": "7"}, 5])", "null"}) {
        saves.write("accounts.json", broken);
        Practice practice({.saves = saves.path()});
        EXPECT_FALSE(practice.world.byId("7"));
        EXPECT_EQ(saves.read("accounts.json.unreadable-" + std::to_string(++number)), broken);
    }
}

} // namespace

/*
 * Plays whole rounds against a GameServer over loopback sockets, on a clock that moves only when a
 * test moves it. The fixture lets the server and one client take turns until neither has anything
 * left to do, then adds a tenth of a second, so minutes of play need no real waiting. Messages are
 * matched by id as they arrive and those passed over are dropped, so a test must await them in the
 * order in which they are sent. Tests also change the World behind the server directly, to order
 * balls, prices and faults.
 */
#include "practice/game/GameServer.h"

#include "practice/Save.h"
#include "tests/TemporaryFolder.h"

#include <asio.hpp>
#include <gmock/gmock.h>

#include <algorithm>

using namespace practice;

namespace {

// A plain game client on a real socket.
class Client {
public:
    explicit Client(int port) : socket_(context_) {
        socket_.connect({asio::ip::address_v4::loopback(), asio::ip::port_type(port)});
        socket_.non_blocking(true);
    }

    void write(const std::string& bytes) {
        // Writing to a link that the server has closed is no failure here; the next read() records
        // it in closed.
        asio::error_code gone;
        asio::write(socket_, asio::buffer(bytes), gone);
    }
    void send(const char* id, const Json& data = Json::object()) {
        // A frame is the JSON text and one zero byte; read() splits the server's stream the same
        // way.
        write(Json{{"id", id}, {"data", data}, {"roomId", -1}}.dump() + '\0');
    }
    // Takes what has arrived without waiting, and tells whether that was anything, which keeps
    // settle() going. A frame may come in pieces, so bytes after the last zero stay in in_ for the
    // next call. Frames that hold no JSON object are skipped.
    bool read() {
        char bytes[65536];
        asio::error_code error;
        const size_t size = socket_.read_some(asio::buffer(bytes), error);
        // An empty socket gives would_block and the link lives on; other errors, the end of the
        // stream among them, mean that it is lost.
        closed |= error && error != asio::error::would_block;
        in_.append(bytes, size);
        for (size_t end; (end = in_.find('\0')) != std::string::npos; in_.erase(0, end + 1))
            if (Json message = Json::parse(in_.substr(0, end), nullptr, false); message.is_object())
                heard.push_back(std::move(message));
        return size > 0;
    }
    void close() { socket_.close(); }

    std::deque<Json> heard;
    bool closed = false;

private:
    asio::io_context context_;
    asio::ip::tcp::socket socket_;
    std::string in_;
};

class GameServerTest : public testing::Test {
protected:
    GameServerTest() {
        world.now = [this] { return time; };
        world.resultUrl = "http://results/";
        room.players = 0; // no bots unless a test wants some
    }

    void settle(Client& client) {
        // One pass isn't enough, as an answer may need another poll. The loop ends with a pass in
        // which the server did nothing and no bytes came. Only this client is read; what others
        // are sent waits in their sockets.
        for (bool moved = true; moved;) {
            moved = server.poll();
            moved |= client.read();
        }
    }
    // Runs the clock until the client hears the message; null if it doesn't within five minutes of the game.
    Json await(Client& client, const std::string& id) {
        // A step without the message costs .1, so 3000 steps are 300 seconds, while a message that
        // is there at once costs no game time. Messages with other ids are thrown away. A lost
        // link ends the wait, so awaiting an id that no message has, such as "", waits for the
        // link to close.
        for (int step = 0; step < 3000 && !client.closed; ++step, time += .1) {
            settle(client);
            while (!client.heard.empty()) {
                const Json message = client.heard.front();
                client.heard.pop_front();
                if (message.value("id", "") == id) return message["data"];
            }
        }
        return nullptr;
    }
    // Logs in and enters a room. An account that exists is kept with its tickets and experience.
    // The client lives on the heap because its io_context can't be moved. The room's answer is
    // left in joined until the next join() overwrites it.
    std::unique_ptr<Client> join(const std::string& token, const std::string& roomId = "classic_bingo") {
        if (!world.byToken(token)) world.join(token);
        auto client = std::make_unique<Client>(world.gamePort);
        client->send("USER_LOGIN", {{"token", token}, {"loginExtraData", "{}"}});
        EXPECT_EQ(await(*client, "LOGIN")["success"], "OK");
        client->send("JOIN_ROOM", {{"roomType", roomId}});
        joined = await(*client, "JOIN_ROOM_CONFIRM");
        EXPECT_EQ(joined["roomType"], roomId);
        return client;
    }
    Json buy(Client& client, int cards) {
        client.send("BUY_CARD", {{"nbCard", cards}});
        return await(client, "BUY_CARD_CONFIRM");
    }
    Json daub(Client& client, int card, const Json& position) {
        client.send("DAUB_ITEM", {{"cardId", card}, {"position", position}});
        return await(client, "DAUB_ITEM_CONFIRM");
    }
    std::string call(Client& client, int card) {
        client.send("BINGO_CALL", {{"cardId", card}});
        return await(client, "BINGO_CALL_CONFIRM")["success"];
    }
    // Orders the balls of a card's top row and daubs them.
    void daubTopRow(Client& client, const Json& card) {
        // All balls are ordered before the first is awaited, so no random one comes between them.
        // An answer to a daub that took longer than the next ball would swallow that ball's
        // message, as await() drops what it passes over.
        std::vector<Json> row;
        for (const Json& cell : card["cardItems"])
            if (cell["position"]["y"] == 0) row.push_back(cell);
        for (const Json& cell : row) world.nextBalls.push_back(cell["element"]);
        for (const Json& cell : row) {
            EXPECT_EQ(await(client, "BALL")["ball"]["element"], cell["element"]);
            EXPECT_EQ(daub(client, card["id"], cell["position"])["success"], "OK");
        }
    }

    Json joined; // what the last one to join was told
    double time = 1000;
    // The order of these members matters: the server is given the world and room refers into it,
    // so world must be built before both and outlive them.
    World world{"practice/data", 7};
    GameServer server{world};
    Room& room = world.rooms.at("classic_bingo");
};

} // namespace

TEST_F(GameServerTest, CardsOfARoundThatACrashCutsOffAreBoughtBack) {
    const TemporaryFolder home;
    SaveFile save(world, home / "saves");
    world.commit = [&] { return save.write(); };
    const auto ticketsAfterACrash = [&] {
        // copy() fails on files that exist, so the last copy goes first. The second World reads
        // the copy while the first keeps using its own folder.
        remove_all(home / "copy");
        copy(home / "saves", home / "copy");
        World next;
        const SaveFile read(next, home / "copy");
        return next.byToken("ann")->energy;
    };
    const auto ann = join("ann");
    const int tickets = world.byToken("ann")->energy;
    buy(*ann, 2);
    // The tickets are spent in memory by now, but the save still gives them back. After the result
    // the price of two cards, cardCosts[1], is gone there too.
    EXPECT_EQ(ticketsAfterACrash(), tickets);
    await(*ann, "PLAYER_RESULT");
    EXPECT_EQ(ticketsAfterACrash(), tickets - room.cardCosts[1]);
}

TEST_F(GameServerTest, ARoundThatCantBeSavedIsNotToldAndCostsNothing) {
    const TemporaryFolder home;
    SaveFile save(world, home);
    world.commit = [&] { return save.write(); };
    const auto ann = join("ann");
    const Account before = *world.byToken("ann");
    daubTopRow(*ann, buy(*ann, 2)["cards"][0]);
    // A directory in place of the save file makes the commit at the end of the round fail. The
    // link must then close without a result, and tickets, experience and results must stand as
    // they did before the purchase.
    remove(home / "accounts.json");
    create_directory(home / "accounts.json");
    EXPECT_EQ(await(*ann, "PLAYER_RESULT"), nullptr);
    EXPECT_TRUE(ann->closed);

    remove(home / "accounts.json");
    const auto again = join("ann");
    EXPECT_EQ(world.byToken("ann")->energy, before.energy);
    EXPECT_EQ(world.byToken("ann")->experience, before.experience);
    EXPECT_TRUE(world.results.empty());
}

TEST_F(GameServerTest, DrawsAndAnswersAsItIsOrdered) {
    const auto ann = join("ann");
    // Each lucky ball is on the card and in one line with the free cell, so four daubs make a
    // bingo.
    world.luckyBalls = true;
    const Json cards = buy(*ann, 1)["cards"];
    for (int ball = 0; ball < 4; ++ball) {
        const Json number = await(*ann, "BALL")["ball"]["element"];
        for (const Json& cell : cards[0]["cardItems"])
            if (cell["element"] == number) daub(*ann, 0, cell["position"]);
    }
    const double asked = time;
    // Holds the answer back for 5 seconds of game time. The tolerance of 0.3 covers the steps of
    // 0.1 in which await() moves the clock.
    world.nextCall.delay = 5;
    EXPECT_EQ(call(*ann, 0), "OK") << "four balls and the free cell";
    EXPECT_NEAR(time - asked, 5, 0.3);

    world.luckyBalls = false;
    // The next purchase needs a new round, as a player can buy only once in each.
    await(*ann, "WAIT");
    daubTopRow(*ann, buy(*ann, 1)["cards"][0]);
    // The top row is complete, so the refusal comes from this order alone.
    world.nextCall.refused = true;
    EXPECT_EQ(call(*ann, 0), "NOK");
}

TEST_F(GameServerTest, PlaysARoundFromThePurchaseToTheResult) {
    const auto ann = join("ann"), bob = join("bob");
    Account& account = *world.byToken("ann");
    const Account before = account;

    const Json bought = buy(*ann, 4);
    ASSERT_EQ(bought["success"], "OK");
    EXPECT_EQ(bought["tagState"], "WAIT_IN_GAME");
    ASSERT_EQ(bought["cards"].size(), 4);
    EXPECT_EQ(account.energy, before.energy - room.cardCosts[3]);
    EXPECT_EQ(await(*ann, "CARD_PURCHASE_RESULT")["success"], "OK");
    buy(*bob, 2);
    // The first count has ann's four cards alone, the second all six. She still hears both after
    // bob's purchase, since messages wait until they are read or passed over.
    EXPECT_EQ(await(*ann, "UPDATE_GAME_COUNT")["nbCard"], 4);
    EXPECT_EQ(await(*ann, "UPDATE_GAME_COUNT"),
              Json({{"nbCard", 6}, {"nbPlayerInRound", 2}, {"nbBingoleft", 2}}));

    EXPECT_FALSE(await(*ann, "START").is_null());
    daubTopRow(*ann, bought["cards"][0]);
    EXPECT_EQ(call(*ann, 0), "OK");
    EXPECT_EQ(call(*ann, 0), "OK") << "a repeated call is answered alike";
    // Two calls for one card made a single bingo: ann is first, and one of the two is left.
    const Json rank = await(*bob, "UPDATE_BINGO_CALL");
    EXPECT_EQ(rank["playerRank"], Json({{"id", account.id}, {"rank", 1}}));
    EXPECT_EQ(rank["nbBingoleft"], 1);

    EXPECT_FALSE(await(*ann, "LOCK").is_null());
    EXPECT_FALSE(await(*ann, "END").is_null());
    const Json result = await(*ann, "PLAYER_RESULT");
    ASSERT_EQ(world.results.size(), 2);
    // The entry is looked up by player because bob has a result too, though no bingo.
    const auto& [id, round] =
        *std::ranges::find(world.results, account.id, [](const auto& entry) { return entry.second.userId; });
    EXPECT_EQ(result, Json({{"success", "OK"}, {"url", world.resultUrl + id}}));
    EXPECT_EQ(round.cards, 4);
    EXPECT_EQ(round.places, std::vector<int>{1});
    // The reward for the first bingo is only a part of the loot, and a new level can add more to
    // the account than the loot, so both are lower bounds.
    EXPECT_GE(round.loot.coins, world.rewards.at(room.bingoRewardIds[0]).coins);
    EXPECT_GE(account.coins, before.coins + round.loot.coins);
    EXPECT_FALSE(await(*ann, "WAIT").is_null());

    ann->send("PUBLIC_CHAT", {{"chatMessage", "Bye"}});
    EXPECT_EQ(await(*bob, "PUBLIC_CHAT_MESSAGE"), Json({{"fromUserId", account.id}, {"message", "Bye"}}));
    ann->send("BACK_TO_LOBBY");
    EXPECT_FALSE(await(*ann, "BACK_TO_LOBBY_CONFIRM").is_null());
    EXPECT_EQ(await(*bob, "UPDATE_PLAYER_QUIT")["playerId"], account.id);
}

TEST_F(GameServerTest, SellsCardsForTheRoundThatThePhaseAllows) {
    const auto watcher = join("watcher");
    struct Case {
        const char *awaited, *roomTag, *tagState;
    };
    // An empty awaited stands for the waiting phase, in which cards are for the round to come.
    // During play they join the running round, and after LOCK the next one. The tag state is also
    // the token, so each case has a new buyer who hasn't bought yet.
    for (const auto& [awaited, roomTag, tagState] :
         {Case{"", "WAIT", "WAIT_IN_GAME"}, {"BALL", "PLAY", "IN_GAME"}, {"LOCK", "LOCK", "NEXT_GAME"}}) {
        if (*awaited) await(*watcher, awaited);
        const auto buyer = join(tagState);
        EXPECT_EQ(joined["roomTag"], roomTag);
        EXPECT_EQ(joined["timeBeforeStart"] > 0, !*awaited);
        const Json bought = buy(*buyer, 6);
        EXPECT_EQ(bought["tagState"], tagState);

        // Cards bought during play come with the numbers drawn so far already daubed, and a number
        // on two of the six cards counts twice. The picks are those told on joining, so the sum
        // holds only while no ball falls between joining and buying.
        size_t hits = 0;
        for (const Json& ball : joined["roundInfo"]["elementsPicked"])
            for (const Json& card : bought["cards"])
                for (const Json& cell : card["cardItems"]) hits += cell["element"] == ball["element"];
        EXPECT_EQ(bought["preDaubedItems"].size(), joined["roomTag"] == "PLAY" ? hits : 0);
    }
}

TEST_F(GameServerTest, RefusesWhatIsNotAllowed) {
    const auto ann = join("ann");
    Account& account = *world.byToken("ann");
    EXPECT_EQ(buy(*ann, 0)["success"], "NOK");
    EXPECT_EQ(buy(*ann, 7)["success"], "NOK");
    // One ticket pays for one card but not for two, and a refused purchase takes nothing.
    account.energy = 1;
    EXPECT_EQ(buy(*ann, 2)["success"], "NOK");
    EXPECT_EQ(account.energy, 1);
    const Json card = buy(*ann, 1)["cards"][0];
    EXPECT_EQ(buy(*ann, 1)["success"], "NOK") << "one purchase a round";

    const Json cell = card["cardItems"][0];
    // Gives a number from 1 to 75 other than the cell's: 12 becomes 13 and 75 becomes 1.
    world.nextBalls = {cell["element"].get<int>() % 75 + 1};
    await(*ann, "BALL");
    EXPECT_EQ(daub(*ann, 0, cell["position"])["success"], "NOK") << "not drawn";
    world.nextBalls = {cell["element"]};
    await(*ann, "BALL");
    EXPECT_EQ(daub(*ann, 0, cell["position"])["success"], "OK");
    EXPECT_EQ(daub(*ann, 0, cell["position"])["success"], "NOK") << "daubed already";
    // A column off the card, a row too large for an int, and the free cell: all must be refused
    // without harm to the round.
    for (const Json& place :
         {Json{{"x", 5}, {"y", 0}}, Json{{"x", -1}, {"y", 1e300}}, Json{{"x", 2}, {"y", 2}}})
        EXPECT_EQ(daub(*ann, 0, place)["success"], "NOK") << place;
    EXPECT_EQ(daub(*ann, 7, cell["position"])["success"], "NOK");
    EXPECT_EQ(call(*ann, 1), "NOK");
    EXPECT_EQ(call(*ann, 0), "NOK") << "a false bingo";
    ann->send("USE_POWERUP", {{"powerup", "double_xp"}});
    EXPECT_EQ(await(*ann, "USE_POWERUP_CONFIRM")["success"], "NOK") << "an empty meter";
}

TEST_F(GameServerTest, StrangersInTheDoorShutNobodyOut) {
    const auto ann = join("ann");
    // A deque builds the clients in place and leaves them there; a vector would have to move them
    // when it grows, which a Client can't do.
    std::deque<Client> strangers;
    for (int i = 0; i < 200; ++i) settle(strangers.emplace_back(world.gamePort));
    EXPECT_EQ(buy(*join("bob"), 1)["success"], "OK");
    EXPECT_EQ(buy(*ann, 1)["success"], "OK");
    // None of the 200 has logged in. The one that has waited longest must have been dropped by
    // now, but it learns so only when its socket is read.
    settle(strangers.front());
    EXPECT_TRUE(strangers.front().closed);
}

TEST_F(GameServerTest, SurvivesNonsense) {
    const auto ann = join("ann");
    // Each frame must bring a WARNING and leave ann connected, whether it is empty, not UTF-8, no
    // object, nested 5000 deep, of an unknown id or with values of the wrong type.
    for (const std::string& frame :
         {std::string(), std::string("\xff\xfe"), std::string("[]"), std::string(5000, '['),
          std::string(R"({"id":7,"data":{}})"), std::string(R"({"id":"BUY_CARD","data":null})"),
          std::string(R"({"id":"DAUB_ITEM","data":{"cardId":0,"position":[]}})"),
          std::string(R"({"id":"PUBLIC_CHAT","data":{"chatMessage":{}}})"),
          std::string(R"({"id":"DANCE","data":{}})")}) {
        ann->write(frame + '\0');
        EXPECT_FALSE(await(*ann, "WARNING").is_null()) << frame.substr(0, 60);
    }
    ann->send("KEEP_ALIVE");
    settle(*ann);
    EXPECT_TRUE(ann->heard.empty());
    server.send(std::string(R"({"id":"ERROR_PLAYER_RESULT","data":{"errorCode":7}})") + '\0');
    EXPECT_EQ(await(*ann, "ERROR_PLAYER_RESULT")["errorCode"], 7);

    Client stranger(world.gamePort);
    stranger.send("USER_LOGIN", {{"token", "nobody"}});
    EXPECT_EQ(await(stranger, "LOGIN")["success"], "NOK");
    stranger.send("JOIN_ROOM", {{"roomType", room.id}});
    EXPECT_EQ(await(stranger, "ERROR")["errorCode"], 401);
    // Reads on until the link is closed, since no message has an empty id.
    await(stranger, "");
    EXPECT_TRUE(stranger.closed);

    Client flood(world.gamePort);
    // Up to 40 * 4096 = 163840 bytes without a zero byte, by which time the link must have been
    // closed.
    for (int i = 0; i < 40 && !flood.closed; ++i) {
        flood.write(std::string(4096, 'x'));
        settle(flood);
    }
    EXPECT_TRUE(flood.closed) << "no end of a frame in sight";
    EXPECT_EQ(buy(*ann, 1)["success"], "OK");
}

TEST_F(GameServerTest, ALostLinkLosesNobodysTickets) {
    auto ann = join("ann");
    const auto bob = join("bob");
    Account& account = *world.byToken("ann");
    const int energy = account.energy;
    buy(*ann, 3);
    // She leaves before the start, so the price of the three cards comes back. The server notices
    // on a later poll, which here happens while bob waits.
    ann->close();
    EXPECT_EQ(await(*bob, "UPDATE_PLAYER_QUIT")["playerId"], account.id);
    EXPECT_EQ(account.energy, energy) << "the round hadn't begun";

    ann = join("ann");
    const Json card = buy(*ann, 1)["cards"][0];
    daubTopRow(*ann, card);
    EXPECT_EQ(call(*ann, 0), "OK");
    // Cuts the links after the bingo but before the end of the round. The only result is ann's:
    // her first purchase was undone and bob bought nothing.
    world.cutLinks();
    await(*ann, "");
    EXPECT_TRUE(ann->closed);
    EXPECT_TRUE(world.results.begin()->second.places == std::vector<int>{1}) << "what was won is paid";
    EXPECT_EQ(account.bingos, 1);

    ann = join("ann");
    const auto again = join("ann");
    await(*ann, "");
    EXPECT_TRUE(ann->closed) << "the newer connection takes the player's place";
}

TEST_F(GameServerTest, PowerupsDoWhatTheySay) {
    struct Case {
        const char* powerup;
        size_t items;
    };
    // Two cards are bought, so 2 items are one for each card and 4 are two, while doubling
    // experience or coins marks no cell.
    const Case cases[] = {{"friends_daub", 2}, {"double_friends_daub", 4}, {"coins_square", 2},
                          {"chest_square", 2}, {"double_xp", 0},           {"instant_bingo_square", 2},
                          {"double_coins", 0}};
    world.fullMeters = true;
    world.roundSpeed = 10;
    room.cardCosts = {0, 0};
    const auto ann = join("ann");
    Account& account = *world.byToken("ann");
    for (const auto& [kind, items] : cases) {
        SCOPED_TRACE(kind);
        // With a single kind enabled, the offer is known in advance.
        for (auto& [id, powerup] : world.powerups) powerup.enabled = id == kind;
        const Json bought = buy(*ann, 2);
        EXPECT_EQ(bought["powerup"], kind);
        EXPECT_EQ(bought["powerupMeter"], room.powerupChargeDaubs);
        await(*ann, "START");
        // A powerup is paid from the stock or with coins or cash. With all of them at zero it is
        // refused, yet the offer stands, so the second try with one in stock succeeds.
        account.powerups[kind] = 0;
        account.coins = account.cash = 0;
        ann->send("USE_POWERUP", {{"powerup", kind}});
        EXPECT_EQ(await(*ann, "USE_POWERUP_CONFIRM")["success"], "NOK") << "can't be paid";
        account.powerups[kind] = 1;
        ann->send("USE_POWERUP", {{"powerup", kind}});
        const Json used = await(*ann, "USE_POWERUP_CONFIRM");
        EXPECT_EQ(used["success"], "OK");
        EXPECT_EQ(account.powerups[kind], 0);
        EXPECT_EQ(used["data"]["items"].size(), items);
        EXPECT_TRUE(used["urlLocationResult"].is_object());
        EXPECT_TRUE(used["nextPowerup"].is_string());
        if (kind == std::string("instant_bingo_square")) {
            // The first item is taken to lie on card 0. Its number is ordered and daubed, and the
            // bingo is confirmed without a BINGO_CALL.
            const Json item = used["data"]["items"][0];
            for (const Json& cell : bought["cards"][0]["cardItems"])
                if (cell["position"] == item["position"]) world.nextBalls = {cell["element"]};
            await(*ann, "BALL");
            daub(*ann, 0, item["position"]);
            EXPECT_EQ(await(*ann, "BINGO_CALL_CONFIRM")["success"], "OK") << "nobody need call it";
        }
        await(*ann, "WAIT");
    }
    EXPECT_LT(time, 1250) << "seven rounds of 75 balls in the time of one";
}

TEST_F(GameServerTest, NothingIsSoldThatCantHelpAnyMore) {
    world.fullMeters = true;
    const auto ann = join("ann");
    Account& account = *world.byToken("ann");
    const auto use = [&](const Json& offered) {
        ann->send("USE_POWERUP", {{"powerup", offered}});
        return await(*ann, "USE_POWERUP_CONFIRM");
    };
    // Each pass uses one powerup while a card can still win and tries another when none can. In
    // the first, false calls put card 0 and then card 1 out of play. In the second, card 0 wins
    // and LOCK ends the chances of card 1.
    for (const bool isLastBingo : {false, true}) {
        // With no stock but ample money, a refusal can't be for want of means, and an unchanged
        // balance shows that nothing was charged.
        account.powerups.clear();
        account.coins = account.cash = 5000;
        const Json bought = buy(*ann, 2);
        await(*ann, "START");
        if (isLastBingo) daubTopRow(*ann, bought["cards"][0]);
        call(*ann, 0);
        const Json used = use(bought["powerup"]);
        EXPECT_EQ(used["success"], "OK") << "a card is left";
        const int coins = account.coins, cash = account.cash;
        isLastBingo ? void(await(*ann, "LOCK")) : void(call(*ann, 1));
        EXPECT_EQ(use(used["nextPowerup"])["success"], "NOK");
        EXPECT_TRUE(account.coins == coins && account.cash == cash);
        await(*ann, "WAIT");
    }
}

TEST_F(GameServerTest, AFullMeterKeepsOnlyAnOfferThatCanBePaid) {
    world.fullMeters = true;
    // Offers may now change with each ball. Of those enabled, double_xp is the one that can be
    // paid, from the stock, so once shown it must stay.
    room.powerupSwitchBalls = 1;
    for (auto& [id, powerup] : world.powerups) powerup.enabled = id.starts_with("double_");
    const auto ann = join("ann");
    Account& account = *world.byToken("ann");
    account.coins = account.cash = 0;
    account.powerups = {{"double_xp", 1}};
    Json offered = buy(*ann, 1)["powerup"];
    while (offered.is_string() && offered != "double_xp") offered = await(*ann, "SWITCH_POWERUP")["powerup"];
    // These balls would each bring another offer if the present one couldn't be paid.
    for (int balls = 0; balls < 3; ++balls) await(*ann, "BALL");
    ann->send("USE_POWERUP", {{"powerup", "double_xp"}});
    EXPECT_EQ(await(*ann, "USE_POWERUP_CONFIRM")["success"], "OK");

    // Now double_xp is running and the other two can't be paid, so the offers go on changing
    // between those two.
    for (int switches = 0; switches < 12; ++switches)
        EXPECT_THAT(await(*ann, "SWITCH_POWERUP")["powerup"],
                    testing::AnyOf("double_coins", "double_friends_daub"))
            << "a doubling that is on is not offered";
}

// The game's final spurt begins when the count falls to ten.
TEST_F(GameServerTest, EvenTheFewestPlayersMostlyMakeMoreThanTenBingos) {
    room.players = room.minPlayers;
    world.roundSpeed = 10;
    const auto ann = join("ann");
    int spurts = 0;
    for (int round = 0; round < 40; ++round) {
        // Passing LOCK first makes the next call heard the first of a new round. If it leaves 10
        // or more, the round began with at least 11 bingos, so the count comes down to ten on its
        // way.
        await(*ann, "LOCK");
        spurts += await(*ann, "UPDATE_BINGO_CALL")["nbBingoleft"] >= 10;
    }
    EXPECT_GE(spurts, 30);
}

TEST_F(GameServerTest, TheCastlesCardsAreFullOfPrizesAndItsPowerupsStillWork) {
    world.fullMeters = true;
    for (auto& [id, powerup] : world.powerups)
        powerup.enabled = id == "friends_daub" || id.ends_with("_square");
    world.rooms.at("ombrith").players = 0;
    // The account is made ahead of join() so that its experience is set before the room is
    // entered.
    world.join("ann");
    world.byToken("ann")->experience = 100'000'000;
    const auto ann = join("ann", "ombrith");
    const Json bought = buy(*ann, 2);
    // 24 is each cell but the free one. A square needs a cell without a bonus, so friends_daub is
    // the only offer left although squares are enabled.
    for (const Json& card : bought["cards"])
        EXPECT_EQ(
            std::ranges::count_if(card["cardItems"], [](const Json& cell) { return cell.at("bonus") != ""; }),
            24);
    ASSERT_EQ(bought["powerup"], "friends_daub");

    await(*ann, "START");
    world.byToken("ann")->powerups["friends_daub"] = 1;
    ann->send("USE_POWERUP", {{"powerup", "friends_daub"}});
    const Json used = await(*ann, "USE_POWERUP_CONFIRM");
    EXPECT_EQ(used["data"]["items"].size(), 2);
    EXPECT_THAT(used["nextPowerup"].get<std::string>(), testing::Not(testing::EndsWith("_square")))
        << "no room for one";
}

// Every room plays rounds that end, with bots that win the bingos.
TEST_F(GameServerTest, BotsPlayInEveryRoom) {
    for (auto& [id, room] : world.rooms) {
        SCOPED_TRACE(id);
        room.players = 20;
        const auto ann = join("ann", id);
        EXPECT_EQ(room.players, 21);
        // The -1 remains if no count is heard at all, so the 0 expected below means that the
        // bingos were really taken. She buys no card, so the bots took them.
        int balls = 0, left = -1, rank = 0;
        // await() would drop the messages that are counted here, so this loop moves the clock
        // itself.
        for (bool over = false; !over && balls <= 75; time += .1) {
            settle(*ann);
            for (; !ann->heard.empty(); ann->heard.pop_front()) {
                const Json &message = ann->heard.front(), &data = message["data"];
                over |= message["id"] == "END";
                balls += message["id"] == "BALL";
                left = data.value("nbBingoleft", left);
                if (message["id"] == "UPDATE_BINGO_CALL") rank = data["playerRank"]["rank"];
            }
        }
        EXPECT_EQ(left, 0);
        EXPECT_GT(rank, 4);
        EXPECT_GT(balls, 12);
    }
}

TEST_F(GameServerTest, BadLinksLoseOnlyMessages) {
    world.linkFaults = {.repeated = .05, .late = .05, .garbage = .05, .cut = .002};
    room.players = 10;
    Account& account = world.join("ann");
    std::unique_ptr<Client> ann;
    for (int rounds = 0; rounds < 60; time += .5) {
        if (!ann || ann->closed) {
            // Neither answer is awaited, because it may be lost; a failed link shows in closed and
            // is replaced on the next turn.
            ann = std::make_unique<Client>(world.gamePort);
            ann->send("USER_LOGIN", {{"token", "ann"}});
            ann->send("JOIN_ROOM", {{"roomType", room.id}});
        }
        settle(*ann);
        for (; !ann->heard.empty(); ann->heard.pop_front()) {
            const auto id = ann->heard.front().value("id", "");
            if (id == "WAIT") {
                // Counts the WAIT messages heard, so one that comes twice counts twice. The ticket
                // is set anew each time, so a purchase can't fail for want of one.
                ++rounds;
                account.energy = 1;
                ann->send("BUY_CARD", {{"nbCard", 1}});
            }
            if (id == "BALL")
                for (int y = 0; y < 5; ++y)
                    ann->send("DAUB_ITEM", {{"cardId", 0}, {"position", {{"x", rounds % 5}, {"y", y}}}});
        }
    }
    // The recorded rounds must add up to what the account has: a higher account would mean a round
    // paid twice, a lower one a round not paid. Lost purchases are allowed for by asking for just
    // over 30 results.
    int experience = 0;
    for (const auto& [id, round] : world.results) experience += round.loot.experience;
    EXPECT_GT(world.results.size(), 30);
    EXPECT_GT(experience, 0);
    EXPECT_EQ(account.experience, experience);
}

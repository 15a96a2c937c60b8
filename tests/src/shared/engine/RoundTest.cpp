/*
 * Plays bingo rounds against a room without a real server or screen. The fixture fills the
 * catalogues, then say and tell feed in server messages as if they had arrived on the line, while
 * send raises the player's own events. What comes out is checked in three places: the state of the
 * machine, the contents of the models, and the string heard, where outgoing REST requests and
 * chosen events are noted in order. Time passes through loop.run, so a test can outwait a limit.
 * Most tests begin with join and buy, since a card has to be bought before START leads into play.
 */
#include "src/gamescene/endgamesequence/EndGameSequenceController.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/engine/CardModel.h"
#include "src/shared/engine/CountdownModel.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/engine/LeaderBoardModel.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "tests/src/shared/service/multiplayer/Line.h"

using namespace bingo;

namespace {

constexpr auto OK = ConfirmTypeEnum::OK, NOK = ConfirmTypeEnum::NOK;

/// A player before the door of a room, with all catalogues in.
struct Room : Line {
    // The numbers set here come back in the tests: 20'999 ms gives a countdown of 20 whole
    // seconds, and 8 daubs fill the powerup meter, so one daub is worth 12.5 percent. The square
    // "keys" names the reward "one key", which is why that reward is added before the room.
    Room() {
        beans.addAll({make<MainUserModel>(), make<UserModel>(), make<RoomModel>(), make<RewardModel>(),
                      make<PowerupModel>(), make<BingoPatternModel>(), make<MobileAppConfigModel>()});
        beans.addAll(roundLoginBeans());
        beans.addAll(roundSceneBeans());
        beans.add(make<EndGameSequenceController>());
        network->init("host", 1);
        user().userVO = UserVO::createUser("me", std::nullopt, true);
        model<RewardModel>().addReward({.id = "one key", .keys = 1});
        RoomVO room;
        room.id = "classic_bingo";
        room.specialSquaresObjects = {{"keys", "one key"}, {"instant_bingo", ""}};
        room.gameStartInterval = 20'999;
        room.powerupChargeDaubs = 8;
        model<RoomModel>().addRoom(room);
        for (const PowerupEnum kind : getValues<PowerupEnum>())
            if (kind != PowerupEnum::POWERUP_DISABLED_ROOM) model<PowerupModel>().addPowerup({.id = kind});
        // REST requests end here and are only noted. No answer comes by itself, so a test that
        // needs one has to send it.
        dispatcher->sendTo<OutputRestEvent>([this](const OutputRestEvent& event) { note(event); });
        hear(UserGetDataEvent::INVENTORY, UserGetDataEvent::POWERUPS, CardItemDaubedEvent::SQUARE,
             CardItemDaubedEvent::KEY, AutoDaubEvent::TYPE, FbGetEvent::USER_INFOS);
    }
    // Keeps what follows the last slash, so "event/a/b" becomes "b ". A type without a slash stays
    // whole, because rfind then gives npos and npos + 1 is 0.
    void note(const Event& event) { heard.append(event.type().substr(event.type().rfind('/') + 1)) += " "; }
    // Each listener holds its own copy of the type as an Event, as it is called without the event
    // that woke it.
    template <class... Types> void hear(const Types&... types) {
        (dispatcher->on(beans.events(), types, [this, type = Event(types)] { note(type); }), ...);
    }
    // Hands over the notes and empties them, so each check sees only what has come since the one
    // before.
    std::string since() { return std::exchange(heard, {}); }

    // The result of find is dereferenced unchecked, so M has to be among the beans added in the
    // constructor.
    template <class M> M& model() { return *beans.find<M>(); }
    MainUserModel& user() { return model<MainUserModel>(); }
    template <class R> void tell(std::string_view id, const R& record) {
        say(id, platform::serialize(record));
    }

    // Room type and phase are overwritten here; a caller fills in only the other fields, such as
    // players or balls already drawn.
    void join(RoomTagEnum phase, RoomInstanceInfoSD room = {}) {
        room.roomType = "classic_bingo";
        room.roomTag = phase;
        tell("JOIN_ROOM_CONFIRM", room);
    }
    /// Cards 1, 2… with the numbers 1 to 25 column by column, the free cell in the middle, and a key on 6.
    void buy(TagStateEnum when, int count = 1) {
        BuyCardConfirmSD bought{
            .success = OK, .tagState = when, .powerup = "double_coins", .powerupMeter = 4};
        for (int id = 1; id <= count; ++id) {
            CardSD card{id, {}};
            // i / 5 is the column and i % 5 the row: i = 5 puts number 6 at {1, 0}, and i = 12
            // puts the free cell, number -1, at {2, 2}.
            for (int i = 0; i < 25; ++i)
                card.cardItems.push_back({i == 12 ? -1 : i + 1, {i / 5, i % 5}, i == 5 ? "keys" : ""});
            bought.cards.push_back(card);
        }
        tell("BUY_CARD_CONFIRM", bought);
    }
    // Each confirm reports 5 daubs on the meter, whichever cell it names. Of the room's 8 that is
    // 62.5, rounded to the 63 percent that the tests expect.
    void daub(int card, PositionSD position, ConfirmTypeEnum success = OK) {
        tell("DAUB_ITEM_CONFIRM", DaubItemConfirmSD{success, card, position, 5, true});
    }
    // The "friends_daub" in the record is the powerup offered next, not the one being used, so an
    // accepted use leaves FRIENDS_DAUB as the current one. The bonus items are written into the
    // finished message at data.items.
    void usePowerup(PowerupEnum kind, const std::vector<BonusItemSD>& items = {},
                    ConfirmTypeEnum success = OK) {
        Json message = platform::serialize(PowerupConfirmSD{success, kind, {}, "friends_daub", {}});
        platform::writeJson(message.member("data.items"), items);
        say("USE_POWERUP_CONFIRM", message);
    }
    void ball(int number) {
        say("BALL", Json::parse(R"({"ball": {"element": )" + std::to_string(number) + "}}"));
    }
    // Leaves the notes empty, so that a test starts counting from the first thing it does in play.
    void play(int count = 1) {
        join(RoomTagEnum::WAIT);
        buy(TagStateEnum::WAIT_IN_GAME, count);
        say("START");
        EXPECT_EQ(state(), "play_state");
        since();
    }
    /// The numbers of a card's covered cells, with what stands on them.
    std::string covered(int card = 1) {
        // Lists cells in the card's order, not in the order of daubing. A "?" marks a cell that
        // carries a special square but is not daubed; an undaubed key is left out, since each card
        // from buy has one.
        std::string cells;
        for (const CardItemPtr& cell : model<CardModel>().getCardById(card)->cells)
            if (cell->daubValid || (cell->specialSquare.get() && cell->specialSquare->type != "keys"))
                cells += std::to_string(cell->number) + (cell->daubValid ? "" : "?")
                         + (cell->specialSquare.get() ? "=" + cell->specialSquare->type : "") + " ";
        return cells;
    }

    std::string heard;
};

TEST_F(Room, FollowsTheServerThroughARound) {
    const auto& info = model<RoomInfoModel>();
    const auto& balls = model<CircleModel>().circles;
    // The time is cut to whole seconds, 14'999 ms giving 14. The card count of -1 lands in an
    // unsigned field and reads as 4'294'967'295.
    join(RoomTagEnum::WAIT, {.timeBeforeStart = 14'999, .roundInfo = {.nbBingoleft = 2, .nbCard = -1}});
    EXPECT_EQ(state(), "buy_card_wait_state");
    EXPECT_EQ(info.nbBallsCountDownStart, 6u);
    EXPECT_EQ(info.nbCards, 4'294'967'295u);
    EXPECT_EQ(info.roomVO->id, "classic_bingo");
    EXPECT_EQ(info.getSpecialSquareByType("keys")->rewardVO->keys, 1);
    EXPECT_EQ(model<CountdownModel>().seconds, 14);

    // The inventory is fetched again after a failed purchase as well as after a completed one.
    say("ERROR_CARD_PURCHASE");
    EXPECT_EQ(since(), "inventory ");
    buy(TagStateEnum::WAIT_IN_GAME);
    say("CARD_PURCHASE_RESULT");
    EXPECT_EQ(since(), "inventory ");
    EXPECT_EQ(serverLimit, 0);
    // Outlasts the 14 seconds of the countdown before START arrives.
    loop.run(15);
    say("START");
    EXPECT_EQ(state(), "play_state");
    EXPECT_TRUE(model<CircleModel>().ballCounterVisible);
    EXPECT_EQ(serverLimit, 30'000);
    EXPECT_EQ(clientLimit, -1);
    ball(6);
    ball(40);
    // The newest ball stands first: 40 was drawn after 6 and belongs to N, while 6 would give B.
    EXPECT_EQ(balls[0].letter(), "N");
    send(DaubItemEvent(1, 1, 0));
    EXPECT_EQ(Json::parse(sent).at("data.position.x").integer(), 1);
    daub(1, {1, 0});
    daub(1, {0, 0});
    // A refused daub leaves number 2 uncovered and is not announced.
    daub(1, {0, 1}, NOK);
    EXPECT_EQ(covered(), "1 6=keys ");
    // The cell with the key is announced as a key in place of a square, hence one word for each of
    // the two accepted daubs.
    EXPECT_EQ(since(), "key square ");
    EXPECT_EQ(model<GamePowerupModel>().powerupBarPercent, 63);

    say("LOCK");
    say("END");
    EXPECT_EQ(state(), "end_next_state");
    EXPECT_EQ(model<GamePowerupModel>().powerupBarPercent, 0);
    tell("PLAYER_RESULT", UrlLocationSD{.success = OK, .url = "http://results/1"});
    EXPECT_EQ(since(), "user_result_event ");
    // The next WAIT starts a full countdown from the room's interval and clears the balls, while
    // the player stays on the end screen until the restart.
    say("WAIT");
    EXPECT_EQ(state(), "end_wait_state");
    EXPECT_EQ(serverLimit, 80'000);
    EXPECT_EQ(model<CountdownModel>().seconds, 20);
    EXPECT_TRUE(balls.empty());
    send(RestartGameEvent());
    EXPECT_EQ(state(), "buy_card_wait_state");
}

// Each way gives what ends the play, what comes in place of a result, and how long after WAIT the
// player is back at buying. A reported failure brings the player back within 3 seconds; plain
// silence takes up to 31.
TEST_F(Room, ComesBackToBuyingWithoutAResult) {
    const auto end = [this] { say("END"); };
    // The address of the result does arrive, but fetching it fails with 404, which counts like
    // having no result.
    const auto askInVain = [this] {
        tell("PLAYER_RESULT", UrlLocationSD{.success = OK, .url = "u"});
        send(RestServiceErrorEvent(RestServiceErrorEvent::NO_ANSWER, "USER_RESULT", UserResultEvent("u"), "u",
                                   {.status = 404}));
    };
    const struct {
        std::function<void()> first, then;
        double seconds;
    } ways[] = {
        {[this] { say("ERROR_PLAYER_RESULT"); }, [] {}, 3},
        {end, [this] { say("PLAYER_RESULT"); }, 3},
        {end, askInVain, 3},
        {end, [] {}, 31},
    };
    join(RoomTagEnum::WAIT);
    // The ways share one room without joining again, because each of them ends in the buying state
    // in which the next one starts.
    for (const auto& way : ways) {
        buy(TagStateEnum::WAIT_IN_GAME);
        say("START");
        say("LOCK");
        way.first();
        EXPECT_EQ(state(), "end_next_state");
        way.then();
        say("WAIT");
        EXPECT_EQ(state(), "end_wait_state");
        loop.run(way.seconds);
        EXPECT_EQ(state(), "buy_card_wait_state");
    }
    // The same error outside a round must not start the way back: the player is still buying after
    // 40 seconds.
    say("ERROR_PLAYER_RESULT");
    loop.run(40);
    EXPECT_EQ(state(), "buy_card_wait_state");
}

TEST_F(Room, IgnoresCellsThatAreNotThere) {
    join(RoomTagEnum::WAIT);
    // Of these four cells only {0, 0} lies on the 5 by 5 board. The others go past it in a column,
    // below it in a row, and far beyond it in both.
    tell(
        "BUY_CARD_CONFIRM",
        BuyCardConfirmSD{
            .cards = {{7,
                       {{3, {0, 0}, ""}, {4, {5, 0}, ""}, {5, {0, -1}, "odd"}, {6, {2'000'000'000, 9}, ""}}}},
            .success = OK,
            .tagState = TagStateEnum::WAIT_IN_GAME});
    say("START");
    // Card 7 gets one real position and three beyond an edge; card 8 does not exist. Only number 3
    // may end up covered.
    for (const PositionSD position : {PositionSD{0, 0}, {5, 0}, {-1, 3}, {0, 5}}) daub(7, position);
    daub(8, {0, 0});
    usePowerup(PowerupEnum::FRIENDS_DAUB, {{8, {0, 0}, {}}, {7, {0, 25}, {}}});
    usePowerup(PowerupEnum::COIN_BONUS, {{8, {0, 0}, {}}, {7, {-1, 0}, {}}});
    EXPECT_EQ(covered(7), "3 ");
    EXPECT_FALSE(model<CardModel>().getCardById(7)->getCellByPosition(5, 0));

    // Of the cells that the server left out none can be won.
    const auto row =
        std::make_shared<BingoPatternsVO>(BingoPatternsVO{"row", {Pattern(Json::parse("[[1,1]]"))}});
    // The pattern asks for the first two cells of the top row, {0, 0} and {1, 0}. The first is
    // covered, the second was not sent, so the row is not complete.
    EXPECT_FALSE(RegularAutoBingoValidator({row}).hasBingoPattern(*model<CardModel>().getCardById(7)));
}

TEST_F(Room, CoversWhatALateBuyerMissed) {
    // Balls 2, 60 and 6 were drawn before the purchase. The cards hold only 1 to 25, so 2 and 6
    // get covered and 60 has no cell.
    join(RoomTagEnum::PLAY, {.roundInfo = {.elementsPicked = {{2}, {60}, {6}}}});
    EXPECT_EQ(model<CircleModel>().circles[0].number, 6u);
    buy(TagStateEnum::IN_GAME, 2);
    EXPECT_EQ(state(), "play_state");
    EXPECT_EQ(covered(2), "2 6=keys ");
    // The catching up is announced once for both cards, with no separate word for a square or for
    // the key.
    EXPECT_EQ(since(), "AutoDaubEvent ");
}

TEST_F(Room, KnowsWhenACardWins) {
    play();
    // A null entry in the list of patterns has to be passed over. In the grid the outer index is
    // the row and the inner one the column, the other way round from a position.
    const auto wins = [&](const char* grid) {
        const auto set =
            std::make_shared<BingoPatternsVO>(BingoPatternsVO{"set", {Pattern(Json::parse(grid))}});
        return RegularAutoBingoValidator({nullptr, set}).hasBingoPattern(*model<CardModel>().getCardById(1));
    };
    // Covers the whole row 2. Column 2, asked for second, then has only its middle cell covered.
    for (int column = 0; column < 5; ++column) daub(1, {column, 2});
    EXPECT_TRUE(wins("[[], [], [1, 1, 1, 1, 1]]"));
    EXPECT_FALSE(wins("[[0, 0, 1], [0, 0, 1], [0, 0, 1], [0, 0, 1], [0, 0, 1]]"));
    EXPECT_FALSE(wins("[]")) << "nothing to cover is no bingo";
}

TEST_F(Room, ChargesAndPaysPowerups) {
    auto& powerup = model<GamePowerupModel>();
    // Sets price and stock anew before choosing the powerup, and tells how it was paid:
    // "inventory" for coins or cash, "powerups" for one already owned. The entry added here takes
    // the place of the constructor's entry of the same kind.
    const auto use = [&](int coinsCost, int cashCost, int owned) {
        model<PowerupModel>().addPowerup(
            {.id = PowerupEnum::DOUBLE_XP, .coins_cost = coinsCost, .cash_cost = cashCost});
        user().inventory.powerups = {{PowerupEnum::DOUBLE_XP, owned, {}}};
        powerup.changePowerup(PowerupEnum::DOUBLE_XP);
        return powerup.usePowerup() ? idOf(*powerup.powerupMethodUsed()) : "no";
    };
    EXPECT_FALSE(powerup.usePowerup());
    user().inventory.coins = 1000;
    user().inventory.cash = 20;
    // A price of 0 means that this currency is not accepted, not that the powerup is free. Having
    // exactly the price is enough, either currency will do, and an owned one goes before both:
    // 9999 coins could not be paid from 1000.
    EXPECT_EQ(use(0, 50, 0), "no");
    EXPECT_EQ(use(0, 20, 0), "inventory");
    EXPECT_EQ(use(1000, 50, 0), "inventory");
    EXPECT_EQ(use(9999, 0, 1), "powerups");

    play();
    // Halves are rounded up, 1 of 8 being 12.5 and shown as 13, and counts outside 0 to 8 are held
    // at 0 and 100.
    const std::pair<int, int> meters[] = {{0, 0}, {1, 13}, {4, 50}, {7, 88}, {8, 100}, {9, 100}, {-1, 0}};
    for (const auto& [daubs, percent] : meters) {
        powerup.updatePowerupMeter(daubs);
        EXPECT_EQ(powerup.powerupBarPercent, percent);
    }
    usePowerup(PowerupEnum::DOUBLE_COINS, {}, NOK);
    EXPECT_EQ(since(), "");
    usePowerup(PowerupEnum::DOUBLE_COINS);
    EXPECT_TRUE(powerup.doubleCoinsEnabled);
    EXPECT_FALSE(powerup.doubleXPEnabled);
    EXPECT_EQ(powerup.currentPowerup->id, PowerupEnum::FRIENDS_DAUB);
    EXPECT_EQ(since(), "powerups ");
    // Daubing powerups cover their cells, but a chest is only laid on its cell, which still waits
    // for a daub; hence the "?" after 3.
    usePowerup(PowerupEnum::DOUBLE_FRIENDS_DAUB, {{1, {0, 0}, {}}, {1, {0, 1}, {}}});
    usePowerup(PowerupEnum::CHEST_BONUS, {{1, {0, 2}, {}}});
    EXPECT_EQ(covered(), "1=friends_daub 2=friends_daub 3?=chest_square ");

    // The last one of a kind is used up, and the same kind is offered again.
    user().inventory.powerups = {{PowerupEnum::FRIENDS_DAUB, 1, {}}};
    send(Event(InventoryEvent::POWERUP_UPDATED));
    EXPECT_TRUE(powerup.isFree);
    user().inventory.powerups.clear();
    send(Event(InventoryEvent::POWERUP_UPDATED));
    EXPECT_FALSE(powerup.isFree);
    user().inventory.powerups = {{PowerupEnum::FRIENDS_DAUB, 1, {}}};
    send(Event(InventoryEvent::POWERUP_UPDATED));
    EXPECT_TRUE(powerup.usePowerup());
    usePowerup(PowerupEnum::FRIENDS_DAUB);
    EXPECT_FALSE(powerup.isFree) << "also before the servers' new list comes";
}

TEST_F(Room, EmptiesTheMeterWhenNoCardCanWinAnyMore) {
    const auto& charge = model<GamePowerupModel>().powerupBarPercent;
    play(2);
    // The rows build on each other within one round. atOnce is the meter right after the message,
    // afterADaub the meter after one more confirmed daub. A refused call on card 1 leaves card 2
    // in play; once card 2 has won, daubs charge nothing. A count of bingos above zero does not
    // refill the meter, it only lets the next daub count again.
    const struct {
        const char *message, *data;
        int atOnce, afterADaub;
    } rows[] = {
        {"UPDATE_GAME_COUNT", R"({"nbBingoleft": 1})", 0, 63},
        {"LOCK", "{}", 63, 63},
        {"BINGO_CALL_CONFIRM", R"({"success": "NOK", "cardId": 1})", 63, 63},
        {"UPDATE_GAME_COUNT", R"({"nbBingoleft": 0})", 0, 0},
        {"UPDATE_GAME_COUNT", R"({"nbBingoleft": 1})", 0, 63},
        {"BINGO_CALL_CONFIRM", R"({"success": "OK", "cardId": 2})", 0, 0},
    };
    for (const auto& row : rows) {
        say(row.message, Json::parse(row.data));
        EXPECT_EQ(charge, row.atOnce) << row.message << row.data;
        daub(2, {0, 0});
        EXPECT_EQ(charge, row.afterADaub) << row.message << row.data;
    }
}

TEST_F(Room, MeetsPeople) {
    const auto bot = UserVO::createBotUser({"bot", "Ann", "Droid"}, "/");
    model<UserModel>().add(bot);
    const auto human = PlayerTypeEnum::HUMAN;
    // The main player is kept out of the user list, and so is an NPC that no catalogue knows. A
    // human without a second id becomes a guest. Only "friend" brings such an id, and one request
    // for user infos is heard.
    join(RoomTagEnum::LOCK, {.players = {{"me", "", human},
                                         {"guest", "", human},
                                         {"friend", "77", human},
                                         {"bot", "", PlayerTypeEnum::NPC},
                                         {"ghost", "", PlayerTypeEnum::NPC}}});
    EXPECT_FALSE(model<UserModel>().getUserById("me") || model<UserModel>().getUserById("ghost"));
    EXPECT_TRUE(model<UserModel>().getUserById("guest")->isGuest);
    for (const char* id : {"me", "guest", "friend", "bot", "ghost"})
        say("UPDATE_BINGO_CALL",
            Json::parse(R"({"playerRank": {"id": ")" + std::string(id) + R"(", "rank": 1}})"));
    EXPECT_EQ(since(), "userInfos ");

    model<UserModel>().add(
        UserVO::createNonAppFriendUser(Json::parse(R"({"id": "78", "first_name": "Zoe"})")));
    hear(FriendDataEvent::RETRIEVE);
    tell("PLAYER_JOIN", PlayerSD{"guest", "78", human});
    EXPECT_EQ(since(), "friends_datas ") << "the guest is a friend";
    EXPECT_FALSE(model<UserModel>().getUserById("zoe") || model<UserModel>().getUserById("guest")->isGuest);

    send(DataEvent(UserGetDataEvent::STATS, user().userVO));
    EXPECT_EQ(since(), "user_stats_event ");
    send(UserStatsResponseEvent(UserStatSD{.user_id = "me", .total_bingos = 5}));
    // Statistics for an unknown id are dropped and leave the main player's 5 bingos as they are.
    send(UserStatsResponseEvent(UserStatSD{.user_id = "nobody"}));
    EXPECT_EQ(user().userVO->stats.total_bingos, 5);

    LeaderBoardModel board;
    // A rank beyond the end is appended and a negative one goes to the front; others move down.
    // The ids become 0, then 0 0, then 0 0 7, and at last -3 0 0 7.
    for (const int position : {0, 0, 7, -3})
        board.addUserAtRank(UserVO::createUser(std::to_string(position), {}, true), position);
    board.closeRound();
    board.reset();
    EXPECT_EQ(board.getUserAtRank(0)->id, "-3");
    EXPECT_EQ(board.getUserAtRank(3)->id, "7");
    EXPECT_FALSE(board.getUserAtRank(4));
    EXPECT_EQ(board.getUserRank(bot), -1);
}

TEST_F(Room, CountsDown) {
    CountdownModel countdown;
    std::string told;
    countdown.watch(countdown.seconds, [&](int seconds) { told += std::to_string(seconds) + " "; });
    countdown.setDefaultTime(2'999);
    countdown.setCustomTime(999);
    EXPECT_EQ(countdown.seconds, 0);
    // Setting a custom time starts the countdown at once: 3'500 ms tells 3, then 2 after a second.
    // The default time alone told nothing.
    countdown.setCustomTime(3'500);
    loop.run(1.5);
    countdown.start();
    loop.run(10);
    EXPECT_EQ(std::exchange(told, {}), "3 2 3 2 1 0 ") << "a second start begins anew";
    // The step from 0 to -1 is not told to the watcher.
    EXPECT_EQ(countdown.seconds, -1);
    // The custom time served one countdown only; this start falls back on the default, 2'999 ms,
    // and begins at 2.
    countdown.start();
    loop.run(1.5);
    // Stops the clock for good: ten more seconds bring no further number, and the reset to 0 is
    // not told either.
    countdown.destroy();
    loop.run(10);
    EXPECT_EQ(told, "2 1 ");
    EXPECT_EQ(countdown.time(), 0);
    EXPECT_EQ(countdown.seconds, 0);
}

} // namespace

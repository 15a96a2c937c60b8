/*
 * Tests what the REST services make of answers that fail, come late, get lost or have the wrong
 * shape. The RestPlay tests plant faults in the practice back ends, dispatch request events and
 * move the loop's clock by hand, while listeners write down which events come out. The Replies
 * tests need no server: they hand JSON text to a route's reader, which returns null for a reply
 * that it can't use.
 */
#include "tests/src/shared/service/rest/RestPlay.h"

#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/app/LoginEvents.h"

#include <random>

namespace {

TEST_F(RestPlay, EveryFaultEndsInOneError) {
    std::string heard;
    // Registers one listener for each type, each with its own copy of the name, so heard shows the
    // order across types.
    const auto hear = [&](const auto&... types) {
        (on(beans.events(), types, [&, name = types.text()] { heard += std::string(name) + " "; }), ...);
    };
    hear(UserUpdateResponseEvent::TYPE, RestServiceErrorEvent::REST_ERROR,
         RestServiceErrorEvent::INSUFFICIENT_ERROR, RestServiceErrorEvent::UPDATE_SWF,
         RestServiceErrorEvent::NO_ANSWER);
    const std::string answer = std::string(UserUpdateResponseEvent::TYPE.text()) + " ";
    // time is how long silence must last before heard is complete. A 503 is tried again: after two
    // of them the third attempt brings the answer at 2, while three use up the attempts. The other
    // statuses fail at once, and a 302 does so even with a good body. A delay of 5 is waited for,
    // but one of 100 is given up at 30. Each failure gives one particular error and then
    // REST_NO_ANSWER.
    const struct {
        practice::Fault fault;
        double time;
        std::string heard;
    } rows[] = {
        {{.times = 2, .status = 503}, 2, answer},
        {{.times = 3, .status = 503}, 2, "REST_ERROR REST_NO_ANSWER "},
        {{.status = 409}, 0, "INSUFFICIENT_ERROR REST_NO_ANSWER "},
        {{.status = 400}, 0, "UPDATE_SWF REST_NO_ANSWER "},
        {{.status = 404}, 0, "REST_ERROR REST_NO_ANSWER "},
        {{.status = 302, .body = R"({"user": {}})"}, 0, "REST_ERROR REST_NO_ANSWER "},
        {{.unreadable = true}, 0, "REST_ERROR REST_NO_ANSWER "},
        {{.body = R"({"no": "user"})"}, 0, "REST_ERROR REST_NO_ANSWER "},
        {{.cut = true}, 0, "REST_ERROR REST_NO_ANSWER "},
        {{.delay = 5}, 5, answer},
        {{.delay = 100}, 30, "REST_ERROR REST_NO_ANSWER "},
    };
    for (const auto& row : rows) {
        practice.backEnds->faults = {row.fault};
        // The rows leave the route out, so it is filled in here for all of them.
        practice.backEnds->faults[0].route = "/update";
        dispatcher->dispatchEvent(UserUpdateEvent(id));
        // For a time of 2 this checks at 0, 0.5, 1 and 1.5 that nothing has been heard. Settling
        // first lets the current attempt finish before the clock moves on to the next.
        for (double time = 0; time < row.time; time += 0.5) {
            loop.settle();
            EXPECT_EQ(heard, "") << time;
            loop.run(0.5);
        }
        loop.settle();
        // Carries the clock just past the limit, for a timer that is due exactly then.
        loop.run(0.1);
        EXPECT_EQ(std::exchange(heard, ""), row.heard) << &row - rows;
    }
    // Long enough for the answer that was delayed by 100 to turn up after its request was given
    // up. It must not be heard any more.
    loop.run(100);
    EXPECT_EQ(heard, "");
    // The listeners refer to the local heard, which goes before the fixture does.
    endTies();
}

TEST_F(RestPlay, APurchaseWhoseAnswerGotLostCountsOnce) {
    account->coins = 2500;
    // With done set, the server carries the purchase out and still answers 503, twice. The client
    // asks again each time without knowing that it has already paid. The bundle costs 1000, so
    // 2500 must become 1500; a second charge would leave 500.
    practice.backEnds->faults = {{.route = "purchases", .times = 2, .status = 503, .done = true}};
    dispatcher->dispatchEvent(UserStoreBundlePurchaseEvent(id, "keys_5", StoreBundleSourceEnum::COINS));
    // Each round finishes one attempt and then carries the clock over the pause before the next.
    for (int i = 0; i < 3; ++i, loop.run(1.1)) loop.settle();
    EXPECT_EQ(account->coins, 1500);
    EXPECT_EQ(account->keys, 10);
}

TEST_F(RestPlay, AnAnswerThatWasOvertakenIsDropped) {
    std::vector<int> heard;
    on(beans.events(), UserInventoryResponseEvent::TYPE,
       [&](const UserInventoryResponseEvent& answer) { heard.push_back(answer->coins); });
    // All three requests leave before the clock moves. The second is answered at 1 and the third
    // at 3, so both are heard. The first comes at 5, after the answer to a later request, and is
    // dropped.
    for (const auto& [coins, delay] : {std::pair{1, 5.0}, {2, 1.0}, {3, 3.0}}) {
        account->coins = coins;
        practice.backEnds->faults = {{.route = "/users", .delay = delay}};
        dispatcher->dispatchEvent(UserInventoryEvent(id));
        // Lets the server take this row's coins and fault before the next row overwrites both.
        loop.settle();
    }
    // Seven steps of 1 go beyond the longest delay of 5.
    for (int i = 0; i < 7; ++i, loop.run(1)) loop.settle();
    EXPECT_EQ(heard, (std::vector{2, 3}));
    endTies();
}

/// Waits as a screen does.
struct Waiting final : BaseController {
    // The error is matched against this very request, not just its type, so the same action asked
    // by somebody else can fail without ending the wait.
    void ask(const OutputRestEvent& request) {
        flow()
            .dispatch(request)
            .waitFor(UserIncomingMessageClaimsResponseEvent::TYPE, [this] { log += "claimed "; })
            .orElse(RestErrorFor(request), &Waiting::failed)
            .start();
    }
    // Goes on after an answer and after an error alike, so "on " says only that the wait has
    // ended.
    void look() {
        flow()
            .dispatch(PatternsEvent())
            .waitFor(PatternsResponseEvent::TYPE)
            .orGoOn(RestErrorFor(PatternsEvent::TYPE))
            .call([this] { log += "on "; })
            .start();
    }
    void failed(const RestServiceErrorEvent& error) { log += std::string(error.actionId) + " "; }
    std::string log;
};

TEST_F(RestPlay, WaitsEndWithTheirOwnRequest) {
    const auto screen = make<Waiting>();
    beans.add(screen);
    // Only m1 is in the inbox, which is why each claim of m2 fails.
    account->inbox = {{.id = "m1", .status = "unread", .rewardId = "mailbox_gift"}};
    screen->ask(UserIncomingMessageClaimsEvent(id, "m1"));
    dispatcher->dispatchEvent(UserIncomingMessageClaimsEvent(id, "m2")); // somebody else's, that fails
    loop.settle();
    EXPECT_EQ(std::exchange(screen->log, ""), "claimed ");
    screen->ask(UserIncomingMessageClaimsEvent(id, "m2"));
    loop.settle();
    EXPECT_EQ(std::exchange(screen->log, ""), "USER_INCOMING_MESSAGE_CLAIMS ");

    screen->look(); // the answer comes too late to pass
    // The state changes between the request and its answer. The answer is no longer let through,
    // yet the wait must not hang.
    dispatcher->dispatchEvent(StateEvent(StartupEvent::COMPLETE));
    loop.settle();
    EXPECT_EQ(std::exchange(screen->log, ""), "on ");
    screen->look(); // and now the request itself doesn't
    // Read without settling the loop: a request that is refused has to end the wait during the
    // dispatch itself.
    EXPECT_EQ(std::exchange(screen->log, ""), "on ");
}

TEST_F(RestPlay, ALogOutGivesUpWhatWasAskedForThePlayer) {
    const auto screen = make<Waiting>();
    beans.add(screen);
    on(beans.events(), UserIncomingMessagesResponseEvent::TYPE, [&] { screen->log += "mail "; });
    on(beans.events(), PatternsResponseEvent::TYPE, [&] { screen->log += "patterns "; });
    // The delay holds back the three requests below, so that all are still open at the log-out.
    practice.backEnds->faults = {{.route = "/", .times = 3, .delay = 5}};
    screen->ask(UserIncomingMessageClaimsEvent(id, "m1"));
    dispatcher->dispatchEvent(UserIncomingMessagesEvent(id));
    dispatcher->dispatchEvent(PatternsEvent());
    loop.settle();

    dispatcher->dispatchEvent(Event(AppEvent::LOG_IN_OUT));
    // The claim fails during the log-out itself, before the loop runs again, so a waiting screen
    // is released at once.
    EXPECT_EQ(std::exchange(screen->log, ""), "USER_INCOMING_MESSAGE_CLAIMS ");
    // Past the delay of 5 the patterns still arrive, since they belong to no player. The messages
    // were asked for the player and stay away.
    for (int i = 0; i < 7; ++i, loop.run(1)) loop.settle();
    EXPECT_EQ(screen->log, "patterns ");

    practice.backEnds->faults = {{.route = "/", .delay = 5}}; // asked when the screens were still leaving
    dispatcher->dispatchEvent(UserIncomingMessagesEvent(id));
    loop.settle();
    // The new log-in comes while the old request is still open. Its answer must not reach the next
    // player. As log wasn't emptied, "patterns " is the earlier entry, and a late "mail " would
    // stand behind it.
    dispatcher->dispatchEvent(DataEvent(LoginStatusEvent::LOGIN_COMPLETE, LoginSession()));
    for (int i = 0; i < 7; ++i, loop.run(1)) loop.settle();
    EXPECT_EQ(screen->log, "patterns ");
    endTies();
}

/// The answer that a route makes of a reply.
std::unique_ptr<InputRestEvent> read(std::string_view action, const std::string& reply) {
    // Null can mean a refused reply or an unknown action, so a row that expects null must spell
    // its action exactly as routes does.
    for (const Route& route : routes)
        if (route.action == action) return route.exchange.read(Json::parse(reply));
    return nullptr;
}

TEST(Replies, KeepWhatIsWanted) {
    const auto count = [](const std::unique_ptr<InputRestEvent>& answer) {
        int size = -1;
        // Takes the event class from the type constant and tries the cast. A cast of null gives
        // null, so a reply that couldn't be read leaves size at -1.
        const auto sizeOf = [&]<class E>(const EventType<E>&) {
            if (const auto* list = dynamic_cast<const E*>(answer.get())) size = int(list->data.size());
        };
        sizeOf(GoodBundlesResponseEvent::TYPE), sizeOf(EndOfRoundOffersResponseEvent::TYPE),
            sizeOf(AdsResponseEvent::TYPE), sizeOf(UserIncomingMessagesResponseEvent::TYPE),
            sizeOf(SettingsResponseEvent::TYPE);
        return size;
    };
    const std::string bundles =
        R"({"goods_bundles": [{"displayable": true, "payload": {}}, {"displayable": 0, "payload": {}}, {"payload": {}}]})";
    // Of the three bundles, GOOD_BUNDLES keeps the one that is displayable, while
    // END_OF_ROUND_OFFERS keeps all. One offer without a payload spoils the whole reply. An ad is
    // active with "1" as text too, and only an active one needs content in its medium. Only the
    // exact "unread" counts for messages. Missing settings are an empty list, but settings given
    // as an array can't be read.
    const struct {
        std::string action, reply;
        int kept; // -1: can't be read
    } rows[] = {
        {"GOOD_BUNDLES", bundles, 1},
        {"END_OF_ROUND_OFFERS", bundles, 3},
        {"END_OF_ROUND_OFFERS", R"({"goods_bundles": [{"payload": {}}, {"id": "no payload"}]})", -1},
        {"ADS", R"({"ads": [{"active": 0}, {"active": "1", "medium": {"content": "x"}}, {}]})", 1},
        {"ADS", R"({"ads": [{"active": 1, "medium": {}}]})", -1},
        {"USER_INCOMING_MESSAGES",
         R"({"incoming_messages": [{"status": "unread"}, {"status": "UNREAD"}, {"status": "read"}, {}]})", 1},
        {"SETTINGS", "{}", 0},
        {"SETTINGS", R"({"settings": {"a": {"id": "x"}, "b": 5}})", 2},
        {"SETTINGS", R"({"settings": [{"id": "x"}, null]})", -1},
    };
    for (const auto& row : rows) EXPECT_EQ(count(read(row.action, row.reply)), row.kept) << row.reply;
}

TEST(Replies, NeedTheirMainParts) {
    // What a reply can't do without differs by action. USER_RESULT takes an empty object, but not
    // bingos of the wrong kind. USER_SUMMARY allows tapjoy to be absent, but refuses it when it is
    // empty. A spin needs two numbers, and 27 is refused as the second where 25 passes.
    const struct {
        std::string action, reply;
        bool readable;
    } rows[] = {
        {"USER_SUMMARY", R"({"transactions": {}})", false},
        {"USER_SUMMARY", R"({"transactions": {"provider_details": {}}})", true},
        {"USER_SUMMARY", R"({"transactions": {"provider_details": {"tapjoy": {}}}})", false},
        {"USER_UPDATE", R"({"spindlex_progressions": []})", false},
        {"USER_UPDATE", R"({"user": {}})", true},
        {"USER_ID", "{}", false},
        {"USER_ID", R"({"user": {}})", true},
        {"USER_RESULT", R"({"bingos": {}})", false},
        {"USER_RESULT", "{}", true},
        {"USER_STORE_BUNDLE_PURCHASE", "{}", false},
        {"USER_STORE_BUNDLE_PURCHASE", R"({"reified_payload": {}})", true},
        {"USER_INCOMING_MESSAGE_CLAIMS", "{}", false},
        {"USER_INCOMING_MESSAGE_CLAIMS", R"({"message_id": "m"})", true},
        {"USER_DAILY_REWARD", "[]", true},
        {"USER_SPINDLEX_PURCHASES", "null", true},
        {"ROOMS", "null", false},
        {"LEVELS", "null", false},
        {"USER_SPINDLEX_SPIN", R"({"spindlex_spins": [40]})", false},
        {"USER_SPINDLEX_SPIN", R"({"spindlex_spins": [40, 27]})", false},
        {"USER_SPINDLEX_SPIN", R"({"spindlex_spins": [40, 25]})", true},
    };
    for (const auto& row : rows)
        EXPECT_EQ(read(row.action, row.reply) != nullptr, row.readable) << row.action << row.reply;

    const auto summary = platform::deserialize<UserSummarySD>(
        Json::parse(R"({"transactions": {"provider_details": {"tapjoy": {"total": {"amount": 12.5}}}}})"));
    EXPECT_EQ(summary->tapjoy_amount(), 12.5);
    // A provider that the reply doesn't mention counts as 0.
    EXPECT_EQ(summary->ad_colony_amount(), 0);
    ChestContentSD lock{.coins = 5};
    // The optional must be filled before its counts can be used. The one left empty prints as
    // null, and amounts that were not set print as 0.
    lock.random_powerups.emplace().counts["double_xp"] = 1;
    EXPECT_EQ(ChestContentSD::toString(platform::serialize(lock)),
              "coins:5,energy:0,keys:0,random_collection_items:null,random_powerups:{double_xp:1,}");
}

/// Replies of every shape, with names that are read and values that no sane server would send.
TEST(Replies, OfAnyKindHarmNothing) {
    // The fixed seed gives the same replies in every run, so a failure can be repeated and the
    // bounds at the end hold.
    std::mt19937 random(1);
    const auto pick = [&](const auto& list) { return list[random() % std::size(list)]; };
    const char* const names[] = {"id",
                                 "user",
                                 "payload",
                                 "coins",
                                 "amount",
                                 "powerups",
                                 "random_powerups",
                                 "collection_items",
                                 "reified_payload",
                                 "transactions",
                                 "provider_details",
                                 "tapjoy",
                                 "total",
                                 "medium",
                                 "content",
                                 "type",
                                 "status",
                                 "active",
                                 "displayable",
                                 "level_up_rewards",
                                 "bingos",
                                 "chest_contents",
                                 "day_nb",
                                 "outgoing_messages",
                                 "link_payload",
                                 "spindlex_spins",
                                 "settings",
                                 "rewards",
                                 "goods_bundles",
                                 "ads",
                                 "levels",
                                 "bots",
                                 "users",
                                 "serverInfos",
                                 "incoming_messages",
                                 "spindlex_progressions",
                                 "friends_leaderboard"};
    const char* const values[] = {"null",
                                  "true",
                                  "0",
                                  "-1",
                                  "1e999",
                                  "-9223372036854775808",
                                  "1e308",
                                  "0.1",
                                  "18446744073709551616",
                                  R"("")",
                                  R"("../../x")",
                                  R"("\u0000")",
                                  R"("unread")",
                                  R"("1e999999")",
                                  "[]",
                                  "{}",
                                  R"("2147483648")"};
    // A std::function, because the lambda has to call itself. Each level passes on a smaller
    // depth, and at 0 only a plain value is left, so nesting ends after five levels.
    const std::function<std::string(int)> value = [&](int depth) -> std::string {
        // Of the eight kinds, 0 is a plain value, 1 and 2 are arrays and 3 to 7 are objects.
        const unsigned kind = random() % 8;
        if (depth == 0 || kind == 0) return pick(values);
        std::string text;
        // Up to seven entries; with none, the result is an empty array or object. The same name
        // may come twice in one object.
        for (unsigned i = random() % 8; i > 0; --i) {
            if (!text.empty()) text += ",";
            if (kind > 2) text += "\"" + std::string(pick(names)) + "\":";
            text += value(depth - 1);
        }
        return kind > 2 ? "{" + text + "}" : "[" + text + "]";
    };
    int readable = 0;
    for (int i = 0; i < 300; ++i) {
        const Json reply = Json::parse(value(5));
        // Each reply goes to the reader of every route, whatever it was meant for. Refusing is
        // fine; crashing or throwing is not.
        for (const Route& route : routes) readable += route.exchange.read(reply) != nullptr;
    }
    // The lower bound shows that enough replies get through to exercise the readers, and the upper
    // one that the readers still refuse some.
    EXPECT_GT(readable, 3000);
    EXPECT_LT(readable, 14000);
}

} // namespace

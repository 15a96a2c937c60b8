/*
 * Runs the whole game through a table of scripts in which a server's answer is lost or refused
 * just as the player buys, claims or spins something, and waits for the screen to show the right
 * outcome. A row's lines follow a common beginning that sets the balances, perhaps connects a
 * person, and leads to the lobby. The faults are script lines too, made by lost() and failing(),
 * so their place in a row decides from which step on the servers misbehave. The fixture adds two
 * commands, one that asks for user data and one that changes what a round brings.
 */
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "tests/src/app/Play.h"

namespace bingo {
namespace {

using namespace std::string_literals;

/// What the player does, and what the screen must soon show. The server has done its work, and the answer is
/// lost.
struct Case {
    // Becomes a part of the test's name, so it must be unique in the table and consist of letters
    // and digits, or GoogleTest refuses it.
    std::string name;
    std::vector<std::string> script;
    std::string person = {}; // of the social network, or else a guest
};
// GoogleTest finds this by the argument's namespace and prints the row's name on failure, where it
// would otherwise dump the bytes of the struct.
void PrintTo(const Case& row, std::ostream* out) { *out << row.name; }

/// The servers' next answers to a route never come.
std::string lost(const std::string& route, int times = 1) {
    // The route is pasted in unescaped and so must hold no quote or backslash: lost("/purchases")
    // gives servers {"fault": {"route": "/purchases", "cut": true, "done": true, "times": 1}}.
    return R"(servers {"fault": {"route": ")" + route + R"(", "cut": true, "done": true, "times": )"
           + std::to_string(times) + "}}";
}

/// They fail for good, also when asked again at once.
std::string failing(const std::string& route, int times) {
    return R"(servers {"fault": {"route": ")" + route + R"(", "status": 503, "times": )"
           + std::to_string(times) + "}}";
}

struct LostAnswer : Play, testing::WithParamInterface<Case> {
    LostAnswer() {
        // The rest of the script line is the text of the event type, as in "ask
        // app/mainUser/inventory". The player is looked up when the command runs, because a login
        // may have changed him since the start. Rows use it after changing a player at the
        // servers, so that the game hears of it.
        commands["ask"] = [](platform::Beans& beans, const std::string& kind) {
            const auto& player = beans.find<MainUserModel>()->userVO;
            beans.events().dispatch(DataEvent(UserGetDataEvent::Type(kind), player));
        };
        // Must stand in a script before the round ends, since it merely registers a listener. A
        // count that is no number throws here, not at the end of the round.
        commands["rounds-bring-locks"] = [this](platform::Beans& beans, const std::string& count) {
            constexpr int first = 255;
            const auto giveLocks = [this, locks = std::stoi(count)] {
                // Changes the results that the servers' world holds, for all rounds in it, before
                // listeners of lower priority handle the event.
                for (auto& [id, round] : world->results) round.loot.chests = locks;
            };
            beans.events().listen(GameResultEvent::TYPE, giveLocks, first);
        };
    }

    // Filled in by the callback given to play(), before the game starts. It points into servers
    // that live no longer than that call, so commands may use it but the test may not afterwards.
    practice::World* world = nullptr;
};

TEST_P(LostAnswer, CostsThePlayerNothing) {
    // These balances are the basis of the table's figures: ten tickets turn 12 energy into 22 and
    // 500 cash into 490, and 55 bought cash makes 555. A purchase that was counted twice would
    // miss them.
    std::vector<std::string> script{R"(servers {"player": {"cash": 500, "energy": 12}})"};
    // A guest needs no lines here. A person must be chosen before the connect button is tapped,
    // and both come before the way to the lobby.
    if (!GetParam().person.empty())
        for (const std::string& line :
             {"until btn_connect"s, "person " + GetParam().person, "tap btn_connect"s})
            script.push_back(line);
    script.push_back(TO_LOBBY);
    script.insert(script.end(), GetParam().script.begin(), GetParam().script.end());
    play(script, [this](practice::BackEnds& servers) { world = &servers.world; });
}

// Both are copied into the table below while the program starts, so they must stay defined above
// it in this file.
const std::string INTO_ROOM = "room classic_bingo", IN_ROOM = "until AppEvent.LOADING_HIDDEN";

// A fault stands right before the tap it should hit, or an earlier request might use it up. The
// figures tell one effect from two: an item for 2 cash, tapped twice, leaves 498 and not 496.
// Where the spins are 40, 25, 70, 5 and two rooms' answers are lost, the first room must still
// bring 40 and 25 on return, not the other room's pair.
const std::vector<Case> CASES = {
    {"TicketsInARoom",
     {INTO_ROOM, IN_ROOM, "until tickets_10 by EnergyBar/slot_right", lost("goods_bundle_purchases"),
      "tap tickets_10", "until EnergyBar/22 5", "until CashBar/490 5"}},
    {"TicketsWhoseBalancesCantBeHad",
     {"until tickets_10 by storeBtnImg", "wait 1", lost("goods_bundle_purchases"),
      failing("GET /main/users/100001 ", 9), "tap tickets_10", "wait 15", "tap tickets_10", "until alert 9",
      "tap alert/0", "until CashBar/490 60", "tap tickets_10", "until CashBar/480 5"}},
    {"RealMoneyAndItsRefresh",
     {INTO_ROOM, IN_ROOM, "until cash55 by CashBar/slot_right", "wait 1", "tap cash55",
      "until store_buy by big_btn", failing("GET /main/users/", 9), "tap store_buy", "until CashBar/555 40"}},
    {"TheMetersSpin",
     {INTO_ROOM, IN_ROOM, "until spinButton", lost("/purchases"), "tap spinButton",
      "until spindlex_state 20 by wheel"}},
    {"TheMetersRefresh",
     {INTO_ROOM, IN_ROOM, "until spinButton", failing("GET /main/users/100001/spindlex", 3), "tap spinButton",
      "until spindlex_state 20 by wheel"}},
    {"TheWheelsTurnAlsoAfterAnotherRooms",
     {R"(servers {"player": {"meters": {"classic_bingo": 8, "tullix": 8}}, "spins": [40, 25, 70, 5]})",
      INTO_ROOM, lost("/spindlex_spin"), "until alert/0 by wheel", "until AppEvent.ACTIVE_LOBBY by alert/0",
      "room tullix", lost("/spindlex_spin"), "until alert/0 by wheel",
      "until AppEvent.ACTIVE_LOBBY by alert/0", INTO_ROOM, "until click_btn by wheel",
      "log Received user spindlex spin : [40,25]"}},
    {"AnotherTurnOfTheWheel",
     {R"(servers {"player": {"meters": {"classic_bingo": 8}}, "spins": [100, 5, 40, 25]})", INTO_ROOM,
      "until SpindlexScreenViewEvent.VIEW_SHOWN by wheel click_btn", lost("/spindlex_spin", 2),
      "tap playAgain", "until alert/0", "wait 1", "tap alert/0", "tap collect", "until CashBar/521",
      "until click_btn by wheel", "log Received user spindlex spin : [40,25]"}},
    {"TheMysteryLocks",
     {R"(servers {"locks": [3, 3]})", "rounds-bring-locks 2", INTO_ROOM,
      "until keys_only 200 by btn_1 collectBtn", lost("chest_openings"), "tap keys_only", "until alert 8",
      "tap alert/0", "until KeyBar/3"}},
    {"ARoundsOffer",
     {R"(servers {"player": {"keys": 3}})", // so few that the offer is more of them
      INTO_ROOM, "until btn_Green 200 by btn_1 collectBtn", "wait 1", lost("goods_bundle_purchases"),
      "tap btn_Green", "until event/restart_game 8", "until KeyBar/18"}},
    {"AnItemOfTheCollections",
     {"until label_collect by collectionBtnImg", "wait 1", lost("goods_bundle_purchases"),
      failing("GET /main/users/", 6), "tap classic_bingo_glasses/btn_cash_coin",
      "until classic_bingo_glasses/gain_effect 40"}},
    {"AnItemWhoseListCantBeHad", // is not sold twice
     {"until label_collect by collectionBtnImg", "wait 1", lost("goods_bundle_purchases"),
      failing("/collection_items", 12), "tap classic_bingo_glasses/btn_cash_coin", "wait 8",
      "tap classic_bingo_glasses/btn_cash_coin", "wait 8", "until CashBar/498 1"}},
    {"ACollectionsReward",
     {R"(servers {"player": {"items": {"classic_bingo_admission-tickets": 1, "classic_bingo_game-die": 1, )"
      R"("classic_bingo_crystal-ball": 1, "classic_bingo_bellhop-bell": 1, "classic_bingo_top-hat": 1}}})",
      "ask app/mainUser/collection/items", "until label_collect by collectionBtnImg", "wait 1",
      lost("collection_completions"), "tap coins_reward/btn_claim_enabled",
      "until coins_reward/btn_claim_disabled 5", "until coins_reward/2500"}},
    {"TheFreeChip",
     {R"(servers {"daily_chip": true, "player": {"spins": 1}})", "ask app/mainUser/inventory",
      "until free_chip", "tap board", "until free_label by dropDailyChip_btn", "wait 3", lost("drop_chip"),
      "tap middle", "until alert/0 5", "tap alert/0", "wait 1", "tap middle",
      "until ZorvikBoard.REQUEST_DROP_CHIP_SUCCES 5"}},
    {"TheFreeChipsRefresh",
     {R"(servers {"player": {"spins": 1}})", "ask app/mainUser/inventory", "until free_chip", "tap board",
      "until free_label by dropDailyChip_btn", "wait 3", lost("drop_chip"), failing("GET /main/users/", 6),
      "tap middle", "wait 4", "tap middle", "until alert/0 20", "tap alert/0", "until money_label 5"}},
    {"TheLevelThatOpensRooms",
     {INTO_ROOM, IN_ROOM, R"(servers {"player": {"experience": 5000, "level": 12}})",
      failing("GET /main/users/", 20), "until lobbyBtn by header/settings",
      "until AppEvent.ACTIVE_LOBBY by lobbyBtn quit_btn", "tap next_room", "until play_label 60"}},
    {"AFriendsGiftBox",
     {"until friend/gift_box by friendBarBtnImg", "wait 1.5", lost("/outgoing_messages"), "tap friend#1",
      "until friend/gift_box_empty 5"},
     "900000000000001"},
    {"AGiftInTheMail",
     {"until gift by mailboxBtnImg", "wait 1", lost("message_claims", 2), "tap gift/mail_btn", "wait 5",
      "tap gift/mail_btn", "until new_message 9"},
     "900000000000001"},
};

INSTANTIATE_TEST_SUITE_P(All, LostAnswer, testing::ValuesIn(CASES),
                         [](const auto& info) { return info.param.name; });

} // namespace
} // namespace bingo

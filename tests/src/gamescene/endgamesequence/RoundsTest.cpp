/*
 * Plays whole rounds against the practice servers from scripts of text commands, and checks that
 * one round leads into the next even when requests fail. The fixture adds commands to the table
 * that Play works from: some change what a round brings, others compare the client's models and
 * display with the account in the practice world. That world is reached through a pointer which
 * play() sets when it is handed the servers, so the commands that read it depend on play() having
 * done so.
 */
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/views/Skeleton.h"
#include "src/gamescene/endgamesequence/EndOfRoundEvents.h"
#include "src/shared/app/Collections.h"
#include "src/shared/app/Players.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "tests/src/app/Play.h"

using namespace bingo;
using platform::Beans;

namespace {

struct Rounds : Play {
    Rounds() {
        commands["locks"] = [&](auto&, const std::string& count) { locks = std::stoi(count); };
        commands["meddle"] = [&](Beans& beans, auto) {
            constexpr int first = 255;
            // Reads the number of locks when the result event comes, not when "meddle" is given,
            // so a later "locks" command still changes the rounds that follow.
            const auto giveLocks = [&] {
                for (auto& [id, round] : world->results) round.loot.chests = locks;
            };
            beans.events().listen(GameResultEvent::TYPE, giveLocks, first);
            const auto makeTime = [&beans] { beans.find<RoomInfoModel>()->roomState = RoomTagEnum::LOCK; };
            beans.events().listen(OfferStepEvent::START, makeTime, first);
        };
        // The scripts give this after changing the player on the server, so that the client does
        // not go on with its old inventory.
        commands["refresh"] = [](Beans& beans, auto) {
            beans.events().dispatch(
                DataEvent(UserGetDataEvent::INVENTORY, beans.find<MainUserModel>()->userVO));
        };
        commands["counters-agree"] = [&](Beans& beans, auto) {
            EXPECT_EQ(shown(beans, "coinsCounter"), account(beans).coins);
            EXPECT_EQ(shown(beans, "keysCounter"), account(beans).keys);
        };
        commands["balances-agree"] = [&](Beans& beans, auto) {
            const InventoryVO& mine = beans.find<MainUserModel>()->inventory;
            const practice::Account& theirs = account(beans);
            EXPECT_EQ(std::tie(mine.coins, mine.cash, mine.keys, mine.energy),
                      std::tie(theirs.coins, theirs.cash, theirs.keys, theirs.energy));
        };
        commands["items-agree"] = [&](Beans& beans, auto) {
            for (const auto& [id, quantity] : account(beans).items)
                EXPECT_EQ(beans.find<CollectionModel>()->getCollectionItemById(id)->quantity.get(), quantity);
        };
        commands["nothing-left"] = [](Beans& beans, auto) {
            EXPECT_EQ(beans.find<Skeleton>()->endGameContainer->size(), 0u);
        };
    }

    void play(const std::vector<std::string>& script) {
        Play::play(script, [this](practice::BackEnds& servers) { world = &servers.world; });
    }
    const practice::Account& account(Beans& beans) const {
        return *world->byId(beans.find<MainUserModel>()->userID());
    }
    // Reads the number from the displayed objects themselves: the last child of the named box is
    // the line, and the last child of the line is the digits. If a level has another type, the
    // reference casts throw std::bad_cast.
    static std::int64_t shown(Beans& beans, const char* counter) {
        const auto& box =
            dynamic_cast<platform::Container&>(*beans.find<Skeleton>()->endGameContainer->find(counter));
        const auto& line = dynamic_cast<platform::Container&>(*box.children().back());
        return dynamic_cast<DigitsDisplay&>(*line.children().back()).value();
    }
    // Not owned, and null until play() has been handed the servers.
    practice::World* world = nullptr;
    int locks = 0; // that each round brings
};

// Three rounds run in one session, so whatever a failed step leaves behind would hinder the next
// round. In the first, pictures and the meter cannot be had; in the second, opening 12 chests and
// buying fail before they succeed; in the third, the cut link has to lead back to the lobby and
// leave the end-of-round container empty.
TEST_F(Rounds, FollowEachOtherWhateverFails) {
    // clang-format off
    play({R"(servers {"speed": 30, "closed_sales": ["end_of_round", "timed_end_of_round"]})", TO_LOBBY, "meddle",
          "room classic_bingo", "until AppEvent.LOADING_HIDDEN",

          // Neither the result's art, which is fetched ahead too, nor the meter, nor the offer's picture can be had.
          R"(servers {"fault": {"route": "roundresults_levelupAtlas.png", "status": 404, "times": 4}})",
          R"(servers {"fault": {"route": "/spindlex_progressions/classic", "status": 404}})",
          R"(servers {"fault": {"route": "/media/offers/", "status": 404, "times": 2}})",
          "until EndOfRoundOffersEvent.SHOW_END_OF_ROUND 60 by btn_1 alert/0", "until event/restart_game 2",
          "dismiss alert/0", "balances-agree",

          // A new level, and more locks than keys. They open at the second try.
          R"(servers {"player": {"experience": 420, "coins": 9000}})", "locks 12",
          R"(servers {"fault": {"route": "/chest_openings", "status": 404}})",
          R"(servers {"fault": {"route": "/goods_bundle_purchases", "status": 404}})", "refresh",
          "until title_round_results 60 by btn_1", "until label_newRoom by collectBtn",
          "until keys_and_coins by collectBtn", "counters-agree", "tap keys_and_coins", "until alert",
          "until label_opening by alert/0 keys_and_coins", "until btn_Green 40 by rate_later collectBtn closeBtn",
          R"(servers {"player": {"cash": 50}})", "refresh", "wait 1", "tap btn_Green", "until alert",
          "until event/restart_game 5 by alert/0 btn_Green", "wait 1", "balances-agree",

          // The link is cut while the result is shown.
          "until title_round_results 60 by btn_1", R"(servers {"cut_links": true})",
          "until AppEvent.ACTIVE_LOBBY by alert/0", "nothing-left"});
    // clang-format on
}

// Nine keys are enough for the single lock, which leads to the keys_only button. Waiting 15 with
// the store open would outlast the sale if its clock ran on, so the purchase after the cancel
// proves that it stood still. Cash starts at 0, and the balances are compared once the bar shows
// 41.
TEST_F(Rounds, MayEndWithAnItemARatingAndAnOfferForMoney) {
    // clang-format off
    play({R"(servers {"speed": 30, "locks": [3], "player": {"cash": 0, "keys": 9}})", TO_LOBBY, "meddle", "locks 1",
          R"(servers {"player": {"level": 4, "experience": 410}})", "room classic_bingo",
          "until keys_only 90 by btn_1 collectBtn", "tap keys_only",
          "until CollectionsEvent.SHOW_COLLECTIONS by collectBtn", "until gain_effect", "items-agree",
          "until rate_later by closeBtn", "tap rate_later",
          // The sale's ten seconds stand still from the first tap on.
          "until store_cancel by buy_btn", "wait 15", "tap store_cancel", "wait 1", "tap buy_btn",
          "until event/restart_game by store_buy", "until CashBar/41", "balances-agree"});
    // clang-format on
}

} // namespace

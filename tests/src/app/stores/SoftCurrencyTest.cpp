/*
 * Drives the soft currency store by taps, plays its server by hand, and checks both the events
 * that leave the game and what the screen shows. A test opens a tab with openOn(), taps a pack,
 * ends the purchase with answer() or an error event, and reads the events heard since the last
 * look with since(). isBusy follows the busy icon's events and so tells whether a purchase still
 * blocks the store. The last test plays a whole game against the practice servers instead.
 */
#include "platform/display/Image.h"
#include "src/app/softcurrency/SoftCurrencyMediator.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "tests/src/app/Play.h"
#include "tests/src/app/Shopping.h"

using namespace bingo;

namespace {

struct SoftCurrency : Shopping {
    void openOn(const EventType<Event>& tab) {
        enter(TABLET);
        game->open(softCurrencyPlugin);
        game->say(tab);
        wait(0.5);
        // Listening starts when the tab is already open, so what opening it sends isn't in the
        // first since().
        hear(UserStoreBundlePurchaseEvent::TYPE, UserGetDataEvent::POWERUPS, UserGetDataEvent::INVENTORY,
             AppEvent::OPEN_HARD_CURRENCY_CASH, AppEvent::OPEN_HARD_CURRENCY_COINS);
        // ears_ is declared after isBusy and so is destroyed first: neither listener can write to
        // a flag that is gone.
        ears_->on(game->beans.events(), AppEvent::OPEN_BUSY_ICON, [this] { isBusy = true; });
        ears_->on(game->beans.events(), AppEvent::CLOSE_BUSY_ICON, [this] { isBusy = false; });
    }
    // Without won the answer holds no powerups, as for tickets. An empty PayloadPowerupSD{} is
    // something else: the store then asks for the powerups too.
    void answer(const char* user, std::optional<PayloadPowerupSD> won = {}) {
        game->beans.events().dispatch(UserStoreBundlePurchaseResponseEvent(
            UserStoreBundlePurchaseSD{.user_id = user, .reified_payload = {.random_powerups = won}}));
    }

    static constexpr auto BUY = UserStoreBundlePurchaseEvent::TYPE.text(),
                          POWERUPS = UserGetDataEvent::POWERUPS.text(),
                          INVENTORY = UserGetDataEvent::INVENTORY.text();
    bool isBusy = false;

private:
    /// They end before the game does, which closes its busy icon once more.
    const std::shared_ptr<platform::Owner> ears_ = platform::make<platform::Owner>();
};

TEST_F(SoftCurrency, SendsWhoCannotPayToTheOtherStore) {
    openOn(AppEvent::OPEN_SOFT_CURRENCY_TICKETS);
    EXPECT_TRUE(sees("balance/8") && sees("tag#3") && !sees("tag#4"));
    tap("tickets_60");
    game->say(AppEvent::OPEN_SOFT_CURRENCY_KEYS);
    EXPECT_TRUE(sees("balance/14") && !sees("tickets_60"));
    // 2000 coins don't pay for keys_30, which leads to the coin store, but they do for keys_12.
    // Its two taps may send just one purchase.
    shop->inventory.coins = 2000;
    tap("keys_30");
    tap("keys_12", 2);
    EXPECT_THAT(since(),
                ElementsAre("AppEvent.OPEN_HARD_CURRENCY_CASH", "AppEvent.OPEN_HARD_CURRENCY_COINS", BUY));
}

TEST_F(SoftCurrency, WakesUpHoweverAPurchaseEnds) {
    using Error = RestServiceErrorEvent;
    openOn(AppEvent::OPEN_SOFT_CURRENCY_TICKETS);
    // An error event carries the request that failed. The store has to tell this purchase from the
    // UserPowerupsEvent that fails in the loop below.
    const UserStoreBundlePurchaseEvent bought("7", "tickets_10", "cash");
    // Each row is one way a purchase can end, with the requests that must follow it. An answer for
    // another user frees the store as well, but asks for no balances.
    const std::pair<std::function<void()>, std::vector<std::string>> endings[] = {
        {[&] {
             answer("7");
             EXPECT_TRUE(isBusy && !reaches("closeBtn")) << "the tickets don't show yet";
             shop->refresh();
         },
         {std::string(INVENTORY)}},
        {[&] { answer("somebody else"); }, {}},
        {[&] { answer("7", PayloadPowerupSD{}); },
         {std::string(POWERUPS), std::string(INVENTORY)}}, // no machine yet
        {[&] { game->say(Error::NO_ANSWER, "", bought, "", platform::HttpAnswer{.status = 409}); }, {}},
        {[&] {
             // Without an HTTP status nobody knows whether the purchase went through, so the store
             // stays busy until a refresh. The 409 above is a clear refusal and ends it at once.
             game->say(Error::NO_ANSWER, "", bought);
             EXPECT_TRUE(isBusy && !reaches("closeBtn")) << "it may be bought, and the balances will tell";
             shop->refresh();
         },
         {}},
    };
    for (const auto& [end, refreshed] : endings) {
        tap("tickets_10");
        EXPECT_THAT(since(), ElementsAre(BUY));
        for (const auto& error : {Error::REST_ERROR, Error::NO_ANSWER})
            game->say(error, "", UserPowerupsEvent("7"));
        // The icon is shared, so the store must open it again when another part of the game closes
        // it during the purchase.
        game->say(AppEvent::CLOSE_BUSY_ICON); // by somebody else
        EXPECT_TRUE(isBusy && !reaches("closeBtn")) << "another tap would buy it again";
        end();
        EXPECT_TRUE(!isBusy && reaches("closeBtn"));
        EXPECT_EQ(since(), refreshed);
    }
}

TEST_F(SoftCurrency, RollsWhatAPackHolds) {
    openOn(AppEvent::OPEN_SOFT_CURRENCY_POWERUPS);
    EXPECT_TRUE(sees("double_xp/2") && !sees("chest_square/notification_border") && !sees("gain"));
    tap("powerups_3");
    answer("7", PayloadPowerupSD{{{"double_xp", 2}, {"friends_daub", 1}}});
    wait(2.4);
    EXPECT_THAT(since(), ElementsAre(BUY));
    EXPECT_TRUE(!isBusy && !reaches("closeBtn") && !sees("powerups_3"));

    // The balances are asked for when the roll stops, between 2.4 and 2.7 seconds after the
    // answer, and not when the answer comes.
    wait(0.3);
    EXPECT_THAT(since(), ElementsAre(POWERUPS, INVENTORY));
    EXPECT_TRUE(reaches("closeBtn"));
    const auto slot = [&](const char* name) { return the<platform::Image>(name).texture().name(); };
    // One slot for each powerup won, 2 + 1 = 3, and not in the order of the answer, which names
    // double_xp first.
    EXPECT_THAT((std::vector{slot("result#1"), slot("result#2"), slot("result#3")}),
                ElementsAre("pu_free_daub", "pu_double_xp", "pu_double_xp"));
    EXPECT_TRUE(sees("yellow_overlay#3") && !sees("yellow_overlay#4"));
    EXPECT_NEAR(std::abs(the("black_overlay").width()), 6 * 176, 1e-6);

    // The gain shown is the difference between two balances, here 15, and not the single
    // friends_daub of the answer.
    shop->inventory.powerups[0].count += 15;
    shop->refresh();
    EXPECT_TRUE(soonSees("friends_daub/gain/15"));
    wait(3.6);
    EXPECT_TRUE(sees("powerups_3") && !sees("result"));
    EXPECT_TRUE(sees("yellow_overlay#3")) << "the last glow outlasts the pictures";
    wait(0.7);
    EXPECT_FALSE(sees("yellow_overlay"));
}

TEST_F(SoftCurrency, RollsNothingIfNoKindIsInUse) {
    openOn(AppEvent::OPEN_SOFT_CURRENCY_POWERUPS);
    auto& catalogue = model<PowerupModel>();
    // The catalogue hands its entries out as const, so the cast is the way to switch them off in
    // place.
    for (const PowerupEnum kind : catalogue.getEnabledPowerups())
        std::const_pointer_cast<PowerupVO>(catalogue.getPowerupById(kind))->enabled = false;
    tap("powerups_3");
    answer("7", PayloadPowerupSD{{{"double_xp", 3}}});
    // There is no wait before this check: with nothing to roll, the requests follow the answer
    // directly.
    EXPECT_THAT(since(), ElementsAre(BUY, POWERUPS, INVENTORY));
    EXPECT_TRUE(!isBusy && reaches("closeBtn"));
}

using Goods = Play;

TEST_F(Goods, AreBoughtFromTheServersAndTheHeaderFollows) {
    // The header must follow the servers' balances: 5000 coins less 1000 for the keys give 4000,
    // less 900 for the powerups 3100, and 30 cash less 10 for the tickets give 20. At the end just
    // the servers' coins are set to 0, so the game still believes it can pay, sends the request
    // and has to show the refusal.
    play({TO_LOBBY, R"(servers {"player": {"coins": 5000, "cash": 30}})", //
          "tap KeyBar/slot_right", "until keys_5", "wait 0.5", "tap keys_5", "until KeyBar/10",
          "until CoinBar/4000", "wait 0.5", "tap tab4", "tap tickets_10", "until EnergyBar/22",
          "until CashBar/20", //
          "wait 0.5", "tap tab2", "tap powerups_3", "until PowerUpBar/13", "until CoinBar/3100",
          // The servers know better what the player can pay.
          R"(servers {"player": {"coins": 0}})", "wait 0.5", "tap tab3", "tap keys_5",
          "until INSUFFICIENT_ERROR", "wait 0.5", "tap closeBtn"});
}

} // namespace

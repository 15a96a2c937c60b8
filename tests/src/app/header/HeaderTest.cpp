/*
 * Plays the header as a user would: finds its parts by path, taps them, and compares the events
 * heard with those expected. Balances come from the shop's inventory and reach the bars by a
 * refresh, while game events decide what is shown or hidden. A number's path ends in its value, so
 * "CoinBar/18250" checks the part and its content together. Moves take time, so many checks wait
 * before they look.
 */
#include "src/app/common/events/SoundEvent.h"
#include "src/app/common/models/NavigationModel.h"
#include "src/lobby/welcome/WelcomeEvents.h"
#include "src/lobby/welcome/WelcomeMediator.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/LoginEvents.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "tests/src/app/Shopping.h"

using namespace bingo;

namespace {

struct Header : Shopping {
    void show(Device device) {
        enter(device);
        shop->showHeader();
        wait(1);
    }
    // A pulsing button is out of sight part of the time, so one look is not enough; seeing it once
    // in four counts.
    bool pulses(const std::string& bar) const {
        bool isLit = false;
        for (int i = 0; i < 4; ++i) isLit |= soonSees(bar + "/btn_empty");
        return isLit;
    }
    // How full a bar is, as a width relative to its background, which makes it independent of the
    // layout's scale.
    double share(const std::string& bar) const {
        return the(bar + "/slot_progressBar").width() / the(bar + "/slot_background").width();
    }
};

TEST_F(Header, ShowsTheBalancesAndLeadsToTheirStores) {
    show(TABLET);
    const std::tuple<std::string, const char*, EventType<Event>> bars[] = {
        {"EnergyBar", "/8", AppEvent::OPEN_SOFT_CURRENCY_TICKETS},
        {"CashBar", "/36", AppEvent::OPEN_HARD_CURRENCY_CASH},
        {"CoinBar", "/18250", AppEvent::OPEN_HARD_CURRENCY_COINS},
        {"KeyBar", "/14", AppEvent::OPEN_SOFT_CURRENCY_KEYS},
        {"PowerUpBar", "/23", AppEvent::OPEN_SOFT_CURRENCY_POWERUPS},
    };
    hear(SoundEvent::BUTTON_CLICK_SOUND);
    for (const auto& [bar, number, request] : bars) {
        hear(request);
        EXPECT_TRUE(sees(bar + number)) << bar;
        tap(bar + "/slot_middle");
        // One tap gives the click first and then the request of this bar and no other.
        EXPECT_THAT(since(), ElementsAre("BUTTON_CLICK_SOUND", request.text()));
    }
    EXPECT_NEAR(share("EnergyBar"), 8.0 / 14, 1e-6);
    EXPECT_NEAR(share("LevelBar"), 0.6, 1e-6);
    EXPECT_TRUE(sees("gear") && !sees("settings"));

    // The scene is there before the game server has let the player in.
    model<NavigationModel>().currentState = GAMESCENE_STATE;
    game->say(HeaderEvent::SHOW_SETTINGS_BUTTON);
    EXPECT_TRUE(sees("settings") && !sees("gear"));
}

TEST_F(Header, HasRoomForVeryLargeNumbers) {
    show(TABLET);
    shop->inventory.keys = 2'000'000'000, shop->inventory.energy = 500, shop->inventory.currentLevelId = 100;
    shop->refresh();
    const auto keys = the("KeyBar/2000000000").bounds();
    // Ten figures have nine overlaps, each 9/48 of the height. The bounds begin that much too far
    // left, so the sum is added before comparing with the bar's edge.
    const double overlaps = 9 * keys.height * 9 / 48; // of its ten figures, which the bounds leave out
    EXPECT_GT(keys.x + overlaps, the("KeyBar/slot_middle").bounds().x);
    EXPECT_LT(keys.right(), the("KeyBar/slot_right").bounds().x);
    // At level 100 a star takes the place of the number and the bar is full.
    EXPECT_TRUE(sees("max_level_star") && !sees("LevelBar/100"));
    EXPECT_EQ(share("LevelBar"), 1);
    // An energy of 500 is far above the maximum, but the bar stops at its full width.
    EXPECT_EQ(share("EnergyBar"), 1);
}

TEST_F(Header, PulsesWhileABalanceIsLow) {
    show(PHONE);
    // The limit lies between 4 and 3. The repeated 3 shows that a refresh without a change keeps
    // the pulse going, and 10 ends it.
    for (const auto& [keys, isLow] : {std::pair(4, false), {3, true}, {3, true}, {10, false}}) {
        shop->inventory.keys = keys;
        shop->refresh();
        EXPECT_EQ(pulses("KeyBar"), isLow) << keys;
    }
}

TEST_F(Header, FollowsTheRefillTimer) {
    show(PHONE);
    const double closed = the("refillTimer").y();
    // The time is put into the model before the event: 3725 seconds are 1 hour, 2 minutes and 5
    // seconds.
    model<EnergyRefillModel>().remainingTimer = 3725;
    game->say(EnergyRefillEvent::TIMER_STARTED);
    wait(1.5);
    // It still reads 05 after 1.5 seconds, so the header shows the model's time and does not count
    // by itself.
    EXPECT_TRUE(sees("refillTimer/01") && sees("refillTimer/02") && sees("refillTimer/05"));
    EXPECT_GT(the("refillTimer").y(), closed);
    game->say(EnergyRefillEvent::TIMER_STOPPED);
    wait(1.5);
    EXPECT_EQ(the("refillTimer").y(), closed);
}

TEST_F(Header, MakesRoomForTheCardsOnAPhoneOnly) {
    for (const Device device : {PHONE, TABLET}) {
        show(device);
        game->say(EnterGameEvent::TYPE);
        EXPECT_EQ(soonSees("CoinBar"), device == TABLET);
        tap("gear");
        // Open settings bring the balances back on a phone too, even during a game.
        EXPECT_TRUE(sees("CoinBar"));
        game->say(AppEvent::CLOSE_SETTINGS);
        game->say(ExitGameEvent::TYPE);
        // Leaving the game is not enough to bring the balances back on a phone; that takes
        // SHOW_INVENTORY.
        EXPECT_EQ(soonSees("CoinBar"), device == TABLET);

        game->say(HeaderEvent::HIDE_INVENTORY);
        // Short enough to catch the hiding halfway, so the showing has to overrule a move still
        // under way.
        wait(0.1);
        game->say(HeaderEvent::SHOW_INVENTORY);
        game->say(AppEvent::CLOSE_SETTINGS);
        EXPECT_TRUE(soonSees("CoinBar")) << "the last word counts";
    }
}

TEST_F(Header, IsFilledByTheWelcomeCardByCard) {
    show(TABLET);
    hear(AppEvent::OPEN_SETTINGS, LoginStatusEvent::BORN_USER_CURRENCY_COLLECTED,
         LobbyNavigationEvent::WELCOME_HIDDEN);
    game->say(LobbyNavigationEvent::SHOW_WELCOME);
    game->open(welcomePlugin);
    game->say(WelcomeEvent::OPEN);
    wait(1.2);
    // The gear is dead while the welcome is up; the empty list further down proves that this tap
    // was not heard.
    tap("gear");
    EXPECT_FALSE(reaches("collect_btn"));
    wait(0.2);
    tap("collect_btn", 2);
    // The bars are filled one after the other, 0.7 seconds each: a bar stands at 0 until its turn
    // and then bursts into its real balance.
    for (const std::string bar : {"EnergyBar", "CashBar", "CoinBar", "KeyBar", "PowerUpBar"}) {
        EXPECT_TRUE(sees(bar + "/0")) << bar;
        wait(0.3);
        EXPECT_TRUE(sees(bar + "/explosion") && !sees(bar + "/0")) << bar;
        wait(0.4);
    }
    EXPECT_THAT(since(), IsEmpty());
    // The level comes last. After it the collection is reported, the welcome goes away and the
    // gear works again.
    EXPECT_TRUE(soonSees("LevelBar/17"));
    tap("gear");
    EXPECT_THAT(since(), ElementsAre("LoginStatusEvent.BORN_USER_CURRENCY_COLLECTED",
                                     "LobbyNavigationEvent.WELCOME_HIDDEN", "OPEN_SETTINGS"));
}

TEST_F(Header, WorksWithoutTheWelcomeThatFailedAndForTheNextPlayer) {
    show(PHONE);
    hear(AppEvent::OPEN_SETTINGS);
    game->say(LobbyNavigationEvent::SHOW_WELCOME);
    // The welcome was announced but never opened. Entering the lobby ends the wait, so the real
    // balances and the gear return.
    game->say(AppEvent::ACTIVE_LOBBY);
    EXPECT_TRUE(sees("CoinBar/18250"));
    tap("gear");
    EXPECT_THAT(since(), ElementsAre("OPEN_SETTINGS"));

    shop->inventory = {.coins = 77};
    // A second init must refresh the bars that exist; "CoinBar#2" would be a duplicate beside the
    // first.
    game->say(AppEvent::INIT_HEADER);
    EXPECT_TRUE(sees("CoinBar/77") && !sees("CoinBar#2"));
}

} // namespace

/*
 * Checks the panel where cards are bought and its meter of eight letters, whose spin can be paid
 * for as well. The Screen tests put a game straight into a room, change its models or call
 * light(), and look at the elements and events that result. The panel reads some values only when
 * it is shown or when the letters change, so the order of these calls matters. The last two tests
 * play the purchase of a spin against the practice servers.
 */
#include "gallery/Round.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/shared/app/Goods.h"
#include "src/shared/app/Settings.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "tests/src/app/Play.h"
#include "tests/src/app/Screen.h"

using namespace bingo;
using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct CardSelector : Screen {
    // The letters are set before the panel is shown, so it opens with them already lit.
    void enter(Device device, int letters = 0) {
        game = &gallery::roundIn(open(device), "classic_bingo");
        light(letters);
        game->say(ShowBuycardEvent::TYPE);
    }
    // Sets how many letters are lit in total and doesn't add to those that are.
    void light(int letters) { gallery::lightLetters(*game, letters); }
    /// The letters that are lit.
    std::string lit() const {
        std::string all;
        // Goes through the letters in the order of the meter, so 5 lit ones read "SPIND". No
        // letter occurs twice, so each has one element of its own.
        for (const char letter : std::string("SPINDLEX"))
            if (sees(letter + std::string("_gold"))) all += letter;
        return all;
    }
    static void wait(double seconds) { Loop::current().run(seconds); }
};

TEST_F(CardSelector, SellsOnlyWhatTheTicketsPay) {
    enter(PHONE);
    EXPECT_FALSE(sees("btn_5"));
    hear(SoundEvent::BUTTON_CLICK_SOUND, AppEvent::OPEN_SOFT_CURRENCY_TICKETS);
    const auto& costs = model<RoomInfoModel>().roomVO->cardEnergyCosts;
    // The costs are counted from 0, so this is the price of three cards: enough for btn_3 but not
    // for btn_4.
    model<MainUserModel>().inventory.energy = costs[2];

    tap("btn_4");
    EXPECT_THAT(since(), ElementsAre("BUTTON_CLICK_SOUND", "AppEvent.OPEN_SOFT_CURRENCY_TICKETS"));
    EXPECT_FALSE(sees("green_selector"));

    game->say(HideBuycardEvent::TYPE);
    game->say(ShowBuycardEvent::TYPE);
    tap("btn_3");
    EXPECT_THAT(since(), ElementsAre("BUTTON_CLICK_SOUND"));
    EXPECT_TRUE(sees("green_selector"));
    EXPECT_NEAR(the("green_selector").bounds().center().x, the("btn_3").bounds().center().x, 1);
}

TEST_F(CardSelector, TheMeterFillsLetterByLetterAndFallsAtOnce) {
    enter(TABLET, 5);
    EXPECT_EQ(lit(), "SPIND");
    EXPECT_TRUE(sees("morebingo3") && sees("bingos_meter_txt"));
    hear(CardSelectorEvent::UNIT_FILL_UP, CardSelectorEvent::METER_FULL);

    // Three letters are to come, one after the other. After 1.4 seconds L and E are lit, which
    // makes the two events counted below, and X is still dark.
    light(8);
    wait(1.4);
    EXPECT_EQ(lit(), "SPINDLE");
    game->say(HideBuycardEvent::TYPE);
    // A hidden panel must not go on filling: five seconds bring no further event, and X comes when
    // it is shown again.
    wait(5);
    EXPECT_EQ(since().size(), 2u);
    game->say(ShowBuycardEvent::TYPE);
    wait(2);
    EXPECT_THAT(since(), ElementsAre("CardSelectorEvent.UNIT_FILL_UP", "CardSelectorEvent.METER_FULL"));
    EXPECT_TRUE(sees("spin_txt") && sees("tap_the_wheel_txt"));
    EXPECT_FALSE(sees("spinButton") || sees("TapNowArrow"));
    // The arrow isn't there 2 seconds after the panel is shown again, but is after 7.2.
    wait(5.2);
    EXPECT_TRUE(sees("TapNowArrow"));

    // Falling needs no wait, unlike rising, and sends neither of the two events.
    light(2);
    EXPECT_EQ(lit(), "SP");
    EXPECT_TRUE(sees("spinButton"));
    EXPECT_FALSE(sees("spin_txt") || sees("TapNowArrow"));
    // A number below zero counts as no letters.
    light(-3);
    wait(1);
    EXPECT_EQ(lit(), "");
    EXPECT_THAT(texts("GetBingoMessage"), ElementsAre("Get BINGOS to fill the meter and spin for prizes"));
    EXPECT_THAT(since(), IsEmpty());
}

TEST_F(CardSelector, ARiseThatIsOvertakenLeavesNoLetterDark) {
    enter(PHONE);
    light(3);
    wait(0.2);
    // The first rise is still under way after 0.2 seconds. The second must finish its letters as
    // well as its own.
    light(4);
    wait(1);
    EXPECT_EQ(lit(), "SPIN");
}

TEST_F(CardSelector, TellsWhenAPartlyFilledMeterIsReset) {
    enter(PHONE);
    auto& refill = model<EnergyRefillModel>();
    refill.isTimerRunning = true;
    // The time is shown only for a meter that is neither empty nor full, and only while some time
    // remains.
    for (const auto& [letters, seconds, isTold] :
         {std::tuple{0, 60, false}, {8, 60, false}, {3, 0, false}, {3, 60, true}}) {
        refill.remainingTimer = seconds;
        light(letters);
        EXPECT_EQ(sees("resetCountDown"), isTold) << letters << ' ' << seconds;
    }
    refill.remainingTimer = 59;
    // Nothing but the time has changed, so the text must catch up by itself within about a second.
    wait(1.1);
    EXPECT_THAT(texts("resetCountDown"),
                ElementsAre("Meter will reset in: ", "0", "0", ":", "0", "0", ":", "5", "9"));
}

TEST_F(CardSelector, ASpinThatCannotBePaidOpensTheStoreOfItsCurrency) {
    enter(TABLET);
    hear(AppEvent::OPEN_HARD_CURRENCY_CASH, AppEvent::OPEN_HARD_CURRENCY_COINS, SpindlexEvent::PURCHASES);
    model<MainUserModel>().inventory.cash = 7;
    // One coin less than the price that is registered below.
    model<MainUserModel>().inventory.coins = 149;
    tap("spinButton");
    EXPECT_THAT(since(), ElementsAre("AppEvent.OPEN_HARD_CURRENCY_CASH"));

    model<GoodBundlesModel>().registerGoodBundle({.id = "spin", .coins_cost = 150});
    // Setting the letters again makes the button take up the new price, now in coins.
    light(0);
    EXPECT_TRUE(sees("spinButton/150") && sees("spinButton/coin"));
    tap("spinButton");
    EXPECT_THAT(since(), ElementsAre("AppEvent.OPEN_HARD_CURRENCY_COINS"));
}

TEST_F(Play, ASpinIsBoughtAlsoAfterAFailureAndThenCards) {
    // The refused purchase must leave the button usable, so the same tap is made again. After the
    // second one the busy icon may close only when the meter has arrived, hence the limit of one
    // second for the first letter.
    play({R"(servers {"player": {"cash": 50}})", TO_LOBBY, "room classic_bingo", "until spinButton", "wait 2",
          R"(servers {"fault": {"route": "/purchases", "status": 409}})", "tap spinButton",
          "until AppEvent.CLOSE_BUSY_ICON", "wait 2",
          // It isn't for sale again while the meter is on the way.
          R"(servers {"fault": {"route": "/spindlex_progressions/classic_bingo", "times": 2, "delay": 4}})",
          "tap spinButton", "until AppEvent.CLOSE_BUSY_ICON", "until CardSelectorEvent.UNIT_FILL_UP 1",
          "until CardSelectorEvent.METER_FULL", "tap btn_2", "until event/buycard/hide"});
}

TEST_F(Play, ASpinWaitsForTheRefillThatRaisesItsPrice) {
    // Filled by the function at the end, which runs before the steps do. The command then checks
    // the servers' balance and not what the header shows.
    practice::World* world = nullptr;
    commands["has-cash"] = [&](platform::Beans&, const std::string& cash) {
        EXPECT_EQ(world->byId("100001")->cash, std::stoi(cash));
    };
    // With 6 of 8 letters lit the spin costs 2, and with none it costs 8. The game misses the
    // change and still offers the spin for 2. That tap must end in an alert and leave the cash at
    // 100, and the next one at the new price takes it to 100 - 8 = 92.
    play({TO_LOBBY, "room classic_bingo", "until spinButton/2",
          // The letters go out, and the game doesn't hear of it.
          R"(servers {"fault": {"route": "/update", "times": 2, "cut": true, "done": true}})",
          "until log *USER_UPDATE* 60", "tap spinButton", "until alert/0", "wait 1", "tap alert/0", "wait 1",
          "tap spinButton", "until spinButton/8", "wait 2", "has-cash 100", "tap spinButton",
          "until CardSelectorEvent.METER_FULL", "has-cash 92"},
         [&](practice::BackEnds& servers) {
             world = &servers.world;
             // The refill began 1770 seconds ago, so that it falls due soon after the game has
             // started.
             servers.control({{"player",
                               {{"cash", 100},
                                {"energy", 2},
                                {"refillSince", world->date() - 1770},
                                {"meters", {{"classic_bingo", 6}}}}}});
         });
}

} // namespace

/*
 * Checks the step between the game's purchase requests and the store library. A requested sale
 * becomes a store purchase, and the store's result becomes a closed busy icon, then fresh balances
 * or an alert where they are due, and one final TransactionEvent. ask() plays the player, and a
 * TolvaneEvent given to say() plays the store, so no real purchase runs. since() returns just the
 * events named in hear(), in the order they came, and most checks depend on that order.
 */
#include "src/app/common/controllers/TransactionsController.h"

#include "src/payment/Tolvane.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "tests/src/app/Shopping.h"

namespace bingo {
namespace {

using testing::HasSubstr;

/// The bridge, with the test as its store library.
struct Transactions : Shopping {
    Transactions() {
        enter(TABLET, {SaleScope::STORE});
        game->need<MobileAppConfigModel>().supportURL = "https://help.example";
        // The link is noted instead of opened, and the comma expression then reports success to
        // the caller.
        game->need<platform::Device>().openLink = [this](const std::string& url) {
            return opened += url, true;
        };
        game->need<platform::Http>(), game->need<OAuth>();
        game->beans.addAll(
            {{make<API>(), "bingoApi"}, {make<API>(), "qentApi"}, {make<MobileTransactionsController>()}});
        // hear() notes just the names of events, so the alert's text and id need a listener of
        // their own.
        game->beans.events().listen(AppNativeDialogEvent::DISPLAY_ALERT,
                                    [this](const DataEvent<Alert>& shown) { alert = shown.data; });
        hear(AppEvent::OPEN_BUSY_ICON, AppEvent::CLOSE_BUSY_ICON, TolvaneEvent::BUY,
             AppNativeDialogEvent::DISPLAY_ALERT, UserGetDataEvent::SUMMARY, UserGetDataEvent::INVENTORY,
             UserGetDataEvent::POWERUPS, TransactionEvent::INITIALIZATION_COMPLETE, TransactionEvent::SUCCESS,
             TransactionEvent::FAILED, TransactionEvent::CANCELED, TransactionEvent::UNAVAILABLE);
    }
    void ask(const char* label = "cash55", std::string_view availability = SaleItem::AVAILABLE) {
        game->say(
            TransactionEvent::REQUEST_TRANSACTION,
            std::make_shared<SaleItem>(SaleItem{.label = label, .availability = std::string(availability)}));
    }
    // Reading since() here also empties it, so the caller's next check sees only how the purchase
    // ends.
    void startBuy() {
        ask();
        EXPECT_THAT(since(), ElementsAre("AppEvent.OPEN_BUSY_ICON", "TolvaneEvent_buy"));
    }

    static constexpr const char *CLOSED = "AppEvent.CLOSE_BUSY_ICON",
                                *FAILED = "TransactionEvent.TRANSACTION_FAILED",
                                *REFUSED = "TransactionEvent.TRANSACTION_UNAVAILABLE";
    Alert alert;
    // Links are appended, so one opened twice would no longer equal the single address.
    std::string opened;
};

TEST_F(Transactions, KnowASpecialSale) {
    // The rows share one settings model, so their order counts: the empty list must leave the true
    // that "spring" has set. "default_packs" alone is no special sale, but becomes one beside a
    // "store_discount".
    for (const auto& [sales, isSpecial] :
         {std::pair{R"({"scope": "store", "label": "spring"})", true},
          {"", true}, // stays as it was
          {R"({"scope": "store", "label": "default_packs"})", false},
          {R"({"scope": "store", "label": "default_packs"}, {"scope": "store_discount"})", true}}) {
        const auto list = std::make_shared<SaleList>();
        list->init(Json::parse(R"({"sales": [)" + std::string(sales) + "]}"));
        game->say(TolvaneEvent::INIT_COMPLETE, list);
        EXPECT_EQ(model<SettingsModel>().specialSaleEnabled, isSpecial) << sales;
        EXPECT_THAT(since(), ElementsAre("TransactionEvent.INITIALIZATION_COMPLETE"));
    }
}

TEST_F(Transactions, RefuseWhatCantBeBought) {
    ask("cash55", SaleItem::UNKNOWN);
    EXPECT_THAT(since(), ElementsAre("DISPLAY_ALERT", REFUSED));
    EXPECT_THAT(alert.message, HasSubstr("This purchase is not available"));

    // A failed start is reported as INITIALIZATION_COMPLETE too, but it leaves no items, and a
    // request then gets another alert than an item that is merely unavailable.
    game->say(TolvaneEvent::INIT_FAIL, nullptr);
    EXPECT_FALSE(item("cash55"));
    ask();
    EXPECT_THAT(since(), ElementsAre("TransactionEvent.INITIALIZATION_COMPLETE", "DISPLAY_ALERT", REFUSED));
    EXPECT_THAT(alert.message, HasSubstr("In-App purchases are not available"));
}

TEST_F(Transactions, StartTheStoreAgainUntilItWorksOrThePlayerLeaves) {
    int starts = 0;
    // A store that fails at each start, within the very event that asks for it.
    const auto store = game->beans.events().listen(TolvaneEvent::INIT, [&] {
        ++starts;
        game->say(TolvaneEvent::INIT_FAIL, nullptr);
    });
    const auto startsIn = [&](double seconds) {
        wait(seconds);
        // Returns the starts of this stretch alone, as the counter goes back to 0.
        return std::exchange(starts, 0);
    };
    game->say(TolvaneEvent::INIT_FAIL, nullptr);
    since();
    EXPECT_EQ(startsIn(4), 0);
    EXPECT_EQ(startsIn(2), 1);
    EXPECT_EQ(startsIn(10), 1);
    // Waits that double from 5 seconds up to 120 would fit these numbers: starts at 5, 15, 35, 75,
    // 155, 275, 395 and 515 seconds, of which the last six lie between 16 and 616.
    EXPECT_EQ(startsIn(600), 6) << "at last every two minutes";
    // Only the first failure is told to the game. The repeated ones stay silent.
    EXPECT_THAT(since(), IsEmpty());
    // From here a start gets no answer, so the test can let one succeed later.
    store->end();
    wait(120);
    game->say(TolvaneEvent::INIT_COMPLETE, std::make_shared<SaleList>());
    EXPECT_THAT(since(), ElementsAre("TransactionEvent.INITIALIZATION_COMPLETE"));
    // INIT is heard from here on, so the last check also proves that no start follows a success,
    // nor a failure after which the player logs out.
    hear(TolvaneEvent::INIT);
    wait(600);
    game->say(TolvaneEvent::INIT_FAIL, nullptr);
    game->say(AppEvent::LOG_IN_OUT);
    wait(600);
    EXPECT_THAT(since(), ElementsAre("TransactionEvent.INITIALIZATION_COMPLETE"));
}

TEST_F(Transactions, RunOneAtATimeAndAnswerOnce) {
    startBuy();
    game->say(AppEvent::CLOSE_BUSY_ICON); // by somebody else
    EXPECT_THAT(since(), ElementsAre(CLOSED, "AppEvent.OPEN_BUSY_ICON"));
    // Two more requests during a purchase start nothing and bring one refusal between them.
    ask();
    ask("cash20");
    EXPECT_THAT(since(), ElementsAre(REFUSED));
    // The second success finds no purchase running and must add no event.
    for (int i = 0; i < 2; ++i) game->say(TolvaneEvent::BUY_SUCCESS, "order");
    EXPECT_THAT(since(), ElementsAre(CLOSED, "app/mainUser/summary", "app/mainUser/inventory",
                                     "app/mainUser/powerups", "TransactionEvent.TRANSACTION_SUCCESS"));

    // Both results end the purchase quietly: no alert, and no balances are asked for.
    for (const auto& result : {TolvaneEvent::BUY_CANCEL, TolvaneEvent::BUY_INITIATED}) {
        startBuy();
        game->say(result);
        EXPECT_THAT(since(), ElementsAre(CLOSED, "TransactionEvent.TRANSACTION_CANCELED"));
    }
    // Even a failure may have cost money, as the pending row tells the player, so the balances are
    // fetched in each case before the alert. The text depends on the store as well: BUY_FAIL reads
    // differently for "amazon".
    const struct {
        const char* store;
        EventType<Event> result;
        const char* told;
    } failures[] = {
        {"gplay", TolvaneEvent::BUY_FAIL, "An error has occurred. You have not been charged"},
        {"gplay", TolvaneEvent::BUY_PENDING, "You have been charged"},
        {"gplay", TolvaneEvent::BUY_UNCREDITED, "contact customer support"},
        {"amazon", TolvaneEvent::BUY_FAIL, "You've either cancelled"},
    };
    for (const auto& row : failures) {
        model<MobileAppConfigModel>().storeId = row.store;
        startBuy();
        game->say(row.result);
        EXPECT_THAT(since(), ElementsAre(CLOSED, "app/mainUser/summary", "app/mainUser/inventory",
                                         "app/mainUser/powerups", "DISPLAY_ALERT", FAILED));
        EXPECT_THAT(alert.message, HasSubstr(row.told));
    }
}

TEST_F(Transactions, ARecoveredPurchaseShowsInTheBalancesAndEndsNoBuy) {
    startBuy();
    // A purchase is running, yet neither CLOSED nor a TransactionEvent may follow, as the
    // recovered one is not the one the player waits for.
    game->say(TolvaneEvent::RECOVERED);
    EXPECT_THAT(since(),
                ElementsAre("app/mainUser/summary", "app/mainUser/inventory", "app/mainUser/powerups"));
}

TEST_F(Transactions, TellTheStoreWhenThePlayerLeaves) {
    hear(TolvaneEvent::LOG_OUT);
    game->say(AppEvent::LOG_IN_OUT);
    EXPECT_THAT(since(), ElementsAre("TolvaneEvent_logOut"));
}

TEST_F(Transactions, AMissingReceiptLeadsToSupport) {
    startBuy();
    game->say(TolvaneEvent::BUY_FAIL_NO_RECEIPT);
    EXPECT_EQ(since().back(), FAILED);
    // The answer to another alert must open nothing. Only the one with the id of the alert shown
    // leads to the link.
    game->say(AppNativeDialogEvent::ALERT_CLOSED, AlertAnswer{0, "another"});
    game->say(AppNativeDialogEvent::ALERT_CLOSED, AlertAnswer{0, alert.id});
    EXPECT_EQ(opened, "https://help.example");
}

TEST_F(Transactions, WaitForTheFocusOnIOS) {
    model<MobileAppConfigModel>().platform = PlatformEnum::IOS;
    // Sets active to false and back to true, so that whoever watches it sees a return even if the
    // game was active before.
    const auto comeBack = [&active = model<NativeApplication>().active] { active = false, active = true; };
    startBuy();
    game->say(TolvaneEvent::BUY_SUCCESS, "order");
    // On iOS the result is held back until the game has become active again.
    EXPECT_THAT(since(), IsEmpty());
    comeBack();
    // The busy icon, three balances and the success, as in RunOneAtATimeAndAnswerOnce.
    EXPECT_EQ(since().size(), 5u);

    // The other order: the focus returns before the result, which then has nothing left to wait
    // for.
    startBuy();
    comeBack();
    EXPECT_THAT(since(), IsEmpty());
    game->say(TolvaneEvent::BUY_SUCCESS, "order");
    EXPECT_EQ(since().size(), 5u);
}

} // namespace
} // namespace bingo

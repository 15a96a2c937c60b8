#include "tests/src/payment/Selling.h"

#include "platform/touch/Touch.h"
#include "practice/phone/Phone.h"
#include "src/payment/gplay/MobileStore.h"
#include "tests/TemporaryFolder.h"

namespace {

using namespace tolvane_internal;

/// With the practice phone's store.
struct GPlay : Selling {
    /// Of the program and the phone. The servers go on.
    std::string restart(const std::string& phoneOrders = "{}") {
        stage->overlay().removeAll();
        phone.emplace(*stage, isActive, *practice.backEnds, folder.string());
        phone->order(phoneOrders);
        phone->equip(*device);
        return start("gplay");
    }
    /// Presses that button of the sheet, if one comes.
    std::string buyBy(std::string_view button, std::string_view label = "cash55", int seconds = 5) {
        const std::string early = buy(label);
        if (auto* found = stage->overlay().find(button)) found->dispatch(platform::Tap({}));
        return early + results(seconds);
    }
    Json pending() const { return Json::parse(phone->folder.read("billing.json").value_or(""))["pending"]; }

    const TemporaryFolder folder;
    const std::shared_ptr<platform::Stage> stage = make<platform::Stage>(1280, 800);
    platform::Observable<bool> isActive{true};
    std::optional<practice::phone::Phone> phone;
};

struct Break {
    const char* name;
    const char *servers, *phone;
    /// None where the program ends first.
    const char* result;
    /// The cash that the servers have given before the next start, and after it.
    int before, after;
    const char* button = "store_buy";
};
void PrintTo(const Break& row, std::ostream* out) { *out << row.name; }

const Break BREAKS[] = {
    {"Nothing", "", "", "buySuccess", 55, 55},
    {"Nonce500", R"("route": "nonce", "status": 500, "times": 3)", "", "buyFail", 0, 0},
    {"NonceConflictWithoutOne", R"("route": "nonce", "status": 409, "unreadable": true)", "", "buyFail", 0,
     0},
    {"NonceUnreadable", R"("route": "nonce", "unreadable": true)", "", "buyFail", 0, 0},
    {"NonceCut", R"("route": "nonce", "cut": true)", "", "buyFail", 0, 0},
    {"SheetCancelled", "", "", "buyCancel", 0, 0, "store_cancel"},
    {"SheetError", "", R"("call": "requestPurchase", "notice": "PURCHASE_ERROR")", "buyFail", 0, 0},
    {"SheetThrows", "", R"("call": "requestPurchase", "throws": true)", "buyFail", 0, 0},
    {"SheetGarbled", "", R"("call": "requestPurchase", "notice": "PURCHASE_COMPLETE", "text": "{")",
     "buyFail", 0, 0},
    {"SheetEmpty", "", R"("call": "requestPurchase", "notice": "PURCHASE_COMPLETE", "text": "{}")",
     "buyPending", 0, 0},
    {"SheetErrorAndThenPaid", "", R"("call": "requestPurchase", "notice": "PURCHASE_ERROR", "done": true)",
     "buyFail", 55, 55},
    {"EndsOnTheSheet", "", "", "", 0, 0, "none"},
    {"Validation403", R"("route": "orders", "status": 403)", "", "buyUncredited", 0, 55},
    {"Validation503Once", R"("route": "orders", "status": 503, "done": true)", "", "buySuccess", 55, 55},
    {"Validation503", R"("route": "orders", "status": 503, "times": 3)", "", "buyPending", 0, 55},
    {"ValidationRedirected", R"("route": "orders", "status": 302)", "", "buyPending", 0, 55},
    {"ValidationCutBefore", R"("route": "orders", "status": 500, "cut": true)", "", "buyPending", 0, 55},
    {"ValidationCutAfter", R"("route": "orders", "cut": true)", "", "buyPending", 55, 55},
    {"ValidationTooLate", R"("route": "orders", "delay": 60)", "", "buyPending", 55, 55},
    {"EndsBeforeValidation", R"("route": "orders", "status": 404, "delay": 9)", "", "", 0, 55},
    {"EndsAfterValidation", R"("route": "orders", "delay": 9)", "", "", 55, 55},
    {"ConsumptionFails", "", R"("call": "requestConsumption", "notice": "CONSUMPTION_FAILURE")", "buySuccess",
     55, 55},
    {"ConsumptionSilent", "", R"("call": "requestConsumption", "silent": true)", "buySuccess", 55, 55},
    {"EndsAfterConsumption", "", R"("call": "requestConsumption", "silent": true, "done": true)", "", 55, 55},
};

std::string fault(const std::string& members) {
    return members.empty() ? "{}" : R"({"fault": {)" + members + "}}";
}

struct Broken : GPlay, testing::WithParamInterface<Break> {};

TEST_P(Broken, APaidPurchaseIsCreditedExactlyOnce) {
    const Break& row = GetParam();
    ASSERT_EQ(restart(fault(row.phone)), "initComplete");
    order(fault(row.servers));
    EXPECT_EQ(buyBy(row.button, "cash55", *row.result ? 35 : 1), row.result);
    EXPECT_EQ(gained(), row.before);

    for (int starts = 0; starts < 2; ++starts) {
        EXPECT_EQ(restart(), "initComplete"); // and not a word of what is recovered
        EXPECT_EQ(gained(), row.after);
        EXPECT_TRUE(pending().items().empty());
    }
    EXPECT_TRUE(row.after == row.before || recovered == 1) << "or the header would not show it";
    EXPECT_EQ(buyBy("store_buy"), "buySuccess");
    EXPECT_EQ(gained(), row.after + 55);
}
INSTANTIATE_TEST_SUITE_P(At, Broken, testing::ValuesIn(BREAKS), testing::PrintToStringParamName());

TEST_F(GPlay, OnlyARefusedPurchaseThatIsInTheWayIsThrownAway) {
    restart();
    order(fault(R"("route": "orders", "status": 403)"));
    buyBy("store_buy");
    for (const char* trouble : {R"("status": 500, "times": 3)", R"("status": 500, "cut": true)",
                                R"("status": 401)", R"("status": 400)", R"("status": 403)"}) {
        order(fault(R"("route": "orders", )" + std::string(trouble)));
        restart();
        EXPECT_EQ(pending().items().size(), 1u) << trouble;
    }
    account->nonce = "somebody else's";
    restart();
    EXPECT_EQ(buyBy("store_buy", "cash20"), "buySuccess");
    EXPECT_EQ(pending().items().size(), 1u);
    EXPECT_EQ(buyBy("store_buy"), "buyFail");
    EXPECT_THAT(log.text, HasSubstr("Getting rid of it. transaction_identifier=cash55"));
    EXPECT_EQ(gained(), 20);
    EXPECT_EQ(buyBy("store_buy"), "buySuccess");
    EXPECT_EQ(gained(), 75);
}

TEST_F(GPlay, AStartTriesAllThatIsPendingAndThrowsNothingAway) {
    restart(fault(R"("call": "requestConsumption", "notice": "CONSUMPTION_FAILURE", "times": 2)"));
    buyBy("store_buy", "cash20");
    buyBy("store_buy", "cash120");
    order(fault(R"("route": "orders", "status": 404)"));
    buyBy("store_buy", "cash55");
    ASSERT_EQ(pending().items().size(), 3u);

    order(fault(R"("route": "orders", "status": 403, "times": 2)"));
    restart();
    EXPECT_EQ(gained(), 195);
    EXPECT_EQ(pending().items().size(), 2u);
    restart();
    EXPECT_TRUE(pending().items().empty());
}

TEST_F(GPlay, AnAnswerThatComesTwiceIsNotTheNextPurchases) {
    restart();
    order(fault(R"("route": "orders", "delay": 5)"));
    EXPECT_EQ(buyBy("store_buy", "cash55", 1), "");
    const std::string again = Json(pending()[0].print()).print();
    EXPECT_EQ(results(5), "buySuccess");

    phone->order(
        fault(R"("call": "requestPurchase", "done": true, "notice": "PURCHASE_COMPLETE", "text": )" + again));
    EXPECT_EQ(buy(), "") << "its sheet is still up";
    order(fault(R"("route": "orders", "delay": 4, "times": 2)"));
    EXPECT_EQ(buyBy("store_buy"), "buySuccess");
    EXPECT_EQ(buyBy("store_buy"), "buySuccess") << "though the first is validated again just now";
    EXPECT_EQ(gained(), 165);
}

TEST_F(GPlay, APhoneThatCantKeepAPurchaseMakesNone) {
    restart();
    create_directory(std::filesystem::path(phone->folder.path("billing.json")));
    EXPECT_EQ(buyBy("store_buy"), "buyFail");
    EXPECT_EQ(gained(), 0);
    phone->folder.remove("billing.json");
    EXPECT_EQ(buyBy("store_buy"), "buySuccess");
}

TEST_F(GPlay, AConflictFinishesThePurchaseThatHasTheNonceAndThenGoesOn) {
    restart(fault(R"("call": "requestConsumption", "notice": "CONSUMPTION_FAILURE")"));
    EXPECT_EQ(buyBy("store_buy", "cash20"), "buySuccess"); // and first in the store's list from now on
    order(fault(R"("route": "orders", "status": 404, "times": 2)"));
    EXPECT_EQ(buyBy("store_buy", "cash55"), "buyUncredited");
    EXPECT_EQ(buyBy("no sheet", "cash120"), "buyUncredited"); // the older one again: nothing more is paid
    phone->order(
        fault(R"("call": "requestPendingTransactions", "notice": "PENDING_TRANSACTIONS_NOT_OBTAINED")"));
    EXPECT_EQ(buyBy("store_buy", "cash120"), "buyFail");
    EXPECT_EQ(pending().items().size(), 2u);

    EXPECT_EQ(buyBy("store_cancel", "cash120"), "buyCancel"); // its own outcome, not the older one's
    EXPECT_EQ(gained(), 75);
    EXPECT_EQ(buyBy("store_buy", "cash20"), "buyFail");
    EXPECT_THAT(log.text, HasSubstr("Purchase Error : Item already owned"));
    EXPECT_EQ(buyBy("store_buy", "cash120"), "buySuccess");
    EXPECT_EQ(gained(), 195);
}

TEST_F(GPlay, ABuyWaitsForTheRecoveryAndHappensOnce) {
    restart();
    order(fault(R"("route": "orders", "status": 404)"));
    buyBy("store_buy", "cash20");
    const std::string older = Json::parse(pending()[0]["purchaseData"].text())["orderId"].text();
    order(fault(R"("route": "orders", "delay": 5)"));
    restart();
    EXPECT_EQ(buy(), "");
    EXPECT_EQ(buyBy("store_buy"), "buySuccess");
    EXPECT_FALSE(stage->overlay().find("phone_sheet"));
    EXPECT_NE(transaction, older);
    EXPECT_TRUE(account->orders.contains(transaction));
    EXPECT_EQ(gained(), 75);
}

TEST_F(GPlay, WhatIsPaidAndNotCreditedIsNeitherLostNorPaidAgain) {
    const std::string unanswered = fault(R"("route": "orders", "status": 503, "times": 3)");
    restart();
    order(unanswered);
    EXPECT_EQ(buyBy("store_buy"), "buyPending");
    order(unanswered);
    EXPECT_EQ(buy(), "buyPending"); // no more is paid for it while the servers are silent
    EXPECT_EQ(buy(), "buySuccess");
    EXPECT_FALSE(stage->overlay().find("phone_sheet"));
    EXPECT_EQ(gained(), 55);

    order(unanswered);
    EXPECT_EQ(buyBy("store_buy"), "buyPending");
    order(fault(R"("route": "orders", "delay": 5)"));
    restart();
    EXPECT_EQ(buyBy("no sheet"), "buySuccess"); // though asked for while the start took that one up
    EXPECT_EQ(gained(), 110);

    order(unanswered);
    EXPECT_EQ(buyBy("store_buy"), "buyPending");
    EXPECT_EQ(results(60), ""); // and credited all the same
    EXPECT_EQ(gained(), 165);
    EXPECT_FALSE(stage->overlay().find("phone_sheet"));
}

TEST_F(GPlay, ALatePaymentForAnotherProductLeavesTheOpenBuyAlone) {
    restart(fault(R"("call": "requestPurchase", "notice": "PURCHASE_ERROR", "done": true)"));
    EXPECT_EQ(buy("cash20"), "buyFail"); // but its sheet stays
    EXPECT_EQ(buyBy("store_buy", "cash55"), "");
    stage->overlay().find("store_cancel")->dispatch(platform::Tap({}));
    EXPECT_EQ(results(), "buyCancel");
    EXPECT_EQ(gained(), 20);
}

TEST_F(GPlay, WhatThePlayerBeforePaidForEndsNoBuy) {
    restart();
    order(fault(R"("route": "orders", "status": 503, "times": 3)"));
    EXPECT_EQ(buyBy("store_buy"), "buyPending");
    order(fault(R"("route": "orders", "delay": 9)"));
    restart();
    logOut();
    practice::Account& next = practice.world.join();
    beans.find<OAuth>()->setPlayer("123", id = next.id, next.token = "next");
    EXPECT_EQ(logIn(), "initComplete");
    EXPECT_EQ(buy(), "");
    EXPECT_EQ(results(9), "");
    EXPECT_EQ(gained(), 55);
    EXPECT_TRUE(stage->overlay().find("phone_sheet")) << "that one was credited to somebody else";
}

TEST_F(GPlay, WhatAnotherPlayerPaidForHereWaitsForThem) {
    restart();
    order(fault(R"("route": "orders", "status": 503, "times": 3)"));
    EXPECT_EQ(buyBy("store_buy"), "buyPending");
    const std::string payer = id, token = account->token;
    logOut();
    practice::Account& next = practice.world.join();
    beans.find<OAuth>()->setPlayer("123", id = next.id, next.token = "next");
    EXPECT_EQ(logIn(), "initComplete");
    EXPECT_EQ(buyBy("store_buy"), "buyFail");
    EXPECT_EQ(pending().items().size(), 1u);
    logOut();
    beans.find<OAuth>()->setPlayer("123", id = payer, token);
    EXPECT_EQ(logIn(), "initComplete");
    EXPECT_EQ(gained(), 55);
}

TEST_F(GPlay, NoSheetComesUpForTheNextPlayer) {
    restart();
    order(fault(R"("route": "nonce", "delay": 9)"));
    EXPECT_EQ(buy(), "");
    logOut();
    EXPECT_EQ(logIn(), "buyCancel initComplete");
    EXPECT_EQ(results(9), "");
    EXPECT_FALSE(stage->overlay().find("phone_sheet"));
    EXPECT_EQ(buyBy("store_buy"), "buySuccess");
}

TEST_F(GPlay, NoSecretIsLogged) {
    restart();
    order(fault(R"("route": "orders", "status": 404)"));
    buyBy("store_buy");
    const Json paid = pending()[0];
    buyBy("store_buy");
    EXPECT_THAT(log.text, HasSubstr("There already exists a nonce"));
    for (const char* secret : {"developerPayload", "purchaseToken", "purchaseSignature"})
        EXPECT_THAT(log.text, Not(HasSubstr(paid[secret].text())));
}

TEST_F(GPlay, StartsWithWhatTheStoreKnows) {
    EXPECT_EQ(restart(R"({"billing": {"unknown": ["cash20"]}})"), "initComplete");
    EXPECT_EQ(item("cash20")->availability, "unavailable");
    EXPECT_TRUE(item("cash55")->isAvailable());
    EXPECT_EQ(item("cash55")->platformPrice, "$4.99");
    EXPECT_EQ(logIn({"lobby", "daily_reward"}), "initComplete");
    EXPECT_EQ(sales->getLabelSet(),
              (std::vector<std::string>{"starterpack", "chip1"})); // nothing of the last

    EXPECT_EQ(restart(fault(R"("call": "requestProductsInfo", "silent": true)")), "");
    EXPECT_EQ(results(20), "initFail");
    EXPECT_EQ(item("cash55")->availability, "unknown");
    order(fault(R"("route": "sales", "unreadable": true)"));
    EXPECT_EQ(restart(), "initFail");
    EXPECT_FALSE(sales);
}

TEST_F(Selling, PricesAreAskedInGroupsOfTwenty) {
    Json::List many;
    for (int i = 0; i < 45; ++i) many.push_back(Json::Object{{"label", "p" + std::to_string(i)}});
    Json sale;
    sale.member("items") = many;
    std::vector<std::size_t> asked;
    device->manufacturer = "Android";
    device->provide(MobileStore::ID, [&](DeviceService& store, const std::string&, const Json::List& given) {
        asked.push_back(given.at(0).items().size());
        for (int i = 0; i < 2; ++i) // as if an earlier start-up had asked too
            store.notify(asked.size() < 3 ? "DETAILS_OBTAINED" : "DETAILS_NOT_OBTAINED",
                         R"([{"price": "1 kr", "productId": )" + given[0][0].print() + "}]");
        return Json();
    });
    practice.backEnds->faults = {{.route = "sales", .body = R"({"sales": [)" + sale.print() + "]}"}};
    EXPECT_EQ(start("gplay"), "initFail");
    EXPECT_EQ(asked, (std::vector<std::size_t>{20, 20, 5}));
    EXPECT_EQ(item("p20")->getFormattedPrice(), "1 kr");
    EXPECT_EQ(item("p21")->availability, "unknown");
}

TEST_F(Selling, TheBillingWrapperTellsEachNoticeAndEachFailedCall) {
    DeviceService* extension = nullptr;
    Json given;
    device->provide(MobileStore::ID,
                    [&](DeviceService& store, const std::string&, const Json::List& arguments) {
                        extension = &store, given = arguments;
                        return Json();
                    });
    const auto store = make<MobileStore>(*device);
    std::string heard;
    using Store = MobileStoreEvent;
    for (const auto& type : {Store::DETAILS_OBTAINED, Store::DETAILS_NOT_OBTAINED, Store::CONSUMPTION_FAILURE,
                             Store::PURCHASE_UNSUPPORTED})
        on(store->notices, type, [&](const StoreNotice& notice) {
            heard = std::string(notice.type()) + " " + notice.data.print();
        });

    store->requestConsumption({"a", Json::Object{{"b", 1}}});
    EXPECT_EQ(given.print(), R"([["a","{\"b\":1}"]])");
    for (const auto& [code, text, told] : std::vector<std::array<std::string, 3>>{
             {"DETAILS_OBTAINED", "[1]", "DETAILS_OBTAINED [1]"},
             {"DETAILS_OBTAINED", "[", "DETAILS_NOT_OBTAINED null"},
             {"DETAILS_NOT_OBTAINED", "why", R"(DETAILS_NOT_OBTAINED "why")"},
             {"CONSUMPTION_FAILURE", "why", "CONSUMPTION_FAILURE null"},
             {"NEWS", "", ""}}) {
        extension->notify(code, text);
        loop.settle();
        EXPECT_EQ(std::exchange(heard, ""), told);
    }
    store->dispose();
    store->requestSupportStatus();
    EXPECT_EQ(heard, "PURCHASE_UNSUPPORTED null");
}

} // namespace

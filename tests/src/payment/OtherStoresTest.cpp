/*
 * Runs the store library against scripted Apple, Amazon and Facebook services and checks prices,
 * availability, buy results and the cash that is credited. A test fills the maps of its fixture,
 * then start() logs in or buy() orders an item; the service looks up the called function, sends
 * the notice found there and returns the scripted value. The library turns this into events, which
 * Selling collects and hands back as short words. Map entries stay in force until a test replaces
 * them, and account and store state carry over from step to step, so the order of steps within a
 * test matters. Two further tests check the order requests themselves and the price formatting.
 */
#include "tests/src/payment/Selling.h"

#include "src/payment/Currency.h"
#include "src/payment/PaymentDelegate.h"

namespace {

using namespace tolvane_internal;

/// A store that answers each function with the notice that the test has put there.
struct Scripted : Selling {
    // Registers the answers under a service name on the device. The lambda keeps a pointer to this
    // fixture and reads the maps at the time of the call, so a test may change an answer after
    // start().
    void script(const std::string& service) {
        device->provide(service,
                        [this](DeviceService& store, const std::string& function, const Json::List& given) {
                            // Kept so that a test can send a notice later, outside a call. It is
                            // null until the library has called the service once.
                            extension = &store;
                            // One line is made of the function name, a space and the printed
                            // argument list. hasFinished() compares against exactly this form.
                            calls.push_back(function + " " + Json(given).print());
                            // The notice goes out before the function returns its value, so the
                            // library must cope with an answer that comes during its own call.
                            if (const auto notice = notices.find(function); notice != notices.end())
                                store.notify(notice->second.first, notice->second.second);
                            // A function without an entry gets an empty string from operator[],
                            // which then goes to the parser. Values must be JSON, so a text needs
                            // its own quotes, as "ann" has in Amazon.
                            return Json::parse(returns[function]);
                        });
    }
    // Maps a function name to the code and the JSON data of the notice that it sets off.
    std::map<std::string, std::pair<std::string, std::string>> notices;
    std::map<std::string, std::string> returns;
    std::vector<std::string> calls;
    DeviceService* extension = nullptr;
};

// With no service on the device the sale list still comes from the servers. Login therefore
// completes and the list price is shown, but the item is unavailable and a buy fails.
TEST_F(Selling, WithoutAStoreNothingIsSold) {
    for (const char* store : {"gplay", "ios", "amazon", "facebook", "bazaar"}) {
        EXPECT_EQ(start(store), "initComplete");
        EXPECT_THAT(practice.backEnds->journal.back(), HasSubstr("/stores/" + std::string(store) + "/sales"));
        EXPECT_EQ(item("cash20")->getFormattedPrice(), "$ 1.99");
        EXPECT_EQ(item("cash20")->availability, "unavailable");
        EXPECT_EQ(buy(), "buyFail");
    }
    device->manufacturer = "Android"; // without the extension
    EXPECT_EQ(start("gplay"), "initComplete") << "another try would be in vain";
    EXPECT_EQ(item("cash20")->availability, "unavailable");
}

// The product ids wrap the labels in other text, and x.cash200 stands before x.cash20. A search
// for cash20 that took the first id containing it would end with the price 9 instead of 2.
struct Apple : Scripted {
    Apple() {
        script("store.apple");
        notices["details"] = {"DETAILS", R"({"invalid": ["cash700"], "products": [
            {"id": "x.cash200", "price": 9, "locale": "en_US"}, {"id": "x.cash20", "price": 2, "locale": "en_GB@currency=GBP"},
            {"id": "x.cash55.b", "price": 5, "locale": "xx_YY"}]})"};
    }
    // Builds a transaction whose receipt is printed JSON inside JSON, so its quotes are escaped
    // twice over. The 200 extra characters make the receipt a long one.
    static std::string paid(const std::string& id, const std::string& product) {
        const Json receipt =
            Json::Object{{"id", id}, {"productId", product}, {"more", std::string(200, 'x')}};
        return Json(Json::Object{{"id", id}, {"receipt", receipt.print()}}).print();
    }
    // Matches the whole call, so it holds when the id was the sole argument of finish.
    bool hasFinished(const std::string& id) const {
        return std::ranges::count(calls, "finish [\"" + id + "\"]") > 0;
    }
};

TEST_F(Apple, PricesWhatItFinds) {
    EXPECT_EQ(start("ios"), "initComplete");
    EXPECT_EQ(item("cash20")->getFormattedPrice(), "£2.00");
    // The locale xx_YY can't be formatted, so the list price of 4.99 from the servers is shown
    // instead of the store's 5. The item can still be bought.
    EXPECT_EQ(item("cash55")->getFormattedPrice(), "$USD 4.99");
    EXPECT_TRUE(item("cash55")->isAvailable());
    EXPECT_EQ(item("cash700")->availability, "unavailable");
    // Without details from the store the login fails as a whole, although the sale list itself was
    // there a moment ago.
    notices["details"] = {"NO_DETAILS", "{}"};
    EXPECT_EQ(start("ios"), "initFail");
}

TEST_F(Apple, ABuyEndsByItsOwnTransaction) {
    start("ios");
    // A transaction without an id is a plain failure, one with an id but no receipt has its own
    // result, and an error outweighs a receipt that is present.
    const struct {
        std::string code, transaction, result;
    } rows[] = {
        {"CANCELLED", "{}", "buyCancel"},
        {"FAILED", "{}", "buyFail"},
        {"PURCHASED", "{}", "buyFail"},
        {"PURCHASED", R"({"id": "a"})", "buyFailNoReceipt"},
        {"PURCHASED", R"({"id": "b", "receipt": "r", "error": "e"})", "buyFail"},
        {"PURCHASED", paid("c", "cash55"), "buySuccess"}, // though the store's list is empty
    };
    for (const auto& row : rows) {
        notices["purchase"] = {row.code, row.transaction};
        EXPECT_EQ(buy(), row.result) << row.transaction;
    }
    // Transactions a and b are finished although their buys failed. Finishing goes with the id,
    // not with success.
    EXPECT_TRUE(hasFinished("a") && hasFinished("b") && hasFinished("c"));
    EXPECT_EQ(gained(), 55);
    // The notice still carries transaction c, which is settled already. It must not end the new
    // buy, so that buy stays open until the next notice cancels it.
    EXPECT_EQ(buy(), "") << "the last answer, once more";
    extension->notify("CANCELLED");
    EXPECT_EQ(results(), "buyCancel");

    // Besides the bought f there are older transactions: d has no receipt, e pays for cash20 and f
    // names a product that the servers refuse to credit.
    returns["pending"] = R"([{"id": "d"}, )" + paid("e", "cash20") + "," + paid("f", "unheard of") + "]";
    notices["purchase"] = {"PURCHASED", paid("f", "unheard of")};
    EXPECT_EQ(buy(), "buyUncredited");
    // Transaction f stays unfinished because nothing was given for it. The 75 below are the
    // earlier 55 and the 20 of e.
    EXPECT_TRUE(hasFinished("d") && hasFinished("e") && !hasFinished("f"));
    EXPECT_EQ(gained(), 75);

    // The order fails three times with 503. The buy is reported as pending, and within the next
    // minute the cash arrives without a second result: 75 and 20 make 95.
    order(R"({"fault": {"route": "apple_orders", "status": 503, "times": 3}})");
    returns["pending"] = "[" + paid("g", "cash20") + "]";
    notices["purchase"] = {"PURCHASED", paid("g", "cash20")};
    EXPECT_EQ(buy(), "buyPending");
    EXPECT_EQ(results(60), "");
    EXPECT_EQ(gained(), 95);
}

// The first start is refused with 403, so the transaction stays with the store. The second sends
// it again and finishes it. The store goes on listing it at the third start, yet the cash stays at
// 20.
TEST_F(Apple, WhatIsPendingIsSentAtEachStartAndCountsOnce) {
    returns["pending"] = "[" + paid("a", "cash20") + "]";
    order(R"({"fault": {"route": "apple_orders", "status": 403}})");
    EXPECT_EQ(start("ios"), "initComplete");
    EXPECT_FALSE(hasFinished("a"));
    EXPECT_EQ(start("ios"), "initComplete");
    EXPECT_TRUE(hasFinished("a"));
    EXPECT_EQ(recovered, 1);
    start("ios");
    EXPECT_EQ(gained(), 20);
}

struct Amazon : Scripted {
    Amazon() {
        script("store.amazon");
        returns["user"] = R"("ann")";
        // cash120 has a price but is revoked as well, cash700 is named as unavailable, and cash20
        // isn't mentioned.
        notices["items"] = {"ITEMS", R"({"unavailable": ["cash700"], "revoked": ["cash120"], "items": [
            {"sku": "cash55", "price": "4.5"}, {"sku": "cash120", "price": "9"}]})"};
        notices["purchase"] = {"PURCHASED", R"({"receipts": [{"sku": "cash55", "purchaseToken": "t"}]})"};
    }
};

TEST_F(Amazon, PricesWhatItIsToldOf) {
    EXPECT_EQ(start("amazon"), "initComplete");
    EXPECT_EQ(item("cash55")->getFormattedPrice(), "$4.50");
    // Being revoked outweighs having a price, and an item of which the store said nothing is
    // unknown rather than unavailable.
    for (const auto& [label, availability] : {std::pair{"cash55", "available"},
                                              {"cash120", "unavailable"},
                                              {"cash700", "unavailable"},
                                              {"cash20", "unknown"}})
        EXPECT_EQ(item(label)->availability, availability);
    notices["items"] = {"NO_ITEMS", "{}"};
    EXPECT_EQ(logIn(), "initFail");
    // The NO_ITEMS notice is still in place, but with a scope that matches no sale the login
    // completes all the same.
    EXPECT_EQ(logIn({"no such scope"}), "initComplete");
}

TEST_F(Amazon, BuysWithTheOpenNonce) {
    start("amazon");
    // Without a readable nonce the buy fails before the store is asked to sell, so the list of
    // calls doesn't grow.
    order(R"({"fault": {"route": "nonce", "status": 409, "unreadable": true}})");
    EXPECT_EQ(buy(), "buyFail");
    EXPECT_EQ(calls.size(), 1u); // only the prices
    // The nonce takes 5 seconds. buy() covers the first 3.5 of them, and results() after the
    // logout runs past the moment when the nonce comes. The late nonce must not open a purchase
    // for a player who has left.
    order(R"({"fault": {"route": "nonce", "delay": 5}})");
    EXPECT_EQ(buy(), "");
    logOut();
    EXPECT_EQ(results(), "buyCancel");
    EXPECT_EQ(calls.size(), 1u);
    order(R"({"fault": {"route": "amazon_orders", "status": 403}})");
    EXPECT_EQ(buy(), "buyUncredited");

    // Read before the buy, since the reported transaction must be this very nonce. It is also a
    // value that must not turn up in the debug log.
    const std::string nonce = account->nonce;
    EXPECT_EQ(buy(), "buySuccess");
    EXPECT_EQ(transaction, nonce);
    EXPECT_THAT(log.text, Not(HasSubstr(nonce)));
    // The notice repeats purchase token t, which is settled, so it is no answer to the new buy.
    EXPECT_EQ(buy(), "") << "the last answer, once more";
    extension->notify("FAILED");
    EXPECT_EQ(results(), "buyFail");
    // The receipts are still in the notice, and the code alone turns it into a failure. The cash
    // therefore stays at 55.
    for (const char* code : {"FAILED", "ALREADY_ENTITLED", "INVALID_SKU"}) {
        notices["purchase"].first = code;
        EXPECT_EQ(buy(), "buyFail") << code;
    }
    EXPECT_EQ(gained(), 55);
}

/// The page answers what it is asked, or throws.
struct Canvas : Selling {
    Canvas() {
        device->provide("page", [this](DeviceService& page, const std::string& function,
                                       const Json::List& given) {
            // Every function but "call" gets the same plain text as its answer.
            if (function != "call") return Json("game");
            // The second argument is either a path or the dialog's request as an object, which is
            // printed to serve as a key. at() throws for a question without an entry, and that is
            // how a test makes the page throw.
            const std::string& answer = answers.at(given[1].isText() ? given[1].text() : given[1].print());
            // The fourth argument names the notice under which the library waits for this answer.
            // "silence" sends none at all.
            if (answer != "silence") page.notify(given[3].text(), answer);
            return Json();
        });
    }
    // These must stand above answers, whose initializer reads them. PAY has to equal the printed
    // request to the last character, order of members included.
    const std::string ME = "/me?fields=currency,locale", APP = "/123?fields=namespace",
                      PAY = R"({"action":"purchaseitem","method":"pay","product":"/items/cash55"})";
    std::map<std::string, std::string> answers{
        {ME, R"({"locale": "en_US", "currency": {"user_currency": "USD", "usd_exchange_inverse": "2"}})"},
        {APP, R"({"namespace": "bingo"})"}};
};

TEST_F(Canvas, StartsIfThePageAnswers) {
    EXPECT_EQ(start("facebook"), "initComplete");
    // The list price of 1.99 times the exchange rate of 2 gives 3.98.
    EXPECT_EQ(item("cash20")->getFormattedPrice(), "$3.98");
    // Without a currency the list price is shown and the item stays available. Without the
    // namespace, below, the login fails.
    answers[ME] = R"({"locale": "en_US"})";
    EXPECT_EQ(logIn(), "initComplete");
    EXPECT_EQ(item("cash20")->getFormattedPrice(), "$USD 1.99");
    EXPECT_TRUE(item("cash20")->isAvailable());

    answers[APP] = R"({"error_code": 7})";
    EXPECT_EQ(logIn(), "initFail");
    // Silence leaves the login open at first, but it ends as a failure within the next 30 seconds.
    answers[APP] = "silence";
    EXPECT_EQ(logIn(), "");
    EXPECT_EQ(results(30), "initFail");
    answers.erase(ME);
    EXPECT_EQ(logIn(), "initFail");
}

// PAY has no entry at first, so the page throws on the first buy. Of the answers, an initiated
// payment is kept apart from a completed one, and a completed one for an unknown product counts as
// uncredited.
TEST_F(Canvas, EveryAnswerOfTheDialogEndsTheBuy) {
    start("facebook");
    EXPECT_EQ(buy(), "buyFail"); // the page throws
    for (const auto& [answer, result] :
         {std::pair{R"({"error_code": 1383010})", "buyCancel"},
          {R"({"error_code": 200})", "buyFail"},
          {"", "buyFail"},
          {R"({"payment_id": 1})", "buyFail"},
          {R"({"payment_id": 2, "status": "odd"})", "buyFail"},
          {R"({"payment_id": 3, "status": "initiated", "product": "/items/cash55"})", "buyInitiated"},
          {R"({"payment_id": 4, "status": "completed", "product": "/items/none"})", "buyUncredited"},
          {R"({"payment_id": 5, "status": "completed", "product": "/items/cash55"})", "buySuccess"}}) {
        answers[PAY] = answer;
        EXPECT_EQ(buy(), result) << answer;
    }
    // Payment id 5 is the last part of the order's path and also the transaction that is reported.
    EXPECT_EQ(practice.backEnds->journal.back(), "PUT /main/bingo/orders/5 200");
    EXPECT_EQ(transaction, "5");
    EXPECT_EQ(gained(), 55);
}

TEST_F(Selling, OrdersAreSentAsTheServersReadThem) {
    practice::Request sent;
    // Keeps a copy of the latest request and answers with an empty reply.
    practice::Server server(
        [&](const practice::Request& request) { return sent = request, practice::Reply(); },
        [] { return 0.0; });
    // The server is local to this test while the loop belongs to the fixture, so this tie must be
    // ended before the test returns.
    const auto turns = loop.onPoll([&] { return server.poll(); });
    API* api = beans.find<API>("bingoApi");
    api->baseURL = "http://127.0.0.1:" + std::to_string(server.port());
    PaymentDelegate delegate;
    EXPECT_THROW(delegate.buildResources(api, nullptr), std::invalid_argument);
    EXPECT_THROW(delegate.validateGoogleReceipt("7", 0, "data", ""), std::invalid_argument);

    delegate.validateGoogleReceipt("7", 0, "data", "sig");
    loop.settle();
    // The sale label is sent even when none is given, as an empty value.
    EXPECT_EQ(sent.path + "?" + sent.query, "/users/7/google_orders?sale_label=");
    EXPECT_EQ(sent.body, "inapp_data_signature=sig&inapp_purchase_data=data&response_code=0");
    delegate.validateAppleReceipt("7", std::string(58, '\0'), "spring");
    loop.settle();
    EXPECT_EQ(sent.query, "sale_label=spring");
    // Base64 turns 57 bytes into a full line of 76 characters. The 58th byte goes to a second line
    // as AA==, so the line break must survive the form encoding.
    EXPECT_EQ(sent.fields["receipt"], std::string(76, 'A') + "\nAA==");
    turns->end();
}

TEST(Prices, AreWrittenAsTheLocaleDoes) {
    const Json euro = Json::Object{{"user_currency", "EUR"}, {"usd_exchange_inverse", 0.9}};
    // The symbol follows the region: fr_CA shows a dollar sign although the keyword names the
    // euro. The comma and the trailing symbol come from the language.
    EXPECT_EQ(Currency::formatStoreKitPrice(1.99, "fr_CA@currency=EUR"), "1,99\u00a0$");
    EXPECT_EQ(Currency::formatFacebookPrice(2, "en_US", euro), "EUR\u00a01.80");
    // 2000 times 0.9 is 1800, written with German grouping. Above, 2 times 0.9 gives 1.80.
    EXPECT_EQ(Currency::formatFacebookPrice(2000, "de_DE", euro), "1.800,00\u00a0€");
    EXPECT_THROW(Currency::formatFacebookPrice(2, "en_PI", euro), std::invalid_argument);
    EXPECT_THROW(Currency::formatStoreKitPrice(2, ""), std::invalid_argument);
    // A bare number gets a dollar sign and two decimals, an empty text counts as zero, and any
    // text that isn't a plain number passes unchanged.
    for (const auto& [given, shown] :
         {std::pair{"0.99", "$0.99"}, {"", "$0.00"}, {"€0,99", "€0,99"}, {"1 kr", "1 kr"}})
        EXPECT_EQ(Currency::formatAmazonPrice(given), shown);
}

} // namespace

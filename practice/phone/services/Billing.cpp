/*
 * Plays the store through which the game buys. A purchase goes from offer() over a sheet to pay(),
 * which adds it to the pending list in kept; there it stays, over restarts too, until consume()
 * removes it. While it is pending, the same product isn't offered again. Results reach the game as
 * notices, and success is told only after the list has been saved.
 */
#include "platform/core/Secure.h"
#include "practice/BackEnds.h"
#include "practice/phone/Service.h"

#include <algorithm>

namespace practice::phone {

namespace {

constexpr const char* NOT_SAVED = "The purchases can't be saved";

/// The phone's store. It sells all that the local servers offer, and keeps what is paid until the game has
/// consumed it. Its orders: {"unknown": ["cash55"]}, products that it doesn't sell.
class Billing final : public Service {
    void start() override {
        answer("requestSupportStatus", [this](const Arguments&) { notify("PURCHASE_SUPPORTED"); });
        answer("requestProductsInfo", &Billing::describe);
        answer("requestPurchase", &Billing::offer);
        answer("requestPendingTransactions",
               [this](const Arguments&) { notify("PENDING_TRANSACTIONS_OBTAINED", pending()); });
        answer("requestConsumption", &Billing::consume);
    }

    // Replaces the former list. product() asks it each time, so an order works at once, even after
    // the catalogue was read.
    void order(const Json& orders) override { unknown_ = orders["unknown"].items(); }

    void describe(const Arguments& given) {
        Json::List found;
        // An id that isn't sold is left out without a notice of its own, so the game may get fewer
        // products than it asked for.
        for (const Json& id : given[0].items())
            if (const Json known = product(id); known.exists()) found.push_back(known);
        notify("DETAILS_OBTAINED", found);
    }

    void offer(const Arguments& given) {
        const Json wanted = product(given[0]);
        if (!wanted.exists()) return void(notify("PURCHASE_ERROR", "There is no such product"));
        for (const Json& purchase : pending())
            if (Json::parse(purchase["purchaseData"].text())["productId"] == given[0])
                return void(notify("PURCHASE_ITEM_ALREADY_OWNED"));
        phone().screen.show(
            {.sender = "Practice store",
             .title = wanted["title"].text(),
             .figure = wanted["price"].text(),
             .text = wanted["description"] == wanted["title"] ? "" : wanted["description"].text(),
             .note = "This is a practice purchase. No money is spent.",
             .buttons = {{"store_cancel", "Cancel"}, {"store_buy", "Buy"}}},
            [this, given](const std::string& button) {
                if (button == "store_buy")
                    pay(given[0], given[1]);
                else
                    notify("PURCHASE_CANCELED");
            });
    }

    void pay(const Json& productId, const Json& payload) {
        const std::string token = platform::uniqueId();
        const Json data = Json::Object{{"orderId", "practice." + platform::uniqueId()},
                                       {"productId", productId},
                                       {"developerPayload", payload},
                                       {"purchaseToken", token}};
        // The data goes in as printed text, and consume() later compares exactly this text. The
        // token and the payload stand both inside it and beside it.
        const Json purchase = Json::Object{{"purchaseData", data.print()},
                                           {"purchaseSignature", platform::uniqueId()},
                                           {"purchaseToken", token},
                                           {"developerPayload", payload},
                                           {"responseCode", 0}};
        Json::List purchases = pending();
        purchases.push_back(purchase);
        if (keepPending(purchases))
            notify("PURCHASE_COMPLETE", purchase);
        else
            notify("PURCHASE_ERROR", NOT_SAVED);
    }

    // Takes the list of purchaseData texts to remove. If two are given and one is pending, that
    // one is removed and saved, but 1 isn't 2, so the game hears that the item is not owned. An
    // empty list counts as success.
    void consume(const Arguments& given) {
        Json::List purchases = pending();
        const auto consumed = std::erase_if(purchases, [&](const Json& purchase) {
            return std::ranges::count(given[0].items(), purchase["purchaseData"]) > 0;
        });
        if (!keepPending(purchases))
            notify("CONSUMPTION_FAILURE", NOT_SAVED);
        else if (consumed == given[0].items().size())
            notify("CONSUMPTION_SUCCESS");
        else
            notify("CONSUMPTION_FAILURE", "The item is not owned");
    }

    Json product(const Json& id) {
        if (std::ranges::count(unknown_, id) > 0) return {};
        // Read at the first question and then kept, so later changes of the sales don't show until
        // a restart.
        if (!catalogue_.exists()) catalogue_ = Json::parse(phone().servers.file("sales"));
        for (const Json& sale : catalogue_["sales"].items())
            for (const Json& item : sale["items"].items())
                if (item["label"] == id) {
                    char price[32];
                    // Always two decimals: 4.5 becomes "$4.50".
                    std::snprintf(price, sizeof price, "$%.2f", item["price"].number());
                    return Json::Object{{"productId", id},
                                        {"price", static_cast<const char*>(price)},
                                        {"title", item["name"]},
                                        {"description", item["description"]}};
                }
        return {};
    }

    // Gives a copy. Changes to it count only once they go through keepPending().
    Json::List pending() const { return kept["pending"].items(); }
    /// Nothing changes if the disk refuses.
    bool keepPending(Json::List purchases) {
        // save() writes the whole of kept, so the new list must be in place first, and the old one
        // is held to be put back.
        const Json before = std::exchange(kept.member("pending"), std::move(purchases));
        if (save()) return true;
        kept.member("pending") = before;
        return false;
    }

    Json catalogue_;
    Json::List unknown_;
};

// Its initialization registers the store before the phone is built. The first name also names its
// orders and its file, billing.json.
const Installed billing = install<Billing>("billing", "com.varno.client.loot");

} // namespace

} // namespace practice::phone

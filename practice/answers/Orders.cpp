#include "practice/answers/Answers.h"

#include "platform/core/Secure.h"

#include <openssl/evp.h>

namespace practice {

namespace {

const Refusal FOREIGN{403, {{"error", "This purchase belongs to somebody else"}}};

// The same order counts once, however often it is sent. Where a store carries a nonce, it must be the open
// one.
Json credit(Call& call, const std::string& order, const std::string& product,
            std::optional<std::string> nonce = {}) {
    Account& player = call.player();
    if (player.orders.contains(order)) return Json::object();
    if (nonce && (nonce != player.nonce || nonce->empty())) throw FOREIGN;
    for (const auto& [id, other] : call.world.accounts)
        if (other.orders.contains(order)) throw FOREIGN;
    for (const Json& sale : call.home.rows("sales"))
        for (const Json& item : sale["items"])
            if (item["label"] == product) {
                call.world.give(player, offered(item["payload"]));
                player.spins += item["payload"].value("spins", 0);
                player.spent += item["price"].get<double>();
                player.orders.insert(order);
                if (nonce) player.nonce.clear();
                return Json::object();
            }
    throw Refusal{404, {{"error", "There is no such product"}}};
}

// Empty if it is no Base64.
std::string decoded(std::string text) {
    std::erase(text, '\n');
    std::vector<unsigned char> bytes(text.size() + 1);
    const int size = EVP_DecodeBlock(bytes.data(), reinterpret_cast<const unsigned char*>(text.data()),
                                     static_cast<int>(text.size()));
    return size < 0 ? "" : reinterpret_cast<const char*>(bytes.data());
}

} // namespace

// One nonce is open at a time: a purchase carries it.
Json nonce(Call& call) {
    Account& player = call.player();
    if (!player.nonce.empty()) throw Refusal{409, {{"nonce", player.nonce}}};
    player.nonce = platform::uniqueId();
    return {{"nonce", player.nonce}};
}

// No real store stands behind these orders, so any signature or receipt of the right shape is believed.

Json googleOrder(Call& call) {
    const Json purchase = Json::parse(call["inapp_purchase_data"]);
    if (call["inapp_data_signature"].empty()) throw FOREIGN;
    return credit(call, purchase.at("orderId"), purchase.at("productId"),
                  purchase.value("developerPayload", call.player().nonce));
}

Json appleOrder(Call& call) {
    const Json receipt = Json::parse(decoded(call["receipt"]));
    return credit(call, receipt.at("id"), receipt.at("productId"));
}

Json amazonOrder(Call& call) {
    const Json receipt = Json::parse(call["receipt"]);
    if (call["amazon_user_id"].empty()) throw FOREIGN;
    return credit(call, receipt.at("purchaseToken"), receipt.at("sku"), call["nonce"]);
}

// The payment names its product by the item's address.
Json canvasOrder(Call& call) {
    const std::string product = call["product"];
    if (call["status"] != "completed") throw Refusal{409, {{"error", "This payment isn't completed"}}};
    return credit(call, call.path["payment"], product.substr(product.rfind('/') + 1));
}

} // namespace practice

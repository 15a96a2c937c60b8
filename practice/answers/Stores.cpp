#include "practice/answers/Answers.h"

#include "platform/core/Secure.h"

#include <algorithm>

namespace practice {

namespace {

constexpr const char* suites[3] = {"coins", "cash", "spindlex"};

int suiteNumber(const std::string& name) { return int(std::ranges::find(suites, name) - std::begin(suites)); }

int cashPrice(const Json& bundle) { return bundle.value("cash_cost", 0); }

Json findBundle(Call& call, const std::string& id) {
    for (const Json& bundle : call.home.rows("goods_bundles"))
        if (bundle["id"] == id) return bundle;
    for (const Json& bundle : call.home.rows("end_round_offers_goods", "goods_bundles"))
        if (bundle["id"] == id) return bundle;
    throw Refusal{404, {{"error", "There is no such bundle"}}};
}

} // namespace

Loot offered(const Json& payload) {
    Loot loot{.coins = amount(payload, "coins"),
              .cash = amount(payload, "cash"),
              .keys = amount(payload, "keys"),
              .energy = amount(payload, "energy"),
              .randomPowerups = amount(payload, "random_powerups")};
    if (payload.contains("powerups")) payload["powerups"].get_to(loot.powerups);
    if (payload.contains("collection_items"))
        payload["collection_items"]["collection_items"].get_to(loot.items);
    return loot;
}

Loot buy(Call& call, const std::string& bundleId) {
    const Json bundle = findBundle(call, bundleId);
    const int cash = cashPrice(bundle), coins = cash ? 0 : bundle.value("coins_cost", 0);
    if (!call.world.pay(call.player(), {.coins = coins, .cash = cash})) throw Refusal{409};
    return call.world.give(call.player(), offered(bundle["payload"]));
}

Json buyBundle(Call& call) {
    // The price that the player saw was in that currency.
    const bool isCash = cashPrice(findBundle(call, call["goods_bundle_id"])) > 0;
    if (call["source"] != (isCash ? "cash" : "coins")) throw Refusal{400};
    const Loot loot = buy(call, call["goods_bundle_id"]);
    return {{"user_id", call.player().id},
            {"datetime", isoDate(call.world.date())},
            {"goods_bundle_id", call["goods_bundle_id"]},
            {"source", call["source"]},
            {"reified_payload", granted(loot)}};
}

Json collectionItems(Call& call) { return {{"collection_items", Json(call.player().items)}}; }

namespace {

Json completionsOf(const Account& player, const std::string& room) {
    const auto found = player.completions.find(room);
    Json counts;
    for (int i = 0; i < 3; ++i) counts[suites[i]] = found == player.completions.end() ? 0 : found->second[i];
    return counts;
}

} // namespace

Json collectionCompletions(Call& call) {
    Json list = Json::array();
    for (const auto& [id, room] : call.world.rooms)
        list.push_back({{"room_id", id}, {"completions", completionsOf(call.player(), id)}});
    return {{"collection_completions", list}};
}

// Trades one of each item of a suite for the suite's reward: a better one the first time.
Json claimSuite(Call& call) {
    Account& player = call.player();
    const std::string room = call["room_id"], suite = call["suite"];
    const int number = suiteNumber(suite);
    if (!call.world.rooms.contains(room) || number == 3) throw Refusal{404};
    std::map<std::string, int> used;
    for (const Json& item : call.home.rows("collection_items"))
        if (item["room_id"] == room && item["suite"] == suite) {
            const std::string id = item["id"];
            if (player.items[id] < 1) throw Refusal{409};
            used[id] = 1;
        }
    for (const auto& [id, count] : used) player.items[id] -= count;
    int& times = player.completions[room][number];
    call.world.give(player,
                    call.world.rewards[room + "_collection_completion_" + suite + (times++ ? "_2" : "_1")]);
    return {{"room_id", room}, {"completions", completionsOf(player, room)}, {"collection_items", used}};
}

Json visitLink(Call& call) {
    Account& player = call.player();
    const std::string id = call.path["link"];
    for (const Json& link : call.home.rows("reward_links"))
        if (link["id"] == id) {
            const bool fresh = player.links.insert(id).second, expired = link.value("expired", false);
            player.inbox.push_back({.id = platform::uniqueId(),
                                    .to = player.id,
                                    .type = fresh && !expired ? "rewardable_link" : "rewardable_link_failure",
                                    .status = "unread",
                                    .date = call.world.date(),
                                    .link = id,
                                    .error = expired ? "This link has expired"
                                             : fresh ? ""
                                                     : "Failed to create rewardable link visit"});
            return Json::object();
        }
    throw Refusal{404};
}

} // namespace practice

#include "tests/desktop/monkey/Weather.h"

#include "practice/BackEnds.h"
#include "practice/Routes.h"
#include "tests/desktop/monkey/Diary.h"

namespace monkey {

namespace {

const std::vector<std::string> FAILURES = {
    R"("status": 503)",
    R"("status": 500)",
    R"("status": 404)",
    R"("status": 409)",
    R"("status": 401)",
    R"("status": 503, "done": true)",
    R"("status": 504, "delay": 6)",
    R"("status": 500, "done": true, "delay": 3)",
    R"("unreadable": true)",
    R"("cut": true)",
    R"("delay": 1)",
    R"("delay": 4)",
    R"("delay": 12)",
    R"("delay": 70)",
};

/// What begins, and what ends it some seconds later.
const std::vector<std::pair<std::string, std::string>> SPELLS = {
    {R"({"cut_links": true})", "{}"},
    {R"({"maintenance": true})", R"({"maintenance": false})"},
    {R"({"link_faults": {"late": 0.5}})", R"({"link_faults": {}})"},
    {R"({"link_faults": {"repeated": 0.2, "garbage": 0.2}})", R"({"link_faults": {}})"},
    {R"({"link_faults": {"cut": 0.03}})", R"({"link_faults": {}})"},
    {R"({"call": {"refused": true, "delay": 3}})", R"({"call": {}})"},
    {R"({"call": {"delay": 8}})", R"({"call": {}})"},
    {R"({"unheard": "USER_LOGIN"})", R"({"unheard": ""})"},
    {R"({"unheard": "JOIN_ROOM"})", R"({"unheard": ""})"},
};

/// A store's sheet that is never answered is a player who still thinks about it, so none is silent.
const std::vector<std::string> PHONE_FAULTS = {
    R"("call": "requestPurchase", "delay": 6)",
    R"("call": "requestPurchase", "notice": "PURCHASE_ERROR")",
    R"("call": "requestPurchase", "throws": true)",
    R"("call": "requestConsumption", "silent": true)",
    R"("call": "requestConsumption", "notice": "CONSUMPTION_FAILURE")",
    R"("call": "requestConsumption", "delay": 25)",
    R"("call": "requestPendingTransactions", "silent": true)",
    R"("call": "requestProductsInfo", "delay": 25)",
    R"("call": "requestProductsInfo", "throws": true)",
    R"("call": "requestSupportStatus", "silent": true)",
    R"("call": "show", "delay": 5)",
    R"("call": "showOffers", "silent": true)",
    R"("call": "openPortal", "delay": 5)",
};

/// What the game asks of partners, and of the phone's reminders. It must get along when any of them throws.
const std::vector<std::string> DISPENSABLE_CALLS = {
    // The offer wall and the videos
    "connect", "enableLogging", "setUserID", "showOffers", "configure", "setCustomID", "isAvailable", "show",
    // Rewards
    "isSupportedPlatform", "startSession", "logAction", "openPortal", "getUser", "shouldShowBadge",
    // Rating
    "version", "create", "setAutoPrompt", "didRateCurrentVersion", "showPrompt",
    // Push messages and reminders
    "onActivate", "onDeactivate", "setPushEnabled", "setTags", "setAlias", "schedule", "cancel", "cancelAll",
    // Other games and the fan page
    "finalize", "getData", "showedAdData", "openFBpage"};
} // namespace

void Weather::storm(double seconds) {
    for (int atOnce = dice_.whole(0, 6); atOnce > 0; --atOnce) strike();
    strikes_ = every(1, [this, seconds] {
        if (dice_.between(0, seconds) < 1) strike();
    });
}

void Weather::calm() {
    if (strikes_) strikes_->end();
    world_.servers.backEnds->faults.clear();
    for (const auto& [begin, end] : SPELLS) world_.servers.backEnds->order(end);
    world_.phone.order(R"({"mended": true})");
}

void Weather::strike() {
    const auto fault = [this](const std::string& route, int times) {
        order(R"({"fault": {"route": ")" + route + R"(", "times": )" + std::to_string(times) + ", "
              + dice_.pick(FAILURES) + "}}");
    };
    for (auto& waiting = world_.servers.backEnds->faults; waiting.size() > 15;) waiting.pop_front();
    if (const int kind = dice_.whole(1, 11); kind <= 3) {
        // These wait for their requests, so they also hit those that are rare.
        for (int i = 0; i < 3; ++i) {
            const std::string route = anyRoute();
            fault(route, dice_.whole(1, 2));
        }
    } else if (kind <= 5) {
        fault("", dice_.whole(1, 8));
    } else if (kind <= 7) {
        const std::string verb = dice_.whole(0, 1) ? "GET" : "POST";
        fault(verb + " /main/users", dice_.whole(1, 3));
    } else if (kind <= 9) {
        const auto& [begin, end] = dice_.pick(SPELLS);
        order(begin);
        after(dice_.between(2, 15), [this, &end = end] { order(end); });
    } else if (kind == 10) {
        spoilCall(dice_.pick(PHONE_FAULTS));
    } else {
        // Many are made only once, so many must lie in wait.
        for (const std::string& call : DISPENSABLE_CALLS)
            if (dice_.whole(0, 2) == 0) spoilCall(R"("call": ")" + call + R"(", "throws": true)");
    }
}

void Weather::spoilCall(const std::string& fault) {
    note("phone", fault);
    world_.phone.order(R"({"fault": {)" + fault + "}}");
}

/// The last fixed part of a route's path.
std::string Weather::anyRoute() {
    std::string path = '/' + std::string(dice_.pick(practice::routes).path);
    while (path.ends_with(']') || path.ends_with('*')) path.erase(path.rfind('/'));
    return path.substr(path.rfind('/'));
}

void Weather::order(const std::string& orders) {
    note("servers", orders);
    world_.servers.backEnds->order(orders);
}

} // namespace monkey

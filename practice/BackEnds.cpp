/*
 * Answers the game's HTTP requests from a table of routes and lets tests bend those answers. A
 * request goes through answer(), which applies an ordered fault, then carryOut(), which saves the
 * world, then route(), which checks host and signature and calls the route's function. control()
 * changes the state that these steps and the routes read: faults, settings and what is drawn next.
 * Errors are thrown on the way and become statuses in route().
 */
#include "practice/BackEnds.h"

#include "practice/Practice.h"
#include "practice/Routes.h"
#include "practice/Save.h"
#include "practice/Signature.h"

#include "platform/core/Log.h"

#include <algorithm>
#include <ranges>

namespace practice {

namespace {

const platform::Logger logger("practice");

// Empty parts are dropped, so "/a//b/" gives "a" and "b". The views point into the path, which has
// to outlive them.
std::vector<std::string_view> partsOf(std::string_view path) {
    std::vector<std::string_view> parts;
    for (const auto part : std::views::split(path, '/'))
        if (!part.empty()) parts.emplace_back(part.begin(), part.end());
    return parts;
}

// The values of the places in a route's path, or nothing when the path is another one.
std::optional<Fields> match(const Route& route, const std::vector<std::string_view>& parts) {
    // A route's path needs at least one part, as back() is called on the result.
    const auto wanted = partsOf(route.path);
    const bool open = wanted.back() == "*";
    if (open ? parts.size() < wanted.size() : parts.size() != wanted.size()) return {};
    Fields values;
    for (std::size_t i = 0; i < wanted.size(); ++i)
        if (wanted[i] == "*")
            values.emplace_back("*", platform::percentDecoded({parts[i].begin(), parts.back().end()}));
        else if (wanted[i].starts_with('['))
            values.emplace_back(wanted[i].substr(1, wanted[i].size() - 2),
                                platform::percentDecoded(parts[i]));
        else if (wanted[i] != parts[i])
            return {};
    return values;
}

// The player whose session signed the request; null when nobody's did.
Account* signerOf(World& world, const Request& request) {
    const std::string key = signatureOf(request)["oauth_consumer_key"];
    // The id follows the last underscore. Without one, npos + 1 is 0 and the whole key is taken as
    // the id.
    Account* account = world.byId(key.substr(key.rfind('_') + 1));
    return account && isSigned(request, account->token) ? account : nullptr;
}

// A web page can make a browser come here under a name of its own, and then read the answers.
bool isMeantForAnother(const Request& request) {
    const auto header = request.headers.find("host");
    if (header == request.headers.end()) return false;
    // The port doesn't count: "localhost:8080" is compared as "localhost".
    const std::string host = header->second.substr(0, header->second.find(':'));
    return host != "127.0.0.1" && host != "localhost" && host != HOST;
}

// The search goes on behind the inserted text, so it ends even when `fresh` contains `old`. `old`
// must not be empty.
void replaceAll(std::string& text, std::string_view old, std::string_view fresh) {
    for (auto at = text.find(old); at != text.npos; at = text.find(old, at + fresh.size()))
        text.replace(at, old.size(), fresh);
}

} // namespace

BackEnds::BackEnds(World& world, const std::filesystem::path& content) : world(world), content(content) {
    for (const Json& row : readRows(world.data, "settings")) settings[row.at("id")] = row.at("value");
    closedSales.insert("store_discount");
    for (const Json& person : readRows(world.data, "people")) { // some of them play already
        const Json player = person.value("player", Json());
        // Accounts that the world already has keep their progress.
        if (player.is_null() || world.byId(player["id"])) continue;
        Account& account = world.accounts[player["id"]];
        Json record = world.newcomer(); // so that one can play as any of them
        record.update(player);
        account = record;
        account.facebookId = person["id"];
        // Level 23 gives 16 energy, 11500 coins, and 11 each of cash and keys. These replace what
        // the record said. The level must be in the table of levels, or at() throws.
        account.energy = account.maxEnergy = 12 + account.level / 5;
        account.coins = 500 * account.level;
        account.cash = account.keys = account.level / 2;
        account.experience = world.levels.at(account.level - 1).experience;
    }
    for (const auto& [id, account] : world.accounts)
        if (!account.facebookId.empty() && account.token != account.guestToken)
            socialTokens[account.token] = account.facebookId;
}

// Reads a file once and keeps its text with the server's address filled in. So url must be set
// before the first call for a name; a later change doesn't reach texts that are already here.
const std::string& BackEnds::file(const std::string& name) {
    std::string& text = files_[name];
    if (text.empty()) {
        text = readJson(world.data / (name + ".json")).dump();
        replaceAll(text, "[media]", url + "/media");
    }
    return text;
}

Reply BackEnds::answer(const Request& request) {
    Reply reply;
    const std::string name = request.verb + " " + request.path;
    // The space lets a route that ends in one match only the end of the path. `after` counts down
    // only for requests that match: with 2, two pass and the third is hit. A fault that still
    // waits lets the search go on to the next.
    const auto fault = std::ranges::find_if(faults, [&, text = name + ' '](Fault& f) {
        return text.find(f.route) != text.npos && f.after-- <= 0;
    });
    if (fault == faults.end() || request.path == "/control") {
        reply = carryOut(request);
    } else {
        // A fault without a status does the work and only spoils or delays the reply. With a
        // status the work is skipped, unless `done` asks for it: the game then sees an error
        // though its request counted.
        if (!fault->status || fault->done) reply = carryOut(request);
        if (fault->status) reply = {fault->status, "{}"};
        if (fault->unreadable) reply.body = "<html>{";
        if (!fault->body.empty()) reply.body = fault->body;
        reply.delay = fault->delay;
        reply.cut = fault->cut;
        if (--fault->times <= 0) faults.erase(fault);
    }
    journal.push_back(name + " " + std::to_string(reply.status));
    if (journal.size() > 500) journal.pop_front();
    logger.debug("{0}", journal.back());
    return reply;
}

Reply BackEnds::carryOut(const Request& request) {
    const Reply reply = route(request);
    // A failed save must also forget the remembered answer. Otherwise the same request, sent
    // again, would be told of a success that was never saved.
    if (world.commit()) return reply;
    const std::string signature = signatureOf(request)["oauth_signature"];
    std::erase_if(answered_, [&](const auto& entry) { return entry.first == signature; });
    return {500, R"({"error": "The accounts can't be saved"})"};
}

// Takes the first route in the table that fits verb and path, so the order of the table matters
// where two would fit. Refusals and other exceptions end here as replies.
Reply BackEnds::route(const Request& request) try {
    if (isMeantForAnother(request)) return {403, R"({"error": "That is another host"})"};
    if (request.path == "/control" && takesOrders) {
        if (request.isPost) control(Json::parse(request.body));
        return {200, print({{"journal", journal}})};
    }
    const auto parts = partsOf(request.path);
    for (const Route& route : routes) {
        if (request.verb != route.verb) continue;
        const auto path = match(route, parts);
        if (!path) continue;
        Call call{*this, world, request, *path};
        if (route.access == Signed) {
            call.signer = signerOf(world, request);
            if (!call.signer) return {401, R"({"error": "The signature is wrong"})"};
            // A signature is good for its own player only: a path with a [user] must name the
            // signer.
            if (const std::string user = call.path["user"]; !user.empty() && user != call.signer->id)
                return {403, R"({"error": "That is another player"})"};
        }
        // Requests without a signer aren't remembered and are carried out each time.
        if (!call.signer) return route.answer(call);
        // Who never got the answer sends the same request again, signature and all. It counts once.
        const std::string signature = signatureOf(request)["oauth_signature"];
        const auto known =
            std::ranges::find(answered_, signature, [](const auto& entry) { return entry.first; });
        if (known != answered_.end()) return known->second;
        // The answer is worked out before the entry is made. If the route throws, nothing is
        // remembered and a repeat is tried afresh.
        answered_.emplace_back(signature, route.answer(call));
        if (answered_.size() > 50) answered_.pop_front();
        return answered_.back().second;
    }
    return {404, R"({"error": "There is nothing here"})"};
} catch (const Refusal& refusal) {
    return {refusal.status, print(refusal.body)};
} catch (const Json::exception& problem) {
    return {400, print({{"error", problem.what()}})};
} catch (const std::exception& problem) {
    logger.error("{0} {1}: {2}", request.verb, request.path, problem.what());
    return {500, "{}"};
}

// An unknown id throws. The featured room moves on by one room a day from the one in the settings
// and wraps around: with three rooms, four days after the second was set, 4 % 3 is one step, which
// gives the third.
std::string BackEnds::setting(const std::string& id) {
    const std::string& value = settings.at(id);
    auto room = world.rooms.find(value);
    if (id != "featured_room_id" || room == world.rooms.end()) return value;
    const auto days = static_cast<std::size_t>((world.date() - featuredSince) / (24 * 60 * 60));
    for (auto steps = days % world.rooms.size(); steps > 0; --steps)
        if (++room == world.rooms.end()) room = world.rooms.begin();
    return room->first;
}

// What an order leaves out stays as it is. Lists are replaced and not added to, so an empty
// "closed_sales" opens them all.
void BackEnds::control(const Json& orders) {
    if (orders.contains("fault")) {
        const Json& fault = orders["fault"];
        faults.push_back({fault.at("route"), fault.value("times", 1), fault.value("status", 0),
                          fault.value("done", false), fault.value("delay", 0.0),
                          fault.value("unreadable", false), fault.value("body", ""),
                          fault.value("cut", false), fault.value("after", 0)});
    }
    maintenance = orders.value("maintenance", maintenance);
    givesDailyChip = orders.value("daily_chip", givesDailyChip);
    version = orders.value("version", version);
    if (orders.contains("settings"))
        for (const auto& [id, value] : orders["settings"].items()) {
            settings[id] = value;
            // Days are counted from now on, so the ordered room is today's.
            if (id == "featured_room_id") featuredSince = world.date();
        }
    if (orders.contains("closed_sales")) orders["closed_sales"].get_to(closedSales);
    if (orders.contains("spins")) orders["spins"].get_to(nextSpins);
    if (orders.contains("slots")) orders["slots"].get_to(nextSlots);
    if (orders.contains("locks")) orders["locks"].get_to(nextLocks);
    if (orders.contains("balls")) orders["balls"].get_to(world.nextBalls);
    world.roundSpeed = orders.value("speed", world.roundSpeed);
    world.fullMeters = orders.value("full_meters", world.fullMeters);
    if (orders.contains("link_faults")) {
        const Json& chances = orders["link_faults"];
        // All four are set together; a chance that isn't given goes back to 0.
        world.linkFaults = {chances.value("repeated", 0.0), chances.value("late", 0.0),
                            chances.value("garbage", 0.0), chances.value("cut", 0.0)};
    }
    if (orders.value("cut_links", false) && world.cutLinks) world.cutLinks();
    world.unheard = orders.value("unheard", world.unheard);
    world.luckyBalls = orders.value("lucky", world.luckyBalls);
    if (orders.contains("call"))
        world.nextCall = {orders["call"].value("refused", false), orders["call"].value("delay", 0.0)};
    // Comes last: when the player is unknown, the orders above are already in force.
    if (orders.contains("player")) {
        const Json& changes = orders["player"];
        const std::string id = changes.value("id", lastPlayer_);
        // Nobody has logged in yet, so the changes wait for welcome().
        if (id.empty()) return forFirstPlayer_.push_back(changes);
        if (!world.byId(id)) throw Refusal{404, {{"error", "There is no such player"}}};
        change(*world.byId(id), changes);
    }
}

void BackEnds::order(const std::string& orders) try {
    control(Json::parse(orders));
} catch (const Refusal& refusal) {
    throw std::runtime_error("The servers refuse the orders: " + print(refusal.body));
} catch (const Json::exception& problem) {
    throw std::runtime_error(std::string("The servers can't read the orders: ") + problem.what());
}

void BackEnds::welcome(Account& account) {
    lastPlayer_ = account.id;
    // The exchange empties the list, so only the first player to log in gets the waiting changes.
    for (const Json& changes : std::exchange(forFirstPlayer_, {})) change(account, changes);
}

void BackEnds::change(Account& account, const Json& changes) {
    // The account goes through JSON, so that a patch can name a few fields and leave the others.
    // In nested objects too, only the named keys change.
    Json changed = account;
    changed.merge_patch(changes);
    changed.get_to(account);
    // The level is an index below, so it is clamped first: 99 becomes 60 if there are 60 levels.
    // Experience follows a new level unless it is ordered as well.
    account.level = std::clamp(account.level, 1, int(world.levels.size()));
    if (changes.contains("level") && !changes.contains("experience"))
        account.experience = world.levels[account.level - 1].experience;
}

} // namespace practice

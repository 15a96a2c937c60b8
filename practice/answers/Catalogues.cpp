/*
 * Answers with what is the same for everybody: data files, settings, rows of lists, the state of
 * the rooms and the sales. Apart from a few fixed replies, the handlers read call.home or
 * call.world, shape what they find into Json and keep nothing between requests. Looking up a
 * single setting, row or room refuses an unknown id with 404.
 */
#include "practice/answers/Answers.h"

#include <algorithm>

namespace practice {

// The data file named like the end of the path: main/levels is levels.json.
Reply catalogue(Call& call) {
    // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole path becomes the
    // name.
    return {200, call.home.file(call.request.path.substr(call.request.path.rfind('/') + 1))};
}

Json now(Call& call) { return {{"utc_now", isoDate(call.world.date())}}; }

Json allSettings(Call& call) {
    Json list = Json::array();
    for (const auto& [id, value] : call.home.settings)
        list.push_back({{"id", id}, {"value", call.home.setting(id)}});
    return {{"settings", list}};
}

Json setting(Call& call) {
    const auto found = call.home.settings.find(call.path["id"]);
    if (found == call.home.settings.end()) throw Refusal{404};
    return {{"id", found->first}, {"value", call.home.setting(found->first)}};
}

namespace {

// The first row with the id from the path wins and is returned as a copy.
Json rowWithId(Call& call, const char* list) {
    for (const Json& row : call.home.rows(list))
        if (row["id"] == call.path["id"]) return row;
    throw Refusal{404};
}

} // namespace

Json bot(Call& call) { return rowWithId(call, "bots"); }
Json boardEvent(Call& call) { return rowWithId(call, "zorvik_board_special_events"); }

Json version(Call& call) {
    const bool current = call.home.version == "OK";
    return {{"status", call.home.version}, {"message", current ? "" : "A new version is waiting for you!"}};
}

Json maintenance(Call& call) {
    return {{"state", call.home.maintenance ? "MAINTENANCE_ACTIVE" : "MAINTENANCE_INACTIVE"}};
}

Json appInfo(Call&) { return {{"version", "1.0.0"}}; }

Json gameConfig(Call& call) {
    const std::string port = std::to_string(call.world.gamePort);
    const Json link = {{"name", "SERVER_SOCKET"},
                       {"address", call.world.gameAddress},
                       {"url", call.world.gameAddress + ":" + port},
                       {"port", call.world.gamePort}};
    return {{"serverInfos", Json::array({link})}};
}

Json roomInfo(Call& call) {
    const auto room = call.world.rooms.find(call.path["room"]);
    if (room == call.world.rooms.end()) throw Refusal{404};
    return {
        {"roomTypeId", room->first}, {"players", room->second.players}, {"rooms", room->second.instances}};
}

Json gameInfo(Call& call) {
    int players = 0, instances = 0;
    // Two types of room, one with 3 players in 1 instance and one with 5 in 2, give 8 players and
    // 3 rooms.
    for (const auto& [id, room] : call.world.rooms) players += room.players, instances += room.instances;
    return {{"version", "1.0.0"},
            {"nb_lobby_player", 0},
            {"nb_player", players},
            {"nb_room", instances},
            {"average_time_game", 120}};
}

// The sales of the scopes asked for, or of all. What an item gives travels as a text.
Json sales(Call& call) {
    std::set<std::string> scopes;
    for (const auto& [name, value] : call.request.fields)
        if (name == "scope") scopes.insert(value);
    Json list = Json::array();
    // Works on a copy, because the payload turns into text below, while crediting an order reads
    // it from the same rows as an object.
    for (Json sale : call.home.rows("sales")) {
        const std::string scope = sale["scope"];
        // A closed scope stays hidden even when it is asked for; a request without a scope filters
        // nothing else.
        if (call.home.closedSales.contains(scope) || (!scopes.empty() && !scopes.contains(scope))) continue;
        for (Json& item : sale["items"]) {
            item["payload"] = item["payload"].dump();
            item["links"] = {{"self", "/items/" + item["label"].get<std::string>()}};
        }
        for (Json& medium : sale["media"]) {
            const std::string address = medium["content"];
            // No digest is computed: the file name, such as b.png from a/b.png, serves as the
            // hash.
            medium["hash"] = address.substr(address.rfind('/') + 1);
            medium["mime_type"] = "image/png";
        }
        list.push_back(std::move(sale));
    }
    return {{"sales", list}};
}

} // namespace practice

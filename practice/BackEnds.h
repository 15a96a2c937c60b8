#pragma once

#include "practice/Json.h"
#include "practice/World.h"
#include "practice/http/Server.h"

#include "platform/files/Folders.h"

#include <deque>
#include <set>

namespace practice {

// What a test or the control route ordered for the next requests whose verb and path hold the given text.
struct Fault {
    std::string route; // for instance "/summary" or "POST /main/users"; a space at its end is the path's end
    int times = 1;
    int status = 0;          // answers with this error
    bool done = false;       // but does all the same what was asked
    double delay = 0;        // answers after so many seconds
    bool unreadable = false; // answers with something that is no JSON
    std::string body;        // answers with this text
    bool cut = false;        // closes the connection
    int after = 0;           // lets so many pass first
};

// Everything that the game reaches over HTTP: the three services, the content server and the social network.
// ONE table (Routes.cpp) says which address is answered by what.
class BackEnds {
public:
    // Content is the folder with the files that the game can download; it may be missing.
    BackEnds(World& world, const std::filesystem::path& content);

    Reply answer(const Request& request);

    // What tests, scripts and POST /control order; every key is optional.
    //   "fault": {"route": "/summary", "times": 2, "status": 503}; also what else a Fault has
    //   "player": {"coins": 7, "meters": {"zorvik": 8}}; with an "id", or who logged in last or will first
    //   "spins": [40, 25], "slots": [5], "locks": [0], "balls": [7, 22]; what is drawn next
    //   "speed": 10, "full_meters": true, "cut_links": true, "link_faults": {"late": 0.1}
    //   "call": {"refused": true, "delay": 5}; what happens to the next bingo call
    //   "unheard": "JOIN_ROOM"; the game server ignores this message from now on
    //   "lucky": true; the balls are drawn from the player's cards, the quickest way to a bingo first
    //   "maintenance": true, "version": "REQUIRED_UPGRADE", "settings": {"happy_hour": "true"}
    //   "closed_sales": ["store_discount"], "daily_chip": false
    void control(const Json& orders);
    void order(const std::string& orders); // the same as a text; throws std::runtime_error if it is wrong

    std::string url; // of this server, without a slash at the end

    bool takesOrders = false; // over HTTP
    std::deque<Fault> faults;
    bool maintenance = false;
    bool givesDailyChip = true;
    std::string version = "OK";                  // or "REQUIRED_UPGRADE", "SUGGESTED_UPGRADE"
    std::set<std::string> closedSales;           // scopes that the sales leave out
    std::map<std::string, std::string> settings; // by id
    double featuredSince = 0; // when the settings' room was the featured one; each day brings the next room
    std::deque<int> nextSpins, nextSlots, nextLocks; // wheel values, board slots, places in a room's locks
    std::deque<std::string> journal;                 // the latest requests: verb, path and status
    std::deque<std::string> tracked;                 // the latest events of analytics, as JSON

    // For the answers.
    std::string setting(const std::string& id);
    const std::string& file(const std::string& name); // a data file as the game gets it
    Json rows(const std::string& name) { return rows(name, name); }
    Json rows(const std::string& name, const std::string& key) { return Json::parse(file(name)).at(key); }
    World& world;
    const platform::Folder content;
    void welcome(Account& account); // who has logged in

    // The social network: an access token for one of the people in people.json.
    std::string socialToken(const std::string& facebookId);
    std::map<std::string, std::string> socialTokens, socialCodes; // whose they are

private:
    Reply carryOut(const Request& request); // all of it, to the disk, or nothing
    Reply route(const Request& request);
    void change(Account& account, const Json& changes);
    std::string lastPlayer_;           // who logged in last
    std::vector<Json> forFirstPlayer_; // orders that wait for a log-in
    std::map<std::string, std::string> files_;
    std::deque<std::pair<std::string, Reply>> answered_; // the players' latest requests, by signature
};

// A request on its way to its answer, with the player who signed it.
struct Call {
    BackEnds& home;
    World& world;
    const Request& request;
    Fields path; // what stands in the places of the path
    Account* signer = nullptr;

    Account& player() const { return *signer; }
    std::string operator[](std::string_view name) const { return request.fields[name]; }
};

// How partners know a player.
inline std::string partnerIdOf(const Account& account) { return "partner-" + account.id; }

// Ends a request with an error status.
struct Refusal {
    int status;
    Json body = Json::object();
};

} // namespace practice

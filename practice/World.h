#pragma once

#include <array>
#include <bitset>
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <random>
#include <set>
#include <string>
#include <utility>
#include <vector>

namespace practice {

// What a reward, a bundle or a round gives. The random parts become kinds when they are given.
struct Loot {
    int experience = 0, coins = 0, cash = 0, keys = 0, energy = 0, maxEnergy = 0, chests = 0;
    int randomPowerups = 0, randomItems = 0;
    std::map<std::string, int> powerups = {}, items = {};

    Loot& operator+=(const Loot& more);
};

struct Price {
    int energy = 0, coins = 0, cash = 0, keys = 0;
};

struct Room {
    struct Square {
        std::string type, rewardId;
        int perCard = 0; // as far as there is room; without a number, every third card has one
    };
    std::string id, name;
    bool enabled = true;
    int unlockLevel = 1;
    std::vector<std::string> patternIds;
    std::vector<int> cardCosts; // tickets for one card, two cards, ...
    std::vector<Square> squares;
    std::vector<std::string> bingoRewardIds; // first place, second place, ...
    std::string daubRewardId;
    std::vector<std::string> chestRewardIds, itemIds;
    std::map<std::string, std::string> wheelRewardIds; // by score: "under", "65" to "100", "over"
    double bingosPerCard = 0.25;
    double startInterval = 20, ballInterval = 3; // seconds
    int joinBallLimit = 6, minPlayers = 1, maxPlayers = 1;
    int powerupChargeDaubs = 0, powerupSwitchBalls = 0;
    int chestCoinsCost = 0;
    int players = 0, instances = 0; // who is there now: kept by the game server
};

// The cells that a winning shape covers; cell = column * 5 + row.
using Shape = std::bitset<25>;

struct Powerup {
    std::string id;
    int coinsCost = 0, cashCost = 0;
    bool enabled = true;
};

struct Level {
    int experience = 0;
    std::string rewardId;
};

constexpr int fullMeter = 8; // letters of a room's wheel meter

// What a player did in one round, as the game server counted it.
struct Round {
    std::string roomId;
    int cards = 0;
    std::vector<int> places; // one entry a bingo: 1 for the round's first
    Loot loot;               // all that daubs, squares and places earned

    // Filled in by World::finish.
    std::string id, userId, date;
    int oldLevel = 0, newLevel = 0, openedChests = 0;
};

// A gift or a reward link, in the sender's list and in the receiver's.
struct Message {
    std::string id, from, to, type, status, rewardId;
    double date = 0;
    std::string link, error; // a reward link's id, and why it gives nothing
};

struct Account {
    std::string id, token;  // the token of the session that runs now
    std::string guestToken; // what the account was registered with
    std::string facebookId; // none for a guest
    int experience = 0, level = 1, coins = 0, cash = 0, keys = 0, energy = 0, maxEnergy = 0;
    int stake = 0;          // tickets paid for cards that are still to be settled
    double refillSince = 0; // when the running ticket refill began
    std::map<std::string, int> powerups, items;
    std::map<std::string, int> meters; // lit letters of each room's wheel meter
    int games = 0, cards = 0, bingos = 0, chests = 0;
    std::array<int, 4> places = {}; // bingos by place

    int spins = 0; // chips for the daily board
    double lastChip = 0, lastConnection = 0;
    int connections = 0; // today's
    bool tutorialCompleted = false;
    std::map<std::string, std::array<int, 3>> completions; // claimed coins, cash and wheel suites by room
    std::map<std::string, std::vector<int>> turns; // of the wheel, by room: both spins of one that is open
    std::vector<Message> inbox, outbox;
    double spent = 0; // dollars
    std::string nonce;
    std::set<std::string> orders, links; // purchases credited, reward links used

    void refundStake() { energy += std::exchange(stake, 0); }
};

// What goes wrong on a player's link to the game server: the chance of each, for every message sent.
struct LinkFaults {
    double repeated = 0, late = 0, garbage = 0, cut = 0;
};

// The truth that the back ends and the game server share: the catalogues of practice/data, the accounts with
// their balances, the results of rounds, the clock and the dice.
class World {
public:
    explicit World(std::filesystem::path data = "practice/data", unsigned seed = std::random_device{}());

    const std::filesystem::path data;
    std::function<double()> now; // the game's clock, in seconds; to use another one, set it first of all
    std::function<double()> wallClock; // one that also runs while the game stands still, if there is such
    double date();                     // seconds since 1970, carried on by that one
    void setDate(double seconds);      // instead of the machine's
    std::mt19937 random;
    int roll(int sides); // 0 to sides - 1

    std::map<std::string, Room> rooms;
    std::map<std::string, std::vector<Shape>> patterns; // every place where a movable shape fits is one shape
    std::map<std::string, Powerup> powerups;
    std::map<std::string, Loot> rewards;
    std::vector<Level> levels; // level 1 comes first
    std::vector<std::string> bots;
    double refillPeriod = 1800; // seconds until the tickets are full again

    std::map<std::string, Account> accounts;              // by user id
    Account& join(const std::string& token = {});         // a new player with a newcomer's balances
    const Account& newcomer() const { return newcomer_; } // what every account begins with
    Account* byId(const std::string& id);                 // null when there is none
    Account* byToken(const std::string& token);           // null when nobody has it
    bool pay(Account& account, const Price& price);       // all or nothing
    void refill(Account& account);                 // when its time has come: tickets, and half-full meters go
    Loot give(Account& account, const Loot& loot); // tells what the random parts became

    // Ends a player's round: gives what it earned and answers with the address where the result is served.
    std::string finish(Account& account, Round round);
    std::map<std::string, Round> results;

    // Puts the accounts on the disk, if they are kept there. The servers call it before they confirm
    // anything. If the disk refuses, it is false, and accounts and results are as at the commit before.
    std::function<bool()> commit = [] { return true; };

    // Where the two servers are found; each fills in its own.
    std::string resultUrl;
    std::string gameAddress = "127.0.0.1";
    int gamePort = 0;

    // What a test or the control route ordered.
    std::deque<int> nextBalls;
    double roundSpeed = 1;   // 10 plays rounds ten times as fast
    bool fullMeters = false; // every power-up meter is full at once
    std::string unheard;     // a message that the game server ignores
    bool luckyBalls = false; // the balls come from a person's cards
    struct {
        bool refused = false;
        double delay = 0; // seconds
    } nextCall;           // what happens to the next bingo call
    LinkFaults linkFaults;
    std::function<void()> cutLinks; // set by the game server: drops every connection

private:
    std::optional<double> epoch_;
    Account newcomer_;
};

std::string isoDate(double secondsSince1970);

} // namespace practice

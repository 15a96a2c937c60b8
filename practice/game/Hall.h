#pragma once

#include "practice/game/Rule.h"

#include <nlohmann/json_fwd.hpp>

#include <span>

namespace practice {

// What a player holds in one round.
struct Hand {
    std::vector<Card> cards;
    int tickets = 0;         // what the cards cost
    std::vector<int> places; // of the bingos so far
    Loot loot;
    std::string powerup; // the kind that the meter offers
    int meter = 0;       // daubs since the last use
    bool doubleXp = false, doubleCoins = false;
};

// Somebody in a hall: a person, or a bot when there is nobody to tell anything.
struct Player {
    using Tell = std::function<void(const char* message, const nlohmann::json& data)>;

    std::string id, facebookId;
    Tell tell;
    Hand hand, next; // for the round that runs or comes, and for the one after a closed round
};

// One room that is being played: its players and its rounds, one after another. Nothing here waits; poll()
// does what has become due on the world's clock.
class Hall {
public:
    Hall(World& world, Room& room, int number); // opens with room.players bots
    Hall(const Hall&) = delete;

    const int number; // tells this hall from others on the wire
    bool poll();
    bool deserted() const; // nobody but bots for a minute

    void join(const Account& account, Player::Tell tell);
    void leave(const std::string& playerId);
    // Does what a player asks for; false when it doesn't know the message. A missing value throws a JSON
    // error.
    bool hear(const std::string& playerId, const std::string& message, const nlohmann::json& data);

private:
    enum class Phase { Wait, Play, Lock, Over };

    void wait();
    void start();
    void draw();
    int luckyBall() const; // what a person needs most, or 0
    void end();
    std::string settle(Player& player); // ends the player's round; answers where the result is served

    void buy(Player& player, const nlohmann::json& data);
    void daub(Player& player, const nlohmann::json& data);
    void call(Player& player, const nlohmann::json& data);
    void usePowerup(Player& player, const nlohmann::json& data);
    void chat(Player& player, const nlohmann::json& data);
    void reportAbuse(Player& player, const nlohmann::json& data);

    bool running() const { return phase_ == Phase::Play || phase_ == Phase::Lock; }
    void deal(Hand& hand, int cards);
    void mark(Hand& hand, Card& card, int cell);
    void earn(Hand& hand, const std::string& rewardId);
    void check(Player& player, int card); // judges a call, once a card
    void rank(Player& player);
    int charge(const Hand& hand) const;   // what the meter shows
    bool charged(const Hand& hand) const; // full, and what it offers still helps
    bool keepsOffer(const Player& player) const;
    std::string offer(const Hand& hand); // another kind than the last one
    nlohmann::json apply(Hand& hand, const std::string& powerup);

    void enterBot();
    void sellToBot(const std::string& id);
    void playBot(Player& bot, int ball);
    void say(std::span<const char* const> lines, int oneIn); // a bot does, now and then
    std::vector<std::string> bots() const;

    void later(double seconds, std::function<void()> action);
    void tellAll(const char* message, const nlohmann::json& data);
    nlohmann::json counts() const;
    int bingosLeft() const;
    bool decided() const { return phase_ == Phase::Lock && bingosLeft() == 0; } // no other ball comes

    World& world_;
    Room& room_;
    const Rule rule_;
    std::map<std::string, Player> players_;
    std::multimap<double, std::function<void()>> agenda_;
    Phase phase_ = Phase::Over;
    double startsAt_ = 0, lastSeen_ = 0; // the next round; a person
    std::vector<int> deck_, balls_;      // still to come, the next one last; drawn so far
    std::vector<std::string> ranks_;     // who called a bingo, in order
};

} // namespace practice

#pragma once

#include "practice/Json.h"
#include "practice/World.h"

namespace practice {

// Accounts as JSON, by the names of their members: in the save file and for the control route.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Message, id, from, to, type, status, rewardId, date, link,
                                                error)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Account, id, token, guestToken, facebookId, experience, level,
                                                coins, cash, keys, energy, maxEnergy, stake, refillSince,
                                                powerups, items, meters, games, cards, bingos, chests, places,
                                                spins, lastChip, lastConnection, connections,
                                                tutorialCompleted, completions, turns, inbox, outbox, spent,
                                                nonce, orders, links)

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Loot, experience, coins, cash, keys, energy, maxEnergy,
                                                chests, powerups, items)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Round, roomId, cards, places, loot, id, userId, date,
                                                oldLevel, newLevel, openedChests)

// The only home of the players' progress: accounts.json in a folder that one program at a time may have. It
// holds the accounts, each with its rounds whose locks are still shut.
class SaveFile {
public:
    // Reads it into the world. One that can't be read is put aside.
    SaveFile(World& world, const std::filesystem::path& folder);

    void begin(); // the world is as every start makes it of this file, so that needs no writing
    // Writes what has changed, so that it outlives a power cut. If that fails, the changes are undone.
    bool write();

private:
    void read();
    std::string text() const;
    void keep(std::string text);

    World& world_;
    const std::filesystem::path file_;
    const std::shared_ptr<FILE> lock_;
    std::string written_;
    std::map<std::string, Account> accounts_; // the world at that time
    std::map<std::string, Round> results_;
};

} // namespace practice

#pragma once

#include "practice/Json.h"
#include "practice/World.h"

namespace practice {

// Accounts as JSON, by the names of their members: in the save file and for the control route.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Message, id, from, to, type, status, rewardId, date, link,
                                                error)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Account, id, token, guestToken, facebookId, experience, level,
                                                coins, cash, keys, energy, maxEnergy, refillSince, powerups,
                                                items, meters, games, cards, bingos, chests, places, spins,
                                                lastChip, lastConnection, connections, tutorialCompleted,
                                                completions, wheelRoom, wheelSpins, inbox, outbox, spent,
                                                nonce, orders, links)

} // namespace practice

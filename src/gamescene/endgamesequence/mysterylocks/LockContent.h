#pragma once

#include "platform/core/Log.h"
#include "src/shared/app/Collections.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/service/rest/sd/PrizeRecords.h"

namespace bingo {

/// What one mystery lock shows when it opens.
struct LockVO {
    int coins = 0, energy = 0, keys = 0;
    PayloadPowerupSD powerups;
    CollectionItemPtr collectionItemVO;
    /// Else the lock wasn't paid for, and its content is made up.
    bool isRewarded = false;

    std::string toString() const;
};

/// What it takes to open all locks: keys as far as they go, and coins for the rest.
struct LockCosts {
    enum State { OPEN_WITH_KEYS_ONLY, OPEN_WITH_COINS_AND_KEYS, OPEN_WITH_COINS_ONLY };
    static constexpr const char* STATES[] = {"OPEN_WITH_KEYS_ONLY", "OPEN_WITH_COINS_AND_KEYS",
                                             "OPEN_WITH_COINS_ONLY"};
    State state = OPEN_WITH_KEYS_ONLY;
    int keyCost = 0;
    std::int64_t coinCost = 0;

    static LockCosts of(int locks, int keys, std::int64_t coinsPerLock);
};

/// Makes up what the locks that stay shut could have held. Nothing of it is ever given.
struct LockContentRandomizer {
    /// Items of the selected room that the player lacks most, then power-ups, then coins or tickets.
    std::vector<ChestContentSD> getRandomLocks(int count) const;

    CollectionModel& collections;
    const RoomModel& rooms;
    const PowerupModel& powerups;
    const platform::Logger& logger;
};

} // namespace bingo

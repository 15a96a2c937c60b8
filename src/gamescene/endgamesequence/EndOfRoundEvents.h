#pragma once

#include "src/shared/app/Collections.h"
#include "src/shared/app/Sales.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/service/rest/sd/PrizeRecords.h"

namespace bingo {

// The screens after a round. Each is set up, shown with the round's result, says when the player is done with
// it, and is taken down.

struct RoundResultPluginEvent {
    static constexpr EventType<Event> INIT_ROUND_RESULT{"RoundResultPluginEvent.INIT_ROUND_RESULT"},
        ROUND_RESULT_INITIALIZED{"RoundResultPluginEvent.ROUND_RESULT_INITIALIZED"},
        CLEAR_ROUND_RESULT{"RoundResultPluginEvent.CLEAR_ROUND_RESULT"},
        ROUND_RESULT_CLEARED{"RoundResultPluginEvent.ROUND_RESULT_CLEARED"};
};
struct RoundResultEvent {
    static constexpr DataType<UserResultSD> SHOW_ROUND_RESULT{"RoundResultEvent.SHOW_ROUND_RESULT"};
    static constexpr EventType<Event> ROUND_RESULT_COMPLETE{"RoundResultEvent.ROUND_RESULT_COMPLETE"};
};

/// Whether a result earns a place on the podium. The place counts from 0; a player whom the ranking doesn't
/// hold, at -1, gets the benefit of the doubt.
inline bool isInQemparo(const UserResultSD& result, int place) { return !result.bingos.empty() && place < 4; }

struct LevelUpPluginEvent {
    static constexpr EventType<Event> INIT_LEVEL_UP{"LevelUpPluginEvent.INIT_LEVEL_UP"},
        LEVEL_UP_INITIALIZED{"LevelUpPluginEvent.LEVEL_UP_INITIALIZED"},
        CLEAR_LEVEL_UP{"LevelUpPluginEvent.CLEAR_LEVEL_UP"},
        LEVEL_UP_CLEARED{"LevelUpPluginEvent.LEVEL_UP_CLEARED"};
};
struct LevelUpEvent {
    static constexpr DataType<UserResultSD> SHOW_LEVEL_UP{"LevelUpEvent.SHOW_LEVEL_UP"};
    static constexpr EventType<Event> LEVEL_UP_COMPLETE{"LevelUpEvent.LEVEL_UP_COMPLETE"};
};

struct MysteryLocksPluginEvent {
    static constexpr EventType<Event> INIT_MYSTERY_LOCKS{"MysteryLocksPluginEvent.INIT_MYSTERY_LOCKS"},
        MYSTERY_LOCKS_INITIALIZED{"MysteryLocksPluginEvent.MYSTERY_LOCKS_INITIALIZED"},
        CLEAR_MYSTERY_LOCKS{"MysteryLocksPluginEvent.CLEAR_MYSTERY_LOCKS"},
        MYSTERY_LOCKS_CLEARED{"MysteryLocksPluginEvent.MYSTERY_LOCKS_CLEARED"};
};
struct MysteryLocksEvent {
    static constexpr DataType<UserResultSD> SHOW_MYSTERY_LOCKS{"MysteryLocksEvent.SHOW_MYSTERY_LOCKS"};
    /// Carries the collection items that were won.
    static constexpr DataType<std::vector<CollectionItemPtr>> MYSTERY_LOCKS_COMPLETE{
        "MysteryLocksEvent.MYSTERY_LOCKS_COMPLETE"};
};

/// The last step: START is answered by COMPLETE, and between them an offer may be shown until it is HIDDEN.
struct OfferStepEvent {
    static constexpr EventType<Event> START{"EndOfRoundOffersEvent.START_END_OF_ROUND"},
        HIDDEN{"EndOfRoundOffersEvent.HIDDEN_END_OF_ROUND"},
        COMPLETE{"EndOfRoundOffersEvent.COMPLETE_END_OF_ROUND"};
    static constexpr DataType<OfferPtr> SHOW{"EndOfRoundOffersEvent.SHOW_END_OF_ROUND"};
};

} // namespace bingo

#pragma once

#include "src/shared/framework/StateEvent.h"

namespace bingo {

struct DailyZorvikPluginEvent {
    static constexpr EventType<Event> INIT_DAILY_ZORVIK{"DailyZorvikPluginEvent.INIT_DAILY_ZORVIK"},
        DAILY_ZORVIK_INITIALIZED{"DailyZorvikPluginEvent.DAILY_ZORVIK_INITIALIZED"},
        CLEAR_DAILY_ZORVIK{"DailyZorvikPluginEvent.CLEAR_DAILY_ZORVIK"},
        DAILY_ZORVIK_CLEARED{"DailyZorvikPluginEvent.DAILY_ZORVIK_CLEARED"};
};

/// The daily chip board: the two ways to open it, and the cues of its sounds.
struct ZorvikBoardEvent {
    static constexpr EventType<Event> OPEN_DEFAULT{"ZorvikBoardEvent.OPEN_DEFAULT"},
        OPEN_NO_CLOSE{"ZorvikBoardEvent.OPEN_NO_CLOSE"}, CHIP_BOUNCE{"ZorvikBoard.CHIP_BOUNCE"},
        WIN_PRIZE{"ZorvikBoard.WIN_PRIZE"}, WIN_JACKPOT{"ZorvikBoard.WIN_JACKPOT"},
        REWARD_UPDATE{"ZorvikBoard.REWARD_UPDATE"}, REWARD_FOCUS{"ZorvikBoard.REWARD_FOCUS"};
    /// A request for the special event is over, with an answer or without.
    static constexpr EventType<Event> SPECIAL_EVENT_SETTLED{"ZorvikBoard.SPECIAL_EVENT_SETTLED"};
};

} // namespace bingo

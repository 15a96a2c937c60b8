#pragma once

#include "src/shared/event/app/AppEvents.h"

namespace bingo {

/// What the player does on the daily board, and the moments of its show. They bubble.
struct ZorvikBoardViewEvent {
    /// Carries the arrow's position.
    static constexpr DataType<std::string> ARROW_CLICKED{"ZorvikBoardViewEvent.ARROW_CLICKED"};
    static constexpr EventType<Event> CLOSE_CLICKED{"ZorvikBoardViewEvent.CLOSE_CLICKED"},
        ARROW_READY{"ZorvikBoardViewEvent.ARROW_READY"}, WIN_PRIZE{"ZorvikBoardViewEvent.WIN"},
        WIN_JACKPOT{"ZorvikBoardViewEvent.WIN_JACKPOT"}, BOUNCE{"ZorvikBoardViewEvent.BOUNCE"},
        REWARD_UPDATE{"ZorvikBoardViewEvent.REWARD_UPDATE"},
        REWARD_FOCUS{"ZorvikBoardViewEvent.REWARD_FOCUS"};
};

} // namespace bingo

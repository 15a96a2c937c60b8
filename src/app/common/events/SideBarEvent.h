#pragma once

#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// Opens or closes one of a room's side panels. Whether a panel is shown at all is the scene's matter.
struct SideBarEvent {
    static constexpr EventType<Event> OPEN_LEADERBOARD{"OPEN_LEADERBOARD"},
        CLOSE_LEADERBOARD{"CLOSE_LEADERBOARD"}, OPEN_DRAWBOARD{"OPEN_DRAWBOARD"},
        CLOSE_DRAWBOARD{"CLOSE_DRAWBOARD"}, OPEN_CHAT{"OPEN_CHAT"}, CLOSE_CHAT{"CLOSE_CHAT"};
};

} // namespace bingo

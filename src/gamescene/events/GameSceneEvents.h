#pragma once

#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// Shows or hides one part of a room as a whole.
struct GameSceneEvent {
    using Type = EventType<Event>;
    static constexpr Type SHOW_LEADERBOARD{"SHOW_LEADERBOARD"}, HIDE_LEADERBOARD{"HIDE_LEADERBOARD"};
    static constexpr Type SHOW_DRAWBOARD{"SHOW_DRAWBOARD"}, HIDE_DRAWBOARD{"HIDE_DRAWBOARD"};
    static constexpr Type SHOW_CHAT{"SHOW_CHAT"}, HIDE_CHAT{"HIDE_CHAT"};
    static constexpr Type SHOW_ROOM_INFO{"SHOW_ROOM_INFO"}, HIDE_ROOM_INFO{"HIDE_ROOM_INFO"};
    static constexpr Type SHOW_BALL_DRAWER{"SHOW_BALL_DRAWER"}, HIDE_BALL_DRAWER{"HIDE_BALL_DRAWER"};
    static constexpr Type SHOW_CARD_CONTAINER{"SHOW_CARD_CONTAINER"},
        HIDE_CARD_CONTAINER{"HIDE_CARD_CONTAINER"};
    static constexpr Type SHOW_POWERUP_ANIMATION{"SHOW_POWERUP_ANIMATION"},
        HIDE_POWERUP_ANIMATION{"HIDE_POWERUP_ANIMATION"};
    static constexpr Type SHOW_POWERUP_CHARGER{"SHOW_POWERUP_CHARGER"},
        HIDE_POWERUP_CHARGER{"HIDE_POWERUP_CHARGER"};
};

/// What the room and the steps after a round say to each other.
struct EndGameSequenceEvent {
    static constexpr EventType<Event> ROUND_OVER_ANIMATION_COMPLETE{
        "EndGameSequenceEvent.ROUND_OVER_ANIMATION_COMPLETE"},
        SHOW_ROUND_RESULTS_COUNTDOWN{"EndGameSequenceEvent.SHOW_ROUND_RESULTS_COUNTDOWN"},
        HIDE_ROUND_RESULTS_COUNTDOWN{"EndGameSequenceEvent.HIDE_ROUND_RESULTS_COUNTDOWN"};
};

/// The veil that dims the room while a round's results are shown.
struct OverlayPluginEvent {
    static constexpr EventType<Event> SHOW_OVERLAY{"OverlayPluginEvent.SHOW_OVERLAY"},
        HIDE_OVERLAY{"OverlayPluginEvent.HIDE_OVERLAY"};
};

} // namespace bingo

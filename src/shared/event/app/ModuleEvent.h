#pragma once

#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// Said in place of the "initialized" answer to a request: nobody wants it any more, or it can't be had, and
/// the player has been told why.
using InitFailedEvent = EventOf<Event, "AppEvent.INIT_FAILED", 0, EventKind>;

/// Ends a wait for something that won't come:
///
///     flow().dispatch(AppEvent::INIT_HEADER).waitFor(AppEvent::HEADER_INITIALIZED)
///           .orElse(InitErrorFor(AppEvent::INIT_HEADER), &Navigation::goBack).start();
struct InitErrorFor {
    static constexpr auto TYPE = InitFailedEvent::TYPE;
    explicit InitErrorFor(const EventKind& request) : request(request) {}
    bool operator()(const InitFailedEvent& error) const { return error.data == request; }
    EventKind request;
};

/// What a scene's controller and the plug-in that holds the scene's parts say to each other.
struct ModuleEvent {
    using Type = EventType<Event>;
    static constexpr Type INIT_LOBBY_MODULE{"ModuleEvent.INIT_LOBBY_MODULE"},
        LOBBY_MODULE_INITIALIZED{"ModuleEvent.LOBBY_MODULE_INITIALIZED"},
        CLEAR_LOBBY_MODULE{"ModuleEvent.CLEAR_LOBBY_MODULE"},
        LOBBY_MODULE_CLEARED{"ModuleEvent.LOBBY_MODULE_CLEARED"},
        INIT_GAME_SCENE_MODULE{"ModuleEvent.INIT_GAME_SCENE_MODULE"},
        GAME_SCENE_MODULE_INITIALIZED{"ModuleEvent.GAME_SCENE_MODULE_INITIALIZED"},
        CLEAR_GAME_SCENE_MODULE{"ModuleEvent.CLEAR_GAME_SCENE_MODULE"},
        GAME_SCENE_MODULE_CLEARED{"ModuleEvent.GAME_SCENE_MODULE_CLEARED"},
        INIT_SPINDLEX_MODULE{"ModuleEvent.INIT_SPINDLEX_MODULE"},
        SPINDLEX_MODULE_INITIALIZED{"ModuleEvent.SPINDLEX_MODULE_INITIALIZED"};
};

} // namespace bingo

#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/multiplayer/OutputEvents.h"
#include "src/shared/fsm/States.h"

namespace bingo {

// The first start says that the start-up may begin; a restart comes back to the first state in silence.
const std::vector<State> appStates = {
    {.id = "init_state",
     .tag = tagOf(INIT_TAG),
     .changes = {{StartupEvent::COMPLETE, tagOf(LOBBY_TAG)}},
     .entry =
         {{{StartupEvent::START}}, {{}, tagOf(LOBBY_TAG)}, {{}, tagOf(GAME_TAG)}, {{}, tagOf(SPINDLEX_TAG)}}},
    {.id = "lobby_state",
     .tag = tagOf(LOBBY_TAG),
     .changes = {{JoinRoomConfirmEvent::TYPE, tagOf(GAME_TAG)},
                 {RestartApplicationEvent::TYPE, tagOf(INIT_TAG)}},
     .entry = {{{EnterLobbyEvent::TYPE}}},
     .exit = {{{ExitLobbyEvent::TYPE}}},
     .name = "LobbyState"},
    {.id = "game_state",
     .tag = tagOf(GAME_TAG),
     .changes = {{EnterSpindlexEvent::TYPE, tagOf(SPINDLEX_TAG)},
                 {BackToLobbyConfirmEvent::TYPE, tagOf(LOBBY_TAG)},
                 {DisconnectEvent::TYPE, tagOf(LOBBY_TAG)},
                 {RestartApplicationEvent::TYPE, tagOf(INIT_TAG)}},
     .inner = &roundStates,
     .name = "GameState"},
    {.id = "spindlex_state",
     .tag = tagOf(SPINDLEX_TAG),
     .changes = {{JoinRoomConfirmEvent::TYPE, tagOf(GAME_TAG)},
                 {LeaveSpindlexEvent::TYPE, tagOf(LOBBY_TAG)},
                 {RestartApplicationEvent::TYPE, tagOf(INIT_TAG)}},
     .name = "SpindlexState"},
};

} // namespace bingo

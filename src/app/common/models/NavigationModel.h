#pragma once

#include "platform/core/Bean.h"

namespace bingo {

enum class NavigationState { NONE, LOBBY_STATE, GAMESCENE_STATE, SPINDLEX_STATE };
using enum NavigationState;

/// Where the player is. Only navigation writes it.
class NavigationModel final : public platform::Bean {
public:
    /// The scene that was last ready. While the player goes on, it is still the one left behind.
    NavigationState currentState = NavigationState::NONE;
    /// The player's cards take part in the running round.
    bool isPlayingGame = false;
};

} // namespace bingo

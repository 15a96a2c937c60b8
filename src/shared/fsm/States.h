#pragma once

#include "src/shared/framework/StateMachine.h"

namespace bingo {

/// Where the application is, with the round inside the Game state.
extern const std::vector<State> appStates;
/// The player's round in one room.
extern const std::vector<State> roundStates;

} // namespace bingo

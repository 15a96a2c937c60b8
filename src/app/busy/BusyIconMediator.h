#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The panel that says that the game is busy, and keeps the player's fingers off the screens below.
extern const Plugin busyIconPlugin;

} // namespace bingo

#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The log-in, its screen, and what keeps the data of a signed-in player. Only the screen goes when it is
/// cleared, and comes back by itself after a log-out.
extern const Plugin loginPlugin;

} // namespace bingo

#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// Sells a bit of everything to players who have never paid. If the item or the art is missing, an
/// InitFailedEvent of SHOW_STARTER_PACK tells that no popup will be queued.
extern const Plugin starterPackPlugin;

} // namespace bingo

#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The strip over every scene: it shows the level and the balances, and opens the stores and the settings.
extern const Plugin headerPlugin;

} // namespace bingo

#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The strip over every scene: it shows the level and the balances, and opens the stores and the settings.
/// The row stands for HeaderBoot and HeaderBeans.
extern const Plugin headerPlugin;

} // namespace bingo

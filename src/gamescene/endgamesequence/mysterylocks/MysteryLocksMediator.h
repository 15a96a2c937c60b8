#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The screen on which the locks won in a round are opened, with keys or with coins.
extern const Plugin mysteryLocksPlugin;

} // namespace bingo

#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// Presents a new player's first balances as five cards, which burst into the header.
extern const Plugin welcomePlugin;

} // namespace bingo

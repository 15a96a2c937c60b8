#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// Presents a new player's first balances as five cards, which burst into the header.
/// The row stands for WelcomeBoot and WelcomeBeans.
extern const Plugin welcomePlugin;

} // namespace bingo

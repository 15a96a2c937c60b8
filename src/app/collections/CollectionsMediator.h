#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The collections, a page for each room: the player buys items there, and trades whole suites for rewards.
extern const Plugin collectionsPlugin;

} // namespace bingo

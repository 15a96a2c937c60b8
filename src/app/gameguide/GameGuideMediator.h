#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// A help card for each feature of the game. Some lead on to a store, the collections or the fan page.
extern const Plugin gameGuidePlugin;

} // namespace bingo

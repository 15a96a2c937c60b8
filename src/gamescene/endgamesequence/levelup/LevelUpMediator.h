#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The screen that shows a new level, what it pays, and the room that it opens.
extern const Plugin levelUpPlugin;

} // namespace bingo

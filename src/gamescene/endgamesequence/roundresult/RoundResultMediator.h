#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The screen that shows what a round has brought, and who stands on its podium.
extern const Plugin roundResultPlugin;

} // namespace bingo

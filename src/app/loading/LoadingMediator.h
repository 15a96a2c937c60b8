#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The curtain that covers the screen while one scene goes and another one comes, with a bar that fills.
extern const Plugin loadingPlugin;

} // namespace bingo

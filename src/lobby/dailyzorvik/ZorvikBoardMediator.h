#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The daily board: a chip falls through pegs into one of nine prizes. One chip a day is free.
extern const Plugin dailyZorvikPlugin;

} // namespace bingo

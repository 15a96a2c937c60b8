#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The store where tickets, keys and power-ups are bought for cash or coins.
extern const Plugin softCurrencyPlugin;

} // namespace bingo

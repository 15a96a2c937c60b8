#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The store where cash and coins are bought for real money.
extern const Plugin hardCurrencyPlugin;

} // namespace bingo

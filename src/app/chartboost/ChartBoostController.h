#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The cross-promotion's model and, on a device that can show such ads, the ChartBoostController: it fetches
/// one with its icon whenever the mailbox asks, and opens its link.
BeanList chartBoostBeans(const platform::Beans& beans);

} // namespace bingo

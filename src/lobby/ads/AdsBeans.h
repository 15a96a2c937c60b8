#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// Makes of each request for an ad a popup that waits for its turn.
BeanList adsBeans(const platform::Beans& beans);

} // namespace bingo

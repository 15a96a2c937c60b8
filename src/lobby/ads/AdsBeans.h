#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The AdsBeans: who turns each request for an ad into a popup that waits for its turn.
BeanList adsBeans(const platform::Beans& beans);

} // namespace bingo

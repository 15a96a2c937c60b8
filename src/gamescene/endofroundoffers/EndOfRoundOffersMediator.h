#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The popup that shows one offer after a round. Its pictures are in memory only while it is shown.
BeanList offerPopupBeans();

} // namespace bingo

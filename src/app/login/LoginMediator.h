#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The screen on which the player chooses how to get in, and waits until that is done.
BeanList loginScreenBeans(const platform::Beans&);

} // namespace bingo

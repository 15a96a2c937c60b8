#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// Invites a guest who has reached for something social to connect with Facebook.
/// The row stands for FacebookRewardBoot and FacebookRewardBeans.
extern const Plugin facebookRewardPlugin;

} // namespace bingo

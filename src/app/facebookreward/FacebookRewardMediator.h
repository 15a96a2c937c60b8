#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// Invites a guest who has reached for something social to connect with Facebook.
extern const Plugin facebookRewardPlugin;

} // namespace bingo

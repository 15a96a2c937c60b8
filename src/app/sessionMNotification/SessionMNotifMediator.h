#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The badge that slides in from the left edge when achievements wait in the rewards portal.
extern const Plugin sessionMNotifPlugin;

} // namespace bingo

#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The player's switches, the guide, log-in and log-out, and the way out of a room. It is built once and
/// stays.
extern const Plugin settingsPlugin;

} // namespace bingo

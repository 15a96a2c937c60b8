#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The popup in which gifts are collected.
extern const Plugin mailboxPlugin;

} // namespace bingo

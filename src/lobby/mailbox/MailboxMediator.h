#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The popup in which gifts are collected. The row stands for MailboxBoot and MailboxBeans.
extern const Plugin mailboxPlugin;

} // namespace bingo

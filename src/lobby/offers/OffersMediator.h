#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The lobby's offer: a sale's picture, with a button for each of its items. If sale, picture or art are
/// missing, an InitFailedEvent of SHOW_OFFERS_POPUP tells that no popup will be queued.
extern const Plugin offersPlugin;

} // namespace bingo

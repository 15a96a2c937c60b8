#pragma once

#include "src/gamescene/PanelBeans.h"

namespace bingo {

/// The popup that shows one offer after a round. Its pictures are in memory only while it is shown.
PanelBeans offerPopupBeans();

} // namespace bingo

#pragma once

#include "src/gamescene/PanelBeans.h"

namespace bingo {

/// The strip above the cards on sale that tells when the next chance to play comes.
PanelBeans countDownBeans();

} // namespace bingo

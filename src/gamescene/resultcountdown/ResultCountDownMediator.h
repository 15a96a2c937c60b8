#pragma once

#include "src/gamescene/PanelBeans.h"

namespace bingo {

/// One line above a round's results that tells when the next round comes.
PanelBeans resultCountDownBeans();

} // namespace bingo

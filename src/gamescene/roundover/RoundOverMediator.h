#pragma once

#include "src/gamescene/PanelBeans.h"

namespace bingo {

/// The banner that stands over the cards from the end of a round until its result has come.
PanelBeans roundOverBeans();

} // namespace bingo

#pragma once

#include "src/gamescene/rooms/common/CellPlace.h"

namespace bingo {

/// Cells in the order in which they light up.
using WinningShape = std::vector<CellPlace>;

/// The four corners, the rows from the top, the columns from the left, the falling and the rising diagonal.
const std::vector<WinningShape>& winningShapes();

/// The last of them that confirmed daubs cover; an empty one if there is none.
WinningShape winningShapeOf(const CardVO& card);

} // namespace bingo

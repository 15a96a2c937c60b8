#pragma once

#include "art/Table.h"
#include "art/paint/Canvas.h"

namespace art {

// Paints one row of a table: its layers over one another, cut to the part that the row asks for.
Canvas paint(const Row& row);

} // namespace art

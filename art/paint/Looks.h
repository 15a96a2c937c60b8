#pragma once

#include "art/Table.h"
#include "art/paint/Canvas.h"

namespace art {

// Paints one look over what the canvas holds: at its place, turned, mirrored and with its rim or shadow.
void lay(Canvas& canvas, const Recipe& layer);

// Paints one row of a table: its layers over one another, cut to the part that the row asks for.
Canvas paint(const Row& row);

} // namespace art

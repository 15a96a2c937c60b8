#pragma once

#include "art/Table.h"
#include "art/paint/Canvas.h"

// The large pictures: looks like the others, but each fills a screen.
namespace art {

void logo(Canvas& canvas, const Recipe& recipe);    // "Zentaro" in gold over five balls
void curtain(Canvas& canvas, const Recipe& recipe); // the theatre's curtain, with the logo on its left half
void scene(Canvas& canvas, const Recipe& recipe);   // a room's backdrop: ground, air and props

} // namespace art

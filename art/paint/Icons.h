#pragma once

#include "art/Recipe.h"
#include "art/paint/Canvas.h"

#include <string>

namespace art {

// Where the emoji and the lettering come from; called once, before anything is painted.
void usePackages(const std::string& folder);

// A picture as large as fits the box: "bingo-ball", "coin", "star" or "chip", a drawing (those in "icons/" go
// by their bare names), or one of the emoji set. An unknown name throws std::runtime_error.
Canvas icon(const Recipe& row, const std::string& name, const Box& box);

} // namespace art

#pragma once

#include "art/paint/Canvas.h"

#include <string>

namespace art {

// Where the emoji and the lettering come from; called once, before anything is painted.
void usePackages(const std::string& folder);

// A picture by its name in the emoji set, or one of our own: "bingo-ball", "gold-coin", "gold-star", "chip".
// An unknown name throws std::runtime_error.
Canvas icon(const std::string& name, int size);

} // namespace art

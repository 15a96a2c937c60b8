#pragma once

#include "art/paint/Canvas.h"

namespace art {

// The picture with as few pixels as nobody misses; the game draws it at its old size. A large one keeps three
// of four each way, as the design is finer than most screens, and a soft one far fewer.
Canvas lighter(const Canvas& picture);

} // namespace art

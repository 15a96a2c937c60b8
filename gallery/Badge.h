#pragma once

#include "gallery/Game.h"

namespace gallery {

/// The game with the rewards badge, hidden, and seven achievements that wait.
Game& withBadge(platform::Stage& stage);

} // namespace gallery

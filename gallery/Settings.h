#pragma once

#include "gallery/Game.h"

namespace gallery {

/// A guest in a room, with settings, quit warning, guide and invitation ready to be asked for.
Game& settingsOn(platform::Stage& stage);

} // namespace gallery

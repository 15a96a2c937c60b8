#pragma once

#include "gallery/Game.h"

namespace gallery {

/// A room with nothing but its side panels and the models that they read. The player is "me", and
/// the round has not been joined yet.
Game& sideBarIn(platform::Stage& stage, const std::string& room, bool isGuest = false);

} // namespace gallery

#pragma once

#include "gallery/Game.h"

namespace gallery {

/// The classic room under its veil, with the models that the screens after a round read: a player with 1750
/// coins and 2 keys, the power-ups, and the things to collect.
Game& afterARound(platform::Stage& stage);

/// Lets the popup find a picture that the local servers have for an offer, without them.
void addOfferPicture(Game& game, const std::string& file);

} // namespace gallery

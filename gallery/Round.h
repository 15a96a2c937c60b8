#pragma once

#include "gallery/Game.h"

namespace gallery {

/// A room with nothing but what leads through a round: the card selector, countdowns, banners, ball drawer
/// and meter, and the models that they read. The player has 3 tickets and 8 cash, and the wheel's spin costs
/// 8 cash. The round has not been joined yet.
Game& roundIn(platform::Stage& stage, const std::string& room);

/// Sets how many letters of the way to the wheel are lit.
void lightLetters(Game& game, int letters);

} // namespace gallery

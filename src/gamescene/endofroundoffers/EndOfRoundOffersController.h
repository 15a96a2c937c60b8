#pragma once

#include "platform/core/Bean.h"

namespace bingo {

/// Decides whether an offer follows a round, picks the one that the player needs most, and buys it when
/// asked.
std::shared_ptr<platform::Bean> makeEndOfRoundOffersController();

} // namespace bingo

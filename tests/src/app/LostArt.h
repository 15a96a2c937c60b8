#pragma once

#include "platform/core/Beans.h"

namespace bingo {

/// The next bundle of that id fails, wherever its files lie. A plug-in's has the text of its init event.
void loseBundle(platform::Beans& beans, std::string_view id);

} // namespace bingo

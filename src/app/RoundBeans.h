#pragma once

#include "platform/core/Beans.h"

namespace bingo {

/// The game link's and the round's beans. Those of the application and of the log-in live for the whole run.
std::vector<platform::BeanEntry> roundAppBeans();
std::vector<platform::BeanEntry> roundLoginBeans();
/// New ones for each stay in a room, to be added in this order: who stands first hears first.
std::vector<platform::BeanEntry> roundSceneBeans();

} // namespace bingo

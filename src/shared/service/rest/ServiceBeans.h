#pragma once

#include "platform/core/Beans.h"

namespace bingo {

/// The game's servers, their signer, the service that takes the request events, and the addresses that
/// features ask directly, by name: `Inject<Resource> login{this, "loginResource"};`
std::vector<platform::BeanEntry> serviceBeans();

} // namespace bingo

#pragma once

#include <string>

namespace platform {

/// The frames of the current call stack, innermost first, a line each.
std::string stackTrace();

} // namespace platform

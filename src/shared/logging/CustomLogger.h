#pragma once

#include "platform/core/Log.h"

#include <source_location>
#include <typeinfo>

namespace bingo {

using platform::Level;

/// The category under which servers see a class's lines: its folder below src/, with dots, and its name.
std::string logCategory(const std::type_info& type, std::string_view file);

} // namespace bingo

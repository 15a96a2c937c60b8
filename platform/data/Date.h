#pragma once

#include <chrono>
#include <optional>
#include <string_view>

namespace platform {

/// A moment, to the millisecond.
using Date = std::chrono::sys_time<std::chrono::milliseconds>;

/// Reads "2014-05-06T07:08:09.123+02:00". Without a zone, or with "Z", it is UTC; anything else is no date.
std::optional<Date> parseDate(std::string_view text);

} // namespace platform

#pragma once

#include <string>
#include <string_view>

namespace platform {

/// The characters of a UTF-8 text. Bytes that are none become U+FFFD.
std::u32string fromUtf8(std::string_view text);
std::string toUtf8(std::u32string_view characters);
/// The same text in capitals, in any alphabet.
std::string upperCase(std::string_view text);

} // namespace platform

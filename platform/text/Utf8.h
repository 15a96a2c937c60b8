#pragma once

#include <string>
#include <string_view>

namespace platform {

/// The characters of a UTF-8 text. Bytes that are none become U+FFFD.
std::u32string fromUtf8(std::string_view text);
std::string toUtf8(std::u32string_view characters);
/// The same text in capitals, in any alphabet.
std::string upperCase(std::string_view text);
/// Somebody else's text as one line that leaves its neighbours alone. Control characters, which may steer a
/// terminal, and rows of blanks, which may push the rest into a line of its own, become one blank. What turns
/// the direction of all that follows is gone.
std::string oneLine(std::string_view text);

} // namespace platform

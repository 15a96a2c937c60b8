#pragma once

#include <string>
#include <string_view>

namespace bingo {

struct TextUtils {
    /// The same in small letters, as far as they are A to Z.
    static std::string small(std::string_view text);
    /// The plain text of a piece of HTML, without markup and with the characters that "&amp;" and the like
    /// stand for.
    static std::string decode(std::string_view html);
};

} // namespace bingo

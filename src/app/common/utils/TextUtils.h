#pragma once

#include <string>
#include <string_view>

namespace bingo {

struct TextUtils {
    /// The plain text of a piece of HTML, without markup and with the characters that "&amp;" and the like
    /// stand for.
    static std::string decode(std::string_view html);
};

} // namespace bingo

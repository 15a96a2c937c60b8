/*
 * Lowers the letters A to Z and strips HTML down to plain text. The decoder walks its input once,
 * skips each tag from '<' to '>', and swaps each reference from '&' to ';' for what character
 * finds; an empty answer there leaves the text as it was written.
 */
#include "src/shared/util/TextUtils.h"

#include "platform/text/Utf8.h"

#include <charconv>

namespace bingo {

namespace {

constexpr std::pair<std::string_view, std::string_view> names[] = {
    {"amp", "&"}, {"lt", "<"}, {"gt", ">"}, {"quot", "\""}, {"apos", "'"}, {"nbsp", " "},
};

/// The character that a reference stands for, or nothing if it is none: "amp", "#233", "#xE9".
std::string character(std::string_view reference) {
    for (const auto& [name, text] : names)
        if (name == reference) return std::string(text);
    if (!reference.starts_with('#')) return {};
    // The bit 0x20 turns 'X' into 'x', so both spellings count as hexadecimal: "#xE9" and "#233"
    // both give code 233.
    const bool isHex = reference.size() > 1 && (reference[1] | 0x20) == 'x';
    const char* const end = reference.data() + reference.size();
    std::uint32_t code = 0;
    const auto read = std::from_chars(reference.data() + (isHex ? 2 : 1), end, code, isHex ? 16 : 10);
    // The digits must reach the end of the reference: "#12a" stops at 'a' and is refused, as are a
    // number too big for 32 bits and code 0.
    if (read.ec != std::errc{} || read.ptr != end || code == 0) return {};
    const char32_t letter = code;
    return platform::toUtf8({&letter, 1});
}

} // namespace

std::string TextUtils::small(std::string_view text) {
    std::string result(text);
    for (char& letter : result)
        if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
    return result;
}

std::string TextUtils::decode(std::string_view html) {
    std::string text;
    for (std::size_t at = 0; at < html.size(); ++at) {
        const char letter = html[at];
        const auto end = letter == '<' ? html.find('>', at) : letter == '&' ? html.find(';', at) : html.npos;
        const std::string meant =
            letter == '&' && end != html.npos ? character(html.substr(at + 1, end - at - 1)) : "";
        const bool isMarkup = letter == '<' && end != html.npos;
        if (isMarkup || !meant.empty()) {
            text += meant;
            // The loop's own step then passes the closing sign. For a tag nothing was added.
            at = end;
        } else {
            text += letter;
        }
    }
    return text;
}

} // namespace bingo

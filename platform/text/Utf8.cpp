/*
 * Converts between UTF-8 and whole characters, and builds two clean-ups of text on that.
 * upperCase() and oneLine() both decode, work on characters and encode again, so broken bytes in
 * their input come out as U+FFFD. Decoding doesn't fail, and takes at least one byte on each turn.
 */
#include "platform/text/Utf8.h"

#include <unicode/uchar.h>

#include <clocale>
#include <cstdint>
#include <cwctype>
#include <utility>

namespace platform {

std::u32string fromUtf8(std::string_view text) {
    // The least value that needs so many further bytes. A smaller one was written longer than
    // necessary and is refused.
    static constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    std::u32string all;
    all.reserve(text.size());
    for (std::size_t at = 0; at < text.size();) {
        const auto first = static_cast<std::uint8_t>(text[at++]);
        const std::size_t more = first < 0x80 ? 0 : first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3;
        // Keeps the first byte's own bits: for C3 A9 these are 3, and 3 << 6 | 0x29 gives 0xE9.
        char32_t character = more == 0 ? first : first & (0x3F >> more);
        std::size_t read = 0;
        // Stops before a byte that doesn't continue the character, so that it is read as the start
        // of the next.
        for (; read < more && at < text.size() && (text[at] & 0xC0) == 0x80; ++read)
            character = character << 6 | (text[at++] & 0x3F);
        const bool valid = read == more && (first < 0x80 || first >= 0xC0) && first < 0xF8
                           && character >= smallest[more] && character <= 0x10FFFF
                           && (character < 0xD800 || character > 0xDFFF);
        all += valid ? character : U'\uFFFD';
    }
    return all;
}

std::string toUtf8(std::u32string_view characters) {
    std::string text;
    for (const char32_t c : characters) {
        const int more = c < 0x80 ? 0 : c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
        // The shift makes the leading mark, 0xC0, 0xE0 or 0xF0. U+20AC has two further bytes and
        // becomes E2 82 AC.
        text += static_cast<char>(more == 0 ? c : (0xFF00 >> (more + 1) & 0xFF) | c >> 6 * more);
        for (int left = more - 1; left >= 0; --left) text += static_cast<char>(0x80 | (c >> 6 * left & 0x3F));
    }
    return text;
}

std::string upperCase(std::string_view text) {
    // Made once and kept. If the system lacks it, the program's current locale decides.
    static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    std::u32string letters = fromUtf8(text);
    // One letter gives one letter, so ß can't become SS.
    for (char32_t& letter : letters) letter = unicode ? towupper_l(letter, unicode) : std::towupper(letter);
    return toUtf8(letters);
}

std::string oneLine(std::string_view text) {
    constexpr char32_t EMPTY_BRAILLE = 0x2800;
    std::u32string line;
    bool isAfterBlank = false;
    for (const char32_t c : fromUtf8(text)) {
        // Skipped without touching isAfterBlank, so that such a mark can't split a row of blanks
        // in two.
        if ((c >= 0x202A && c <= 0x202E) || (c >= 0x2066 && c <= 0x2069)) continue;
        const auto letter = static_cast<UChar32>(c);
        if (u_isUWhiteSpace(letter) || u_charType(letter) == U_CONTROL_CHAR || c == EMPTY_BRAILLE) {
            if (!std::exchange(isAfterBlank, true)) line += U' ';
            continue;
        }
        line += c;
        // An invisible character is kept but doesn't end a row of blanks: blank, U+200B, blank
        // loses its second blank.
        isAfterBlank &= u_hasBinaryProperty(letter, UCHAR_DEFAULT_IGNORABLE_CODE_POINT) != 0;
    }
    return toUtf8(line);
}

} // namespace platform

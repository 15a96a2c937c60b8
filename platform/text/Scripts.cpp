/*
 * Prepares letters for scripts that Latin rules don't serve, with the help of ICU. followScripts()
 * works on the whole text before it is broken into lines: it marks where words end, then shapes
 * Arabic and finds directions if something runs from right to left. reorder() comes later, once
 * for each line, when the pens are set. Throughout, one UTF-16 unit stands for one letter, so that
 * ICU's indices are also those of the letters.
 */
#include "platform/text/Scripts.h"

#include "platform/text/Utf8.h"

#include <unicode/ubidi.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/ushape.h>

#include <algorithm>
#include <memory>

namespace platform {

namespace {

using Letters = std::span<TextLayout::Letter>;

// Takes the place of a letter that vanishes, since removing it would shift the indices.
constexpr char32_t NO_WIDTH = 0x200B;

bool isKorean(char32_t letter) { return letter >= 0xAC00 && letter < 0xD7B0; }

void findWords(Letters text, const std::u16string& units) {
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<UBreakIterator, decltype(&ubrk_close)> words(
        ubrk_open(UBRK_LINE, "en", units.data(), int(units.size()), &error), ubrk_close);
    // Without ICU's rules lines still break at blanks and hyphens.
    if (U_FAILURE(error)) return;
    // ICU gives the index behind a break, so the word's last letter is the one before it.
    for (int end = 0; (end = ubrk_next(words.get())) != UBRK_DONE;)
        text[end - 1].endsWord = !isKorean(text[end - 1].character); // Korean words have blanks
}

void joinAndTurn(Letters text, const std::u16string& units, UBiDiLevel whole) {
    UErrorCode error = U_ZERO_ERROR;
    const int size = int(units.size());
    std::u16string joined(units.size(), 0);
    // Where lam and alef merge into one shape, this mode fills the freed place with a blank and so
    // keeps the length.
    u_shapeArabic(units.data(), size, joined.data(), size,
                  U_SHAPE_LETTERS_SHAPE | U_SHAPE_LENGTH_FIXED_SPACES_NEAR, &error);
    const std::unique_ptr<UBiDi, decltype(&ubidi_close)> directions(ubidi_open(), ubidi_close);
    ubidi_setPara(directions.get(), units.data(), size, whole, nullptr, &error);
    const UBiDiLevel* levels = ubidi_getLevels(directions.get(), &error);
    if (U_FAILURE(error)) return;
    for (std::size_t at = 0; at < text.size(); ++at) {
        auto& letter = text[at];
        letter.level = levels[at];
        // The shapes of vowel marks come in pairs, so halving the distance finds the plain mark:
        // 0xFE76 gives 0x64B + 3, which is 0x64E.
        if (joined[at] >= 0xFE70 && joined[at] < 0xFE80)
            letter.character = 0x64B + (joined[at] - 0xFE70) / 2; // a vowel's mark joins nothing
        else if (joined[at] != units[at])
            letter.character = joined[at] == u' ' ? NO_WIDTH : joined[at]; // two letters became one
        else if (letter.runsLeft())
            letter.character = char32_t(u_charMirror(UChar32(letter.character)));
    }
}

} // namespace

// Greek and Cyrillic lie below 0x590 and pass as Latin does. Characters from 0x10000 on don't
// count by themselves.
bool hasOtherScripts(std::u32string_view text) {
    return std::ranges::any_of(text, [](char32_t letter) {
        return (letter >= 0x590 && letter < 0x1E00) || (letter >= 0x200B && letter < 0x2010)
               || (letter >= 0x202A && letter < 0x202F) || (letter >= 0x2060 && letter < 0x2070)
               || (letter >= 0x2E80 && letter < 0x10000);
    });
}

std::string isolated(std::string_view piece) {
    if (!hasOtherScripts(fromUtf8(piece))) return std::string(piece);
    // The marks are a first strong isolate and its end. They make hasOtherScripts() true for the
    // whole text, so that followScripts() gets to see them.
    return std::string("\u2068").append(piece).append("\u2069");
}

void followScripts(Letters text) {
    std::u16string units; // one for each letter: what needs two, such as an emoji, counts as a picture
    bool runsLeft = false, runsRight = false;
    for (auto& letter : text) {
        // Copied before the letter may be hidden below, because ICU still needs the invisible
        // marks that steer direction and joining.
        units += letter.character < 0x10000 ? char16_t(letter.character) : u'\uFFFC';
        const auto direction = u_charDirection(UChar32(letter.character));
        runsLeft |= direction == U_RIGHT_TO_LEFT || direction == U_RIGHT_TO_LEFT_ARABIC;
        runsRight |= direction == U_LEFT_TO_RIGHT;
        if (u_hasBinaryProperty(UChar32(letter.character), UCHAR_DEFAULT_IGNORABLE_CODE_POINT))
            letter.character = NO_WIDTH;
    }
    findWords(text, units);
    // A Latin word is enough to make it a text from left to right in which the others are words.
    if (runsLeft) joinAndTurn(text, units, runsRight ? 0 : 1);
}

void reorder(Letters letters, std::size_t begin, std::size_t end) {
    const auto line = letters.subspan(begin, end - begin);
    if (std::ranges::none_of(line, &TextLayout::Letter::runsLeft)) return;
    // A blank at which the line breaks lies outside of it.
    if (line.back().character == U'\n')
        --end;
    else
        while (end > begin && letters[end - 1].character == U' ') --end;
    std::vector<UBiDiLevel> levels;
    std::vector<double> widths;
    for (std::size_t at = begin; at < end; ++at) {
        levels.push_back(letters[at].level);
        // Widths are the distances between pens, so they include kerning and letter spacing. This
        // needs the pen of the letter behind the line, which setLine() has placed by then.
        widths.push_back(letters[at + 1].pen.x - letters[at].pen.x);
    }
    std::vector<std::int32_t> order(levels.size());
    // Gives the letters' indices from left to right. Levels 0, 1, 1 give 0, 2, 1; with widths 5,
    // 6, 7 the last letter then stands at 5 and the middle one at 12.
    ubidi_reorderVisual(levels.data(), int(levels.size()), order.data());
    double x = 0;
    for (const auto at : order) {
        line[at].pen.x = x;
        x += widths[at];
    }
}

} // namespace platform

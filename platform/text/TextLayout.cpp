/*
 * Breaks a text into lines and gives each letter its pen. The constructor turns characters into
 * letters, lets followScripts() change them, picks their fonts and then calls set(), again and
 * again at other sizes if the text has to shrink. set() takes one line after another from
 * setLine(), has reorder() turn what runs from right to left, and aligns them all at the end, when
 * the widest line is known. Each pass writes all pens anew, so nothing remains of a size that was
 * tried before.
 */
#include "platform/text/TextLayout.h"

#include "platform/text/Scripts.h"

#include <algorithm>

namespace platform {

namespace {

// The line has the letters from begin up to, but without, end. The blank at which it wraps belongs
// to it but not to its width.
struct Line {
    std::size_t begin, end;
    double width;
    bool brokenWord = false;
};

/// Sets the letters of one line from x = 0 on, and finds where it ends.
Line setLine(std::vector<TextLayout::Letter>& letters, std::size_t begin, double size, double spacing,
             double limit) {
    double x = 0, width = 0;
    // As long as its end equals its beginning, no place to break has been found.
    Line untilBreak{begin, begin, 0};
    // Ends only at a '\n', so the letters must have one at their end.
    for (std::size_t at = begin;; ++at) {
        auto& letter = letters[at];
        const bool first = at == begin;
        // Kerning is known only between two letters of the same font.
        if (!first && letters[at - 1].font == letter.font)
            x += size * letter.font->kerning(letters[at - 1].character, letter.character);
        letter.pen.x = x;
        if (letter.character == U'\n') return {begin, at + 1, first ? 0 : x - spacing};
        x += size * letter.font->advance(letter.character);
        if (letter.character == U' ') {
            untilBreak = {begin, at + 1, width};
        } else if (x > limit + 0.01 && !first) {
            // The first letter stays even if it is too wide, or the line would be empty and set()
            // would never get on. With letters 10 wide and a limit of 35, "ab cd" ends behind its
            // blank at index 3 with width 20, because c would reach 40.
            return untilBreak.end > begin ? untilBreak : Line{begin, at, width, true};
        } else {
            width = x;
            if (letter.character == U'-' || letter.endsWord) untilBreak = {begin, at + 1, width};
        }
        x += spacing;
    }
}

} // namespace

TextLayout::TextLayout(std::u32string_view text, const TextStyle& style, double boxWidth, double boxHeight)
    : font_(Fonts::get(style.font, style.bold)) {
    letters.reserve(text.size() + 1);
    for (const char32_t character : text)
        if (character != U'\r') letters.push_back({character});
    // Closes the last line, and gives caret() a letter to look at behind the text.
    letters.push_back({U'\n'});
    // Comes before the fonts are picked, because they must have the shapes that it puts in.
    if (hasOtherScripts(text)) followScripts(letters);
    // Letters that the font lacks are the system's, bold as titles are.
    const bool bold = style.bold || Fonts::has(style.font);
    for (Letter& letter : letters)
        letter.font = letter.character == U'\n' || font_->has(letter.character)
                          ? font_.get()
                          : &Fonts::having(letter.character, bold);

    if (set(style.size, style, boxWidth, boxHeight) || !style.shrink) return;
    // Halves the range between a size that fits and one that doesn't. It takes eight steps, as
    // 1/256 is the first part below 1/200. The last size tried may have been too large, so the
    // fitting one is set again afterwards.
    double fitting = 0, tooLarge = style.size;
    while (tooLarge - fitting > style.size / 200) {
        const double middle = (fitting + tooLarge) / 2;
        (set(middle, style, boxWidth, boxHeight) ? fitting : tooLarge) = middle;
    }
    set(fitting, style, boxWidth, boxHeight);
}

bool TextLayout::set(double atSize, const TextStyle& style, double boxWidth, double boxHeight) {
    size = atSize;
    // Spacing shrinks with the letters: at half the size, a spacing of 2 becomes 1.
    const double shrunk = style.size > 0 ? size / style.size : 1;
    const double lineHeight = size * font_->lineHeight(), pitch = lineHeight + shrunk * style.lineSpacing;
    const double limit = style.wrap ? boxWidth : OPEN;
    std::vector<Line> lines;
    bounds = {};
    bool brokenWord = false;
    for (std::size_t begin = 0; begin < letters.size(); begin = lines.back().end) {
        lines.push_back(setLine(letters, begin, size, shrunk * style.letterSpacing, limit));
        reorder(letters, begin, lines.back().end);
        bounds.width = std::max(bounds.width, lines.back().width);
        brokenWord |= lines.back().brokenWord;
    }
    lineCount = lines.size();
    // Line spacing counts only between lines: three lines of 12 with a spacing of 3 take 12 + 2 *
    // 15 = 42.
    bounds.height = lineHeight + pitch * static_cast<double>(lineCount - 1);

    const double across = style.hAlign == HAlign::Left ? 0 : style.hAlign == HAlign::Center ? 0.5 : 1;
    const double down = style.vAlign == VAlign::Top ? 0 : style.vAlign == VAlign::Center ? 0.5 : 1;
    // An open side has nothing to spare. Otherwise this may be negative: a centred text of 120 in
    // a box of 100 begins at -10.
    const double spareWidth = boxWidth == OPEN ? 0 : boxWidth - bounds.width;
    const double spareHeight = boxHeight == OPEN ? 0 : boxHeight - bounds.height;
    bounds.x = across * spareWidth;
    bounds.y = down * spareHeight;
    double y = bounds.y + size * font_->baseline();
    for (const Line& line : lines) {
        const double x = bounds.x + across * (bounds.width - line.width);
        for (std::size_t at = line.begin; at < line.end; ++at) letters[at].pen = {x + letters[at].pen.x, y};
        y += pitch;
    }
    // The tolerance, as in setLine(), keeps rounding from making a text that just fits too large.
    return !brokenWord && bounds.width <= boxWidth + 0.01 && bounds.height <= boxHeight + 0.01;
}

double TextLayout::caret(std::size_t after) const {
    // At 0 no letter comes before, so both are the first one.
    const Letter &next = letters[after], &last = letters[std::max<std::size_t>(after, 1) - 1];
    if (next.level == last.level && !next.runsLeft()) return next.pen.x;
    // Behind a letter that runs left is its left edge, but before the first such letter is its
    // right one: with the pen at 30 and an advance of 8, these are 30 and 38.
    const bool isLeft = last.runsLeft() == (after > 0);
    return last.pen.x + (isLeft ? 0 : size * last.font->advance(last.character));
}

} // namespace platform

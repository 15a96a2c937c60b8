/*
 * Checks how text is broken into lines, ordered, measured and drawn, and how fonts and UTF-8 are
 * read. Most of the tests use a made-up font of equal squares, so that places and sizes can be
 * worked out by hand. Layouts are turned back into strings with a bar between lines, which lets
 * tables of texts and expected lines stand side by side. Drawing is checked by single pixels of a
 * screen.
 */
#include "platform/text/Scripts.h"
#include "platform/text/TextField.h"
#include "platform/text/Utf8.h"
#include "tests/platform/core/Lines.h"
#include "tests/platform/display/Screen.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

namespace platform {
namespace {

using testing::HasSubstr;

/// Every letter is a white square, 10 wide at size 10; "AV" stands closer.
const char* const squares = R"(<font><info size="10"/><common lineHeight="12" base="10"/><chars>
    <char id="32" x="0" y="0" width="0" height="0" xoffset="0" yoffset="0" xadvance="10"/>
    <char id="45" x="0" y="0" width="8" height="8" xoffset="1" yoffset="2" xadvance="10"/>
    <char id="65" x="0" y="0" width="8" height="8" xoffset="1" yoffset="2" xadvance="10"/>
    <char id="86" x="0" y="0" width="8" height="8" xoffset="1" yoffset="2" xadvance="10"/>
    <char id="97" x="0" y="0" width="8" height="8" xoffset="1" yoffset="2" xadvance="10"/>
    </chars><kernings><kerning first="65" second="86" amount="-3"/></kernings></font>)";

Picture white(int side) { return {side, side, std::vector<std::uint8_t>(std::size_t(side) * side * 4, 255)}; }

// Registers the font on every call, so a test must call this before it asks Fonts for "squares".
TextStyle squaresAt(double size) {
    Fonts::add("squares", readBitmapFont(white(8), squares, "squares.fnt"));
    return {.font = "squares", .size = size, .color = 0xFFFFFF};
}

std::string lines(const TextLayout& layout) {
    std::string all;
    double y = layout.letters[0].pen.y;
    for (const auto& letter : layout.letters) {
        // A bar is added whenever the height of the pen changes. Line breaks are left out of the
        // result but still move y, so an empty line shows as two bars in a row.
        if (std::exchange(y, letter.pen.y) != letter.pen.y) all += '|';
        if (letter.character != U'\n') all += toUtf8({&letter.character, 1});
    }
    return all;
}

TEST(TextLayout, BreaksLinesAndMeasures) {
    constexpr double OPEN = TextLayout::OPEN;
    const struct {
        const char* text;
        double width;
        std::string lines;
        double textWidth, textHeight;
    } rows[] = {
        {"", 50, "", 0, 12},
        {"aa aa aa", 50, "aa aa |aa", 50, 24},
        {"aa  aa", 25, "aa  |aa", 20, 24},
        {"aa aaaaaaa a", 30, "aa |aaa|aaa|a a", 30, 48},
        {"aaa-aa", 50, "aaa-|aa", 40, 24},
        {"a\r\na\n\na", 50, "a|a||a", 10, 48},
        {"aa aa", OPEN, "aa aa", 50, 12},
        {"a ", OPEN, "a ", 20, 12},
        {"a", 3, "a", 10, 12},
        {"AVA", OPEN, "AVA", 27, 12},
    };
    // A word wider than the box is split, as seven letters into 3, 3 and 1 at width 30, and one
    // letter stays even in a box of 3. A blank at the end counts only where no line is broken
    // after it, so "a " is 20 wide. "AVA" is 30 less the 3 of its one kerned pair; "VA" has none.
    for (const auto& row : rows) {
        const TextLayout layout(fromUtf8(row.text), squaresAt(10), row.width, OPEN);
        EXPECT_EQ(lines(layout), row.lines);
        EXPECT_NEAR(layout.bounds.width, row.textWidth, 0.001) << row.text;
        EXPECT_NEAR(layout.bounds.height, row.textHeight, 0.001) << row.text;
    }
}

/// The letters of each line from left to right.
std::string seen(TextLayout layout) {
    // Letters are kept in the order of the text, so they are sorted by line and then by place. A
    // line break gets the greatest place to stay last in its line, and the stable sort keeps the
    // text's order among letters at the same place.
    std::ranges::stable_sort(layout.letters, {}, [](const auto& letter) {
        return std::pair(letter.pen.y, letter.character == U'\n' ? TextLayout::OPEN : letter.pen.x);
    });
    return lines(layout);
}

TEST(TextLayout, FollowsOtherScripts) {
    const struct {
        std::string text;
        double width;
        std::string seen;
    } rows[] = {
        {"אבג sent 12", 500, "גבא sent 12"},
        {"aa: (אב) גד!", 500, "aa: (בא) דג!"},
        {"אב (גד) 12!", 500, "!12 (דג) בא"},
        {"אב גד הו", 28, "בא |דג |וה"},
        {"ابب لا", 500, "ﻻ\u200B ﺐﺑﺍ"},
        {"aa: " + isolated("אב ab!"), 500, "aa: \u200B!ab בא\u200B"},
        {"你好，世界。今天", 35, "你好，|世界。|今天"},
        {"한국 한국", 35, "한국 |한국"},
        {"สวัสดีครับ", 40, "สวัสดี|ครับ"},
    };
    // The expected strings hold the letters as they stand from left to right, so Hebrew words are
    // backwards in them. In the Arabic row lam and alef become one sign, and a zero-width space
    // stands in for the second letter, which keeps one letter per character. Thai breaks between
    // words although no blank parts them.
    for (const auto& row : rows)
        EXPECT_EQ(seen({fromUtf8(row.text), squaresAt(10), row.width, TextLayout::OPEN}), row.seen);

    auto right = squaresAt(10);
    right.hAlign = HAlign::Right;
    const TextLayout aligned(U"אבג אבג", right, 28, TextLayout::OPEN);
    // Letters 2 and 6 are the last of each word and stand leftmost in their lines. Were the blank
    // given room, one line would be shifted by its width.
    EXPECT_EQ(aligned.letters[2].pen.x, aligned.letters[6].pen.x) << "the blank between lines has no place";
}

TEST(TextLayout, AlignsSpacesAndShrinks) {
    auto style = squaresAt(10);
    style.hAlign = HAlign::Right;
    style.vAlign = VAlign::Bottom;
    style.letterSpacing = 2;
    style.lineSpacing = 5;
    const TextLayout spaced(U"aa\na", style, 100, 50);
    // The longer line is 10 + 2 + 10 = 22 wide, with no spacing after its last letter, and both
    // lines are 12 + 5 + 12 = 29 high. In the box of 100 by 50 that leaves 78 and 21.
    EXPECT_EQ(spaced.bounds, (Rect{78, 21, 22, 29}));
    // The pen stands on the base line, 10 below the top of the line: 21 + 10 = 31, and 17 further
    // down for the next.
    EXPECT_EQ(spaced.letters[0].pen, (Point{78, 31}));
    EXPECT_EQ(spaced.letters[1].pen, (Point{90, 31}));
    // Index 2 is the line break.
    EXPECT_EQ(spaced.letters[3].pen, (Point{90, 48}));

    auto shrinking = squaresAt(10);
    shrinking.shrink = true;
    EXPECT_EQ(TextLayout(U"aaaa aa", shrinking, 45, 24).size, 10) << "it fits in two lines";
    // At size 10 the word is 40 wide. There would be height enough to split it, but it is halved
    // to fit into 20.
    EXPECT_NEAR(TextLayout(U"aaaa", shrinking, 20, 100).size, 5, 0.1) << "words stay whole";
    // Here the height decides: one line is 12 high at size 10 and so 6 at size 5.
    EXPECT_NEAR(TextLayout(U"aaa", shrinking, 100, 6).size, 5, 0.1);
}

TEST(Text, GrowsWithItsText) {
    const auto field = make<TextField>(30, 100, "aa aa", squaresAt(10));
    EXPECT_EQ(field->width(), 30);
    field->setGrow(TextField::Grow::Height);
    EXPECT_NEAR(field->height(), 24, 0.001);
    field->setGrow(TextField::Grow::Both);
    EXPECT_NEAR(field->width(), 50, 0.001);
    EXPECT_NEAR(field->height(), 12, 0.001);
    field->setGrow(TextField::Grow::Height);
    field->setScale(2);
    // The width is given in the parent's measure: 100 at scale 2 is 50 inside, just enough for one
    // line, whose 12 are doubled to 24.
    field->setWidth(100);
    EXPECT_NEAR(field->height(), 24, 0.001) << "the box got wider, the letters not";
    EXPECT_EQ(field->scaleX(), 2);
}

TEST(Text, DrawsLettersWithShadowAndColour) {
    Screen screen(60, 30);
    const auto field = screen.stage->add<TextField>(60, 24, "a a", squaresAt(20));
    field->setColor(0xFF0000);
    field->setShadow({4, 4}, 0x0000FF);
    // At size 20 the first square covers 2 to 18 across and 4 to 20 down. Its shadow reaches 22
    // and 24, so at 20, 22 only the shadow is seen.
    EXPECT_EQ(screen.at(10, 10), 0xFF0000u);
    EXPECT_EQ(screen.at(20, 22), 0x0000FFu);
    EXPECT_EQ(screen.at(30, 10), 0u) << "a blank";
    EXPECT_EQ(screen.at(50, 10), 0xFF0000u);
    field->setText("");
    EXPECT_EQ(screen.at(10, 10), 0u);
}

TEST(Text, IsSharpWhereverItRests) {
    Screen screen(20, 20);
    const auto box = screen.stage->add<Container>();
    box->add<TextField>(4, 4.8, "a", squaresAt(4));
    box->setScale(2, 1.5);
    box->setPosition(3.4, 5.3);
    screen.draw();
    // The letters have already been drawn at another fraction of a pixel when the box moves. Now
    // the square would go from 7.8 to 12.6 down, and row 12 would be only partly covered; it has
    // to be moved to whole pixels, 8 to 13.
    box->setPosition(3.4, 6.6);
    screen.draw();
    EXPECT_EQ(screen.at(7, 12), 0xFFFFFFu) << "the square stands on a whole pixel";
    EXPECT_EQ(screen.at(7, 13), 0u);
}

TEST(Text, FindsLettersInOtherFonts) {
    const TextLayout layout(U"aé漢ह", squaresAt(10), 100, 100);
    // The layout above has already registered the font through squaresAt().
    const auto font = Fonts::get("squares");
    EXPECT_FALSE(font->has(U'é'));
    EXPECT_EQ(layout.letters[0].font, font.get());
    EXPECT_EQ(layout.letters[1].font, Fonts::get("", true).get());
    EXPECT_TRUE(layout.letters[2].font->has(U'漢'));
    const auto missing = layout.letters[3].font->glyph(U'ह', {20, 20}, 0);
    EXPECT_GT(missing.place.height, 10) << "a letter nobody has is a box";
}

TEST(Text, RefusesBadFontsByName) {
    Lines log(Level::Error);
    const std::string whole = squares;
    const struct {
        std::string xml;
        Picture picture;
        const char* why;
    } rows[] = {
        {whole.substr(0, 300), white(8), "pars"},
        {"<TextureAtlas/>", white(8), "size"},
        {whole, white(4), "outside"},
        {whole, {}, "picture"},
        {std::string(whole).replace(whole.find("xoffset=\"1"), 10, "xoffset=\"1e30"), white(8), "xoffset"},
        {std::string(whole).replace(whole.find("10"), 2, "nan"), white(8), "size"},
    };
    for (const auto& row : rows) {
        EXPECT_EQ(readBitmapFont(row.picture, row.xml, "fonts/bad.fnt"), nullptr);
        EXPECT_THAT(log.last, AllOf(HasSubstr("fonts/bad.fnt"), HasSubstr(row.why)));
    }
    const auto file = std::filesystem::temp_directory_path() / "cut-short.ttf";
    // The length is given because the bytes contain zeros, at which a plain C string would end.
    // The stream is a temporary, so the file is written and closed before it is read below.
    std::ofstream(file) << std::string("\0\1\0\0\0\x11", 6) << "cut short";
    for (const std::string& bad : {file.string(), std::string("missing.ttf")}) {
        EXPECT_EQ(readOutlineFont(bad), nullptr);
        EXPECT_THAT(log.last, HasSubstr(bad));
    }
    std::filesystem::remove(file);
}

TEST(Utf8, ReadsAndWritesCharacters) {
    const struct {
        std::string text;
        std::u32string characters;
    } rows[] = {
        {"aé漢🙂", U"aé漢🙂"}, {"\xC3(", U"\uFFFD("},       {"\xC0\x80", U"\uFFFD"},
        {"a\xE6\xBC", U"a\uFFFD"},     {"\xED\xA0\x80", U"\uFFFD"}, {"\x80\xFF", U"\uFFFD\uFFFD"},
    };
    // A sequence that is cut off, too long for its character or a surrogate becomes one U+FFFD as
    // a whole, while stray bytes become one each. A good character after a broken start is kept,
    // like the bracket after \xC3.
    for (const auto& row : rows) EXPECT_EQ(fromUtf8(row.text), row.characters);
    EXPECT_EQ(toUtf8(U"aé漢🙂"), "aé漢🙂");
    // Line breaks, control characters and marks that turn the direction become blanks, and several
    // in a row become one.
    EXPECT_EQ(oneLine("é\r\nb\x1B[2J\u009Bc\u202E\u2028"), "é b [2J c ");
    // The zero-width space stays but doesn't part the blanks around it, so those after it are
    // dropped too.
    EXPECT_EQ(oneLine("hi  \u00A0\u200B\u2800 \u3000you"), "hi \u200Byou");
}

} // namespace
} // namespace platform

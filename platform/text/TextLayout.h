#pragma once

#include "platform/display/Geometry.h"
#include "platform/text/Font.h"

#include <limits>

namespace platform {

enum class HAlign { Left, Center, Right };
enum class VAlign { Top, Center, Bottom };

/// How a text is set.
struct TextStyle {
    /// A registered font; any other name gives the system's.
    std::string font;
    double size = 12;
    std::uint32_t color = 0;
    bool bold = false;
    HAlign hAlign = HAlign::Center;
    VAlign vAlign = VAlign::Center;
    double letterSpacing = 0, lineSpacing = 0;
    /// Lines break between words, and inside a word that is longer than a line.
    bool wrap = true;
    /// A text that doesn't fit its box is drawn smaller, without breaking words.
    bool shrink = false;
};

/// Where each letter of a text stands. A side of the box that is OPEN grows with the text.
struct TextLayout {
    static constexpr double OPEN = std::numeric_limits<double>::infinity();

    struct Letter {
        char32_t character;
        /// How often the direction has changed: odd where it is from right to left.
        std::uint8_t level = 0;
        /// A line may break behind it, though no blank follows.
        bool endsWord = false;
        const Font* font = nullptr;
        /// Where the pen stands for it, on the baseline and left of it.
        Point pen{};

        bool runsLeft() const { return level % 2 == 1; }
    };

    TextLayout() = default;
    TextLayout(std::u32string_view text, const TextStyle& style, double boxWidth, double boxHeight);

    /// One for each character, and a last one for the end of the text. Lines end with '\n' alone.
    std::vector<Letter> letters;
    /// The size that the letters have after shrinking.
    double size = 0;
    /// What the lines cover.
    Rect bounds;
    std::size_t lineCount = 0;

    /// Where the caret stands behind so many characters.
    double caret(std::size_t after) const;

private:
    /// Sets all lines at a size. Tells whether they fit the box without breaking a word.
    bool set(double atSize, const TextStyle& style, double boxWidth, double boxHeight);

    std::shared_ptr<const Font> font_;
};

} // namespace platform

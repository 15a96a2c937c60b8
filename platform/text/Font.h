#pragma once

#include "platform/display/Texture.h"

namespace platform {

/// A letter's picture in pixels, and where it stands from the pen, which runs along the baseline.
struct Glyph {
    Texture texture;
    Rect place;
};

/// The letters of a face. All measures are those of size 1.
class Font {
public:
    virtual ~Font();

    double lineHeight() const { return lineHeight_; }
    /// From the top of a line to its baseline.
    double baseline() const { return baseline_; }

    virtual bool has(char32_t letter) const = 0;
    /// Of a letter that it has. The system's font has a box for any other.
    virtual double advance(char32_t letter) const = 0;
    virtual double kerning(char32_t left, char32_t right) const = 0;

    /// The letter made for a size in pixels, which may differ across and down, so that it is always sharp.
    /// The shift, below 1, is how far the pen stands right of a whole pixel.
    Glyph glyph(char32_t letter, Point pixels, double shift) const;

protected:
    struct Drawing {
        Picture picture;
        /// Its top left corner, from the pen.
        int x = 0, y = 0;
    };
    virtual Drawing draw(char32_t letter, Point pixels, double shift) const = 0;

    double lineHeight_ = 1.2, baseline_ = 0.96;
    /// Beyond this size letters are enlarged.
    double largest_ = 256;
};

/// Reads a BMFont description; its picture is given. A font that can't be used is logged with the file's
/// name, and gives none.
std::shared_ptr<Font> readBitmapFont(const Picture& picture, std::string_view xml, const std::string& file);

/// Reads a TrueType or OpenType file. A font that can't be used is logged, and gives none.
std::shared_ptr<Font> readOutlineFont(const std::string& file);

/// The fonts that texts ask for by name.
class Fonts {
public:
    /// The first font of a name stays; none changes nothing.
    static void add(const std::string& name, std::shared_ptr<Font> font);
    static bool has(const std::string& name);
    /// The font of that name, or else the system's, which alone has a bold face.
    static std::shared_ptr<Font> get(const std::string& name, bool bold = false);
    /// The system's font that has a letter, or else a box for it.
    static const Font& having(char32_t letter, bool bold);
};

} // namespace platform

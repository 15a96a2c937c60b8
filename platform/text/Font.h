#pragma once

#include "platform/display/Texture.h"

namespace platform {

/// A letter's picture in pixels, and where it stands from the pen, which runs along the baseline.
struct Glyph {
    Texture picture;
    Rect place;
};

/// The letters of a face. All measures are those of size 1.
class Font {
public:
    virtual ~Font() = default;

    double lineHeight() const { return lineHeight_; }
    /// From the top of a line to its baseline.
    double baseline() const { return baseline_; }

    virtual bool has(char32_t letter) const = 0;
    /// A letter that isn't there measures, and looks, like a box.
    virtual double advance(char32_t letter) const = 0;
    virtual double kerning(char32_t left, char32_t right) const = 0;
    /// The letter at a size in pixels, which may differ across and down. The shift, below 1, is how far the
    /// pen stands right of a whole pixel.
    virtual Glyph glyph(char32_t letter, Point pixels, double shift) const = 0;

protected:
    double lineHeight_ = 1.2, baseline_ = 0.96;
};

/// Reads a BMFont description; its picture is given. What is wrong is logged with the file's name, and gives
/// none.
std::shared_ptr<Font> readBitmapFont(const Texture& picture, std::string_view xml, const std::string& file);

/// Reads a TrueType or OpenType file, drawn at each size it is seen at, so that it is always sharp. A file
/// that can't be read is logged; its letters are boxes.
std::shared_ptr<Font> readOutlineFont(const std::string& file);

/// The fonts that texts ask for by name.
class Fonts {
public:
    static void add(const std::string& name, std::shared_ptr<Font> font);
    static bool has(const std::string& name);
    /// The font of that name, or else the system's, which alone has a bold face.
    static std::shared_ptr<Font> get(const std::string& name, bool bold = false);
    /// What else there is to choose from than the usual places.
    static void setSystem(const std::string& plainFile, const std::string& boldFile);
};

} // namespace platform

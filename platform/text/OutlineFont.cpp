/*
 * Measures and draws the letters of a scalable font file through FreeType. The constructor opens
 * the face and throws if it can't be used, which readOutlineFont() turns into a log entry and a
 * null pointer. Measures are read in the font's own units and divided by the em, while pictures
 * are made for a size in pixels. Both go through the one face, whose glyph slot holds just the
 * letter loaded last.
 */
#include "platform/core/Log.h"
#include "platform/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_OUTLINE_H

#include <algorithm>
#include <stdexcept>

namespace platform {

namespace {

const Logger logger("platform::OutlineFont");

std::shared_ptr<FT_LibraryRec_> openLibrary() {
    FT_Library library = nullptr;
    if (FT_Init_FreeType(&library)) throw std::runtime_error("FreeType doesn't start");
    return {library, FT_Done_FreeType};
}

class OutlineFont final : public Font {
public:
    explicit OutlineFont(const std::string& file) {
        FT_Face face = nullptr;
        if (FT_New_Face(library_.get(), file.c_str(), 0, &face))
            throw std::runtime_error("it is missing or no font");
        // Owned before the next check, so that a throw there closes the face.
        face_.reset(face);
        // The H stays in the glyph slot, in font units, for the baseline below.
        if (!FT_IS_SCALABLE(face) || FT_Load_Char(face, 'H', FT_LOAD_NO_SCALE))
            throw std::runtime_error("it has no outlines");
        em_ = face->units_per_EM;
        // Capitals stand in the middle of a line, so that a label is centred on its button.
        lineHeight_ = std::max<double>(face->height, face->ascender - face->descender) / em_;
        // The same room is left above and below an H: with a line of 1.2 and an H of 0.7 the
        // baseline is at 0.95, which leaves 0.25 on both sides.
        baseline_ = (lineHeight_ + double(face->glyph->metrics.horiBearingY) / em_) / 2;
    }

    // Index 0 is the font's sign for a missing letter.
    bool has(char32_t letter) const override { return index(letter) != 0; }
    double advance(char32_t letter) const override {
        FT_Fixed units = 0;
        FT_Get_Advance(face_.get(), index(letter), FT_LOAD_NO_SCALE, &units);
        return double(units) / em_;
    }
    double kerning(char32_t left, char32_t right) const override {
        FT_Vector units{};
        FT_Get_Kerning(face_.get(), index(left), index(right), FT_KERNING_UNSCALED, &units);
        return double(units.x) / em_;
    }

private:
    unsigned index(char32_t letter) const { return FT_Get_Char_Index(face_.get(), letter); }

    Drawing draw(char32_t letter, Point pixels, double shift) const override {
        // FreeType counts in 64ths of a point, and at 72 dots per inch a point is a pixel: 12.5
        // pixels become 800.
        FT_Set_Char_Size(face_.get(), FT_F26Dot6(pixels.x * 64), FT_F26Dot6(pixels.y * 64), 72, 72);
        if (FT_Load_Glyph(face_.get(), index(letter), FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) return {};
        const auto slot = face_->glyph;
        // Moved before it is rendered, so that the smoothing of the edges fits the shift; 0.25 is
        // 16 units.
        FT_Outline_Translate(&slot->outline, FT_Pos(shift * 64), 0);
        // A blank has no pixels and ends here with an empty drawing.
        if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) || !slot->bitmap.buffer) return {};
        const int width = int(slot->bitmap.width), height = int(slot->bitmap.rows);
        // All is white, and only each fourth byte takes the letter's coverage. Rows in the source
        // are a pitch apart, which may be more than the width.
        std::vector<std::uint8_t> white(std::size_t(width) * height * 4, 255);
        for (int y = 0, at = 3; y < height; ++y)
            for (int x = 0; x < width; ++x, at += 4)
                white[at] = slot->bitmap.buffer[y * slot->bitmap.pitch + x];
        // FreeType measures the top upwards from the baseline, a drawing downwards.
        return {Picture(width, height, white), slot->bitmap_left, -slot->bitmap_top};
    }

    struct CloseFace {
        void operator()(FT_Face face) const { FT_Done_Face(face); }
    };
    // One library serves all these fonts. It is declared before the face, so that it is released
    // after it.
    std::shared_ptr<FT_LibraryRec_> library_ = [] {
        static const auto library = openLibrary();
        return library;
    }();
    std::unique_ptr<FT_FaceRec_, CloseFace> face_;
    double em_ = 1;
};

} // namespace

std::shared_ptr<Font> readOutlineFont(const std::string& file) {
    try {
        return std::make_shared<OutlineFont>(file);
    } catch (const std::exception& error) {
        logger.error("The font {0} can't be used: {1}", file, error.what());
        return nullptr;
    }
}

} // namespace platform

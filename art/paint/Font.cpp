/*
 * Turns one font into a picture of its characters and an XML text that says where each of them
 * stands, how far it advances and which pairs are kerned. writeFont measures a capital H for the
 * line, draws the characters that the font has, packs their pictures onto one page and then
 * measures the pairs. Setter holds one text at a time, so its measures and glyph() speak of
 * whatever set() laid out last.
 */
#include "art/Output.h"

#include <cmath>
#include <fstream>
#include <pango/pangocairo.h>
#include <sstream>

namespace art {
namespace {

// left and top place the picture's corner relative to the layout's origin, in whole pixels.
// advance keeps its fraction, because kerning is worked out from it.
struct Glyph {
    char32_t code = 0;
    Canvas picture{1, 1};
    double left = 0, top = 0, advance = 0;
};

// Sets short texts in one font, without help from any other.
class Setter {
public:
    Setter(const std::string& font, int size) : layout_(pango_cairo_create_layout(canvas_), g_object_unref) {
        std::unique_ptr<PangoFontDescription, decltype(&pango_font_description_free)> description(
            pango_font_description_from_string(font.c_str()), pango_font_description_free);
        // An absolute size is in device units, so the size means pixels and doesn't depend on a
        // resolution, as points would.
        pango_font_description_set_absolute_size(description.get(), size * PANGO_SCALE);
        pango_layout_set_font_description(layout_.get(), description.get());
        PangoAttrList* attributes = pango_attr_list_new();
        // With fallback off, a character that the font lacks is counted as unknown, which is what
        // set() reports.
        pango_attr_list_insert(attributes, pango_attr_fallback_new(false));
        // A ligature would join two letters into one glyph, and the width of a pair would no
        // longer tell its kerning.
        pango_attr_list_insert(attributes, pango_attr_font_features_new("liga=0"));
        pango_layout_set_attributes(layout_.get(), attributes);
        pango_attr_list_unref(attributes);
        std::unique_ptr<cairo_font_options_t, decltype(&cairo_font_options_destroy)> options(
            cairo_font_options_create(), cairo_font_options_destroy);
        // Advances stay unrounded, so that tenths of a pixel survive into the XML.
        cairo_font_options_set_hint_metrics(options.get(), CAIRO_HINT_METRICS_OFF);
        cairo_font_options_set_hint_style(options.get(), CAIRO_HINT_STYLE_NONE);
        pango_cairo_context_set_font_options(pango_layout_get_context(layout_.get()), options.get());
        // The layout already exists, so it has to be told that its context has changed.
        pango_layout_context_changed(layout_.get());
    }

    // False if the font doesn't have it.
    bool set(std::initializer_list<char32_t> codes) {
        std::string text;
        for (char32_t code : codes) {
            char utf8[6];
            // g_unichar_to_utf8 writes no closing zero; the length it returns is what bounds the
            // append.
            text.append(utf8, g_unichar_to_utf8(code, utf8));
        }
        pango_layout_set_text(layout_.get(), text.c_str(), text.size());
        // The ink box encloses what is painted, the logical box gives the advance and the line
        // height; both are in Pango units.
        pango_layout_get_extents(layout_.get(), &ink_, &logical_);
        return !pango_layout_get_unknown_glyphs_count(layout_.get());
    }

    double advance() const { return logical_.width / double(PANGO_SCALE); }
    double lineHeight() const { return logical_.height / double(PANGO_SCALE); }
    double inkHeight() const { return ink_.height / double(PANGO_SCALE); }
    double base() const { return pango_layout_get_baseline(layout_.get()) / double(PANGO_SCALE); }

    // The code is only stored: the shape comes from the layout, so set() must have been called
    // with the same code just before.
    Glyph glyph(char32_t code) {
        auto pixels = [](int units) { return units / double(PANGO_SCALE); };
        // Rounding outwards and adding one keeps at least a pixel free on each side. Ink from 1.3
        // to 8.5 gives left 0 and width 9 - 0 + 1 = 10; ink of no width still gives 2 or 3 pixels,
        // never an empty picture.
        double left = std::floor(pixels(ink_.x)) - 1, top = std::floor(pixels(ink_.y)) - 1;
        Canvas picture(std::ceil(pixels(ink_.x + ink_.width)) - left + 1,
                       std::ceil(pixels(ink_.y + ink_.height)) - top + 1);
        cairo_set_source_rgb(picture, 1, 1, 1);
        cairo_move_to(picture, -left, -top);
        pango_cairo_layout_path(picture, layout_.get());
        cairo_fill(picture);
        return {code, picture, left, top, advance()};
    }

private:
    // Must stay above layout_: members are initialised in the order of declaration, and the layout
    // is created from this canvas.
    Canvas canvas_{1, 1};
    std::shared_ptr<PangoLayout> layout_;
    PangoRectangle ink_{}, logical_{};
};

} // namespace

void writeFont(const Sheet& sheet, const std::filesystem::path& folder) {
    const Row& row = sheet.rows.at(0);
    Setter setter(row.layers.at(0).text, row.height);
    // The line height, the capital's height and the baseline below are all read from this H, so
    // nothing else may be set in between.
    setter.set({U'H'});
    // Lines have room between them, and capitals stand in the middle of theirs: centred, as labels should.
    double lineHeight = setter.lineHeight() * 1.2;
    // With a line of 120 and capitals of 70 the baseline is at 95, which leaves 25 above and 25
    // below them. If Pango has its baseline at 80, lower is 15, the shift that brings each glyph
    // from Pango's line into this one.
    long base = std::lround((lineHeight + setter.inkHeight()) / 2), lower = base - std::lround(setter.base());
    std::vector<char32_t> codes;
    // The gap from 0x7f to 0x9f holds control characters, which have no picture.
    for (char32_t code = 0x20; code < 0x180; code++)
        if (code < 0x7f || code > 0x9f) codes.push_back(code);
    for (char32_t code : U"–—‘’‚“”„•…™€₦₩₪₫₱₴₹₺₽")
        if (code) codes.push_back(code);

    std::vector<Glyph> glyphs;
    std::vector<Spot> spots;
    for (char32_t code : codes) {
        if (!setter.set({code})) continue;
        glyphs.push_back(setter.glyph(code));
        spots.push_back({0, 0, glyphs.back().picture.width(), glyphs.back().picture.height()});
    }
    // The result is read as one spot for each glyph in the old order, followed by one more that
    // holds the size of the page.
    spots = pack(spots);
    Spot page = spots.back();
    Canvas all(page.width, page.height);
    std::string name = std::filesystem::path(sheet.path).filename();
    std::ostringstream text;
    text << "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<font>\n"
         << "    <info face=\"" << name << "\" size=\"" << row.height << "\" unicode=\"1\" smooth=\"1\"/>\n"
         << "    <common lineHeight=\"" << std::lround(lineHeight) << "\" base=\"" << base << "\" scaleW=\""
         << page.width << "\" scaleH=\"" << page.height << "\" pages=\"1\"/>\n"
         << "    <pages>\n        <page id=\"0\" file=\"" << name
         << ".png\"/>\n    </pages>\n    <chars count=\"" << glyphs.size() << "\">\n";
    for (size_t i = 0; i < glyphs.size(); i++) {
        auto& [code, picture, left, top, advance] = glyphs[i];
        all.put(picture, spots[i].x, spots[i].y);
        text << "        <char id=\"" << uint32_t(code) << "\" x=\"" << spots[i].x << "\" y=\"" << spots[i].y
             << "\" width=\"" << spots[i].width << "\" height=\"" << spots[i].height << "\" xoffset=\""
             << left << "\" yoffset=\"" << top + lower << "\" xadvance=\"" << std::lround(advance * 10) / 10.0
             << "\" page=\"0\" chnl=\"15\"/>\n";
    }
    text << "    </chars>\n    <kernings>\n";
    for (auto& first : glyphs)
        for (auto& second : glyphs) {
            if (first.code > 0x7e || second.code > 0x7e) continue;
            // This replaces the text in the setter, so the single advances come from the stored
            // glyphs.
            setter.set({first.code, second.code});
            // Advances of 20 and 18 with a pair 35.2 wide give -2.8. Differences that round to
            // less than half a pixel are left out.
            double kerning = std::lround((setter.advance() - first.advance - second.advance) * 10) / 10.0;
            if (std::abs(kerning) >= 0.5)
                text << "        <kerning first=\"" << uint32_t(first.code) << "\" second=\""
                     << uint32_t(second.code) << "\" amount=\"" << kerning << "\"/>\n";
        }
    text << "    </kernings>\n</font>\n";
    writePicture(all, folder / (sheet.path + ".png"));
    std::ofstream(folder / (sheet.path + ".fnt")) << text.str();
}

} // namespace art

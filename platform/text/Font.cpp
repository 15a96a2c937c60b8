#include "platform/text/Font.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <unordered_map>
#include <utility>

namespace platform {

namespace {

struct GlyphKey {
    const Font* font;
    char32_t letter;
    /// In 64ths of a pixel; the shift in quarters.
    long across, down, shift;
    auto operator<=>(const GlyphKey&) const = default;
};

/// The texture that holds the letters drawn so far. When it is full, a new one is begun; texts that show
/// letters of the old one keep it.
class GlyphSheet {
public:
    std::map<GlyphKey, Glyph> glyphs;

    /// Every letter has a clear edge of a pixel, so that it may lie between pixels while it moves.
    Texture add(const Picture& picture) {
        const int width = picture.width() + 2, height = picture.height() + 2;
        if (width > SIDE || height > SIDE) return {};
        if (x_ + width > SIDE) {
            x_ = 0;
            y_ += std::exchange(rowHeight_, 0);
        }
        if (!texture_ || y_ + height > SIDE) {
            texture_ = Texture(Picture(SIDE, SIDE, std::vector<std::uint8_t>(SIDE * SIDE * 4), "letters"));
            glyphs.clear();
            x_ = y_ = rowHeight_ = 0;
        }
        texture_.write(x_ + 1, y_ + 1, picture);
        rowHeight_ = std::max(rowHeight_, height);
        return texture_.part(
            {double(std::exchange(x_, x_ + width)), double(y_), double(width), double(height)});
    }

private:
    static constexpr int SIDE = 512;
    Texture texture_;
    int x_ = 0, y_ = 0, rowHeight_ = 0;
};

/// What is left where there is no font at all: every letter is a box.
class BoxFont final : public Font {
    bool has(char32_t) const override { return true; }
    double advance(char32_t) const override { return 0.6; }
    double kerning(char32_t, char32_t) const override { return 0; }
    Drawing draw(char32_t, Point pixels, double) const override {
        const int width = 1 + int(pixels.x / 2), height = 1 + int(pixels.y * 0.7);
        return {Picture(width, height, std::vector<std::uint8_t>(std::size_t(width * height * 4), 255)), 0,
                -height};
    }
};

/// The system's fonts of one weight. Each has letters that those before it lack, and is opened when one of
/// them is wanted. Any of them may be missing.
struct Face {
    std::deque<std::string> files;
    std::vector<std::shared_ptr<Font>> fonts;

    const std::shared_ptr<Font>& having(char32_t letter) {
        for (std::size_t at = 0; at < fonts.size() || open(); ++at)
            if (fonts[at]->has(letter)) return fonts[at];
        if (fonts.empty()) fonts.push_back(std::make_shared<BoxFont>());
        return fonts.front();
    }

    bool open() {
        std::shared_ptr<Font> font;
        while (!font && !files.empty()) {
            font = readOutlineFont(files.front());
            files.pop_front();
        }
        if (font) fonts.push_back(font);
        return font != nullptr;
    }
};

struct Registry {
    GlyphSheet sheet;
    std::unordered_map<std::string, std::shared_ptr<Font>> named;
    Face plain{{"/usr/share/fonts/truetype/lato/Lato-Regular.ttf",
                "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf", "/usr/share/fonts/truetype/tlwg/Loma.ttf",
                "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc"}};
    Face bold{{"/usr/share/fonts/truetype/lato/Lato-Black.ttf",
               "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf",
               "/usr/share/fonts/truetype/tlwg/Loma-Bold.ttf",
               "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc"}};
};

Registry& registry() {
    static Registry all;
    return all;
}

Face& system(bool bold) { return bold ? registry().bold : registry().plain; }

} // namespace

Font::~Font() {
    std::erase_if(registry().sheet.glyphs, [&](const auto& entry) { return entry.first.font == this; });
}

Glyph Font::glyph(char32_t letter, Point pixels, double shift) const {
    const double enlarged = std::max({1.0, pixels.x / largest_, pixels.y / largest_});
    const GlyphKey key{this, letter, std::lround(pixels.x / enlarged * 64),
                       std::lround(pixels.y / enlarged * 64), std::lround(shift * 4)};
    auto& sheet = registry().sheet;
    auto found = sheet.glyphs.find(key);
    if (found == sheet.glyphs.end()) {
        const Point size{double(key.across) / 64, double(key.down) / 64};
        const auto [picture, x, y] = draw(letter, size, double(key.shift) / 4);
        Glyph made;
        if (picture)
            made = {sheet.add(picture), {x - 1.0, y - 1.0, picture.width() + 2.0, picture.height() + 2.0}};
        found = sheet.glyphs.emplace(key, std::move(made)).first;
    }
    const auto& [texture, place] = found->second;
    return {texture,
            {place.x * enlarged, place.y * enlarged, place.width * enlarged, place.height * enlarged}};
}

void Fonts::add(const std::string& name, std::shared_ptr<Font> font) {
    if (font) registry().named.emplace(name, std::move(font));
}

bool Fonts::has(const std::string& name) { return registry().named.contains(name); }

std::shared_ptr<Font> Fonts::get(const std::string& name, bool bold) {
    const auto found = registry().named.find(name);
    if (found != registry().named.end()) return found->second;
    return system(bold).having(U'H');
}

const Font& Fonts::having(char32_t letter, bool bold) { return *system(bold).having(letter); }

} // namespace platform

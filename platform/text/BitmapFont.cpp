/*
 * Makes a font from a picture of letters and an XML description of where each one lies. The
 * constructor checks the measures and stores advances and kernings as shares of the font's size,
 * so that they fit any size of text. Drawing shrinks a letter by the area its pixels cover.
 * Whatever is wrong while reading is thrown, and readBitmapFont turns it into a log line and a
 * null pointer.
 */
#include "platform/core/Log.h"
#include "platform/text/Font.h"

#include <pugixml.hpp>

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <unordered_map>

namespace platform {

namespace {

const Logger logger("platform::BitmapFont");

/// A number of pixels.
double measure(const pugi::xml_node& node, const char* name, double otherwise = 0) {
    const double value = node.attribute(name).as_double(otherwise);
    // Written as a negation so that NaN fails too. The limit also keeps the later conversions to
    // int in range.
    if (!(std::abs(value) <= 4096))
        throw std::runtime_error(std::string("its ") + name + " is out of all measure");
    return value;
}

/// Letters cut from a picture, which are scaled to each size with every pixel of theirs counted.
class BitmapFont final : public Font {
public:
    BitmapFont(const Picture& picture, const pugi::xml_node& font) : picture_(picture) {
        const auto common = font.child("common");
        const double lineHeight = measure(common, "lineHeight");
        // The size may be negative, and only its amount counts. Without one, the line height
        // stands in.
        size_ = std::abs(measure(font.child("info"), "size", lineHeight));
        if (lineHeight < 1 || size_ < 1) throw std::runtime_error("it has no size");
        // Above this size Font::glyph enlarges a finished picture instead of asking for a larger
        // one.
        largest_ = std::min(largest_, size_);
        lineHeight_ = lineHeight / size_;
        baseline_ = measure(common, "base", lineHeight) / size_;
        for (const auto& row : font.child("chars").children("char")) {
            const auto number = [&](const char* name) { return measure(row, name); };
            // The top is counted from the baseline, so it is negative above it: a yoffset of 10
            // with a base of 30 gives -20. Offsets stay in pixels of the picture, while the
            // advance is a share of the size.
            const Letter letter{int(number("x")),          int(number("y")),
                                int(number("width")),      int(number("height")),
                                number("xoffset"),         number("yoffset") - baseline_ * size_,
                                number("xadvance") / size_};
            // Drawing reads the pixels without a test of its own and relies on this one.
            if (letter.x < 0 || letter.y < 0 || letter.width < 0 || letter.height < 0
                || letter.width > picture.width() - letter.x || letter.height > picture.height() - letter.y)
                throw std::runtime_error("a letter lies outside its picture");
            letters_[row.attribute("id").as_uint()] = letter;
        }
        if (letters_.empty()) throw std::runtime_error("it has no letters");
        for (const auto& row : font.child("kernings").children("kerning"))
            kernings_[pair(row.attribute("first").as_uint(), row.attribute("second").as_uint())] =
                measure(row, "amount") / size_;
    }

    bool has(char32_t letter) const override { return letters_.contains(letter); }
    // Throws if the font lacks the letter, so has() must be asked first; draw needs the same.
    double advance(char32_t letter) const override { return letters_.at(letter).advance; }
    double kerning(char32_t left, char32_t right) const override {
        const auto found = kernings_.find(pair(left, right));
        return found == kernings_.end() ? 0 : found->second;
    }

private:
    struct Letter {
        int x, y, width, height;
        double left, top, advance;
    };
    // The left letter fills the upper 32 bits, so AV and VA are different keys.
    static std::uint64_t pair(char32_t left, char32_t right) { return std::uint64_t{left} << 32 | right; }

    Drawing draw(char32_t code, Point pixels, double shift) const override {
        const Letter& letter = letters_.at(code);
        const Scaled across(letter.left, letter.width, pixels.x / size_, shift);
        const Scaled down(letter.top, letter.height, pixels.y / size_, 0);
        std::vector<std::uint8_t> rgba;
        for (const auto& row : down.pixels)
            for (const auto& column : across.pixels) {
                double sum[4] = {};
                for (const auto& [y, high] : row)
                    for (const auto& [x, wide] : column) {
                        const auto* pixel =
                            &picture_
                                 .pixels()[4 * (std::size_t(letter.y + y) * picture_.width() + letter.x + x)];
                        for (int i = 0; i < 4; ++i) sum[i] += high * wide * pixel[i];
                    }
                for (int i = 0; i < 3; ++i)
                    rgba.push_back(std::uint8_t(sum[3] > 0 ? std::lround(255 * sum[i] / sum[3]) : 255));
                rgba.push_back(std::uint8_t(std::lround(sum[3])));
            }
        const int width = int(across.pixels.size()), height = int(down.pixels.size());
        if (width == 0 || height == 0) return {};
        return {Picture(width, height, rgba), across.start, down.start};
    }

    /// One direction of a letter that is made smaller: for each pixel it touches, which of its own lie there,
    /// and what share of the pixel they fill.
    struct Scaled {
        Scaled(double offset, int size, double scale, double shift) {
            const double begin = offset * scale + shift;
            start = int(std::floor(begin));
            // The small deduction keeps a rounding error from adding a pixel that is all but
            // empty. An offset of 3, a size of 8 and a scale of 0.5 reach from 1.5 to 5.5, which
            // touches pixels 1 to 5.
            const int end = int(std::ceil(begin + size * scale - 0.001));
            for (int at = start; at < end; ++at) {
                // The pixel's edges, in the letter's own pixels and cut off at its ends. In the
                // example above, pixel 1 takes half its area from own pixel 0, and pixel 2 takes
                // half each from 1 and 2.
                const double from = std::max(0.0, (at - begin) / scale);
                const double to = std::min<double>(size, (at + 1 - begin) / scale);
                auto& shares = pixels.emplace_back();
                for (int own = int(from); own < to; ++own)
                    shares.emplace_back(own, scale * (std::min(to, own + 1.0) - std::max<double>(from, own)));
            }
        }
        int start;
        std::vector<std::vector<std::pair<int, double>>> pixels;
    };

    const Picture picture_;
    double size_;
    std::unordered_map<char32_t, Letter> letters_;
    std::unordered_map<std::uint64_t, double> kernings_;
};

} // namespace

std::shared_ptr<Font> readBitmapFont(const Picture& picture, std::string_view xml, const std::string& file) {
    try {
        pugi::xml_document document;
        const auto read = document.load_buffer(xml.data(), xml.size());
        if (!read) throw std::runtime_error(read.description());
        if (!picture) throw std::runtime_error("its picture can't be read");
        // Without a font element all measures read as 0, and the constructor rejects it for having
        // no size.
        return std::make_shared<BitmapFont>(picture, document.child("font"));
    } catch (const std::exception& error) {
        logger.error("The font {0} can't be used: {1}", file, error.what());
        return nullptr;
    }
}

} // namespace platform

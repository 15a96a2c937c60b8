/*
 * Builds a button around its label: the text is measured first, then two plates are made to fit
 * and the text is laid on top. The plates are tinted white discs, cut into nine slices.
 */
#include "src/app/common/ui/TextButton.h"

#include "platform/text/TextField.h"

#include <cmath>

namespace bingo {

using platform::Rect;
using platform::TextField;

std::shared_ptr<platform::NineSlice> plate(const Rect& place, std::uint32_t rgb, double radius) {
    const int size = 2 * static_cast<int>(std::ceil(radius)) + 2;
    std::vector<std::uint8_t> pixels;
    for (int i = 0; i < size * size; ++i) {
        const auto fromMiddle = [&](int at) { return std::max(0.0, std::abs(at + 0.5 - size / 2.0) - 1); };
        // Opacity falls from 1 to 0 across about one pixel at the rim, which smooths the curve.
        const double inside = radius + 0.5 - std::hypot(fromMiddle(i % size), fromMiddle(i / size));
        pixels.insert(pixels.end(),
                      {255, 255, 255, static_cast<std::uint8_t>(255 * std::clamp(inside, 0.0, 1.0))});
    }
    const platform::Texture round(platform::Picture(size, size, pixels));
    auto plate = platform::make<platform::NineSlice>(round, Rect{size / 2.0 - 1, size / 2.0 - 1, 2, 2});
    plate->setPlace(place);
    plate->setTint(rgb);
    return plate;
}

TextButton::TextButton(std::string label, double fontSize) {
    const auto text = platform::make<TextField>(
        0, 0, std::move(label), platform::TextStyle{.size = fontSize, .color = 0xFFFFFF, .bold = true});
    // The field starts at 0 by 0 and must grow before its width is read below.
    text->setGrow(TextField::Grow::Both);
    text->setShadow({0, fontSize / 16}, 0x1B6B1E);
    // At size 32 the button is 64 high and at least 160 wide, however short the label.
    const double width = std::max(text->width() + fontSize * 2, fontSize * 5), height = fontSize * 2;
    // The darker plate is a sixth of the font size taller, and shows as an edge below the green
    // one.
    add(plate({0, 0, width, height + fontSize / 6}, 0x1B6B1E, fontSize / 2));
    add(plate({0, 0, width, height}, 0x3FA93A, fontSize / 2));
    text->setPosition((width - text->width()) / 2, (height - text->height()) / 2);
    add(text);
}

} // namespace bingo

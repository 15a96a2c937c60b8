/*
 * Draws a white disc with a soft rim pixel by pixel, cuts it into nine slices so that the corners
 * keep their shape, and tints it.
 */
#include "src/app/common/ui/Plate.h"

#include <algorithm>
#include <cmath>

namespace bingo {

std::shared_ptr<platform::NineSlice> plate(const platform::Rect& place, std::uint32_t rgb, double radius) {
    // A disc, two pixels of which in the middle are stretched.
    const int size = 2 * static_cast<int>(std::ceil(radius)) + 2;
    const double middle = size / 2.0;
    std::vector<std::uint8_t> pixels;
    for (int i = 0; i < size * size; ++i) {
        const auto beyond = [&](int at) { return std::max(0.0, std::abs(at + 0.5 - middle) - 1); };
        // For radius 28 the size is 58: the outermost pixel of a middle row gets 28.5 - 27.5 = 1
        // and is opaque, a corner pixel falls below 0 and is clear.
        const double inside = radius + 0.5 - std::hypot(beyond(i % size), beyond(i / size));
        pixels.insert(pixels.end(),
                      {255, 255, 255, static_cast<std::uint8_t>(255 * std::clamp(inside, 0.0, 1.0))});
    }
    auto plate = platform::make<platform::NineSlice>(platform::Texture(platform::Picture(size, size, pixels)),
                                                     platform::Rect{middle - 1, middle - 1, 2, 2});
    plate->setPlace(place);
    plate->setTint(rgb);
    return plate;
}

} // namespace bingo

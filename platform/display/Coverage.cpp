/*
 * Sorts a picture's blocks of 8 by 8 pixels into clear, mixed and solid, and stores running sums
 * of these kinds, so that a rectangle of any size is judged by four lookups.
 */
#include "platform/display/Coverage.h"

#include <algorithm>
#include <cstring>

namespace platform {

// Expects the rows without gaps between them. The extra column and row of zeros serve as the left
// and top edge: a width of 20 gives 3 blocks and 4 sums across.
Coverage::Coverage(const std::uint8_t* rgba, int width, int height)
    : across_((width + BLOCK - 1) / BLOCK + 1) {
    sums_.assign(across_, 0);
    // The bits that all pixels of a column have, and those that any has.
    std::vector<std::uint32_t> all, any;
    for (int top = 0; top < height; top += BLOCK) {
        all.assign(width, ~0U), any.assign(width, 0);
        for (int y = top; y < std::min(top + BLOCK, height); ++y)
            for (int x = 0; x < width; ++x, rgba += 4) {
                std::uint32_t pixel;
                std::memcpy(&pixel, rgba, 4);
                all[x] &= pixel, any[x] |= pixel;
            }
        sums_.push_back(0);
        for (int left = 0, row = 0; left < width; left += BLOCK) {
            for (int x = left + 1; x < std::min(left + BLOCK, width); ++x)
                all[left] &= all[x], any[left] |= any[x];
            // Clear needs all four bytes to be 0 in each pixel; colour left at alpha 0 makes a
            // block mixed.
            row += all[left] >> 24 == 255 ? Solid : any[left] ? Mixed : Clear;
            sums_.push_back(sums_[sums_.size() - across_] + row);
        }
    }
}

Coverage::Kind Coverage::of(int left, int top, int right, int bottom) const {
    // Blocks touched only in part count whole. The corners must lie inside the picture, or the
    // lookups leave the table.
    left /= BLOCK, top /= BLOCK, right = right / BLOCK + 1, bottom = bottom / BLOCK + 1;
    const auto at = [this](int x, int y) { return sums_[y * across_ + x]; };
    const int sum = static_cast<int>(at(right, bottom) - at(left, bottom) - at(right, top) + at(left, top));
    // With Solid as 2, a part touching 3 by 2 blocks is solid only at a sum of 12.
    return sum == 0 ? Clear : sum == (right - left) * (bottom - top) * Solid ? Solid : Mixed;
}

} // namespace platform

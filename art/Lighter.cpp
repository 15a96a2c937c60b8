/*
 * Shrinks a picture by choosing its new width and height separately. kept() asks isSoft() how well
 * pixels could be guessed from their neighbours along that side, and stb_image_resize does the
 * scaling.
 */
#include "art/Lighter.h"

#include <algorithm>

#define STB_IMAGE_RESIZE_IMPLEMENTATION
#pragma GCC diagnostic ignored "-Wunused-parameter"
#include <stb/stb_image_resize.h>

namespace art {
namespace {

constexpr int large = 200 * 200, narrowest = 48;

// Whether every pixel is nearly the mean of the two that lie so far before and behind it.
bool isSoft(const Canvas& picture, int across, int down) {
    constexpr int unseen = 6; // of 255
    // The step is in bytes, four to a pixel. Margins of the same distance keep both neighbours
    // inside the picture.
    const int stride = picture.stride(), step = across * 4 + down * stride,
              end = (picture.width() - across) * 4;
    for (int y = down; y < picture.height() - down; y++) {
        const unsigned char* row = picture.pixels() + size_t(y) * stride;
        int most = 0;
        for (int x = across * 4; x < end; x++)
            most = std::max(most, std::abs(row[x - step] + row[x + step] - 2 * row[x]));
        // The sum is twice the distance from the mean, hence the 2: neighbours 100 and 120 around
        // 104 give 220 - 208 = 12, which just passes.
        if (most > 2 * unseen) return false;
    }
    return true;
}

// How many pixels a side keeps.
int kept(const Canvas& picture, int side, int across, int down) {
    if (side < narrowest) return side;
    // The stronger cut is tried first: a soft side of 400 becomes 100, or else 200.
    for (const int step : {4, 2})
        if (isSoft(picture, across * step, down * step)) return side / step;
    // 300 by 200 is 60000 pixels, so sides that aren't soft become 225 and 150.
    return picture.width() * picture.height() < large ? side : side * 3 / 4;
}

} // namespace

Canvas lighter(const Canvas& picture) {
    const int width = kept(picture, picture.width(), 1, 0), height = kept(picture, picture.height(), 0, 1);
    if (width == picture.width() && height == picture.height()) return picture;
    const Canvas result(width, height);
    // Cairo's colours are already multiplied by alpha, so all four channels are scaled alike.
    stbir_resize_uint8_generic(picture.pixels(), picture.width(), picture.height(), picture.stride(),
                               result.pixels(), width, height, result.stride(), 4, STBIR_ALPHA_CHANNEL_NONE,
                               0, STBIR_EDGE_CLAMP, STBIR_FILTER_CATMULLROM, STBIR_COLORSPACE_LINEAR,
                               nullptr);
    // Cairo must be told that its pixels were changed behind its back.
    cairo_surface_mark_dirty(cairo_get_target(result));
    return result;
}

} // namespace art

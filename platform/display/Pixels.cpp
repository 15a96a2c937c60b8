/*
 * Works through pixels as 32-bit numbers, two colours to a multiplication or sum, with an empty
 * byte above each to take the carry. Alpha is taken from the top byte, so this relies on a
 * little-endian processor.
 */
#include "platform/display/Pixels.h"

#include <sys/mman.h>

#include <algorithm>
#include <cstring>
#include <vector>

namespace platform::pixels {

namespace {

/// Every second byte of a pixel: two colours are worked out at a time.
constexpr std::uint32_t TWO = 0xFF00FF;

// Copied rather than cast, as the bytes needn't be aligned for a 32-bit number.
std::uint32_t read(const std::uint8_t* at) {
    std::uint32_t pixel;
    std::memcpy(&pixel, at, 4);
    return pixel;
}

void write(std::uint8_t* at, std::uint32_t pixel) { std::memcpy(at, &pixel, 4); }

} // namespace

std::shared_ptr<std::uint8_t[]> roomFor(std::size_t bytes) {
    constexpr std::size_t page = 2 << 20;
    if (bytes < page) return std::make_shared_for_overwrite<std::uint8_t[]>(bytes);
    // Not from the heap, where the wish for large pages would outlast the picture and keep its hole filled.
    void* room = mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    if (room == MAP_FAILED) throw std::bad_alloc();
    madvise(room, bytes, MADV_HUGEPAGE);
    return {static_cast<std::uint8_t*>(room), [bytes](std::uint8_t* all) { munmap(all, bytes); }};
}

void multiply(std::uint8_t* rgba, std::size_t count) {
    for (std::size_t i = 0; i < count; ++i) {
        const std::uint32_t pixel = read(rgba + 4 * i), alpha = pixel >> 24;
        const auto product = [alpha](std::uint32_t two) {
            // Divides by 255 with rounding, without a division: 200 at alpha 128 gives 25728, plus
            // its upper byte 100 is 25828, and >> 8 leaves 100. At most 65407 comes out, so
            // nothing spills into the other colour.
            const std::uint32_t result = two * alpha + 0x800080;
            return (result + (result >> 8 & TWO)) >> 8 & TWO;
        };
        write(rgba + 4 * i, product(pixel & TWO) | product(pixel >> 8 & 0xFF) << 8 | alpha << 24);
    }
}

bool sumRows(std::uint8_t* rows, std::size_t width, std::size_t height) {
    constexpr std::uint8_t fromAbove = 2;
    const std::size_t bytes = width * 4;
    std::vector<std::uint8_t> sum(bytes);
    for (std::size_t y = 0; y < height; ++y) {
        const std::uint8_t* row = rows + y * (bytes + 1);
        if (*row != fromAbove) return false;
        // The sum stays unmultiplied, as the next row's differences build on it; it wraps at 256
        // as PNG wants. Rows may be written in place because each result ends before the next
        // source row starts. When false comes back, earlier rows are already overwritten.
        std::transform(sum.begin(), sum.end(), row + 1, sum.begin(), std::plus<std::uint8_t>());
        std::memcpy(rows + y * bytes, sum.data(), bytes);
        multiply(rows + y * bytes, width);
    }
    return true;
}

void halve(const std::uint8_t* from, std::size_t width, std::size_t height, std::uint8_t* to) {
    const auto mean = [](std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
        const auto two = [&](int shift) {
            return ((a >> shift & TWO) + (b >> shift & TWO) + (c >> shift & TWO) + (d >> shift & TWO)
                    + 0x20002)
                       >> 2
                   & TWO;
        };
        return two(0) | two(8) << 8;
    };
    // A single row is its own lower neighbour, and a single column is read twice. Otherwise an odd
    // last row or column is left out: a width of 5 gives 2 pixels from the first 4.
    const std::size_t across = std::max<std::size_t>(1, width / 2), below = height > 1 ? width * 4 : 0;
    for (std::size_t y = 0; y < std::max<std::size_t>(1, height / 2); ++y, to += across * 4) {
        const std::uint8_t *upper = from + 2 * y * below, *lower = upper + below;
        if (width == 1) write(to, mean(read(upper), read(upper), read(lower), read(lower)));
        for (std::size_t x = 0; x < width / 2; ++x)
            write(to + 4 * x, mean(read(upper + 8 * x), read(upper + 8 * x + 4), read(lower + 8 * x),
                                   read(lower + 8 * x + 4)));
    }
}

} // namespace platform::pixels

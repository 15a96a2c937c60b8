#pragma once

#include <cstdint>
#include <vector>

namespace platform {

/// Tells at once whether a part of a picture hides all that lies behind it, or shows nothing.
class Coverage {
public:
    enum Kind : std::uint8_t { Clear, Mixed, Solid };

    Coverage(const std::uint8_t* rgba, int width, int height);

    /// Of the pixels from one corner to the other, both included. In doubt they are mixed.
    Kind of(int left, int top, int right, int bottom) const;

private:
    static constexpr int BLOCK = 8;

    int across_;
    /// For each corner of a block, the sum of the kinds of all blocks above it and to its left.
    std::vector<std::uint32_t> sums_;
};

} // namespace platform

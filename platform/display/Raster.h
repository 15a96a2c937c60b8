#pragma once

#include "platform/display/Painter.h"

namespace platform {

/// Pixels in memory that the processor draws into, just as a graphics card would.
struct Raster {
    /// Columns and rows, up to those before right and bottom.
    struct Box {
        int left, top, right, bottom;
    };

    /// The top row, and the bytes from each row to the one below.
    std::uint8_t* pixels;
    std::ptrdiff_t stride;

    /// Lays that part of a piece over them that is inside the box, which must be inside the raster.
    void draw(const Drawing::Piece& piece, Surface& surface, const Box& box) const;
};

/// Whether it is a parallelogram of one colour, so that it needn't be taken as two triangles.
bool isEven(const Drawing::Piece& piece);

/// Which of the picture's smaller copies is drawn. To mix two would take twice as long.
inline int levelOf(const Drawing::Piece& piece) { return (piece[0].level + 11) / 16; }

} // namespace platform

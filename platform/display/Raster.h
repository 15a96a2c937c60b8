#pragma once

#include "platform/display/Surface.h"

namespace platform {

/// Columns and rows, up to those before right and bottom.
struct Box {
    int left, top, right, bottom;
};

/// A piece of a picture, as far as it is inside a box. It holds until the surface changes.
struct Stroke {
    Stroke(const Drawing::Piece& piece, Surface& surface, const Box& box);

    Drawing::Piece piece;
    Surface::Copy picture;
    Box box;
};

/// Pixels in memory that the processor draws into, just as a graphics card would.
struct Raster {
    /// The top row, and the bytes from each row to the one below.
    std::uint8_t* pixels;
    std::ptrdiff_t stride;

    /// Lays them over each other, and gives the box around all. None may reach beyond the raster. If it is
    /// much work, up to so many threads share it.
    Box draw(std::span<const Stroke> strokes, int threads = 1) const;
};

/// Unlike std::clamp it also takes several numbers at once, and what is no number becomes the least.
template <class T> T within(T value, T least, T most) {
    value = value > least ? value : least;
    return value < most ? value : most;
}

/// Whether it is a parallelogram of one colour, so that it needn't be taken as two triangles.
bool isEven(const Drawing::Piece& piece);

/// Which of the picture's smaller copies is drawn. To mix two would take twice as long.
inline int levelOf(const Drawing::Piece& piece) { return (piece[0].level + 11) / 16; }

} // namespace platform

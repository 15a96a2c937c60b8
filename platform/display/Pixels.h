#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>

/// The loops over all pixels of a picture, whose rows are red, green, blue and alpha bytes. They are
/// optimised in every flavour of the build.
namespace platform::pixels {

/// In large pages where the system has them: to be given thousands of small ones takes as long as decoding.
std::shared_ptr<std::uint8_t[]> roomFor(std::size_t bytes);

/// Multiplies red, green and blue by alpha.
void multiply(std::uint8_t* rgba, std::size_t count);

/// Makes multiplied pixels, in the same place, of a PNG's unpacked rows. False unless each is told as its
/// difference from the one above.
bool sumRows(std::uint8_t* rows, std::size_t width, std::size_t height);

/// Writes a picture at half the size, but of at least one pixel.
void halve(const std::uint8_t* from, std::size_t width, std::size_t height, std::uint8_t* to);

} // namespace platform::pixels

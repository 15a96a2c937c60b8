/*
 * Holds pixels that may be shared with a picture and copies them only when they are to change.
 * Changes go through `change`, which drops what was worked out from the old pixels and notes the
 * rows that the card lacks; smaller copies and coverage are made anew on demand.
 */
#include "platform/display/Surface.h"

#include "platform/display/Pixels.h"

#include <stdexcept>

namespace platform {

namespace {
std::size_t bytesOf(int width, int height) { return static_cast<std::size_t>(width) * height * 4; }
} // namespace

Surface::Surface(const Picture& picture)
    : width(picture.width()), height(picture.height()), pixels_(picture.pixels_) {
    ++Census::surfaces;
}

Surface::Surface(int width, int height) : width(width), height(height) {
    const auto clear = pixels::roomFor(bytesOf(width, height));
    std::fill_n(clear.get(), bytesOf(width, height), std::uint8_t{0});
    pixels_ = clear;
    ++Census::surfaces;
}

std::uint8_t* Surface::change(int firstRow, int rows) {
    // A picture may still hold these bytes, so the surface takes a copy of its own before it lets
    // them be changed.
    if (pixels_.use_count() > 1) {
        const auto own = pixels::roomFor(bytesOf(width, height));
        std::copy_n(pixels(), bytesOf(width, height), own.get());
        pixels_ = own;
    }
    // A `changedTo` of 0 stands for no noted rows. Rows 10 to 19 and then 5 to 7 give 5 and 20,
    // one span over both.
    changedFrom = changedTo == 0 ? firstRow : std::min(changedFrom, firstRow);
    changedTo = std::max(changedTo, firstRow + rows);
    edition = ++editions_;
    forgetCopies();
    coverage_.reset();
    DisplayObject::changed();
    return const_cast<std::uint8_t*>(pixels());
}

void Surface::write(int x, int y, const Picture& picture) {
    if (x < 0 || y < 0 || x + picture.width() > width || y + picture.height() > height)
        throw std::logic_error("a picture is written outside of the texture");
    std::uint8_t* to = change(y, picture.height()) + x * 4;
    const std::size_t row = bytesOf(picture.width(), 1);
    for (int i = 0; i < picture.height(); ++i)
        std::copy_n(picture.pixels().data() + i * row, row, to + bytesOf(width, y + i));
}

Surface::Copy Surface::copy(int level) {
    Copy copy{pixels(), width, height, 0};
    while (copy.level < level && (copy.width > 1 || copy.height > 1)) {
        const int across = std::max(1, copy.width / 2), down = std::max(1, copy.height / 2);
        // `copies_[0]` holds level 1, and each level is halved from the one before. From 5 x 2
        // come 2 x 1 and 1 x 1, where it ends even if a higher level was asked for.
        if (copy.level == std::ssize(copies_)) {
            const auto half = pixels::roomFor(bytesOf(across, down));
            pixels::halve(copy.pixels, copy.width, copy.height, half.get());
            copies_.push_back(half);
        }
        copy = {copies_[copy.level].get(), across, down, copy.level + 1};
    }
    return copy;
}

const Coverage& Surface::coverage() {
    return coverage_ ? *coverage_ : coverage_.emplace(pixels(), width, height);
}

} // namespace platform

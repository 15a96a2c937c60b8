/*
 * Draws textured, tinted pieces into a frame on the processor. Raster::draw() splits the rows into
 * bands, one for a thread, and drawRows() takes the strokes through a band in their order, so
 * blending comes out as with one thread. Shape finds which pixels of a row are covered, Sampler
 * fetches their colours, and the result is tinted and laid over the frame four pixels at a time.
 * Threads share the strokes for reading and write to separate rows, so they need no lock.
 */
#include "platform/display/Raster.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <thread>

namespace platform {

namespace {

using Vertex = Drawing::Vertex;

// Four pixels are worked out at a time. Each takes 32 bits: whole, or as two of its colours of 16 bits each.
using Floats = float __attribute__((vector_size(16)));
using Ints = std::int32_t __attribute__((vector_size(16)));
using Halves = std::uint16_t __attribute__((vector_size(16)));
using Pairs = std::uint64_t __attribute__((vector_size(16)));
using Signed = std::int16_t __attribute__((vector_size(16)));

Floats four(float value) { return Floats{value, value, value, value}; }
Ints whole(Floats values) { return __builtin_convertvector(values, Ints); }
Halves paired(Ints low, Ints high) { return Halves(low | high << 16); }

/// Shares go from 0 to 256.
Halves times(Halves values, Halves share) { return (values * share + 128) >> 8; }
// The difference may be negative and wrap, but the sum comes back into 16 bits: from 200 to 100 at
// a share of 64 it is 51200 - 6400 + 128 = 44928, which gives 175.
Halves between(Halves from, Halves to, Halves share) {
    return ((from << 8) + (to - from) * share + 128) >> 8;
}

struct Colors {
    // Values of 0 to 255 in 16 bits each. Red and green take the even places, blue and alpha the
    // odd ones, which is why over() picks 1, 3, 5 and 7.
    Halves redBlue, greenAlpha;

    static Colors of(Ints pixels) { return {Halves(pixels) & 0xFF, Halves(pixels) >> 8}; }
    Colors towards(const Colors& other, Halves share) const {
        return {between(redBlue, other.redBlue, share), between(greenAlpha, other.greenAlpha, share)};
    }
    Colors tinted(const Colors& shares) const {
        return {times(redBlue, shares.redBlue), times(greenAlpha, shares.greenAlpha)};
    }
    Ints over(const Colors& below) const {
        const Halves alpha = __builtin_shufflevector(greenAlpha, greenAlpha, 1, 1, 3, 3, 5, 5, 7, 7);
        // Colours are already multiplied by alpha, so only those below are weighted. The extra
        // term turns 0 to 255 into 256 to 0: alpha 255 leaves nothing of what is below, and alpha
        // 0 leaves it unchanged. Sums over 255 are cut, or they would run into the next colour.
        const auto sum = [left = 256 - alpha - (alpha >> 7)](Halves own, Halves other) {
            const Signed all = Signed(own + times(other, left)), full = Signed{} + 255;
            return Halves(all < full ? all : full);
        };
        return Ints(sum(redBlue, below.redBlue) | sum(greenAlpha, below.greenAlpha) << 8);
    }
};

/// Where a piece may look into its picture, across or down.
class Axis {
public:
    Axis(const Vertex& corner, std::size_t axis, int level, int size)
        : isRough_(corner.look & (axis == 0 ? Drawing::RoughAcross : Drawing::RoughDown)),
          scale_(four(1.0F / static_cast<float>(1 << level))),
          lastPair_(four(static_cast<float>(std::max(0, size - 2)))) {
        // Smaller copies mix pixels with their neighbours, so what lies beside the picture is further off.
        const float inset = corner.level > 0 ? std::exp2(static_cast<float>(corner.level) / 16) : 0.5F;
        const float from = corner.region[axis], to = corner.region[axis + 2], middle = (from + to) / 2;
        const auto limit = [&](float at) {
            return four(within(at * scale_[0] - 0.5F, 0.0F, static_cast<float>(size - 1)));
        };
        // Keeps the mixing from taking in pixels beside the region: at full size, 10 to 20 gives
        // 10 to 19. In a region narrower than two insets both limits meet in the middle, so they
        // never cross.
        least_ = limit(std::min(from + inset, middle));
        most_ = limit(std::max(to - inset, middle));
    }

    /// The first of the two pixels that places lie between, and the second one's share.
    std::pair<Ints, Halves> find(Floats places) const {
        // Moves to the middle of the pixel, so that at full size the share is 0 and nothing is
        // mixed: 3.7 becomes 3.5, which is pixel 3 alone.
        if (isRough_) places = __builtin_convertvector(whole(places), Floats) + 0.5F;
        places = within(places * scale_ - 0.5F, least_, most_);
        // Stops one pixel early, so that there is one to the right to read. In a row of 10, place
        // 9 becomes pixel 8 with a share of 256, which is pixel 9 alone.
        const Ints first = whole(places < lastPair_ ? places : lastPair_);
        const Ints share = whole(places * 256 + 0.5F) - (first << 8);
        return {first, paired(share, share)};
    }

private:
    bool isRough_;
    Floats scale_, lastPair_, least_, most_;
};

/// The colours of a piece's picture at any places.
class Sampler {
public:
    Sampler(const Vertex& corner, const Surface::Copy& copy)
        : across_(corner, 0, copy.level, copy.width),
          down_(corner, 1, copy.level, copy.height),
          pixels_(copy.pixels),
          width_(copy.width),
          below_(copy.height > 1 ? copy.width * 4 : 0),
          leastAlpha_(paired(Ints{}, Ints{} + (corner.look & Drawing::Opaque ? 255 : 0))) {}

    /// The byte at which the upper left one of four neighbours begins, and the shares of the others.
    struct Spots {
        Ints first;
        Halves right, lower;
    };

    Spots find(Floats u, Floats v) const {
        const auto [x, right] = across_.find(u);
        const auto [y, lower] = down_.find(v);
        return {(y * width_ + x) * 4, right, lower};
    }

    Colors at(const Spots& spots) const {
        const auto mixedInRow = [&](const std::uint8_t* row) {
            const auto pair = [&](int i) { return pairAt(row + spots.first[i]); };
            const Ints some = Ints(Pairs{pair(0), pair(1)}), more = Ints(Pairs{pair(2), pair(3)});
            // Loaded in pairs, the even places hold the left pixels and the odd ones the right.
            // Both rows are mixed across first, then with each other.
            return Colors::of(__builtin_shufflevector(some, more, 0, 2, 4, 6))
                .towards(Colors::of(__builtin_shufflevector(some, more, 1, 3, 5, 7)), spots.right);
        };
        const Colors mixed = mixedInRow(pixels_).towards(mixedInRow(pixels_ + below_), spots.lower);
        return {mixed.redBlue, mixed.greenAlpha | leastAlpha_};
    }

private:
    /// A pixel and the one to its right, or itself again where there is none.
    std::uint64_t pairAt(const std::uint8_t* at) const {
        std::uint64_t pair;
        // Eight bytes at once would run past the end of a picture one pixel wide, so there the
        // pixel is doubled.
        if (width_ > 1) return std::memcpy(&pair, at, 8), pair;
        std::uint32_t pixel;
        std::memcpy(&pixel, at, 4);
        return pixel * 0x100000001U;
    }

    Axis across_, down_;
    const std::uint8_t* pixels_;
    int width_, below_;
    Halves leastAlpha_;
};

/// A value that changes evenly over a shape; places are counted from its first corner.
struct Slope {
    float first, across, down;
    Floats at(Floats x, float y) const { return x * across + (first + y * down); }
};

/// A triangle or a parallelogram.
class Shape {
public:
    Shape(std::initializer_list<const Vertex*> corners)
        : a_(*corners.begin()[0]), b_(*corners.begin()[1]), c_(*corners.begin()[2]) {
        // Neighbours must agree on their common side, whatever rounding has done to it.
        const auto snapped = [](float at) { return std::floor(at * 256 + 0.5F) / 256; };
        // Starting with the last corner closes the outline. Sides are turned to run downwards, so
        // two shapes get the same numbers for a common side whichever way each goes round.
        const Vertex* before = corners.end()[-1];
        for (const Vertex* corner : corners) {
            const auto [upper, lower] = std::minmax({std::exchange(before, corner), corner},
                                                    [](auto* one, auto* other) { return one->y < other->y; });
            const float x = snapped(upper->x), top = snapped(upper->y), bottom = snapped(lower->y);
            // Level sides are left out: they would divide by zero, and the sides next to them
            // bound the rows as well.
            if (top < bottom) sides_[count_++] = {x, top, bottom, (snapped(lower->x) - x) / (bottom - top)};
            top_ = std::min(top_, top), bottom_ = std::max(bottom_, bottom);
        }
    }

    void fill(const Raster& raster, const Box& box, const Sampler sampler) const {
        const Slope u = slopeOf([](const Vertex& at) { return at.u; });
        const Slope v = slopeOf([](const Vertex& at) { return at.v; });
        std::array<Slope, 4> colors;
        // Colour bytes become shares for times(), so that 255 turns into 256 and leaves a colour
        // unchanged.
        for (int i = 0; i < 4; ++i)
            colors[i] =
                slopeOf([i](const Vertex& at) { return (at.color >> 8 * i & 0xFF) * (256.0F / 255); });
        const auto tintAt = [&](Floats x, float y) {
            const auto share = [&](int i) {
                return whole(within(colors[i].at(x, y) + 0.5F, four(0), four(256)));
            };
            return Colors{paired(share(0), share(2)), paired(share(1), share(3))};
        };
        // Three corners are enough to look at: a triangle has no more, and a parallelogram comes
        // here only if isEven() found all four alike.
        const bool fades = a_.color != b_.color || a_.color != c_.color, isTinted = fades || a_.color != ~0U;
        const Colors tint = tintAt(four(0), 0);

        const auto [top, bottom] = covered(top_, bottom_, box.top, box.bottom);
        for (int row = top; row < bottom; ++row) {
            const float middle = static_cast<float>(row) + 0.5F, y = middle - a_.y;
            const auto [left, right] = columnsAt(middle, box);
            // Step by step for many pixels, so that the processor needn't wait for each one's results.
            constexpr int most = 32;
            std::array<Sampler::Spots, most> spots;
            std::array<Colors, most> shown;
            for (int from = left; from < right; from += 4 * most) {
                // Rounded up to groups of four: 10 pixels make 3 groups, and lay() is told that
                // 10, 6 and 2 are left.
                const int count = std::min(most, (right - from + 3) / 4);
                const Floats first = Floats{0.5F, 1.5F, 2.5F, 3.5F} + (static_cast<float>(from) - a_.x);
                const auto x = [&](int i) { return first + static_cast<float>(4 * i); };
                for (int i = 0; i < count; ++i) spots[i] = sampler.find(u.at(x(i), y), v.at(x(i), y));
                for (int i = 0; i < count; ++i) shown[i] = sampler.at(spots[i]);
                if (isTinted)
                    for (int i = 0; i < count; ++i)
                        shown[i] = shown[i].tinted(fades ? tintAt(x(i), y) : tint);
                for (int i = 0, column = from; i < count; ++i, column += 4)
                    lay(shown[i], raster.pixels + row * raster.stride + column * 4, right - column);
            }
        }
    }

private:
    struct Side {
        float x, top, bottom, lean;
    };

    /// Over four pixels, or as many as are left.
    static void lay(const Colors& colors, std::uint8_t* to, int left) {
        Ints pixels{};
        if (left >= 4) {
            std::memcpy(&pixels, to, 16);
            pixels = colors.over(Colors::of(pixels));
            std::memcpy(to, &pixels, 16);
            return;
        }
        // Places past the end fall on the last pixel, so nothing beyond the box is touched.
        // Writing backwards lets that pixel's own colour come last: with 2 left, the third result
        // goes to the second pixel and is then replaced.
        const auto place = [&](int i) { return to + 4 * std::min(i, left - 1); };
        std::array<std::int32_t, 3> few;
        for (int i = 0; i < 3; ++i) std::memcpy(&few[i], place(i), 4);
        pixels = colors.over(Colors::of(Ints{few[0], few[1], few[2]}));
        for (int i = 3; i-- > 0;) std::memcpy(place(i), &(few[i] = pixels[i]), 4);
    }

    /// The first pixel whose middle is covered, and the first after it whose middle is not.
    static std::pair<int, int> covered(float from, float to, int least, int most) {
        // Rounds up from the pixel's middle: 2.5 gives 2 and 2.6 gives 3. As the same rule ends
        // one shape and starts the next, a pixel on a common side is drawn once, not twice or
        // never.
        const auto pixel = [&](float at) {
            at = within(at - 0.5F, static_cast<float>(least), static_cast<float>(most));
            return static_cast<int>(at) + (static_cast<float>(static_cast<int>(at)) < at);
        };
        return {pixel(from), pixel(to)};
    }

    std::pair<int, int> columnsAt(float y, const Box& box) const {
        // If no side crosses the row, these limits are clamped to the box's far and near ends,
        // which makes an empty range. A side's lower end belongs to the next one, so a corner
        // isn't counted twice.
        float left = INFINITY, right = -INFINITY;
        for (const Side& side : std::span(sides_).first(count_)) {
            if (y < side.top || y >= side.bottom) continue;
            const float x = side.x + (y - side.top) * side.lean;
            left = std::min(left, x), right = std::max(right, x);
        }
        return covered(left, right, box.left, box.right);
    }

    template <class Value> Slope slopeOf(const Value& value) const {
        // Finds the even change that meets the values at three corners; a parallelogram's fourth
        // follows from them. Corners in one line have no such answer and give the first value
        // everywhere.
        const float bx = b_.x - a_.x, by = b_.y - a_.y, cx = c_.x - a_.x, cy = c_.y - a_.y;
        const float first = value(a_), toB = value(b_) - first, toC = value(c_) - first,
                    area = bx * cy - by * cx;
        if (area == 0) return {first, 0, 0};
        return {first, (toB * cy - toC * by) / area, (toC * bx - toB * cx) / area};
    }

    const Vertex &a_, &b_, &c_;
    std::array<Side, 4> sides_;
    std::size_t count_ = 0;
    float top_ = INFINITY, bottom_ = -INFINITY;
};

void drawRows(const Raster& raster, std::span<const Stroke> strokes, int top, int bottom) {
    for (const auto& [piece, picture, whole] : strokes) {
        const Box box{whole.left, std::max(top, whole.top), whole.right, std::min(bottom, whole.bottom)};
        if (box.top >= box.bottom) continue;
        const auto& [a, b, c, d] = piece;
        const Sampler sampler(a, picture);
        // One shape is enough if three corners tell the fourth. Otherwise two triangles meet on
        // the line from a to c, each with slopes of its own.
        if (isEven(piece)) {
            Shape({&a, &b, &c, &d}).fill(raster, box, sampler);
        } else {
            Shape({&a, &b, &c}).fill(raster, box, sampler);
            Shape({&a, &c, &d}).fill(raster, box, sampler);
        }
    }
}

} // namespace

Stroke::Stroke(const Drawing::Piece& piece, Surface& surface, const Box& box)
    : piece(piece), picture(surface.copy(levelOf(piece))), box(box) {}

bool isEven(const Drawing::Piece& piece) {
    const auto& [a, b, c, d] = piece;
    const auto off = [&](float Vertex::*value) {
        // In a parallelogram a + c equals b + d. Asking the same of u and v makes sure that the
        // picture isn't bent, which coverOf() relies on as well.
        return std::abs(a.*value + c.*value - b.*value - d.*value);
    };
    return off(&Vertex::x) + off(&Vertex::y) + off(&Vertex::u) + off(&Vertex::v) < 0.01F && a.color == b.color
           && a.color == c.color && a.color == d.color;
}

Box Raster::draw(std::span<const Stroke> strokes, int threads) const {
    if (strokes.empty()) return {};
    Box all = strokes[0].box;
    std::int64_t area = 0;
    for (const Stroke& stroke : strokes) {
        const auto& [left, top, right, bottom] = stroke.box;
        all = {std::min(all.left, left), std::min(all.top, top), std::max(all.right, right),
               std::max(all.bottom, bottom)};
        area += (right - left) * (bottom - top);
    }
    constexpr std::int64_t worthAThread = 500'000;
    // Counts overlapping strokes in full, as each costs time: one of 1920 by 1080 has 2073600
    // pixels and gets 4 bands if threads allows. threads must be at least 1 for the clamp to be
    // valid.
    const int bands = static_cast<int>(std::clamp<std::int64_t>(area / worthAThread, 1, threads));
    const auto drawBand = [&](int band) {
        // Each band ends where the next starts, and the last at the very bottom: 100 rows in 3
        // bands are cut at 33 and 66.
        const auto top = [&](int of) { return all.top + (all.bottom - all.top) * of / bands; };
        drawRows(*this, strokes, top(band), top(band + 1));
    };
    // Declared last, so it goes first: the threads are joined before what they refer to is gone,
    // and the frame is finished on return.
    std::vector<std::jthread> others;
    for (int band = 1; band < bands; ++band) others.emplace_back(drawBand, band);
    drawBand(0);
    return all;
}

} // namespace platform

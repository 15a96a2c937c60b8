/*
 * Keeps the spots of all lines in one list, with the index at which each line begins in another.
 * draw() makes two four-cornered pieces between neighbouring spots, one to each side of the
 * middle, and a two-pixel texture gives them their soft outer edge. A line of one spot draws
 * nothing.
 */
#include "platform/display/Polyline.h"

#include "platform/display/Painter.h"

#include <cmath>

namespace platform {

namespace {

/// From nothing to white in one pixel: the soft edge of a line.
const Texture& edge() {
    static const Texture texture(
        Picture(2, 1, std::array<std::uint8_t, 8>{255, 255, 255, 0, 255, 255, 255, 255}));
    return texture;
}

Point direction(Point from, Point to) {
    const double x = to.x - from.x, y = to.y - from.y, length = std::hypot(x, y);
    // Points that coincide have no direction, and zero keeps the division from failing.
    return length > 0 ? Point{x / length, y / length} : Point{};
}

} // namespace

void Polyline::clear() {
    spots_.clear();
    begins_.clear();
    changed();
}

void Polyline::begin(const Spot& spot) {
    begins_.push_back(spots_.size());
    add(spot);
}

void Polyline::add(const Spot& spot) {
    // A line may start with add() alone; without this entry draw() would find no line.
    if (begins_.empty()) begins_.push_back(0);
    spots_.push_back(spot);
    changed();
}

Rect Polyline::naturalBounds() const {
    if (spots_.empty()) return {};
    Rect all{spots_[0].place.x, spots_[0].place.y, 0, 0};
    for (const auto& [place, width, rgb, alpha] : spots_)
        all = all.united({place.x - width / 2, place.y - width / 2, width, width});
    return all;
}

void Polyline::draw(Painter& painter) const {
    for (std::size_t line = 0; line < begins_.size(); ++line) {
        const std::size_t first = begins_[line];
        const std::size_t end = line + 1 < begins_.size() ? begins_[line + 1] : spots_.size();
        // The corners on both sides of a point lie across the mean direction of its two pieces.
        const auto across = [&](std::size_t at) {
            const Point before = at > first ? direction(spots_[at - 1].place, spots_[at].place) : Point{};
            const Point after = at + 1 < end ? direction(spots_[at].place, spots_[at + 1].place) : Point{};
            // The end points have one piece, so the other counts as zero. Going right and then
            // down, (1, 0) and (0, 1) give a mean of (0.71, 0.71) and corners along (-0.71, 0.71).
            const Point mean = direction({}, {before.x + after.x, before.y + after.y});
            return Point{-mean.y, mean.x};
        };
        Point here = first < end ? across(first) : Point{};
        for (std::size_t at = first; at + 1 < end; ++at) {
            const Point there = across(at + 1);
            const Spot &from = spots_[at], &to = spots_[at + 1];
            for (const double side : {-1.0, 1.0}) {
                const auto corner = [&](const Spot& spot, Point way, double share) {
                    // Half a pixel wider, as the edge is half seen there.
                    const double reach = (spot.width + 1) / 2;
                    // Across the texture it goes from 0.25, the middle of the clear pixel, and
                    // gains one texture pixel for each pixel inwards. A width of 3 has a reach of
                    // 2, ends at 1.25 and is fully white from 0.75, one pixel in.
                    return Corner{{spot.place.x + side * share * reach * way.x,
                                   spot.place.y + side * share * reach * way.y},
                                  {(0.5 + (1 - share) * reach) / 2, 0.5},
                                  spot.rgb,
                                  spot.alpha};
                };
                painter.draw(edge(), {corner(from, here, 1), corner(to, there, 1), corner(to, there, 0),
                                      corner(from, here, 0)});
            }
            // The next piece starts at the very corners where this one ends, so no gap opens at a
            // bend.
            here = there;
        }
    }
}

} // namespace platform

/*
 * Works out rectangles around, within and across coordinate systems, and turns a matrix round.
 */
#include "platform/display/Geometry.h"

#include <algorithm>

namespace platform {

Rect Rect::united(const Rect& other) const {
    const double left = std::min(x, other.x), top = std::min(y, other.y);
    return {left, top, std::max(right(), other.right()) - left, std::max(bottom(), other.bottom()) - top};
}

// Rectangles that lie apart give a width or height of 0, never a negative one, so empty() holds
// for the result.
Rect Rect::common(const Rect& other) const {
    const double left = std::max(x, other.x), top = std::max(y, other.y);
    return {left, top, std::max(0.0, std::min(right(), other.right()) - left),
            std::max(0.0, std::min(bottom(), other.bottom()) - top)};
}

Rect Matrix::apply(const Rect& rect) const {
    const Point corner = apply(Point{rect.x, rect.y});
    // Each side vector that points left or up moves the corner by its length. With a = -1, c = 0
    // and width 10, the left edge moves by -10 and the width stays 10.
    const double ax = a * rect.width, cx = c * rect.height, by = b * rect.width, dy = d * rect.height;
    return {corner.x + std::min(ax, 0.0) + std::min(cx, 0.0),
            corner.y + std::min(by, 0.0) + std::min(dy, 0.0), std::abs(ax) + std::abs(cx),
            std::abs(by) + std::abs(dy)};
}

Matrix Matrix::inverse() const {
    const double scale = determinant() == 0 ? 0 : 1 / determinant();
    return {
        d * scale, -b * scale, -c * scale, a * scale, (c * ty - d * tx) * scale, (b * tx - a * ty) * scale};
}

} // namespace platform

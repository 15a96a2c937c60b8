#pragma once

namespace platform {

struct Point {
    double x = 0, y = 0;
    bool operator==(const Point&) const = default;
};

struct Rect {
    double x = 0, y = 0, width = 0, height = 0;

    double right() const { return x + width; }
    double bottom() const { return y + height; }
    Point center() const { return {x + width / 2, y + height / 2}; }
    bool empty() const { return width <= 0 || height <= 0; }
    bool contains(Point point) const {
        return point.x >= x && point.y >= y && point.x < right() && point.y < bottom();
    }
    /// The smallest rectangle around both.
    Rect united(const Rect& other) const;
    Rect common(const Rect& other) const;
    bool operator==(const Rect&) const = default;
};

/// How one coordinate system lies in another: x' = a x + c y + tx, y' = b x + d y + ty.
struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Point apply(Point point) const {
        return {a * point.x + c * point.y + tx, b * point.x + d * point.y + ty};
    }
    /// The rectangle around the four turned corners.
    Rect apply(const Rect& rect) const;
    /// First the inner one, then this.
    Matrix operator*(const Matrix& inner) const {
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    double determinant() const { return a * d - b * c; }
    /// All zero if this one leaves no area.
    Matrix inverse() const;
    bool operator==(const Matrix&) const = default;
};

} // namespace platform

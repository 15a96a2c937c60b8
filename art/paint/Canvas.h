#pragma once

#include "art/paint/Colour.h"

#include <cairo.h>
#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <vector>

namespace art {

struct Box {
    double x = 0, y = 0, w = 0, h = 0;

    double right() const { return x + w; }
    double bottom() const { return y + h; }
    double cx() const { return x + w / 2; }
    double cy() const { return y + h / 2; }
    double less() const { return w < h ? w : h; }
    Box in(double d) const { return {x + d, y + d, w - 2 * d, h - 2 * d}; }
    Box in(double dx, double dy) const { return {x + dx, y + dy, w - 2 * dx, h - 2 * dy}; }
    Box moved(double dx, double dy) const { return {x + dx, y + dy, w, h}; }
    // A part of it, told in fractions of its width and height.
    Box part(double px, double py, double pw, double ph) const {
        return {x + px * w, y + py * h, pw * w, ph * h};
    }
    // The largest box of the given proportions in its middle.
    Box fit(double width, double height) const;
};

// Adds an outline to the context it is given.
using Path = std::function<void(cairo_t*)>;

using Stops = std::vector<std::pair<double, Colour>>; // places from 0 to 1 and their colours

// What a shape is filled with: a colour, or colours that run from one place to another.
class Paint {
public:
    Paint(const Colour& colour);
    static Paint down(const Box& box, std::initializer_list<Colour> colours);
    static Paint round(double x, double y, double radius, std::initializer_list<Colour> colours);
    static Paint round(double x, double y, double radius, const Stops& stops);
    cairo_pattern_t* get() const { return pattern_.get(); }

private:
    explicit Paint(cairo_pattern_t* pattern);
    std::shared_ptr<cairo_pattern_t> pattern_;
};

// A transparent sheet to paint on.
class Canvas {
public:
    Canvas(int width, int height);

    int width() const;
    int height() const;
    Box box() const { return {0, 0, double(width()), double(height())}; }
    operator cairo_t*() const { return context_.get(); }
    unsigned char* pixels() const; // premultiplied blue, green, red, opacity
    int stride() const;
    std::string png() const;

    void fill(const Path& path, const Paint& paint);
    void stroke(const Path& path, double width, const Paint& paint);
    // Fills what the path covers and its copy, moved by x and y, doesn't: a lit or a shaded edge.
    void edge(const Path& path, double x, double y, const Paint& paint);
    void put(const Canvas& other, double x = 0, double y = 0, double opacity = 1);
    void put(const Canvas& other, const Box& box, double opacity = 1);
    // Gives every pixel of the box the colour that the ramp, from dark to light, has for its light of 0 to 1.
    void light(const Box& box, const Stops& ramp, const std::function<double(double x, double y)>& light);
    // Paints what `draw` does only where the path is.
    void inside(const Path& path, const std::function<void()>& draw);
    // The shape of all that is painted here in one colour, grown and then blurred: an outline, a glow or a
    // shadow.
    Canvas silhouette(const Colour& colour, double grow, double blur) const;
    // The same pixels anew; a plain copy of a canvas shares them.
    Canvas twin() const;
    // A sheet of its own over a part of this one, with the same coordinates; put() brings it back.
    Canvas layer(const Box& box) const;

private:
    Canvas(int width, int height, double left, double top);

    std::shared_ptr<cairo_surface_t> surface_;
    std::shared_ptr<cairo_t> context_;
    double left_, top_; // where a layer begins
};

} // namespace art

/*
 * Turns shapes and words into outlines for cairo. The functions that return a Path do their
 * measuring at once and keep the results by value in a callable; when that is later given a
 * context it adds its lines and curves to the current path there, and neither fills nor strokes.
 * Figures with corners are lists of points handed to polygon(), which does the rounding for stars,
 * seals and signs alike. Text goes through Pango at one fixed size, is kept as a copied cairo
 * path, and is scaled, placed and bent point by point when it is drawn.
 */
#include "art/paint/Shapes.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <pango/pangocairo.h>
#include <sstream>
#include <stdexcept>

namespace art {
namespace {

constexpr double pi = std::numbers::pi;

using Points = std::vector<std::pair<double, double>>;

// Text set at this size is measured and then scaled, so that hinting never shows.
constexpr double setSize = 200;

// A line of text as an outline at setSize, with its baseline at y = 0, so that capitals reach into
// negative y. The path is shared because the callable that words() returns may be copied; the last
// copy frees it.
struct Line {
    std::shared_ptr<cairo_path_t> path;
    double left, width; // of the ink
};

struct Metrics {
    double cap, descent; // heights above and below the line
};

std::shared_ptr<PangoLayout> layout(cairo_t* context, const std::string& text, const Lettering& lettering) {
    std::shared_ptr<PangoLayout> result(pango_cairo_create_layout(context), g_object_unref);
    std::unique_ptr<PangoFontDescription, decltype(&pango_font_description_free)> font(
        pango_font_description_from_string(lettering.font.c_str()), pango_font_description_free);
    // An absolute size counts in device units instead of points, so the resolution of the context
    // plays no part.
    pango_font_description_set_absolute_size(font.get(), setSize * PANGO_SCALE);
    pango_layout_set_font_description(result.get(), font.get());
    pango_layout_set_text(result.get(), text.c_str(), -1);
    if (lettering.spacing) {
        // The spacing counts in hundredths of setSize: 5 becomes 5 / 100 * 200 = 10 units after a
        // letter. The layout takes its own reference to the list, so the one held here is given up
        // right away.
        PangoAttrList* attributes = pango_attr_list_new();
        pango_attr_list_insert(
            attributes, pango_attr_letter_spacing_new(lettering.spacing / 100 * setSize * PANGO_SCALE));
        pango_layout_set_attributes(result.get(), attributes);
        pango_attr_list_unref(attributes);
    }
    return result;
}

// Letters far outside a sheet would be left out, so lines are measured on one without bounds.
std::shared_ptr<cairo_t> endless() {
    cairo_surface_t* surface = cairo_recording_surface_create(CAIRO_CONTENT_ALPHA, nullptr);
    std::shared_ptr<cairo_t> context(cairo_create(surface), cairo_destroy);
    // The context has its own reference to the surface, which therefore lives on until the context
    // goes.
    cairo_surface_destroy(surface);
    return context;
}

Line line(const std::string& text, const Lettering& lettering) {
    auto scratch = endless();
    auto set = layout(scratch.get(), text, lettering);
    PangoRectangle ink;
    pango_layout_get_extents(set.get(), &ink, nullptr);
    // Pango puts the top of the layout at the origin; moving up by the baseline makes y = 0 the
    // line the letters stand on.
    cairo_translate(scratch.get(), 0, -pango_layout_get_baseline(set.get()) / double(PANGO_SCALE));
    cairo_move_to(scratch.get(), 0, 0);
    pango_cairo_layout_path(scratch.get(), set.get());
    // cairo_copy_path() gives points in the coordinates of the current matrix. Without this reset
    // it would take the shift to the baseline out again.
    cairo_identity_matrix(scratch.get());
    return {{cairo_copy_path(scratch.get()), cairo_path_destroy},
            ink.x / double(PANGO_SCALE),
            ink.width / double(PANGO_SCALE)};
}

// The height of capitals is measured on an "H" once for a font and thread, and kept. The descent
// isn't measured but taken as 0.24 of it, and counts only if the text has a letter or mark that
// hangs low: with capitals of 140, "HOME" gets 0 and "Play" gets 33.6.
Metrics metrics(const std::string& text, const Lettering& lettering) {
    static const std::string low = "gjpqy,;Q()[]{}@$";
    static thread_local std::map<std::string, Metrics> known;
    auto [found, isNew] = known.try_emplace(lettering.font);
    if (isNew) {
        Canvas scratch(1, 1);
        auto set = layout(scratch, "H", {lettering.font});
        PangoRectangle ink;
        pango_layout_get_extents(set.get(), &ink, nullptr);
        found->second.cap = (pango_layout_get_baseline(set.get()) - ink.y) / double(PANGO_SCALE);
        found->second.descent = found->second.cap * 0.24;
    }
    return {found->second.cap, text.find_first_of(low) == std::string::npos ? 0 : found->second.descent};
}

} // namespace

Path roundBox(const Box& b, double radius) {
    // More than half of less() would make the corner arcs overlap, and a negative radius counts as
    // none.
    double r = std::clamp(radius, 0.0, b.less() / 2);
    return [=](cairo_t* c) {
        // Without a new subpath, cairo_arc() would draw a line from wherever the path ended before
        // to the start of the arc.
        cairo_new_sub_path(c);
        cairo_arc(c, b.right() - r, b.y + r, r, -pi / 2, 0);
        cairo_arc(c, b.right() - r, b.bottom() - r, r, 0, pi / 2);
        cairo_arc(c, b.x + r, b.bottom() - r, r, pi / 2, pi);
        cairo_arc(c, b.x + r, b.y + r, r, pi, 1.5 * pi);
        cairo_close_path(c);
    };
}

// The radius asked for is twice what fits; roundBox() cuts it down to half, which turns the short
// ends into half circles.
Path pill(const Box& box) { return roundBox(box, box.less()); }

Path circle(double x, double y, double radius) {
    return [=](cairo_t* c) {
        cairo_new_sub_path(c);
        cairo_arc(c, x, y, radius, 0, 2 * pi);
        cairo_close_path(c);
    };
}

// With rounding, neighbouring points must differ, as the distances between them are divided by.
// The first cairo_line_to() of the new subpath acts as a move.
Path polygon(Points points, double rounding) {
    return [=](cairo_t* c) {
        cairo_new_sub_path(c);
        for (size_t i = 0; i < points.size(); i++) {
            auto [x, y] = points[i];
            if (!rounding) {
                cairo_line_to(c, x, y);
                continue;
            }
            auto [px, py] = points[(i + points.size() - 1) % points.size()];
            auto [nx, ny] = points[(i + 1) % points.size()];
            double before = std::hypot(px - x, py - y), after = std::hypot(nx - x, ny - y);
            // A corner takes up at most half of either side, so that two neighbours never cut into
            // each other: a rounding of 10 between sides of 12 and 30 becomes 6.
            double r = std::min({rounding, before / 2, after / 2});
            double ax = x + (px - x) / before * r, ay = y + (py - y) / before * r;
            double bx = x + (nx - x) / after * r, by = y + (ny - y) / after * r;
            cairo_line_to(c, ax, ay);
            // The handles go 60% of the way from the cuts towards the corner, which keeps the
            // curve inside it.
            cairo_curve_to(c, ax + (x - ax) * 0.6, ay + (y - ay) * 0.6, bx + (x - bx) * 0.6,
                           by + (y - by) * 0.6, bx, by);
        }
        cairo_close_path(c);
    };
}

Path star(double x, double y, double radius, int points, double inner, double rounding, double turn) {
    Points corners;
    for (int i = 0; i < 2 * points; i++) {
        // Even corners are the tips and odd ones the notches between them. Subtracting a quarter
        // turn puts the first tip at the top, since y grows downwards; five points then have a tip
        // every 72 degrees. The turn is in radians.
        double r = i % 2 ? radius * inner : radius, angle = pi * i / points - pi / 2 + turn;
        corners.emplace_back(x + r * std::cos(angle), y + r * std::sin(angle));
    }
    return polygon(corners, rounding);
}

Path seal(double x, double y, double radius, int waves) {
    Points points;
    for (int i = 0; i < waves * 16; i++) {
        // The rim swings between 0.91 and 1 times the radius, with 16 points to a wave, so it
        // looks curved though polygon() draws straight sides: 12 waves make 192 points.
        double angle = 2 * pi * i / (waves * 16), r = radius * (0.955 + 0.045 * std::cos(angle * waves));
        points.emplace_back(x + r * std::cos(angle), y + r * std::sin(angle));
    }
    return polygon(points);
}

Path shield(const Box& b) {
    return [=](cairo_t* c) {
        double r = b.w * 0.12;
        cairo_new_sub_path(c);
        cairo_arc(c, b.x + r, b.y + r, r, pi, 1.5 * pi);
        cairo_arc(c, b.right() - r, b.y + r, r, -pi / 2, 0);
        // The two lower curves mirror each other about the middle and meet in the tip at the
        // bottom.
        cairo_curve_to(c, b.right(), b.y + b.h * 0.62, b.cx() + b.w * 0.32, b.y + b.h * 0.86, b.cx(),
                       b.bottom());
        cairo_curve_to(c, b.cx() - b.w * 0.32, b.y + b.h * 0.86, b.x, b.y + b.h * 0.62, b.x, b.y + r);
        cairo_close_path(c);
    };
}

Path heart(const Box& b) {
    return [=](cairo_t* c) {
        auto x = [&](double t) { return b.x + t * b.w; };
        auto y = [&](double t) { return b.y + t * b.h; };
        cairo_new_sub_path(c);
        // Starts in the notch and runs clockwise. Some handles lie above the box, but the curve
        // itself peaks about 2% of the height below its top.
        cairo_move_to(c, x(0.5), y(0.24));
        cairo_curve_to(c, x(0.62), y(-0.08), x(1), y(-0.04), x(1), y(0.32));
        cairo_curve_to(c, x(1), y(0.6), x(0.72), y(0.8), x(0.5), y(1));
        cairo_curve_to(c, x(0.28), y(0.8), x(0), y(0.6), x(0), y(0.32));
        cairo_curve_to(c, x(0), y(-0.04), x(0.38), y(-0.08), x(0.5), y(0.24));
        cairo_close_path(c);
    };
}

Path together(std::vector<Path> paths) {
    return [=](cairo_t* c) {
        for (auto& path : paths) path(c);
    };
}

Path moved(Path path, double x, double y) {
    return [=](cairo_t* c) {
        // Restoring brings back the matrix but leaves the path alone, as cairo doesn't count the
        // path as part of the saved state. So the points stay where they were moved to.
        cairo_save(c);
        cairo_translate(c, x, y);
        path(c);
        cairo_restore(c);
    };
}

Path sign(const std::string& name, const Box& whole) {
    // The corners below are parts of this box, from 0 to 1 across and down, and the rounding is a
    // part of its width.
    Box b = whole.fit(1, 1);
    auto at = [&](std::initializer_list<std::pair<double, double>> points, double rounding = 0.06) {
        Points result;
        for (auto [x, y] : points) result.emplace_back(b.x + x * b.w, b.y + y * b.h);
        return polygon(result, rounding * b.w);
    };
    if (name == "close")
        return at({{.18, .02},
                   {.5, .34},
                   {.82, .02},
                   {.98, .18},
                   {.66, .5},
                   {.98, .82},
                   {.82, .98},
                   {.5, .66},
                   {.18, .98},
                   {.02, .82},
                   {.34, .5},
                   {.02, .18}});
    if (name == "check") return at({{.14, .46}, {.38, .68}, {.84, .14}, {.99, .3}, {.4, .95}, {0, .6}});
    if (name == "plus")
        return at({{.37, .04},
                   {.63, .04},
                   {.63, .37},
                   {.96, .37},
                   {.96, .63},
                   {.63, .63},
                   {.63, .96},
                   {.37, .96},
                   {.37, .63},
                   {.04, .63},
                   {.04, .37},
                   {.37, .37}});
    if (name == "minus") return at({{.06, .37}, {.94, .37}, {.94, .63}, {.06, .63}});
    if (name == "play") return at({{.14, .02}, {.98, .5}, {.14, .98}}, 0.14);
    if (name == "pause")
        return together({at({{.12, .06}, {.4, .06}, {.4, .94}, {.12, .94}}),
                         at({{.6, .06}, {.88, .06}, {.88, .94}, {.6, .94}})});
    if (name == "right") return at({{.2, .16}, {.36, .01}, {.86, .5}, {.36, .99}, {.2, .84}, {.53, .5}});
    if (name == "left") return at({{.8, .16}, {.64, .01}, {.14, .5}, {.64, .99}, {.8, .84}, {.47, .5}});
    if (name == "up") return at({{.16, .8}, {.01, .64}, {.5, .14}, {.99, .64}, {.84, .8}, {.5, .47}});
    if (name == "down") return at({{.16, .2}, {.01, .36}, {.5, .86}, {.99, .36}, {.84, .2}, {.5, .53}});
    if (name == "home")
        return at({{.5, .03},
                   {.99, .48},
                   {.88, .6},
                   {.84, .56},
                   {.84, .96},
                   {.6, .96},
                   {.6, .66},
                   {.4, .66},
                   {.4, .96},
                   {.16, .96},
                   {.16, .56},
                   {.12, .6},
                   {.01, .48}},
                  0.04);
    if (name == "menu") {
        // Bars 0.2 high start at 0.08, 0.4 and 0.72, which leaves gaps of 0.12 and the same margin
        // of 0.08 above and below.
        auto bar = [&](double y) { return at({{.06, y}, {.94, y}, {.94, y + .2}, {.06, y + .2}}, 0.09); };
        return together({bar(.08), bar(.4), bar(.72)});
    }
    throw std::runtime_error("there is no sign \"" + name + "\"");
}

// Scales the ink's width by the wanted height over the measured one: ink 700 wide with capitals of
// 140 is 200 wide at a height of 40. The text counts as a single line; "|" isn't a break here.
double wordsWidth(const std::string& text, double height, const Lettering& lettering) {
    return line(text, lettering).width * height / metrics(text, lettering).cap;
}

Path words(const std::string& text, const Box& box, const Lettering& lettering) {
    std::vector<Line> lines;
    std::istringstream rest(text);
    // Starting at 1 keeps the division by the widest line sound when the lines have no ink, as
    // with blanks.
    double widest = 1;
    for (std::string part; std::getline(rest, part, '|');) {
        lines.push_back(line(part, lettering));
        widest = std::max(widest, lines.back().width);
    }
    auto [cap, descent] = metrics(text, lettering);
    // With capitals of 140 the lines are 182 apart, so two lines without low letters are 182 + 140
    // = 322 tall. A low letter anywhere in the text makes room below the last line.
    double pitch = cap * 1.3, tall = pitch * (lines.size() - 1) + cap + descent;
    double rise = tall * lettering.arc + cap * lettering.bulge; // of the middle above the ends
    double scale = std::min(box.w / widest, box.h / (tall + rise));
    // The block reaches from rise above its top to tall below it, and that whole span is centred.
    // With tall 140, rise 14, scale 1 and a centre at 100, the top is at 37 and the span runs from
    // 23 to 177.
    double top = box.cy() + (rise - tall) * scale / 2;

    return [=](cairo_t* c) {
        for (size_t i = 0; i < lines.size(); i++) {
            auto& [path, left, width] = lines[i];
            // Taking off the left edge of the ink makes the ink itself, and not the blank beside
            // the first letter, touch the box.
            double x0 = box.x + (box.w - width * scale) * lettering.align - left * scale;
            double baseline = top + (cap + pitch * i) * scale;
            // Every line uses the half width of the widest one, so a short line bends along the
            // middle of the same curve instead of a tighter one.
            double middle = x0 + (left + width / 2) * scale, half = widest * scale / 2;
            // Straight lines are cut into short ones where the text bends.
            auto place = [&](const cairo_path_data_t& point) {
                // u is 0 in the middle of the line and -1 or 1 at the ends of the widest, so 1 - u
                // * u gives the full effect in the middle and none at those ends. The bulge
                // stretches away from the baseline, which itself stays put.
                double x = x0 + point.point.x * scale, y = point.point.y * scale, u = (x - middle) / half;
                y *= 1 + lettering.bulge * (1 - u * u);
                return std::pair{x, baseline + y - lettering.arc * tall * scale * (1 - u * u)};
            };
            bool bent = lettering.arc || lettering.bulge;
            cairo_path_data_t last{};
            // A header's length counts the header and the points after it: 2 for a move or a line,
            // 4 for a curve, 1 for a close, which has no point to read.
            for (int at = 0; at < path->num_data; at += path->data[at].header.length) {
                const cairo_path_data_t* data = &path->data[at];
                auto [x, y] = data->header.length > 1 ? place(data[1]) : std::pair{0.0, 0.0};
                switch (data->header.type) {
                case CAIRO_PATH_MOVE_TO:
                    cairo_move_to(c, x, y);
                    break;
                case CAIRO_PATH_LINE_TO:
                    for (int step = 1; bent && step < 12; step++) {
                        cairo_path_data_t between{};
                        between.point.x = last.point.x + (data[1].point.x - last.point.x) * step / 12;
                        between.point.y = last.point.y + (data[1].point.y - last.point.y) * step / 12;
                        auto [bx, by] = place(between);
                        cairo_line_to(c, bx, by);
                    }
                    cairo_line_to(c, x, y);
                    break;
                case CAIRO_PATH_CURVE_TO: {
                    auto [x2, y2] = place(data[2]);
                    auto [x3, y3] = place(data[3]);
                    cairo_curve_to(c, x, y, x2, y2, x3, y3);
                    break;
                }
                case CAIRO_PATH_CLOSE_PATH:
                    cairo_close_path(c);
                    break;
                }
                // Kept as it was before place(), because the short pieces are worked out on the
                // straight line and bent afterwards.
                if (data->header.length > 1) last = data[data->header.length - 1];
            }
        }
    };
}

Box bounds(const Path& path) {
    // The extents of a path depend neither on the size of the surface nor on clipping, so one
    // pixel is enough. An empty path gives a box of zeros.
    Canvas scratch(1, 1);
    path(scratch);
    double x1, y1, x2, y2;
    cairo_path_extents(scratch, &x1, &y1, &x2, &y2);
    return {x1, y1, x2 - x1, y2 - y1};
}

} // namespace art

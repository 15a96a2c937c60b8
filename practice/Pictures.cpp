/*
 * Draws faces and banners with cairo and returns them as PNG bytes. paintFace() and paintBanner()
 * hash their text into a number and pick colours from it, so within a run the same text gives the
 * same picture. Both hand their drawing to paint(), which owns the surface and encodes it at the
 * end. Shapes are laid from back to front, each over the last.
 */
#include "practice/Pictures.h"

#include <cairo.h>

#include <cmath>
#include <functional>
#include <memory>
#include <numbers>

namespace practice {

namespace {

struct Colour {
    double red, green, blue;
};

constexpr Colour colours[] = {{0.93, 0.36, 0.33}, {0.98, 0.67, 0.22}, {0.36, 0.72, 0.42}, {0.22, 0.63, 0.78},
                              {0.44, 0.42, 0.84}, {0.85, 0.40, 0.67}, {0.30, 0.55, 0.50}, {0.70, 0.48, 0.32}};

constexpr Colour skins[] = {{0.98, 0.84, 0.70}, {0.91, 0.72, 0.55}, {0.72, 0.50, 0.34}, {0.47, 0.31, 0.21}};
constexpr Colour hairs[] = {{0.17, 0.13, 0.12}, {0.42, 0.26, 0.15}, {0.80, 0.42, 0.18}, {0.93, 0.78, 0.45}};

// The surface is declared first and so is released after the pen that draws on it.
std::string paint(int width, int height, const std::function<void(cairo_t*)>& draw) {
    const std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
        cairo_image_surface_create(CAIRO_FORMAT_RGB24, width, height), cairo_surface_destroy);
    const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> pen(cairo_create(surface.get()), cairo_destroy);
    draw(pen.get());
    std::string png;
    // cairo calls this for each piece of the PNG; `out` is the string below, as a C callback can't
    // capture it.
    cairo_surface_write_to_png_stream(
        surface.get(),
        [](void* out, const unsigned char* data, unsigned size) {
            static_cast<std::string*>(out)->append(reinterpret_cast<const char*>(data), size);
            return CAIRO_STATUS_SUCCESS;
        },
        &png);
    return png;
}

// A light above 1 brightens. cairo clamps each part to 1, so 0.98 * 1.18 is plain 1.
void fill(cairo_t* pen, Colour colour, double light = 1) {
    cairo_set_source_rgb(pen, colour.red * light, colour.green * light, colour.blue * light);
    cairo_fill(pen);
}

void circle(cairo_t* pen, double x, double y, double radius) {
    // Without this, cairo would join a point left from before to the arc with a line.
    cairo_new_path(pen);
    cairo_arc(pen, x, y, radius, 0, 2 * std::numbers::pi);
}

// With the dark rim that the game's own pictures have.
void body(cairo_t* pen, Colour colour) {
    cairo_set_source_rgb(pen, colour.red * 0.35, colour.green * 0.25, colour.blue * 0.3);
    cairo_set_line_width(pen, 4);
    // The line is 4 wide and centred on the edge. The fill then covers its inner half, which
    // leaves a rim of 2. The path must be preserved for that fill.
    cairo_stroke_preserve(pen);
    fill(pen, colour);
}

// Centred and as large as fits.
void write(cairo_t* pen, const std::string& text, double x, double y, double width, double size) {
    cairo_select_font_face(pen, "Lato", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
    cairo_set_font_size(pen, size);
    cairo_text_extents_t box;
    cairo_text_extents(pen, text.c_str(), &box);
    if (text.empty()) return;
    // Text of width 200 at size 20 that has 86 to fit in is tried again at about 8.5. The 0.99
    // keeps rounding from asking for yet another round.
    if (box.width > width) return write(pen, text, x, y, width, size * width / box.width * 0.99);
    // The bearings lead from the pen's position to the corner of the visible text, so it is the
    // ink that gets centred.
    cairo_move_to(pen, x - box.width / 2 - box.x_bearing, y - box.height / 2 - box.y_bearing);
    cairo_show_text(pen, text.c_str());
}

} // namespace

std::string paintFace(const std::string& seed) {
    const std::size_t number = std::hash<std::string>{}(seed);
    // The shirt lies 1 to 7 places after the background, so the two never match: 20 gives place 4
    // for the back and (2 + 20 + 1) % 8 = 7 for the shirt.
    const Colour back = colours[number % 8], shirt = colours[(number / 8 % 7 + number + 1) % 8];
    const Colour skin = skins[number / 64 % 4], hair = hairs[number / 256 % 4];
    const bool hasCurls = number / 1024 % 2;
    constexpr double pi = std::numbers::pi;
    return paint(100, 100, [&](cairo_t* pen) {
        const auto ball = [&](double x, double y, double radius, Colour colour) {
            circle(pen, x, y, radius);
            body(pen, colour);
        };
        cairo_rectangle(pen, 0, 0, 100, 100);
        fill(pen, back);
        circle(pen, 50, 50, 46);
        fill(pen, back, 1.18);
        // Nine balls, 30 degrees apart, from -30 to 210: over the head and a little down both
        // sides. The sine is subtracted because y grows downwards.
        for (int curl = -1; hasCurls && curl <= 7; ++curl)
            ball(50 + 28 * std::cos(curl * pi / 6), 45 - 28 * std::sin(curl * pi / 6), 11, hair);
        // The centre is below the picture, so only the top shows, from y 80 on, as shoulders.
        ball(50, 118, 38, shirt);
        circle(pen, 50, 45, 33);
        // With curls the disc has no rim, which would cut across the balls.
        hasCurls ? fill(pen, hair) : body(pen, hair);
        ball(50, 54, 28, skin);
        // The fringe comes after the face, to lie over the forehead.
        cairo_move_to(pen, 20, 50);
        cairo_curve_to(pen, 18, 8, 82, 8, 80, 50);
        cairo_curve_to(pen, 72, 46, 66, 40, 62, 32);
        cairo_curve_to(pen, 52, 42, 34, 42, 20, 50);
        fill(pen, hair);
        for (const double x : {39, 61}) {
            circle(pen, x, 54, 6.5);
            fill(pen, {1, 1, 1});
            circle(pen, x, 54.5, 4.2);
            fill(pen, {0.13, 0.09, 0.09});
        }
        // Angles grow clockwise here, so this is the lower arc. The fill closes it with a straight
        // line at about y 67, where the teeth begin.
        cairo_arc(pen, 50, 64, 12, 0.08 * pi, 0.92 * pi);
        fill(pen, {0.55, 0.08, 0.16});
        cairo_rectangle(pen, 42, 67, 16, 3.5);
        fill(pen, {1, 1, 1});
    });
}

std::string paintBanner(const std::string& title, int width, int height) {
    const std::size_t number = std::hash<std::string>{}(title);
    const Colour back = colours[number % 8];
    return paint(width, height, [&](cairo_t* pen) {
        cairo_rectangle(pen, 0, 0, width, height);
        fill(pen, back);
        // No corner is farther from the centre than the diagonal, so the rays reach every edge.
        const double x = width / 2.0, y = height * 0.42, far = std::hypot(width, height);
        // The circle has 24 slices of 15 degrees; every other one is painted.
        for (int ray = 0; ray < 24; ray += 2) { // a sunburst behind the words
            cairo_move_to(pen, x, y);
            cairo_arc(pen, x, y, far, ray * std::numbers::pi / 12, (ray + 1) * std::numbers::pi / 12);
            cairo_close_path(pen);
            fill(pen, back, 1.12);
        }
        cairo_set_source_rgba(pen, 0, 0, 0, 0.3);
        // The shadow goes first, with the same width and size as the title, so that both shrink
        // alike. At a height of 250 it is shifted by 2 and 3 pixels.
        write(pen, title, x + height * 0.008, y + height * 0.012, width * 0.86, height * 0.2);
        cairo_set_source_rgb(pen, 1, 1, 1);
        write(pen, title, x, y, width * 0.86, height * 0.2);
    });
}

} // namespace practice

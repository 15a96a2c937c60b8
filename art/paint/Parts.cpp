/*
 * Paints the things that looks and icons are made of: solid bodies, lettering, placed icons,
 * balls, chips, coins, stars and light. Most work on a layer of their own first, because the
 * shadow is a silhouette of the finished layer and has to go onto the canvas before it. solid()
 * gives chip, coin and star their body and returns the face, on which they then paint their
 * details. Measures are fractions of the box, so that a thing keeps its proportions at different
 * sizes.
 */
#include "art/paint/Parts.h"

#include "art/paint/Icons.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace art {
namespace {

constexpr double pi = std::numbers::pi;
const Colour shade{0.1, 0.0, 0.2};

// The shape and all places it passes on its way down.
Path swept(const Path& path, double far) {
    // The path is copied into the function, which is called after the arguments are gone.
    return [=](cairo_t* c) {
        // Copies stand 1.5 apart, and the last is at the exact distance: for 4 they lie at 0, 1.5,
        // 3 and 4. For 0 only the shape itself remains.
        for (double y = 0; y < far; y += 1.5) moved(path, 0, y)(c);
        moved(path, 0, far)(c);
    };
}

} // namespace

// A size of 100 gives 3.1. Below about 5 the result stays 1, above about 277 it stays 7.
double lineFor(double size) { return std::clamp(0.9 + size * 0.022, 1.0, 7.0); }

Body bodyOf(const Colour& colour, double size) {
    return {colour, lineFor(size), std::clamp(size * 0.07, 1.0, 14.0), std::clamp(size * 0.05, 1.0, 10.0)};
}

Box solid(Canvas& canvas, const Box& box, const Body& body, const std::function<Path(const Box&)>& shape) {
    auto& [colour, line, side, shadow, gloss] = body;
    Box face{box.x + line + shadow * 0.5, box.y + line, box.w - 2 * line - shadow,
             box.h - 2 * line - side - shadow * 1.4};
    Path top = shape(face), all = swept(top, side);
    Colour rim = colour.dark(0.78);

    Canvas layer = canvas.layer(box.in(-shadow * 3));
    // The swept copies overlap, and counted by even and odd they would leave holes.
    cairo_set_fill_rule(layer, CAIRO_FILL_RULE_WINDING);
    // Half of the stroke falls inside the shape and is covered by the two fills after it, so a rim
    // of one line width remains outside.
    layer.stroke(all, line * 2, rim);
    layer.fill(all, Paint::down(face.moved(0, side), {colour.dark(0.3), colour.dark(0.55)}));
    layer.fill(top, Paint::down(face, {colour.lit(0.3), colour, colour, colour.dark(0.18)}));
    if (gloss > 0) {
        // A broad reflection of the lamps above, with a curved lower end.
        layer.inside(top, [&] {
            // The lower end leaves both sides at 0.4 of the height and sags to 0.475 in the
            // middle, since the curve doesn't reach its control points at 0.5.
            Path lamp = [&](cairo_t* c) {
                cairo_move_to(c, face.x, face.y);
                cairo_line_to(c, face.right(), face.y);
                cairo_line_to(c, face.right(), face.y + face.h * 0.4);
                cairo_curve_to(c, face.x + face.w * 0.7, face.y + face.h * 0.5, face.x + face.w * 0.3,
                               face.y + face.h * 0.5, face.x, face.y + face.h * 0.4);
                cairo_close_path(c);
            };
            layer.fill(lamp, Paint::down(face.part(0, 0, 1, 0.5),
                                         {white.fade(gloss * 0.75), white.fade(gloss * 0.22)}));
        });
    }
    layer.edge(top, 0, line * 0.9, white.fade(0.65));
    layer.edge(top, 0, -line * 0.7, colour.dark(0.6).fade(0.35));
    // Made from the finished layer, so the shadow has the outline of rim and side together, not
    // just of the face.
    if (shadow > 0) canvas.put(layer.silhouette(shade.fade(0.5), 0, shadow), 0, shadow * 0.9);
    canvas.put(layer);
    return face;
}

// The two values of -1 leave rim and depth to write(), which fits them to the height of a line;
// the 0 turns the shadow off.
Ink inkOn(const Colour& ground) { return {white, Colour::hex("#fff0c4"), ground.dark(0.72), -1, -1, 0}; }

void write(Canvas& canvas, const std::string& text, const Box& box, const Ink& ink,
           const Lettering& lettering) {
    if (text.empty()) return;
    // A bar separates lines. The count is a double because the shares further down are fractions
    // of it.
    double lines = 1 + std::count(text.begin(), text.end(), '|');
    // Two lines in a box 80 high have 40 each, which gives a rim of 3 and, by the next line, a
    // depth of 2.1.
    double line = ink.line < 0 ? std::clamp(box.h / lines * 0.075, 1.0, 12.0) : ink.line;
    double depth = ink.depth < 0 ? line * 0.7 : ink.depth;
    Box room{box.x + line, box.y + line, box.w - 2 * line, box.h - 2 * line - depth};
    Path path = words(text, room, lettering);
    // The light is spread over the letters as they came out, which may fill less than the room
    // given to them.
    Box letters = bounds(path);

    Canvas layer = canvas.layer(box.in(-line * 4));
    // Without a rim there is no thickness either, whatever the depth says, as both are painted
    // here in one colour.
    if (line > 0) {
        Path all = swept(path, depth);
        layer.stroke(all, line * 2, ink.rim);
        layer.fill(all, ink.rim);
    }
    // Each line of text is lit by itself.
    for (int i = 0; i < lines; i++) {
        Box row = letters.part(0, i / lines, 1, 1 / lines);
        cairo_save(layer);
        // The first strip starts at the top of the canvas and the last runs past its lower end, so
        // that nothing sticking out of the letters' box is cut off. With two lines between 10 and
        // 90 the strips are 0 to 50 and from 50 on.
        cairo_rectangle(layer, 0, i ? row.y : 0, canvas.width(),
                        i + 1 < lines ? row.bottom() - (i ? row.y : 0) : canvas.height());
        cairo_clip(layer);
        layer.fill(path, Paint::down(row, {ink.top, ink.top, mix(ink.top, ink.bottom, 0.5), ink.bottom}));
        // Clips only ever narrow, so without this the second line would have nothing left to paint
        // in.
        cairo_restore(layer);
    }
    layer.edge(path, 0, std::max(0.6, line * 0.3), white.fade(0.9));
    if (ink.shadow > 0) canvas.put(layer.silhouette(shade.fade(ink.shadow), 0, line * 1.2), 0, line * 0.8);
    canvas.put(layer);
}

void place(Canvas& canvas, const Recipe& row, const std::string& name, const Box& whole, double line,
           const Colour& rim) {
    // The icon is made smaller by the rim and a little more: a size of 100 with a line of 4 leaves
    // 7 free on each side.
    double size = whole.less(), margin = line + size * 0.03;
    const Canvas picture = icon(row, name, whole.in(margin));
    Canvas layer = canvas.layer(whole.in(-size * 0.1));
    // Painted at its own size, so that it is as sharp as it can be.
    layer.put(picture, std::round(whole.cx() - picture.width() / 2.0),
              std::round(whole.cy() - picture.height() / 2.0 - size * 0.01));
    if (line > 0) {
        // The shadow is taken from the rimmed shape, or the rim would cover most of it. Shadow,
        // rim and picture then follow from back to front.
        Canvas rimmed = layer.silhouette(rim, line, 0);
        canvas.put(rimmed.silhouette(shade.fade(0.5), 0, size * 0.03), 0, size * 0.025);
        canvas.put(rimmed);
    } else
        canvas.put(layer.silhouette(shade.fade(0.45), 0, size * 0.03), 0, size * 0.025);
    canvas.put(layer);
}

void ball(Canvas& canvas, const Box& whole, const std::string& letter, const std::string& number,
          const Colour& colour) {
    Box box = whole.fit(1, 1);
    // In a box of 100 the ball has radius 47 and its centre at 48.5, so it ends at 95.5 and leaves
    // more room below than above, where the shadow falls.
    double r = box.w * 0.47, x = box.cx(), y = box.cy() - box.w * 0.015, line = lineFor(box.w) * 0.7;
    Path round = circle(x, y, r - line);
    Canvas layer = canvas.layer(box.in(-r * 0.2));
    // The full disc shows only where the smaller one leaves it free, and that ring is the rim.
    layer.fill(circle(x, y, r), colour.dark(0.75));
    layer.fill(round, Paint::round(x - r * 0.25, y - r * 0.4, r * 1.5,
                                   {colour.lit(0.55), colour, colour.dark(0.25), colour.dark(0.6)}));
    // The white of the number, sunk a little into the ball.
    double inner = r * 0.66;
    layer.fill(circle(x, y, inner + line * 0.8), colour.dark(0.5).fade(0.6));
    layer.fill(circle(x, y, inner),
               Paint::round(x, y - inner * 0.3, inner * 1.3, {white, white, Colour::hex("#e6dcf0")}));
    Colour ink = colour.dark(0.7);
    // Three layouts: a letter alone fills the white, a number alone stands in its middle, and with
    // both the letter goes small above and the number moves down to make room.
    if (number.empty())
        layer.fill(words(letter, Box{x - inner * 0.62, y - inner * 0.62, inner * 1.24, inner * 1.24}),
                   colour.dark(0.15));
    else {
        if (!letter.empty())
            layer.fill(words(letter, Box{x - inner * 0.4, y - inner * 0.84, inner * 0.8, inner * 0.46}),
                       colour.dark(0.1));
        Box place = letter.empty() ? Box{x - inner * 0.74, y - inner * 0.56, inner * 1.48, inner * 1.12}
                                   : Box{x - inner * 0.72, y - inner * 0.24, inner * 1.44, inner * 0.92};
        layer.fill(words(number, place), ink);
    }
    layer.inside(round, [&] {
        layer.fill(
            [&](cairo_t* c) {
                // The scale turns a unit circle into an ellipse. It is undone before the fill,
                // because the path keeps its points while the gradient would be stretched along
                // with it.
                cairo_save(c);
                // Centred 0.68 of the radius up and 0.24 high to either side, the reflection runs
                // from 0.92 to 0.44 above the centre, the same stretch that its gradient covers.
                cairo_translate(c, x - r * 0.08, y - r * 0.68);
                cairo_scale(c, r * 0.62, r * 0.24);
                cairo_arc(c, 0, 0, 1, 0, 2 * pi);
                cairo_restore(c);
            },
            Paint::down(Box{0, y - r * 0.92, 1, r * 0.48}, {white.fade(0.95), white.fade(0.1)}));
        layer.edge(round, 0, -r * 0.1, white.fade(0.28));
    });
    canvas.put(layer.silhouette(shade.fade(0.5), 0, r * 0.07), 0, r * 0.05);
    canvas.put(layer);
}

void chip(Canvas& canvas, const Box& whole, const Colour& colour) {
    Box box = whole.fit(1, 1);
    double r = box.w * 0.47, x = box.cx(), y = box.cy(), line = lineFor(box.w) * 0.7;
    Box face = solid(canvas, box, {colour, line, r * 0.09, r * 0.06, 0},
                     [](const Box& b) { return circle(b.cx(), b.cy(), b.less() / 2); });
    // solid() has made the face smaller than the box and moved it, so radius and centre are taken
    // anew before anything is painted on it.
    r = face.less() / 2, x = face.cx(), y = face.cy();
    canvas.inside(circle(x, y, r), [&] {
        for (int i = 0; i < 6; i++) {
            // Six marks 60 degrees apart, each 0.4 radians or about 23 degrees wide.
            double angle = i * pi / 3;
            canvas.fill(
                [&](cairo_t* c) {
                    cairo_arc(c, x, y, r, angle - 0.2, angle + 0.2);
                    // The way back has to run against the first arc: cairo_arc would add a full
                    // turn and go round the whole chip instead.
                    cairo_arc_negative(c, x, y, r * 0.74, angle + 0.2, angle - 0.2);
                    cairo_close_path(c);
                },
                white);
        }
    });
    // The darker disc is a little larger than the next one, so a ring of it stays visible as the
    // border of the middle.
    canvas.fill(circle(x, y, r * 0.68), colour.dark(0.35));
    canvas.fill(circle(x, y, r * 0.62),
                Paint::down(Box{0, y - r * 0.6, 1, r * 1.2}, {colour.lit(0.35), colour}));
    canvas.fill(star(x, y, r * 0.46, 5, 0.5, r * 0.08),
                Paint::down(Box{0, y - r * 0.5, 1, r}, {Colour::hex("#fff6b0"), Colour::hex("#ffb81e")}));
    canvas.edge(circle(x, y, r), 0, line, white.fade(0.6));
}

void coin(Canvas& canvas, const Box& whole) {
    Colour gold = Colour::hex("#ffbe1f");
    Box box = whole.fit(1, 1);
    double line = lineFor(box.w) * 0.8;
    auto round = [](const Box& b) { return circle(b.cx(), b.cy(), b.less() / 2); };
    Box face = solid(canvas, box, {gold, line, box.w * 0.06, box.w * 0.03, 0}, round);
    double r = face.less() / 2, x = face.cx(), y = face.cy();
    Box inner{x - r * 0.76, y - r * 0.76, r * 1.52, r * 1.52};
    // Dark above and light below, the reverse of the face, which makes the inner disc look sunken.
    canvas.fill(round(inner), Paint::down(inner, {gold.dark(0.3), gold.dark(0.12), gold.lit(0.1)}));
    canvas.edge(round(inner), 0, r * 0.07, gold.dark(0.5).fade(0.6));
    Path mark = star(x, y + r * 0.04, r * 0.56, 5, 0.52, r * 0.1);
    // A darker copy slightly lower gives the star its thickness and has to be painted before the
    // star.
    canvas.fill(moved(mark, 0, r * 0.07), gold.dark(0.5));
    canvas.fill(mark, Paint::down(inner, {Colour::hex("#fffbd6"), Colour::hex("#ffdf6b"), gold}));
    canvas.edge(mark, 0, r * 0.05, white.fade(0.9));
    canvas.inside(round(face), [&] {
        // A slanting band of light; its corners lie outside the coin, and the clip gives it the
        // round ends.
        canvas.fill(polygon({{x - r, y + r * 0.2},
                             {x - r, y - r * 0.25},
                             {x + r * 0.2, y - r * 1.2},
                             {x + r * 0.65, y - r * 1.2}}),
                    white.fade(0.28));
    });
}

void goldStar(Canvas& canvas, const Box& whole) {
    Colour gold = Colour::hex("#ffc21f");
    Box box = whole.fit(1, 1);
    auto shape = [](const Box& b) {
        // A star with one tip up reaches a full radius above its centre but only 0.81 of it below,
        // so the centre is lowered to balance it in the box.
        return star(b.cx(), b.cy() + b.h * 0.045, b.w * 0.53, 5, 0.55, b.w * 0.11);
    };
    Box face = solid(canvas, box, {gold, lineFor(box.w) * 0.8, box.w * 0.05, box.w * 0.03, 0.35}, shape);
    // Each arm has a lit and a shaded side.
    Path outline = shape(face);
    canvas.inside(outline, [&] {
        // The centre must be the same as in the shape above, or the shading slips off the arms.
        // The radius is larger than the star's 0.53, and the clip takes away what is too much.
        double x = face.cx(), y = face.cy() + face.h * 0.045, r = face.w * 0.6;
        for (int i = 0; i < 5; i++) {
            // The first tip points straight up and the others follow every 72 degrees. The dip
            // lies 36 degrees further on, so each triangle darkens the clockwise half of its arm.
            double tip = i * 2 * pi / 5 - pi / 2, dip = tip + pi / 5;
            canvas.fill(polygon({{x, y},
                                 {x + r * std::cos(tip), y + r * std::sin(tip)},
                                 {x + r * std::cos(dip), y + r * std::sin(dip)}}),
                        gold.dark(0.35).fade(0.3));
        }
    });
}

void glow(Canvas& canvas, const Box& box, const Colour& colour, double core) {
    // The light falls off like a bell, from nearly white to the colour itself.
    Stops stops;
    // The bound is a little above 1 so that rounding in the sum can't lose the last stop.
    for (double t = 0; t <= 1.001; t += 0.1) {
        // Up to the core the strength is 1, and at the rim it is exactly 0, so no edge shows. With
        // a core of 0.2, t = 0.6 gives far = 0.5 and a strength of about 0.24. The core has to
        // stay below 1, as the division needs it.
        double far = std::max(0.0, (t - core) / (1 - core)),
               strength = std::exp(-4.5 * far * far) * (1 - far * far);
        stops.emplace_back(std::min(t, 1.0), colour.lit(0.75 * strength).fade(strength));
    }
    cairo_save(canvas);
    cairo_translate(canvas, box.cx(), box.cy());
    // Scaling the unit circle lets the light fill a box that isn't square as an ellipse.
    cairo_scale(canvas, box.w / 2, box.h / 2);
    canvas.fill(circle(0, 0, 1), Paint::round(0, 0, 1, stops));
    cairo_restore(canvas);
}

void rays(Canvas& canvas, const Box& box, const Colour& colour, int count, double turn, double soft) {
    // Half the diagonal is what it takes to reach a corner. A box of 60 by 80 has 50; the rays,
    // drawn to 1.5 times r, are 54 long when soft and 78.75 when hard, and the clip trims the
    // rest.
    double r = std::hypot(box.w, box.h) / 2 * (soft > 0 ? 0.72 : 1.05);
    cairo_save(canvas);
    cairo_rectangle(canvas, box.x, box.y, box.w, box.h);
    cairo_clip(canvas);
    for (int i = 0; i < count; i++) {
        // A ray takes 0.52 of its step: with 12 rays the step is 30 degrees and the ray 15.6. A
        // count of 0 never gets to this division and paints nothing.
        double angle = 2 * pi * i / count + turn, half = pi / count * 0.52;
        canvas.fill(
            [&](cairo_t* c) {
                cairo_move_to(c, box.cx(), box.cy());
                cairo_line_to(c, box.cx() + r * 1.5 * std::cos(angle - half),
                              box.cy() + r * 1.5 * std::sin(angle - half));
                cairo_line_to(c, box.cx() + r * 1.5 * std::cos(angle + half),
                              box.cy() + r * 1.5 * std::sin(angle + half));
                cairo_close_path(c);
            },
            soft > 0 ? Paint::round(box.cx(), box.cy(), box.less() / 2,
                                    {colour, colour.fade(0.55), colour.fade(0)})
                     : Paint(colour));
    }
    cairo_restore(canvas);
}

void sparkle(Canvas& canvas, double x, double y, double radius, const Colour& colour) {
    glow(canvas, {x - radius * 0.6, y - radius * 0.6, radius * 1.2, radius * 1.2}, colour.fade(0.8), 0.1);
    canvas.fill(
        [&](cairo_t* c) {
            // Points a quarter turn apart, counted from the right; number 4 falls on number 0
            // again and closes the outline.
            auto tip = [&](int i, double r) {
                return std::pair{x + r * std::cos(i * pi / 2), y + r * std::sin(i * pi / 2)};
            };
            cairo_move_to(c, x + radius, y);
            for (int i = 0; i < 4; i++) {
                auto [ax, ay] = tip(i, radius * 0.1);
                auto [bx, by] = tip(i + 1, radius * 0.1);
                auto [tx, ty] = tip(i + 1, radius);
                // Both control points lie near the centre, at a tenth of the radius, which pulls
                // each side inwards and leaves four thin tips.
                cairo_curve_to(c, ax, ay, bx, by, tx, ty);
            }
        },
        colour);
}

} // namespace art

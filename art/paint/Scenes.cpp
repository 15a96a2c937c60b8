/*
 * Paints whole pictures: a logo, a stage curtain, and a backdrop put together from a ground, an
 * air and props. Small helpers supply wavy outlines, cloth folds, soft spots of light and beams,
 * and the three looks layer them from back to front. The curtain computes its brightness point by
 * point and turns it into colour through a ramp, while the backdrop is made of filled shapes. Its
 * variety comes from one seeded generator shared by the steps of a scene, so moving or adding a
 * draw changes what is painted after it.
 */
#include "art/paint/Content.h"

#include "art/paint/Icons.h"
#include "art/paint/Parts.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <sstream>
#include <stdexcept>

namespace art {
namespace {

constexpr double pi = std::numbers::pi;
const Colour dusk = Colour::hex("#1a0733");

// Gives a number between from and to, and moves the generator on with each call. It is handed on
// by reference, as to bokeh(), because a copy would repeat the same numbers.
struct Chance {
    std::mt19937 source;
    double operator()(double from, double to) {
        return std::uniform_real_distribution<double>(from, to)(source);
    }
};

// The weights 0.6 and 0.4 add up to 1, so the line stays within height of y: for y 100 and height
// 10 it runs between 90 and 110. The second sine is 2.3 times as fast, which hides the repetition.
// The outline goes on past the right edge and down to the bottom of the box, so the fill leaves no
// gap there. The arguments are captured by value, since the path is run after this function has
// returned.
Path wave(const Box& box, double y, double height, double length, double shift) {
    return [=](cairo_t* c) {
        cairo_move_to(c, box.x, box.bottom());
        for (double x = box.x; x <= box.right() + 8; x += 8)
            cairo_line_to(c, x,
                          y
                              - height
                                    * (0.6 * std::sin((x + shift) / length)
                                       + 0.4 * std::sin((x + shift) / length * 2.3 + 1)));
        cairo_line_to(c, box.right() + 8, box.bottom());
        cairo_close_path(c);
    };
}

// Cloth hangs in folds of uneven width: how much light one catches at a place.
double folds(double x, double width) {
    double u = x / width, wander = u + 0.3 * std::sin(u * 0.9) + 0.15 * std::sin(u * 2.3 + 1),
           wave = std::sin(wander * 2 * pi);
    return 0.5 + 0.36 * wave + 0.14 * std::sin(wander * 4 * pi + 0.8);
}

// Falls from 1 at the centre to about 0.37 at the radius and 0.02 at twice the radius. There is no
// hard rim, so spots can be added together without a visible seam.
double spot(double x, double y, double radius) { return std::exp(-(x * x + y * y) / (radius * radius)); }

// Position 0 is the bottom of a fold and 1 its crest. Both the curtain and its swags use this
// ramp, so they look like the same cloth.
Stops clothRamp(const Colour& colour) {
    return {{0, colour.dark(0.92)},
            {0.25, colour.dark(0.6)},
            {0.5, colour.dark(0.12)},
            {0.72, colour.lit(0.14)},
            {1, colour.lit(0.5)}};
}

void bokeh(Canvas& canvas, const Box& box, const Colour& colour, int count, Chance& any) {
    for (int i = 0; i < count; i++) {
        // On a width of 1000 the discs have radii from 6 to 30. They are strongest at 85% of the
        // radius and fade out from there, like lights out of focus.
        double r = any(0.006, 0.03) * box.w, x = any(box.x, box.right()), y = any(box.y, box.bottom());
        canvas.fill(
            circle(x, y, r),
            Paint::round(x, y, r,
                         Stops{{0, colour.fade(0.1)}, {0.85, colour.fade(0.22)}, {1, colour.fade(0)}}));
    }
}

// Beams that fall from above, soft at their sides.
void lamps(Canvas& canvas, const Box& box, const Colour& colour, double strength = 0.3) {
    // The beams are drawn at a quarter of the size and stretched when put back, so the blur of 7
    // spans about 28 units on the canvas.
    Canvas beams(box.w / 4, box.h / 4);
    double w = beams.width(), h = beams.height();
    for (int i = 0; i < 5; i++) {
        // Five beams start at 8%, 29%, 50%, 71% and 92% of the width and lean towards the middle,
        // the outer ones most. On a sheet 400 wide the first starts at 32 and is centred on about
        // 124 at the bottom.
        double x = w * (0.08 + 0.21 * i), lean = (0.5 - (0.08 + 0.21 * i)) * w * 0.55;
        beams.fill(polygon({{x - 3, -6}, {x + 3, -6}, {x + lean + w * 0.08, h}, {x + lean - w * 0.08, h}}),
                   Paint::down(beams.box(), {white, white.fade(0.45), white.fade(0)}));
    }
    canvas.put(beams.silhouette(colour.lit(0.6), 0, 7), box, strength);
}

// A thing on the ground, with the shadow at its foot.
void stand(Canvas& canvas, const Recipe& recipe, const std::string& name, double x, double foot,
           double size) {
    // The layer covers just the area round the foot, yet is drawn in the canvas's coordinates. For
    // x 200, foot 300 and size 100 the shadow's core runs from 164 to 236 across and 287 to 297
    // down. It is put down before the thing itself, which therefore stands over it.
    Canvas shadow = canvas.layer({x - size, foot - size * 0.4, size * 2, size * 0.7});
    shadow.fill(pill({x - size * 0.36, foot - size * 0.13, size * 0.72, size * 0.1}), white);
    canvas.put(shadow.silhouette(black.fade(0.55), 0, size * 0.07));
    place(canvas, recipe, name, {x - size / 2, foot - size, size, size});
}

// "Zentaro" in gold over five balls.
void logo(Canvas& canvas, const Recipe&) {
    // Positions are given on a sheet of 1000 by 620 and scaled by unit, so lengths added here need
    // the factor too.
    Box box = canvas.box().fit(1000, 620);
    double unit = box.w / 1000;
    auto at = [&](double x, double y, double w, double h) {
        return Box{box.x + x * unit, box.y + y * unit, w * unit, h * unit};
    };
    const char* colours[] = {"#2f7df6", "#ef2f4b", "#8a3ff0", "#27b43a", "#ff9a12"};
    Canvas layer(canvas.width(), canvas.height());
    Ink ink{Colour::hex("#fffbd0"), Colour::hex("#ff9a12"), Colour::hex("#7a1420"), 13 * unit, 12 * unit, 0};
    write(layer, "ZENTARO", at(58, 30, 884, 330), ink, {"Lilita One", 0.16, 0.24, 0.5, 2});
    // From the outside inwards, so that the largest ball, in the middle, overlaps its neighbours.
    // The sizes are 214, 236 and 258, and the centres stand 176 apart, from 148 to 852.
    for (int i : {0, 4, 1, 3, 2}) {
        double size = 214
                      + (i == 2  ? 44
                         : i % 2 ? 22
                                 : 0),
               x = 500 + (i - 2) * 176 - size / 2,
               y = 428
                   + (i == 2  ? 14
                      : i % 2 ? 2
                              : -20)
                   - size / 2;
        ball(layer, at(x, y, size, size), std::string(1, "BINGO"[i]), "", Colour::hex(colours[i]));
    }
    Canvas solid = layer.layer(layer.box());
    // The pill bridges the space between the letters and the balls, so the outline taken from this
    // sheet is one piece. The sheet itself is not put on the canvas.
    solid.fill(pill(at(110, 250, 780, 160)), white);
    solid.put(layer);
    // One dark ground with a golden line ties letters and balls together.
    Canvas ground = solid.silhouette(Colour::hex("#2c0b57"), 13 * unit, 0),
           line = ground.silhouette(Colour::hex("#ffc53a"), 4.5 * unit, 0);
    Canvas rim = line.silhouette(Colour::hex("#4a0d2a"), 3 * unit, 0);
    canvas.put(rim.silhouette(dusk.fade(0.6), 0, 9 * unit), 0, 7 * unit);
    // Each sheet was grown from the one before, to 13, 17.5 and 20.5 units beyond the artwork.
    // They must go down largest first, or the wider ones would hide the narrower.
    for (auto* sheet : {&rim, &line, &ground, &layer}) canvas.put(*sheet);
    for (auto [x, y, r] :
         {std::tuple{106, 176, 46}, {884, 128, 60}, {430, 66, 38}, {246, 392, 28}, {742, 372, 34}})
        sparkle(canvas, box.x + x * unit, box.y + y * unit, r * unit);
}

// The theatre's curtain over the edge of its stage.
void curtain(Canvas& canvas, const Recipe& recipe) {
    Box box = canvas.box();
    Colour red = recipe.colour(0, Colour::hex("#d3123c"));
    double w = box.w, h = box.h, floor = h * 0.8;
    // Light from two lamps, at 29% and 80% of the width, over a base of 0.3. The cloth, its hem,
    // the swags and the fringe share it, so moving a lamp here moves it for them. The pools on the
    // boards have their own centres further down and must be moved by hand.
    auto lit = [=](double x, double y) {
        return 0.3 + 0.62 * spot(x - w * 0.29, y - h * 0.46, w * 0.33)
               + 0.42 * spot(x - w * 0.8, y - h * 0.52, w * 0.27);
    };
    canvas.light({0, 0, w, floor}, clothRamp(red), [=](double x, double y) {
        // Shifts the folds sideways by up to 10 units depending on the height, so they do not hang
        // as straight stripes.
        double drift = 10 * std::sin(y / h * 5 + x / 160);
        return (0.28 + 0.78 * folds(x + drift, w * 0.05)) * (0.25 + 0.85 * lit(x, y));
    });
    // The stage: boards that run to the back, a pool of light, and the golden hem's shine on them.
    canvas.light({0, floor, w, h},
                 {{0, Colour::hex("#16051c")},
                  {0.4, Colour::hex("#571a2c")},
                  {0.75, Colour::hex("#b5562c")},
                  {1, Colour::hex("#ffc878")}},
                 [=](double x, double y) {
                     // Depth goes from 0 at the back to 1 at the front, and dividing by 1 + 1.5 *
                     // depth widens the boards on the way. On a width of 1000 a board is 45 wide
                     // at the back and 112.5 at the front. The whole part of board numbers it and
                     // the fraction is the place across it.
                     double depth = (y - floor) / (h - floor),
                            board = (x - w / 2) / (1 + depth * 1.5) / (w * 0.045),
                            seam = board - std::floor(board);
                     // The first 2.5% of a board is darkened as the joint. The grain depends on
                     // the board's number alone, so its brightness is the same along its length.
                     double gap = seam < 0.025 ? 0.55 : 1,
                            grain = 0.97 + 0.05 * std::sin(std::floor(board) * 12.9898);
                     // Stretching y by 3.4 before measuring flattens the round spots into ellipses
                     // that lie on the floor.
                     double pool = 0.18 + 0.5 * spot(x - w * 0.3, (y - floor - h * 0.045) * 3.4, w * 0.3)
                                   + 0.3 * spot(x - w * 0.8, (y - floor - h * 0.045) * 3.4, w * 0.24);
                     // The boards are darkest right under the curtain and reach full light at a
                     // depth of 0.09.
                     return pool * gap * grain * std::min(1.0, 0.55 + depth * 5);
                 });
    canvas.light({0, floor - h * 0.02, w, h * 0.02},
                 {{0, Colour::hex("#7a3408")}, {0.5, Colour::hex("#e8981c")}, {1, Colour::hex("#fff2b0")}},
                 [=](double x, double y) {
                     // Uses the same fold width as the cloth above, so the hem brightens roughly
                     // where the folds do. The top fifth of the strip gets 1.4 times the light, as
                     // a raised edge.
                     return (0.35 + 0.6 * folds(x, w * 0.05)) * (0.4 + 0.7 * lit(x, y))
                            * (y < floor - h * 0.016 ? 1.4 : 1);
                 });
    lamps(canvas, {0, 0, w, floor}, Colour::hex("#ffe0a0"), 0.42);
    // Swags with a golden fringe hang in front.
    double wide = w / 4, deep = h * 0.2;
    // The lower edge of four swags, each a quarter of the width. With h at 1000, deep is 200 and
    // the edge drops to 208 in the middle of a swag and 124 where two meet. The fringe adds 22,
    // which still fits the sheets of 270.
    auto hem = [=](double x) {
        double u = x / wide - std::floor(x / wide), v = 2 * u - 1;
        return deep * (0.62 + 0.42 * std::sqrt(std::max(0.0, 1 - v * v)));
    };
    Canvas swags(w, h * 0.27);
    auto below = [=](double more) {
        return Path([=](cairo_t* c) {
            cairo_move_to(c, -5, -5);
            for (double x = 0; x <= w; x += 2) cairo_line_to(c, x, hem(x) + more);
            cairo_line_to(c, w + 5, -5);
            cairo_close_path(c);
        });
    };
    Canvas cloth(w, h * 0.27), fringe(w, h * 0.27);
    cloth.light(cloth.box(), clothRamp(red), [=](double x, double y) {
        // Here t runs from 0 at the top to 1 at the hem, and v from 0 in the middle of a swag to 1
        // at its sides. Subtracting v squared curves the folds across the swag, and the sixth
        // power darkens just the joins. The light is read at one fixed height, so it varies only
        // from left to right.
        double u = x / wide - std::floor(x / wide), v = std::abs(2 * u - 1), t = y / hem(x);
        double fold = 0.5 + 0.5 * std::sin((t * 5.2 - v * v * 1.3) * 2 * pi + 2.2);
        return (0.2 + 0.62 * fold) * (0.5 + 0.55 * t) * (1 - 0.4 * std::pow(v, 6))
               * (0.62 + 0.6 * lit(x, h * 0.4));
    });
    fringe.light(fringe.box(),
                 {{0, Colour::hex("#7a3408")}, {0.5, Colour::hex("#f0a020")}, {1, Colour::hex("#fff2b0")}},
                 [=](double x, double y) {
                     // Counted from the hem, with 1 at the tips of the fringe. The first 22% is a
                     // plain braid; below it the sine in x splits the gold into threads a little
                     // over 8 units apart.
                     double t = (y - hem(x)) / (h * 0.022);
                     return t < 0.22 ? 0.9 - t
                                     : (0.5 + 0.3 * std::sin(x * 0.75)) * (0.55 + 0.5 * lit(x, h * 0.3));
                 });
    // The fringe reaches up behind the cloth, so the cloth has to follow and cover it down to the
    // hem.
    swags.inside(below(h * 0.022), [&] { swags.put(fringe); });
    swags.inside(below(0), [&] { swags.put(cloth); });
    canvas.put(swags.silhouette(dusk.fade(0.75), 0, 24), 0, 20);
    canvas.put(swags);
}

// A room's backdrop: its ground, its air and its props.
void scene(Canvas& canvas, const Recipe& recipe) {
    Box box = canvas.box();
    double w = box.w, h = box.h;
    Colour main = recipe.colour(0, Colour::hex("#6a2fc4")), deep = recipe.colour(1, main.dark(0.55)),
           light = recipe.colour(2, gold);
    Chance any{std::mt19937(int(recipe.number("seed", 5)))};
    std::string ground = recipe.word("ground", "stage"), air = recipe.word("air", "lamps");
    double horizon = h * 0.62;
    if (ground == "snow")
        main = Colour::hex("#3f7fd6"), deep = Colour::hex("#142a6b"); // a clear winter night
    canvas.fill(roundBox(box, 0), Paint::down(box, {deep, main, main.lit(0.35), light.lit(0.4)}));
    glow(canvas, {w * 0.1, horizon - h * 0.5, w * 0.8, h}, light.lit(0.5).fade(0.7), 0.05);

    if (air == "rays")
        rays(canvas, {0, horizon - h, w, 2 * h}, white.fade(0.13), 22, 0.07, 0);
    else if (air == "stars")
        for (int i = 0; i < 160; i++) {
            // Every twelfth star, starting with the first, is a sparkle six times the radius
            // drawn, which makes 14 of the 160. Heights stop at the horizon, so stars stay in the
            // sky.
            double r = any(1, 4);
            if (i % 12 == 0)
                sparkle(canvas, any(0, w), any(0, horizon), r * 6, white.fade(0.8));
            else
                canvas.fill(circle(any(0, w), any(0, horizon), r), white.fade(any(0.3, 0.9)));
        }
    else if (air == "clouds") {
        Canvas sky(w, horizon);
        for (int i = 0; i < 8; i++) {
            // Round above, flat below, and lit from above.
            double size = any(0.5, 1) * w * 0.13, x = w * (i + 0.5) / 8 + any(-0.05, 0.05) * w,
                   y = h * (i % 2 ? any(0.08, 0.18) : any(0.24, 0.42));
            // The box ends at y, while the circles below reach a little under it. The layer cuts
            // them off there, and that gives the flat base.
            Box all{x - size * 1.3, y - size, size * 2.6, size};
            Canvas cloud = canvas.layer(all);
            Paint lit = Paint::down(all, {white, white, mix(main, white, 0.72), mix(main, white, 0.45)});
            for (auto [dx, r] :
                 {std::pair{-0.85, 0.3}, {-0.4, 0.48}, {0.12, 0.62}, {0.6, 0.42}, {0.95, 0.25}})
                cloud.fill(circle(x + dx * size, y - r * size * 0.55, r * size), white);
            // With this operator the gradient is kept where the circles have already painted and
            // nowhere else. The circles serve as a mask, and the shading runs over the whole cloud
            // instead of starting afresh in each of them.
            cairo_set_operator(cloud, CAIRO_OPERATOR_IN);
            cairo_set_source(cloud, lit.get());
            cairo_paint(cloud);
            sky.put(cloud);
        }
        // The clouds share one sheet and are made translucent together, so places where two
        // overlap do not show.
        canvas.put(sky, 0, 0, 0.85);
    } else if (air == "rainbow")
        for (int i = 0; i < 6; i++) {
            const char* bands[] = {"#ff4d5e", "#ff9a2e", "#ffe14a", "#4fd65a", "#3aa7ff", "#a35cff"};
            canvas.stroke(
                [&](cairo_t* c) {
                    // Cairo's y axis points down, so the arc from pi to 2 pi is the upper half.
                    // Radii shrink by 0.022 of the width per band while the stroke is 0.0225 wide,
                    // and that slight overlap closes the seams.
                    cairo_arc(c, w / 2, horizon + h * 0.1, w * (0.46 - i * 0.022), pi, 2 * pi);
                },
                w * 0.0225, Colour::hex(bands[i]).fade(0.6));
        }
    else if (air == "lamps")
        lamps(canvas, {0, 0, w, h * 0.9}, light);
    else if (air != "none")
        throw std::runtime_error("there is no air \"" + air + "\"");

    // Paints waves from far to near, so the colours must be given in that order. With h at 1000
    // the hills lie at 620, 720 and 820 with heights of 50, 40 and 32, and grow longer as they
    // come nearer. Over peaks the first wave starts 0.12 of the height lower, at the foot of the
    // far range.
    auto layers = [&](std::initializer_list<Colour> colours, double height, double length) {
        double y = horizon + (ground == "peaks" ? h * 0.12 : 0);
        for (auto& colour : colours) {
            canvas.fill(wave(box, y, height, length, any(0, 4000)),
                        Paint::down({0, y - height, w, h - y + height},
                                    {colour.lit(0.25), colour, colour.dark(0.4)}));
            y += h * 0.1, height *= 0.8, length *= 1.3;
        }
    };
    if (ground == "hills")
        layers({main.lit(0.2), main, main.dark(0.25)}, h * 0.05, w * 0.11);
    else if (ground == "snow")
        layers({Colour::hex("#cfe6ff"), Colour::hex("#e6f2ff"), white}, h * 0.04, w * 0.12);
    else if (ground == "sea") {
        canvas.fill(roundBox({0, horizon, w, h * 0.14}, 0),
                    Paint::down({0, horizon, w, h * 0.14}, {main.lit(0.4), main.dark(0.1)}));
        for (int i = 0; i < 50; i++)
            canvas.fill(pill({any(0, w), any(horizon + 8, horizon + h * 0.1), any(30, 160), 5}),
                        white.fade(0.35));
        // Foam and sand have the same length and shift, so the sand follows the foam and leaves a
        // strip of 1% of the height. The lowest sand edge meets the end of the water at 0.14, so
        // no sky shows between.
        canvas.fill(wave(box, horizon + h * 0.115, h * 0.015, w * 0.14, 300), white.fade(0.8));
        canvas.fill(wave(box, horizon + h * 0.125, h * 0.015, w * 0.14, 300),
                    Paint::down({0, horizon + h * 0.11, w, h * 0.27},
                                {Colour::hex("#ffe6a3"), Colour::hex("#f0b860")}));
    } else if (ground == "peaks") {
        // The far range comes first, taller and paler; the near one is lower, darker and set half
        // a place to the side. The feet reach 4 units too deep, and the waves that follow cover
        // them.
        for (int range = 0; range < 2; range++) {
            Colour rock = range ? mix(main, deep, 0.45) : mix(main.lit(0.4), deep, 0.15);
            for (int i = 0; i < 6; i++) {
                double x = w * (i + 0.3 + 0.5 * range) / 5.5 + any(-0.04, 0.04) * w,
                       tall = h * (range ? any(0.16, 0.24) : any(0.3, 0.46)), half = tall * 0.8,
                       foot = horizon + h * (0.12 + 0.08 * range);
                Path peak = polygon({{x, foot - tall}, {x + half, foot + 4}, {x - half, foot + 4}}, 20);
                canvas.fill(peak, Paint::down({0, foot - tall, 1, tall}, {rock.lit(0.25), rock}));
                // The shade and the snow are drawn larger than the mountain, the snow starting
                // above its tip. The clip gives them its rounded outline.
                canvas.inside(peak, [&] {
                    // The side away from the sun, and the snow.
                    canvas.fill(polygon({{x, foot - tall},
                                         {x - half * 0.16, foot - tall * 0.6},
                                         {x + half * 0.1, foot - tall * 0.35},
                                         {x - half * 0.1, foot + 4},
                                         {x - half, foot + 4}}),
                                deep.fade(0.3));
                    canvas.fill(polygon({{x, foot - tall * 1.1},
                                         {x + half * 0.5, foot - tall * 0.62},
                                         {x + half * 0.2, foot - tall * 0.7},
                                         {x + half * 0.06, foot - tall * 0.56},
                                         {x - half * 0.12, foot - tall * 0.7},
                                         {x - half * 0.5, foot - tall * 0.6}},
                                        8),
                                white.fade(range ? 0.55 : 0.95));
                });
            }
        }
        layers({mix(main, deep, 0.6), deep}, h * 0.03, w * 0.12);
    } else if (ground == "city") {
        for (int row = 0; row < 2; row++)
            for (double x = -20; x < w; x += w * any(0.05, 0.09)) {
                // The front row is 30% lower and darker than the row behind, which therefore shows
                // above it. Walls go 20 units below the foot, and the ground painted after both
                // rows hides their lower ends.
                double tall = h * any(0.12, 0.36) * (1 - row * 0.3), wide = w * 0.07,
                       foot = horizon + h * 0.1;
                Colour wall = mix(deep, main, row ? 0.1 : 0.5);
                canvas.fill(roundBox({x, foot - tall, wide, tall + 20}, 8),
                            Paint::down({0, foot - tall, 1, tall}, {wall.lit(0.15), wall}));
                for (double wx = x + 14; wx < x + wide - 18; wx += 30)
                    for (double wy = foot - tall + 20; wy < foot - 30; wy += 40)
                        if (any(0, 1) < 0.6)
                            canvas.fill(roundBox({wx, wy, 14, 20}, 3), light.lit(0.4).fade(0.85));
            }
        canvas.fill(roundBox({0, horizon + h * 0.09, w, h}, 0),
                    Paint::down({0, horizon, w, h * 0.4}, {deep.lit(0.1), deep.dark(0.5)}));
    } else if (ground == "stage") {
        double floor = h * 0.72;
        canvas.fill(roundBox({0, floor, w, h - floor}, 0),
                    Paint::down({0, floor, w, h - floor}, {main.lit(0.15), deep, deep.dark(0.4)}));
        // The lines are 0.06 of the width apart at the back and 0.16 at the front. Continued
        // upwards they would meet at about 0.55 of the height, which makes the floor recede.
        for (int i = -12; i <= 12; i++)
            canvas.stroke(
                [&](cairo_t* c) {
                    cairo_move_to(c, w / 2 + i * w * 0.06, floor);
                    cairo_line_to(c, w / 2 + i * w * 0.16, h);
                },
                4, white.fade(0.08));
        canvas.inside(roundBox({0, floor, w, h}, 0), [&] {
            glow(canvas, {w * 0.1, floor - h * 0.14, w * 0.8, h * 0.3}, light.fade(0.6), 0.05);
        });
        canvas.fill(roundBox({0, floor - 8, w, 12}, 0), light);
    } else if (ground != "none")
        throw std::runtime_error("there is no ground \"" + ground + "\"");

    // Props stand in both corners, where no card hides them, the largest in front.
    std::istringstream props(recipe.word("props"));
    std::vector<std::string> names;
    // Names are split at commas and not trimmed, so a space after a comma becomes part of the
    // name. An empty list gives no props.
    for (std::string name; std::getline(props, name, ',');) names.push_back(name);
    // Counts down so that the first names are painted last, in front. Even places go left and odd
    // ones right, and i / 2 is how far back the pair stands. The fourth name, i = 3, is in pair 1:
    // size 0.165 of the width, x at 0.775 and foot at 0.78 of the height.
    for (int i = names.size() - 1; i >= 0; i--) {
        double size = w * (0.2 - 0.035 * (i / 2)), x = 0.11 + 0.115 * (i / 2),
               foot = h * (0.83 - 0.05 * (i / 2));
        stand(canvas, recipe, names[i], (i % 2 ? 1 - x : x) * w, foot, size);
    }
    if (ground == "stage") bokeh(canvas, box, light.lit(0.5), 26, any);
    if (recipe.has("snowing"))
        for (int flake = 0; flake < 140; flake++)
            canvas.fill(circle(any(0, w), any(0, h), any(2, 8)), white.fade(any(0.4, 0.95)));
    // Darkens the corners and goes last, so that props and flakes sink into the same shade. Up to
    // 60% of the radius it stays almost clear.
    canvas.fill(roundBox(box, 0),
                Paint::round(w / 2, h * 0.45, w * 0.72,
                             Stops{{0, dusk.fade(0)}, {0.6, dusk.fade(0.05)}, {1, dusk.fade(0.6)}}));
}

} // namespace

const Looks scenes{{"curtain", curtain}, {"logo", logo}, {"scene", scene}};

} // namespace art

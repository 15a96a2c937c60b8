#include "art/paint/Scenes.h"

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
const Colour gold = Colour::hex("#ffc02e"), night = Colour::hex("#1a0733");

struct Chance {
    std::mt19937 source;
    double operator()(double from, double to) {
        return std::uniform_real_distribution<double>(from, to)(source);
    }
};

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

void velvet(Canvas& canvas, const Path& path, const Box& box, const Colour& colour, double fold,
            double seed) {
    canvas.inside(path, [&] {
        for (double x = box.x; x < box.right(); x += 2) {
            double u = (x - box.x) / fold + seed, wander = u + 0.35 * std::sin(u * 0.7);
            double light = std::pow(0.5 + 0.5 * std::sin(wander * 2 * pi), 1.4);
            canvas.fill(roundBox({x, box.y, 2.5, box.h}, 0),
                        light > 0.5 ? colour.lit((light - 0.5) * 0.42) : colour.dark((0.5 - light) * 1.25));
        }
    });
}

void bokeh(Canvas& canvas, const Box& box, const Colour& colour, int count, Chance& any) {
    for (int i = 0; i < count; i++) {
        double r = any(0.006, 0.03) * box.w, x = any(box.x, box.right()), y = any(box.y, box.bottom());
        canvas.fill(circle(x, y, r),
                    Paint::round(x, y, r,
                                 std::vector<std::pair<double, Colour>>{
                                     {0, colour.fade(0.1)}, {0.85, colour.fade(0.22)}, {1, colour.fade(0)}}));
    }
}

void lamps(Canvas& canvas, const Box& box, const Colour& colour) {
    for (int i = 0; i < 5; i++) {
        double x = box.x + box.w * (0.1 + 0.2 * i), lean = (0.5 - (0.1 + 0.2 * i)) * box.w * 0.5,
               wide = box.w * 0.13;
        canvas.fill(polygon({{x - 12, box.y - 20},
                             {x + 12, box.y - 20},
                             {x + lean + wide, box.bottom()},
                             {x + lean - wide, box.bottom()}}),
                    Paint::down(box, {white.fade(0.3), colour.lit(0.5).fade(0.14), colour.fade(0)}));
    }
}

} // namespace

void logo(Canvas& canvas, const Recipe& recipe) {
    Box box = canvas.box().fit(1000, 620);
    double unit = box.w / 1000;
    auto at = [&](double x, double y, double w, double h) {
        return Box{box.x + x * unit, box.y + y * unit, w * unit, h * unit};
    };
    if (recipe.has("light")) {
        glow(canvas, at(-100, -60, 1200, 740), Colour::hex("#ffd35a").fade(0.75), 0.05);
        rays(canvas, at(0, -190, 1000, 1000), Colour::hex("#fff0b0").fade(0.35), 16, 0.1);
    }
    const char* colours[] = {"#2f7df6", "#ef2f4b", "#8a3ff0", "#27b43a", "#ff9a12"};
    Canvas layer(canvas.width(), canvas.height());
    for (int i : {0, 4, 1, 3, 2}) {
        double size = 236
                      + (i == 2  ? 34
                         : i % 2 ? 16
                                 : 0),
               x = 500 + (i - 2) * 186 - size / 2, y = 330 + std::abs(i - 2) * -14 + (i == 2 ? 0 : 12);
        ball(layer, at(x, y, size, size), std::string(1, "BINGO"[i]), "", Colour::hex(colours[i]));
    }
    write(layer, "ZENTARO", at(20, 8, 960, 350),
          {Colour::hex("#fff7bd"), Colour::hex("#ff9410"), Colour::hex("#5b0f3c"), 15 * unit, 13 * unit, 0.5},
          {"Lilita One", 0.22, 0.22, 0.5, 3});
    canvas.put(layer.silhouette(Colour::hex("#3a0a4a"), 9 * unit, 0), 0, 5 * unit);
    canvas.put(layer);
    for (auto [x, y, r] :
         {std::tuple{92, 150, 52}, {905, 120, 64}, {500, 40, 40}, {300, 330, 30}, {742, 318, 34}})
        sparkle(canvas, box.x + x * unit, box.y + y * unit, r * unit);
}

void curtain(Canvas& canvas, const Recipe& recipe) {
    Box box = canvas.box();
    Colour red = recipe.colour(0, Colour::hex("#c3123f"));
    double w = box.w, h = box.h, floor = h * 0.8;
    velvet(canvas, roundBox(box, 0), {0, 0, w, floor + 20}, red, w * 0.052, 0.2);
    canvas.fill(roundBox(box, 0),
                Paint::round(w * 0.3, h * 0.5, w * 0.62,
                             std::vector<std::pair<double, Colour>>{{0, Colour::hex("#ffb347").fade(0.42)},
                                                                    {0.5, Colour::hex("#ff6a3d").fade(0.12)},
                                                                    {1, night.fade(0.55)}}));
    // The hem and the boards of the stage.
    canvas.fill(
        roundBox({0, floor - h * 0.018, w, h * 0.018}, 0),
        Paint::down({0, floor - h * 0.018, w, h * 0.018}, {Colour::hex("#ffe07a"), Colour::hex("#c9780f")}));
    canvas.fill(roundBox({0, floor, w, h - floor}, 0),
                Paint::down({0, floor, w, h - floor},
                            {Colour::hex("#6b2a1e"), Colour::hex("#3a1024"), Colour::hex("#1d0820")}));
    for (int i = -14; i <= 14; i++)
        canvas.stroke(
            [&](cairo_t* c) {
                cairo_move_to(c, w / 2 + i * w * 0.05, floor);
                cairo_line_to(c, w / 2 + i * w * 0.12, h);
            },
            3, black.fade(0.28));
    canvas.inside(roundBox({0, floor, w, h - floor}, 0), [&] {
        glow(canvas, {w * 0.0, floor - h * 0.12, w * 0.62, h * 0.26}, Colour::hex("#ffb75a").fade(0.6), 0.05);
    });
    canvas.fill(roundBox({0, floor, w, h * 0.03}, 0),
                Paint::down({0, floor, w, h * 0.03}, {black.fade(0.5), black.fade(0)}));
    lamps(canvas, {0, 0, w, floor}, Colour::hex("#ffd88a"));
    if (!recipe.has("plain")) {
        Canvas name(w * 0.54, w * 0.54 * 0.72);
        Recipe light({"logo", "light"}, {});
        logo(name, light);
        canvas.put(name, w * 0.015, h * 0.5 - name.height() * 0.5);
    }
    // Three swags with a golden fringe hang in front.
    int swags = 4;
    double wide = w / swags;
    for (int i = 0; i < swags; i++) {
        Box swag{i * wide - wide * 0.06, 0, wide * 1.12, h * 0.235};
        auto hang = [=](double more) {
            return Path([=](cairo_t* c) {
                cairo_move_to(c, swag.x, -10);
                cairo_line_to(c, swag.right(), -10);
                cairo_line_to(c, swag.right(), swag.h * 0.62 + more);
                cairo_curve_to(c, swag.x + swag.w * 0.75, swag.h * 1.08 + more, swag.x + swag.w * 0.25,
                               swag.h * 1.08 + more, swag.x, swag.h * 0.62 + more);
                cairo_close_path(c);
            });
        };
        Canvas layer(w, h * 0.34);
        layer.fill(hang(h * 0.02), Paint::down({0, swag.h * 0.6, 1, swag.h * 0.5},
                                               {Colour::hex("#ffe48a"), Colour::hex("#e08a12")}));
        for (double x = swag.x; x < swag.right(); x += 9)
            layer.inside(hang(h * 0.02), [&] {
                layer.fill(roundBox({x, 0, 2.5, h * 0.4}, 0), Colour::hex("#8a4208").fade(0.45));
            });
        layer.inside(hang(0), [&] {
            for (int ring = 14; ring >= 0; ring--) {
                double t = ring / 14.0, light = 0.5 + 0.5 * std::sin(t * 6.5 * pi);
                layer.fill(hang(-swag.h * (1 - t) * 0.95),
                           light > 0.5 ? red.lit((light - 0.5) * 0.36) : red.dark((0.5 - light) * 0.95));
            }
        });
        layer.fill(hang(0),
                   Paint::down({0, 0, 1, swag.h}, {night.fade(0.55), night.fade(0.1), night.fade(0)}));
        canvas.put(layer.silhouette(black.fade(0.5), 0, 16), 0, 14);
        canvas.put(layer);
    }
}

void scene(Canvas& canvas, const Recipe& recipe) {
    Box box = canvas.box();
    double w = box.w, h = box.h;
    Colour main = recipe.colour(0, Colour::hex("#6a2fc4")), deep = recipe.colour(1, main.dark(0.55)),
           light = recipe.colour(2, gold);
    Chance any{std::mt19937(int(recipe.number("seed", 5)))};
    std::string ground = recipe.word("ground", "stage"), air = recipe.word("air", "lamps");
    double horizon = h * 0.62;
    canvas.fill(roundBox(box, 0), Paint::down(box, {deep, main, main.lit(0.35), light.lit(0.4)}));
    glow(canvas, {w * 0.1, horizon - h * 0.5, w * 0.8, h}, light.lit(0.5).fade(0.7), 0.05);

    if (air == "rays")
        rays(canvas, {0, horizon - h, w, 2 * h}, white.fade(0.13), 22, 0.07, 0);
    else if (air == "stars")
        for (int i = 0; i < 160; i++) {
            double r = any(1, 4);
            if (i % 12 == 0)
                sparkle(canvas, any(0, w), any(0, horizon), r * 6, white.fade(0.8));
            else
                canvas.fill(circle(any(0, w), any(0, horizon), r), white.fade(any(0.3, 0.9)));
        }
    else if (air == "clouds")
        for (int i = 0; i < 9; i++) {
            double x = any(0, w), y = any(h * 0.05, h * 0.45), size = any(0.05, 0.11) * w;
            Canvas cloud(w, h);
            for (int puff = 0; puff < 6; puff++)
                cloud.fill(circle(x + (puff - 2.5) * size * 0.45, y - std::sin(puff / 5.0 * pi) * size * 0.35,
                                  size * 0.4),
                           white);
            canvas.put(cloud, 0, 0, 0.5);
        }
    else if (air == "rainbow")
        for (int i = 0; i < 6; i++) {
            const char* bands[] = {"#ff4d5e", "#ff9a2e", "#ffe14a", "#4fd65a", "#3aa7ff", "#a35cff"};
            canvas.stroke(
                [&](cairo_t* c) {
                    cairo_arc(c, w / 2, horizon + h * 0.1, w * (0.46 - i * 0.022), pi, 2 * pi);
                },
                w * 0.0225, Colour::hex(bands[i]).fade(0.6));
        }
    else if (air == "lamps")
        lamps(canvas, {0, 0, w, h * 0.9}, light);
    else if (air != "none")
        throw std::runtime_error("there is no air \"" + air + "\"");

    auto layers = [&](std::initializer_list<Colour> colours, double height, double length) {
        double y = horizon;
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
        canvas.fill(roundBox({0, horizon, w, h * 0.2}, 0),
                    Paint::down({0, horizon, w, h * 0.2}, {main.lit(0.4), main.dark(0.1)}));
        for (int i = 0; i < 50; i++)
            canvas.fill(pill({any(0, w), any(horizon + 8, horizon + h * 0.17), any(30, 160), 5}),
                        white.fade(0.35));
        canvas.fill(wave(box, horizon + h * 0.18, h * 0.015, w * 0.14, 300), white.fade(0.8));
        canvas.fill(wave(box, horizon + h * 0.19, h * 0.015, w * 0.14, 300),
                    Paint::down({0, horizon + h * 0.17, w, h * 0.21},
                                {Colour::hex("#ffe6a3"), Colour::hex("#f0b860")}));
    } else if (ground == "peaks") {
        for (int range = 0; range < 3; range++) {
            Colour rock = mix(main.lit(0.3), deep, range * 0.4);
            for (double x = -w * 0.1; x < w * 1.1; x += w * any(0.12, 0.2)) {
                double tall = h * any(0.2, 0.42) * (1 - range * 0.22), half = tall * 0.75,
                       foot = horizon + h * 0.08 + range * h * 0.1;
                canvas.fill(polygon({{x, foot - tall}, {x + half, foot + 4}, {x - half, foot + 4}}, 16),
                            Paint::down({0, foot - tall, 1, tall}, {rock.lit(0.2), rock.dark(0.2)}));
                canvas.fill(polygon({{x, foot - tall},
                                     {x + half * 0.3, foot - tall * 0.7},
                                     {x + half * 0.08, foot - tall * 0.76},
                                     {x - half * 0.06, foot - tall * 0.66},
                                     {x - half * 0.3, foot - tall * 0.7}},
                                    10),
                            white.fade(0.92));
            }
            canvas.fill(wave(box, horizon + h * 0.08 + range * h * 0.1, h * 0.02, w * 0.1, range * 500),
                        rock.dark(0.15));
        }
    } else if (ground == "city") {
        for (int row = 0; row < 2; row++)
            for (double x = -20; x < w; x += w * any(0.05, 0.09)) {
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

    // Props stand along both sides, where no card hides them.
    std::istringstream props(recipe.word("props"));
    int i = 0;
    for (std::string name; std::getline(props, name, ','); i++) {
        double size = w * (0.17 - 0.03 * (i / 2)),
               x = i % 2 ? w - size * 1.1 - (i / 2) * w * 0.11 : size * 0.1 + (i / 2) * w * 0.11;
        place(canvas, name, {x, h * (0.74 - 0.05 * (i / 2)) - size * 0.45, size, size});
    }
    bokeh(canvas, box, light.lit(0.5), 26, any);
    if (recipe.has("snowing"))
        for (int flake = 0; flake < 140; flake++)
            canvas.fill(circle(any(0, w), any(0, h), any(2, 8)), white.fade(any(0.4, 0.95)));
    canvas.fill(roundBox(box, 0),
                Paint::round(w / 2, h * 0.45, w * 0.72,
                             std::vector<std::pair<double, Colour>>{
                                 {0, night.fade(0)}, {0.6, night.fade(0.05)}, {1, night.fade(0.6)}}));
}

} // namespace art

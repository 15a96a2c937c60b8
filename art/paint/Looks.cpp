#include "art/paint/Looks.h"

#include "art/paint/Icons.h"
#include "art/paint/Parts.h"
#include "art/paint/Scenes.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <stdexcept>

namespace art {
namespace {

constexpr double pi = std::numbers::pi;
const Colour green = Colour::hex("#3fc12b"), gold = Colour::hex("#ffc02e"), red = Colour::hex("#ef2f4b"),
             violet = Colour::hex("#6a2fc4"), night = Colour::hex("#2a1052");

Lettering letteringOf(const Recipe& r) {
    return {r.word("font") == "plain" ? "Lato Black" : "Lilita One", r.number("arc"), r.number("bulge"),
            r.word("align") == "left"    ? 0
            : r.word("align") == "right" ? 1
                                         : 0.5,
            r.number("spacing")};
}

// Ink as a row tells it: "ink=gold", or a top and a bottom colour; on a ground the rim takes its colour.
Ink inkOf(const Recipe& r, const Colour& ground) {
    Ink ink = inkOn(ground);
    if (r.has("ink")) {
        Colour c = r.colour("ink", gold);
        bool pale = c.r > 0.9 && c.g > 0.9 && c.b > 0.9;
        if (!pale) ink.top = c.lit(0.75), ink.bottom = c, ink.rim = c.dark(0.82);
    }
    ink.rim = r.colour("rim", ink.rim);
    ink.line = r.number("line", -1);
    return ink;
}

std::function<Path(const Box&)> shapeOf(const std::string& name, double radius) {
    if (name == "round") return [](const Box& b) { return circle(b.cx(), b.cy(), b.less() / 2); };
    if (name == "seal") return [](const Box& b) { return seal(b.cx(), b.cy(), b.less() / 2, 18); };
    if (name == "burst")
        return [](const Box& b) { return star(b.cx(), b.cy(), b.less() / 2, 14, 0.82, b.less() * 0.03); };
    if (name == "star")
        return [](const Box& b) {
            return star(b.cx(), b.cy() + b.less() * 0.04, b.less() * 0.53, 5, 0.56, b.less() * 0.1);
        };
    if (name == "shield") return [](const Box& b) { return shield(b); };
    if (name == "heart") return [](const Box& b) { return heart(b); };
    if (name == "pill") return [](const Box& b) { return pill(b); };
    if (name == "box") return [radius](const Box& b) { return roundBox(b, radius); };
    throw std::runtime_error("there is no shape \"" + name + "\"");
}

// What stands on a face: an icon or a sign, and words beside or below it.
void content(Canvas& canvas, const Recipe& r, const Box& face, const Colour& ground) {
    Ink ink = inkOf(r, ground);
    Lettering lettering = letteringOf(r);
    Box room =
        face.in(face.less() * 0.14,
                face.h * (1 - r.number("fill", r.text.find('|') == std::string::npos ? 0.62 : 0.8)) / 2);
    bool below = r.has("below"), picture = r.has("icon") || r.has("sign");
    if (picture) {
        Box spot = face.in(face.less() * (1 - r.number("pic", 0.78)) / 2);
        if (below)
            spot = face.part(0.06, 0.05, 0.88, 0.62), room = face.part(0.07, 0.69, 0.86, 0.24);
        else if (!r.text.empty()) {
            double side = face.h * r.number("pic", 0.78);
            double width = std::min(room.w - side * 1.1,
                                    wordsWidth(r.text.substr(0, r.text.find('|')), room.h * 0.8, lettering)
                                        + room.h * 0.2);
            if (r.text.find('|') != std::string::npos) width = room.w - side * 1.1;
            double start = face.cx() - (side * 1.12 + width) / 2;
            spot = {start, face.cy() - side / 2, side, side};
            room = {start + side * 1.12, room.y, width, room.h};
        }
        if (r.has("icon"))
            place(canvas, r.word("icon"), spot, r.number("sticker"));
        else {
            Path path = sign(r.word("sign"), spot.in(spot.less() * 0.14));
            double line = lineFor(spot.less() * 2);
            canvas.stroke(moved(path, 0, line * 0.6), line * 2, ink.rim);
            canvas.stroke(path, line * 2, ink.rim);
            canvas.fill(path, Paint::down(spot, {ink.top, ink.bottom}));
        }
    }
    write(canvas, r.text, room, ink, lettering);
}

void button(Canvas& canvas, const Recipe& r) {
    Colour colour = r.colour(0, green);
    Box box = canvas.box();
    Body body = bodyOf(colour, box.less());
    double radius = r.number("radius", box.less() * 0.3);
    auto shape = shapeOf(r.word("shape", "box"), radius);
    if (r.has("off")) body.colour = mix(colour, Colour::hex("#8d87a0"), 0.85), body.gloss = 0.2;
    if (!r.has("rimless")) {
        // A frame of gold makes it the thing to tap.
        Colour frame = r.colour(1, gold);
        Box inner = solid(canvas, box, {frame, body.line, body.side, body.shadow, 0.3}, shape);
        double band = std::max(2.0, box.less() * 0.045);
        Box face = inner.in(band);
        canvas.fill(shapeOf(r.word("shape", "box"), radius - band - body.line)(face), frame.dark(0.65));
        box = solid(canvas, face, {body.colour, body.line * 0.4, body.side * 0.55, 0, body.gloss},
                    shapeOf(r.word("shape", "box"), radius - band - body.line));
    } else
        box = solid(canvas, box, body, shape);
    content(canvas, r, box, body.colour);
}

void badge(Canvas& canvas, const Recipe& r) {
    Colour colour = r.colour(0, red);
    Box box = canvas.box();
    std::string name = r.word("shape", "seal");
    Body body = bodyOf(colour, box.less());
    auto shape = shapeOf(name, box.less() * 0.24);
    Box face = solid(canvas, box, {r.colour(1, gold), body.line, body.side * 0.8, body.shadow, 0.3}, shape);
    Box inner = face.in(face.less() * 0.07);
    Path ground = shape(inner);
    canvas.fill(ground, colour.dark(0.6));
    Box lower = inner.in(lineFor(box.less()) * 0.5);
    canvas.fill(shape(lower), Paint::round(lower.cx(), lower.y + lower.h * 0.3, lower.less() * 0.8,
                                           {colour.lit(0.4), colour, colour.dark(0.35)}));
    if (r.has("rays")) canvas.inside(shape(lower), [&] { rays(canvas, lower, white.fade(0.35), 12, 0.1); });
    canvas.edge(shape(lower), 0, lineFor(box.less()), colour.dark(0.7).fade(0.45));
    content(canvas, r, name == "star" ? lower.part(0.22, 0.26, 0.56, 0.52) : lower.in(lower.less() * 0.06),
            colour);
}

// A pattern that gives a large face something to look at.
void pattern(Canvas& canvas, const std::string& name, const Box& box, const Colour& colour) {
    double step = std::clamp(box.less() * 0.08, 14.0, 64.0);
    if (name == "stripes")
        for (double x = box.x - box.h; x < box.right(); x += step * 2)
            canvas.fill(polygon({{x, box.bottom()},
                                 {x + step, box.bottom()},
                                 {x + step + box.h, box.y},
                                 {x + box.h, box.y}}),
                        colour);
    else if (name == "dots")
        for (int row = 0; row * step < box.h + step; row++)
            for (double x = box.x + (row % 2) * step / 2; x < box.right() + step; x += step)
                canvas.fill(circle(x, box.y + row * step, step * 0.16), colour);
    else if (name == "diamonds")
        for (int row = 0; row * step < box.h + step; row++)
            for (double x = box.x + (row % 2) * step; x < box.right() + step; x += step * 2) {
                double y = box.y + row * step;
                canvas.fill(
                    polygon({{x, y - step * .9}, {x + step * .9, y}, {x, y + step * .9}, {x - step * .9, y}}),
                    colour);
            }
    else if (name == "rays")
        rays(canvas, box, colour, 18, 0.05, 0);
    else
        throw std::runtime_error("there is no pattern \"" + name + "\"");
}

void ground(Canvas& canvas, const Recipe& r, const Box& face, const Path& path, const Colour& colour,
            const std::string& otherwise = "") {
    canvas.fill(path, Paint::down(face, {colour.lit(0.12), colour, colour.dark(0.22)}));
    std::string name = r.word("pattern", otherwise);
    canvas.inside(path, [&] {
        if (!name.empty() && name != "none") pattern(canvas, name, face, white.fade(0.055));
        if (r.has("light"))
            glow(canvas, face.in(-face.w * 0.1, -face.h * 0.1).moved(0, -face.h * 0.15),
                 colour.lit(0.5).fade(0.7), 0.05);
    });
}

// A framed sheet that other things stand on.
void panel(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    Colour colour = r.colour(0, violet), frame = r.colour(1, gold);
    double band = r.number("band", 14), radius = r.number("radius", 44);
    Body body{frame, 4, r.number("side", 6), r.number("shadow", 6), 0.25};
    Box face = solid(canvas, box, body, shapeOf("box", radius));
    canvas.edge(roundBox(face.in(band * 0.45), radius - band * 0.45), 0, 1.5, frame.dark(0.4).fade(0.5));
    Box inner = face.in(band);
    Path path = roundBox(inner, radius - band);
    canvas.fill(roundBox(inner.in(-2.5), radius - band + 2.5), frame.dark(0.75));
    ground(canvas, r, inner, path, colour, "diamonds");
    canvas.edge(path, 0, 7, colour.dark(0.8).fade(0.45));
    content(canvas, r, inner, colour);
}

// The frame alone. It is lit the same way all round, since screens turn and mirror its corner and its edge.
void frame(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box().in(r.number("margin", 1));
    Colour colour = r.colour(0, gold);
    double band = r.number("band", 26), radius = r.number("radius", 54);
    auto ring = [&](double from, double to, const Paint& paint) {
        cairo_set_fill_rule(canvas, CAIRO_FILL_RULE_EVEN_ODD);
        canvas.fill(together({roundBox(box.in(from), radius - from),
                              roundBox(box.in(to), std::max(0.0, radius - to))}),
                    paint);
    };
    ring(0, band, colour.dark(0.8));
    for (double at = 3; at < band - 3; at += 0.5) {
        double t = (at - 3) / (band - 6);
        ring(at, band - 3,
             t < 0.16  ? colour.lit(0.7)
             : t < 0.8 ? mix(colour.lit(0.25), colour.dark(0.22), (t - 0.16) / 0.64)
                       : colour.dark(0.45));
    }
    if (!r.has("bulbs")) return;
    // Lamps every 40 units, counted from the middle of each side, and one in each corner.
    auto lamp = [&](double x, double y) {
        canvas.fill(circle(x, y, band * 0.3), colour.dark(0.62));
        canvas.fill(circle(x, y, band * 0.24),
                    Paint::round(x, y, band * 0.24, {white, Colour::hex("#fff6b8"), Colour::hex("#ffd24a")}));
    };
    double middle = band / 2, bend = radius - (radius - middle) * std::sqrt(0.5);
    for (double along = 0; along < box.w / 2 - radius; along += 40)
        for (double side : {-1.0, 1.0})
            lamp(box.cx() + side * along, box.y + middle),
                lamp(box.cx() + side * along, box.bottom() - middle);
    for (double along = 0; along < box.h / 2 - radius; along += 40)
        for (double side : {-1.0, 1.0})
            lamp(box.x + middle, box.cy() + side * along),
                lamp(box.right() - middle, box.cy() + side * along);
    for (double x : {box.x + bend, box.right() - bend})
        for (double y : {box.y + bend, box.bottom() - bend}) lamp(x, y);
}

// A sheet without a frame: a row of a list, a field for a number, a strip.
void plate(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    Colour colour = r.colour(0, night);
    double line = r.number("edge", std::min(3.0, lineFor(box.less()))),
           radius = r.number("radius", box.less() * 0.3);
    Path path = roundBox(box.in(line), radius);
    if (r.has("sunk")) {
        canvas.fill(roundBox(box, radius + line), Paint::down(box, {colour.dark(0.7), colour.lit(0.25)}));
        canvas.fill(path, Paint::down(box, {colour.dark(0.35), colour}));
        canvas.edge(path, 0, line * 2.2, black.fade(0.35));
    } else {
        canvas.fill(roundBox(box, radius + line), colour.dark(0.7));
        ground(canvas, r, box.in(line), path, colour);
        canvas.edge(path, 0, line * 0.8, white.fade(0.45));
    }
    content(canvas, r, box.in(line), colour);
}

void ribbon(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    Colour colour = r.colour(0, red);
    double line = lineFor(box.h), tail = box.h * 0.62, drop = box.h * 0.16, fold = box.h * 0.3;
    Box band{box.x + tail - fold, box.y + line, box.w - 2 * (tail - fold), box.h - drop - 2 * line};
    Canvas layer(canvas.width(), canvas.height());
    for (double side : {-1.0, 1.0}) {
        // The ends hang behind the band and are notched; a fold joins them.
        auto x = [&](double from) { return side < 0 ? box.x + line + from : box.right() - line - from; };
        double top = band.y + drop, low = band.bottom() + drop;
        Path end = polygon({{x(0), top},
                            {x(tail + fold), top},
                            {x(tail + fold), low},
                            {x(0), low},
                            {x(box.h * 0.26), (top + low) / 2}},
                           3);
        layer.stroke(end, line * 2, colour.dark(0.8));
        layer.fill(end, Paint::down(Box{0, top, 1, low - top}, {colour.dark(0.12), colour.dark(0.4)}));
        Path back = polygon({{x(tail - fold), band.bottom()}, {x(tail), band.bottom()}, {x(tail), low}});
        layer.stroke(back, line, colour.dark(0.8));
        layer.fill(back, colour.dark(0.68));
    }
    Path front = roundBox(band, box.h * 0.05);
    layer.stroke(front, line * 2, colour.dark(0.8));
    layer.fill(front, Paint::down(band, {colour.lit(0.35), colour, colour, colour.dark(0.2)}));
    Colour thread = r.colour(1, gold);
    for (double at : {0.08, 0.88}) layer.fill(roundBox(band.part(0, at, 1, 0.045), 0), thread);
    layer.edge(front, 0, line * 0.8, white.fade(0.6));
    canvas.put(layer.silhouette(night.fade(0.5), 0, box.h * 0.04), 0, box.h * 0.03);
    canvas.put(layer);
    Ink ink = inkOf(r, colour);
    write(canvas, r.text, band.in(band.h * 0.3, band.h * 0.17), ink, letteringOf(r));
}

// Words alone. "ink=gold" for headlines.
void label(Canvas& canvas, const Recipe& r) {
    Ink ink = inkOf(r, r.colour(0, violet));
    if (r.has("flat")) {
        canvas.fill(words(r.text, canvas.box().in(1), letteringOf(r)), ink.top);
        return;
    }
    double height = canvas.height(), margin = r.has("glow") ? height * 0.12 : 1;
    write(canvas, r.text, canvas.box().in(margin, std::max(margin, height * (1 - r.number("fill", 1)) / 2)),
          ink, letteringOf(r));
    if (r.has("glow")) {
        Canvas lit =
            canvas.silhouette(r.colour("glow", gold), canvas.height() * 0.03, canvas.height() * 0.07);
        lit.put(canvas);
        canvas.put(lit);
    }
}

void iconLook(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    double size = box.less();
    if (r.has("glow")) glow(canvas, box, r.colour("glow", gold), 0.3), box = box.in(size * 0.12);
    place(canvas, r.text, box, r.number("sticker"), r.colour("rim", white));
}

void glowLook(Canvas& canvas, const Recipe& r) {
    glow(canvas, canvas.box(), r.colour(0, gold), r.number("core", 0.15));
}

void raysLook(Canvas& canvas, const Recipe& r) {
    rays(canvas, canvas.box(), r.colour(0, Colour::hex("#fff0b0")), r.number("count", 14),
         r.number("turn") * pi / 180, !r.has("hard"));
}

// Something that bursts: "t" is how far it has got, from 0 to 1.
void burst(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    double t = r.number("t", 0.4), size = box.less() / 2, x = box.cx(), y = box.cy();
    double out = 1 - std::pow(1 - t, 2.2), fade = std::min(1.0, 2.4 * (1 - t));
    std::mt19937 chance(int(r.number("seed", 7)));
    auto any = [&](double from, double to) {
        return std::uniform_real_distribution<double>(from, to)(chance);
    };
    const Colour tints[] = {white, r.colour(0, gold), r.colour(1, Colour::hex("#ff5fa2")),
                            r.colour(0, gold).lit(0.5)};
    glow(canvas, box.in(size * (0.1 + 0.5 * t)), tints[1].fade(std::max(0.0, 1 - 1.3 * t)), 0.1);
    for (int i = 0; i < 18; i++) {
        // Streaks fly ahead and get thinner ...
        double angle = 2 * pi * (i + any(-0.3, 0.3)) / 18, tip = size * (0.25 + any(0.5, 0.72) * out),
               tail = tip * (0.25 + 0.6 * t);
        double wide = size * any(0.03, 0.06) * (1.1 - t), c = std::cos(angle), s = std::sin(angle);
        Path streak = polygon({{x + c * tip, y + s * tip},
                               {x + c * tip * 0.9 - s * wide, y + s * tip * 0.9 + c * wide},
                               {x + c * tail, y + s * tail},
                               {x + c * tip * 0.9 + s * wide, y + s * tip * 0.9 - c * wide}},
                              wide);
        canvas.fill(streak, tints[i % 3].fade(fade));
    }
    for (int i = 0; i < 40; i++) {
        // ... and sparks and stars follow them.
        double angle = any(0, 2 * pi), reach = size * (0.1 + any(0.15, 0.78) * out),
               dot = size * any(0.02, 0.055) * (1.25 - t);
        double px = x + reach * std::cos(angle), py = y + reach * std::sin(angle);
        if (i % 5 == 0)
            sparkle(canvas, px, py, dot * 3, white.fade(fade));
        else
            canvas.fill(i % 2 ? circle(px, py, dot) : star(px, py, dot * 1.8, 5, 0.5, dot * 0.2, angle),
                        tints[i % 4].fade(fade));
    }
}

void spark(Canvas& canvas, const Recipe& r) {
    sparkle(canvas, canvas.box().cx(), canvas.box().cy(), canvas.box().less() / 2, r.colour(0, white));
}

void ring(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    double width = r.number("width", box.less() * 0.09);
    Path path = circle(box.cx(), box.cy(), box.less() / 2 - width);
    canvas.stroke(path, width * 2, r.colour(0, gold).fade(0.35));
    canvas.stroke(path, width, r.colour(0, gold));
    canvas.stroke(path, width * 0.4, white);
}

void disc(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    canvas.fill(circle(box.cx(), box.cy(), box.less() / 2 - 1), r.colour(0, white));
}

// Plain colour, or one that runs down to a second one.
void fillLook(Canvas& canvas, const Recipe& r) {
    Colour colour = r.colour(0, white);
    canvas.fill(roundBox(canvas.box(), r.number("radius")),
                Paint::down(canvas.box(), {colour.fade(r.number("alpha", 1)),
                                           r.colour(1, colour).fade(r.number("alpha", 1))}));
}

// A dark sheet over everything, a little lighter in its middle.
void veil(Canvas& canvas, const Recipe& r) {
    Colour colour = r.colour(0, Colour::hex("#12041f"));
    Box box = canvas.box();
    canvas.fill(roundBox(box, 0), Paint::round(box.cx(), box.cy(), std::hypot(box.w, box.h) / 2,
                                               {colour.fade(0.62), colour.fade(0.8), colour.fade(0.92)}));
}

const Colour columnColours[] = {Colour::hex("#2f7df6"), Colour::hex("#ef2f4b"), Colour::hex("#8a3ff0"),
                                Colour::hex("#27b43a"), Colour::hex("#ff9a12")};

void ballLook(Canvas& canvas, const Recipe& r) {
    std::string letter = r.text.substr(0, r.text.find(' '));
    std::string number = r.text.find(' ') == std::string::npos ? "" : r.text.substr(r.text.find(' ') + 1);
    size_t column = letter.empty() ? 0 : std::string("BINGO").find(letter[0]);
    ball(canvas, canvas.box(), letter, number, r.colour(0, columnColours[column < 5 ? column : 0]));
}

void chipLook(Canvas& canvas, const Recipe& r) { chip(canvas, canvas.box(), r.colour(0, red)); }

// One cell of a bingo card.
void cell(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    Colour colour = r.colour(0, Colour::hex("#fffaf0"));
    double gap = r.number("gap", box.less() * 0.025), radius = r.number("radius", box.less() * 0.1);
    Box face = box.in(gap);
    canvas.fill(roundBox(face, radius), colour.dark(0.32));
    Box top{face.x, face.y, face.w, face.h - box.less() * 0.045};
    canvas.fill(roundBox(top, radius), Paint::down(top, {colour.lit(0.5), colour, colour.dark(0.06)}));
    canvas.edge(roundBox(top, radius), 0, 2, white.fade(0.9));
    if (!r.text.empty() || r.has("icon") || r.has("sign"))
        content(canvas, r, top, colour.r + colour.g + colour.b > 2.4 ? violet : colour);
}

// The little card that shows winning patterns: a slot for each cell, where the viewer lays its marks. "zone"
// is where the cells are spread, "slot" how large one is.
void grid(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    Colour colour = r.colour(0, violet);
    auto zone = r.numbers("zone");
    if (zone.size() != 4) zone = {0, 0, box.w, box.h};
    double slot = r.number("slot", zone[2] * 16 / 104);
    plate(canvas, r);
    for (int i = 0; i < 25; i++) {
        Box cell{zone[0] + (i % 5 * 20 + 4) / 104.0 * zone[2], zone[1] + (i / 5 * 20 + 4) / 104.0 * zone[3],
                 slot, slot};
        canvas.fill(roundBox(cell.in(-slot * 0.06), slot * 0.22), colour.dark(0.7));
        canvas.fill(roundBox(cell, slot * 0.18), i == 12 ? colour.lit(0.55) : colour.lit(0.2));
        canvas.edge(roundBox(cell, slot * 0.18), 0, slot * 0.08, black.fade(0.25));
    }
}

// A whole bingo card: five letters over five columns.
void card(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    Colour colour = r.colour(0, violet), frame = r.colour(1, gold);
    double unit = box.less();
    Box face = solid(canvas, box, {colour, lineFor(unit), unit * 0.02, unit * 0.02, 0.25},
                     shapeOf("box", unit * 0.07));
    canvas.stroke(roundBox(face.in(unit * 0.016), unit * 0.055), unit * 0.012,
                  Paint::down(face, {frame.lit(0.5), frame, frame.dark(0.3)}));
    Box inside = face.in(unit * 0.045), head = inside.part(0, 0, 1, 0.15),
        grid = inside.part(0, 0.165, 1, 0.835);
    canvas.fill(roundBox(grid, unit * 0.03), colour.dark(0.6));
    std::mt19937 chance(int(r.number("seed", 3)));
    for (int column = 0; column < 5; column++) {
        Box letter = head.part(column / 5.0, 0, 0.2, 1).in(unit * 0.006);
        write(canvas, std::string(1, "BINGO"[column]), letter.in(letter.h * 0.06),
              {white, columnColours[column].lit(0.75), columnColours[column].dark(0.45), -1, -1, 0});
        std::vector<int> numbers(15);
        for (int i = 0; i < 15; i++) numbers[i] = column * 15 + i + 1;
        std::shuffle(numbers.begin(), numbers.end(), chance);
        for (int row = 0; row < 5; row++) {
            Box place = grid.in(unit * 0.008).part(column / 5.0, row / 5.0, 0.2, 0.2).in(unit * 0.005);
            canvas.fill(roundBox(place, unit * 0.018), Colour::hex("#d9c8ea"));
            Box top{place.x, place.y, place.w, place.h - unit * 0.008};
            canvas.fill(roundBox(top, unit * 0.018), Paint::down(top, {white, Colour::hex("#fff6e6")}));
            bool free = column == 2 && row == 2,
                 daubed = r.has("daubs") && (row == 1 || (row + column * 3) % 7 == 0);
            if (free)
                art::place(canvas, "gold-star", top.in(top.less() * 0.06));
            else
                canvas.fill(words(std::to_string(numbers[row]), top.in(top.w * 0.16, top.h * 0.2)),
                            colour.dark(0.6));
            if (daubed && !free) canvas.fill(circle(top.cx(), top.cy(), top.less() * 0.44), red.fade(0.55));
        }
    }
}

// A hollow bar and what fills it; the hollow is where the design puts it.
void bar(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    auto hollow = r.numbers("hollow");
    if (hollow.size() != 2) hollow = {box.h * 0.23, box.h * 0.24};
    Box face = solid(canvas, box, {r.colour(1, gold), lineFor(box.h), box.h * 0.05, box.h * 0.05, 0.35},
                     [](const Box& b) { return pill(b); });
    Box inner = box.in(hollow[0], hollow[1]);
    canvas.fill(pill(inner.in(-3.5)), r.colour(1, gold).dark(0.8));
    canvas.fill(pill(inner), Paint::down(inner, {r.colour(0, night).dark(0.5), r.colour(0, night)}));
    canvas.edge(pill(inner), 0, inner.h * 0.1, black.fade(0.4));
    (void)face;
}

void fillBar(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    Colour colour = r.colour(0, Colour::hex("#5fd524"));
    double gap = r.number("gap", 0);
    box = box.in(gap);
    canvas.fill(pill(box), Paint::down(box, {colour.lit(0.45), colour, colour.dark(0.3)}));
    canvas.inside(pill(box), [&] {
        canvas.fill(roundBox(box.part(0, 0.1, 1, 0.3).in(box.h * 0.16, 0), box.h),
                    Paint::down(box.part(0, 0.1, 1, 0.3), {white.fade(0.85), white.fade(0.25)}));
        canvas.edge(pill(box), 0, -box.h * 0.07, colour.dark(0.6).fade(0.5));
    });
}

// A wheel of beads that is turned to say "wait".
void spinner(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    double size = box.less() / 2;
    Colour colour = r.colour(0, gold);
    for (int i = 0; i < 12; i++) {
        double angle = i * pi / 6 - pi / 2, strength = std::pow((i + 1) / 12.0, 1.5);
        double x = box.cx() + size * 0.76 * std::cos(angle), y = box.cy() + size * 0.76 * std::sin(angle),
               dot = size * (0.06 + 0.12 * strength);
        glow(canvas, {x - dot * 1.9, y - dot * 1.9, dot * 3.8, dot * 3.8}, colour.fade(0.55 * strength), 0.2);
        canvas.fill(circle(x, y, dot),
                    Paint::round(x - dot * 0.25, y - dot * 0.3, dot * 1.3,
                                 {white, colour.lit(0.5), mix(colour, white, 0.7 * (1 - strength))}));
    }
}

const std::map<std::string, void (*)(Canvas&, const Recipe&)> looks{
    {"badge", badge},     {"ball", ballLook}, {"bar", bar},     {"barfill", fillBar}, {"burst", burst},
    {"button", button},   {"card", card},     {"cell", cell},   {"chip", chipLook},   {"curtain", curtain},
    {"disc", disc},       {"fill", fillLook}, {"frame", frame}, {"grid", grid},       {"glow", glowLook},
    {"icon", iconLook},   {"label", label},   {"logo", logo},   {"panel", panel},     {"plate", plate},
    {"rays", raysLook},   {"ribbon", ribbon}, {"ring", ring},   {"scene", scene},     {"spark", spark},
    {"spinner", spinner}, {"veil", veil},
};

// Corners, edges, ends and halves are cut from a whole picture, so that they fit together again.
struct Cut {
    double wide, tall; // the whole's size: so many times the row's width and height ...
    double more;       // ... and its width grows by so many heights
    double x, y;       // where the cut lies, 0 left or top, 0.5 in the middle
};
const std::map<std::string, Cut> cuts{
    {"left", {0, 1, 4, 0, 0}},   {"middle", {0, 1, 4, 0.5, 0}}, {"corner", {0, 8, 8, 0, 0}},
    {"edge", {0, 8, 8, 0.5, 0}}, {"half", {2, 1, 0, 0, 0}},     {"quarter", {2, 2, 0, 0, 0}},
};

} // namespace

Canvas paint(const Row& row) {
    const Recipe& first = row.layers.at(0);
    int width = row.width, height = row.height;
    if (!width) width = std::ceil(wordsWidth(first.text, height * 0.86, letteringOf(first)) + height * 0.16);
    int wholeWidth = width, wholeHeight = height;
    Cut cut{};
    if (first.has("part")) {
        auto found = cuts.find(first.word("part"));
        if (found == cuts.end()) throw std::runtime_error("there is no part \"" + first.word("part") + "\"");
        cut = found->second;
        wholeWidth = width * cut.wide + height * cut.more, wholeHeight = height * cut.tall;
    }
    Canvas whole(wholeWidth, wholeHeight);
    for (auto& layer : row.layers) {
        auto look = looks.find(layer.look);
        if (look == looks.end()) throw std::runtime_error("there is no look \"" + layer.look + "\"");
        auto at = layer.numbers("at"), size = layer.numbers("size");
        at.resize(2), size.resize(2);
        double turn = layer.number("turn") * pi / 180, opacity = layer.number("opacity", 1);
        Canvas sheet(size[0] ? size[0] : wholeWidth - at[0], size[1] ? size[1] : wholeHeight - at[1]);
        look->second(sheet, layer);
        layer.checkAllUsed();
        cairo_save(whole);
        cairo_translate(whole, at[0] + sheet.width() / 2.0, at[1] + sheet.height() / 2.0);
        cairo_rotate(whole, turn);
        whole.put(sheet, -sheet.width() / 2.0, -sheet.height() / 2.0, opacity);
        cairo_restore(whole);
    }
    if (!first.has("part")) return whole;
    Canvas result(width, height);
    result.put(whole, -std::floor((wholeWidth - width) * cut.x), -std::floor((wholeHeight - height) * cut.y));
    return result;
}

} // namespace art

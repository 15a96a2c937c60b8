/*
 * Turns the words of a recipe into letters, ink, outlines and a finished face. content() takes ink
 * and lettering from the recipe, shares the face out between picture and words, draws the picture
 * and writes the text last. shapeOf() stands apart and hands back a function, so a shape can be
 * picked by name first and given its box later.
 */
#include "art/paint/Content.h"

#include "art/paint/Shapes.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

namespace art {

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
        // Ink that is nearly white keeps the letter colours inkOn() chose; any other ink yields
        // its own top, bottom and rim.
        bool pale = c.r > 0.9 && c.g > 0.9 && c.b > 0.9;
        if (!pale) ink.top = c.lit(0.75), ink.bottom = c, ink.rim = c.dark(0.82);
    }
    // Read after the ink, so that a rim named in the recipe wins over one derived from it.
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
    if (name == "flower")
        return [](const Box& b) {
            std::vector<Path> petals{circle(b.cx(), b.cy(), b.less() * 0.2)};
            for (int i = 0; i < 6; i++) {
                // Petals reach 0.29 + 0.2 = 0.49 of the shorter side, just inside the box; their
                // centres lie 0.29 apart, less than two radii, so neighbours overlap.
                double angle = i * std::numbers::pi / 3, reach = b.less() * 0.29;
                petals.push_back(circle(b.cx() + reach * std::cos(angle), b.cy() + reach * std::sin(angle),
                                        b.less() * 0.2));
            }
            return together(petals);
        };
    if (name == "pill") return [](const Box& b) { return pill(b); };
    if (name == "box") return [radius](const Box& b) { return roundBox(b, radius); };
    throw std::runtime_error("there is no shape \"" + name + "\"");
}

// What stands on a face: an icon or a sign, and words beside or below it.
void content(Canvas& canvas, const Recipe& r, const Box& face, const Colour& ground) {
    Ink ink = inkOf(r, ground);
    Lettering lettering = letteringOf(r);
    // On a face 100 high, a fill of 0.7 leaves 15 free above and below the words, and 0.84 leaves
    // 8.
    Box room =
        face.in(face.less() * 0.14,
                face.h * (1 - r.number("fill", r.text.find('|') == std::string::npos ? 0.7 : 0.84)) / 2);
    bool below = r.has("below"), picture = r.has("icon") || r.has("sign");
    if (picture) {
        Box spot = face.in(face.less() * (1 - r.number("pic", 0.78)) / 2);
        if (below)
            spot = face.part(0.06, 0.05, 0.88, 0.62), room = face.part(0.07, 0.69, 0.86, 0.24);
        else if (!r.text.empty()) {
            // Picture and words are centred as one group. On a face of 300 by 100 at 0, 0 the side
            // is 78; if the width comes to 114, the group is 87.36 + 114 wide and starts at 49.32.
            double side = face.h * r.number("pic", 0.78);
            double width = std::min(room.w - side * 1.1,
                                    wordsWidth(r.text.substr(0, r.text.find('|')), room.h * 0.8, lettering)
                                        + room.h * 0.2);
            // Just the part before the first "|" was measured, so such a text takes all the width
            // left.
            if (r.text.find('|') != std::string::npos) width = room.w - side * 1.1;
            double start = face.cx() - (side * 1.12 + width) / 2;
            spot = {start, face.cy() - side / 2, side, side};
            room = {start + side * 1.12, room.y, width, room.h};
        }
        if (r.has("icon"))
            place(canvas, r, r.word("icon"), spot, r.number("sticker"));
        else {
            Path path = sign(r.word("sign"), spot.in(spot.less() * 0.14));
            double line = lineFor(spot.less() * 2);
            // The rim goes down first, once lower and once in place, which makes it thicker below;
            // the fill then covers its inner half.
            canvas.stroke(moved(path, 0, line * 0.6), line * 2, ink.rim);
            canvas.stroke(path, line * 2, ink.rim);
            canvas.fill(path, Paint::down(spot, {ink.top, ink.bottom}));
        }
    }
    write(canvas, r.text, room, ink, lettering);
}

} // namespace art

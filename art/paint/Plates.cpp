/*
 * Paints interface pieces such as buttons, frames, ribbons and bars, with sizes mostly taken from
 * the canvas's own box. A look reads colours, numbers and flags from a recipe, with defaults
 * written where they are read, and paints from back to front, so the order of the calls is the
 * order of the layers. Where solid() is used for a framed look, the box it returns is the face for
 * the next layer inwards, and content() comes last on what remains. The table at the end ties
 * names to these functions.
 */
#include "art/paint/Content.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace art {
namespace {

// Two solids are nested unless "rimless" is set: a frame in the second colour, then a thinner body
// on its face. Both paths end with box as the innermost face, because content() is placed by it.
// "off" changes the body before either path runs, so it greys framed and rimless buttons alike.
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
        // The band is 4.5% of the shorter side but at least 2: a side of 100 gives 4.5, while a
        // side of 40 would give 1.8 and gets 2.
        double band = std::max(2.0, box.less() * 0.045);
        Box face = inner.in(band);
        // The radius shrinks by what has been cut off the outside, band and line, so that the
        // inner corners run parallel to the outer ones. This dark fill must come before the second
        // solid, which covers its middle. That solid has a shadow of 0, since the frame has cast
        // one already.
        canvas.fill(shapeOf(r.word("shape", "box"), radius - band - body.line)(face), frame.dark(0.65));
        box = solid(canvas, face, {body.colour, body.line * 0.4, body.side * 0.55, 0, body.gloss},
                    shapeOf(r.word("shape", "box"), radius - band - body.line));
    } else
        box = solid(canvas, box, body, shape);
    content(canvas, r, box, body.colour);
}

// The one shape function is used at four depths: the metal, the dark ground, the coloured face and
// its edge. Changing the shape word therefore changes them together.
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
    // Half a line further in than the dark ground, so a thin ring of that ground stays visible
    // around the coloured face.
    Box lower = inner.in(lineFor(box.less()) * 0.5);
    canvas.fill(shape(lower), Paint::round(lower.cx(), lower.y + lower.h * 0.3, lower.less() * 0.8,
                                           {colour.lit(0.4), colour, colour.dark(0.35)}));
    if (r.has("rays")) canvas.inside(shape(lower), [&] { rays(canvas, lower, white.fade(0.35), 12, 0.1); });
    canvas.edge(shape(lower), 0, lineFor(box.less()), colour.dark(0.7).fade(0.45));
    // A star has little room between its points, so its content gets a box 56% wide and 52% high
    // near the middle. Other shapes lose just 6% of the shorter side at each edge.
    content(canvas, r, name == "star" ? lower.part(0.22, 0.26, 0.56, 0.52) : lower.in(lower.less() * 0.06),
            colour);
}

// A pattern that gives a large face something to look at.
void pattern(Canvas& canvas, const std::string& name, const Box& box, const Colour& colour) {
    // The motif grows with the face within limits: a shorter side of 500 gives a step of 40, one
    // of 100 is raised to 14 and one of 1000 is held at 64. The shapes drawn below run past the
    // box, so the caller has to clip them, as ground() does.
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

// Fills the path, then lays pattern and light over it, clipped to the same path. The parameter
// otherwise is the pattern used when the recipe names none; left empty, as plate() leaves it,
// there is no pattern. A recipe can also write "none" to switch off a default such as the diamonds
// of panel().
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
    // The line runs at 45% of the band, with the radius cut by the same amount: a band of 14 and a
    // radius of 44 put it 6.3 in, with corners of 37.7.
    canvas.edge(roundBox(face.in(band * 0.45), radius - band * 0.45), 0, 1.5, frame.dark(0.4).fade(0.5));
    Box inner = face.in(band);
    Path path = roundBox(inner, radius - band);
    // Reaches 2.5 beyond the inner sheet, with a radius larger by as much. The sheet painted next
    // leaves just that rim showing as a dark groove.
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
    // Paints the strip between two insets. Under the even-odd rule the area inside both outlines
    // counts twice and stays unpainted, which keeps the middle of the frame open. The inner radius
    // stops at 0 when the strip lies deeper than the corner is round.
    auto ring = [&](double from, double to, const Paint& paint) {
        cairo_set_fill_rule(canvas, CAIRO_FILL_RULE_EVEN_ODD);
        canvas.fill(together({roundBox(box.in(from), radius - from),
                              roundBox(box.in(to), std::max(0.0, radius - to))}),
                    paint);
    };
    ring(0, band, colour.dark(0.8));
    // Steps of half a unit build the gradient: each ring reaches to the inner limit and the next
    // one paints over all but its first half unit. With a band of 26, t is (at - 3) / 20, so the
    // bright lip ends at 6.2 and the dark one starts at 19. A band of 6 or less skips the loop,
    // and so never divides by zero.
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
    // The corner lamp sits on the diagonal of the arc that runs along the middle of the band. For
    // a radius of 54 and a middle of 13, bend is 54 - 41 * 0.707, about 25.
    double middle = band / 2, bend = radius - (radius - middle) * std::sqrt(0.5);
    // Stops where the corner arc begins. A width of 400 with a radius of 54 leaves 146 on either
    // side of the middle, so lamps stand at 0, 40, 80 and 120.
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

// The ribbon is built on a layer of its own, so that ends, folds and band throw one common shadow.
// The words go straight onto the canvas afterwards and cast none through it.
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
        // The stroke is twice the line's width and the fill follows, hiding its inner half. What
        // remains is an outline of one line outside the shape.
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
    if (r.has("flat")) {
        canvas.fill(words(r.text, canvas.box().in(1), letteringOf(r)), r.colour(0, night));
        return;
    }
    Ink ink = inkOf(r, r.colour(0, violet));
    double height = canvas.height(), margin = r.has("glow") ? height * 0.12 : 1;
    // "fill" is the share of the height the words may take: 0.6 on a height of 100 leaves 20 above
    // and below. The margin is the least inset, and it is wider under "glow" to leave room for the
    // halo.
    write(canvas, r.text, canvas.box().in(margin, std::max(margin, height * (1 - r.number("fill", 1)) / 2)),
          ink, letteringOf(r));
    if (r.has("glow")) {
        // The halo is made from the words already on the canvas, so writing must come first. The
        // words are then laid over the halo on a second sheet, because putting the halo alone on
        // the canvas would cover them.
        Canvas lit =
            canvas.silhouette(r.colour("glow", gold), canvas.height() * 0.03, canvas.height() * 0.07);
        lit.put(canvas);
        canvas.put(lit);
    }
}

void iconLook(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    double size = box.less();
    // The glow takes the full box before the icon's box shrinks by 12% of its size per side: 100
    // becomes 76.
    if (r.has("glow")) glow(canvas, box, r.colour("glow", gold), 0.3), box = box.in(size * 0.12);
    place(canvas, r, r.text, box, r.number("sticker"), r.colour("rim", white));
}

// A hollow bar and what fills it; the hollow is where the design puts it.
void bar(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    auto hollow = r.numbers("hollow");
    // Anything but exactly two numbers falls back to insets taken from the height. They are
    // measured from the outer box, not from the face that solid() returns.
    if (hollow.size() != 2) hollow = {box.h * 0.23, box.h * 0.24};
    solid(canvas, box, {r.colour(1, gold), lineFor(box.h), box.h * 0.05, box.h * 0.05, 0.35},
          [](const Box& b) { return pill(b); });
    Box inner = box.in(hollow[0], hollow[1]);
    canvas.fill(pill(inner.in(-3.5)), r.colour(1, gold).dark(0.8));
    canvas.fill(pill(inner), Paint::down(inner, {r.colour(0, night).dark(0.5), r.colour(0, night)}));
    canvas.edge(pill(inner), 0, inner.h * 0.1, black.fade(0.4));
}

void fillBar(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    Colour colour = r.colour(0, Colour::hex("#5fd524"));
    double gap = r.number("gap", 0);
    // The gap comes off first, so the colour, the sheen and the clip all follow the smaller box.
    box = box.in(gap);
    canvas.fill(pill(box), Paint::down(box, {colour.lit(0.45), colour, colour.dark(0.3)}));
    canvas.inside(pill(box), [&] {
        canvas.fill(roundBox(box.part(0, 0.1, 1, 0.3).in(box.h * 0.16, 0), box.h),
                    Paint::down(box.part(0, 0.1, 1, 0.3), {white.fade(0.85), white.fade(0.25)}));
        canvas.edge(pill(box), 0, -box.h * 0.07, colour.dark(0.6).fade(0.5));
    });
}

} // namespace

// A sheet without a frame: a row of a list, a field for a number, a strip.
void plate(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    Colour colour = r.colour(0, night);
    double line = r.number("edge", std::min(3.0, lineFor(box.less()))),
           radius = r.number("radius", box.less() * 0.3);
    // Inset by the line, while the shape behind it uses radius + line, which keeps the rim equally
    // wide round the corners.
    Path path = roundBox(box.in(line), radius);
    // A sunk plate turns the shading over, dark at the top and light at the bottom, so it reads as
    // a hollow. This branch does not call ground(), so "pattern" and "light" have no effect on it.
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

// The key is what counts, not the function's name: "barfill" leads to fillBar and "icon" to
// iconLook.
const Looks plates{{"badge", badge}, {"bar", bar},       {"barfill", fillBar}, {"button", button},
                   {"frame", frame}, {"icon", iconLook}, {"label", label},     {"panel", panel},
                   {"plate", plate}, {"ribbon", ribbon}};

} // namespace art

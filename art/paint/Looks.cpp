/*
 * Builds a picture from the layers of a row. paint() settles the size of the whole, lays each
 * layer over the last and cuts out the wanted part. lay() has sheetOf() paint a layer on a sheet
 * of its own, then puts that sheet on the canvas, moved, turned and scaled. sheetOf() finds the
 * painter by name through lookOf() and adds shadow, rim and blur.
 */
#include "art/paint/Looks.h"

#include "art/paint/Content.h"
#include "art/paint/Drawing.h"

#include <cmath>
#include <numbers>
#include <stdexcept>

namespace art {
namespace {

// Corners, edges, ends and halves are cut from a whole picture, so that they fit together again.
struct Cut {
    double wide, tall; // the whole's size: so many times the row's width and height ...
    double more;       // ... and its width grows by so many heights
    double x, y;       // where the cut lies, 0 left or top, 0.5 in the middle
};
// For a row of 10 by 30, "middle" makes a whole of 4 * 30 = 120 by 30 and cuts from its centre.
// For a row of 40 by 20, "otherhalf" makes 80 by 20 and takes the right 40.
const std::map<std::string, Cut> cuts{
    {"left", {0, 1, 4, 0, 0}},    {"middle", {0, 1, 4, 0.5, 0}}, {"corner", {0, 8, 8, 0, 0}},
    {"edge", {0, 8, 8, 0.5, 0}},  {"half", {2, 1, 0, 0, 0}},     {"otherhalf", {2, 1, 0, 1, 0}},
    {"quarter", {2, 2, 0, 0, 0}},
};

Look lookOf(const std::string& name) {
    static const Looks looks = [] {
        Looks all{
            {"drawing", [](Canvas& canvas, const Recipe& r) { Drawing(r, canvas.box()).paint(canvas); }}};
        // Inserting doesn't overwrite, so of two looks with the same name the first one stays.
        for (auto* more : {&plates, &effects, &bingo, &scenes}) all.insert(more->begin(), more->end());
        return all;
    }();
    if (!looks.contains(name)) throw std::runtime_error("there is no look \"" + name + "\"");
    return looks.at(name);
}

// Two numbers; one stands for both.
std::pair<double, double> pairOf(const Recipe& layer, const std::string& name, double otherwise) {
    const auto numbers = layer.numbers(name);
    return numbers.empty() ? std::pair{otherwise, otherwise} : std::pair{numbers.front(), numbers.back()};
}

// The look by itself, with room at its edges for what is put round it.
Canvas sheetOf(const Recipe& layer, int width, int height) {
    const double outline = layer.number("outline"), drop = layer.number("drop"), blur = layer.number("blur");
    // An outline of 4, a drop of 10 and a blur of 2 need 4 + 15 + 3 = 22 pixels on each side, so a
    // sheet of 100 leaves the look 56.
    const int margin = std::ceil(outline + drop * 1.5 + blur * 1.5);
    Canvas inner(std::max(1, width - 2 * margin), std::max(1, height - 2 * margin));
    lookOf(layer.look)(inner, layer);
    if (!margin && !layer.has("blank")) return inner;

    Canvas body(width, height), sheet(width, height);
    body.put(inner, margin, margin);
    // Shadow, rim and body go on in this order, each covering the one before. The shadow is
    // widened by the outline too, or the rim would hide more of it.
    if (drop > 0) sheet.put(body.silhouette(night.dark(0.5).fade(0.55), outline, drop * 0.7), 0, drop * 0.6);
    if (outline > 0) sheet.put(body.silhouette(layer.colour("rim", night), outline, 0));
    sheet.put(body);
    // "blank" keeps only the shape, in one colour.
    return layer.has("blank") || blur > 0 ? sheet.silhouette(layer.colour("blank", white), 0, blur) : sheet;
}

} // namespace

void lay(Canvas& canvas, const Recipe& layer) {
    const auto [x, y] = pairOf(layer, "at", 0);
    const auto [width, height] = pairOf(layer, "size", 0);
    const auto [pivotX, pivotY] = pairOf(layer, "pivot", 0.5);
    const auto [scaleX, scaleY] = pairOf(layer, "scale", 1);
    const auto [shiftX, shiftY] = pairOf(layer, "shift", 0);
    // A size of 0 means the rest of the canvas: from x = 30 on a canvas of 200 that is 170.
    const Canvas sheet =
        sheetOf(layer, width ? width : canvas.width() - x, height ? height : canvas.height() - y);
    const double turn = layer.number("turn") * std::numbers::pi / 180, opacity = layer.number("opacity", 1);
    const bool mirror = layer.has("mirror"), flip = layer.has("flip"), within = layer.has("within"),
               erase = layer.has("erase");
    // Comes after the look and the lines above have read their options, and before the early
    // return, so that a layer scaled to 0 is checked as well.
    layer.checkAllUsed();
    // Cairo can't invert a scale of 0 and would put the whole context into an error state.
    if (scaleX == 0 || scaleY == 0) return;

    const double w = sheet.width(), h = sheet.height();
    cairo_save(canvas);
    // "erase" takes away what lies under the sheet and wins over "within", which paints only where
    // something is painted already.
    cairo_set_operator(canvas, erase    ? CAIRO_OPERATOR_DEST_OUT
                               : within ? CAIRO_OPERATOR_ATOP
                                        : CAIRO_OPERATOR_OVER);
    // Turning and scaling happen about the pivot. A sheet 100 wide at x = 20 with pivot 0 and
    // scale 0.5 covers 20 to 70, so its left edge stays where it was.
    cairo_translate(canvas, x + shiftX + w * pivotX, y + shiftY + h * pivotY);
    cairo_rotate(canvas, turn);
    cairo_scale(canvas, scaleX, scaleY);
    cairo_translate(canvas, w * (0.5 - pivotX), h * (0.5 - pivotY));
    // By now the origin is the sheet's centre, so mirroring doesn't move it.
    cairo_scale(canvas, mirror ? -1 : 1, flip ? -1 : 1);
    canvas.put(sheet, -w / 2, -h / 2, opacity);
    cairo_restore(canvas);
}

Canvas paint(const Row& row) {
    const Recipe& first = row.layers.at(0);
    int width = row.width, height = row.height;
    if (!width) { // as wide as the word is
        bool flat = first.has("flat");
        // At a height of 50 the word is measured at size 43 with 8 pixels added for its edges; a
        // flat one at the full 50 with 2 added.
        width = std::ceil(wordsWidth(first.text, height * (flat ? 1 : 0.86), letteringOf(first))
                          + height * (flat ? 0.04 : 0.16));
    }
    int wholeWidth = width, wholeHeight = height;
    Cut cut{};
    if (first.has("part")) {
        auto found = cuts.find(first.word("part"));
        if (found == cuts.end()) throw std::runtime_error("there is no part \"" + first.word("part") + "\"");
        cut = found->second;
        wholeWidth = width * cut.wide + height * cut.more, wholeHeight = height * cut.tall;
    }
    Canvas whole(wholeWidth, wholeHeight);
    // Layers are laid on the whole, so their places and sizes count from there and not from the
    // part.
    for (auto& layer : row.layers) lay(whole, layer);
    if (!first.has("part")) return whole;
    Canvas result(width, height);
    // Rounded down to whole pixels, so that the cut isn't smeared between two: "edge" in a row of
    // 25 by 20 starts at (160 - 25) / 2 = 67.5, taken as 67.
    result.put(whole, -std::floor((wholeWidth - width) * cut.x), -std::floor((wholeHeight - height) * cut.y));
    return result;
}

} // namespace art

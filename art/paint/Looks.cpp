#include "art/paint/Looks.h"

#include "art/paint/Content.h"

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
const std::map<std::string, Cut> cuts{
    {"left", {0, 1, 4, 0, 0}},    {"middle", {0, 1, 4, 0.5, 0}}, {"corner", {0, 8, 8, 0, 0}},
    {"edge", {0, 8, 8, 0.5, 0}},  {"half", {2, 1, 0, 0, 0}},     {"otherhalf", {2, 1, 0, 1, 0}},
    {"quarter", {2, 2, 0, 0, 0}},
};

} // namespace

Canvas paint(const Row& row) {
    static const Looks looks = [] {
        Looks all = plates;
        for (auto* more : {&effects, &bingo, &scenes}) all.insert(more->begin(), more->end());
        return all;
    }();
    const Recipe& first = row.layers.at(0);
    int width = row.width, height = row.height;
    if (!width) { // as wide as the word is
        bool flat = first.has("flat");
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
    for (auto& layer : row.layers) {
        auto look = looks.find(layer.look);
        if (look == looks.end()) throw std::runtime_error("there is no look \"" + layer.look + "\"");
        auto at = layer.numbers("at"), size = layer.numbers("size");
        at.resize(2), size.resize(2);
        double turn = layer.number("turn") * std::numbers::pi / 180, opacity = layer.number("opacity", 1);
        Canvas sheet(size[0] ? size[0] : wholeWidth - at[0], size[1] ? size[1] : wholeHeight - at[1]);
        look->second(sheet, layer);
        // "blank" keeps only the shape, in one colour.
        if (layer.has("blank")) sheet = sheet.silhouette(layer.colour("blank", white), 0, 0);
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

/*
 * Paints the pieces of a bingo game, each by a function that takes a canvas and a recipe and is
 * found by name through the table at the end. Colours, texts and numbers come from the recipe, and
 * defaults stand in for what it leaves out. Most sizes are shares of the canvas, so a look keeps
 * its proportions at other sizes. The plates of a whole field are drawn by one helper, which both
 * the plain field and the filled card use.
 */
#include "art/paint/Content.h"

#include <algorithm>
#include <random>

namespace art {
namespace {

const Colour columnColours[] = {Colour::hex("#2f7df6"), Colour::hex("#ef2f4b"), Colour::hex("#8a3ff0"),
                                Colour::hex("#27b43a"), Colour::hex("#ff9a12")};

void ballLook(Canvas& canvas, const Recipe& r) {
    // "O 75" gives the letter O, the number 75 and column 4. A text without a space is all letter
    // and leaves the number empty.
    std::string letter = r.text.substr(0, r.text.find(' '));
    std::string number = r.text.find(' ') == std::string::npos ? "" : r.text.substr(r.text.find(' ') + 1);
    // A letter that is not in the word gives npos, which the check below turns into the first
    // colour.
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
    // Shorter than the face, so that a strip of the dark face shows below it as the plate's
    // thickness.
    Box top{face.x, face.y, face.w, face.h - box.less() * 0.045};
    canvas.fill(roundBox(top, radius), Paint::down(top, {colour.lit(0.5), colour, colour.dark(0.06)}));
    canvas.edge(roundBox(top, radius), 0, 2, white.fade(0.9));
    // On a very light cell its own colour would not stand out, so violet is handed on instead: the
    // default colour adds up to about 2.92 of 3.
    if (!r.text.empty() || r.has("icon") || r.has("sign"))
        content(canvas, r, top, colour.r + colour.g + colour.b > 2.4 ? violet : colour);
}

// The little card that shows winning patterns: a slot for each cell, where the viewer lays its marks. "zone"
// is where the cells are spread, "slot" how large one is.
void grid(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    Colour colour = r.colour(0, violet);
    auto zone = r.numbers("zone");
    // Anything but four numbers counts as no zone.
    if (zone.size() != 4) zone = {0, 0, box.w, box.h};
    // The zone is measured in 104 parts: a margin of 4, then slots of 16 that start 20 apart,
    // which ends at 100 and leaves 4 over. The slot follows the width alone and so stays square in
    // a zone that is not.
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

// Five by five plates, which fill the box.
void drawCells(Canvas& canvas, const Box& box, const Colour& colour) {
    for (int i = 0; i < 25; i++) {
        // Cells run row by row: i = 7 is column 2, row 1, and starts at 0.4 and 0.2 of the box.
        Box place = box.part(i % 5 / 5.0, i / 5 / 5.0, 0.2, 0.2), plate = place.in(place.less() * 0.025);
        double radius = plate.less() * 0.1;
        Box top{plate.x, plate.y, plate.w, plate.h - plate.less() * 0.05};
        canvas.fill(roundBox(plate, radius), colour.dark(0.3));
        canvas.fill(roundBox(top, radius), Paint::down(top, {white, colour}));
    }
}

void cells(Canvas& canvas, const Recipe& r) {
    canvas.fill(roundBox(canvas.box(), 0), r.colour(1, violet).dark(0.62));
    drawCells(canvas, canvas.box(), r.colour(0, Colour::hex("#fff2dc")));
}

// A card's frame with its five letters. The hole is where the numbers are; "numbers" fills it for a picture
// of a card.
void card(Canvas& canvas, const Recipe& r) {
    Box box = canvas.box();
    Colour colour = r.colour(0, violet), metal = r.colour(1, gold);
    auto wanted = r.numbers("hole");
    Box hole = wanted.size() == 4 ? Box{wanted[0], wanted[1], wanted[2], wanted[3]}
                                  : Box{box.w * 0.06, box.h * 0.165, box.w * 0.88, box.h * 0.775};
    double unit = box.less(), line = unit * 0.005;

    // The frame gets a layer of its own, because its hole is cut by erasing; done on the canvas,
    // that would also erase what is already there.
    Canvas frame = canvas.layer(box);
    Box face =
        solid(frame, box, {metal, line, unit * 0.012, unit * 0.012, 0.25}, shapeOf("box", unit * 0.065));
    Box inner = face.in(unit * 0.013);
    Path ground = roundBox(inner, unit * 0.052);
    frame.fill(ground, metal.dark(0.7));
    ground = roundBox(inner.in(line * 0.7), unit * 0.05);
    frame.fill(ground, Paint::down(inner, {colour.lit(0.15), colour, colour.dark(0.3)}));
    frame.edge(ground, 0, line * 1.2, white.fade(0.4));

    double column = hole.w / 5, top = inner.y + unit * 0.018;
    for (int i = 0; i < 5; i++) {
        // The tabs share the columns of the hole, so each letter stands over its numbers.
        Box tab = Box{hole.x + i * column, top, column, hole.y - top - unit * 0.014}.in(unit * 0.006, 0);
        Box plate = solid(frame, tab, {columnColours[i], line, unit * 0.008, unit * 0.004, 0.5},
                          shapeOf("box", unit * 0.03));
        write(frame, std::string(1, "BINGO"[i]), plate.in(0, plate.h * 0.08), inkOn(columnColours[i]));
    }
    Path opening = roundBox(hole, unit * 0.02);
    frame.stroke(opening, unit * 0.016, colour.dark(0.65));
    frame.stroke(opening, unit * 0.007, metal);
    // From here on, drawing on the frame erases, so this has to stay its last step.
    cairo_set_operator(frame, CAIRO_OPERATOR_DEST_OUT);
    frame.fill(opening, black);

    if (r.has("numbers")) {
        canvas.fill(opening, colour.dark(0.62));
        drawCells(canvas, hole, Colour::hex("#fff2dc"));
        // One generator serves all five columns, so the same seed gives the same card again.
        std::mt19937 chance(int(r.number("seed", 3)));
        for (int i = 0; i < 5; i++) {
            std::vector<int> numbers(15);
            // Column i has the 15 numbers from i * 15 + 1, such as 16 to 30 for the second.
            // Shuffling them and taking the first five gives no number twice.
            for (int n = 0; n < 15; n++) numbers[n] = i * 15 + n + 1;
            std::shuffle(numbers.begin(), numbers.end(), chance);
            for (int row = 0; row < 5; row++) {
                Box cell = hole.part(i / 5.0, row / 5.0, 0.2, 0.2);
                // Marks the whole second row, and besides it the first column's top cell, the
                // second's bottom cell and the last's middle one.
                bool daubed = r.has("daubs") && (row == 1 || (row + i * 3) % 7 == 0);
                // The middle is tested first, so it gets the star whether daubed or not.
                if (i == 2 && row == 2)
                    place(canvas, r, "gold-star", cell.in(cell.less() * 0.08));
                else if (daubed)
                    ball(canvas, cell.in(cell.less() * 0.06), "", std::to_string(numbers[row]),
                         columnColours[i]);
                else
                    canvas.fill(words(std::to_string(numbers[row]), cell.in(cell.w * 0.16, cell.h * 0.24)),
                                colour.dark(0.6));
            }
        }
    }
    // Comes last, so that the rim of the opening lies over the edges of the cells.
    canvas.put(frame);
}

} // namespace

const Looks bingo{{"ball", ballLook}, {"card", card},     {"cell", cell},
                  {"cells", cells},   {"chip", chipLook}, {"grid", grid}};

} // namespace art

#pragma once

#include "art/Recipe.h"
#include "art/paint/Canvas.h"

namespace art {

// An SVG file of art/drawings/ with what a row says filled in. Beside plain SVG it may hold:
//
//     <svg viewBox="0 0 200 100" values="coat=red n=0">      what holds where the row says nothing
//       <rect width="{w / 2}" fill="{dark(main, 0.3)}"/>      formulas, in any attribute or text
//       <path fill="lit {coat}"/>                             a lit body; also "ball", "tube", "glow" ...
//       <repeat i="0..11">...</repeat>                        once for each value of i
//       <g if="{n > 2}">...</g>
//       <paint x="0" y="0" width="80" height="80">icon "coin"</paint>     any look of the tables
class Drawing {
public:
    // The row's caption names the file. {w} and {h} are the size of the box.
    Drawing(const Recipe& row, const Box& box);

    // The drawing's viewBox; without one, the box.
    const Box& view() const { return view_; }
    void paint(Canvas& canvas) const;

private:
    std::string svg_;
    Box view_;
};

// Fills the canvas with a plain SVG text.
void paintSvg(Canvas& canvas, const std::string& svg);

} // namespace art

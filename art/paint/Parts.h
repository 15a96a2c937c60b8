#pragma once

#include "art/Recipe.h"
#include "art/paint/Shapes.h"

// What the looks are made of. Light comes from above, every body stands on a darker side and throws a soft
// violet shadow, and every word has a dark rim, so that all pictures of the game belong together.
namespace art {

// A thickness that suits a picture of this size.
double lineFor(double size);

struct Body {
    Colour colour;
    double line = 0;    // the dark rim
    double side = 0;    // how much of its side shows below the face
    double shadow = 0;  // how far the shadow falls
    double gloss = 0.5; // how much its face shines
};
Body bodyOf(const Colour& colour, double size);

// Makes a solid thing of a shape, filling the box together with rim, side and shadow. Gives the face's place.
Box solid(Canvas& canvas, const Box& box, const Body& body, const std::function<Path(const Box&)>& shape);

struct Ink {
    Colour top = white, bottom = white.lit(0.35), rim{0.2, 0.03, 0.25};
    double line = -1;  // the rim; below 0: what suits the size
    double depth = -1; // how thick the letters stand out
    double shadow = 0.35;
};
Ink inkOn(const Colour& ground);
void write(Canvas& canvas, const std::string& text, const Box& box, const Ink& ink,
           const Lettering& lettering = {});

// An icon with a shadow below it and, where the line is above 0, a sticker's rim round it.
void place(Canvas& canvas, const Recipe& row, const std::string& name, const Box& box, double line = 0,
           const Colour& rim = white);

void ball(Canvas& canvas, const Box& box, const std::string& letter, const std::string& number,
          const Colour& colour);
void chip(Canvas& canvas, const Box& box, const Colour& colour);
void coin(Canvas& canvas, const Box& box);
void goldStar(Canvas& canvas, const Box& box);
void glow(Canvas& canvas, const Box& box, const Colour& colour, double core = 0.2);
void rays(Canvas& canvas, const Box& box, const Colour& colour, int count, double turn = 0, double soft = 1);
void sparkle(Canvas& canvas, double x, double y, double radius, const Colour& colour = white);

} // namespace art

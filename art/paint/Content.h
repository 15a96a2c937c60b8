#pragma once

#include "art/Table.h"
#include "art/paint/Parts.h"

// What the looks of a table have in common: how a row's words become letters, colours, shapes and pictures.
namespace art {

using Look = void (*)(Canvas&, const Recipe&);
using Looks = std::map<std::string, Look>;

extern const Looks plates;  // buttons, panels, frames, ribbons, bars and words
extern const Looks effects; // light, sparks and veils
extern const Looks bingo;   // balls, cards and cells
extern const Looks scenes;  // pictures that fill a screen

inline const Colour green = Colour::hex("#3fc12b"), gold = Colour::hex("#ffc02e"),
                    red = Colour::hex("#ef2f4b"), violet = Colour::hex("#6a2fc4"),
                    night = Colour::hex("#2a1052");

Lettering letteringOf(const Recipe& recipe);
// "ink=gold" or any other colour; the letters' rim takes the colour of the ground.
Ink inkOf(const Recipe& recipe, const Colour& ground);
// "round", "seal", "burst", "star", "shield", "heart", "flower", "pill" or "box".
std::function<Path(const Box&)> shapeOf(const std::string& name, double radius = 0);
// Puts what a row names on a face: an icon or a sign, and words beside or below it.
void content(Canvas& canvas, const Recipe& recipe, const Box& face, const Colour& ground);
// A sheet without a frame, also for what is drawn on one.
void plate(Canvas& canvas, const Recipe& recipe);

} // namespace art

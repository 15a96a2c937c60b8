#pragma once

#include "art/paint/Canvas.h"

#include <string>

namespace art {

Path roundBox(const Box& box, double radius);
Path pill(const Box& box);
Path circle(double x, double y, double radius);
Path polygon(std::vector<std::pair<double, double>> points, double rounding = 0);
Path star(double x, double y, double radius, int points, double inner, double rounding = 0, double turn = 0);
Path seal(double x, double y, double radius, int waves); // a badge with a scalloped rim
Path shield(const Box& box);
Path heart(const Box& box);
Path together(std::vector<Path> paths);
Path moved(Path path, double x, double y);

// A sign to put on a button: "close", "check", "plus", "minus", "left", "right", "up", "down", "play",
// "pause", "home", "menu".
Path sign(const std::string& name, const Box& box);

// How a word is set. An arc lifts the middle of the line by that part of its height; a bulge makes the
// letters there taller.
struct Lettering {
    std::string font = "Lilita One";
    double arc = 0, bulge = 0;
    double align = 0.5; // 0 left, 1 right
    double spacing = 0; // in hundredths of the letters' height
};

// Words as an outline, as large as the box allows; "|" starts a new line.
Path words(const std::string& text, const Box& box, const Lettering& lettering = {});
// How wide a line is at a given height of its capitals.
double wordsWidth(const std::string& text, double height, const Lettering& lettering = {});
// Where a path lies.
Box bounds(const Path& path);

} // namespace art

#pragma once

#include <string>

namespace art {

// A colour as the painter mixes it: red, green, blue and opacity from 0 to 1.
struct Colour {
    double r = 0, g = 0, b = 0, a = 1;

    static Colour hex(const std::string& text); // "#fc0", "#ffcc00" or "#ffcc0080"
    std::string code() const;                   // the other way round
    Colour fade(double opacity) const { return {r, g, b, a * opacity}; }
    Colour lit(double amount) const;  // towards warm lamp light
    Colour dark(double amount) const; // towards violet shadow
};

// Mixes by how bright and how colourful a person sees them, so that no mixture turns muddy.
Colour mix(const Colour& from, const Colour& to, double amount);

inline const Colour white{1, 1, 1}, black{0, 0, 0}, clear{1, 1, 1, 0};

} // namespace art

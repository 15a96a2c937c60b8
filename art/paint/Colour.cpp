/*
 * Reads and writes colours as hex text, and mixes, lights and darkens them in Oklab rather than in
 * sRGB. A change of colour goes one way round: toLab undoes the sRGB curve, the change is made to
 * lightness and the two colour axes, and fromLab turns the result back into sRGB channels. Opacity
 * stays outside this round and is handed to fromLab on its own.
 */
#include "art/paint/Colour.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

namespace art {
namespace {

double linear(double c) { return c <= 0.04045 ? c / 12.92 : std::pow((c + 0.055) / 1.055, 2.4); }
// A change made in Lab can land outside what sRGB can show, so the channel is cut to 0 to 1 first.
double coded(double c) {
    c = std::clamp(c, 0.0, 1.0);
    return c <= 0.0031308 ? c * 12.92 : 1.055 * std::pow(c, 1 / 2.4) - 0.055;
}

// Björn Ottosson's Oklab.
struct Lab {
    double l, a, b;
};

Lab toLab(const Colour& c) {
    double r = linear(c.r), g = linear(c.g), b = linear(c.b);
    double l = std::cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b);
    double m = std::cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b);
    double s = std::cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b);
    return {0.2104542553 * l + 0.7936177850 * m - 0.0040720468 * s,
            1.9779984951 * l - 2.4285922050 * m + 0.4505937099 * s,
            0.0259040371 * l + 0.7827717662 * m - 0.8086757660 * s};
}

Colour fromLab(const Lab& lab, double opacity) {
    double l = std::pow(lab.l + 0.3963377774 * lab.a + 0.2158037573 * lab.b, 3);
    double m = std::pow(lab.l - 0.1055613458 * lab.a - 0.0638541728 * lab.b, 3);
    double s = std::pow(lab.l - 0.0894841775 * lab.a - 1.2914855480 * lab.b, 3);
    return {coded(4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s),
            coded(-1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s),
            coded(-0.0041960863 * l - 0.7034186147 * m + 1.7076147010 * s), opacity};
}

// Turns the hue by a part of the shorter way to another: lit red turns orange, and in the shade it turns
// purple.
Lab towards(const Lab& lab, double hue, double part) {
    double chroma = std::hypot(lab.a, lab.b), now = std::atan2(lab.b, lab.a);
    // std::remainder brings the difference into -pi to pi, which makes the way the shorter one:
    // from 3 to -3 it is 0.28 and not -6.
    now += std::remainder(hue - now, 2 * std::numbers::pi) * part;
    return {lab.l, chroma * std::cos(now), chroma * std::sin(now)};
}

} // namespace

Colour Colour::hex(const std::string& text) {
    std::string digits = text.substr(text.starts_with('#'));
    if (digits.size() == 3) digits = {digits[0], digits[0], digits[1], digits[1], digits[2], digits[2]};
    if (digits.size() == 6) digits += "ff";
    // Checked here because std::stoi would take a sign or stop quietly at a letter it can't read.
    if (digits.size() != 8 || digits.find_first_not_of("0123456789abcdefABCDEF") != std::string::npos)
        throw std::runtime_error("\"" + text + "\" is no colour");
    auto part = [&](int i) { return std::stoi(digits.substr(i * 2, 2), nullptr, 16) / 255.0; };
    return {part(0), part(1), part(2), part(3)};
}

std::string Colour::code() const {
    std::string text = "#";
    for (const double part : {r, g, b, a}) {
        const long value = std::lround(std::clamp(part, 0.0, 1.0) * 255);
        text += {"0123456789abcdef"[value / 16], "0123456789abcdef"[value % 16]};
    }
    // The text is nine characters long here, so its end is the opacity: "#ffc02eff" loses the
    // needless "ff".
    return text.ends_with("ff") ? text.substr(0, 7) : text;
}

Colour mix(const Colour& from, const Colour& to, double amount) {
    Lab a = toLab(from), b = toLab(to);
    auto between = [amount](double x, double y) { return x + (y - x) * amount; };
    return fromLab({between(a.l, b.l), between(a.a, b.a), between(a.b, b.b)}, between(from.a, to.a));
}

Colour Colour::lit(double amount) const {
    Lab lab = towards(toLab(*this), 1.75, amount * 0.35);
    // At 0.5 a lightness of 0.5 becomes 0.7425, and 64% of the chroma is left.
    double chroma = 1 - 0.72 * amount;
    return fromLab({lab.l + (0.985 - lab.l) * amount, lab.a * chroma, lab.b * chroma}, a);
}

Colour Colour::dark(double amount) const {
    Lab lab = towards(toLab(*this), -1.05, amount * 0.42);
    // At 0.5, 59% of the lightness and 77.5% of the chroma are left.
    double chroma = 1 - 0.45 * amount;
    return fromLab({lab.l * (1 - 0.82 * amount), lab.a * chroma, lab.b * chroma}, a);
}

} // namespace art

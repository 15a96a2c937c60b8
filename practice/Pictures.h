#pragma once

#include <string>

namespace practice {

// Stands in for pictures that nobody has painted yet, as PNG: a face for a player, a banner for an ad or a
// sale.
std::string paintFace(const std::string& seed);
std::string paintBanner(const std::string& title, int width, int height);

} // namespace practice

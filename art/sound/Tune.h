#pragma once

#include "art/sound/Wave.h"

#include <string>

namespace art {

// Music that goes round without a seam. The style chooses drums, bass and instruments; the seed invents the
// melody; "faster" is the same tune, quicker, higher and busier.
Wave tune(const std::string& style, double tempo, const std::string& key, int seed, bool faster);

// What leads from the one to the other: drums that gather and a rising figure.
Wave transition(const std::string& style, double tempo, const std::string& key);

} // namespace art

#pragma once

#include <string>
#include <vector>

namespace platform {

/// Mistakes of our own that the program lives through: an exception that escaped a handler, a picture that
/// its atlas lacks. A player plays on; a script or a gallery scene fails by them.
void noteMistake(std::string what);

/// The first few that were noted, each once. Who has dealt with one takes it out.
std::vector<std::string>& mistakes();

} // namespace platform

#pragma once

#include <string>

namespace platform {

/// Bytes that nobody can guess, from the system: for keys, tokens and nonces.
std::string secureBytes(std::size_t count);

/// An id that no other has and nobody can guess: "9b2f0a7c-51de-4c3a-8f60-2d1e7a90b344".
std::string uniqueId();

} // namespace platform

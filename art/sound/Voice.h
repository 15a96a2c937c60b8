#pragma once

#include "art/sound/Wave.h"

#include <string>

namespace art {

// A line of the host. Pitch 1 is the speaker's own; "slt" is a woman, "rms" and "awb" are men.
Wave say(const std::string& text, const std::string& speaker = "slt", double pitch = 1, double slow = 1);

// A hall full of people: "cheer", "clap", "excited", "murmur" or "sad".
Wave crowd(const std::string& mood, double seconds);

} // namespace art

#pragma once

#include "art/sound/Wave.h"

#include <random>
#include <string>

namespace art {

struct Note {
    double at = 0, hold = 0.4; // seconds
    double pitch = 60;         // as keys of a piano are counted: 60 is the middle C
    double gain = 1, pan = 0;
    double slide = 0; // by how many keys it rises while it is held
};

// Plays a note of an instrument; a drum takes its pitch as higher or lower than usual.
// An unknown instrument throws std::runtime_error.
void play(Wave& wave, const std::string& instrument, const Note& note);

// "C4", "F#5" or "Bb3".
double pitchOf(const std::string& name);

// Air that rushes past, from one pitch to another.
void whoosh(Wave& wave, double at, double hold, double from, double to, double gain, double narrow = 1.2);

} // namespace art

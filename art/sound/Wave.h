#pragma once

#include <filesystem>
#include <vector>

namespace art {

constexpr int rate = 44100;

// A sound while it is made: two channels that grow as they are written to.
class Wave {
public:
    std::vector<float> left, right;

    size_t size() const { return left.size(); }
    double seconds() const { return double(size()) / rate; }
    void reach(size_t samples); // as long as this at least
    void add(size_t at, float value, double pan = 0) {
        reach(at + 1);
        left[at] += value * float(pan > 0 ? 1 - pan : 1), right[at] += value * float(pan < 0 ? 1 + pan : 1);
    }
    void add(const Wave& other, double at, double gain = 1, double pan = 0, double speed = 1);

    void wrap(size_t samples); // what rings on after the end goes on at the start, for loops
    void hall(double amount, double size = 0.7);
    void trim(double quiet = 0.002);  // takes silence off both ends
    void fade(double in, double out); // seconds
    // Makes its loudest moments equally loud in all sounds: decibels below full scale, as an average over
    // some seconds.
    void level(double decibels, double over = 0.2);

    static Wave read(const std::filesystem::path& file);
    void write(const std::filesystem::path& file) const; // Ogg Vorbis, whatever the name
};

} // namespace art

/*
 * Mixes and shapes stereo sound in memory, and reads and writes it through libsndfile. The methods
 * change the wave in place, and their loops index both channels by the length of the left, so the
 * two must stay equally long. Mixing grows the wave as needed, while hall, fade and level keep its
 * length, so room for an echo has to be made beforehand. Reading uses the same mixing step to
 * bring a file to the common rate.
 */
#include "art/sound/Wave.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <memory>
#include <sndfile.h>
#include <stdexcept>

namespace art {

void Wave::reach(size_t samples) {
    if (samples > left.size()) left.resize(samples), right.resize(samples);
}

void Wave::add(const Wave& other, double at, double gain, double pan, double speed) {
    // Speed changes length and pitch together: 44100 samples at speed 2 fill 22050 and sound an
    // octave higher.
    size_t start = at * rate, length = other.size() / speed;
    reach(start + length);
    for (size_t i = 0; i < length; i++) {
        double place = i * speed;
        // Reads between two samples: at speed 1.5, i = 3 falls on 4.5, half of sample 4 and half
        // of 5. The min keeps the last step from reading past the end.
        size_t before = place, after = std::min(before + 1, other.size() - 1);
        float between = place - before;
        // Pan only turns down the far side: at 0.5 the right stays whole and the left is halved.
        left[start + i] += (other.left[before] * (1 - between) + other.left[after] * between) * gain
                           * (pan > 0 ? 1 - pan : 1);
        right[start + i] += (other.right[before] * (1 - between) + other.right[after] * between) * gain
                            * (pan < 0 ? 1 + pan : 1);
    }
}

void Wave::wrap(size_t samples) {
    // With 100 of 250 samples kept, 100 to 199 and then 200 to 249 are added from 0 on. A wave
    // shorter than samples is filled up with silence instead.
    for (size_t i = samples; i < size(); i++) left[i % samples] += left[i], right[i % samples] += right[i];
    left.resize(samples), right.resize(samples);
}

void Wave::hall(double amount, double size) {
    // Schroeder's: four echoes side by side, then two that smear them.
    for (auto* channel : {&left, &right}) {
        // Slightly longer delays on the right make the two sides differ, so even a mono sound gets
        // width.
        int spread = channel == &right ? 23 : 0;
        std::vector<float> wet(channel->size());
        for (int delay : {1557, 1617, 1491, 1422}) {
            std::vector<float> line(delay + spread);
            float damped = 0;
            for (size_t i = 0, at = 0; i < wet.size(); i++, at = (at + 1) % line.size()) {
                // line is a ring that gives back what went in one round earlier. Averaging it
                // before it is fed back makes the high tones die first.
                damped = line[at] * 0.7f + damped * 0.3f;
                wet[i] += line[at] * 0.25f;
                // The feedback must stay below 1 or the echo grows without end; size 0.8 gives
                // 0.88.
                line[at] = (*channel)[i] + damped * float(0.6 + 0.35 * size);
            }
        }
        for (int delay : {225, 556}) {
            std::vector<float> line(delay + spread);
            for (size_t i = 0, at = 0; i < wet.size(); i++, at = (at + 1) % line.size()) {
                float delayed = line[at];
                // Must come before the next line, which overwrites the wet[i] it needs.
                line[at] = wet[i] + delayed * 0.5f;
                wet[i] = delayed - wet[i];
            }
        }
        for (size_t i = 0; i < wet.size(); i++) (*channel)[i] += wet[i] * amount;
    }
}

void Wave::trim(double quiet) {
    float peak = 0;
    for (size_t i = 0; i < size(); i++) peak = std::max({peak, std::abs(left[i]), std::abs(right[i])});
    // The limit is relative to the peak. In a wave of pure silence nothing exceeds it, and the
    // result is empty.
    auto heard = [&](size_t i) { return std::max(std::abs(left[i]), std::abs(right[i])) > peak * quiet; };
    size_t start = 0, end = size();
    while (start < end && !heard(start)) start++;
    while (end > start && !heard(end - 1)) end--;
    for (auto* channel : {&left, &right}) *channel = {channel->begin() + start, channel->begin() + end};
}

void Wave::fade(double in, double out) {
    // A fade longer than the wave is cut to its length, and one of zero runs no step, so nothing
    // divides by zero.
    size_t rise = std::min<size_t>(in * rate, size()), fall = std::min<size_t>(out * rate, size());
    for (size_t i = 0; i < rise; i++) left[i] *= float(i) / rise, right[i] *= float(i) / rise;
    for (size_t i = 0; i < fall; i++)
        left[size() - 1 - i] *= float(i) / fall, right[size() - 1 - i] *= float(i) / fall;
}

void Wave::level(double decibels, double over) {
    size_t window = over * rate;
    double sum = 0, loudest = 1e-12;
    for (size_t i = 0; i < size(); i++) {
        sum += left[i] * left[i] + right[i] * right[i];
        // Keeps sum to the last window of samples. A sound shorter than that is still divided by
        // the whole window and so counts as quieter. over must cover at least one sample.
        if (i >= window) sum -= left[i - window] * left[i - window] + right[i - window] * right[i - window];
        loudest = std::max(loudest, sum / 2 / window);
    }
    // -20 decibels ask for 0.1; a loudest window with a mean square of 0.04 stands at 0.2, so the
    // gain is 0.5. The tiny start value of loudest keeps silence from dividing by zero.
    float gain = std::pow(10, decibels / 20) / std::sqrt(loudest);
    // Peaks bend instead of breaking, and leave room for what sounds with them.
    auto soft = [](float x) {
        // Up to 0.4 nothing changes; beyond, the curve goes on with the same slope and nears 0.6,
        // so 1 becomes about 0.599.
        return std::abs(x) < 0.4f ? x
                                  : std::copysign(0.4f + 0.2f * std::tanh((std::abs(x) - 0.4f) / 0.2f), x);
    };
    for (size_t i = 0; i < size(); i++) left[i] = soft(left[i] * gain), right[i] = soft(right[i] * gain);
}

Wave Wave::read(const std::filesystem::path& path) {
    SF_INFO info{};
    std::unique_ptr<SNDFILE, decltype(&sf_close)> file(sf_open(path.c_str(), SFM_READ, &info), sf_close);
    if (!file || info.channels != 1) throw std::runtime_error(path.string() + " can't be read");
    Wave read, wave;
    read.left.resize(info.frames);
    sf_readf_float(file.get(), read.left.data(), info.frames);
    read.right = read.left;
    // A file of 16000 samples a second is played at speed 0.363, which stretches each second to
    // 44100 samples.
    wave.add(read, 0, 1, 0, double(info.samplerate) / rate);
    return wave;
}

void Wave::write(const std::filesystem::path& path) const {
    std::filesystem::create_directories(path.parent_path());
    SF_INFO info{};
    info.samplerate = rate;
    info.channels = left == right ? 1 : 2;
    info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    std::unique_ptr<SNDFILE, decltype(&sf_close)> file(sf_open(path.c_str(), SFM_WRITE, &info), sf_close);
    if (!file) throw std::runtime_error(path.string() + " can't be written");
    double quality = 0.3;
    // The encoder takes its quality only before the first samples are written.
    sf_command(file.get(), SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    std::vector<float> both(size() * info.channels);
    for (size_t i = 0; i < size(); i++) {
        both[i * info.channels] = left[i];
        if (info.channels == 2) both[i * 2 + 1] = right[i];
    }
    // The encoder keeps its work on the stack, so it gets small pieces.
    for (size_t at = 0; at < size(); at += 4096)
        sf_writef_float(file.get(), &both[at * info.channels], std::min<size_t>(4096, size() - at));
}

} // namespace art

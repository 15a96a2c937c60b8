/*
 * Makes the notes, drums and rushing air that sounds and tunes are built from, by computing
 * samples and adding them to a Wave. play() looks a name up among the drums and then among the
 * instruments: an instrument is a list of partials that tone() sums as sines, while a drum is a
 * small function that combines thump(), hiss() and tone(). The noise is seeded from the note's own
 * numbers, so the same call makes the same sound again.
 */
#include "art/sound/Instruments.h"

#include <cmath>
#include <functional>
#include <map>
#include <numbers>
#include <stdexcept>

namespace art {
namespace {

constexpr double pi = std::numbers::pi;

struct Partial {
    double ratio, gain, ring; // how many times the pitch, how loud, how many seconds until it has nearly gone
};

struct Instrument {
    std::vector<Partial> partials;
    double attack = 0.002;
    bool held = false;  // sounds on as long as the note is held
    double vibrato = 0; // in keys
    double breath = 0;  // noise in the tone
};

// A row of overtones, each softer than the one below; those of strings that are struck also fade sooner.
std::vector<Partial> overtones(int count, double softer, double ring, bool oddOnly = false) {
    // The count is the highest overtone, not how many there are: 9 with oddOnly gives 1, 3, 5, 7
    // and 9. With softer 1.1 and ring 0.22 the third has a gain of about 0.3 and rings for about
    // 0.1 seconds.
    std::vector<Partial> result;
    for (int i = 1; i <= count; i++)
        if (i % 2 || !oddOnly)
            result.push_back({double(i), 1 / std::pow(i, softer), ring / std::pow(i, 0.7)});
    return result;
}

// After the partials come attack, held, vibrato and breath. Held instruments give 0 as the ring,
// since tone() then shapes the end of a note by its hold alone.
const std::map<std::string, Instrument> instruments{
    {"bell",
     {{{0.5, 0.25, 2.4},
       {1, 1, 2},
       {1.19, 0.3, 1.6},
       {1.56, 0.2, 1.3},
       {2, 0.7, 1.2},
       {2.66, 0.3, 0.8},
       {3.01, 0.3, 0.6},
       {4.1, 0.2, 0.4}}}},
    {"glock", {{{1, 1, 1.1}, {2.756, 0.45, 0.5}, {5.404, 0.25, 0.2}}}},
    {"marimba", {{{1, 1, 0.5}, {3.93, 0.3, 0.14}, {9.2, 0.12, 0.05}}}},
    {"steel",
     {{{1, 1, 0.7}, {2, 0.7, 0.5}, {3, 0.35, 0.35}, {4.02, 0.3, 0.25}, {5.1, 0.12, 0.12}},
      0.006,
      false,
      0.05}},
    {"piano", {overtones(9, 1.25, 1.6)}},
    {"pluck", {overtones(12, 0.95, 0.7)}},
    {"harp", {overtones(6, 1.6, 1.5)}},
    {"bass", {overtones(6, 1.35, 0.7), 0.004}},
    {"blip", {overtones(9, 1.1, 0.22, true)}},
    {"organ",
     {{{0.5, 0.5, 0}, {1, 1, 0}, {1.5, 0.25, 0}, {2, 0.6, 0}, {3, 0.3, 0}, {4, 0.25, 0}, {6, 0.1, 0}},
      0.008,
      true,
      0.08}},
    {"brass", {overtones(11, 0.85, 0), 0.03, true, 0.1}},
    {"strings", {overtones(8, 1.15, 0), 0.12, true, 0.12}},
    {"flute", {{{1, 1, 0}, {2, 0.22, 0}, {3, 0.08, 0}}, 0.04, true, 0.15, 0.04}},
    {"ghost", {{{1, 1, 0}, {2, 0.08, 0}, {3, 0.1, 0}}, 0.08, true, 0.5}},
};

void tone(Wave& wave, const Instrument& instrument, const Note& note) {
    // Key 69 is 440 Hz and twelve keys double it, so key 60 is about 261.6 Hz.
    double hertz = 440 * std::pow(2, (note.pitch - 69) / 12), total = 0;
    for (auto& partial : instrument.partials) total += partial.gain * partial.gain;
    total = 1.8 * std::sqrt(total); // all instruments are equally loud
    // A held note gets 0.15 seconds to die away. Others last as long as their longest partial, but
    // no more than the hold allows: a bell held for 0.4 seconds could ring for 3.84 and is ended
    // at 0.4 * 3 + 0.3 = 1.5.
    double longest = instrument.held ? note.hold + 0.15 : 0;
    if (!instrument.held)
        for (auto& partial : instrument.partials)
            longest = std::max(longest, std::min(partial.ring * 1.6, note.hold * 3 + 0.3));
    size_t start = note.at * rate, length = longest * rate;
    wave.reach(start + length);
    std::minstd_rand noise(note.pitch * 7 + 1);
    std::vector<float> made(length);
    // The pitch moves slowly, so it is set anew only now and then.
    constexpr size_t step = 64;
    for (auto& [ratio, gain, ring] : instrument.partials) {
        // Close to half the sample rate a sine would fold back as a wrong, lower tone, so such
        // partials are left out.
        if (hertz * ratio > rate * 0.42) continue;
        double phase = 0;
        for (size_t i = 0; i < length; i += step) {
            // The bend is in keys. The slide is complete when the hold is over, and the vibrato
            // grows to its full width over the first third of a second.
            double t = double(i) / rate, bend = note.slide * std::min(1.0, t / note.hold);
            if (instrument.vibrato)
                bend += instrument.vibrato * std::min(1.0, t * 3) * std::sin(2 * pi * 5.6 * t);
            double turn = 2 * pi * hertz * ratio * std::pow(2, bend / 12) / rate, c = std::cos(turn),
                   s = std::sin(turn);
            auto loud = [&, gain = gain, ring = ring](double t) {
                // High overtones of a horn come in a little later.
                double rise =
                    std::min(1.0, t / (instrument.attack * (instrument.held ? 0.6 + 0.25 * ratio : 1)));
                // exp(-4.6) is about 0.01, so a partial is down to a hundredth after its ring. The
                // last 0.03 seconds go down to zero, because a note that is cut short would
                // otherwise end in a click.
                double fall = instrument.held
                                  ? std::clamp((note.hold + 0.15 - t) / 0.15, 0.0, 1.0)
                                  : std::exp(-4.6 * t / ring) * std::clamp((longest - t) / 0.03, 0.0, 1.0);
                return gain / total * rise * fall;
            };
            // Within a block the sine comes from turning the point (x, y) by a fixed angle, which
            // saves a sine for each sample, and the loudness moves in a straight line to that of
            // the next block.
            double x = std::cos(phase), y = std::sin(phase), now = loud(t),
                   change = (loud(t + double(step) / rate) - now) / step;
            for (size_t k = i; k < std::min(i + step, length); k++, now += change) {
                made[k] += y * now;
                double next = x * c - y * s;
                y = x * s + y * c, x = next;
            }
            // The phase is carried over so that blocks join without a jump. Starting from it anew
            // also keeps the rounding errors of the turning from building up.
            phase = std::fmod(phase + turn * step, 2 * pi);
        }
    }
    for (size_t i = 0; i < length; i++) {
        // The noise scales the tone instead of being added to it: a breath of 0.04 varies it
        // between 0.88 and 1.12, and silence stays silent.
        if (instrument.breath) made[i] *= 1 + instrument.breath * (noise() / double(noise.max()) - 0.5) * 6;
        wave.add(start + i, made[i] * note.gain, note.pan);
    }
}

// Noise through a filter that lets a band pass; the band may move.
void hiss(Wave& wave, double at, double length, double gain, double pan,
          const std::function<double(double)>& hertz, double narrow,
          const std::function<double(double)>& loud) {
    std::minstd_rand noise(at * 1000 + length * 77 + 3);
    double low = 0, band = 0;
    size_t start = at * rate, count = length * rate;
    wave.reach(start + count);
    for (size_t i = 0; i < count; i++) {
        // The limit on the frequency keeps f below 1; at higher values this kind of filter starts
        // to swing out of control.
        double t = double(i) / rate, f = 2 * std::sin(pi * std::min(hertz(t), rate / 6.5) / rate);
        // The larger narrow is, the less the band is damped and the narrower it gets.
        double in = noise() / double(noise.max()) * 2 - 1, high = in - low - band / narrow;
        band += f * high, low += f * band;
        wave.add(start + i, band * loud(t) * gain, pan);
    }
}

void thump(Wave& wave, const Note& note, double from, double to, double length, double gain) {
    double phase = 0;
    size_t start = note.at * rate, count = length * rate;
    wave.reach(start + count);
    for (size_t i = 0; i < count; i++) {
        double t = double(i) / rate;
        // Summed up sample by sample because the frequency changes all the time. It falls from one
        // value to the other, with a tenth of the way left after 0.06 seconds. Key 60 leaves both
        // as given, and 72 doubles them.
        phase += 2 * pi * (to + (from - to) * std::exp(-t * 38)) * std::pow(2, (note.pitch - 60) / 12) / rate;
        wave.add(start + i,
                 std::sin(phase) * std::exp(-4.2 * t / length) * std::min(1.0, t * 900)
                     * std::min(1.0, (length - t) * 200) * note.gain * gain,
                 note.pan);
    }
}

void noiseHit(Wave& wave, const Note& note, double hertz, double narrow, double length, double gain) {
    hiss(
        wave, note.at, length, gain * note.gain, note.pan,
        [=](double) { return hertz * std::pow(2, (note.pitch - 60) / 12); }, narrow,
        [=](double t) { return std::exp(-5 * t / length) * std::min(1.0, t * 1500); });
}

const std::map<std::string, void (*)(Wave&, const Note&)> drums{
    {"kick",
     [](Wave& w, const Note& n) {
         thump(w, n, 160, 48, 0.32, 0.9);
         noiseHit(w, n, 2500, 1, 0.02, 0.25);
     }},
    {"tom", [](Wave& w, const Note& n) { thump(w, n, 220, 110, 0.35, 0.7); }},
    {"snare",
     [](Wave& w, const Note& n) {
         thump(w, n, 260, 185, 0.12, 0.35);
         noiseHit(w, n, 3800, 0.9, 0.19, 0.8);
     }},
    {"clap",
     [](Wave& w, const Note& n) {
         // Three bursts within 23 milliseconds sound like several hands; the last is longer and
         // makes the tail.
         for (double late : {0.0, 0.011, 0.023})
             noiseHit(w, {n.at + late, n.hold, n.pitch, n.gain, n.pan}, 1500, 2, late > 0.02 ? 0.16 : 0.02,
                      1.3);
     }},
    {"hat", [](Wave& w, const Note& n) { noiseHit(w, n, 6500, 1.4, 0.05, 0.55); }},
    {"open", [](Wave& w, const Note& n) { noiseHit(w, n, 6200, 1.4, 0.28, 0.35); }},
    {"shaker",
     [](Wave& w, const Note& n) {
         hiss(
             w, n.at, 0.09, 0.35 * n.gain, n.pan, [](double) { return 6000; }, 2,
             [](double t) { return std::sin(pi * t / 0.09); });
     }},
    {"crash",
     [](Wave& w, const Note& n) {
         noiseHit(w, n, 5600, 0.8, 1.8, 0.5);
         noiseHit(w, n, 3300, 3, 1.2, 0.25);
     }},
    {"tick",
     [](Wave& w, const Note& n) {
         tone(w, {{{1, 1, 0.05}, {2.7, 0.5, 0.03}}, 0.0005}, {n.at, 0.1, n.pitch + 24, n.gain, n.pan});
     }},
    {"pop",
     [](Wave& w, const Note& n) {
         tone(w, {{{1, 1, 0.12}, {2, 0.2, 0.06}}, 0.001}, {n.at, 0.05, n.pitch, n.gain, n.pan, 14});
     }},
    {"sleigh",
     [](Wave& w, const Note& n) {
         // The note's own pitch isn't used here: four quiet tones at fixed keys from 100 up make
         // the jingle.
         for (double ratio : {0.0, 3.1, 5.2, 8.3})
             tone(w, {{{1, 1, 0.14}, {1.41, 0.6, 0.1}}, 0.004},
                  {n.at, 0.1, 100 + ratio, n.gain * 0.25, n.pan});
     }},
};

} // namespace

void play(Wave& wave, const std::string& name, const Note& note) {
    if (auto drum = drums.find(name); drum != drums.end())
        drum->second(wave, note);
    else if (auto instrument = instruments.find(name); instrument != instruments.end())
        tone(wave, instrument->second, note);
    else
        throw std::runtime_error("there is no instrument \"" + name + "\"");
}

double pitchOf(const std::string& name) {
    // A letter's place in the string is its distance from C in keys, with blanks for the black
    // ones: E is at 4 and F at 5. A blank would be found too, hence the test for it below.
    size_t letter = std::string("C D EF G A B").find(name.empty() ? '?' : name[0]);
    if (name.size() < 2 || letter == std::string::npos || name[0] == ' ')
        throw std::runtime_error("\"" + name + "\" is no note");
    int sharp = name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
    // "C4" gives 12 * 5 + 0 = 60, "F#5" gives 72 + 5 + 1 = 78 and "Bb3" gives 48 + 11 - 1 = 58.
    // Without a number after the letter, std::stoi throws.
    return 12 * (std::stoi(name.substr(1 + std::abs(sharp))) + 1) + double(letter) + sharp;
}

void whoosh(Wave& wave, double at, double hold, double from, double to, double gain, double narrow) {
    // The pitch moves by equal ratios in equal times: from 400 to 3000 Hz it passes about 1095
    // halfway. So from mustn't be 0. The loudness starts and ends at zero and peaks in the middle.
    hiss(
        wave, at, hold, gain, 0, [=](double t) { return from * std::pow(to / from, t / hold); }, narrow,
        [=](double t) { return std::pow(std::sin(pi * t / hold), 2); });
}

} // namespace art

/*
 * Composes music from a style, a key and a tempo by placing notes on a grid of sixteenths with
 * play(). tune() lets invent() make the melodies, then goes through sixteen bars step by step,
 * laying drums, bass, chords and lead over each other, and closes the result into a loop.
 * transition() plays one bar that rises into a chord. The random numbers come from the seed and
 * are drawn in a fixed order, so an added or dropped draw changes the tunes that existing seeds
 * give.
 */
#include "art/sound/Tune.h"

#include "art/sound/Instruments.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <random>
#include <stdexcept>

namespace art {
namespace {

// A bar has sixteen steps. In a drum's row "x" is a hit and "o" a soft one; in the bass's row a digit is a
// step of the chord's scale; in the rhythm of chords and melody "x" begins a note.
struct Style {
    // Picks the natural minor scale in scale(); the chords and melodies are steps of that scale,
    // so they follow along.
    bool minor;
    double swing; // how late every second step comes, as a part of it
    std::vector<std::pair<const char*, const char*>> drums;
    const char* bass;
    const char *chords, *chordRhythm;
    const char *lead, *second; // the second joins where the tune opens up
    // Needs at least four: the one at index 3 is used for the last bar of a part, and the others,
    // or the same one, are drawn by chance.
    std::vector<const char*> rhythms;
    // Four chords each, given as the step of the scale they stand on.
    std::vector<int> verse, bridge; // the chords, a bar each
};

const std::map<std::string, Style> styles{
    {"swing",
     {false,
      0.33,
      {{"kick", "x.......x......."}, {"snare", "....o.......x..o"}, {"hat", "x...x.ox...x.oox"}},
      "1...3...5...6...",
      "piano",
      "..x...x...x..x..",
      "brass",
      "glock",
      {"x.x.x...x...x...", "x...x.x.x.......", "..x.x.x.x...x...", "x.....x.x......."},
      {1, 6, 2, 5},
      {4, 1, 2, 5}}},
    {"disco",
     {false,
      0,
      {{"kick", "x...x...x...x..."},
       {"clap", "....x.......x..."},
       {"open", "..x...x...x...x."},
       {"hat", "x.o.x.o.x.o.x.o."}},
      "1.8.1.8.1.8.5.8.",
      "strings",
      "x.....x.........",
      "blip",
      "brass",
      {"x..x..x.x..x..x.", "x..x..x.........", "x.x.x..x..x.x...", "x..x..x.x......."},
      {1, 5, 6, 4},
      {2, 5, 3, 6}}},
    {"island",
     {false,
      0,
      {{"kick", "x.....x.x......."},
       {"tick", "...x..x...x.x..."},
       {"shaker", "x.xxx.xxx.xxx.xx"},
       {"clap", "....x.......x..."}},
      "1..5..8.1..5..3.",
      "marimba",
      "..x..x..x.x...x.",
      "steel",
      "flute",
      {"x..x..x.x.x.....", "..x.x..x..x.x...", "x.x..x..x.......", "x..x..x...x.x..."},
      {1, 4, 5, 1},
      {4, 1, 5, 5}}},
    {"race",
     {false,
      0,
      {{"kick", "x..x..x.x..x..x."}, {"snare", "....x.......x..x"}, {"hat", "x.x.x.x.x.x.x.x."}},
      "1.1.1.1.1.1.5.7.",
      "organ",
      "..x...x...x...x.",
      "brass",
      "pluck",
      {"x.x.x.x.x...x...", "x..x..x.x.......", "x...x.x.x.x.x...", "x..x..x.x...x..."},
      {1, 4, 6, 5},
      {4, 1, 2, 5}}},
    {"fairy",
     {false,
      0,
      {{"sleigh", "x...x...x...x..."}, {"kick", "x.......x......."}, {"shaker", "..o...o...o...o."}},
      "1.......5.......",
      "harp",
      "x.x.x.x.x.x.x.x.",
      "glock",
      "flute",
      {"x...x...x.x.x...", "x.....x.x.......", "x...x.x.x...x...", "x...x...x......."},
      {1, 6, 4, 5},
      {4, 5, 3, 6}}},
    {"spooky",
     {true,
      0.2,
      {{"kick", "x.....x.x......."}, {"tick", "....x..x....x..."}, {"hat", "..o...o...o...o."}},
      "1..1..5.1..3..2.",
      "pluck",
      "..x...x...x...x.",
      "ghost",
      "organ",
      {
          "x.....x.x...x...",
          "x...x...x.......",
          "..x.x.x.x...x...",
          "x.....x.........",
      },
      {1, 1, 6, 5},
      {4, 1, 2, 5}}},
    {"folk",
     {false,
      0.12,
      {{"kick", "x.......x......."}, {"snare", "....x..o....x..o"}, {"shaker", "x.o.x.o.x.o.x.o."}},
      "1.......5.......",
      "pluck",
      "x.x.xxx.x.x.xxx.",
      "flute",
      "pluck",
      {"x.x.x...x.x.x...", "x...x.x.x.......", "x.xxx.x.x...x...", "x...x.x.x...x..."},
      {1, 4, 1, 5},
      {6, 4, 1, 5}}},
    {"quiz",
     {false,
      0,
      {{"kick", "x...x...x...x..."},
       {"tick", "x.x.x.x.x.x.x.x."},
       {"snare", "....x.......x..."},
       {"hat", "..x...x...x..xx."}},
      "1..1..1.5..5..4.",
      "marimba",
      "x..x..x..x..x.x.",
      "pluck",
      "glock",
      {"x.x..x..x.x.....", "..x..x..x..x....", "x.x.x..x..x.x...", "x..x..x........."},
      {1, 3, 4, 5},
      {6, 3, 4, 5}}},
};

// The result refers into the constant table, so it may be kept as long as the program runs.
const Style& styleOf(const std::string& name) {
    auto found = styles.find(name);
    if (found == styles.end()) throw std::runtime_error("there is no tune in the style \"" + name + "\"");
    return found->second;
}

// The keys between a scale's first note and one of its steps, counted from 1 and beyond the octave.
int scale(bool minor, int step) {
    static constexpr int major[] = {0, 2, 4, 5, 7, 9, 11}, natural[] = {0, 2, 3, 5, 7, 8, 10};
    // Adding 70, a multiple of 7, keeps the division away from negative numbers, where it would
    // round the wrong way. Step 8 gives octave 1 and place 0, so 12 keys; step 0 gives octave -1
    // and place 6, so -12 + 11 = -1 in major.
    int octave = (step - 1 + 70) / 7 - 10, place = (step - 1 + 70) % 7;
    return 12 * octave + (minor ? natural : major)[place];
}

// The outer list has an entry for each bar. A tone lasts until the next one starts or the bar
// ends, so tones don't overlap or cross into the next bar.
struct Melody {
    struct Tone {
        int step, length, pitch; // sixteenths, and a step of the scale
    };
    std::vector<std::vector<Tone>> bars;
};

// Four bars that answer each other: the beats fall on notes of the chord, the rest leads from one to the
// next.
Melody invent(const Style& style, const std::vector<int>& chords, std::mt19937& chance, int height,
              bool closing) {
    Melody melody;
    size_t first = chance() % style.rhythms.size(), other = chance() % style.rhythms.size();
    int pitch = height;
    for (size_t bar = 0; bar < chords.size(); bar++) {
        // Bars take turns between the two drawn rhythms, except that the last has the one at index
        // 3. A part of a single bar gets that one at once.
        std::string rhythm = style.rhythms[bar + 1 == chords.size() ? 3 : bar % 2 ? other : first];
        std::vector<Melody::Tone> tones;
        for (size_t step = 0; step < 16; step++) {
            if (rhythm[step] != 'x') continue;
            // Without a further "x" find() gives npos, which the minimum turns into the end of the
            // bar.
            size_t next = std::min(rhythm.find('x', step + 1), size_t(16));
            if (step % 4 == 0) {
                // The nearest note of the chord, by chance from above or from below.
                int wanted = pitch + int(chance() % 5) - 2, best = wanted;
                for (int distance = 0; distance < 4; distance++)
                    for (int sign : {1, -1}) {
                        // Counts steps above the chord's root within an octave; the second
                        // remainder makes negative ones positive. 0, 2 and 4 are root, third and
                        // fifth. For the chord on 5, a wanted 8 has degree 3, so the step above,
                        // 9, is taken.
                        int degree = ((wanted + sign * distance - chords[bar]) % 7 + 7) % 7;
                        if (degree == 0 || degree == 2 || degree == 4) {
                            // The break leaves just the inner loop; setting the distance to 4 ends
                            // the outer one.
                            best = wanted + sign * distance, distance = 4;
                            break;
                        }
                    }
                pitch = best;
            } else
                pitch += int(chance() % 3) - 1;
            // The range goes before the chord: around a height of 5 the melody stays within steps
            // 1 to 10, even if that moves it off a note of the chord.
            pitch = std::clamp(pitch, height - 4, height + 5);
            tones.push_back({int(step), int(next - step), pitch});
        }
        // Ends on the root of the key, in the octave nearer to the melody's height, so that the
        // part sounds finished.
        if (closing && bar + 1 == chords.size() && !tones.empty()) tones.back().pitch = height <= 4 ? 1 : 8;
        melody.bars.push_back(tones);
    }
    return melody;
}

} // namespace

Wave tune(const std::string& name, double tempo, const std::string& key, int seed, bool faster) {
    const Style& style = styleOf(name);
    std::mt19937 chance(seed);
    Melody question = invent(style, style.verse, chance, 5, false), answer = question,
           bridge = invent(style, style.bridge, chance, 8, false);
    std::mt19937 again(seed + 1);
    // The answer is the question with a new last bar, invented over the chord on 1 and brought
    // home to the root. Its own generator leaves the draws of the first one as they are.
    answer.bars.back() = invent(style, {1}, again, 5, true).bars[0];
    const std::pair<const Melody*, const std::vector<int>*> parts[] = {{&question, &style.verse},
                                                                       {&answer, &style.verse},
                                                                       {&bridge, &style.bridge},
                                                                       {&answer, &style.verse}};

    if (faster) tempo *= 1.22;
    // Four steps make a beat, so a step lasts 60 / 4 / tempo seconds: 0.125 at a tempo of 120,
    // where the sixteen bars take 32 seconds. The faster version is also two keys higher.
    double root = pitchOf(key + "4") + (faster ? 2 : 0), step = 15 / tempo;
    auto when = [&](int bar, double at) {
        // Delays the third step of each beat, the one halfway through it. With a swing of 0.33 and
        // steps of 0.1 seconds it comes 0.033 late.
        double late = std::fmod(at, 4) >= 2 && std::fmod(at, 4) < 3 ? style.swing * step : 0;
        return bar * 16 * step + at * step + late;
    };
    auto sounds = [](char c) { return c == 'x' ? 1.0 : c == 'o' ? 0.45 : 0.0; };
    // Small instruments sing higher.
    double height = std::string("glock flute blip").find(style.lead) == std::string::npos ? 0 : 12;
    size_t length = 256 * step * rate;
    // The drums are kept apart so that the hall can be put on everything else.
    Wave drums, rest;
    // Three more seconds leave room for notes that ring on past the last bar.
    rest.reach(length + 3 * rate), drums.reach(length);
    for (int bar = 0; bar < 16; bar++) {
        auto& [melody, chords] = parts[bar / 4];
        int chord = (*chords)[bar % 4];
        bool open = bar / 4 == 2, last = bar % 4 == 3;
        for (int at = 0; at < 16; at++) {
            // Drums whose names start with "k" or "s" stay in the middle, and the others go to one
            // side. An "o" has a loudness of 0.45 against 1 for an "x".
            for (auto& [drum, row] : style.drums)
                if (double loud = sounds(row[at]))
                    play(drums, drum,
                         {when(bar, at), 0.1, 60, loud * 0.5, drum[0] == 'k' || drum[0] == 's' ? 0 : 0.25});
            if (faster && at % 2) play(drums, "hat", {when(bar, at), 0.1, 62, 0.22, -0.3});
            // A fill on the last beat of every fourth bar leads into the next part: snare and tom
            // take turns, going down over the keys 66, 63, 60 and 57.
            if (last && at >= 12)
                play(drums, at % 2 ? "tom" : "snare", {when(bar, at), 0.1, 66.0 - at % 4 * 3, 0.3});
            // The digit counts from the chord's root, so "3" on the chord 5 is step 7 of the
            // scale, played two octaves below the lead's root.
            if (char c = style.bass[at]; c != '.')
                play(rest, "bass",
                     {when(bar, at), 2.2 * step, root - 24 + scale(style.minor, chord + c - '1'), 0.62});
            if (style.chordRhythm[at] == 'x') {
                bool broken = std::string(style.chords) == "harp" || std::string(style.chords) == "pluck";
                for (int i = 0; i < 3; i++) {
                    // Plucked chords are broken up: steps 0, 2 and 4 play the first, second and
                    // third note, and step 6 starts over. Being alone, each is twice as loud.
                    if (broken && i != at / 2 % 3) continue;
                    // The chord's notes stay close to those of the one before.
                    double pitch = scale(style.minor, chord + 2 * i);
                    play(rest, style.chords,
                         {when(bar, at), 1.6 * step, root + pitch - (pitch > 8 ? 12 : 0), broken ? 0.3 : 0.15,
                          -0.35 + 0.3 * i});
                }
            }
        }
        if (bar % 8 == 0) play(drums, "crash", {when(bar, 0), 0.1, 60, 0.22, -0.2});
        for (auto& tone : melody->bars[bar % 4]) {
            double pitch = root + height + scale(style.minor, tone.pitch),
                   hold = std::min(tone.length, 6) * step * 0.9;
            play(rest, style.lead, {when(bar, tone.step), hold, pitch, 0.5, 0.08});
            // The second voice joins in the bridge, and in the faster version stays to the end. It
            // sounds an octave above a lead that isn't raised, and level with one that is.
            if (open || (faster && bar >= 8))
                play(rest, style.second, {when(bar, tone.step), hold, pitch + (height ? 0 : 12), 0.2, -0.3});
        }
    }
    // Must come before the drums are added, which stay dry and crisp that way. Wrapping is last,
    // so that the hall's echo is part of the wave it works on.
    rest.hall(0.12, 0.5);
    rest.add(drums, 0);
    rest.wrap(length);
    return rest;
}

Wave transition(const std::string& name, double tempo, const std::string& key) {
    const Style& style = styleOf(name);
    double step = 15 / tempo, root = pitchOf(key + "4");
    Wave wave;
    for (int at = 0; at < 16; at++) {
        // The roll gets louder and higher with each step, and from the middle of the bar on it is
        // twice as dense.
        play(wave, "snare", {at * step, 0.1, 60 + at * 0.4, 0.12 + at * 0.03});
        if (at >= 8) play(wave, "snare", {(at + 0.5) * step, 0.1, 60 + at * 0.4, 0.1 + at * 0.03});
        // Every other step takes the lead one note up the scale, from 1 to 8, so it climbs a whole
        // octave.
        if (at % 2 == 0)
            play(wave, style.lead,
                 {at * step, 1.7 * step, root + scale(style.minor, 1 + at / 2), 0.3 + at * 0.015});
    }
    // The bar lands on root, third, fifth and octave, two keys above the given key, which is where
    // tune() plays when it is faster.
    for (int i : {1, 3, 5, 8})
        play(wave, style.lead, {16 * step, 4 * step, root + 2 + scale(style.minor, i), 0.3});
    play(wave, "crash", {16 * step, 0.1, 60, 0.6});
    play(wave, "kick", {16 * step, 0.1, 60, 0.8});
    whoosh(wave, 0, 16 * step, 300, 6000, 0.18);
    wave.hall(0.15, 0.5);
    return wave;
}

} // namespace art

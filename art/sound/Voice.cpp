/*
 * Builds speech and crowd noise out of what the flite program says. Both public functions go
 * through speak, which has flite write a temporary file, reads it back as a Wave, cuts the silence
 * and centres it. say then shapes one voice and gives it a room, while crowd scatters many copies
 * of a few voices, and claps, over one long Wave. A flite that can't start or ends badly comes out
 * as a runtime_error.
 */
#include "art/sound/Voice.h"

#include "art/sound/Instruments.h"

#include <cmath>
#include <map>
#include <random>
#include <spawn.h>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

extern char** environ;

namespace art {
namespace {

void run(std::vector<std::string> words) {
    std::vector<char*> arguments;
    // The pointers lead into the strings of words, which is this function's own copy and outlives
    // the spawn; the list has to end with a null.
    for (auto& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t child = 0;
    int status = 0;
    if (posix_spawnp(&child, arguments[0], nullptr, nullptr, arguments.data(), environ)
        || waitpid(child, &status, 0) < 0 || status)
        throw std::runtime_error(words[0] + " failed");
}

Wave speak(const std::string& text, const std::string& speaker, double pitch, double slow) {
    char file[] = "/tmp/voiceXXXXXX";
    close(mkstemp(file));
    run({"flite", "-voice", speaker, "--setf", "f0_shift=" + std::to_string(pitch), "--setf",
         "duration_stretch=" + std::to_string(slow), "-t", text, "-o", file});
    Wave wave = Wave::read(file);
    unlink(file);
    wave.trim(0.005);
    // Takes out the constant offset, which would click where the voice starts and stops. The left
    // channel's mean serves both, as Wave::read makes them equal.
    double middle = 0;
    for (float sample : wave.left) middle += sample / wave.size();
    for (auto* channel : {&wave.left, &wave.right})
        for (float& sample : *channel) sample -= middle;
    return wave;
}

} // namespace

Wave say(const std::string& text, const std::string& speaker, double pitch, double slow) {
    Wave wave = speak(text, speaker, pitch, slow);
    // Less boom, more presence, and quiet syllables come forward, as from a microphone on a stage.
    double low = 0, high = 0, body = 0.1;
    for (auto& sample : wave.left) {
        low += (sample - low) * 0.025, high += (sample - high) * 0.3;
        double clear = sample - low + 0.9 * (sample - high);
        // body follows the loudness, up within about a millisecond and down over some 60. At a
        // body of 0.5 the sample is divided by 0.75, at 0.05 by 0.30, so the quiet one gains about
        // 2.5 times more. The 0.02 limits the gain in silence to about 6.
        body += (std::abs(clear) - body) * (std::abs(clear) > body ? 0.02 : 0.0004);
        sample = clear / std::pow(body + 0.02, 0.45);
    }
    wave.right = wave.left;
    wave.fade(0.004, 0.02);
    // hall doesn't lengthen a wave, so this silence gives its echoes a place to ring out.
    wave.reach(wave.size() + rate / 5);
    wave.hall(0.1, 0.25);
    return wave;
}

Wave crowd(const std::string& mood, double seconds) {
    struct Mood {
        std::vector<const char*> shouts;
        double calls, claps, pitch, slow; // calls and claps a second
    };
    static const std::map<std::string, Mood> moods{
        {"cheer", {{"yeah!", "woo hoo!", "yay!", "bravo!"}, 34, 90, 1.25, 1.5}},
        {"clap", {{"bravo!", "yeah!"}, 3, 130, 1.1, 1.2}},
        {"excited", {{"ooh!", "come on!", "yeah!", "go go go!"}, 26, 20, 1.2, 1.4}},
        {"murmur",
         {{"well, I think so", "did you see that", "what do you say", "oh, yes, maybe"}, 16, 0, 0.95, 1.1}},
        {"sad", {{"aww!", "oh no!", "aah"}, 30, 0, 0.9, 2}}};
    auto found = moods.find(mood);
    if (found == moods.end()) throw std::runtime_error("there is no crowd \"" + mood + "\"");
    auto& [shouts, calls, claps, pitch, slow] = found->second;

    std::vector<Wave> voices;
    for (auto* shout : shouts)
        for (const char* speaker : {"slt", "rms", "awb"}) {
            voices.push_back(speak(shout, speaker, pitch, slow));
            voices.back().level(-20);
            voices.back().fade(0.05, 0.1);
        }
    // The seed depends on length and mood alone: 2.5 seconds of "cheer" start from 25 + 34 = 59
    // each time.
    std::mt19937 source(int(seconds * 10) + int(calls));
    auto any = [&](double from, double to) {
        return std::uniform_real_distribution<double>(from, to)(source);
    };
    Wave hall;
    hall.reach(seconds * rate);
    for (int i = 0; i < calls * seconds; i++) {
        const Wave& voice = voices[source() % voices.size()];
        // The latest start at which the voice still ends in time: 1.35 seconds at speed 1.35 last
        // 1, so in 3 seconds it starts by 2. A voice too long for the hall gets 0.05 and makes the
        // hall longer.
        double speed = any(0.8, 1.35), last = std::max(0.05, seconds - voice.seconds() / speed);
        hall.add(voice, any(0, last), any(0.15, 0.7), any(-0.8, 0.8), speed);
    }
    for (int i = 0; i < claps * seconds; i++)
        play(hall, "clap", {any(0, seconds - 0.2), 0.1, any(52, 70), any(0.02, 0.12), any(-0.9, 0.9)});
    hall.hall(0.35, 0.8);
    return hall;
}

} // namespace art

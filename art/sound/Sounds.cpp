/*
 * Renders the first row of a sheet into one Wave and writes it to a file. Each layer is mixed in
 * by the maker its look names, or by notes() when there is none, and the look is then an
 * instrument. The first layer also says how the whole is finished, in a fixed order: hall, then
 * loop or trimming, then level.
 */
#include "art/sound/Sounds.h"

#include "art/sound/Instruments.h"
#include "art/sound/Tune.h"
#include "art/sound/Voice.h"

#include <map>
#include <sstream>
#include <stdexcept>

namespace art {
namespace {

// "C5 E5/G5 - C6": one step after another, notes that sound together, and a rest.
void notes(Wave& wave, const Recipe& r) {
    double at = r.number("at"), step = r.number("step", 0.1), gain = r.number("gain", 1),
           slide = r.number("slide"), pan = r.number("pan");
    // By default a note lasts a little into the next step: 0.14 seconds for a step of 0.1.
    double hold = r.number("hold", step * 0.9 + 0.05);
    // Without a text a single "C4" is played, which is key 60, the one at which drums sound as
    // they are defined.
    std::istringstream steps(r.text.empty() ? "C4" : r.text);
    for (std::string together; steps >> together; at += step) {
        std::istringstream all(together);
        for (std::string name; std::getline(all, name, '/');)
            if (name != "-") play(wave, r.look, {at, hold, pitchOf(name), gain, pan, slide});
        // Runs after rests too, so the swell follows time and not the number of notes.
        gain *= r.number("swell", 1);
    }
}

const std::map<std::string, void (*)(Wave&, const Recipe&)> makers{
    {"say",
     [](Wave& wave, const Recipe& r) {
         wave.add(say(r.text, r.word("speaker", "slt"), r.number("pitch", 1.12), r.number("slow", 1)),
                  r.number("at"), r.number("gain", 1));
     }},
    {"crowd",
     [](Wave& wave, const Recipe& r) {
         // Made in a Wave of its own, so that the level and the fades don't touch layers mixed in
         // before.
         Wave people = crowd(r.text, r.number("hold", 2));
         people.level(-18);
         people.fade(r.number("in", 0.08), r.number("out", 0.7));
         wave.add(people, r.number("at"), r.number("gain", 1));
     }},
    {"whoosh",
     [](Wave& wave, const Recipe& r) {
         whoosh(wave, r.number("at"), r.number("hold", 0.4), r.number("from", 400), r.number("to", 3000),
                r.number("gain", 1), r.number("narrow", 1.2));
     }},
    {"tune",
     [](Wave& wave, const Recipe& r) {
         wave.add(
             tune(r.word("style"), r.number("tempo"), r.word("key"), r.number("seed", 1), r.has("faster")),
             0);
     }},
    {"transition",
     [](Wave& wave, const Recipe& r) {
         wave.add(transition(r.word("style"), r.number("tempo"), r.word("key")), 0);
     }},
};

} // namespace

void writeSound(const Sheet& sheet, const std::filesystem::path& folder) {
    const Row& row = sheet.rows.at(0);
    Wave wave;
    const Recipe& first = row.layers[0];
    try {
        for (auto& layer : row.layers) {
            auto maker = makers.find(layer.look);
            (maker == makers.end() ? notes : maker->second)(wave, layer);
            // The first layer has to wait: hall, loop and level are read from it further down.
            if (&layer != &first) layer.checkAllUsed();
        }
        if (first.has("hall")) wave.hall(first.number("hall"));
        // A loop and a tune must keep their exact length to join end to start, so trimming and the
        // short fade are for other sounds.
        if (first.has("loop"))
            wave.wrap(first.number("loop") * rate);
        else if (first.look != "tune")
            wave.trim(), wave.fade(0, 0.01);
        if (first.look == "tune") // is as loud as its whole, not as its loudest beat
            wave.level(first.number("level", -26), wave.seconds());
        else
            wave.level(first.number("level", first.look == "transition" ? -23
                                             : first.look == "say"      ? -16
                                                                        : -18));
        first.checkAllUsed();
    } catch (const std::exception& error) {
        // Any error from a layer, such as a wrong note or an unknown instrument, is passed on with
        // the row's place and name in front.
        throw std::runtime_error(row.where + ": " + row.name + ": " + error.what());
    }
    wave.write(folder / sheet.path);
}

} // namespace art

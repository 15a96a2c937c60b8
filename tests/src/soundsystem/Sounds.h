#pragma once

#include "src/soundsystem/SoundStage.h"
#include "tests/TemporaryFolder.h"

#include <AL/al.h>
#include <gtest/gtest.h>
#include <sndfile.h>

#include <cmath>
#include <set>

/// A loop, a folder of sounds that came with the program, and what the device plays.
struct Sounds : testing::Test {
    platform::Loop loop;
    const TemporaryFolder folder;

    /// Other tests' clocks ran faster than the device.
    Sounds() {
        eachPlaying([](ALuint source) { alSourceStop(source); });
    }

    platform::Sound tone(const std::string& name, double seconds) const {
        const auto path = folder / name;
        std::filesystem::create_directories(path.parent_path());
        SF_INFO info{.samplerate = 8000, .channels = 1, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
        SNDFILE* const file = sf_open(path.c_str(), SFM_WRITE, &info);
        const std::vector<short> samples(static_cast<std::size_t>(seconds * 8000), 5000);
        sf_write_short(file, samples.data(), static_cast<sf_count_t>(samples.size()));
        sf_close(file);
        return platform::Sound(path);
    }

    /// The volumes of all that sounds just now, in percent, the lowest first: "0 100".
    std::string heard() {
        loop.settle();
        std::multiset<long> volumes;
        eachPlaying([&](ALuint source) {
            ALfloat gain = 0;
            alGetSourcef(source, AL_GAIN, &gain);
            volumes.insert(std::lround(gain * 100));
        });
        std::string all;
        for (const long volume : volumes) all += (all.empty() ? "" : " ") + std::to_string(volume);
        return all;
    }

private:
    template <class F> static void eachPlaying(F visit) {
        for (ALuint source = 1; source < 300; ++source) {
            ALint state = AL_STOPPED;
            if (alIsSource(source)) alGetSourcei(source, AL_SOURCE_STATE, &state);
            if (state == AL_PLAYING) visit(source);
        }
    }
};

/*
 * Plays short generated tones and checks when their notices come, where they stand and what gets
 * logged. The fixture writes the files into a temporary folder with libsndfile, hands play()
 * callbacks that append a text to one shared log, and moves time on through the loop. The order of
 * the letters in that log then tells which sounds have ended.
 */
#include "platform/sound/Sound.h"
#include "platform/core/Owner.h"
#include "tests/TemporaryFolder.h"
#include "tests/platform/core/Lines.h"

#include <gtest/gtest.h>
#include <sndfile.h>

#include <cmath>
#include <fstream>

using namespace platform;

namespace {

struct Sounds : testing::Test, Owner {
    Loop loop;
    const TemporaryFolder folder;
    Lines lines{Level::Warn};
    std::string log;

    // The callbacks write to log, which goes before the Owner base does, so the ties have to end
    // here, while log still exists.
    ~Sounds() override { endTies(); }
    std::filesystem::path tone(const std::string& name, double seconds,
                               int format = SF_FORMAT_WAV | SF_FORMAT_PCM_16) {
        SF_INFO info{.samplerate = 8000, .channels = 1, .format = format};
        const auto path = folder / name;
        SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
        // At 8000 samples a second a tone of 2 seconds takes 16000 rounds of one sample each.
        for (int i = 0; i < std::lround(seconds * 8000); ++i) {
            const auto value = static_cast<short>(9000 * std::sin(i / 5.0));
            sf_write_short(file, &value, 1);
        }
        sf_close(file);
        return path;
    }
    // The callback holds a copy of the text but only a pointer to the fixture.
    auto add(std::string text) {
        return [this, text] { log += text; };
    }
};

TEST_F(Sounds, EndByTheClockWhateverTheDeviceDoes) {
    const Sound bell(tone("bell.mp3", 2)); // its ending tells nothing
    EXPECT_EQ(bell.length(), 2);
    bell.play({}, add("a"));
    loop.run(0.5);
    const auto late = bell.play({.from = 1.2, .times = 2}, add("b"));
    const auto endless = bell.play({.from = 1, .times = 0}, add("never"));
    loop.settle();
    loop.run(0.5);
    EXPECT_NEAR(late->position(), 1.7, 1e-9);
    EXPECT_EQ(log, "");
    loop.run(1);
    EXPECT_EQ(log, "a");
    // Having started at 1.2, it has run 1.5 seconds and would be at 2.7. The repeat begins at 0
    // and not at 1.2 again, so 2.7 - 2 = 0.7. The endless one likewise goes from 1 to 2.5, which
    // is 0.5.
    EXPECT_NEAR(late->position(), 0.7, 1e-9);
    EXPECT_NEAR(endless->position(), 0.5, 1e-9);
    loop.step(60);
    EXPECT_EQ(log, "ab");
    EXPECT_TRUE(late->ended());
    EXPECT_EQ(late->position(), 2);
    EXPECT_FALSE(endless->ended());
}

TEST_F(Sounds, StopWithoutANoticeByHandOrWithTheirOwner) {
    const Sound bell(tone("bell", 2, SF_FORMAT_OGG | SF_FORMAT_VORBIS));
    const auto stopped = bell.play({.volume = 0.5, .pan = -1}, add("!"));
    loop.settle();
    stopped->setVolume(0.2);
    stopped->setPan(0);
    // The owner holds this sound, so the endTies() below silences it without a call to stop().
    keep(bell.play({}, add("?")));
    loop.run(0.5);
    stopped->stop();
    endTies();
    loop.run(3);
    EXPECT_EQ(log, "");
    EXPECT_NEAR(stopped->position(), 0.5, 1e-9);
}

TEST_F(Sounds, ThatCannotBeReadAreNamedAndEndAtOnce) {
    std::ofstream(folder / "words") << "no sound at all";
    const auto cut = tone("cut", 2);
    // 44 bytes of header and 8000 of samples stay, which is 4000 samples or half a second, though
    // the header still speaks of 2 seconds.
    std::filesystem::resize_file(cut, 8044);
    SF_INFO info{.samplerate = 8000, .channels = 1, .format = SF_FORMAT_FLAC | SF_FORMAT_PCM_16};
    SNDFILE* silence = sf_open((folder / "silence").c_str(), SFM_WRITE, &info);
    const std::vector<short> minute(60 * 8000);
    for (int i = 0; i < 120; ++i) sf_write_short(silence, minute.data(), std::ssize(minute));
    sf_close(silence);
    Sound(folder / "gone").play({.times = 0}, add("1"));
    Sound(folder / "words").play({.from = 3}, add("2"));
    Sound(folder / "silence").play({}, add("3")); // a few bytes that would take much memory
    EXPECT_EQ(log, "");
    // Even a sound that repeats forever gives its notice if it can't be read, but from the loop
    // and not from within play().
    loop.step(0.01);
    EXPECT_EQ(log, "123");
    Sound(cut).play({}, add("4"));
    loop.run(0.6);
    EXPECT_EQ(log, "1234");
    for (const std::string name : {"gone", "words", "silence", "cut"})
        EXPECT_NE(lines.text.find((folder / name).string()), std::string::npos) << name;
}

TEST_F(Sounds, ArePlayedFromMemoryToo) {
    std::ifstream file(tone("bell", 2, SF_FORMAT_OGG | SF_FORMAT_VORBIS));
    Sound("bell", {std::istreambuf_iterator<char>(file), {}}).play({}, add("end"));
    loop.settle();
    loop.run(1.9);
    EXPECT_EQ(log, "");
    loop.run(0.2);
    // Joining both texts also shows that nothing was logged as a warning.
    EXPECT_EQ(log + lines.text, "end");
}

TEST_F(Sounds, MayBeMoreThanTheDeviceCanPlay) {
    const Sound bell(tone("bell", 0.1));
    int ended = 0;
    for (int i = 0; i < 300; ++i) bell.play({}, [&] { ++ended; });
    loop.settle();
    loop.run(0.1);
    EXPECT_EQ(ended, 300);
}

} // namespace

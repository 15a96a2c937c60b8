/*
 * Plays generated tones through a tree of channels and checks both what the stage reports and what
 * the audio device is playing. The fixture puts a 20-second song on a channel below the master, so
 * volume, pan and muting pass from the master through the channel to the sound. Tests move time on
 * by running the loop, then compare positions, fades and gains. In the text from heard(), a 0 is a
 * silent source that still plays, while an empty text means that nothing plays.
 */
#include "platform/core/Mistakes.h"
#include "tests/src/soundsystem/Sounds.h"

using namespace bingo;

namespace {

struct SoundStageTest : Sounds {
    SoundStage stage{platform::Folder(folder)};
    SignalChannel& music = stage.addChannel("music");
    BasicSound& song = stage.addSound("song", tone("song", 20), "music");
};

TEST_F(SoundStageTest, MixesVolumesDownTheTree) {
    song.play(-1);
    EXPECT_EQ(heard(), "100");
    stage.master().setVolume(0.5);
    music.setVolume(0.5);
    song.setVolume(0.8);
    // The factors multiply: 0.5 * 0.5 * 0.8 = 0.2. Later, with the master back at 1, 0.5 * 0.8
    // gives 40.
    EXPECT_EQ(heard(), "20");
    stage.master().setVolume(0);
    EXPECT_EQ(heard(), "0");
    stage.master().setVolume(1);
    EXPECT_EQ(heard(), "40");

    // Pans are multiplied too, and the master's is 0.
    song.setPan(1);
    music.setPan(0.5);
    EXPECT_EQ(song.panMixed(), 0);
    stage.master().setPan(-1);
    EXPECT_EQ(song.panMixed(), -0.5);
}

TEST_F(SoundStageTest, MutesWithAllThatIsOnAChannel) {
    auto& drums = stage.addChannel("drums", "music");
    auto& beat = stage.addSound("beat", tone("beat", 20), "drums");
    song.play();
    beat.play();
    drums.mute();
    EXPECT_EQ(heard(), "0 100");
    music.mute();
    music.setVolume(0.5);
    EXPECT_EQ(heard(), "0 0");
    EXPECT_TRUE(song.isMuted());
    // A sound that is added and started while its channel is muted has to be silent from the
    // start.
    EXPECT_EQ(stage.addSound("late", tone("late", 20), "music").play().volumeMixed(), 0);
    music.unMute();
    // drums was muted by itself before, yet unmuting music frees it and the beat on it too.
    EXPECT_FALSE(beat.isMuted());
    EXPECT_EQ(heard(), "50 50 50");
}

TEST_F(SoundStageTest, FadesByTheClock) {
    song.play(-1).fadeFromTo(0, 1, 3000);
    EXPECT_EQ(heard(), "0");
    loop.run(1.5);
    EXPECT_NEAR(song.volume(), 0.5, 0.02);
    // A newer fade goes on from there, and other fades don't mind.
    song.fadeTo(0, 1000);
    music.fadeTo(0.5, 200);
    music.fadeTo(1, 100, SignalChannel::PAN);
    loop.run(0.5);
    EXPECT_NEAR(song.volume(), 0.25, 0.02);
    EXPECT_EQ(music.volume(), 0.5);
    EXPECT_EQ(music.pan(), 1);
    loop.run(1);
    EXPECT_EQ(song.volume(), 0);
    EXPECT_TRUE(song.isPlaying());

    song.fadeTo(1, 0);
    loop.step(0.01);
    EXPECT_EQ(song.volume(), 1);
    song.fadeTo(0, 1000);
    loop.run(0.5);
    // Stopping ends the fade as well: half of it has run, and the volume stays near 0.5 instead of
    // reaching 0.
    song.stop();
    loop.run(1);
    EXPECT_NEAR(song.volume(), 0.5, 0.02);
}

TEST_F(SoundStageTest, PlaysAsOftenAsItIsTold) {
    int ended = 0;
    const auto tie = song.completed.add([&] { ++ended; });
    song.startPositionMS = 15000;
    // The number counts repeats after the first run. From 15000 a run takes 5 seconds, so three
    // take 15; at 14.5 the third one stands at 15000 + 4500 = 19500.
    song.play(2);
    loop.run(14.5);
    EXPECT_NEAR(song.currentPositionMS(), 19500, 100);
    loop.run(1);
    EXPECT_FALSE(song.isPlaying());
    EXPECT_EQ(ended, 1);

    for (const double start : {0, 15000}) {
        song.startPositionMS = start;
        song.play(-1);
        loop.run(50);
        EXPECT_TRUE(song.isPlaying());
        song.stop();
        EXPECT_FALSE(song.isPlaying());
    }
    // stop() is no completion, so the endless runs above add nothing to the count.
    EXPECT_EQ(ended, 1);
}

TEST_F(SoundStageTest, GoesOnAfterAPause) {
    song.play(1);
    loop.run(10);
    song.fadeTo(0, 1000);
    song.pause().stop();
    loop.run(50);
    // The fade waits with the paused sound: 50 seconds later it has not lowered the volume.
    EXPECT_EQ(song.volume(), 1);
    EXPECT_EQ(heard(), "");
    song.resume();
    EXPECT_EQ(heard(), "100");
    EXPECT_NEAR(song.currentPositionMS(), 10000, 1);
    // One repeat makes 40 seconds in all: 10 + 29 leave the sound playing, and 2 more carry it
    // past the end.
    loop.run(29);
    EXPECT_EQ(song.volume(), 0);
    EXPECT_TRUE(song.isPlaying());
    loop.run(2);
    EXPECT_FALSE(song.isPlaying());
}

TEST_F(SoundStageTest, SoundsMayOverlapThemselves) {
    song.play();
    EXPECT_EQ(heard(), "100");
    song.play();
    EXPECT_EQ(heard(), "100 100");
    stage.master().setVolume(0);
    EXPECT_EQ(heard(), "0 0");
    stage.stop("song");
    EXPECT_EQ(heard(), "0");
    // But an endless one would never end.
    stage.play("song", -1);
    stage.play("song", -1);
    EXPECT_EQ(heard(), "0 0");
}

TEST_F(SoundStageTest, ACueThatComesTwiceAtOnceIsHeardOnce) {
    stage.play("song");
    stage.play("song");
    EXPECT_EQ(heard(), "100");
    loop.run(0.1);
    stage.play("song");
    EXPECT_EQ(heard(), "100 100");
}

TEST_F(SoundStageTest, PlaysASoundThatLiesNowhere) {
    tone("bell", 20);
    stage.addSound("bell", platform::Sound("bell", *platform::Folder(folder).read("bell"))).play();
    EXPECT_EQ(heard(), "100");
}

TEST_F(SoundStageTest, KnowsEmbeddedSoundsByTheirIds) {
    tone("assets/sfx/Click.ogg", 20);
    // Dots in an id become slashes in the path. The missing sound is reported but registered all
    // the same, so playing it later does nothing instead of failing.
    stage.addEmbedded({"assets.sfx.Click", "assets.sfx.Missing"}, "music");
    EXPECT_EQ(std::exchange(platform::mistakes(), {}),
              std::vector<std::string>{"The art has no sound assets/sfx/Missing.ogg"});
    stage.play("assets.sfx.Click");
    stage.play("assets.sfx.Missing", -1);
    stage.restart("assets.sfx.Unknown");
    EXPECT_EQ(heard(), "100");
    EXPECT_FALSE(stage.getSound("assets.sfx.Missing")->isPlaying());
    stage.removeSounds({"assets.sfx.Click", "assets.sfx.Unknown"});
    EXPECT_EQ(heard(), "");
    EXPECT_FALSE(stage.getSound("assets.sfx.Click"));
}

TEST_F(SoundStageTest, RemovesAChannelWithThoseOnIt) {
    stage.addChannel("drums", "music");
    stage.removeChannel("music");
    EXPECT_FALSE(stage.getChannel("drums"));
    // Removing music took drums with it, so the name is free again. Under an unknown parent the
    // new channel stands apart from the tree, and muting the master doesn't reach it.
    stage.addChannel("drums", "nowhere");
    stage.master().mute();
    EXPECT_FALSE(stage.getChannel("drums")->isMuted());
    EXPECT_FALSE(song.channel());
}

// Gives an empty text if nothing is thrown, so a misuse that goes unnoticed fails the comparison
// with the expected message.
template <class Call> std::string errorOf(Call call) {
    try {
        call();
    } catch (const std::logic_error& error) {
        return error.what();
    }
    return "";
}

TEST_F(SoundStageTest, RefusesMisuse) {
    EXPECT_EQ(errorOf([&] { song.setVolume(1.5); }),
              "[BasicSound].id = 'song'  wrong volume value 1.5 (0 -> 1 expected)");
    EXPECT_EQ(errorOf([&] { music.fadeTo(-1.5, 100, SignalChannel::PAN); }),
              "[Channel].id = 'music'  wrong pan value -1.5 (-1 -> 1 expected)");
    EXPECT_EQ(errorOf([&] { stage.addChannel("music"); }), "channel music is already registered");
    EXPECT_EQ(errorOf([&] { stage.addSound("song", tone("song", 1)); }), "sound songis already registered");
    EXPECT_EQ(errorOf([&] { stage.removeChannel("x"); }), "cant't remove channel x: not registered");
    EXPECT_EQ(song.volume(), 1);
}

} // namespace

/*
 * Runs the sound controller against generated tones and checks the volume of what is playing, then
 * the switches that outlive a run. Screens ask for sounds and mutes by event; the controller turns
 * these into calls on the SoundStage and keeps the switches in the Store under KEY. A Game is one
 * run, so two of them on the same folder show what is remembered.
 */
#include "src/app/common/controllers/SoundController.h"

#include "platform/core/Beans.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/shared/event/app/AppEvents.h"
#include "tests/src/soundsystem/Sounds.h"

using namespace bingo;

namespace {

const std::string KEY = "varno_kuvo_bingo_soundSettingsData";

/// One run of the program.
struct Game {
    explicit Game(const std::filesystem::path& folder)
        : store(make<platform::Store>(platform::WritableFolder(folder), "store")),
          sounds(make<SoundStage>(platform::Folder(folder))) {
        beans.addAll({{make<AppEventDispatcher>()},
                      {store},
                      {sounds},
                      {make<NativeApplication>(stage, active)},
                      {make<SoundController>()}});
    }
    template <class E> void say(const EventType<E>& type) { beans.events().dispatch(E(type)); }
    // Names the muted channels in the fixed order sfx, voice, music, without separators. Adding 8
    // to the pointer skips "channel/", so "channel/voice" gives "voice".
    std::string muted() const {
        std::string all;
        for (const char* id : {"channel/sfx", "channel/voice", "channel/music"})
            if (sounds->getChannel(id)->isMuted()) all += id + 8;
        return all;
    }

    platform::Stage stage{1, 1};
    platform::Observable<bool> active{true};
    std::shared_ptr<platform::Store> store;
    std::shared_ptr<SoundStage> sounds;
    // Declared last and so destroyed first, while the stage and the active flag handed to
    // NativeApplication still exist.
    platform::Beans beans;
};

struct SoundControllerTest : Sounds {
    SoundControllerTest() {
        for (const std::string name : {"Store_Purchase", "PowerUp_Slot", "ButtonClick"})
            tone("assets/sfx/" + name + ".ogg", 20);
    }
};

TEST_F(SoundControllerTest, PlaysWhatEveryScreenAsksFor) {
    Game game(folder);
    game.say(SoundEvent::BUTTON_CLICK_SOUND);
    EXPECT_EQ(heard(), "100");
    platform::Loop::current().run(0.1); // in the same moment it would sound once
    game.say(SoundEvent::BUTTON_CLICK_SOUND);
    game.say(SoundEvent::STORE_BUY_SOUND);
    game.say(SoundEvent::POWERUP_SOUND_ANIMATION);
    // The first click is still sounding and counts too: one from before and three new ones.
    EXPECT_EQ(heard(), "100 100 100 100");
    game.say(SoundEvent::SFX_TOGGLE_MUTE);
    // Muting silences sounds that are already playing but does not end them, so four entries
    // remain.
    EXPECT_EQ(heard(), "0 0 0 0");
}

TEST_F(SoundControllerTest, FindsWhatCameWithTheProgram) {
    // This run uses the built program's own folder instead of the tones. The path is relative, so
    // the test depends on the directory it is started from.
    const Game game("build/app");
    for (const Asset& effect :
         {AssetEnum::SFX_BUTTON_CLICK, AssetEnum::SFX_STORE_PURCHASE, AssetEnum::SFX_POWER_UP_SLOT})
        EXPECT_GT(game.sounds->getSound(effect)->durationMS(), 0);
}

TEST_F(SoundControllerTest, IsSilentWhileThePlayerIsElsewhere) {
    Game game(folder);
    auto& music = game.sounds->addSound("song", tone("song", 5), SoundChannelEnum::MUSIC_CHANNEL_ID);
    music.play(-1);
    EXPECT_EQ(heard(), "100");
    game.active = false;
    loop.run(12);
    EXPECT_EQ(heard(), "0");
    // The song is 5 seconds long and repeats. It runs on silently while the player is away, so
    // after 12 seconds it is 2 seconds into its third round.
    EXPECT_NEAR(music.currentPositionMS(), 2000, 1);
    game.active = true;
    EXPECT_EQ(heard(), "100");

    game.say(SoundEvent::MUTE_ALL_SOUNDS);
    EXPECT_EQ(heard(), "0");
    // The music's own switch and the mute for everything are kept apart. Switched off during the
    // general mute, the music stays silent when that ends, until its own switch is turned back.
    game.say(SoundEvent::MUSIC_TOGGLE_MUTE);
    game.say(SoundEvent::UNMUTE_ALL_SOUNDS);
    EXPECT_EQ(heard(), "0");
    game.say(SoundEvent::MUSIC_TOGGLE_MUTE);
    EXPECT_EQ(heard(), "100");
}

TEST_F(SoundControllerTest, RemembersTheSwitches) {
    {
        Game first(folder);
        first.say(StartupEvent::COMPLETE);
        first.say(AppEvent::CLOSE_SETTINGS);
        EXPECT_EQ(first.muted(), "");
        // Closing the settings with nothing changed leaves no entry behind.
        EXPECT_FALSE(first.store->read(KEY).exists());
        first.store->save(KEY, platform::Json::parse(R"({"voiceMuted":true,"later":7})"));
        first.say(StartupEvent::COMPLETE);
        EXPECT_EQ(first.muted(), "voice");
        first.say(SoundEvent::VOICE_TOGGLE_MUTE);
        first.say(SoundEvent::MUSIC_TOGGLE_MUTE);
        first.say(AppEvent::CLOSE_SETTINGS);
    }
    Game second(folder);
    second.say(StartupEvent::COMPLETE);
    EXPECT_EQ(second.muted(), "music");
    // Saving keeps keys the controller doesn't know, here "later", and writes all three switches,
    // not just the changed ones.
    EXPECT_EQ(second.store->read(KEY).print(),
              R"({"later":7,"musicMuted":true,"sfxMuted":false,"voiceMuted":false})");
}

} // namespace

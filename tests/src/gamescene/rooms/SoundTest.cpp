/*
 * Checks which sounds a room plays in answer to events and to changed values of the models. The
 * fixture sets up just the models and the room's sound controller, without cards or scenery, then
 * sends events and asks SoundStage what is playing. Files load in the loop, so a test can act
 * before or after they have come. Asking with played also stops the sound, which keeps one check
 * from hearing the sound of an earlier one.
 */
#include "platform/core/Mistakes.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/gamescene/endgamesequence/EndOfRoundEvents.h"
#include "src/gamescene/rooms/GameSceneSoundCtrl.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "tests/src/app/Screen.h"

using namespace bingo;
using namespace platform;
using namespace AssetEnum;
using enum ConfirmTypeEnum;

namespace {

struct RoomSounds : Screen {
    void enter(const char* room = "thrask", bool waitsForFiles = true) {
        game = &gallery::Game::on(open(TABLET));
        game->beans.addAll(
            {make<MainUserModel>(), make<RoomInfoModel>(), make<CountdownModel>(), make<LeaderBoardModel>()});
        // The room is set before its controller is made, so the controller finds it there.
        model<RoomInfoModel>().roomVO = std::make_shared<RoomVO>(RoomVO{.id = room});
        const auto own = themeOf(room).sounds;
        // A theme without sounds of its own gets the common controller.
        game->beans.add(own ? own(game->beans).front() : make<GameSceneSoundCtrl>());
        // Without this the test goes on while the files are still loading.
        if (waitsForFiles) Loop::current().settle();
    }
    void send(const Event& event) { game->beans.events().dispatch(event); }
    BasicSound* sound(const std::string& id) const { return model<SoundStage>().getSound(id); }
    bool plays(const std::string& id) const { return sound(id) && sound(id)->isPlaying(); }
    /// Whether it played; it doesn't any more.
    bool played(const std::string& id) const { return plays(id) && !sound(id)->stop().isPlaying(); }
    // Each number has three takes. The result is how many of them played, so 1 means that a single
    // take was chosen, and those that played are stopped.
    int callsOf(int ball) {
        send(BallEvent(ball));
        return std::ranges::count_if(std::array{"_0", "_1", "_2"}, [&](const char* take) {
            return played(VOICE_BALL_ID + std::to_string(ball) + take);
        });
    }
};

TEST_F(RoomSounds, AreThereForEveryRoom) {
    // Mistakes noted earlier would otherwise be charged to these rooms.
    mistakes().clear();
    for (const std::string_view room : enumIds(RoomEnum{})) {
        enter(std::string(room).c_str());
        EXPECT_TRUE(plays(MUSIC_ROOM_REGULAR)) << room << ": the music begins when all its files have come";
    }
    EXPECT_EQ(mistakes(), std::vector<std::string>{});
}

TEST_F(RoomSounds, CallsAndTheFinalSpurtAreForThoseWhoPlay) {
    enter();
    auto& bingosLeft = model<RoomInfoModel>().nbBingoleft;
    bingosLeft = 10;
    // Before ShowTrashCardEvent the user counts as a spectator: no ball is called, and at 10
    // bingos left the number is heard but the music stays calm.
    EXPECT_EQ(callsOf(75), 0);
    EXPECT_TRUE(played(SFX_BINGO_LEFT_ID + "10") && plays(MUSIC_ROOM_REGULAR));

    game->say(ShowTrashCardEvent::TYPE);
    EXPECT_EQ(callsOf(75), 1);
    // The music must not change when the value goes from 10 to 9, nor when it climbs over 10 to
    // 11. The fall from 11 to 10 that follows is what speeds it up.
    for (const unsigned rising : {9, 10, 11}) bingosLeft = rising;
    EXPECT_TRUE(plays(MUSIC_ROOM_REGULAR) && !plays(MUSIC_ROOM_FASTER)) << "more cards were bought";
    bingosLeft = 10;
    EXPECT_TRUE(plays(MUSIC_ROOM_FASTER) && plays(MUSIC_ROOM_TRANSITION) && !plays(MUSIC_ROOM_REGULAR));

    game->say(PlayRoundOverEvent::TYPE);
    EXPECT_TRUE(plays(VOICE_ROUNDOVER) && plays(MUSIC_ROOM_REGULAR) && !plays(MUSIC_ROOM_FASTER));
    EXPECT_EQ(callsOf(1), 0);
    // Time has to pass before the second event, so that a restart would show as a position near 0
    // instead of 2000 ms.
    Loop::current().run(2);
    game->say(PlayRoundOverEvent::TYPE);
    EXPECT_NEAR(sound(MUSIC_ROOM_REGULAR)->currentPositionMS(), 2000, 50) << "music that plays goes on";
}

TEST_F(RoomSounds, TheTimerEndsTwoSecondsAfterTheCountdown) {
    enter();
    model<CountdownModel>().seconds = 11;
    EXPECT_FALSE(plays(SFX_TIMER_10_SEC));
    // The sound begins at 5 seconds, as for someone who joins late, and is wound forward so that 5
    // + 2 = 7 s remain. The value 4 follows with no time run between, and the rest is still 7000
    // ms, so a sound that already plays isn't wound again.
    model<CountdownModel>().seconds = 5;
    model<CountdownModel>().seconds = 4;
    EXPECT_NEAR(sound(SFX_TIMER_10_SEC)->durationMS() - sound(SFX_TIMER_10_SEC)->currentPositionMS(), 7000,
                1);
}

TEST_F(RoomSounds, EachStepOfTheChargeSoundsOnceButNotInTheClassicRoom) {
    for (const std::string room : {"thrask", "classic_bingo"}) {
        enter(room.c_str());
        // A refused daub is silent, the first accepted one at step 2 sounds, and a second at the
        // same step doesn't. As played stops the sound, the last check can't hear the one before.
        for (const auto& [answer, sounds] : {std::pair{NOK, false}, {OK, room == "thrask"}, {OK, false}}) {
            send(DaubItemConfirmEvent(DaubItemConfirmSD{.success = answer, .powerupMeter = 2}));
            EXPECT_EQ(played(SFX_ROOM_POWERUP_ID + "2"), sounds) << room;
        }
    }
}

TEST_F(RoomSounds, TheServersAnswerChoosesTheSound) {
    enter();
    // The refusal goes first, so its silence is tested before an accepted answer has made any
    // sound.
    for (const ConfirmTypeEnum answer : {NOK, OK}) {
        send(PowerupBonusConfirmEvent(
            PowerupConfirmSD{.success = answer, .powerup = PowerupEnum::CHEST_BONUS}));
        EXPECT_EQ(played(SFX_LOCK_DAUB), answer == OK);
        send(BingoCallConfirmEvent(BingoCallConfirmSD{.success = answer}));
        EXPECT_EQ(played(VOICE_BINGO), answer == OK);
        EXPECT_EQ(played(VOICE_BAD_BINGO), answer == NOK);
    }
}

TEST_F(RoomSounds, AResultSoundsByItsPlaceUntilItsScreenIsLeft) {
    enter();
    auto& board = model<LeaderBoardModel>();
    board.addUserAtRank(model<MainUserModel>().userVO = std::make_shared<UserVO>(), 0);
    // Places count from 0. Without a bingo the place makes no difference to the case tested here;
    // with one, place 3 has a voice of its own and place 4 gets the common sound.
    for (const auto& [bingos, place, heard] : {std::tuple{0u, 3, SFX_ROUND_RESULT_NOBINGO},
                                               {1u, 3, VOICE_BELLOMAR},
                                               {1u, 4, SFX_ROUND_RESULT_BINGO}}) {
        while (board.nbRankedUsers() <= place) board.addUserAtRank(std::make_shared<UserVO>(), 0);
        board.closeRound();
        // The entries are empty, as just their number is wanted.
        game->say(RoundResultEvent::SHOW_ROUND_RESULT, UserResultSD{.bingos = std::vector<Json>(bingos)});
        EXPECT_TRUE(plays(heard)) << heard.id;
        game->say(RoundResultEvent::ROUND_RESULT_COMPLETE);
        EXPECT_FALSE(plays(heard)) << heard.id;
    }
}

TEST_F(RoomSounds, LeavingForgetsAllOfThemAlsoWhileTheyLoad) {
    for (const bool haveCome : {true, false}) {
        enter("thrask", haveCome);
        game->say(AppNavigationEvent::GAMESCENE_TO_LOBBY);
        // Files that were still under way arrive now, after the room was left, and must not bring
        // their sounds back.
        Loop::current().settle();
        EXPECT_FALSE(sound(MUSIC_ROOM_REGULAR) || sound(VOICE_BALL_ID + "75_2") || sound(SFX_TIMER_10_SEC));
        EXPECT_TRUE(model<FileInfoModel>().getAssetFileInfos(MUSIC_ROOM_REGULAR).empty());
    }
}

TEST_F(RoomSounds, OnTheSummitAPlainDaubBreaksIce) {
    enter("super_vessamors");
    game->say(CardItemDaubedEvent::SQUARE);
    EXPECT_TRUE(plays(SFX_SUPER_VESSAMORS_DAUB));
    // The regular sound isn't merely silent here, it isn't loaded at all.
    EXPECT_FALSE(sound(SFX_REGULAR_DAUB));
}

TEST_F(RoomSounds, ZorvikHasABingoOfItsOwnAndOmbrithSoundsForEachCard) {
    enter("zorvik");
    send(BingoCallConfirmEvent(BingoCallConfirmSD{OK, 0}));
    EXPECT_TRUE(plays(VOICE_ZORVIK));
    EXPECT_FALSE(sound(VOICE_BINGO));

    // The first card is shown while the files still load. Its sound is dropped and not made up for
    // when they come; the next event plays it.
    enter("ombrith", false);
    game->say(SoundEvent::START_SHOW_CARD);
    Loop::current().settle();
    EXPECT_FALSE(plays(SFX_OMBRITH_CARD_FILL));
    game->say(SoundEvent::START_SHOW_CARD);
    EXPECT_TRUE(plays(SFX_OMBRITH_CARD_FILL));
}

} // namespace

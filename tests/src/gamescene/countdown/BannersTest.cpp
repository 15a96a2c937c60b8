/*
 * Checks the notices laid over a bingo round: countdown, ball drawer, entry cover, ready and go,
 * round over, and the line above the results. Tests write to the models or send scene events, then
 * look for elements by name or read their texts. Several tests play two rounds in a row, so a
 * notice that keeps something from the first round fails in the second. What hear() names is
 * collected, and since() hands over what came after its last call.
 */
#include "gallery/Round.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/shared/engine/CircleModel.h"
#include "src/shared/engine/CountdownModel.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "tests/src/app/Screen.h"

using namespace bingo;
using namespace platform;
using enum RoomTagEnum;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Banners : Screen {
    Banners() { game = &gallery::roundIn(open(PHONE), "classic_bingo"); }
    void phase(RoomTagEnum now) { model<RoomInfoModel>().roomState = now; }
    void seconds(int left) { model<CountdownModel>().seconds = left; }
    // Adds the same circle each time, so the tests lean on how many balls are drawn and not on
    // their numbers.
    void draw(int balls) {
        while (balls--) model<CircleModel>().addCircle({7});
    }
    bool says(const std::string& number, const std::string& what) const {
        return sees("countDown/" + number) && sees("countDown/" + what);
    }
    static void wait(double seconds) { Loop::current().run(seconds); }
};

TEST_F(Banners, TheCountdownFollowsRoundAfterRoundWhileNothingIsBought) {
    phase(WAIT);
    game->say(ShowBuycardEvent::TYPE);
    for (int round = 0; round < 2; ++round) {
        // The banner shows one second less than the model holds: 12 gives 11, and 11 gives 10,
        // which has the red label.
        seconds(12);
        EXPECT_TRUE(says("11", "wait_label_seconds"));
        seconds(11);
        EXPECT_TRUE(says("10", "red_wait_label_seconds"));
        seconds(0);
        phase(PLAY);
        EXPECT_TRUE(says("0", "red_wait_label_seconds"));
        // The number is six less the balls drawn: 1 gives 5, 5 gives 1 with the singular label,
        // and 7 stops at 0 instead of -1.
        draw(1);
        EXPECT_TRUE(says("5", "wait_label_balls"));
        draw(4);
        EXPECT_TRUE(says("1", "wait_label_ball"));
        draw(2);
        EXPECT_TRUE(says("0", "wait_label_balls"));
        phase(LOCK);
        model<RoomInfoModel>().nbBingoleft = 20 + round;
        EXPECT_TRUE(says(std::to_string(20 + round), "wait_label_bingos"));
        phase(WAIT);
        // Without this the next pass would reach eight balls on its first draw and not show 5.
        model<CircleModel>().reset();
    }
    EXPECT_FALSE(sees("ballDrawer"));
}

TEST_F(Banners, TheDrawerTakesTheCountdownsPlaceWhenTheBoughtCardsPlay) {
    // The player may enter during play, before it, or in a locked round; whatever came before,
    // PLAY alone swaps the two.
    for (const auto& phases : {std::vector{PLAY}, {WAIT, PLAY}, {LOCK, WAIT, PLAY}}) {
        phase(phases.front());
        game->say(ShowBuycardEvent::TYPE);
        game->say(HideBuycardEvent::TYPE);
        for (const RoomTagEnum now : phases) {
            phase(now);
            EXPECT_EQ(sees("countDown"), now != PLAY) << phases.front() << ' ' << now;
            EXPECT_EQ(sees("ballDrawer"), now == PLAY) << phases.front() << ' ' << now;
        }
    }
}

TEST_F(Banners, PleaseWaitCoversTheEntryAndALockedRound) {
    EXPECT_TRUE(sees("please_wait"));
    // The order matters: the first event lifts the cover that stands at entry, the second brings
    // it back, the third lifts it again.
    for (const auto& event : {ShowBuycardEvent::TYPE, ShowPleaseWaitEvent::TYPE, HidePleaseWaitEvent::TYPE}) {
        game->say(event);
        EXPECT_EQ(sees("please_wait"), event == ShowPleaseWaitEvent::TYPE);
    }
}

TEST_F(Banners, ReadyAndGoComeOnceInTheLastSecond) {
    hear(SoundEvent::READY, SoundEvent::GO);
    for (int round = 0; round < 2; ++round) {
        seconds(2);
        game->say(ShowFrozenCardEvent::TYPE);
        wait(1);
        EXPECT_THAT(since(), IsEmpty());
        seconds(1);
        wait(0.5);
        EXPECT_TRUE(sees("ready") && !sees("go"));
        seconds(0);
        wait(1);
        EXPECT_TRUE(sees("go") && !sees("ready"));
        wait(0.5);
        EXPECT_FALSE(sees("go"));
        EXPECT_THAT(since(), ElementsAre("READY", "GO"));
    }
}

TEST_F(Banners, RoundOverStaysUntilTheResultOrTheNextRound) {
    hear(EndGameSequenceEvent::ROUND_OVER_ANIMATION_COMPLETE);
    for (int round = 0; round < 2; ++round) {
        game->say(PlayRoundOverEvent::TYPE);
        wait(3);
        EXPECT_TRUE(sees("round_over"));
        EXPECT_EQ(the("round_over").alpha(), 1);
        // The result starts the banner's leaving, and completion is told once, after more than 0.3
        // seconds.
        game->beans.events().dispatch(UserResultResponseEvent());
        wait(0.3);
        EXPECT_THAT(since(), IsEmpty());
        EXPECT_FALSE(soonSees("round_over"));
        EXPECT_EQ(since().size(), 1u);
    }
    game->say(PlayRoundOverEvent::TYPE);
    game->say(HideRoundOverEvent::TYPE);
    EXPECT_FALSE(soonSees("round_over"));
}

TEST_F(Banners, ALineAboveTheResultsTellsOfTheNextRound) {
    phase(PLAY);
    draw(2);
    game->say(EndGameSequenceEvent::SHOW_ROUND_RESULTS_COUNTDOWN);
    EXPECT_THAT(texts("loading"), ElementsAre("Hurry! You can still join... 4 balls!"));
    draw(3);
    EXPECT_THAT(texts("loading"), ElementsAre("Hurry! You can still join... 1 ball!"));
    model<RoomInfoModel>().nbBingoleft = 2;
    phase(LOCK);
    EXPECT_THAT(texts("loading"), ElementsAre("Next round in: 2 bingos!"));
    // Zero bingos left gives an empty line, not "0 bingos".
    model<RoomInfoModel>().nbBingoleft = 0;
    EXPECT_THAT(texts("loading"), ElementsAre(""));
    seconds(30);
    phase(WAIT);
    EXPECT_THAT(texts("loading"), ElementsAre("Next round in: 29 seconds!"));
    game->say(EndGameSequenceEvent::HIDE_ROUND_RESULTS_COUNTDOWN);
    EXPECT_FALSE(sees("resultCountDown"));
}

} // namespace

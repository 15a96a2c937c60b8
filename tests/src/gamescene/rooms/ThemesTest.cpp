/*
 * Checks what sets the rooms' themes apart: how balls enter the drawer, and how the power-up meter
 * moves. A test enters a room, changes CircleModel or the meter's percentage, lets the loop run
 * and reads the sprites or the pictures that are seen. Many checks fall in the middle of a
 * movement on purpose, since a new value may come before the last one has been played out.
 */
#include "gallery/Round.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/event/app/RoundEvents.h"
#include "tests/src/app/Screen.h"

using namespace bingo;
using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Themes : Screen {
    void enter(Device device, const char* room) { game = &gallery::roundIn(open(device), room); }
    static void wait(double seconds) { Loop::current().run(seconds); }

    /// The balls in sight, from the left.
    std::vector<unsigned> balls() const {
        std::map<double, unsigned> byPlace;
        // Sprites without a ball and those still fading are left out. The map sorts by x, which
        // gives the order from left to right whatever the order of the sprites.
        for (const auto& ball : model<BaseBallDrawerSkin>().circleSprites())
            if (ball->data() && ball->alpha() > 0.99) byPlace[ball->x()] = ball->data()->number;
        std::vector<unsigned> all;
        for (const auto& [x, number] : byPlace) all.push_back(number);
        return all;
    }

    // With 0 seconds a test sees what the new value does at once, before any time has passed.
    void charge(int percent, double seconds) {
        model<GamePowerupModel>().powerupBarPercent = percent;
        wait(seconds);
    }
    std::vector<std::string> seen(std::vector<std::string> names) const {
        // Keeps the order in which the names were given, so results can be compared as lists.
        std::erase_if(names, [this](const auto& name) { return !sees(name); });
        return names;
    }
    auto furniture() const { return seen({"fauteuil", "four", "baignoire", "tv"}); }
    auto buses() const { return seen({"bus", "bus_reverse"}); }
};

TEST_F(Themes, BallsComeInOneASecondAndTheOldestLeaves) {
    for (const char* room : {"classic_bingo", "crovane"}) {
        enter(PHONE, room);
        // Seven balls are added at once but come in one a second: one at 0.9 s, two at 1.9 s and
        // the seventh by 6.9 s. A phone has room for five, so 1 and 2 have left by then.
        for (unsigned ball = 1; ball <= 7; ++ball) model<CircleModel>().addCircle({ball});
        wait(0.9);
        EXPECT_THAT(balls(), ElementsAre(1));
        wait(1);
        EXPECT_THAT(balls(), ElementsAre(2, 1));
        wait(5);
        EXPECT_THAT(balls(), ElementsAre(7, 6, 5, 4, 3));
        // The fifth sprite rests at 120 + 992 = 1112.
        EXPECT_DOUBLE_EQ(model<BaseBallDrawerSkin>().circleSprites()[4]->x(), 120 + 4 * 248);

        // Ball 8 is still waiting when the model is reset, and it must not come in afterwards.
        model<CircleModel>().addCircle({8});
        model<CircleModel>().reset();
        wait(2);
        EXPECT_THAT(balls(), IsEmpty());
    }
}

TEST_F(Themes, ALateJoinShowsSixBallsAtOnceAndATabletFillsUpToEight) {
    enter(TABLET, "thrask");
    // The list starts with the newest ball. Six of the ten are there before any time has passed.
    model<CircleModel>().initCircle({{10}, {9}, {8}, {7}, {6}, {5}, {4}, {3}, {2}, {1}});
    EXPECT_THAT(balls(), ElementsAre(10, 9, 8, 7, 6, 5));
    // Six and three would make nine, but a tablet shows eight, so the oldest in sight, 5, leaves.
    for (const unsigned ball : {11, 12, 13}) model<CircleModel>().addCircle({ball});
    wait(3);
    EXPECT_THAT(balls(), ElementsAre(13, 12, 11, 10, 9, 8, 7, 6));
}

TEST_F(Themes, EveryEntranceEndsWithBallsUprightInTheirSlots) {
    for (const char* room : {"dravel", "quazzle", "tullix", "pemmock", "vessamors", "glimber"}) {
        SCOPED_TRACE(room);
        enter(PHONE, room);
        for (unsigned ball = 1; ball <= 7; ++ball) model<CircleModel>().addCircle({ball});
        // Seven entrances at one a second, with half a second to come to rest. An entrance that
        // turns or scales the ball must have ended at exactly 0 and 1.
        wait(7.5);
        EXPECT_THAT(balls(), ElementsAre(7, 6, 5, 4, 3));
        for (const auto& ball : model<BaseBallDrawerSkin>().circleSprites()) {
            EXPECT_DOUBLE_EQ(ball->scaleX(), 1);
            EXPECT_DOUBLE_EQ(ball->rotation(), 0);
        }
    }
}

TEST_F(Themes, OnThePeaksATabletsOldestBallsFadeByQuarters) {
    enter(TABLET, "vessamors");
    for (unsigned ball = 1; ball <= 10; ++ball) model<CircleModel>().addCircle({ball});
    wait(10);
    std::vector<double> opacities;
    for (const auto& ball : model<BaseBallDrawerSkin>().circleSprites()) opacities.push_back(ball->alpha());
    // Nine sprites for eight places in sight: five are full, three fade by a quarter each, and the
    // ninth has reached 0.
    EXPECT_THAT(opacities, ElementsAre(1, 1, 1, 1, 1, 0.75, 0.5, 0.25, 0));
    EXPECT_EQ(model<BaseBallDrawerSkin>().circleSprites()[7]->x(), 96 + 7 * 160);
}

TEST_F(Themes, MetersComeToRestAsTheirValuesSay) {
    // An empty lit is not the same as dots. Dots claim that nothing is seen; an empty one makes no
    // claim and cuts the movement short.
    struct Value {
        int percent;
        /// Which of the four are seen afterwards; if nothing is said, the next value comes in mid-motion.
        std::string_view lit = {};
    };
    // The first story goes from 100 to 0 for a moment and then to 25, where "x..." demands that
    // neither the old charge nor its broken-off closing has left a card lit.
    const struct {
        const char* room;
        std::vector<std::string> pictures;
        std::vector<Value> values;
    } stories[] = {
        // clang-format off
        {"dravel", {"card_1", "card_2", "card_3", "card_4"},
         {{75, "..x."}, {0, "...."}, {33, "x..."}, {67, "xx.."}, {100, "xx.x"}, {0}, {25, "x..."}}},
        {"dravel", {"red_card"}, {{20, ".xxx"}, {40, ".xxx"}, {100}, {0, "xxxx"}, {50}, {0}, {25, ".xxx"}}},
        {"glimber", {"dollar"}, {{75, "xxx."}, {0, "...."}, {33, "x..."}, {100, "xxxx"}, {0}, {25, "x..."}}},
        {"glimber", {"redsquare"}, {{25, "..."}, {50}, {0, "..."}, {100}, {0}, {33, "..."}}},
        {"pemmock", {"coconutGlow"},
         {{25}, {50, "xx.."}, {100, "xxxx"}, {0}, {25, "x..."}, {100}, {0, "...."}, {67, "xx.."}}},
        {"pemmock", {"halo", "pearl"}, {{25}, {100, "....."}, {0, "....x"}, {100}, {0, "....x"}}},
        {"quazzle", {"quazzle_clap"}, {{33, "x..."}, {75, "xxx."}, {100}, {0, "...."}, {50}, {0}, {25, "x..."}}},
        // A drop puts out only the 4.
        {"tullix", {"nb_1_red", "nb_2_red", "nb_3_red", "nb_4_red"},
         {{33, "...."}, {25}, {50, ".x.."}, {0, ".x.."}, {100, "...x"}, {0, "...."}, {25}, {0}, {25, "x..."}}},
        // clang-format on
    };
    for (bool isPhone = true; const auto& [room, pictures, values] : stories) {
        // The flag turns before its first use, so the first story runs on a tablet, the second on
        // a phone, and so on. Rooms with two stories are thus seen on both.
        enter((isPhone = !isPhone) ? PHONE : TABLET, room);
        for (int step = 0; const auto& [percent, lit] : values) {
            // 3.5 s lets the meter come to rest before it is judged, while 0.15 s leaves it moving
            // when the next value comes.
            charge(percent, lit.empty() ? 0.15 : 3.5);
            std::string shown;
            // The marks of the pictures are joined in the order of the list, one character for
            // each place.
            for (const std::string& picture : pictures) shown += marks("powerUpAnimation/" + picture);
            EXPECT_TRUE(lit.empty() || shown == lit) << room << ", step " << step << ": " << shown;
            ++step;
        }
    }
}

TEST_F(Themes, AMeterClosesOnlyWhatHadOpened) {
    enter(TABLET, "glimber");
    // After 0.2 s the closing is still under way, so the two that were open are in sight. The
    // other two must not flash up just to be closed.
    charge(50, 2), charge(0, 0.2);
    EXPECT_EQ(marks("powerUpAnimation/dollar"), "xx..");
}

TEST_F(Themes, TheClimberJumpsToHisStepAndComesDownFromTheTopAfterTheBurst) {
    enter(PHONE, "vessamors");
    const auto climb = [this] {
        return std::array{the("climber").x(), the("mountain_off").x(),
                          the("mountain_on").parent()->clip()->width};
    };
    // At 75 he is near his step almost at once, so he jumps there and doesn't walk up from the
    // bottom.
    charge(75, 0.04);
    EXPECT_NEAR(the("climber").x(), 112, 5);
    charge(80, 0.6);
    EXPECT_THAT(climb(), ElementsAre(144, -120, 210));
    // For 0.75 s nothing moves, as the burst comes first. At 0.85 s the mountain is beyond -250,
    // further than at 80, so the way down begins at the top; by 1.35 s it has come to rest at the
    // bottom.
    charge(0, 0.75);
    EXPECT_THAT(climb(), ElementsAre(144, -120, 210));
    wait(0.1);
    EXPECT_LT(the("mountain_off").x(), -250);
    wait(0.5);
    EXPECT_THAT(climb(), ElementsAre(16, 0, 0));

    // The descent is broken off after 0.3 s by a new charge, which must still end at the place for
    // 25 and without the glow of the full meter.
    charge(100, 1);
    charge(0, 0.3);
    charge(25, 2);
    EXPECT_THAT(climb(), ElementsAre(64, 0, 124));
    EXPECT_FALSE(sees("powerUpAnimation/glow"));
}

TEST_F(Themes, OnlyAPhonesMeterGivesWayWhileCardsAreOnSale) {
    for (const Device device : {PHONE, TABLET}) {
        enter(device, "classic_bingo");
        game->say(ShowBuycardEvent::TYPE);
        // The sale hides the meter on a phone alone; entering the game brings it back. The later
        // event hides it on both devices.
        EXPECT_EQ(sees("powerUpAnimation"), device == TABLET);
        game->say(EnterGameEvent::TYPE);
        EXPECT_TRUE(sees("powerUpAnimation"));
        game->say(GameSceneEvent::HIDE_POWERUP_ANIMATION);
        EXPECT_FALSE(sees("powerUpAnimation"));
    }
}

TEST_F(Themes, ItemsOpenAtTheirStepsStandAboveThemAndCloseInTurn) {
    enter(PHONE, "crovane");
    // The second round runs on the same meter, so an item that closing had left shrunk or shifted
    // would be found out.
    for (int round = 0; round < 2; ++round) {
        charge(33, 0);
        EXPECT_THAT(furniture(), ElementsAre("fauteuil"));
        charge(75, 0);
        EXPECT_THAT(furniture(), ElementsAre("fauteuil", "four"));
        wait(0.2);
        EXPECT_TRUE(sees("glow_titre"));
        charge(100, 2);
        EXPECT_THAT(furniture(), ElementsAre("fauteuil", "four", "baignoire", "tv"));
        // At rest the item has to be back at its own size after the opening movement.
        EXPECT_NEAR(the("baignoire").width(), 126, 0.01);
        charge(0, 0.75);
        // The two that opened last are gone first; a second later the others and the effects are
        // gone as well.
        EXPECT_THAT(furniture(), ElementsAre("fauteuil", "four"));
        wait(1);
        EXPECT_THAT(seen({"fauteuil", "glow", "explosion", "etoile", "cercle", "glow_titre"}), IsEmpty());
    }
}

TEST_F(Themes, AChargeThatRisesWhileTheMeterClosesBeginsFromEmpty) {
    enter(TABLET, "crovane");
    charge(100, 2);
    // The closing has run for just 0.1 s when the new charge comes. The items of the full meter
    // must not stay behind beside the one for 25.
    charge(0, 0.1);
    charge(25, 2);
    EXPECT_THAT(furniture(), ElementsAre("fauteuil"));

    enter(TABLET, "thrask");
    charge(100, 2);
    charge(0, 0.1);
    // At 33 no bus belongs on the stage, so one seen here would be left over from the full charge.
    charge(33, 1);
    EXPECT_THAT(buses(), IsEmpty());
}

TEST_F(Themes, EachSceneSetsItsOwnStageAndIsCutOffByTheNextValue) {
    enter(PHONE, "thrask");
    // Looks right after the start, while the scene's opening position can still be read. A second
    // later the other bus has taken over and rests at 90.
    charge(75, 0.04);
    EXPECT_EQ(the("bus_reverse").x(), 94);
    EXPECT_TRUE(sees("bus_reverse"));
    wait(1);
    EXPECT_THAT(buses(), ElementsAre("bus"));
    EXPECT_EQ(the("bus").x(), 90);

    charge(100, 0.2);
    // The bus is caught in mid-drive. If the scene for 100 went on after the next value, it would
    // have moved by the time it is compared.
    const double stopped = the("bus_reverse").x();
    charge(90, 1);
    EXPECT_EQ(the("bus_reverse").x(), stopped);
    charge(0, 0.4);
    EXPECT_THAT(buses(), IsEmpty());
}

} // namespace

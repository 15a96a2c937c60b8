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
        for (const auto& ball : model<IBallDrawerSkin>().circleSprites())
            if (ball->data() && ball->alpha() > 0.99) byPlace[ball->x()] = ball->data()->number;
        std::vector<unsigned> all;
        for (const auto& [x, number] : byPlace) all.push_back(number);
        return all;
    }

    void charge(int percent, double seconds) {
        model<GamePowerupModel>().powerupBarPercent = percent;
        wait(seconds);
    }
    std::vector<std::string> seen(std::vector<std::string> names) const {
        std::erase_if(names, [this](const auto& name) { return !sees(name); });
        return names;
    }
    auto furniture() const { return seen({"fauteuil", "four", "baignoire", "tv"}); }
    auto buses() const { return seen({"bus", "bus_reverse"}); }
};

TEST_F(Themes, BallsComeInOneASecondAndTheOldestLeaves) {
    for (const char* room : {"classic_bingo", "crovane"}) {
        enter(PHONE, room);
        for (unsigned ball = 1; ball <= 7; ++ball) model<CircleModel>().addCircle({ball});
        wait(0.9);
        EXPECT_THAT(balls(), ElementsAre(1));
        wait(1);
        EXPECT_THAT(balls(), ElementsAre(2, 1));
        wait(5);
        EXPECT_THAT(balls(), ElementsAre(7, 6, 5, 4, 3));
        EXPECT_DOUBLE_EQ(model<IBallDrawerSkin>().circleSprites()[4]->x(), 120 + 4 * 248);

        model<CircleModel>().addCircle({8});
        model<CircleModel>().reset();
        wait(2);
        EXPECT_THAT(balls(), IsEmpty());
    }
}

TEST_F(Themes, ALateJoinShowsSixBallsAtOnceAndATabletFillsUpToEight) {
    enter(TABLET, "thrask");
    model<CircleModel>().initCircle({{10}, {9}, {8}, {7}, {6}, {5}, {4}, {3}, {2}, {1}});
    EXPECT_THAT(balls(), ElementsAre(10, 9, 8, 7, 6, 5));
    for (const unsigned ball : {11, 12, 13}) model<CircleModel>().addCircle({ball});
    wait(3);
    EXPECT_THAT(balls(), ElementsAre(13, 12, 11, 10, 9, 8, 7, 6));
}

TEST_F(Themes, OnlyAPhonesMeterGivesWayWhileCardsAreOnSale) {
    for (const Device device : {PHONE, TABLET}) {
        enter(device, "classic_bingo");
        game->say(ShowBuycardEvent::TYPE);
        EXPECT_EQ(sees("powerUpAnimation"), device == TABLET);
        game->say(EnterGameEvent::TYPE);
        EXPECT_TRUE(sees("powerUpAnimation"));
        game->say(GameSceneEvent::HIDE_POWERUP_ANIMATION);
        EXPECT_FALSE(sees("powerUpAnimation"));
    }
}

TEST_F(Themes, ItemsOpenAtTheirStepsStandAboveThemAndCloseInTurn) {
    enter(PHONE, "crovane");
    for (int round = 0; round < 2; ++round) {
        charge(33, 0);
        EXPECT_THAT(furniture(), ElementsAre("fauteuil"));
        charge(75, 0);
        EXPECT_THAT(furniture(), ElementsAre("fauteuil", "four"));
        wait(0.2);
        EXPECT_TRUE(sees("glow_titre"));
        charge(100, 2);
        EXPECT_THAT(furniture(), ElementsAre("fauteuil", "four", "baignoire", "tv"));
        EXPECT_NEAR(the("baignoire").width(), 126, 0.01);
        charge(0, 0.75);
        EXPECT_THAT(furniture(), ElementsAre("fauteuil", "four"));
        wait(1);
        EXPECT_THAT(seen({"fauteuil", "glow", "explosion", "etoile", "cercle", "glow_titre"}), IsEmpty());
    }
}

TEST_F(Themes, AChargeThatRisesWhileTheMeterClosesBeginsFromEmpty) {
    enter(TABLET, "crovane");
    charge(100, 2);
    charge(0, 0.1);
    charge(25, 2);
    EXPECT_THAT(furniture(), ElementsAre("fauteuil"));

    enter(TABLET, "thrask");
    charge(100, 2);
    charge(0, 0.1);
    charge(33, 1);
    EXPECT_THAT(buses(), IsEmpty());
}

TEST_F(Themes, EachSceneSetsItsOwnStageAndIsCutOffByTheNextValue) {
    enter(PHONE, "thrask");
    charge(75, 0.04);
    EXPECT_EQ(the("bus_reverse").x(), 94);
    EXPECT_TRUE(sees("bus_reverse"));
    wait(1);
    EXPECT_THAT(buses(), ElementsAre("bus"));
    EXPECT_EQ(the("bus").x(), 90);

    charge(100, 0.2);
    const double stopped = the("bus_reverse").x();
    charge(90, 1);
    EXPECT_EQ(the("bus_reverse").x(), stopped);
    charge(0, 0.4);
    EXPECT_THAT(buses(), IsEmpty());
}

} // namespace

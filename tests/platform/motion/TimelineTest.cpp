/*
 * Checks timelines: steps placed at times, played by a loop whose frames the tests choose. at()
 * sets the time where the next steps begin, to() and its kin place a step there without moving it,
 * and then() goes on to the end of what was added. The recurring rule is that the look at a given
 * time depends on that time alone, whether it was reached in small frames, in one long frame or by
 * a jump, while calls run once and only for time that was played.
 */
#include "platform/motion/Timeline.h"
#include "platform/display/Container.h"
#include "platform/display/FrameClip.h"

#include <gtest/gtest.h>

#include <cmath>
#include <random>

using namespace platform;

namespace {

// The fixture is itself the owner of the timelines, which is why they are given this. Calls made
// with add() leave their text in log, so a test can read which ones ran and in what order.
struct Timelines : testing::Test, Owner {
    Loop loop;
    std::string log;

    std::shared_ptr<Quad> thing() { return make<Quad>(10, 10, 0xFFFFFF); }
    std::shared_ptr<Quad> hidden() {
        const auto made = thing();
        made->setAlpha(0);
        return made;
    }
    auto add(std::string text) {
        return [this, text] { log += text; };
    }
    // Ends the ties while loop and log still exist, as the calls write to log through this.
    ~Timelines() override { endTies(); }
};

/// A lock that opens and closes, and a gleam over open locks that puts their glow out.
struct Locks : Timelines {
    std::shared_ptr<Quad> dial = thing(), glow = hidden();
    Timeline turning{this}, gleam{this};

    // Times of the whole run: the dial turns from 0.01 to 0.51, the glow lights at 0.761, "open"
    // is at 1, the dial turns on from 1.2 to 1.5, and "closed" is at 3.1. Rotations of 720 and 900
    // are whole turns plus 0 and 180, so the tests compare remainders.
    Locks() {
        dial->setRotation(180);
        turning.to(dial, 0.01, {.rotation = 180})
            .at(0.01)
            .to(dial, 0.5, {.rotation = 720})
            .at(0.761)
            .to(glow, 0.01, {.alpha = 1})
            .at(1)
            .label("open")
            .at(1.2)
            .to(dial, 0.3, {.rotation = 900})
            .at(3.1)
            .label("closed");
        gleam.at(1.1).to(glow, 0.01, {.alpha = 0}, quintIn);
    }
};

TEST_F(Locks, EndDarkWhenTheGlowWasPutOutMeanwhile) {
    turning.play(0, "open");
    loop.run(1);
    EXPECT_EQ(std::remainder(dial->rotation(), 360), 0);
    EXPECT_EQ(glow->alpha(), 1);
    gleam.play();
    // Had this written the look of "open" again, the glow would be lit once more against the
    // gleam.
    turning.hold("open"); // stands there: writes nothing
    loop.run(1.2);
    EXPECT_EQ(glow->alpha(), 0);
    turning.play("open", "closed");
    loop.run(3);
    // Half a turn may come out as 180 or -180, hence the absolute value.
    EXPECT_EQ(std::abs(std::remainder(dial->rotation(), 360)), 180);
    EXPECT_EQ(glow->alpha(), 0);
}

TEST_F(Locks, ThatNeverOpenedCloseFromTheOpenLookAndStayLit) {
    // A play from a label first shows all steps before it as done, so the glow is lit though its
    // step never ran.
    turning.play("open", "closed");
    EXPECT_EQ(glow->alpha(), 1);
    EXPECT_EQ(std::remainder(dial->rotation(), 360), 0);
    loop.run(3);
    EXPECT_EQ(std::abs(std::remainder(dial->rotation(), 360)), 180);
    EXPECT_EQ(glow->alpha(), 1);
    turning.play(0, "open"); // the next opening starts from rest
    EXPECT_EQ(glow->alpha(), 0);
    EXPECT_EQ(dial->rotation(), 180);
    turning.hold("open"); // doesn't end the play
    loop.run(0.5);
    EXPECT_EQ(glow->alpha(), 0);
    loop.run(0.5);
    EXPECT_EQ(glow->alpha(), 1);
}

/// A climb in steps, each of which ends by itself where the next begins, and a way back.
struct Climb : Timelines {
    std::shared_ptr<Quad> climber = thing();
    Timeline climb{this};

    // Steps 1 and 2 take 0.4 seconds each and step 3 takes 0.5, so the labels stand at 0, 0.4, 0.8
    // and 1.3. Each rest() has the same time as the label after it, but is added first and so
    // belongs to the step that ends there.
    Climb() {
        climb.label("1").to(climber, 0.4, {.x = 64}, linear).then().call(&Climb::rest);
        climb.label("2").to(climber, 0.4, {.x = 112, .width = 20}, linear).then().call(&Climb::rest);
        climb.label("3")
            .fromTo(climber, 0.5, {.y = 7}, {.x = 144, .y = 70}, linear)
            .then()
            .call(&Climb::rest);
        climb.label("back").to(climber, 0.5, {.x = 0, .y = 0, .width = 10}, linear);
    }
    void rest() { climb.pause(); }
};

TEST_F(Climb, StopsExactlyAtTheNextLabelHoweverLongTheFrame) {
    climb.play("2");
    EXPECT_EQ(climber->x(), 64);
    // Half of the way from 64 to 112 is 88. The next frame is far too long, yet rest() stops the
    // climb at 0.8, before step 3 can set its start value of y to 7.
    loop.step(0.2);
    EXPECT_EQ(climber->x(), 88);
    loop.step(5);
    EXPECT_EQ(climber->x(), 112);
    EXPECT_EQ(climber->y(), 0); // what starts there hasn't begun
    EXPECT_FALSE(climb.running());
    climb.play("4"); // unknown
    EXPECT_FALSE(climb.running());
    climb.play("3");
    loop.run(1);
    EXPECT_EQ(climber->x(), 144);
    EXPECT_EQ(climber->y(), 70);
    climb.play("1"); // back: start values return
    EXPECT_EQ(climber->x(), 0);
    EXPECT_EQ(climber->width(), 10);
    // The rest() calls on the way are jumped over; if they ran, they would pause the climb before
    // it started.
    climb.play("back"); // ahead: all between is shown as done
    EXPECT_EQ(climber->x(), 144);
    EXPECT_EQ(climber->width(), 20);
    loop.run(0.5);
    EXPECT_EQ(climber->x(), 0);
    EXPECT_FALSE(climb.running());
}

// Builds random timelines with overlapping steps and compares four ways to the same time. The
// fixed seed gives the same timelines in each run, so the round printed with a failure can be
// found again.
TEST_F(Timelines, LookTheSameAtATimeHoweverItWasReached) {
    std::minstd_rand chance(7);
    const auto some = [&](int below) { return static_cast<double>(chance() % below); };
    for (int round = 0; round < 50; ++round) {
        std::vector<std::shared_ptr<Quad>> things{thing(), thing(), thing()};
        Timeline line(this);
        for (int i = 0; i < 30; ++i) {
            line.at(some(20) / 10);
            const auto& one = things[chance() % 3];
            const double seconds = some(8) / 10;
            switch (chance() % 5) {
            case 0:
                line.to(one, seconds, {.x = some(100)});
                break;
            case 1:
                line.to(one, seconds, {.x = by(some(100)), .alpha = some(10) / 10}, linear);
                break;
            case 2:
                line.fromTo(one, seconds, {.y = some(50)}, {.y = some(100), .alpha = some(10) / 10});
                break;
            case 3:
                line.to(things, seconds, {.width = some(100) + 1, .rotation = some(1000)}, cubicIn);
                break;
            case 4:
                line.to({things[0], things[2]}, seconds, {.tint = some(0xFFFFFF)}, linear);
                break;
            }
        }
        // At most 2.49, so the 3 seconds run below always reach it.
        const double time = some(250) / 100;
        // The look as text, in thousandths, so that tiny rounding differences don't count. Adding
        // 0.5 to the rotation keeps whole degrees away from the edge of the remainder: 180 and
        // -180 both give -179.5.
        const auto look = [&] {
            std::string text;
            for (const auto& one : things)
                for (const double value :
                     {one->x(), one->y(), one->width(), std::remainder(one->rotation() + 0.5, 360),
                      one->alpha(), static_cast<double>(one->tint())})
                    text += std::to_string(std::lround(value * 1000)) + " ";
            return text;
        };
        const std::string rest = look();
        line.play(0, time);
        loop.run(3);
        const std::string expected = look();
        // Going back to the start must also restore values that no step had touched before its
        // first play.
        line.rewind();
        EXPECT_EQ(look(), rest) << round;
        line.play(0, time);
        loop.step(3);
        EXPECT_EQ(look(), expected) << round << " in one frame";
        line.play();
        loop.run(1);
        // One second in, the play is cut off and set to the time, which may lie ahead or behind.
        line.stop(time);
        EXPECT_EQ(look(), expected) << round << " jumped to from the middle";
        line.forward();
        loop.run(3);
        line.hold(time);
        EXPECT_EQ(look(), expected) << round << " jumped back to";
    }
}

TEST_F(Timelines, CallOnceAndNeverForWhatIsJumpedOver) {
    Timeline steps(this);
    steps.call(add("0")).label("a").at(0.1).call(add("1")).at(0.6).call(add("2")).label("b");
    steps.at(0.61).call(add("3")).at(1.3).call(add("4")).label("c").at(2).label("later");
    // The label at 2 doesn't lengthen the timeline; the last call does.
    EXPECT_EQ(steps.length(), 1.3);
    steps.play();
    loop.step(0.5);
    loop.step(0.5);
    // A frame of no length must not repeat the calls of the time it stands at.
    loop.step(0);
    EXPECT_EQ(log, "0123");
    log.clear();
    steps.rewind();
    steps.play("b"); // the call at its very time belongs to the step before
    loop.step(9);
    EXPECT_EQ(log, "34");
    log.clear();
    // Both labels share their time with a call placed before them. So "0" lies before the start
    // and is skipped, while "2" still belongs to the stretch that ends at "b".
    steps.play("a", "b");
    loop.step(9);
    EXPECT_EQ(log, "12");
    log.clear();
    steps.play();
    loop.step(0.2);
    steps.kill();
    loop.step(9);
    EXPECT_EQ(log, "01");
}

TEST_F(Timelines, RunBackWithoutTheEndCallAndStartAgain) {
    const auto ring = hidden(), mark = hidden();
    Timeline daub(this);
    daub.set(ring, {.scale = 0, .alpha = 1})
        .to(ring, 0.1, {.scale = 1.5})
        .at(0.1)
        .to(ring, 0.2, {.scale = 0.3, .alpha = 0})
        .at(0.2)
        .to(mark, 0.01, {.alpha = 1})
        .then()
        .at(0.3)
        .call(add("done"));
    daub.play();
    loop.run(0.3);
    EXPECT_EQ(log, "done");
    EXPECT_EQ(mark->alpha(), 1);
    EXPECT_EQ(ring->scaleX(), 0.3);
    daub.reverse();
    // Back from 0.3 to 0.15: the mark, lit at 0.2, is dark again and the ring is partway between
    // 1.5 and 0.3.
    loop.run(0.15);
    EXPECT_EQ(mark->alpha(), 0);
    EXPECT_GT(ring->scaleX(), 0.3);
    loop.run(0.2);
    EXPECT_FALSE(daub.running());
    // Before the start even set() is undone, so the ring has the scale and alpha it was made with.
    EXPECT_EQ(ring->scaleX(), 1);
    EXPECT_EQ(ring->alpha(), 0);
    daub.play();
    loop.run(0.1);
    EXPECT_EQ(ring->scaleX(), 1.5);
    daub.reverse();
    loop.run(0.05);
    // Turning forward again passes the end once more, which gives the second "done"; the way back
    // gave none.
    daub.play();
    loop.run(0.3);
    EXPECT_EQ(log, "donedone");
}

TEST_F(Timelines, PauseAsATreeOfLoops) {
    const auto wheel = thing(), arrow = thing(), glow = hidden();
    // These three have no owner of their own; they are played as parts of the one that has.
    Timeline turn, bob, blink;
    turn.to(wheel, 0.7, {.rotation = 360}, linear).then().to(wheel, 0.7, {.rotation = 90}, linear).repeat();
    bob.to(arrow, 0.4, {.y = by(46)}, linear).alternate();
    blink.call(add("!")).to(glow, 0.1, {.alpha = 1}).repeat(0, 0.9);
    Timeline all(this);
    all.at(1).add(turn).at(1.1).add(bob).at(2).add(blink);
    EXPECT_EQ(all.length(), std::numeric_limits<double>::infinity());
    all.play();
    loop.run(1.35);
    // At 1.35 the wheel is 0.35 into its 0.7, half a turn. The arrow is 0.25 into its 0.4: 46 *
    // 0.25 / 0.4 = 28.75.
    EXPECT_NEAR(wheel->rotation(), 180, 1e-3);
    EXPECT_NEAR(arrow->y(), 28.75, 1e-3);
    all.pause();
    loop.run(60);
    EXPECT_NEAR(wheel->rotation(), 180, 1e-3);
    all.resume();
    loop.run(0.35); // 1.7
    // A full turn reads as 0. The arrow has been under way for 0.6, so it is halfway back, at 23.
    EXPECT_NEAR(wheel->rotation(), 0, 1e-3);
    EXPECT_NEAR(arrow->y(), 23, 1e-3);
    loop.run(2.5); // 4.2
    // The wheel's round takes 1.4, so 3.2 seconds after its start it is 0.4 into the third. The
    // blink takes 0.1 and waits 0.9, so it called at 2, 3 and 4.
    EXPECT_NEAR(wheel->rotation(), 360 * 0.4 / 0.7, 1e-3);
    EXPECT_EQ(log, "!!!");
    EXPECT_EQ(glow->alpha(), 1);
    all.rewind();
    EXPECT_EQ(wheel->rotation(), 0);
    EXPECT_EQ(arrow->y(), 0);
    EXPECT_EQ(glow->alpha(), 0);
    EXPECT_EQ(log, "!!!");
}

TEST_F(Timelines, AreAppendedNestedAndRepeated) {
    const auto chip = thing();
    // Lasts 0.12 + 0.26 = 0.38 seconds; the call at 0.22 lies within. The timeline is returned by
    // value and added to another.
    const auto hop = [&](double x) {
        Timeline one;
        one.call(add("spin "))
            .to(chip, 0.12, {.x = x - 30})
            .at(0.12)
            .to(chip, 0.26, {.x = x})
            .at(0.22)
            .call(add("bounce "));
        return one;
    };
    Timeline fall(this);
    fall.at(0.2).call(add("bounce ")).at(0.21);
    for (int i = 1; i <= 12; ++i) fall.add(hop(86 * i)).then();
    fall.to(chip, 0.1, {.y = by(-8)}).then().to(chip, 0.1, {.y = by(8)});
    EXPECT_NEAR(fall.length(), 0.21 + 12 * 0.38 + 0.2, 1e-9);
    Timeline drop(this);
    drop.at(0.8).add(fall).then(add("end"));
    drop.play();
    // Ends in the middle of the seventh hop, which leads from 86 * 6 to 86 * 7.
    loop.step(0.8 + 0.21 + 0.38 * 6.5);
    EXPECT_GT(chip->x(), 86 * 6);
    EXPECT_LT(chip->x(), 86 * 7);
    loop.step(60);
    EXPECT_EQ(chip->x(), 86 * 12);
    // The two relative steps cancel out, -8 and then +8.
    EXPECT_EQ(chip->y(), 0);
    // Only "bounce " has a b: one from the start of the fall and one from each of the 12 hops.
    // Likewise only "spin " has an s.
    EXPECT_EQ(std::count(log.begin(), log.end(), 'b'), 13);
    EXPECT_EQ(std::count(log.begin(), log.end(), 's'), 12);
    EXPECT_TRUE(log.ends_with(" end"));

    Timeline bounce(this); // five passes end above
    // The delay and five passes of 0.1 make 0.7. After 0.4 two passes are over and the chip is
    // back; the odd fifth leaves it above.
    bounce.to(chip, 0.1, {.y = by(-8)}).alternate(5).delay(0.2).then(add("!"));
    EXPECT_EQ(bounce.length(), 0.7);
    bounce.play();
    loop.run(0.4);
    EXPECT_EQ(chip->y(), 0);
    loop.run(0.3);
    EXPECT_EQ(chip->y(), -8);
    EXPECT_TRUE(log.ends_with("!"));
}

// When two timelines move the same property, the later play takes it over from its present value.
// The start found that way serves for this run only and isn't kept for the next.
TEST_F(Timelines, TakeAPropertyOverFromWhereItStandsForThisRunOnly) {
    const auto box = hidden();
    Timeline in(this), out(this);
    in.to(box, 1, {.x = 100, .alpha = 1}, linear);
    out.to(box, 1, {.alpha = 0}, linear);
    in.play();
    loop.run(0.5);
    out.play();
    loop.run(0.5);
    // The way out began at 0.5 and is half done. The tolerance leaves room for the frame in which
    // the change of hands falls.
    EXPECT_NEAR(box->alpha(), 0.25, 0.02);
    EXPECT_EQ(box->x(), 100); // the other's further properties went on
    loop.run(0.5);
    in.play();
    loop.run(1);
    EXPECT_EQ(box->alpha(), 1);
    out.play(); // it kept no half-way start
    loop.run(0.5);
    // Started from the full 1 this time; with the earlier start of 0.5 it would be 0.25.
    EXPECT_NEAR(box->alpha(), 0.5, 1e-6);
    in.play();
    loop.run(0.5);
    EXPECT_NEAR(box->alpha(), 0.75, 0.02);
    out.play(); // nor does a replay jump
    loop.step(0);
    EXPECT_NEAR(box->alpha(), 0.75, 0.02);
    loop.run(1);

    // The second step takes over at 0.3, where y is 30, and needs 0.1 to reach 0, so y is 15 at
    // 0.35. One frame of 0.35 must find that start as well as 35 small ones do.
    Timeline own(this); // within one timeline, whatever the frames
    own.to(box, 0.4, {.y = 40}, linear).at(0.3).to(box, 0.1, {.y = 0}, linear);
    for (const double frame : {0.35, 0.01}) {
        own.play();
        // The small margin keeps rounding in the sum from adding one frame too many.
        for (double time = 0; time < 0.35 - 1e-9; time += frame) loop.step(frame);
        EXPECT_NEAR(box->y(), 15, 1e-6);
    }
}

TEST_F(Timelines, ApplyEverySwitchOfAFrameInOrder) {
    const auto lamp = hidden(), flag = thing();
    flag->setTint(0x102030);
    flag->setRotation(-270);
    std::string values;
    Timeline show(this);
    show.to(lamp, 0.001, {.alpha = 1})
        .at(0.001)
        .to(lamp, 0.01, {.width = 20})
        .at(0.02)
        .to(lamp, 0.001, {.alpha = 0.5});
    // The rotation of -270 is the same as 90, and halfway from there to 180 is 135. The tint is
    // mixed by channel: 10 to 30, 20 to 40 and 30 to 10 give 20, 30 and 20 in hex.
    show.at(0).to(flag, 1, {.rotation = 180, .tint = 0x304010, .visible = false}, linear);
    show.at(0).number([&](double value) { values += std::to_string(std::lround(value)) + " "; }, 1, 0, 4,
                      linear);
    show.play();
    // One frame passes all three lamp steps. Their short changes must be applied in order, or the
    // alpha could end at 1 instead of 0.5.
    loop.step(0.5);
    EXPECT_EQ(lamp->alpha(), 0.5);
    EXPECT_EQ(lamp->width(), 20);
    EXPECT_EQ(flag->rotation(), 135); // from 90
    EXPECT_EQ(flag->tint(), 0x203020u);
    EXPECT_TRUE(flag->visible()); // changes at the end
    loop.step(0.5);
    EXPECT_FALSE(flag->visible());
    EXPECT_EQ(values, "2 4 ");
}

TEST_F(Timelines, GoOnFromTheTimeOfACallNotOfItsFrame) {
    const auto box = thing();
    Timeline first(this), second(this);
    second.to(box, 1, {.x = 100}, linear);
    first.at(0.3)
        .call([&] { second.play(); })
        .at(0.5)
        .call([&] { first.pause(); })
        .to(box, 1, {.y = 100}, linear);
    first.play();
    // The second timeline starts at 0.3 within a frame of 0.8 and gets the remaining 0.5, so x is
    // 50. The first stops at 0.5, so the step that begins there does nothing until it is resumed.
    loop.step(0.8);
    EXPECT_NEAR(box->x(), 50, 1e-6);
    EXPECT_EQ(box->y(), 0); // stopped at the call's own time
    first.resume();
    loop.step(0.5);
    EXPECT_NEAR(box->y(), 50, 1e-6);
}

TEST_F(Timelines, EndWithTheirOwnerAndObjectAndSurviveTheirCalls) {
    struct Popup final : Container {
        explicit Popup(std::string& log) : log(log) {}
        void open() { tween(this, 0.3, {.alpha = 0}).then(&Popup::gone); }
        void gone() {
            log += "gone";
            // Takes the popup from its parent during its own call, so the timeline must get
            // through the end of its object here.
            removeFromParent();
        }
        std::string& log;
    };
    const auto stage = make<Container>();
    stage->add<Popup>(log)->open();
    loop.run(0.3);
    EXPECT_EQ(log, "gone");
    EXPECT_EQ(stage->size(), 0u);
    stage->add<Popup>(log)->open();
    // The popup goes before its tween ends, so its call never comes.
    stage->removeAll();
    loop.run(0.3);
    EXPECT_EQ(log, "gone");

    auto star = thing();
    tween(this, star, 0.3, {.x = 5}).then(add("!"));
    // Here only the moved object goes. The owner is still there, so the call comes at the end all
    // the same.
    star.reset();
    loop.run(0.3);
    EXPECT_EQ(log, "gone!");
    Timeline again(this);
    again.at(0.1).call([&] {
        // The call kills the timeline it runs in, then fills and plays it anew; the new steps must
        // outlast the end of the old call.
        again.kill();
        again.at(0.1).call(add("?"));
        again.play();
    });
    again.play();
    loop.step(1);
    loop.step(1);
    EXPECT_EQ(log, "gone!?");
    // A call needs an owner, and a member function needs one of its own class: the fixture is no
    // Popup.
    EXPECT_THROW(Timeline().at(1).call(add("")).play(), std::logic_error);
    EXPECT_THROW(again.call(&Popup::gone), std::logic_error);
}

TEST(Eases, GoFromStartToEndOnTheirWay) {
    const struct {
        Ease ease;
        double quarter, half;
    } eases[] = {{linear, 0.25, 0.5},           {quadOut, 0.4375, 0.75},
                 {quadInOut, 0.125, 0.5},       {cubicIn, 0.015625, 0.125},
                 {quintIn, 0.000977, 0.03125},  {circOut, 0.661438, 0.866025},
                 {sineOut, 0.382683, 0.707107}, {expoOut, 0.823223, 0.96875},
                 {backOut, 0.817410, 1.087698}, {elasticOut, 0.911612, 1.015625},
                 {elasticInOut, 0.011970, 0.5}, {bounceOut, 0.472656, 0.765625},
                 {bounceInOut, 0.117188, 0.5}};
    // The values at a quarter and a half tell the curves apart. They may leave the range from 0 to
    // 1 on their way, as backOut does with 1.087698.
    for (const auto& [ease, quarter, half] : eases) {
        EXPECT_NEAR(ease(0), 0, 1e-3);
        EXPECT_NEAR(ease(0.25), quarter, 1e-5);
        EXPECT_NEAR(ease(0.5), half, 1e-5);
        EXPECT_NEAR(ease(1), 1, 1e-9);
    }
    const Ease jitter = rough(1, 20, bounceInOut);
    EXPECT_EQ(jitter(0), 0);
    EXPECT_EQ(jitter(1), 1);
    // Only the ends of a rough ease are exact; in between, the test allows a wide band around the
    // curve beneath, which is at 0.5 here.
    EXPECT_NEAR(jitter(0.5), 0.5, 0.45);
}

} // namespace

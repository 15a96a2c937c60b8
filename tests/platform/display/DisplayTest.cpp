/*
 * Checks the display tree without drawing it: sizes, places, order of children, touches, events,
 * frame clips, particles and tiled patterns. Objects are built from plain textures of which only
 * the size matters, and positions are compared after mapping them to the stage. Tests with a Loop
 * let time pass by hand, so that clips and particles reach a known state.
 */
#include "platform/display/FrameClip.h"
#include "platform/display/Particles.h"
#include "platform/display/Patterns.h"
#include "platform/display/Stage.h"

#include <gmock/gmock.h>

using namespace platform;
using testing::DoubleNear;

namespace {

Texture sized(double width, double height) { return Texture::ofColor(width, height, 0xFFFFFF); }

void expectAt(Point point, double x, double y) {
    EXPECT_THAT(point.x, DoubleNear(x, 1e-9));
    EXPECT_THAT(point.y, DoubleNear(y, 1e-9));
}

TEST(Sizes, AreWrittenFromTheNaturalSize) {
    const auto image = make<Image>(sized(40, 20));
    image->setX(100);
    // Each width is worked out from the natural 40 and not from the current one, so the image
    // comes back from 0. A negative width mirrors it to the left: -60 puts the left edge at 100 -
    // 60 = 40.
    for (const double width : {80.0, 0.0, 20.0, -60.0, 30.0}) {
        image->setWidth(width);
        EXPECT_EQ(image->width(), std::abs(width));
        EXPECT_EQ(image->bounds().x, width < 0 ? 100 + width : 100);
    }
    // A new texture is stretched into the old natural size of 40 by 20; only fitTexture() takes
    // over its own 8 by 8.
    image->setTexture(sized(8, 8));
    EXPECT_EQ(image->width(), 30);
    EXPECT_EQ(image->height(), 20);
    image->fitTexture();
    EXPECT_EQ(image->height(), 8);
}

TEST(Sizes, OfAContainerAreTheUnionOfItsChildren) {
    const auto box = make<Container>();
    box->setWidth(50);
    EXPECT_EQ(box->width(), 0);
    box->add<Image>(sized(10, 10))->setPosition(-5, 0);
    const auto hidden = box->add<Image>(sized(10, 10));
    hidden->setPosition(20, 30);
    hidden->setVisible(false);
    box->add<Container>()->setPosition(500, 500);
    // The hidden child counts and the empty container at 500 does not: x runs from -5 to 30 and y
    // from 0 to 40. So a size of 70 by 20 means scales of 2 and 0.5.
    EXPECT_EQ(box->naturalBounds(), (Rect{-5, 0, 35, 40}));
    box->setSize(70, 20);
    EXPECT_EQ(box->scaleX(), 2);
    EXPECT_EQ(box->scaleY(), 0.5);
    box->alignPivot(0.5, 0.5);
    // The pivot goes to the middle of the bounds, -5 + 35 / 2 = 12.5 and 40 / 2 = 20, and lands on
    // the box's position.
    expectAt(box->toStage({12.5, 20}), 0, 0);
}

TEST(Places, AreScaledThenSkewedThenTurnedAboutThePivot) {
    const auto outer = make<Container>();
    outer->setPosition(100, 50);
    const auto quad = outer->add<Quad>(10, 10, 0);
    quad->setPivot(10, 0);
    quad->setScale(2, 3);
    quad->setRotation(90);
    expectAt(quad->toStage({10, 0}), 100, 50);
    // From the pivot the point lies at (-10, 0), scaled (-20, 0), turned by 90 degrees (0, -20),
    // which gives 50 - 20 = 30.
    expectAt(quad->toStage({0, 0}), 100, 30);
    expectAt(quad->toStage({10, 10}), 70, 50);
    quad->setRotation(0);
    quad->setSkewX(45);
    // The skew turns the y axis and keeps its length: 30 units down become about 21.2 to the left
    // and 21.2 down.
    expectAt(quad->toStage({10, 10}), 100 - 30 * std::sqrt(0.5), 50 + 30 * std::sqrt(0.5));
    expectAt(quad->fromStage(quad->toStage({3, 4})), 3, 4);
}

TEST(Containers, MoveAndOrderTheirChildren) {
    const auto box = make<Container>(), other = make<Container>();
    const auto named = [&](const char* name) {
        const auto child = make<Container>();
        child->setName(name);
        return child;
    };
    const auto order = [&] {
        std::string names;
        for (const auto& child : box->children()) names += child->name();
        return names;
    };
    const auto a = box->add(named("a")), b = other->add(named("b")), c = box->add(named("c"));
    // Adding a child that has a parent moves it, so b leaves the other container.
    box->add(b);
    EXPECT_EQ(other->size(), 0U);
    EXPECT_EQ(order(), "acb");
    box->add(c, 0);
    EXPECT_EQ(order(), "cab");
    box->addAbove(c, *a);
    EXPECT_EQ(order(), "acb");
    box->bringToTop(*a);
    EXPECT_EQ(order(), "cba");
    // A container cannot go into its own child, which would close a circle.
    EXPECT_THROW(a->add(box), std::logic_error);
    b->add(named("deep"));
    EXPECT_EQ(box->find("deep")->parent(), b.get());
    box->removeAll();
    EXPECT_EQ(a->parent(), nullptr);
    other->add(a);
    EXPECT_EQ(a->parent(), other.get());
}

TEST(Touches, GoToTheTopmostObjectThatTakesThem) {
    const auto stage = make<Stage>(200, 200);
    const auto below = stage->add<Quad>(100, 100, 0);
    const auto box = stage->add<Container>();
    const auto above = box->add<Quad>(50, 50, 0);
    const auto touched = [&] { return stage->hit({10, 10}); };
    // Transparent objects still take touches, invisible ones do not.
    above->setAlpha(0);
    EXPECT_EQ(touched(), above.get());
    above->setVisible(false);
    EXPECT_EQ(touched(), below.get());
    above->setVisible(true);
    // Turns the whole branch off, though the quad inside is touchable itself.
    box->setTouchable(false);
    EXPECT_EQ(touched(), below.get());
    box->setTouchable(true);
    box->setScale(2, 0.5);
    // The clip is in the box's own units: scaled by 2 and 0.5 it covers 50 by 12.5 on the stage.
    // Points beyond go to the quad below.
    box->setClip(Rect{0, 0, 25, 25});
    EXPECT_EQ(stage->hit({49, 12}), above.get());
    EXPECT_EQ(stage->hit({51, 12}), below.get());
    EXPECT_EQ(stage->hit({49, 13}), below.get());
    const auto alert = stage->overlay().add<Quad>(20, 20, 0);
    EXPECT_EQ(touched(), alert.get());
    EXPECT_EQ(alert->stage(), stage.get());
    EXPECT_EQ(stage->hit({150, 150}), nullptr);
    // The halves cover 130 to 150 and, mirrored, 150 to 170. Their shared edge at 150 must belong
    // to one of them, leaving no gap.
    for (const auto& [x, scale] : {std::pair{130, 1}, {170, -1}}) { // a picture of two halves
        const auto half = stage->add<Quad>(20, 20, 0);
        half->setPosition(x, 140);
        half->setScale(scale, 1);
    }
    EXPECT_NE(stage->hit({150, 150}), nullptr);
}

struct Cry final : Event {
    static inline const EventType<Cry> TYPE{"cry"};
    Cry() : Event(TYPE) {}
};

TEST(DisplayEvents, BubbleAWayThatIsFixedWhenTheyAreRaised) {
    const auto root = make<Container>(), middle = root->add<Container>(), leaf = middle->add<Container>();
    std::string heard;
    root->on(root->events(), Cry::TYPE, [&] { heard += "r"; });
    middle->on(middle->events(), Cry::TYPE, [&] { heard += "m"; });
    leaf->on(leaf->events(), Cry::TYPE, [&] {
        heard += "l";
        // The way upward is fixed before the first listener runs, so middle and root still hear
        // this cry although the leaf has left. The next one stays with the leaf.
        leaf->removeFromParent();
    });
    leaf->bubble(Cry());
    EXPECT_EQ(heard, "lmr");
    leaf->bubble(Cry());
    EXPECT_EQ(heard, "lmrl");
    // The priority of 1 puts this listener ahead of the earlier one, so stopping silences both the
    // middle's own "m" and the root.
    middle->on(
        middle->events(), Cry::TYPE, [&](const Cry& cry) { cry.stop(); }, 1);
    middle->bubble(Cry());
    EXPECT_EQ(heard, "lmrl");
    root->dispatch(Cry());
    EXPECT_EQ(heard, "lmrlr");
}

TEST(DisplayEvents, TellWhoComesOntoTheStageAndLeavesIt) {
    const auto stage = make<Stage>(10, 10);
    const auto one = stage->add<Container>(), two = stage->add<Container>();
    const auto branch = make<Container>(), leaf = branch->add<Container>();
    std::string heard;
    leaf->on(leaf->events(), StageEvent::ADDED, [&] { heard += "+"; });
    leaf->on(leaf->events(), StageEvent::REMOVED, [&] { heard += "-"; });
    one->add(branch);
    // Moving between two parents on the same stage is neither leaving nor coming, so nothing is
    // heard.
    two->add(branch);
    EXPECT_EQ(heard, "+");
    stage->removeAll();
    EXPECT_EQ(heard, "+-");
}

TEST(FrameClips, RunOnlyWhenAsked) {
    Loop loop;
    std::vector<Texture> frames;
    for (int i = 1; i <= 4; ++i) frames.push_back(sized(i, i));
    const auto clip = make<FrameClip>(frames, 10);
    const auto shown = [&] { return clip->texture().width(); };
    loop.run(1);
    EXPECT_EQ(shown(), 1);
    // A frame a hair below 3 counts as 3, so small rounding errors do not show the picture before
    // it.
    clip->setFrame(2.999999999);
    EXPECT_EQ(shown(), 4);
    // The clip keeps the size of its first frame, whichever frame is shown.
    EXPECT_EQ(clip->width(), 1);
    clip->setFrame(0);
    clip->play();
    // Half a second at 10 frames a second is 5 frames; 5 modulo 4 is frame 1, whose width is 2.
    loop.run(0.5);
    EXPECT_EQ(shown(), 2);
    clip->stop();
    loop.run(1);
    EXPECT_EQ(shown(), 2);
    // Played without repeating, the clip ends on its last frame and stops by itself.
    clip->play(false);
    loop.run(1);
    EXPECT_EQ(shown(), 4);
    EXPECT_FALSE(clip->playing());
}

TEST(ParticleClouds, FollowTheirSettingsWhileTheyRun) {
    Loop loop;
    const auto snow = make<Particles>(
        sized(4, 4),
        ParticleSettings::read("<particles><count value='20'/><life value='1'/></particles>", "snow"));
    loop.run(1);
    EXPECT_EQ(snow->size(), 0U);
    snow->start();
    loop.run(2);
    EXPECT_THAT(snow->size(), testing::AllOf(testing::Ge(18U), testing::Le(20U)));
    // The settings are read while the cloud runs: particles live one second, so after two the
    // surplus is gone.
    snow->settings.count.value = 5;
    loop.run(2);
    EXPECT_LE(snow->size(), 5U);
    snow->stop();
    // Stopping ends new births only; clear() removes those still alive.
    EXPECT_GT(snow->size(), 0U);
    snow->clear();
    loop.run(1);
    EXPECT_EQ(snow->size(), 0U);
    EXPECT_EQ(ParticleSettings::read("<particles>", "broken").count.value, 0);

    // A senseless count and life must still give some particles, but a bounded number.
    snow->settings =
        ParticleSettings::read("<particles><count value='1e30'/><life value='nan'/></particles>", "wild");
    snow->start();
    loop.run(0.1);
    EXPECT_THAT(snow->size(), testing::AllOf(testing::Gt(0U), testing::Le(10000U)));
}

TEST(FrameClips, RunOnWithOtherFrames) {
    Loop loop;
    const std::vector profile{sized(1, 1), sized(1, 1)};
    const auto walker = make<FrameClip>(std::vector{sized(4, 4), sized(4, 4), sized(4, 4)}, 1);
    walker->play();
    loop.run(1);
    // The position survives the change: frame 1 of the new pair follows, then 2 modulo 2 = 0. The
    // size stays that of the first texture.
    walker->setFrames(profile);
    EXPECT_EQ(walker->texture(), profile[1]);
    loop.run(1);
    EXPECT_EQ(walker->texture(), profile[0]);
    EXPECT_EQ(walker->width(), 4);
}

TEST(Patterns, HoldOnePictureManyTimes) {
    const auto tiles = make<Tiles>(sized(10, 20), 3, 2);
    EXPECT_EQ(tiles->size(), 6U);
    EXPECT_EQ(tiles->width(), 30);
    tiles->setTileSize(15, 20);
    EXPECT_EQ(tiles->naturalBounds(), (Rect{0, 0, 45, 40}));

    struct Row {
        double width, height, tile;
        std::size_t across, down;
    };
    // The sides fill what the 60 wide corners leave: (1840 - 120) / 40 = 43. What does not divide
    // is rounded up, 890 / 40 = 22.25 to 23 tiles, without growing the frame.
    for (const auto& [width, height, tile, across, down] : {Row{1840, 1160, 40, 43, 26},
                                                            {1840, 1160, 20, 86, 52},
                                                            {1640, 200, 40, 38, 2},
                                                            {1010, 200, 40, 23, 2}}) {
        const auto frame = border(width, height, sized(60, 60), sized(tile, 60), 60, 60, tile, 60);
        ASSERT_EQ(frame->size(), 8U);
        // The horizontal and vertical sides are found by their place among the children; the cast
        // to a reference throws if another kind of object stands there.
        EXPECT_EQ(dynamic_cast<Tiles&>(*frame->children()[4]).size(), across);
        EXPECT_EQ(dynamic_cast<Tiles&>(*frame->children()[7]).size(), down);
        EXPECT_EQ(frame->naturalBounds().height, height);
    }
}

} // namespace

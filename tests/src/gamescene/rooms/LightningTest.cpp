/*
 * Checks the branching lightning bolt by its numbers: how many pieces its stroke has, how long its
 * branches are and live, and when it hides. bolt() makes one from given settings and updates it
 * once; further calls of update() or runs of the loop then let it grow, move or lose branches. The
 * last test watches the bolt that the halloween background drives by itself.
 */
#include "src/gamescene/rooms/halloween/lightning/Lightning.h"

#include "gallery/Game.h"
#include "platform/core/Random.h"
#include "src/gamescene/rooms/halloween/HalloweenBackgroundSkin.h"
#include "tests/src/app/Screen.h"

using namespace bingo;
using namespace platform;

namespace {

struct Lightnings : Screen {
    void SetUp() override {
        game = &gallery::Game::inRoom(open(TABLET), "halloween");
        // Seeded after the room is open, so the numbers drawn while opening it do not shift the
        // sequence that the test gets.
        Random::get().seed(1);
    }
    static std::shared_ptr<Lightning> bolt(const LightningSettings& settings, double length = 500) {
        const auto made = make<Lightning>(settings);
        made->end = {0, length};
        made->update();
        return made;
    }
};

TEST_F(Lightnings, ATreeGrowsToItsLimitsAndItsBranchesDie) {
    LightningSettings settings{.childrenDetachedEnd = true,
                               .childrenProbability = 0.9,
                               .childrenMaxGenerations = 3,
                               .childrenMaxCount = 6,
                               .childrenLifeSpanMin = 0.2,
                               .childrenLifeSpanMax = 1.5};
    const auto tree = bolt(settings);
    for (int frame = 0; frame < 80; ++frame) tree->update();
    // Both limits halve with each generation: steps go 100, 50, 25, 12 and children per bolt 6, 3,
    // 1. That makes 6, then 18, then 18 branches, and 1066 pieces together.
    EXPECT_EQ(tree->stroke().size(), 100u + 6 * 50 + 18 * 25 + 18 * 12);
    for (const auto& branch : tree->branches())
        EXPECT_NEAR(std::hypot(branch->end.x - branch->start.x, branch->end.y - branch->start.y), 250, 0.01);

    // The pointer is used only while the branch lives. Lowering the limit to one has to keep this
    // first branch and hand the new colour down to its children.
    const LightningBase* oldest = tree->branches().front().get();
    settings.childrenMaxCount = 1;
    settings.childrenProbability = 0;
    settings.color = 0xFF;
    tree->configure(settings);
    ASSERT_EQ(tree->branches().size(), 1u);
    EXPECT_EQ(tree->branches().front().get(), oldest);
    EXPECT_EQ(oldest->branches().front()->settings().color, 0xFFu);

    // As long as the longest life span, so the branches are due to die, and with a probability of
    // 0 none grow in their place.
    Loop::current().run(1.5);
    tree->update();
    EXPECT_EQ(tree->stroke().size(), 100u);
    EXPECT_THAT(tree->toString(), testing::EndsWith(" generation=0 numChildren=0 startToEndXY=0,0|0,500]"));
}

TEST_F(Lightnings, ItsShapeMovesWithItsSpeedAndItsLengthMayHideIt) {
    for (const double speed : {0, 1}) {
        const auto one = bolt({.speed = speed, .childrenProbability = 0});
        const Rect before = one->stroke().naturalBounds();
        one->update();
        EXPECT_GT(before.width, 10);
        EXPECT_EQ(one->stroke().naturalBounds().width == before.width, speed == 0);
    }
    EXPECT_LE(
        bolt({.childrenDetachedEnd = true, .childrenProbability = 1}, 0)->stroke().naturalBounds().width, 2);
    EXPECT_EQ(bolt({.steps = -5, .childrenProbability = 1})->stroke().size(), 2u);
    EXPECT_TRUE(bolt({.maxLength = 100, .maxLengthVary = 50}, 100)->stroke().visible());
    // The limit of 100 may vary by 50, so 151 is just beyond the largest possible length and the
    // bolt must hide whatever number is drawn.
    EXPECT_FALSE(bolt({.maxLength = 100, .maxLengthVary = 50}, 151)->stroke().visible());
}

TEST_F(Lightnings, TheGraveyardIsStruckAgainAndAgain) {
    const auto sky = make<HalloweenBackgroundSkin>();
    game->beans.add(sky);
    sky->initialize();
    const auto& lightning = dynamic_cast<Lightning&>(*sky->view->find("lightning"));
    std::set<double> ends;
    for (int tenth = 0; tenth < 420; ++tenth) {
        Loop::current().run(0.1);
        // Counts a strike only while it is bright and has more than 100 pieces. The set keeps
        // equal ends once, so two entries mean two different places.
        if (lightning.alpha() > 0.3 && lightning.stroke().size() > 100) ends.insert(lightning.end.x);
    }
    EXPECT_GE(ends.size(), 2u);
}

} // namespace

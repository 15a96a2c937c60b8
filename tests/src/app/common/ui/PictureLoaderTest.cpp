/*
 * Shows pictures from the practice server and counts the requests they cost. A PictureLoader only
 * names its address; the PictureLoaderManager fetches it while the loop runs and shares one
 * texture among all loaders with that address. Until then, or if that fails, a loader shows the
 * white placeholder, which is what the tests compare with.
 */
#include "src/app/common/ui/PictureLoader.h"
#include "platform/core/Beans.h"
#include "tests/practice/Servers.h"

#include <gtest/gtest.h>

using namespace bingo;

namespace {

struct Pictures : testing::Test {
    platform::Loop loop;
    Servers server;
    platform::Beans beans;
    // A loader without an address has the placeholder, so this is what white means in every test.
    const platform::Texture white = make<PictureLoader>()->texture();

    Pictures() {
        beans.addAll(
            {{make<AppEventDispatcher>()}, {make<platform::Http>()}, {make<PictureLoaderManager>()}});
    }

    std::string person(int number) {
        return server.url() + "/media/image/guest/" + std::to_string(number) + ".png";
    }
    std::shared_ptr<PictureLoader> show(const std::string& address) {
        auto image = make<PictureLoader>();
        image->setPicURL(address);
        return image;
    }
    std::size_t requests() const { return server.backEnds->journal.size(); }
};

TEST_F(Pictures, AreFetchedOnceAndShared) {
    const auto first = show(person(1)), second = show(person(1));
    EXPECT_EQ(first->texture(), white);
    loop.settle();
    EXPECT_NE(first->texture(), white);
    EXPECT_EQ(first->texture().width(), 50);
    EXPECT_EQ(first->texture().name(), second->texture().name());
    const auto third = show(person(1));
    EXPECT_NE(third->texture(), white) << "it is there at once";
    EXPECT_EQ(requests(), 1u);
    // An empty address puts the placeholder back at once.
    third->setPicURL("");
    EXPECT_EQ(third->texture(), white);
}

TEST_F(Pictures, KeepTheirPlaceWhileAnybodyShowsThem) {
    // Person 0 is shown twice, here and in the loop, so 101 loaders hold 100 different pictures,
    // which fills all the places.
    std::vector<std::shared_ptr<PictureLoader>> images = {show(person(0))};
    for (int i = 0; i < 100; ++i) images.push_back(show(person(i)));
    loop.settle();
    images.erase(images.begin()); // the other one with that picture stays
    const auto late = show(person(100));
    loop.settle();
    EXPECT_EQ(late->texture(), white) << "there is no room";
    EXPECT_EQ(requests(), 100u) << "so it isn't fetched";
    // This was the last loader with person 0, so a place becomes free and the next address can be
    // fetched.
    images.erase(images.begin());
    late->setPicURL(person(101));
    loop.settle();
    EXPECT_NE(late->texture(), white);
    EXPECT_EQ(std::ranges::count_if(images, [&](auto& image) { return image->texture() == white; }), 0);
}

TEST_F(Pictures, StayWhiteUntilTheyCanBeFetched) {
    // Both faults are used up by the first picture's attempts; asking for the same address again
    // then fills both loaders.
    server.backEnds->faults.push_back({.route = "media", .times = 2, .status = 500});
    const auto first = show(person(1));
    loop.settle();
    EXPECT_EQ(first->texture(), white);
    const auto second = show(person(1));
    loop.settle();
    EXPECT_NE(first->texture(), white);
    EXPECT_NE(second->texture(), white);

    server.backEnds->faults.push_back({.route = "media", .times = 2, .status = 500});
    const auto third = show(person(2));
    loop.settle();
    EXPECT_EQ(third->texture(), white);
    // No new loader is needed here: the manager tries again for those still waiting.
    PictureLoaderManager::getInstance()->loadMissing();
    loop.settle();
    EXPECT_NE(third->texture(), white);
}

} // namespace

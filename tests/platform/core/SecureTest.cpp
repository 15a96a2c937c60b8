/*
 * Draws a hundred ids, which must not repeat and are matched with the form of a version 4 UUID,
 * and checks the length of random bytes.
 */
#include "platform/core/Secure.h"

#include <gmock/gmock.h>

#include <set>

using namespace platform;

TEST(Secure, IdsAreWellFormedAndNew) {
    std::set<std::string> ids;
    for (int i = 0; i < 100; ++i) {
        ids.insert(uniqueId());
        EXPECT_THAT(
            *ids.rbegin(),
            testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    }
    EXPECT_EQ(ids.size(), 100u);
    EXPECT_EQ(secureBytes(1000).size(), 1000u);
}

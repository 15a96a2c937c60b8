/*
 * Checks that the configuration starts empty, reads numbers given as text and derives the two
 * server addresses.
 */
#include "src/shared/app/MobileAppConfigModel.h"

#include <gtest/gtest.h>

using namespace bingo;

TEST(Config, ReadsLooselyAndDerivesTheRest) {
    MobileAppConfigModel config;
    EXPECT_EQ(config.serverURL() + config.multiplayerURL() + config.storeId, "");
    EXPECT_EQ(config.absenceOne, 0);

    // A number in quotes is read, a word where a number belongs gives 0, and the text "null" is
    // kept as it is.
    config.initConfig(platform::Json::parse(R"({
        "gatewayUrl": "https://api.host/v1", "gameServer": "https://multi.host:8443/game", "storeAppId": "null",
        "absence_one": "259200000", "absence_two": 5, "absence_two_repeat": "often", "unknown": [1]})"));
    EXPECT_EQ(config.restURL, "https://api.host/v1");
    EXPECT_EQ(config.storeAppId, "null");
    EXPECT_EQ(config.absenceOne, 259200000);
    EXPECT_EQ(config.absenceTwo, 5);
    EXPECT_EQ(config.absenceTwoRepeat, 0);
    EXPECT_EQ(config.multiplayerURL(), "https://multi.host:8443/game/");

    // Derived from gameServer without scheme, port and path. A value that was set wins until it is
    // emptied.
    EXPECT_EQ(config.serverURL(), "multi.host");
    config.setServerURL("10.0.0.7");
    EXPECT_EQ(config.serverURL(), "10.0.0.7");
    config.setServerURL("");
    EXPECT_EQ(config.serverURL(), "multi.host");
}

#include "tests/practice/Client.h"

#include <gtest/gtest.h>

using namespace practice;

namespace {

// Worked out by hand from the signing rules, not by this program.
TEST(Signature, MatchesFixedVectors) {
    const Fields five = {{"oauth_consumer_key", "bingo_game_user__123_100001"},
                         {"oauth_signature_method", "HMAC-SHA1"},
                         {"oauth_timestamp", "1400000000000"},
                         {"oauth_version", "1.0"},
                         {"oauth_nonce", "n1"}};
    const struct {
        const char *method, *address;
        Fields own;
        const char* signature;
    } vectors[] = {
        {"GET", "http://host/main/now", {}, "Tc30JiWNXzRDe8YMJFzbtg7Sn18="},
        {"GET",
         "http://host/main/users/7/friends_leaderboard",
         {{"sort", "total_bingos"}, {"sort", "a b"}, {"Z", "1"}, {"c d", "x!é"}},
         "h9BGsyMFAXyu98/rlY+ZAvYosc4="},
        {"POST", "http://host/main/users/7/update", {{"force_post", "true"}}, "zFHuMASj4sIKJxQ8tr5j5FJdFEk="},
    };
    for (const auto& vector : vectors) {
        Fields fields = five;
        fields += vector.own;
        EXPECT_EQ(sign(vector.method, vector.address, fields, "secret"), vector.signature) << vector.address;
    }
}

TEST(Signature, OnlyThePlayerGetsIn) {
    Practice practice;
    Client player(practice), other(practice);
    player.joinAsGuest();
    other.joinAsGuest("another-token");
    EXPECT_EQ(player.get(player.user()).status, 200);
    EXPECT_EQ(player.post(player.user() + "/update").status, 200);
    EXPECT_EQ(player.get(other.user()).status, 403);
    player.token = "guessed";
    EXPECT_EQ(player.get(player.user()).status, 401);
    EXPECT_EQ(player.post(player.user() + "/update").status, 401);
    EXPECT_EQ(player.send("GET /main/levels HTTP/1.1\r\n" + player.host() + "\r\n").status, 401);
}

} // namespace

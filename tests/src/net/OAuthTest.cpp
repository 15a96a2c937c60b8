#include "src/net/auth/OAuth.h"

#include <gtest/gtest.h>

using namespace bingo;
using platform::HttpFields;
using platform::HttpRequest;

namespace {

// Worked out by hand from the servers' rules, not by this program.
TEST(OAuth, MatchesFixedVectors) {
    const HttpFields five = {{"oauth_consumer_key", "bingo_game_user__123_100001"},
                             {"oauth_signature_method", "HMAC-SHA1"},
                             {"oauth_timestamp", "1400000000000"},
                             {"oauth_version", "1.0"},
                             {"oauth_nonce", "n1"}};
    const struct {
        std::string method, url;
        HttpFields own;
        std::string key, signature;
    } vectors[] = {
        {"GET", "http://host/main/now", {}, "secret&", "Tc30JiWNXzRDe8YMJFzbtg7Sn18="},
        {"GET",
         "http://host/main/users/7/friends_leaderboard?sort=total_bingos",
         {{"sort", "a b"}, {"c d", "x!é"}, {"Z", "1"}},
         "secret&",
         "h9BGsyMFAXyu98/rlY+ZAvYosc4="},
        {"POST",
         "http://host/main/users/7/update",
         {{"force_post", "true"}},
         "secret&",
         "zFHuMASj4sIKJxQ8tr5j5FJdFEk="},
        {"POST",
         "HTTP://Host:8080/a?q=1%2B1#not?this",
         {{"m", "-_.!~*'()"}, {"_method", "put"}},
         "s%c&t",
         "wuT3wMo6/p6ueNVQNmK1dgS176M="},
    };
    for (const auto& vector : vectors) {
        HttpFields parameters = vector.own;
        parameters.insert(parameters.end(), five.begin(), five.end());
        const HttpRequest request{.url = vector.url, .method = vector.method};
        EXPECT_EQ(prepareRequestSignature(request, parameters, vector.key), vector.signature) << vector.url;
    }
}

TEST(OAuth, SignsInTheQueryOrInAHeader) {
    OAuth auth;
    HttpRequest get{.url = "http://host/now"},
        post{.url = "http://host/a", .method = "POST", .form = {{"b", "1"}}};
    EXPECT_THROW(auth.filterRequest(get), std::logic_error);
    auth.setPlayer("123", "100001", "secret");
    auth.filterRequest(get);
    auth.filterRequest(post);

    std::string names;
    for (const auto& [name, value] : get.form) names += name.substr(6) + " ";
    EXPECT_EQ(names, "consumer_key signature_method signature timestamp nonce version ");
    EXPECT_EQ(get.form[0].second, "bingo_game_user__123_100001");
    EXPECT_EQ(get.form[2].second.size(), 28u);
    EXPECT_EQ(get.form[3].second.size(), 13u); // milliseconds
    EXPECT_TRUE(get.headers.empty());

    EXPECT_EQ(post.form.size(), 1u);
    ASSERT_EQ(post.headers.size(), 1u);
    const std::string& header = post.headers[0].second;
    EXPECT_TRUE(header.starts_with(R"(OAuth oauth_consumer_key="bingo_game_user__123_100001",)"
                                   R"(oauth_signature_method="HMAC-SHA1",oauth_signature=")"))
        << header;
    EXPECT_TRUE(header.ends_with(R"(",oauth_version="1.0")")) << header;
    EXPECT_NE(header.find("%3D\",oauth_timestamp"), header.npos) << header;
    EXPECT_EQ(header.find("secret"), header.npos);
}

} // namespace

/*
 * Builds signed requests as a player's game would and reads the answers of a running Practice.
 * Both get() and post() sign their fields with the current id and token and leave the exchange to
 * send(), so joinAsGuest() has to set these two before requests for a certain player make sense.
 */
#pragma once

#include "practice/BackEnds.h"
#include "practice/Practice.h"
#include "practice/Signature.h"

namespace practice {

struct Got {
    int status = 0; // 0: the connection closed without an answer
    std::string text;
    // Text that isn't JSON gives a discarded value instead of an exception.
    Json json() const { return Json::parse(text, nullptr, false); }
};

// A player's side of the back ends, over a real socket and with its own signature.
struct Client {
    explicit Client(Practice& practice) : practice(practice) {}

    // Sends the bytes as they are and gives what comes back.
    Got send(const std::string& bytes);

    Got get(const std::string& target) {
        const std::string path = target.substr(0, target.find('?'));
        Fields fields;
        // Without a question mark the path is the whole target, and one past it would make
        // substr() throw; the smaller number gives an empty query.
        fields += platform::formDecoded(target.substr(std::min(target.size(), path.size() + 1)));
        fields += signature("GET", path, fields);
        return send("GET " + path + "?" + platform::formEncoded(fields) + " HTTP/1.1\r\n" + host() + "\r\n");
    }

    Got post(const std::string& path, Fields fields = {{"force_post", "true"}}) {
        std::string header;
        for (const auto& [name, value] : signature("POST", path, fields))
            header += (header.empty() ? "" : ",") + name + "=\""
                      + (name == "oauth_signature" ? platform::percentEncoded(value) : value) + "\"";
        const std::string body = platform::formEncoded(fields);
        return send("POST " + path + " HTTP/1.1\r\n" + host() + "Authorization: OAuth " + header
                    + "\r\nContent-Type: application/x-www-form-urlencoded\r\nContent-Length: "
                    + std::to_string(body.size()) + "\r\n\r\n" + body);
    }

    // Registers, logs in and gives the account behind it.
    Account& joinAsGuest(const std::string& secret = "guest-token") {
        // The token signs the registration already, while id is still empty or an earlier one. The
        // login needs the new id for its path and its key.
        token = secret;
        id = post("/second/guest_user_registrations", {{"auth_token", token}}).json()["user"]["id"];
        post(user() + "/login", {{"oauth_token", token}});
        return *practice.world.byId(id);
    }

    std::string user() const { return "/main/users/" + id; }
    std::string host() const { return "Host: 127.0.0.1:" + std::to_string(practice.port()) + "\r\n"; }

    Fields signature(const std::string& method, const std::string& path, Fields fields) {
        Fields five = {{"oauth_consumer_key", "bingo_game_user__123_" + id},
                       {"oauth_signature_method", "HMAC-SHA1"},
                       {"oauth_timestamp", "1400000000000"},
                       {"oauth_nonce", std::to_string(++signings)},
                       {"oauth_version", "1.0"}};
        fields += five;
        five.emplace_back("oauth_signature", sign(method, practice.url() + path, fields, token));
        return five;
    }

    Practice& practice;
    std::string id, token;
    int signings = 0;
};

} // namespace practice

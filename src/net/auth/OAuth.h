#pragma once

#include "platform/net/Http.h"

namespace bingo {

/// Signs requests in the player's name, in the servers' own manner of OAuth 1.0.
class OAuth final : public platform::Bean {
public:
    /// From now on requests are this player's. The token is the session's, and leaves the device only as part
    /// of a signature.
    void setPlayer(const std::string& appId, const std::string& userId, const std::string& token);

    /// Adds the signature: to the query of a GET, else as a header. It takes a player.
    void filterRequest(platform::HttpRequest& request) const;

    /// By which the servers know this client. The configuration may name another.
    std::string role = "bingo_game_user";
    std::string consumerKey, consumerSecret;
};

/// What a request with these parameters is signed with; those in its address count too.
std::string prepareRequestSignature(const platform::HttpRequest& request, platform::HttpFields parameters,
                                    const std::string& key);

} // namespace bingo

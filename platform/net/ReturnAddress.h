#pragma once

#include "platform/net/Http.h"

namespace platform {

/// Where a web page sends the player's browser back to the program: an address of this machine, for as long
/// as this object lives.
///
///     ReturnAddress door([](const HttpFields& query) { return "You can go back to the game."; });
///     openLink(page + "?redirect_uri=" + percentEncoded(door.url()));
class ReturnAddress {
public:
    /// Called between frames at each visit, with what the address carried. What it says is shown by the
    /// browser. It may let go of this object.
    explicit ReturnAddress(std::function<std::string(const HttpFields& query)> visited);
    ~ReturnAddress();
    ReturnAddress(const ReturnAddress&) = delete;

    const std::string& url() const;

private:
    struct Door;
    std::shared_ptr<Door> door_;
};

} // namespace platform

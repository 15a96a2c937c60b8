#pragma once

#include <optional>

#include <sys/socket.h>

namespace platform {

/// A way to a server of this very program that leaves the network out. Even within one machine, TCP paces,
/// acknowledges and cuts up its bytes by real time, so on a clock that doesn't wait no two runs are alike.
/// Here, what one side has written is at once there for the other.
///
/// While one is open, Http and Connection take it to that port of 127.0.0.1.
class Shortcut {
public:
    explicit Shortcut(int port);
    ~Shortcut();
    Shortcut(const Shortcut&) = delete;

    /// For a client: if a shortcut leads to that address, puts the shortcut's own in its place.
    static bool divert(sockaddr& address, socklen_t& size);
    /// For the server: the socket of the next client that has come this way.
    std::optional<int> accept();

private:
    const int port_, door_;
};

} // namespace platform

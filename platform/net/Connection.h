#pragma once

#include "platform/core/Loop.h"

#include <string>
#include <system_error>

namespace platform {

/// A lasting connection to a server. It carries bytes; what a message is, its user decides. It is served
/// between frames, also in the background, and calls its handlers from there, never from inside a call to it.
///
///     connection.received = [this](std::string_view bytes) { ... };
///     connection.connect("host", 9339, 12);
class Connection {
public:
    /// After connect(), one of these two comes; the second with the reason.
    std::function<void()> connected = [] {};
    std::function<void(std::error_code)> failed = [](std::error_code) {};
    std::function<void(std::string_view)> received = [](std::string_view) {};
    /// The other side ended it, or is gone. close() brings no notice.
    std::function<void()> closed = [] {};

    Connection() = default;
    ~Connection() { close(); }
    Connection(const Connection&) = delete;

    /// Ends what was, and starts anew. The limit, in seconds, counts the look-up of the name too.
    void connect(const std::string& host, int port, double limit);
    /// Does nothing while there is no connection.
    void send(std::string bytes);
    /// What was sent before still arrives.
    void close();
    bool isOpen() const;

private:
    struct Link;
    std::shared_ptr<Link> link_;
};

} // namespace platform

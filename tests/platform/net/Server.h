#pragma once

#include "platform/core/Loop.h"

#include <list>

std::string httpAnswer(const std::string& status, const std::string& body, const std::string& headers = "");

/// A server on a free port of this machine, on the same loop as the test. Each connection gathers what has
/// come; `serve` is called when there is more, and may answer, or close.
class Server {
    struct Socket;
    struct Door;

public:
    struct Peer {
        void send(const std::string& bytes);
        void close();
        void reset();

        std::shared_ptr<Socket> socket;
        std::string got;
        bool ended = false;
    };

    explicit Server(std::function<void(Peer&)> serve);
    ~Server();

    int port() const;
    std::string url(const std::string& path) const;

    /// The last one waits for the next connection.
    std::list<Peer> peers;

private:
    void accept();
    void read(Peer& peer);

    std::function<void(Peer&)> serve_;
    std::unique_ptr<Door> door_;
    std::shared_ptr<platform::Tie> poll_;
};

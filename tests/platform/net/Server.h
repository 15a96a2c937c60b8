#pragma once

#include "platform/core/Loop.h"

#include <asio.hpp>

#include <list>

inline std::string httpAnswer(const std::string& status, const std::string& body,
                              const std::string& headers = "") {
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" + headers
           + "\r\n" + body;
}

/// A server on a free port of this machine, on the same loop as the test. Each connection gathers what has
/// come; `serve` is called when there is more, and may answer, or close.
class Server {
public:
    struct Peer {
        explicit Peer(asio::io_context& io) : socket(io) {}
        void send(const std::string& bytes) { asio::write(socket, asio::buffer(bytes)); }
        void reset() {
            socket.set_option(asio::socket_base::linger(true, 0));
            socket.close();
        }
        asio::ip::tcp::socket socket;
        std::array<char, 4096> in;
        std::string got;
        bool ended = false;
    };

    explicit Server(std::function<void(Peer&)> serve) : serve(std::move(serve)) {
        accept();
        poll = platform::Loop::current().onPoll([this] {
            io.restart();
            return io.poll() > 0;
        });
    }

    int port() const { return acceptor.local_endpoint().port(); }
    std::string url(const std::string& path) const {
        return "http://127.0.0.1:" + std::to_string(port()) + path;
    }

private:
    asio::io_context io;

public:
    std::list<Peer> peers;

private:
    void accept() {
        acceptor.async_accept(peers.emplace_back(io).socket, [this](asio::error_code error) {
            if (error) return;
            read(peers.back());
            accept();
        });
    }
    void read(Peer& peer) {
        peer.socket.async_read_some(asio::buffer(peer.in), [&](asio::error_code error, std::size_t count) {
            peer.ended = bool(error);
            if (error) return;
            peer.got.append(peer.in.data(), count);
            serve(peer);
            if (peer.socket.is_open()) read(peer);
        });
    }

    std::function<void(Peer&)> serve;
    asio::ip::tcp::acceptor acceptor{io, {asio::ip::address_v4::loopback(), 0}};
    std::shared_ptr<platform::Tie> poll;
};

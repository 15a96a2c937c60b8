#include "tests/platform/net/Server.h"

#include <asio.hpp>

using asio::ip::tcp;

std::string httpAnswer(const std::string& status, const std::string& body, const std::string& headers) {
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" + headers
           + "\r\n" + body;
}

struct Server::Socket {
    explicit Socket(asio::io_context& io) : line(io) {}
    tcp::socket line;
    std::array<char, 4096> in;
};

struct Server::Door {
    asio::io_context io;
    tcp::acceptor acceptor{io, {asio::ip::address_v4::loopback(), 0}};
};

void Server::Peer::send(const std::string& bytes) { asio::write(socket->line, asio::buffer(bytes)); }
void Server::Peer::close() { socket->line.close(); }

void Server::Peer::reset() {
    socket->line.set_option(asio::socket_base::linger(true, 0));
    close();
}

Server::Server(std::function<void(Peer&)> serve) : serve_(std::move(serve)), door_(std::make_unique<Door>()) {
    accept();
    poll_ = platform::Loop::current().onPoll([this] {
        door_->io.restart();
        return door_->io.poll() > 0;
    });
}

Server::~Server() { peers.clear(); } // while their context is there

int Server::port() const { return door_->acceptor.local_endpoint().port(); }

std::string Server::url(const std::string& path) const {
    return "http://127.0.0.1:" + std::to_string(port()) + path;
}

void Server::accept() {
    peers.push_back({std::make_shared<Socket>(door_->io)});
    door_->acceptor.async_accept(peers.back().socket->line, [this](asio::error_code error) {
        if (error) return;
        read(peers.back());
        accept();
    });
}

void Server::read(Peer& peer) {
    Socket& socket = *peer.socket;
    socket.line.async_read_some(asio::buffer(socket.in), [&](asio::error_code error, std::size_t count) {
        peer.ended = bool(error);
        if (error) return;
        peer.got.append(socket.in.data(), count);
        serve_(peer);
        if (socket.line.is_open()) read(peer);
    });
}

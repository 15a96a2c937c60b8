#include "platform/net/ReturnAddress.h"

#include <asio.hpp>

#include <list>

namespace platform {

namespace {
using asio::ip::tcp;
using Error = asio::error_code;

constexpr std::size_t longestRequest = 16384;
} // namespace

struct ReturnAddress::Door final : std::enable_shared_from_this<Door> {
    struct Visitor {
        tcp::socket socket;
        std::string request;
    };

    explicit Door(std::function<std::string(const HttpFields&)> visited) : visited(std::move(visited)) {}

    void open() {
        poll = Loop::current().onPoll([self = shared_from_this()] {
            self->io.restart();
            return self->io.poll_one() > 0;
        });
        accept();
    }
    void accept() {
        acceptor.async_accept([this](Error error, tcp::socket socket) {
            if (error) return;
            const auto visitor = visitors.insert(visitors.end(), {std::move(socket), ""});
            asio::async_read_until(visitor->socket, asio::dynamic_buffer(visitor->request, longestRequest),
                                   "\r\n\r\n", [this, visitor](Error error, std::size_t) {
                                       if (!error) answer(*visitor);
                                       visitors.erase(visitor);
                                   });
            accept();
        });
    }

    /// Only who comes to this very address is let in, not who followed a name that leads here.
    void answer(Visitor& visitor) {
        const std::string_view request = visitor.request, wanted = "GET /?";
        const bool isGuest = request.starts_with(wanted)
                             && request.find("\r\nHost: " + host + "\r\n") != std::string_view::npos;
        std::string page;
        if (isGuest)
            Loop::guarded([&] {
                const std::string_view rest = request.substr(wanted.size());
                page = visited(formDecoded(rest.substr(0, rest.find(' '))));
            });
        page = "<!doctype html><meta charset=utf-8><body style=\"font:24px sans-serif;margin:3em\">" + page;
        Error ignored;
        asio::write(visitor.socket,
                    asio::buffer((isGuest ? "HTTP/1.1 200 OK" : "HTTP/1.1 404 Not Found")
                                 + std::string("\r\nContent-Type: text/html\r\nConnection: close\r\n"
                                               "Content-Length: ")
                                 + std::to_string(page.size()) + "\r\n\r\n" + page),
                    ignored);
    }

    const std::function<std::string(const HttpFields&)> visited;
    asio::io_context io;
    tcp::acceptor acceptor{io, {asio::ip::address_v4::loopback(), 0}};
    const std::string host = "127.0.0.1:" + std::to_string(acceptor.local_endpoint().port());
    const std::string url = "http://" + host + "/";
    std::list<Visitor> visitors;
    std::shared_ptr<Tie> poll;
};

ReturnAddress::ReturnAddress(std::function<std::string(const HttpFields&)> visited)
    : door_(std::make_shared<Door>(std::move(visited))) {
    door_->open();
}

ReturnAddress::~ReturnAddress() {
    Error ignored;
    door_->acceptor.close(ignored);
    door_->poll.reset();
}

const std::string& ReturnAddress::url() const { return door_->url; }

} // namespace platform

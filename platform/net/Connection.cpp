#include "platform/net/Connection.h"

#include "platform/core/Log.h"
#include "platform/net/Shortcut.h"

#include <asio.hpp>

#include <atomic>
#include <deque>
#include <thread>

namespace platform {

namespace {
using asio::ip::tcp;
using Stream = asio::generic::stream_protocol;
using Error = asio::error_code;

constexpr double farewellLimit = 5;
constexpr int handlersAtOnce = 100;
const Logger logger("platform::Connection");

/// Looks a name up on a thread of its own. If that hangs, it is left behind.
struct LookUp {
    LookUp(std::string host, int port) : host(std::move(host)), port(port) {}

    static std::shared_ptr<LookUp> start(const std::string& host, int port) {
        const auto lookUp = std::make_shared<LookUp>(host, port);
        Error notAnAddress;
        asio::ip::make_address(host, notAnAddress);
        if (notAnAddress)
            std::thread([lookUp] { lookUp->run(); }).detach();
        else
            lookUp->run();
        return lookUp;
    }
    void run() {
        asio::io_context io;
        found = tcp::resolver(io).resolve(host, std::to_string(port), tcp::resolver::numeric_service, error);
        done = true;
    }

    const std::string host;
    const int port;
    tcp::resolver::results_type found;
    Error error;
    std::atomic<bool> done = false;
};
} // namespace

/// One connection, from its start until both sides have done. It outlives its user by a farewell, in which it
/// sends what is left and waits for the other side's end.
struct Connection::Link final : std::enable_shared_from_this<Link> {
    explicit Link(Connection& user) : user(&user) {}

    void start(const std::string& host, int port, double limit) {
        lookUp = LookUp::start(host, port);
        timer = Loop::current().timer(limit, 1, [this] { fail(make_error_code(std::errc::timed_out)); });
        poll = Loop::current().onPoll([self = shared_from_this()] { return self->turn(); });
    }

    bool turn() {
        int count = 0;
        if (lookUp && lookUp->done) {
            count = 1;
            connect(*std::exchange(lookUp, nullptr));
        }
        io.restart();
        while (poll && count < handlersAtOnce && io.poll_one()) ++count;
        return count > 0;
    }

    void connect(const LookUp& lookUp) {
        if (lookUp.error) return fail(lookUp.error);
        std::vector<Stream::endpoint> places;
        for (const auto& found : lookUp.found) {
            tcp::endpoint place = found;
            auto size = static_cast<socklen_t>(place.size());
            Shortcut::divert(*place.data(), size);
            places.emplace_back(place.data(), size);
        }
        asio::async_connect(socket, places, [this](Error error, const Stream::endpoint&) {
            if (error) return fail(error);
            timer->end();
            open = true;
            socket.set_option(tcp::no_delay(true), error);
            read();
            tell(user->connected);
        });
    }

    void read() {
        socket.async_read_some(asio::buffer(in), [this](Error error, std::size_t count) {
            if (error) return lose(error);
            if (user) tell(user->received, std::string_view(in.data(), count));
            read();
        });
    }

    void send(std::string bytes) {
        out.push_back(std::move(bytes));
        if (out.size() == 1) write();
    }
    void write() {
        asio::async_write(socket, asio::buffer(out.front()), [this](Error error, std::size_t) {
            if (error) return lose(error);
            out.pop_front();
            if (!out.empty())
                write();
            else if (!user)
                socket.shutdown(tcp::socket::shutdown_send, error);
        });
    }

    void leave() {
        if (!open) {
            finish();
            return;
        }
        user = nullptr;
        timer = Loop::current().timer(farewellLimit, 1, [this] { finish(); });
        Error gone;
        if (out.empty()) socket.shutdown(tcp::socket::shutdown_send, gone);
    }

    void fail(Error why) {
        if (const auto* told = finish()) tell(told->failed, why);
    }
    void lose(Error error) {
        if (error != asio::error::eof) logger.info("The connection ended: {0}", error.message());
        if (const auto* told = finish()) tell(told->closed);
    }

    /// Ends everything, and gives the user who is to hear of it.
    Connection* finish() {
        open = false;
        timer->end();
        poll.reset();
        Error ignored;
        socket.close(ignored);
        return std::exchange(user, nullptr);
    }

    template <class F, class... Args> static void tell(F handler, const Args&... args) {
        Loop::guarded([&] { handler(args...); });
    }

    Connection* user;
    asio::io_context io;
    Stream::socket socket{io};
    std::shared_ptr<LookUp> lookUp;
    std::shared_ptr<Timer> timer;
    std::shared_ptr<Tie> poll;
    std::array<char, 16384> in;
    std::deque<std::string> out;
    bool open = false;
};

void Connection::connect(const std::string& host, int port, double limit) {
    close();
    link_ = std::make_shared<Link>(*this);
    link_->start(host, port, limit);
}

void Connection::send(std::string bytes) {
    if (isOpen()) link_->send(std::move(bytes));
}

void Connection::close() {
    if (const auto link = std::exchange(link_, nullptr)) link->leave();
}

bool Connection::isOpen() const { return link_ && link_->open; }

} // namespace platform

/*
 * Serves HTTP on the loopback address without a thread of its own: sockets, handler and late
 * replies move while the owner calls poll(). A connection collects bytes until a whole request is
 * there, passes it to the handler, and sends the reply at once or parks it until the given clock
 * reaches its time. The end of a write starts the next read, so a connection has one request in
 * hand at a time. The open list shares each connection with its pending callbacks and parked
 * replies.
 */
#include "practice/http/Server.h"

#include "platform/net/Shortcut.h"

#include <asio.hpp>

#include <algorithm>
#include <charconv>
#include <list>
#include <optional>

namespace practice {

using asio::ip::tcp;

namespace {

constexpr std::size_t maxHead = 32 * 1024, maxBody = 1024 * 1024, maxConnections = 200;
constexpr double longestSilence = 60; // seconds

std::string lower(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return text;
}

// Takes one line off the front of text. The last line of a head comes without its line end, so the
// bound lets it empty the text.
std::string_view cutLine(std::string_view& text) {
    const std::string_view line = text.substr(0, text.find("\r\n"));
    text.remove_prefix(std::min(text.size(), line.size() + 2));
    return line;
}

std::string_view trim(std::string_view text) {
    while (text.starts_with(' ') || text.starts_with('\t')) text.remove_prefix(1);
    while (text.ends_with(' ') || text.ends_with('\t')) text.remove_suffix(1);
    return text;
}

// Reads everything above the body. A head that makes no sense gives nothing.
std::optional<Request> readHead(std::string_view head) {
    const std::string_view line = cutLine(head);
    // The outer blanks enclose the target; a single blank makes both positions equal and the line
    // invalid. GET /a?b=1 HTTP/1.1 gives the path /a and the query b=1.
    const auto first = line.find(' '), last = line.rfind(' ');
    if (first == 0 || first == line.npos || first == last || !line.substr(last + 1).starts_with("HTTP/1."))
        return {};
    const std::string_view target = line.substr(first + 1, last - first - 1);
    if (!target.starts_with('/')) return {};

    Request request;
    request.verb = line.substr(0, first);
    request.path = target.substr(0, target.find('?'));
    if (request.path.size() < target.size()) request.query = target.substr(request.path.size() + 1);
    while (!head.empty()) {
        const std::string_view header = cutLine(head);
        const auto colon = header.find(':');
        if (colon == 0 || colon == header.npos) return {};
        request.headers[lower(std::string(header.substr(0, colon)))] = trim(header.substr(colon + 1));
    }
    // Comes after the headers, so that it overrules a keep-alive from the client.
    if (line.ends_with("HTTP/1.0")) request.headers["connection"] = "close";
    return request;
}

} // namespace

std::string Fields::operator[](std::string_view name) const {
    const auto found = std::ranges::find(*this, name, &value_type::first);
    return found == end() ? "" : found->second;
}

Fields& Fields::operator+=(const platform::HttpFields& more) {
    insert(end(), more.begin(), more.end());
    return *this;
}

struct Server::Inside {
    // One client. It reads a request, answers it, and goes on with the next one.
    struct Connection : std::enable_shared_from_this<Connection> {
        Connection(Inside& server, tcp::socket socket) : server(server), socket(std::move(socket)) {}

        void read() {
            // After true, a reply is being written or parked, and send() resumes reading when it
            // is through. Reading on here would start a second read beside that one.
            if (answerNext()) return;
            socket.async_read_some(asio::buffer(chunk),
                                   [self = shared_from_this()](auto error, std::size_t size) {
                                       if (error) return self->socket.close(self->ignored), void();
                                       self->received.append(self->chunk.data(), size);
                                       self->read();
                                   });
        }

        // False when more of the request has to come.
        bool answerNext() {
            const auto headSize = received.find("\r\n\r\n");
            if (headSize == received.npos) return received.size() > maxHead && refuse(413);
            auto request = readHead(std::string_view(received).substr(0, headSize));
            // A long head may also arrive complete, which the check above lets pass. Bodies are
            // measured by Content-Length alone, so other transfer codings are refused.
            if (!request || headSize > maxHead || request->headers.contains("transfer-encoding"))
                return refuse(400);

            std::size_t bodySize = 0;
            if (const std::string& length = request->headers["content-length"]; !length.empty()) {
                const char* end = length.data() + length.size();
                const auto read = std::from_chars(length.data(), end, bodySize);
                // Refuses 12x, which leaves text over, as well as a minus sign and numbers too
                // large for size_t.
                if (read.ptr != end || read.ec != std::errc()) return refuse(400);
            }
            if (bodySize > maxBody) return refuse(413);
            // Nothing is taken out of received before the request is complete, so each call parses
            // it from the start. A head of 100 bytes and a body of 20 need 124, with the blank
            // line between them.
            if (received.size() < headSize + 4 + bodySize) {
                // The same head is parsed again whenever more of the body comes; invited makes
                // sure that the client is asked only once per request.
                if (request->headers.contains("expect") && !std::exchange(invited, true))
                    asio::write(socket, asio::buffer("HTTP/1.1 100 Continue\r\n\r\n", 25), ignored);
                return false;
            }
            invited = false;
            request->body = received.substr(headSize + 4, bodySize);
            // Bytes beyond this request belong to the next one and wait here until the reply has
            // been written.
            received.erase(0, headSize + 4 + bodySize);

            request->isPost = request->verb == "POST";
            // Only a POST can stand for another verb; isPost stays true then.
            if (const std::string& meant = request->headers["x-http-method-override"];
                request->isPost && !meant.empty())
                request->verb = meant;
            // The query goes in first, so a lookup by name prefers it to a form value of the same
            // name.
            request->fields += platform::formDecoded(request->query);
            if (request->headers["content-type"].starts_with("application/x-www-form-urlencoded"))
                request->fields += platform::formDecoded(request->body);
            if (lower(request->headers["connection"]) == "close") keep = false;

            const Reply reply = server.handler(*request);
            // Counts the delay as busy time, so a client that waits for a late reply isn't taken
            // for an idle one.
            busyUntil = server.now() + reply.delay;
            if (reply.delay > 0)
                server.waiting.push_back({server.now() + reply.delay, shared_from_this(), reply});
            else
                send(reply);
            return true;
        }

        bool refuse(int status) {
            keep = false;
            send({status, "{}"});
            return true;
        }

        void send(const Reply& reply) {
            // Hangs up without sending anything, not even a status.
            if (reply.cut) return socket.close(ignored), void();
            // A member, because the buffer must outlive this call until the write is done. It is
            // free again by then, as the next request is read only afterwards.
            sending = "HTTP/1.1 " + std::to_string(reply.status) + " \r\nContent-Type: " + reply.type
                      + "\r\nContent-Length: " + std::to_string(reply.body.size())
                      + (reply.location.empty() ? "" : "\r\nLocation: " + reply.location)
                      + (keep ? "\r\n\r\n" : "\r\nConnection: close\r\n\r\n") + reply.body;
            asio::async_write(socket, asio::buffer(sending),
                              [self = shared_from_this()](auto error, std::size_t) {
                                  if (!error && self->keep)
                                      self->read();
                                  else
                                      self->socket.close(self->ignored);
                              });
        }

        Inside& server;
        tcp::socket socket;
        std::array<char, 16 * 1024> chunk;
        std::string received, sending;
        double busyUntil = server.now();
        bool keep = true, invited = false;
        asio::error_code ignored;
    };

    struct Waiting {
        double time;
        std::shared_ptr<Connection> connection;
        Reply reply;
    };

    Inside(Handler handler, std::function<double()> now, int port)
        : acceptor(context, {asio::ip::address_v4::loopback(), asio::ip::port_type(port)}),
          handler(std::move(handler)),
          now(std::move(now)) {}

    // Keeps one accept pending; each accepted client starts the next.
    void accept() {
        listening = true;
        acceptor.async_accept([this](auto error, tcp::socket socket) {
            listening = false; // after an error not before the next poll, or this would never end
            if (error) return;
            socket.set_option(tcp::no_delay(true), error);
            admit(std::move(socket), true);
            accept();
        });
    }

    void admit(tcp::socket socket, bool keep) {
        // Makes room for the newcomer first, so that open never exceeds maxConnections.
        dropIdle(maxConnections - 1);
        const auto connection = std::make_shared<Connection>(*this, std::move(socket));
        connection->keep = keep;
        open.push_back(connection);
        connection->read();
    }

    // None of these is kept: libcurl chooses among kept connections by their age in real time.
    bool acceptByShortcut() {
        const auto socket = shortcut ? shortcut->accept() : std::nullopt;
        // The socket takes over the native handle and closes it in the end.
        if (socket) admit({context, tcp::v4(), *socket}, false);
        return socket.has_value();
    }

    // Closes those that have asked nothing for long, and the most idle of the others until few enough are
    // left.
    void dropIdle(std::size_t most) {
        // Connections that closed themselves after an error or their last reply are still listed
        // until here.
        open.remove_if([](const auto& connection) { return !connection->socket.is_open(); });
        while (!open.empty()) {
            const auto idlest = std::ranges::min_element(open, {}, &Connection::busyUntil);
            // When the idlest may stay, so may the rest. With 60 seconds of silence allowed, one
            // that was busy until 100 goes at 160, or earlier if there are too many.
            if (open.size() <= most && now() < (*idlest)->busyUntil + longestSilence) return;
            (*idlest)->socket.close((*idlest)->ignored);
            open.erase(idlest);
        }
    }

    bool listening = false;
    // Stands before the acceptor and the lists, since the acceptor is built on it and members are
    // destroyed in reverse order. The hint of 1 means that a single thread runs it.
    asio::io_context context{1};
    tcp::acceptor acceptor;
    std::optional<platform::Shortcut> shortcut;
    Handler handler;
    std::function<double()> now;
    std::list<std::shared_ptr<Connection>> open;
    std::list<Waiting> waiting;
};

Server::Server(Handler handler, std::function<double()> now, int port)
    : inside_(std::make_unique<Inside>(std::move(handler), std::move(now), port)) {}
// Defined here because the unique_ptr can delete Inside only where that type is complete.
Server::~Server() = default;

// Asks the socket, so it gives the real port even when the server was opened with port 0.
int Server::port() const { return inside_->acceptor.local_endpoint().port(); }

void Server::openShortcut() { inside_->shortcut.emplace(port()); }

// Does what is ready without blocking, and answers whether anything happened; dropping idle
// connections doesn't count.
bool Server::poll() {
    if (!inside_->listening) inside_->accept();
    bool moved = false;
    while (inside_->acceptByShortcut()) moved = true;
    moved |= inside_->context.poll() > 0;
    inside_->dropIdle(maxConnections);
    inside_->waiting.remove_if([&](const Inside::Waiting& late) {
        if (late.time > inside_->now()) return false;
        // Only starts the write. Its callback runs in a later poll, so the list doesn't change
        // while it is being walked. If the connection was closed meanwhile, the write just fails.
        late.connection->send(late.reply);
        return moved = true;
    });
    return moved;
}

} // namespace practice

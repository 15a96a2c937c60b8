/*
 * Sends one request over a loopback socket and runs the server in the same thread until the answer
 * is complete.
 */
#include "tests/practice/Client.h"

#include <asio.hpp>

namespace practice {

Got Client::send(const std::string& bytes) {
    asio::io_context context;
    asio::ip::tcp::socket socket(context);
    socket.connect({asio::ip::address_v4::loopback(), asio::ip::port_type(practice.port())});
    asio::write(socket, asio::buffer(bytes));
    // Reading must not block, since the server moves on only through the poll() in this loop.
    socket.non_blocking(true);
    std::string received;
    while (true) {
        practice.poll();
        char chunk[8192];
        asio::error_code error;
        const std::size_t size = socket.read_some(asio::buffer(chunk), error);
        received.append(chunk, error ? 0 : size);
        const auto head = received.find("\r\n\r\n"), length = received.find("Content-Length: ");
        // An answer needs a Content-Length, whose 16 characters are skipped here; the status
        // follows the 9 of "HTTP/1.1 ".
        if (head != received.npos && received.size() >= head + 4 + std::stoul(received.substr(length + 16)))
            return {std::stoi(received.substr(9)), received.substr(head + 4)};
        if (error && error != asio::error::would_block) return {};
    }
}

} // namespace practice

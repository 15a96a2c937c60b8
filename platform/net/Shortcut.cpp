#include "platform/net/Shortcut.h"

#include <map>
#include <system_error>

#include <netinet/in.h>
#include <unistd.h>

namespace platform {

namespace {
std::map<int, int> doorsByPort;
}

Shortcut::Shortcut(int port)
    : port_(port), door_(socket(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
    const sockaddr nameless{AF_UNIX}; // the system gives it a name, which is short and no file's
    if (bind(door_, &nameless, sizeof nameless.sa_family) != 0 || listen(door_, SOMAXCONN) != 0)
        throw std::system_error(errno, std::generic_category(), "no shortcut");
    doorsByPort[port] = door_;
}

Shortcut::~Shortcut() {
    doorsByPort.erase(port_);
    close(door_);
}

bool Shortcut::divert(sockaddr& address, socklen_t& size) {
    const auto& place = reinterpret_cast<const sockaddr_in&>(address);
    if (address.sa_family != AF_INET || ntohl(place.sin_addr.s_addr) != INADDR_LOOPBACK) return false;
    const auto door = doorsByPort.find(ntohs(place.sin_port));
    return door != doorsByPort.end() && getsockname(door->second, &address, &size) == 0;
}

std::optional<int> Shortcut::accept() {
    const int socket = accept4(door_, nullptr, nullptr, SOCK_CLOEXEC);
    return socket < 0 ? std::nullopt : std::optional(socket);
}

} // namespace platform

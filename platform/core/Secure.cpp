/*
 * Draws bytes from the kernel's getrandom() and forms ids of 36 characters from 16 of them.
 */
#include "platform/core/Secure.h"

#include <cerrno>
#include <system_error>

#include <sys/random.h>

namespace platform {

std::string secureBytes(std::size_t count) {
    std::string bytes(count, '\0');
    for (std::size_t done = 0; done < count;) {
        // The call may give fewer bytes than asked or be interrupted by a signal, so the loop asks
        // for the rest.
        const auto got = getrandom(&bytes[done], count - done, 0);
        if (got > 0)
            done += static_cast<std::size_t>(got);
        else if (errno != EINTR)
            throw std::system_error(errno, std::generic_category(), "no secure bytes");
    }
    return bytes;
}

std::string uniqueId() {
    std::string bytes = secureBytes(16), id;
    // Version and variant of a random UUID: the third group starts with 4, the fourth with 8, 9, a
    // or b.
    bytes[6] = static_cast<char>((bytes[6] & 0x0f) | 0x40);
    bytes[8] = static_cast<char>((bytes[8] & 0x3f) | 0x80);
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        if (i == 4 || i == 6 || i == 8 || i == 10) id += '-';
        for (const int half : {bytes[i] >> 4 & 15, bytes[i] & 15}) id += "0123456789abcdef"[half];
    }
    return id;
}

} // namespace platform

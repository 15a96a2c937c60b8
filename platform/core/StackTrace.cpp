/*
 * Asks the C library for up to 32 frames and lists them without their folders.
 */
#include "platform/core/StackTrace.h"

#include <cstdlib>
#include <execinfo.h>

namespace platform {

std::string stackTrace() {
    void* frames[32];
    const int count = backtrace(frames, 32);
    const std::unique_ptr<char*, decltype(&std::free)> names(backtrace_symbols(frames, count), &std::free);
    std::string text;
    // Frame 0 is this function itself.
    for (int i = 1; names && i < count; ++i) {
        // "FOLDER/FILE(FUNCTION+PLACE) [ADDRESS]", and the folder may tell who plays.
        const std::string_view name = names.get()[i];
        // Without a slash, rfind() gives npos, and npos + 1 is 0: the whole name stays.
        text.append(i > 1 ? "\n" : "").append(name.substr(name.rfind('/') + 1));
    }
    return text.empty() ? "(call stack not available)" : text;
}

} // namespace platform

/*
 * Fixes at 1 MiB the size from which glibc maps blocks separately, which also stops it from
 * raising that size by itself.
 */
#include "platform/core/Memory.h"

#include "platform/core/Loop.h"

#include <malloc.h>

namespace platform {

void keepHeapSmall() { mallopt(M_MMAP_THRESHOLD, 1 << 20); }

void giveBackMemory() {
    Loop::current().work([]() -> std::function<void()> {
        malloc_trim(0);
        return {};
    });
}

} // namespace platform

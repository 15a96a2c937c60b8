#include "art/Work.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace art {

namespace {
// Work that splits while it is itself a part of something split takes only the cores that are idle.
std::atomic<int> idle = int(std::thread::hardware_concurrency()) - 1;
} // namespace

void inParallel(size_t count, const std::function<void(size_t)>& action) {
    std::atomic<size_t> next = 0;
    std::exception_ptr failure;
    std::mutex mutex;
    auto work = [&] {
        for (size_t i; (i = next++) < count;) try {
                action(i);
            } catch (...) {
                std::lock_guard lock(mutex);
                if (!failure) failure = std::current_exception();
                next = count;
            }
    };
    std::vector<std::jthread> others;
    while (others.size() + 1 < count && idle-- > 0) others.emplace_back([&] { work(), idle++; });
    if (others.size() + 1 < count) idle++;
    work();
    others.clear();
    if (failure) std::rethrow_exception(failure);
}

} // namespace art

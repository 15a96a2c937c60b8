#include "art/Work.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace art {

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
    for (size_t i = 1; i < std::min<size_t>(count, std::thread::hardware_concurrency()); i++)
        others.emplace_back(work);
    work();
    others.clear();
    if (failure) std::rethrow_exception(failure);
}

} // namespace art

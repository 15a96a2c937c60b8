#pragma once

#include <ctime>

/// The seconds that all threads of the program work while this is done. Other programs don't add to them.
template <class Work> double workingTime(const Work& work) {
    const std::clock_t before = std::clock();
    work();
    return static_cast<double>(std::clock() - before) / CLOCKS_PER_SEC;
}

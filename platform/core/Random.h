#pragma once

#include <algorithm>
#include <cstdint>
#include <random>

namespace platform {

/// What the program leaves to chance comes from one source, so that a test or `--seed` can fix it. Keys and
/// tokens don't: they need the system's secure source.
class Random {
public:
    static Random& get() {
        static Random random;
        return random;
    }

    void seed(std::uint64_t seed) { source_.seed(seed); }

    /// From low up to, but not including, high.
    double between(double low, double high) {
        return std::uniform_real_distribution<double>(low, high)(source_);
    }
    /// A whole number, both ends included.
    int whole(int low, int high) { return std::uniform_int_distribution<int>(low, high)(source_); }
    template <class List> void shuffle(List& list) { std::shuffle(list.begin(), list.end(), source_); }
    /// One item of a list that isn't empty.
    template <class List> auto& pick(List& list) {
        return list[static_cast<std::size_t>(whole(0, static_cast<int>(list.size()) - 1))];
    }

private:
    std::mt19937_64 source_{std::random_device()()};
};

} // namespace platform

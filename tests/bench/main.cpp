/*
 * Runs the benchmarks, five times each by default, and prints one line with the best figure of
 * each. It also replaces the global operator new with one that counts its calls; allocations()
 * hands out the running total, so the difference between two readings is what was allocated in
 * between.
 */
#include "tests/bench/Allocations.h"

#include <benchmark/benchmark.h>

#include <cstdio>
#include <cstdlib>
#include <map>
#include <new>

namespace {

std::size_t count = 0;

/// Prints the best of all repetitions. A benchmark that counts something shows that and not its time.
class BestOf final : public benchmark::BenchmarkReporter {
public:
    bool ReportContext(const Context&) override { return true; }
    void ReportRuns(const std::vector<Run>& runs) override {
        std::map<std::string, std::pair<double, std::string>> best;
        for (const Run& run : runs) {
            // Leaves out the mean, median and the like, which the library adds after repeated
            // runs.
            if (run.run_type != Run::RT_Iteration) continue;
            if (run.error_occurred)
                std::printf("%s failed: %s\n", run.run_name.function_name.c_str(), run.error_message.c_str());
            const auto keep = [&](double value, const std::string& unit) {
                // An existing row is left alone by try_emplace, so a lower value is put in
                // afterwards: 12, 9 and 11 leave 9.
                const auto [row, isNew] = best.try_emplace(run.run_name.function_name, value, unit);
                if (!isNew && value < row->second.first) row->second.first = value;
            };
            for (const auto& [unit, value] : run.counters) keep(value, unit);
            if (run.counters.empty())
                keep(run.GetAdjustedRealTime(), benchmark::GetTimeUnitString(run.time_unit));
        }
        for (const auto& [name, result] : best)
            std::printf("%s %.4g %s\n", name.c_str(), result.first, result.second.c_str());
        std::fflush(stdout);
    }
};

} // namespace

std::size_t allocations() { return count; }

void* operator new(std::size_t size) {
    ++count;
    if (void* room = std::malloc(size)) return room;
    throw std::bad_alloc();
}
// The memory comes from malloc, so both forms must return it with free.
void operator delete(void* room) noexcept { std::free(room); }
void operator delete(void* room, std::size_t) noexcept { std::free(room); }

int main(int argc, char** argv) {
    std::vector<char*> options(argv, argv + argc);
    std::string repetitions = "--benchmark_repetitions=5";
    // Placed before the given arguments, so that one of those can still override it.
    options.insert(options.begin() + 1, repetitions.data());
    int given = static_cast<int>(options.size());
    benchmark::Initialize(&given, options.data());
    BestOf reporter;
    benchmark::RunSpecifiedBenchmarks(&reporter);
}

#include <benchmark/benchmark.h>

#include <cstdlib>

/// From the program's start to its first picture, and out again.
static void first_frame(benchmark::State& state) {
    for (auto _ : state)
        if (std::system("echo quit | \"$GAME\" --servers {} --offscreen --drive - >/dev/null") != 0)
            return state.SkipWithError("the game doesn't run");
}
BENCHMARK(first_frame)->Unit(benchmark::kMillisecond)->Iterations(1)->UseRealTime();

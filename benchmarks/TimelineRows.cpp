/*
 * Times one step of the loop while a timeline moves 250 quads.
 */
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/motion/Timeline.h"

#include <benchmark/benchmark.h>

using namespace platform;

/// A frame of a timeline that moves 1,000 properties at once.
static void timeline_rows_1000(benchmark::State& state) {
    Loop loop;
    const auto stage = make<Container>();
    Timeline line(stage.get());
    // Four properties for each of 250 quads make the 1,000; the long duration keeps them moving
    // throughout.
    for (int i = 0; i < 250; ++i)
        line.to(stage->add<Quad>(10, 10, 0xFFFFFF), 1e6, {.x = 500, .y = 300, .rotation = 360, .alpha = 0.5});
    line.play();
    // Taken before the timing, so that work done only on the first step isn't measured.
    loop.step(0.1);
    for (auto _ : state) loop.step(1.0 / 30);
}
BENCHMARK(timeline_rows_1000)->Unit(benchmark::kMillisecond);

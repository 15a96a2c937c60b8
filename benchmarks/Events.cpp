/*
 * Times how long a Dispatcher takes to bring one event to five listeners, each a method of its own
 * object.
 */
#include "platform/core/Owner.h"

#include <benchmark/benchmark.h>

using namespace platform;

namespace {

struct Ring final : Event {
    static inline const EventType<Ring> TYPE{"ring"};
    Ring() : Event(TYPE) {}
};
struct Hearer final : Owner {
    void ring(const Ring&) { benchmark::DoNotOptimize(++heard); }
    int heard = 0;
};

void dispatch_5_listeners(benchmark::State& state) {
    Dispatcher bus;
    std::vector<std::shared_ptr<Hearer>> hearers;
    // The vector keeps the hearers alive for as long as the bus is used.
    for (int i = 0; i < 5; ++i) hearers.emplace_back(make<Hearer>())->on(bus, Ring::TYPE, &Hearer::ring);
    for (auto _ : state) bus.dispatch(Ring());
}
BENCHMARK(dispatch_5_listeners);

} // namespace

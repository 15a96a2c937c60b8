#include "platform/display/Image.h"
#include "platform/display/Painter.h"
#include "platform/display/Stage.h"
#include "platform/motion/Timeline.h"
#include "benchmarks/Allocations.h"

#include <benchmark/benchmark.h>

using namespace platform;

namespace {

Texture atlas(int size = 2048) {
    return Texture(
        Picture(size, size, std::vector<std::uint8_t>(static_cast<std::size_t>(size) * size * 4, 255)));
}

void moving_images_10000(benchmark::State& state) {
    const auto stage = make<Stage>(1280, 800);
    const Texture texture = atlas().part({64, 64, 32, 32});
    std::vector<std::shared_ptr<Image>> images;
    for (int i = 0; i < 100; ++i) {
        const auto branch = stage->add<Container>();
        branch->setPosition(i * 5, i);
        for (int k = 0; k < 100; ++k) images.push_back(branch->add<Image>(texture));
    }
    Drawing drawing;
    double time = 0;
    for (auto _ : state) {
        time += 0.01;
        for (std::size_t i = 0; i < images.size(); ++i) {
            const double at = time + static_cast<double>(i);
            images[i]->setPosition(at, at / 2);
            images[i]->setRotation(at);
            images[i]->setAlpha(0.5 + time / 1e9);
        }
        Painter(drawing, Rect{0, 0, 1280, 800}).draw(*stage);
        benchmark::DoNotOptimize(drawing.size);
    }
}
BENCHMARK(moving_images_10000)->Unit(benchmark::kMillisecond);

/// Six cards of 25 cells with ten images each, of which three are seen and the others wait at alpha 0.
struct Room {
    Room() {
        const Texture whole = atlas(), letters = atlas(512);
        stage->add<Image>(atlas(1024))->setBlend(Blend::Opaque);
        for (int card = 0; card < 6; ++card) {
            const auto grid = stage->add<Container>();
            grid->setPosition(card % 3 * 400, card / 3 * 380);
            grid->setScale(0.4);
            for (int cell = 0; cell < 25; ++cell) {
                const auto view = grid->add<Container>();
                view->setPosition(cell / 5 * 192, cell % 5 * 168);
                for (int i = 0; i < 10; ++i) {
                    const Texture& source = i == 2 ? letters : whole;
                    images.push_back(view->add<Image>(source.part({i * 64.0, cell * 16.0, 64, 64})));
                    images.back()->setAlpha(i < 3 ? 1 : 0);
                }
            }
        }
    }
    void paint() { Painter(drawing, Rect{0, 0, 1280, 800}).draw(*stage); }

    std::shared_ptr<Stage> stage = make<Stage>(1280, 800);
    std::vector<std::shared_ptr<Image>> images;
    Drawing drawing;
};

void room_step(benchmark::State& state) {
    Loop loop;
    Room room;
    for (std::size_t i = 0; i < 30; ++i) {
        const auto& image = room.images[i * 50];
        Timeline(image.get()).to(image, 0.5, {.y = by(20), .scale = 1.2}, backOut).alternate().play();
    }
    for (auto _ : state) {
        loop.step(1.0 / 30);
        room.paint();
    }
}
BENCHMARK(room_step)->Unit(benchmark::kMillisecond);

void room_draws(benchmark::State& state) {
    Room room;
    for (auto _ : state) room.paint();
    state.counters["calls"] = static_cast<double>(room.drawing.callCount);
}
BENCHMARK(room_draws)->Iterations(1);

void room_still_frame_allocations(benchmark::State& state) {
    Loop loop;
    Room room;
    room.paint();
    loop.step(1.0 / 30);
    const std::size_t before = allocations();
    for (auto _ : state) {
        loop.step(1.0 / 30);
        room.paint();
    }
    state.counters["allocations"] = static_cast<double>(allocations() - before);
}
BENCHMARK(room_still_frame_allocations)->Iterations(30);

} // namespace

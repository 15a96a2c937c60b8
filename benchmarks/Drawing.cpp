/*
 * Times Painter on a stage of 100 containers with 100 images each, all cut from one texture.
 * Before each drawing every image gets a new place, angle and alpha, so each frame brings changes
 * everywhere. Building the stage lies outside the timed loop.
 */
#include "platform/display/Image.h"
#include "platform/display/Painter.h"
#include "platform/display/Stage.h"

#include <benchmark/benchmark.h>

using namespace platform;

namespace {

Texture atlas() {
    constexpr int size = 2048;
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
            // The division keeps alpha next to 0.5 however long the run, while the value still
            // differs from frame to frame.
            images[i]->setAlpha(0.5 + time / 1e9);
        }
        Painter(drawing, Rect{0, 0, 1280, 800}).draw(*stage);
        benchmark::DoNotOptimize(drawing.size);
    }
}
BENCHMARK(moving_images_10000)->Unit(benchmark::kMillisecond);

} // namespace
